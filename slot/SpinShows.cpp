// What a machine shows of its wins.
#include <algorithm>

#include "common/DataPool.h"
#include "engine/Actions.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"
#include "slot/ConfigDataLoader.h"
#include "slot/SpinPanel.h"

using namespace engine;

namespace {

constexpr size_t kFive = 5;         // equal symbols, which friends hear of
constexpr int kMostFrames = 60;     // of a flip-book; there may be fewer
constexpr float kStillShow = 1.0f;  // of symbols that don't move

// What hangs on a symbol goes along with whoever stands for it.
void moveChildren(Node& from, Node& to, Vec2 shift) {
    const auto children = from.children();
    for (const Ptr<Node>& child : children) {
        child->removeFromParent(false);
        child->setPosition(child->position() + shift);
        to.addChild(child);
    }
}

Vec2 middleOf(const Node& node) { return {node.size().width / 2, node.size().height / 2}; }

}  // namespace

// Symbols that win without a line are shown like one.
void SpinPanel::addLineOfLoners() {
    ST_ResultLine_V2 line;
    eachCell([&](Cell cell, const ST_ResultCardInfo& card) {
        if (!paysAlone(card)) return;
        line.pos.push_back(static_cast<int>(cell.reel) * rows() + cell.row + 1);
        if (const ST_CardInfo* symbol = symbolAt(cell)) line.wincard = symbol->symbolindex;
    });
    if (!line.pos.empty()) result_.line_info.push_back(line);
}

void SpinPanel::checkCanSkipResultShow() {
    const bool isPlain = result_.result_type == RESULT_NORMAL && result_.win_type == WIN_ORDINARY &&
                         result_.moneyMultiple <= 1 && !result_.is_need_select_mul;
    if (isPlain && result_.freespinnum == 0 && result_.freespin_num_all == 0)
        sendMessage(Common::LOCAL_GAME_SPIN_OPEN);
}

void SpinPanel::totalLinesShow() {
    addLineOfLoners();
    checkCanSkipResultShow();
    if (result_.oneTimeGainMoney > 0) sendMessage(Common::LOCAL_GAME_UPDATET_WINMONEY);
    const auto over = ofThisSpin([this] {
        hideShow();
        allLinesDone(ofThisSpin([this] { sendMessage(Common::LOCAL_GAME_SPIN_TOTALLINES_SHOW_FINISHED); }));
    });
    if (result_.line_info.empty()) return over();

    playRoomSound("_all_win");
    std::vector<Cell> cells;
    for (const auto& line : result_.line_info) {
        if (!isOrdinary(line)) continue;
        if (!theme_.habits.framesOnly) drawLine(line.line_id);
        if (line.line_id >= 0 && line.pos.size() >= kFive) sendMessage(Common::LOCAL_GAME_FIVE_KIND);
        const auto own = cellsOf(line);
        cells.insert(cells.end(), own.begin(), own.end());
    }
    later(playSymbols(cells, theme_.habits.framesOnly), over);
}

// Bonus and scatter symbols have shows of their own.
bool SpinPanel::isOrdinary(const ST_ResultLine_V2& line) const {
    const auto symbol = room_.cards.find(line.wincard);
    return symbol == room_.cards.end() ||
           (symbol->second.symboltype != CARD_BONUS && symbol->second.symboltype != CARD_SCATTER);
}

std::vector<SpinPanel::Cell> SpinPanel::cellsOf(const ST_ResultLine_V2& line) const {
    std::vector<Cell> cells;
    for (const int number : line.pos) {
        const Cell cell{static_cast<size_t>((number - 1) / rows()), (number - 1) % rows()};
        if (number > 0 && cell.reel < reels_.size()) cells.push_back(cell);
    }
    return cells;
}

void SpinPanel::singleLineShow() {
    hideShow();
    if (result_.line_info.empty()) return;
    if (cycle_ >= result_.line_info.size()) {
        cycle_ = 0;
        isFirstCycle_ = false;
    }
    later(showLine(result_.line_info[cycle_++]), [this] { singleLineShow(); });
}

float SpinPanel::showLine(const ST_ResultLine_V2& line) {
    const auto symbol = room_.cards.find(line.wincard);
    if (isFirstCycle_ && symbol != room_.cards.end())
        playSound("sound/game_scene_" + room_.room_name + "_" + symbol->second.game_pic_suf + ".mp3");
    const auto cells = cellsOf(line);
    if (!theme_.habits.framesOnly) drawLine(line.line_id);
    for (const Cell cell : cells)
        if (theme_.habits.sparks) addSpray(*this, theme_.habits.sparks, centreOf(cell), 5);
    return playSymbols(cells, true);
}

void SpinPanel::scatterCardsShow() {
    showSymbolsOf(CARD_SCATTER, "_scatter", [this] {
        scattersShown(ofThisSpin([this] { sendMessage(Common::LOCAL_GAME_SPIN_SCATTER_SHOW_FINISHED); }));
    });
}

void SpinPanel::bonusCardsShow() {
    showSymbolsOf(CARD_BONUS, "_bonus", [this] { sendMessage(Common::LOCAL_GAME_SPIN_BONUS_SHOW_FINISHED); });
}

void SpinPanel::showSymbolsOf(CARDTYPE type, const std::string& sound, Next over) {
    playRoomSound("_all_win");
    playSound("sound/game_scene_" + room_.room_name + sound + ".mp3");
    endShow(playSymbols(cellsOf(type)), std::move(over));
}

std::string SpinPanel::animationOf(const ST_ResultCardInfo& card) const {
    return theme_.habits.ownShow && !card.mapstopani.empty() ? card.mapstopani : "finish";
}

float SpinPanel::playSymbols(const std::vector<Cell>& cells, bool framed) {
    float longest = kStillShow;
    for (const Cell cell : cells) {
        if (!symbolAt(cell)) continue;
        const auto& card = *reels_[cell.reel]->cardAt(cell.row);
        // Lines cross: a symbol plays once. One that something covers doesn't play.
        const bool plays = std::any_of(playing_.begin(), playing_.end(),
                                       [&](const Playing& other) { return other.picture == card.sprite; });
        if (!plays && (!card.sprite->visible() || card.sprite->opacity() == 0)) continue;
        if (framed) frameCell(cell);
        if (plays) continue;
        if (const auto* figure = playSymbol(cell, animationOf(dealt(cell)))) {
            longest = std::max(longest, figure->animationSeconds(figure->currentAnimation()));
        } else {
            card.sprite->runAction(act::sequence({act::scaleTo(0.2f, 1.12f), act::scaleTo(0.3f, 1)}));
        }
    }
    return longest;
}

skeleton::SkeletonAnimation* SpinPanel::playSymbol(Cell cell, const std::string& animation) {
    const ST_CardInfo* symbol = symbolAt(cell);
    if (!symbol || !symbol->spine) return nullptr;
    const auto& card = *reels_[cell.reel]->cardAt(cell.row);
    auto* figure = UISpineAnimationMgr::getInstance().createAnimationToParent(
        this, {.skeleton = "spine_game_" + room_.room_name + "_" + symbol->game_pic_suf,
               .name = "SymbolShow",
               .position = placeOf(card),
               .z = 3});
    if (!figure) return nullptr;
    figure->setAnimation(0, figure->hasAnimation(animation) ? animation : "finish", false);
    card.sprite->setVisible(false);
    moveChildren(*card.sprite, *figure, middleOf(*card.sprite) * -1);
    playing_.push_back({figure, card.sprite});
    return figure;
}

void SpinPanel::frameCell(Cell cell) {
    const auto* card = reels_[cell.reel]->cardAt(cell.row);
    const auto pictures = card ? frameOf(card->symbol) : std::string_view();
    if (pictures.empty()) return;
    auto* frame =
        UISpriteFrameAnimationMgr::getInstance().create(this, {.format = std::string(pictures) + "_%d.png",
                                                               .end = kMostFrames,
                                                               .name = "CardBaseFrame",
                                                               .forever = true,
                                                               .position = placeOf(*card),
                                                               .z = 4});
    if (!frame) return;
    frame->setScale(theme_.cellWidth / frame->size().width,
                    theme_.cellHeight * static_cast<float>(card->length) / frame->size().height);
    frames_.emplace_back(frame);
}

void SpinPanel::drawLine(int line) {
    if (line < 0) return;
    const std::string grid = std::to_string(rows()) + "X" + std::to_string(static_cast<int>(room_.axisx));
    const auto* points =
        Common::peek<ST_LinesPoints>("LocalPool/" + grid + "PointsConfig", "SpinPanel::drawLine");
    const auto* colors =
        Common::peek<ST_LinesColor>("LocalPool/" + grid + "ColorConfig", "SpinPanel::drawLine");
    const auto index = static_cast<size_t>(line);
    const auto row = index < room_.line_map.size() ? static_cast<size_t>(room_.line_map[index]) : index;
    if (!points || !colors || row >= points->lines.size()) return;
    Color4 color{255, 215, 80, 255};
    if (row < colors->lines.size() && colors->lines[row].size() >= 3) {
        const auto& parts = colors->lines[row];
        color = {static_cast<uint8_t>(parts[0]), static_cast<uint8_t>(parts[1]),
                 static_cast<uint8_t>(parts[2]), 255};
    }
    const auto place = [&](Vec2 point) {
        return Vec2{point.x / 200 * theme_.cellWidth, -point.y / 200 * theme_.cellHeight};
    };
    const auto& path = points->lines[row];
    const auto draw = [&](float radius, Color4 ink) {
        for (size_t i = 1; i < path.size(); ++i)
            lines_->drawSegment(place(path[i - 1]), place(path[i]), radius, ink);
    };
    draw(8, {40, 20, 60, 255});
    draw(5, color);
}

void SpinPanel::drawLines(int count) {
    clearShowAnimation();
    for (int line = 0; line < count; ++line)
        drawLine(line);
}

void SpinPanel::hideShow() {
    for (const auto& [figure, picture] : playing_) {
        moveChildren(*figure, *picture, middleOf(*picture));
        figure->removeFromParent();
        picture->setVisible(true);
    }
    for (const auto& frame : frames_)
        frame->removeFromParent();
    playing_.clear();
    frames_.clear();
    lines_->clear();
}

void SpinPanel::clearShowAnimation() {
    stopAllActions();
    hideShow();
    cycle_ = 0;
}
