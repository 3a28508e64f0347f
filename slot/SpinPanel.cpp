#include "slot/SpinPanel.h"

#include <algorithm>

#include "common/DataPool.h"
#include "common/RandomEngine.h"
#include "common/ResourceCache.h"
#include "engine/Actions.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"
#include "slot/ConfigDataLoader.h"

using namespace engine;

namespace {

constexpr double kStopingTime = 0.2;  // a reel takes so long to come to rest
constexpr const char* kHurrySound = "sound/tip_win_roll.mp3";
constexpr int kMostFrames = 60;     // of a flip-book; there may be fewer
constexpr float kStillShow = 1.0f;  // of symbols that don't move

std::vector<int> symbolsOf(const ST_ResultRollInfo& roll) {
    std::vector<int> symbols;
    for (const auto& card : roll.card_info)
        symbols.push_back(card.card_id);
    return symbols;
}

}  // namespace

SpinPanel::SpinPanel(const ThemeSpec& theme, ST_RoomInfo room)
    : UIWindow("SpinPanel"), theme_(theme), room_(std::move(room)), anticipation_(*this, theme_, room_) {}

bool SpinPanel::initUI() {
    setSize({0, 0});
    ImageView* board = ImageView::create(
        Common::SpriteFactory::GenResName("single/game_scene_" + room_.room_name + "_elements_bg.png"));
    board->setAnchor({0.5f, 1});
    addChild(board);

    const int rows = std::max(1, static_cast<int>(room_.axisy));
    const int count = std::max(1, static_cast<int>(room_.axisx));
    const float top = theme_.startY - theme_.cellHeight * static_cast<float>(theme_.bufferRows);
    Panel* window = Panel::create(
        {theme_.cellWidth * static_cast<float>(count), theme_.cellHeight * static_cast<float>(rows)});
    window->setClips(true);
    window->setAnchor({0, 1});
    window->setPosition(theme_.startX, top);
    addChild(window, 1, "Reels");

    const auto& last = room_.last_spin_info.map_info.roll_info;
    for (int i = 0; i < count; ++i) {
        auto* reel = make<SpinRoller>(theme_, room_);
        reel->setPosition(theme_.cellWidth * static_cast<float>(i), 0);
        window->addChild(reel);
        std::vector<int> column;
        if (static_cast<size_t>(i) < last.size()) column = symbolsOf(last[static_cast<size_t>(i)]);
        while (column.size() < static_cast<size_t>(rows))
            column.push_back(
                Common::RandomEngine::RandSmallInt(2, std::max(3, static_cast<int>(room_.cards.size()))));
        reel->show(column);
        reels_.push_back(reel);
    }
    lines_ = DrawNode::create();
    lines_->setPosition(theme_.startX, top);
    addChild(lines_, 2);
    scheduleUpdate();
    return true;
}

bool SpinPanel::initMsg() {
    regMessage(Common::LOCAL_GAME_SPIN_BEGIN, [this](const Common::Telegram&) { begin(); });
    regMessage(Common::LOCAL_GAME_SPIN_SUCCESS, [this](const Common::Telegram&) { takeResult(); });
    regMessage(Common::LOCAL_GAME_STOP_IMMEDIATELY, [this](const Common::Telegram&) { stopImmdiately(); });
    return true;
}

void SpinPanel::begin() {
    clearShowAnimation();
    const bool isFree = Common::readOr<ST_SpinResultInfo_V2>("NetPool/SpinResultInfo", {}).freespinnum > 0;
    for (SpinRoller* reel : reels_)
        reel->start(isFree);
    isSpinning_ = true;
    hasResult_ = isHurried_ = false;
    landing_ = stopped_ = 0;
}

void SpinPanel::takeResult() {
    const auto* result =
        Common::peek<ST_SpinResultInfo_V2>("NetPool/SpinResultInfo", "SpinPanel::takeResult");
    if (!result || !isSpinning_) return;
    result_ = *result;
    // A column that the server left out comes to rest on any symbols.
    result_.map_info.roll_info.resize(reels_.size());
    hasResult_ = true;
    anticipation_.begin(result_);
    reels_[0]->stopWith(symbolsOf(result_.map_info.roll_info[0]), theme_.firstStop - kStopingTime);
}

void SpinPanel::stopImmdiately() {
    if (!isSpinning_ || !hasResult_ || isHurried_) return;
    isHurried_ = true;
    double height = 0;
    for (size_t i = landing_; i < reels_.size(); ++i)
        height = std::max(height, reels_[i]->landingHeight(symbolsOf(result_.map_info.roll_info[i])));
    for (size_t i = landing_; i < reels_.size(); ++i)
        reels_[i]->stopAtOnce(symbolsOf(result_.map_info.roll_info[i]), height);
}

// A reel's time begins when the one before it has come to rest.
void SpinPanel::orderStop(size_t reel) {
    const auto& roll = result_.map_info.roll_info[reel];
    if (roll.stopspeed != 1) {
        SoundMgr::getInstance().playEffect(kHurrySound);
        for (size_t i = reel; i < reels_.size(); ++i)
            reels_[i]->speedUp(roll.stopspeed);
    }
    reels_[reel]->stopWith(symbolsOf(roll), (roll.stoptime - kStopingTime) * theme_.pace);
}

void SpinPanel::update(float elapsed) {
    if (!isSpinning_) return;
    const double step = std::clamp(static_cast<double>(elapsed), 0.025, 1.0 / 30);
    for (SpinRoller* reel : reels_)
        reel->step(step);
    while (landing_ < reels_.size() && !reels_[landing_]->isRunning())
        anticipation_.reelLands(landing_++);
    while (stopped_ < reels_.size() && reels_[stopped_]->isStopped()) {
        SoundMgr::getInstance().playEffect(anticipation_.hasGlowed(stopped_)
                                               ? "sound/tip_spe.mp3"
                                               : "sound/" + room_.room_name + "_stop_roll.mp3");
        anticipation_.reelStops(stopped_);
        if (++stopped_ < reels_.size() && !isHurried_) orderStop(stopped_);
    }
    if (stopped_ == reels_.size()) allStopped();
}

void SpinPanel::onExit() {
    anticipation_.end();
    UIWindow::onExit();
}

void SpinPanel::allStopped() {
    SoundMgr::getInstance().stopEffect(kHurrySound);
    anticipation_.end();
    isSpinning_ = false;
    const bool isPlain =
        result_.result_type == RESULT_NORMAL && result_.win_type == WIN_ORDINARY && result_.freespinnum == 0;
    if (isPlain && result_.freespin_num_all == 0) sendMessage(Common::LOCAL_GAME_SPIN_OPEN);
    if (result_.oneTimeGainMoney > 0) sendMessage(Common::LOCAL_GAME_UPDATET_WINMONEY);
    const bool hasLines = std::any_of(result_.line_info.begin(), result_.line_info.end(),
                                      [](const auto& line) { return line.line_id >= 0; });
    if (hasLines) return totalLinesShow();
    sendMessage(Common::LOCAL_GAME_SPIN_TOTALLINES_SHOW_FINISHED);
}

void SpinPanel::totalLinesShow() {
    SoundMgr::getInstance().playEffect("sound/" + room_.room_name + "_tip_win_sfx.mp3");
    std::vector<int> cells;
    for (const auto& line : result_.line_info) {
        if (line.line_id < 0) continue;
        drawLine(line.line_id);
        if (line.pos.size() >= 5) sendMessage(Common::LOCAL_GAME_FIVE_KIND);
        for (const int cell : line.pos) {
            if (std::find(cells.begin(), cells.end(), cell) == cells.end()) cells.push_back(cell);
        }
    }
    later(showCells(cells), [this] { sendMessage(Common::LOCAL_GAME_SPIN_TOTALLINES_SHOW_FINISHED); });
}

void SpinPanel::singleLineShow() {
    std::vector<const ST_ResultLine_V2*> lines;
    for (const auto& line : result_.line_info) {
        if (line.line_id >= 0) lines.push_back(&line);
    }
    if (lines.empty()) return;
    later(showLine(*lines[cycle_++ % lines.size()]), [this] { singleLineShow(); });
}

float SpinPanel::showLine(const ST_ResultLine_V2& line) {
    drawLine(line.line_id);
    return showCells(line.pos);
}

void SpinPanel::scatterCardsShow() {
    later(showSymbols(CARD_SCATTER), [this] { sendMessage(Common::LOCAL_GAME_SPIN_SCATTER_SHOW_FINISHED); });
}

void SpinPanel::bonusCardsShow() {
    later(showSymbols(CARD_BONUS), [this] { sendMessage(Common::LOCAL_GAME_SPIN_BONUS_SHOW_FINISHED); });
}

float SpinPanel::showSymbols(CARDTYPE type) {
    SoundMgr::getInstance().playEffect("sound/chess_bonus.mp3");
    return showCells(cellsOf(type));
}

// The cells that hold such a symbol.
std::vector<int> SpinPanel::cellsOf(CARDTYPE type) const {
    const int rows = std::max(1, static_cast<int>(room_.axisy));
    std::vector<int> cells;
    for (size_t reel = 0; reel < reels_.size(); ++reel) {
        for (int row = 0; row < rows; ++row) {
            const auto* card = reels_[reel]->cardAt(row);
            const auto known = card ? room_.cards.find(card->symbol) : room_.cards.end();
            if (known != room_.cards.end() && known->second.symboltype == type)
                cells.push_back(static_cast<int>(reel) * rows + row + 1);
        }
    }
    return cells;
}

// Lets the symbols of these cells play; returns how long that takes.
float SpinPanel::showCells(const std::vector<int>& cells) {
    const int rows = std::max(1, static_cast<int>(room_.axisy));
    float longest = kStillShow;
    for (const int cell : cells) {
        const auto reel = static_cast<size_t>((cell - 1) / rows);
        const auto* card =
            cell > 0 && reel < reels_.size() ? reels_[reel]->cardAt((cell - 1) % rows) : nullptr;
        if (!card || !card->sprite->visible()) continue;
        const auto symbol = room_.cards.find(card->symbol);
        const Vec2 place = worldToNode(reels_[reel]->nodeToWorld(card->sprite->position()));
        if (symbol == room_.cards.end()) continue;
        addCellFrame(place, card->length);
        auto* figure =
            symbol->second.spine
                ? UISpineAnimationMgr::getInstance().createAnimationToParent(
                      this, {.skeleton = "spine_game_" + room_.room_name + "_" + symbol->second.game_pic_suf,
                             .name = "SymbolShow",
                             .animation = "finish",
                             .loop = true,
                             .position = place,
                             .z = 3})
                : nullptr;
        if (figure) {
            longest = std::max(longest, figure->animationSeconds("finish"));
            card->sprite->setVisible(false);
            hidden_.emplace_back(card->sprite);
            playing_.emplace_back(figure);
        } else {
            card->sprite->runAction(act::sequence({act::scaleTo(0.2f, 1.12f), act::scaleTo(0.3f, 1)}));
        }
    }
    return longest;
}

void SpinPanel::addCellFrame(Vec2 place, int rows) {
    if (theme_.cellFrame.empty()) return;
    auto* frame = UISpriteFrameAnimationMgr::getInstance().create(
        this, {.format = std::string(theme_.cellFrame) + "_%d.png",
               .end = kMostFrames,
               .name = "CardBaseFrame",
               .forever = true,
               .position = place,
               .z = 4});
    if (!frame) return;
    frame->setScale(theme_.cellWidth / frame->size().width,
                    theme_.cellHeight * static_cast<float>(rows) / frame->size().height);
    playing_.emplace_back(frame);
}

void SpinPanel::drawLine(int line) {
    const std::string grid =
        std::to_string(static_cast<int>(room_.axisy)) + "X" + std::to_string(static_cast<int>(room_.axisx));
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

void SpinPanel::later(float seconds, std::function<void()> next) {
    scheduleOnce("show", seconds, [this, next = std::move(next)](float) {
        hideShow();
        next();
    });
}

void SpinPanel::hideShow() {
    for (const auto& figure : playing_)
        figure->removeFromParent();
    for (const auto& picture : hidden_)
        picture->setVisible(true);
    playing_.clear();
    hidden_.clear();
    lines_->clear();
}

void SpinPanel::clearShowAnimation() {
    unschedule("show");
    hideShow();
    cycle_ = 0;
}
