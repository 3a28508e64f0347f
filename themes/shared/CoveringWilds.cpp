/*
 * Lets a wild symbol on a winning line grow over its reel. specialCardsShow() finds such symbols
 * through coverOf(), and coverReel() sets up a figure for each and keeps it in grown_. When the
 * reels start, the figures are hung on them and forgotten here. A comma in mapstopani, between two
 * animation names, is what marks a symbol that grows.
 */
#include "themes/shared/CoveringWilds.h"

#include <set>

#include "common/CommonHelper.h"
#include "engine/Actions.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"

namespace {
constexpr float kFade = 0.2f;  // seconds
}

// What has grown leaves with its reel.
void CoveringWilds::reelsStart() {
    for (const auto& [wild, figure] : grown_) {
        figure->removeFromParent(false);
        // The figure stood in the middle of the reel but now hangs from the wild's cell, so the
        // difference keeps it in place: with three rows and the wild in row 0, that is one row.
        reel(wild.reel).hang(*figure, wild.row, centreOf(middleOf(wild.reel)) - centreOf(wild));
    }
    grown_.clear();
}

// The wild symbol that covers this cell, or stands in it.
std::optional<SpinPanel::Cell> CoveringWilds::coverOf(Cell cell) const {
    for (int row = 0; row < rows(); ++row) {
        const Cell wild{cell.reel, row};
        const bool grows = dealt(wild).mapstopani.find(',') != std::string::npos;
        // Another cell counts as covered only if its changeto is 0 or more. If several wilds on
        // the reel grow, the first row wins.
        if (grows && (cell == wild || dealt(cell).changeto >= 0)) return wild;
    }
    return std::nullopt;
}

void CoveringWilds::specialCardsShow(Next next) {
    std::set<size_t> covered;
    for (const auto& line : result().line_info) {
        if (!isLineShown(line)) continue;  // symbols that win a feature stay in sight
        for (const Cell cell : cellsOf(line)) {
            const auto wild = coverOf(cell);
            // Several lines may cross the same reel; the set lets it be covered once.
            if (wild && covered.insert(wild->reel).second) coverReel(*wild);
        }
    }
    // Does not wait for the figures to finish growing.
    next();
}

// The wild symbol has grown, and hides the others: none of them has a show of its own.
std::vector<SpinPanel::Cell> CoveringWilds::cellsIn(const ST_ResultLine_V2& line, Show show) const {
    auto cells = cellsOf(line);
    if (show != Show::Feature) std::erase_if(cells, [this](Cell cell) { return coverOf(cell).has_value(); });
    return cells;
}

void CoveringWilds::coverReel(Cell cell) {
    // "a,b" grows with "a" and then repeats "b". coverOf() has made sure of the comma.
    const auto animations = Common::CommonHelper::StringSplit(dealt(cell).mapstopani, ",");
    const std::string grows = animations.front(), stays = animations.back();
    const ST_CardInfo* symbol = symbolAt(cell);
    if (!symbol) return;
    constexpr int kOverLines = 1;
    auto* figure = UISpineAnimationMgr::getInstance().createAnimationToParent(
        &stage(Stage::Lines), {.skeleton = "spine_game_" + room().room_name + "_" + symbol->game_pic_suf,
                               .name = "WildLine" + std::to_string(cell.reel),
                               .animation = grows,
                               .position = centreOf(middleOf(cell.reel)),
                               .z = kOverLines});
    // Leaving before the fade keeps the cards in sight when there is no figure to hide them.
    if (!figure) return;
    grown_.emplace_back(cell, figure);
    figure->onComplete([figure, stays](int, int) { figure->setAnimation(0, stays, true); });
    for (int row = 0; row < rows(); ++row) {
        if (const auto* card = reel(cell.reel).cardAt(row))
            card->sprite->runAction(engine::act::fadeOut(kFade));
    }
    playSound(sound_);
}
