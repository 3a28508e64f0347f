#include "themes/shared/CoveringWilds.h"

#include <set>

#include "common/CommonHelper.h"
#include "engine/Actions.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"

namespace {
constexpr float kFade = 0.2f;  // seconds
}

// The wild symbol that covers this cell, or stands in it.
std::optional<SpinPanel::Cell> CoveringWilds::coverOf(Cell cell) const {
    for (int row = 0; row < rows(); ++row) {
        const Cell wild{cell.reel, row};
        const bool grows = dealt(wild).mapstopani.find(',') != std::string::npos;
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
            if (wild && covered.insert(wild->reel).second) coverReel(*wild);
        }
    }
    next();
}

// The wild symbol has grown, and hides the others: none of them has a show of its own.
std::vector<SpinPanel::Cell> CoveringWilds::cellsIn(const ST_ResultLine_V2& line, Show show) const {
    auto cells = cellsOf(line);
    if (show != Show::Feature) std::erase_if(cells, [this](Cell cell) { return coverOf(cell).has_value(); });
    return cells;
}

void CoveringWilds::coverReel(Cell cell) {
    const auto animations = Common::CommonHelper::StringSplit(dealt(cell).mapstopani, ",");
    const std::string grows = animations.front(), stays = animations.back();
    const ST_CardInfo* symbol = symbolAt(cell);
    const auto* wild = reel(cell.reel).cardAt(cell.row);
    if (!symbol || !wild) return;
    const float toMiddle = static_cast<float>(cell.row) - static_cast<float>(rows() - 1) / 2;
    const engine::Size size = wild->sprite->size();
    auto* figure = UISpineAnimationMgr::getInstance().createAnimationToParent(
        wild->sprite.get(), {.skeleton = "spine_game_" + room().room_name + "_" + symbol->game_pic_suf,
                             .name = "WildLine" + std::to_string(cell.reel),
                             .animation = grows,
                             .position = {size.width / 2, size.height / 2 + toMiddle * cellSize().height}});
    if (!figure) return;
    figure->onComplete([figure, stays](int, int) { figure->setAnimation(0, stays, true); });
    for (int row = 0; row < rows(); ++row) {
        if (const auto* card = reel(cell.reel).cardAt(row))
            card->sprite->runAction(engine::act::fadeOut(kFade));
    }
    playSound(sound_);
}
