/*
 * Runs a spin from the message that begins it to the show of its result. begin() sets a wait,
 * update() counts it down, starts the reels and moves them, and takeResult() stores the result,
 * which may come before or after that start. The first reel is then told to stop, and each one
 * that comes to rest orders the next, until allStopped() hands over to the shows. landing_ and
 * stopped_ count, from the left, the reels that have landed and those at rest. Delayed steps carry
 * the spin's number and lapse when a new spin begins.
 */
#include "slot/SpinPanel.h"

#include <algorithm>
#include <utility>

#include "common/DataPool.h"
#include "common/RandomEngine.h"
#include "engine/Actions.h"
#include "presentation/SceneTransfer.h"
#include "presentation/Sound.h"

using namespace engine;

namespace {

constexpr double kStopingTime = 0.2;  // a reel takes so long to come to rest
constexpr float kFirstStop = 1;       // after the start, for a result that was there before it
constexpr const char* kHurrySound = "sound/tip_win_roll.mp3";

std::vector<int> symbolsOf(const ST_ResultRollInfo& roll) {
    std::vector<int> symbols;
    for (const auto& card : roll.card_info)
        symbols.push_back(card.card_id);
    return symbols;
}

// A value below 0 means that nothing flies to that row.
std::vector<int> flownTo(const ST_ResultRollInfo& roll) {
    std::vector<int> symbols;
    for (const auto& card : roll.card_info)
        symbols.push_back(card.flyto);
    return symbols;
}

}  // namespace

SpinPanel::SpinPanel(const Theme& theme, ST_RoomInfo room)
    : UIWindow(std::string(theme.window.empty() ? theme.name : theme.window)),
      theme_(theme),
      room_(std::move(room)),
      stage_(*this, theme_.board),
      pool_(room_),
      anticipation_(stage_, theme_, room_) {}

bool SpinPanel::initUI() {
    setSize({0, 0});
    const std::string board = "single/game_scene_" + room_.room_name + "_elements_bg.png";
    const Common::LayoutRow rows[] = {
        {.node = "ChessBg", .type = Common::UI_IMAGE, .anchor = {0.5f, 1}, .params = {board.c_str()}}};
    buildLayout(rows);
    SoundMgr::getInstance().preLoad({"sound/" + room_.room_name + "_tip_win_sfx.mp3", "sound/tip_spe.mp3",
                                     "sound/" + room_.room_name + "_stop_roll.mp3"});

    const Theme::Board& grid = theme_.board;
    // The lower edge of the window, counted down from the top: with a top of 600, cells 100 high,
    // 1 hidden row and 3 rows, it is 200.
    const float bottom = grid.top - grid.cell.height * static_cast<float>(grid.hidden + grid.rows);
    if (opensOnLastResult()) result_ = room_.last_spin_info;
    // One entry for each reel, even if the last result is short or wasn't taken, since the code
    // below indexes by reel without asking.
    result_.map_info.roll_info.resize(static_cast<size_t>(grid.reels));
    for (size_t i = 0; i < result_.map_info.roll_info.size(); ++i) {
        auto* reel = make<SpinRoller>(theme_, room_, pool_);
        reel->setPosition(grid.left + grid.cell.width * static_cast<float>(i), bottom);
        stage_.on(Stage::Reels).addChild(reel);
        // The dresser looks into result_ when it is called, so one that is set here serves every
        // later spin too.
        reel->setDresser([this, i](Sprite& picture, int row) { dress(picture, dealt({i, row})); });
        reel->show(openingColumn(i));
        reels_.push_back(reel);
    }
    lines_ = DrawNode::create();
    stage_.on(Stage::Lines).addChild(lines_);
    buildFeature();
    scheduleUpdate();
    return true;
}

// The last result; any symbols where it has none.
std::vector<int> SpinPanel::openingColumn(size_t reel) const {
    std::vector<int> column = symbolsOf(result_.map_info.roll_info[reel]);
    column.resize(static_cast<size_t>(rows()), -1);
    // opensWithoutLast keeps that many symbols from the end of the list out of the opening. The
    // max() below keeps the range valid if none are left.
    const int last = static_cast<int>(room_.cards.size()) - theme_.board.opensWithoutLast;
    // Filled from the lowest row up. In an empty column of three rows, a symbol of length 2 drawn
    // for row 2 also takes row 1, and row 0 gets a draw of its own. A tall one that meets a filled
    // row or the top is cut off there.
    for (size_t row = column.size(); row-- > 0;) {
        if (column[row] >= 0) continue;
        column[row] = Common::RandomEngine::RandSmallInt(1, std::max(1, last) + 1);
        const ST_CardInfo* symbol = findSymbol(room_, column[row]);
        // A tall one stands there with all of its rows.
        for (int more = symbol ? symbol->length - 1 : 0; more > 0 && row > 0 && column[row - 1] < 0; --more) {
            column[row - 1] = column[row];
            --row;
        }
    }
    return column;
}

bool SpinPanel::initMsg() {
    regMessage(Common::LOCAL_GAME_SPIN_BEGIN, [this](const Common::Telegram& it) { begin(it->delay); });
    regMessage(Common::LOCAL_GAME_SPIN_SUCCESS, [this](const Common::Telegram&) { takeResult(); });
    regMessage(Common::LOCAL_GAME_STOP_IMMEDIATELY, [this](const Common::Telegram&) { stopImmdiately(); });
    regMessage(Common::LOCAL_CONNECT_LOST, [this](const Common::Telegram&) {
        unscheduleUpdate();
        endSuspense();  // no reel will come to rest and do it
    });
    return true;
}

// The reels wait as long again as the message did, so that a series doesn't rush.
void SpinPanel::begin(double delay) {
    clearShowAnimation();
    // From here on, whatever ofThisSpin() wrapped for the spin before does nothing.
    ++spin_;
    isSpinning_ = isFirstCycle_ = true;
    hasResult_ = isHurried_ = isFlyTo_ = isWinTold_ = areLinesShown_ = false;
    landing_ = stopped_ = 0;
    wait_ = delay > 0 ? delay : theme_.motion.startsAfter;
    // This spin's own result isn't there yet, so the one kept from before decides: free spins left
    // in it make this one free.
    isFree_ = Common::kept<ST_SpinResultInfo_V2>().freespinnum > 0;
    spinBegins();
    if (wait_ <= 0) startReels();
}

void SpinPanel::startReels() {
    lines_->clear();
    reelsStart();
    wait_ = 0;
    const size_t strips = stripsFor(isFree_);
    for (SpinRoller* reel : reels_)
        reel->start(isFree_, strips);
}

// Free spins run on the last entry of spialeshow if the theme asks for it and the room has any;
// everything else runs on 0.
size_t SpinPanel::stripsFor(bool isFreeSpin) const {
    const bool hasOwn = isFreeSpin && theme_.motion.ownFreeStrips && !room_.spialeshow.empty();
    return hasOwn ? static_cast<size_t>(room_.spialeshow.back()) : 0;
}

void SpinPanel::takeResult() {
    const auto* result =
        Common::peek<ST_SpinResultInfo_V2>(std::string(theme_.name) + "::onMessage_LOCAL_GAME_SPIN_SUCCESS");
    if (!result || !isSpinning_) return;
    setSpinResultInfo(*result);  // a column that the server left out comes to rest on any symbols
    hasResult_ = true;
    anticipation_.begin(result_);
    resultArrives();
    // anticipation_ must have begun by now, since startFlyTo() reports to it, and longer_ must be
    // set before orderFirstStop() reads it.
    longer_ = startFlyTo();
    // If the reels are still waiting, update() gives this order once they have started.
    if (wait_ <= 0) orderFirstStop(theme_.motion.firstStop);
}

void SpinPanel::orderFirstStop(float run) {
    // The time to come to rest is taken off: a run of 1 s without flying symbols gives 0.8, and
    // with the last 0.2 the reel stands after 1 s.
    reels_[0]->stopWith(symbolsOf(result_.map_info.roll_info[0]), run + longer_ - kStopingTime);
}

// Returns the seconds that the first reel turns longer.
float SpinPanel::startFlyTo() {
    std::vector<Cell> cells;
    for (size_t reel = 0; reel < reels_.size(); ++reel) {
        const std::vector<int> symbols = flownTo(result_.map_info.roll_info[reel]);
        // A symbol of several rows is named in each of them.
        for (int row = static_cast<int>(symbols.size()) - 1; row >= 0;
             row -= reels_[reel]->shapeAt(symbols, row)) {
            const int symbol = symbols[static_cast<size_t>(row)];
            if (symbol < 0) continue;
            // Cells are gathered reel by reel, so comparing with the last one is enough to report
            // each reel once.
            if (cells.empty() || cells.back().reel != reel) anticipation_.symbolFlies(reel);
            cells.push_back({reel, row});
            // The cell is copied into the call, because the vector is gone by the time it runs.
            later(theme_.flyTo.after, [this, cell = cells.back(), symbol] { flyToWild(cell, symbol); });
        }
    }
    isFlyTo_ = !cells.empty();
    if (!isFlyTo_) return 0;
    if (theme_.flyTo.lightStays > 0)
        later(theme_.flyTo.after + theme_.flyTo.lightStays, [this] { anticipation_.symbolsHaveLanded(); });
    flyToBegins(cells);
    return theme_.flyTo.longer;
}

// A symbol of several rows that is named in fewer of them, from the lowest up, shows only its head.
int SpinPanel::rowsBelow(Cell cell, int symbol) const {
    const ST_CardInfo* known = findSymbol(room_, symbol);
    if (cell.row + 1 < rows() || dealt(cell).flyto != symbol || !known) return 0;
    const std::vector<int> symbols = flownTo(result_.map_info.roll_info[cell.reel]);
    // A symbol of length 3 named only in the lowest row gives 3 - 1 = 2, so its card is placed two
    // rows further down and just its head stays in the window.
    return std::max(0, known->length - reels_[cell.reel]->shapeAt(symbols, cell.row));
}

Sprite* SpinPanel::addFlyToCard(Cell cell, int symbol) {
    return reels_[cell.reel]->addFlyToCard(cell.row + rowsBelow(cell, symbol), symbol);
}

void SpinPanel::flyToWild(Cell cell, int symbol) { addFlyToCard(cell, symbol); }

void SpinPanel::stopImmdiately() {
    // Nothing to do without a result to land on, and symbols that are flying in must not be
    // overtaken.
    if (!isSpinning_ || !hasResult_ || isHurried_ || isFlyTo_) return;
    isHurried_ = true;
    if (wait_ <= 0) landAtOnce();  // else as soon as they start
}

void SpinPanel::landAtOnce() {
    double height = 0;
    // The greatest height among the reels still to land is found first and then given to all of
    // them. Reels that have already landed are left alone.
    for (size_t i = landing_; i < reels_.size(); ++i)
        height = std::max(height, reels_[i]->landingHeight(symbolsOf(result_.map_info.roll_info[i])));
    for (size_t i = landing_; i < reels_.size(); ++i)
        reels_[i]->stopAtOnce(symbolsOf(result_.map_info.roll_info[i]), height);
}

// A reel's time begins when the one before it has come to rest.
void SpinPanel::orderStop(size_t reel) {
    const auto& roll = result_.map_info.roll_info[reel];
    // A stopspeed of 1 is the ordinary case. Any other speeds up this reel and all after it, by
    // the theme's factor if it has one, else by the result's.
    if (roll.stopspeed != 1) {
        SoundMgr::getInstance().stopEffect(kHurrySound);  // that of an earlier reel
        playSound(kHurrySound);
        const float factor = theme_.motion.hurry > 0 ? theme_.motion.hurry : roll.stopspeed;
        for (size_t i = reel; i < reels_.size(); ++i)
            reels_[i]->speedUp(factor);
    }
    reels_[reel]->stopWith(symbolsOf(roll), (roll.stoptime - kStopingTime) * theme_.motion.pace);
}

void SpinPanel::update(float elapsed) {
    if (!isSpinning_) return;
    // A frame of 0.016 s counts as 0.025 and one of 0.1 s as 1/30, so a hitch doesn't make the
    // reels leap.
    const double step = std::clamp(static_cast<double>(elapsed), 0.025, 1.0 / 30);
    if (wait_ > 0) {
        if ((wait_ -= step) > 0) return;
        startReels();
        // The result came during the wait. If the player has also asked for a stop by then,
        // stopImmdiately() left the landing to this line.
        if (hasResult_) isHurried_ ? landAtOnce() : orderFirstStop(kFirstStop);
    }
    for (SpinRoller* reel : reels_)
        reel->step(step);
    // Strictly from the left: a reel that is through early waits for those before it. Several may
    // land in the same step, hence the loop.
    while (landing_ < reels_.size() && !reels_[landing_]->isRunning()) {
        columnLands(landing_);
        anticipation_.reelLands(landing_++);
    }
    while (stopped_ < reels_.size() && reels_[stopped_]->isStopped()) {
        anticipation_.reelStops(stopped_);  // it may light up only now, and sounds so
        if (anticipation_.hasGlowed(stopped_)) {
            playSound("sound/tip_spe.mp3");
        } else {
            playRoomSound("_stop_roll");
        }
        reelStops(stopped_);
        // In a hurried spin landAtOnce() has already given every reel its order.
        if (++stopped_ < reels_.size() && !isHurried_) orderStop(stopped_);
    }
    // allStopped() clears isSpinning_, so update() returns at its top from then on and this
    // happens once in a spin.
    stopped_ == reels_.size() ? allStopped() : anticipation_.playTension();
}

void SpinPanel::endSuspense() {
    SoundMgr::getInstance().stopEffect(kHurrySound);
    anticipation_.end();
}

void SpinPanel::allStopped() {
    endSuspense();
    isSpinning_ = false;
    if (atRest_) atRest_();
    if (theme_.shows.opens == Theme::Opens::AtRest) checkCanSkipResultShow();
    // The theme chooses whether the message that opens the next spin goes out at rest or after the
    // special show. If a new spin begins during that show, the rest of this one, the lines
    // included, is dropped.
    specialCardsShow(ofThisSpin([this] {
        if (theme_.shows.opens == Theme::Opens::AfterSpecialShow) checkCanSkipResultShow();
        totalLinesShow();
    }));
}

bool SpinPanel::isOrdinary() const {
    return result_.result_type == RESULT_NORMAL && result_.win_type == WIN_ORDINARY &&
           result_.moneyMultiple <= 1 && !result_.is_need_select_mul;
}

// Any special result, a multiplier above 1, a choice to be made or free spins, left or in total,
// forbids the early opening.
bool SpinPanel::canSkipResultShow() const {
    return isOrdinary() && result_.freespinnum < 1 && result_.freespin_num_all < 1;
}

void SpinPanel::checkCanSkipResultShow() {
    if (canSkipResultShow()) sendMessage(Common::LOCAL_GAME_SPIN_OPEN);
}

void SpinPanel::tellWin() {
    // Themes may call this from several places; the message goes out once, until begin() resets
    // the flag.
    if (!std::exchange(isWinTold_, true)) sendMessage(Common::LOCAL_GAME_UPDATET_WINMONEY);
}

void SpinPanel::onExit() {
    endSuspense();
    UIWindow::onExit();
}

// Works on a copy of its own, so cutting it leaves the shared result as it is. Afterwards there is
// one column for each reel and none is longer than the window, which lets the rest index by reel
// unchecked.
void SpinPanel::setSpinResultInfo(ST_SpinResultInfo_V2 result) {
    result_ = std::move(result);
    result_.map_info.roll_info.resize(reels_.size());
    for (auto& roll : result_.map_info.roll_info) {  // what lies below the window doesn't count
        if (std::ssize(roll.card_info) > rows()) roll.card_info.resize(static_cast<size_t>(rows()));
    }
}

void SpinPanel::startBonusGame(Next over) {
    // If the change to the bonus game doesn't come about, `over` is called at once so that the
    // show doesn't hang.
    if (!changeToBonusGame(room_)) over();
}

// --- tools for themes

Vec2 SpinPanel::centreOf(Cell cell) const {
    const Theme::Board& board = theme_.board;
    return {board.left + board.cell.width * (static_cast<float>(cell.reel) + 0.5f),
            board.top - board.cell.height * (static_cast<float>(cell.row + board.hidden) + 0.5f)};
}

Vec2 SpinPanel::placeOf(const SpinRoller::Card& card) const {
    // The card's position counts within its own parent, so it goes through world coordinates to
    // reach the panel's.
    return worldToNode(card.sprite->parent()->nodeToWorld(card.sprite->position()));
}

void SpinPanel::eachCell(const std::function<void(Cell, const ST_ResultCardInfo&)>& visit) const {
    for (size_t reel = 0; reel < reels_.size(); ++reel) {
        const auto& cards = result_.map_info.roll_info[reel].card_info;
        for (size_t row = 0; row < cards.size() && row < static_cast<size_t>(rows()); ++row)
            visit({reel, static_cast<int>(row)}, cards[row]);
    }
}

// A row that wasn't dealt gives an empty card, and so does a negative one, which becomes a huge
// index. The reel must exist. The reference holds only until result_ is replaced.
const ST_ResultCardInfo& SpinPanel::dealt(Cell cell) const {
    static const ST_ResultCardInfo kNothing;
    const auto& column = result_.map_info.roll_info[cell.reel].card_info;
    const auto row = static_cast<size_t>(cell.row);
    return row < column.size() ? column[row] : kNothing;
}

// Asks the reel what stands there now, whereas dealt() tells what the result named.
const ST_CardInfo* SpinPanel::symbolAt(Cell cell) const {
    const auto* card = cell.reel < reels_.size() ? reels_[cell.reel]->cardAt(cell.row) : nullptr;
    return card ? findSymbol(room_, card->symbol) : nullptr;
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

// A step wrapped in spin 7 finds spin_ at 8 once the next has begun, and does nothing. It holds a
// bare pointer to the panel, so it must not outlive it.
SpinPanel::Next SpinPanel::ofThisSpin(Next next) const {
    return [this, spin = spin_, next = std::move(next)] {
        if (spin == spin_) next();
    };
}

void SpinPanel::bookExtraWin(double amount) {
    result_.oneTimeGainMoney += amount;
    // The new total is assigned, not added again, so the shared result agrees with this copy.
    if (auto* shared = Common::edit<ST_SpinResultInfo_V2>("SpinPanel::bookExtraWin"))
        shared->oneTimeGainMoney = result_.oneTimeGainMoney;
}

// The name brings its own underscore: for a room called abc, "_stop_roll" plays
// sound/abc_stop_roll.mp3.
void SpinPanel::playRoomSound(const std::string& name) {
    playSound("sound/" + room_.room_name + name + ".mp3");
}
