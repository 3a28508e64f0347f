/*
 * Gives symbols with a factor a hidden mark, and reveals the marks once the reels have stopped.
 * dress() hangs the mark on the picture under the name kMark, and specialCardsShow() finds it
 * again by that name. The times in look_ all count from the start of the show, so `end` has to be
 * the latest: the flashes are erased and the game goes on then.
 */
#include "themes/shared/DoublingPanel.h"

#include <algorithm>

#include "common/CommonHelper.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"

using namespace engine;

namespace {
constexpr const char* kFlash = "CardFrameChange";
}

// "3" gives 3, while zero and negative numbers are raised to 1, which counts as no factor.
int DoublingPanel::factorOf(const ST_ResultCardInfo& card) {
    return std::max(1, Common::CommonHelper::String2Int(card.extra_value));
}

void DoublingPanel::dress(Sprite& picture, const ST_ResultCardInfo& card) {
    if (!carriesFactor(card)) return;
    Node* mark = makeMark(card);
    if (!mark) return;
    // A child is placed from the picture's corner, so half the size leads to the middle first: a
    // picture of 100 by 80 and a shift of {10, -20} give {60, 20}.
    mark->setPosition(Vec2{picture.size().width / 2, picture.size().height / 2} + look_.factor);
    mark->setVisible(false);
    picture.addChild(mark, 1000, kMark);
}

void DoublingPanel::specialCardsShow(Next next) {
    const auto cells = cellsWith([this](const ST_ResultCardInfo& card) { return carriesFactor(card); });
    // With nothing to reveal, the show goes on at once instead of waiting for `end`.
    if (cells.empty()) {
        checkCanSkipResultShow();
        return next();
    }
    playSound(look_.sound);
    auto* banner = UISpineAnimationMgr::getInstance().createAnimationToParent(this, {.skeleton = look_.banner,
                                                                                     .animation = "finish",
                                                                                     .position = look_.place,
                                                                                     .z = 1000,
                                                                                     .scale = look_.scale,
                                                                                     .removeOnEnd = true});
    // Without a banner the marks are still revealed, and `next` still runs.
    if (banner) bannerShows(*banner);
    for (const Cell cell : cells) {
        later(look_.flash, [this, cell] { flash(cell); });
        later(look_.mark, [this, cell] {
            // The card is looked up when the time has come, not when the wait begins, so no
            // pointer to it has to last that long. A cell without card or mark is passed over.
            const auto* card = reel(cell.reel).cardAt(cell.row);
            if (Node* mark = card ? card->sprite->childByName(kMark) : nullptr) mark->setVisible(true);
        });
    }
    later(look_.end, [next = std::move(next)] {
        // The flashes of all cells share this name, and go before `next` so that none lies over
        // what follows.
        UISpriteFrameAnimationMgr::getInstance().eraseAnimateWithPreStr(kFlash);
        next();
    });
}

void DoublingPanel::flash(Cell cell) {
    // Runs once for each cell that flashes, not once a show.
    flashBegins();
    UISpriteFrameAnimationMgr::getInstance().create(this, {.format = look_.frames,
                                                           .end = look_.frameCount,
                                                           .name = kFlash,
                                                           .start = look_.start,
                                                           .position = centreOf(cell),
                                                           .z = 14});
}
