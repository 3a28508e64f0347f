/*
 * Hides a factor mark on every symbol that carries one and reveals the marks as a show of its own
 * before the spin goes on. dress() hangs the mark on the picture under the name kMark.
 * specialCardsShow() finds the cells again, plays sound and banner, and sets timers with the times
 * in show_, which flash each cell and then fetch its mark by that name.
 */
#include "themes/DoublingPanel.h"

#include "common/CommonHelper.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"

using namespace engine;

int DoublingPanel::factorOf(const ST_ResultCardInfo& card) {
    // A number below 1 counts as 1, so multiplying by the result can't wipe out a win: "5" gives
    // 5, "0" gives 1.
    return std::max(1, Common::CommonHelper::String2Int(card.extra_value));
}

void DoublingPanel::dress(Sprite& picture, const ST_ResultCardInfo& card) {
    if (!carriesFactor(card)) return;
    Node* mark = makeMark(card);
    // Measured from the middle of the picture: one of 200 by 200 gets its mark at (150, 10).
    mark->setPosition(picture.size().width / 2 + 50, picture.size().height / 2 - 90);
    mark->setVisible(false);
    picture.addChild(mark, 1000, kMark);
}

void DoublingPanel::specialCardsShow(Next next) {
    const auto cells = cellsWith([this](const ST_ResultCardInfo& card) { return carriesFactor(card); });
    if (cells.empty()) return next();
    playSound(show_.sound);
    auto* banner = UISpineAnimationMgr::getInstance().createAnimationToParent(this, {.skeleton = show_.banner,
                                                                                     .animation = "finish",
                                                                                     .position = show_.place,
                                                                                     .z = 1000,
                                                                                     .scale = show_.scale,
                                                                                     .removeOnEnd = true});
    // The banner is only decoration: without it the timers below still run and `next` still comes.
    if (banner) bannerShows(*banner);
    for (const Cell cell : cells) {
        later(show_.flash, [this, cell] { flash(cell); });
        later(show_.mark, [this, cell] {
            // The card is looked up when the timer fires, so no pointer to a picture has to stay
            // valid during the wait. A cell that has lost its card or mark by then is skipped.
            const auto* card = reel(cell.reel).cardAt(cell.row);
            if (Node* mark = card ? card->sprite->childByName(kMark) : nullptr) mark->setVisible(true);
        });
    }
    later(show_.end, std::move(next));
}

void DoublingPanel::flash(Cell cell) {
    flashBegins();
    UISpriteFrameAnimationMgr::getInstance().create(this, {.format = show_.frames,
                                                           .end = show_.frameCount,
                                                           .name = "CardFrameChange",
                                                           .start = show_.start,
                                                           .position = centreOf(cell),
                                                           .z = 14});
}
