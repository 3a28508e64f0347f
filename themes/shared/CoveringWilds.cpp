#include "themes/shared/CoveringWilds.h"

#include <algorithm>

#include "engine/Actions.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"

namespace {
constexpr float kFade = 0.2f;  // seconds
}

void CoveringWilds::specialCardsShow(Next next) {
    bool covers = false;
    eachCell([&](Cell cell, const ST_ResultCardInfo& card) {
        const size_t comma = card.mapstopani.find(',');
        if (comma == std::string::npos || !helpsToWin(cell)) return;
        coverReel(cell, card.mapstopani.substr(0, comma), card.mapstopani.substr(comma + 1));
        covers = true;
    });
    covers ? later(kFade, next) : next();
}

// A line goes through the wild symbol or through one that it covers.
bool CoveringWilds::helpsToWin(Cell wild) const {
    const auto& lines = result().line_info;
    return std::any_of(lines.begin(), lines.end(), [&](const ST_ResultLine_V2& line) {
        const auto cells = cellsOf(line);
        return std::any_of(cells.begin(), cells.end(), [&](Cell cell) {
            return cell == wild || (cell.reel == wild.reel && dealt(cell).changeto >= 0);
        });
    });
}

void CoveringWilds::coverReel(Cell cell, const std::string& grows, const std::string& stays) {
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
