#include "slot/SpinPanel.h"

#include <algorithm>

#include "common/DataPool.h"
#include "common/RandomEngine.h"
#include "common/ResourceCache.h"
#include "engine/Actions.h"
#include "presentation/SceneTransfer.h"
#include "presentation/Sound.h"

using namespace engine;

namespace {

constexpr double kStopingTime = 0.2;  // a reel takes so long to come to rest
constexpr const char* kHurrySound = "sound/tip_win_roll.mp3";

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
    addChild(board, 0, "ChessBg");

    const int count = std::max(1, static_cast<int>(room_.axisx));
    const float top = theme_.startY - theme_.cellHeight * static_cast<float>(theme_.bufferRows);
    Panel* window = Panel::create(
        {theme_.cellWidth * static_cast<float>(count), theme_.cellHeight * static_cast<float>(rows())});
    window->setClips(true);
    window->setAnchor({0, 1});
    window->setPosition(theme_.startX, top);
    addChild(window, 1, "Reels");

    result_ = room_.last_spin_info;
    result_.map_info.roll_info.resize(static_cast<size_t>(count));
    for (size_t i = 0; i < result_.map_info.roll_info.size(); ++i) {
        auto* reel = make<SpinRoller>(theme_, room_);
        reel->setPosition(theme_.cellWidth * static_cast<float>(i), 0);
        window->addChild(reel);
        reel->setDresser([this, i](Sprite& picture, int row) {
            const auto& cards = result_.map_info.roll_info[i].card_info;
            if (static_cast<size_t>(row) < cards.size()) dress(picture, cards[static_cast<size_t>(row)]);
        });
        std::vector<int> column = symbolsOf(result_.map_info.roll_info[i]);
        while (column.size() < static_cast<size_t>(rows()))
            column.push_back(
                Common::RandomEngine::RandSmallInt(2, std::max(3, static_cast<int>(room_.cards.size()))));
        reel->show(column);
        reels_.push_back(reel);
    }
    lines_ = DrawNode::create();
    lines_->setPosition(theme_.startX, top);
    addChild(lines_, 2);
    buildFeature();
    scheduleUpdate();
    return true;
}

bool SpinPanel::initMsg() {
    regMessage(Common::LOCAL_GAME_SPIN_BEGIN, [this](const Common::Telegram&) { begin(); });
    regMessage(Common::LOCAL_GAME_SPIN_SUCCESS, [this](const Common::Telegram&) { takeResult(); });
    regMessage(Common::LOCAL_GAME_STOP_IMMEDIATELY, [this](const Common::Telegram&) { stopImmdiately(); });
    regMessage(Common::LOCAL_CONNECT_LOST, [this](const Common::Telegram&) { unscheduleUpdate(); });
    return true;
}

void SpinPanel::begin() {
    clearShowAnimation();
    const bool isFree = Common::readOr<ST_SpinResultInfo_V2>("NetPool/SpinResultInfo", {}).freespinnum > 0;
    for (SpinRoller* reel : reels_)
        reel->start(isFree);
    ++spin_;
    isSpinning_ = isFirstCycle_ = true;
    hasResult_ = isHurried_ = isFlyTo_ = false;
    landing_ = stopped_ = 0;
    spinBegins();
}

void SpinPanel::takeResult() {
    const auto* result =
        Common::peek<ST_SpinResultInfo_V2>("NetPool/SpinResultInfo", "SpinPanel::takeResult");
    if (!result || !isSpinning_) return;
    setSpinResultInfo(*result);  // a column that the server left out comes to rest on any symbols
    hasResult_ = true;
    anticipation_.begin(result_);
    resultArrives();
    const float longer = startFlyTo();
    reels_[0]->stopWith(symbolsOf(result_.map_info.roll_info[0]),
                        theme_.habits.firstStop + longer - kStopingTime);
}

// Returns the seconds that the first reel turns longer.
float SpinPanel::startFlyTo() {
    std::vector<Cell> cells;
    for (size_t reel = 0; reel < reels_.size(); ++reel) {
        const auto& cards = result_.map_info.roll_info[reel].card_info;
        // A symbol of several rows is named in each of them.
        for (int row = static_cast<int>(cards.size()) - 1; row >= 0;) {
            const int symbol = cards[static_cast<size_t>(row)].flyto;
            int length = 1;
            if (symbol >= 0) {
                if (cells.empty() || cells.back().reel != reel) anticipation_.symbolFlies(reel);
                cells.push_back({reel, row});
                const auto known = room_.cards.find(symbol);
                const int most = known == room_.cards.end() ? 1 : known->second.length;
                while (length < most && row >= length &&
                       cards[static_cast<size_t>(row - length)].flyto == symbol)
                    ++length;
                later(theme_.habits.flyToAfter,
                      [this, cell = cells.back(), symbol] { flyToWild(cell, symbol); });
            }
            row -= length;
        }
    }
    isFlyTo_ = !cells.empty();
    if (!isFlyTo_) return 0;
    flyToBegins(cells);
    return theme_.habits.flyTo;
}

void SpinPanel::flyToWild(Cell cell, int symbol) {
    Sprite* picture = reels_[cell.reel]->addFlyToCard(cell.row, symbol);
    picture->setOpacity(0);
    picture->runAction(act::fadeIn(0.17f));
}

void SpinPanel::stopImmdiately() {
    if (!isSpinning_ || !hasResult_ || isHurried_ || isFlyTo_) return;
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
        playSound(kHurrySound);
        const float factor = theme_.habits.hurry > 0 ? theme_.habits.hurry : roll.stopspeed;
        for (size_t i = reel; i < reels_.size(); ++i)
            reels_[i]->speedUp(factor);
    }
    reels_[reel]->stopWith(symbolsOf(roll), (roll.stoptime - kStopingTime) * theme_.habits.pace);
}

void SpinPanel::update(float elapsed) {
    if (!isSpinning_) return;
    const double step = std::clamp(static_cast<double>(elapsed), 0.025, 1.0 / 30);
    for (SpinRoller* reel : reels_)
        reel->step(step);
    while (landing_ < reels_.size() && !reels_[landing_]->isRunning()) {
        columnLands(landing_);
        anticipation_.reelLands(landing_++);
    }
    while (stopped_ < reels_.size() && reels_[stopped_]->isStopped()) {
        if (anticipation_.hasGlowed(stopped_)) {
            playSound("sound/tip_spe.mp3");
        } else {
            playRoomSound("_stop_roll");
        }
        anticipation_.reelStops(stopped_);
        reelStops(stopped_);
        if (++stopped_ < reels_.size() && !isHurried_) orderStop(stopped_);
    }
    if (stopped_ == reels_.size()) allStopped();
}

void SpinPanel::allStopped() {
    SoundMgr::getInstance().stopEffect(kHurrySound);
    anticipation_.end();
    isSpinning_ = false;
    specialCardsShow(ofThisSpin([this] { totalLinesShow(); }));
}

void SpinPanel::onExit() {
    anticipation_.end();
    UIWindow::onExit();
}

void SpinPanel::setSpinResultInfo(ST_SpinResultInfo_V2 result) {
    result_ = std::move(result);
    result_.map_info.roll_info.resize(reels_.size());
}

void SpinPanel::startBonusGame(Next over) {
    if (!changeToBonusGame(room_)) over();
}

// --- tools for themes

int SpinPanel::rows() const { return std::max(1, static_cast<int>(room_.axisy)); }

Vec2 SpinPanel::centreOf(Cell cell) const {
    return {theme_.startX + theme_.cellWidth * (static_cast<float>(cell.reel) + 0.5f),
            theme_.startY - theme_.cellHeight * (static_cast<float>(cell.row + theme_.bufferRows) + 0.5f)};
}

Vec2 SpinPanel::placeOf(const SpinRoller::Card& card) const {
    return worldToNode(card.sprite->parent()->nodeToWorld(card.sprite->position()));
}

void SpinPanel::eachCell(const std::function<void(Cell, const ST_ResultCardInfo&)>& visit) const {
    for (size_t reel = 0; reel < reels_.size(); ++reel) {
        const auto& cards = result_.map_info.roll_info[reel].card_info;
        for (size_t row = 0; row < cards.size() && row < static_cast<size_t>(rows()); ++row)
            visit({reel, static_cast<int>(row)}, cards[row]);
    }
}

const ST_ResultCardInfo& SpinPanel::dealt(Cell cell) const {
    static const ST_ResultCardInfo kNothing;
    const auto& column = result_.map_info.roll_info[cell.reel].card_info;
    const auto row = static_cast<size_t>(cell.row);
    return row < column.size() ? column[row] : kNothing;
}

const ST_CardInfo* SpinPanel::symbolAt(Cell cell) const {
    const auto* card = cell.reel < reels_.size() ? reels_[cell.reel]->cardAt(cell.row) : nullptr;
    const auto known = card ? room_.cards.find(card->symbol) : room_.cards.end();
    return known == room_.cards.end() ? nullptr : &known->second;
}

std::vector<SpinPanel::Cell> SpinPanel::cellsSeen(
    const std::function<bool(const ST_CardInfo&)>& isMeant) const {
    std::vector<Cell> cells;
    for (size_t reel = 0; reel < reels_.size(); ++reel) {
        for (int row = 0; row < rows(); ++row) {
            const ST_CardInfo* symbol = symbolAt({reel, row});
            if (symbol && isMeant(*symbol)) cells.push_back({reel, row});
        }
    }
    return cells;
}

std::vector<SpinPanel::Cell> SpinPanel::cellsOf(CARDTYPE type) const {
    return cellsSeen([type](const ST_CardInfo& symbol) { return symbol.symboltype == type; });
}

std::vector<SpinPanel::Cell> SpinPanel::cellsOf(const std::string& pictures) const {
    return cellsSeen([&](const ST_CardInfo& symbol) { return symbol.game_pic_suf == pictures; });
}

std::vector<SpinPanel::Cell> SpinPanel::cellsWith(
    const std::function<bool(const ST_ResultCardInfo&)>& isMeant) const {
    std::vector<Cell> cells;
    eachCell([&](Cell cell, const ST_ResultCardInfo& card) {
        if (isMeant(card)) cells.push_back(cell);
    });
    return cells;
}

std::vector<SpinPanel::Cell> SpinPanel::changingCells() const {
    return cellsWith([](const ST_ResultCardInfo& card) { return card.changeto >= 0; });
}

void SpinPanel::changeSymbols() {
    for (const Cell cell : changingCells())
        changeTo(cell, dealt(cell).changeto);
}

void SpinPanel::later(float seconds, Next next) {
    runAction(act::sequence({act::delay(seconds), act::call(ofThisSpin(std::move(next)))}));
}

void SpinPanel::endShow(float seconds, Next next) {
    later(seconds, [this, next = std::move(next)] {
        hideShow();
        next();
    });
}

SpinPanel::Next SpinPanel::ofThisSpin(Next next) const {
    return [this, spin = spin_, next = std::move(next)] {
        if (spin == spin_) next();
    };
}

void SpinPanel::bookExtraWin(double amount) {
    result_.oneTimeGainMoney += amount;
    if (auto* shared =
            Common::edit<ST_SpinResultInfo_V2>("NetPool/SpinResultInfo", "SpinPanel::bookExtraWin"))
        shared->oneTimeGainMoney = result_.oneTimeGainMoney;
}

void SpinPanel::playRoomSound(const std::string& name) {
    playSound("sound/" + room_.room_name + name + ".mp3");
}
