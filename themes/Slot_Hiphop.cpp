/*
 * Shows a result in steps that follow one another through callbacks: champagne plays, bottles open
 * and symbols change, then the offered symbols fly to the bar, and a bar they have just filled
 * leads to a window where the money is asked for. hear takes the offer from the room's last
 * result, from new results and from the reply that brings the money. count_ links the steps: it
 * rises before the symbols land, tells whether the bar is full and goes back to zero once the
 * money request has ended. Offer and count both need the bar, so buildFeature makes it first.
 */
#include <algorithm>
#include <set>

#include "common/DataPool.h"
#include "engine/Actions.h"
#include "net/MoneyPool.h"
#include "presentation/FlyAnimationLayer.h"
#include "presentation/LoadingLayer.h"
#include "presentation/Modal.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"
#include "themes/Machines.h"
#include "themes/hiphop/TimedBar.h"
#include "themes/shared/Settlement.h"
#include "themes/shared/WildMoneyPanel.h"

using namespace engine;

namespace {

constexpr Theme kTheme = {
    .name = "Slot_Hiphop",
    .rooms = {24},
    .board = {.cell = {220, 229}, .left = -550, .top = 4, .opensWithoutLast = true},
    .motion = {.spring = 12, .brakeRows = 3.25f, .ownFreeStrips = false},
    .flyTo = {.after = 2},
    .lights = {{.name = "hiphop_m_holdwin01_%d.png", .pictures = 27, .start = 1, .scale = 2}},
    .frame = {.pictures = {"hiphop_m_winkuang01_%d.png", 27, 1}},
    .shows = {.moneyLine = Theme::MoneyLine::OnlyAlone, .opens = Theme::Opens::ByItself},
    .sounds = {.ownFreeSpin = true},
    .sheets =
        "hiphop_m_winkuang01_#0.plist game_scene_hiphop_chess_#0.plist "
        "hiphop_m_holdwin01_#.plist HiphopGameScene0.plist "
        "hiphop_m_winkuang01_#.plist hiphop_m_collectget01_#.plist "
        "spine_game_hiphop_settlement_collect#0.plist",
    .bonusSheets =
        "HiphopBonusGameScene0.plist hiphop_b_winkuang01_#.plist "
        "game_scene_hiphop_chess_#0.plist "
        "spine_game_hiphop_settlement_roulette#0.plist",
    .skeletons =
        "spine_game_hiphop_bottle spine_game_hiphop_collect "
        "spine_game_hiphop_settlement_collect spine_game_hiphop_settlement_roulette",
};

constexpr WildMoneyPanel::Money kMoney = {.dealt = {"slots_Hiphop_freespin.fnt", 0.75f, {0, -75}},
                                          .flown = {"slots_sword_golden.fnt", 1.5f},
                                          .wins = "finish_special"};
constexpr float kChanges = 2, kCalm = 5.0f / 3;                       // seconds
constexpr float kRises = 0.3f, kFlies = 1, kCelebrates = 1.5666667f;  // a collected symbol; the full bar

// Null counts as no champagne, so what findSymbol and symbolAt return can be passed straight in.
bool isChampagne(const ST_CardInfo* symbol) { return symbol && symbol->game_pic_suf == "change"; }

// Champagne makes symbols wild. One of the symbols is collected for a bar that pays when it is full, more
// when that is in time.
class Slot_Hiphop : public WildMoneyPanel {
  public:
    Slot_Hiphop(const Theme& theme, const ST_RoomInfo& room) : WildMoneyPanel(theme, room, kMoney) {}

    void updateData() override {
        const ST_RoomInfo* now = findRoom(room().room_id);
        if (!now || !bar_) return;
        // Cut to the goal, so that the bar never gets a number above its own end.
        count_ = std::min(now->collect_bonus_num, goal());
        bar_->setCount(count_);
    }

    // He left before he had taken what the full bar pays.
    bool recoverResultHandle() override {
        if (!isFull()) return false;
        bookExtraWin(-result().oneTimeGainMoney);  // he has it since then: it can't be doubled any more
        bar_->celebrate();
        // The window opens after the celebration, and the message that the lines are finished is
        // sent from settle's callback, so the game doesn't move on while the window is open.
        later(kCelebrates,
              [this] { settle([this] { sendMessage(Common::LOCAL_GAME_SPIN_TOTALLINES_SHOW_FINISHED); }); });
        return true;
    }

    void freeSpinEndUIHandle(Node& layer, Next next) override {
        playSound("sound/hiphop_free_spin_box.mp3");
        WildMoneyPanel::freeSpinEndUIHandle(layer, std::move(next));
    }

  protected:
    void buildFeature() override {
        // Comes before hear and updateData, as both return at once without a bar. The offer of the
        // last result gives the bar its symbol and time before the first spin.
        bar_ = make<TimedBar>(goal());
        if (!bar_) return;
        addChild(bar_, 5);
        hear(room().last_spin_result_json_data);
        updateData();
    }

    void resultArrives() override { hear(result().spin_result_json_data); }

    void flyToBegins(const std::vector<Cell>& cells) override {
        // One sound for each bottle: cells on reels 1, 1 and 3 open two bottles and play it twice.
        // Counting down to zero suits the unsigned type.
        for (size_t reel = openBottles(cells); reel > 0; --reel)
            playSound("sound/game_scene_hiphop_allwild.mp3");
    }

    // A symbol that changes others ends what is shown of its line.
    std::vector<Cell> cellsIn(const ST_ResultLine_V2& line, Show show) const override {
        auto cells = cellsOf(line);
        const auto changer = std::find_if(cells.begin(), cells.end(),
                                          [this](Cell cell) { return isChampagne(symbolAt(cell)); });
        // Cuts from the first champagne to the end: in a line of five with champagne third, two
        // cells stay. Without champagne changer is the end and nothing is cut; with it in front
        // the list is empty. Other shows keep the whole line.
        if (show == Show::AllLines) cells.erase(changer, cells.end());
        return cells;
    }

    // A full bar must be followed by its window, so the show can't be skipped then.
    bool canSkipResultShow() const override { return !isFull() && WildMoneyPanel::canSkipResultShow(); }

    void specialCardsShow(Next next) override {
        // Asks for the card that was dealt, not for the symbol now seen there, which may be a wild
        // one that has landed on top.
        const auto changers = cellsWith(
            [this](const ST_ResultCardInfo& card) { return isChampagne(findSymbol(room(), card.card_id)); });
        for (const Cell cell : changers) {  // a wild symbol that has flown onto one plays for it
            playSound("sound/game_scene_hiphop_change.mp3");
            playSymbol(cell, "finish");
        }
        const auto changing = changingCells();
        if (changing.empty()) return collectShow(std::move(next));
        openBottles(changing);
        playSound("sound/game_scene_hiphop_allwild.mp3");
        // Two waits follow each other: 2 seconds until the symbols are changed, then 5/3 of a
        // second to look at them, so collecting begins about 3.7 seconds after the bottles open.
        endShow(kChanges, [this, next = std::move(next)] {
            changeSymbols();
            later(kCalm, [this, next] { collectShow(next); });
        });
    }

  private:
    int goal() const { return room().collectnumrequied; }
    // Without the test of the goal, a room that asks for no symbols would count as full at zero.
    bool isFull() const { return bar_ && goal() > 0 && count_ >= goal(); }

    // One for each of their reels; returns how many.
    size_t openBottles(const std::vector<Cell>& cells) {
        // The set drops repeated reels, so several cells of one reel share a bottle.
        std::set<size_t> reels;
        for (const Cell cell : cells)
            reels.insert(cell.reel);
        for (const size_t reel : reels) {
            // Placed by row 0 whatever row the cell is in, so the bottles stand at one height.
            UISpineAnimationMgr::getInstance().createAnimationToParent(
                this, {.skeleton = "spine_game_hiphop_bottle",
                       .animation = "finish",
                       .position = centreOf({reel, 0}) + Vec2{0, -50},
                       .z = 12,
                       .removeOnEnd = true});
        }
        return reels.size();
    }

    void hear(const std::string& json) {
        if (!bar_) return;
        // The running time goes in before the text is read, so if read leaves it alone the bar
        // gets back its own time and not that of an older offer.
        offer_.secondsLeft = bar_->secondsLeft();
        offer_.read(json);
        bar_->setTime(offer_.secondsLeft);
        // A symbol without a picture leaves the bar's present one in place.
        const auto picture = room().res_info.card_pics.find(offer_.symbol);
        if (picture != room().res_info.card_pics.end()) bar_->setSymbol(picture->second);
    }

    // The lines needn't wait for the symbols that fly, unless they fill the bar.
    void collectShow(const Next& next) {
        if (!bar_) return next();
        // Kept from before the counting, because the bar is paid here only by the result that
        // fills it, not by one that finds it full.
        const bool wasFull = isFull();
        eachCell([this](Cell cell, const ST_ResultCardInfo& card) {
            // Symbols that change or are covered by a flown one don't count, even if they were
            // dealt as the offered symbol.
            if (card.card_id != offer_.symbol || card.changeto >= 0 || card.flyto >= 0) return;
            // The count stops at the goal but the surplus still flies: with a goal of 10 and 8
            // collected, three symbols carry 9, 10 and 10.
            if (count_ < goal()) ++count_;
            collect(cell, count_);
        });
        if (wasFull || !isFull()) {
            checkCanSkipResultShow();
            return next();
        }
        // The time is hidden while the full bar is paid; beginAnew shows it again.
        bar_->showTime(false);
        later(kRises + kFlies, [this, next] {
            bar_->celebrate();
            playSound("sound/game_scene_hiphop_collect04.mp3");
            later(kCelebrates, [this, next] { settle(next); });
        });
    }

    void collect(Cell cell, int count) {
        const auto picture = room().res_info.card_pics.find(offer_.symbol);
        if (picture == room().res_info.card_pics.end()) return;
        Sprite* symbol = addPicture(*this, picture->second, centreOf(cell), {0.5f, 0.5f}, 50);
        if (!symbol) return;
        playSound("sound/game_scene_hiphop_collect01.mp3");
        // The flying picture is a child of this panel, so the bar's place has to be turned into
        // the panel's coordinates.
        const Vec2 place = worldToNode(bar_->symbolPlace());
        symbol->runAction(act::sequence({act::moveBy(kRises, {50, 50}), act::call([] {
                                             playSound("sound/game_scene_hiphop_collect02.mp3");
                                         }),
                                         act::spawn({act::scaleTo(kFlies, TimedBar::kSymbolScale),
                                                     act::exponentialInOut(act::moveTo(kFlies, place))}),
                                         act::call([this, count] {
                                             // The bar shows the new number on landing, though
                                             // count_ has held it since the start. The number is
                                             // passed by value, so later symbols don't change what
                                             // this one brings.
                                             playSound("sound/game_scene_hiphop_collect03.mp3");
                                             bar_->burst();
                                             bar_->setCount(count);
                                         }),
                                         act::removeSelf()}));
    }

    void settle(const Next& next) {
        playSound("sound/game_scene_hiphop_collect_win.mp3");
        auto* window = darkStage();
        // The dark stage is taken away first, so it doesn't cover what next shows.
        const auto close = [window, next] {
            window->removeFromParent();
            next();
        };
        // The third number is the sum of the others: 1000 and 250 in time show 1250. They are
        // taken from offer_ before the money is asked for, since the reply puts a new offer there.
        const Settlement settlement = {
            .skeleton = "spine_game_hiphop_settlement_collect",
            .place = {window->size().width / 2, window->size().height / 2},
            .numbers = {{"n1", offer_.money, {}, 0.3f},
                        {.bone = "n2", .value = offer_.inTime, .scale = 0.3f, .hasCents = true},
                        {"n3", offer_.money + offer_.inTime, {}, 0.3f}},
            .button = "btn",
            .picture = {"spine_game_hiphop_settlement_collect_collect_btn_up.png",
                        "spine_game_hiphop_settlement_collect_collect_btn_down.png"},
            .opens = 0,
            .closes = 0.4f,
            .font = "slots_hippop_turntable_bigwhite.fnt",
            .ask = [this](const Node& button, const Next& granted) { askForMoney(button, granted); }};
        showSettlement(*window, settlement, close);
    }

    void askForMoney(const Node& button, const Next& granted) {
        // Handed to waitFor by itself as well as inside paid, so the bar is emptied and the window
        // released even when no money comes. granted runs last, with the bar already reset.
        const auto beginAnew = [this, granted] {
            count_ = 0;
            bar_->setCount(0);
            bar_->showTime(true);
            granted();
        };
        // Holds the button by reference, so the button must last until the answer is there. The
        // new offer is heard before beginAnew, which thus shows the new time and not the old.
        const auto paid = [this, &button, beginAnew] {
            flyCoinsToTopBar(button, 25, 50, [] { postMoney(MONEY_COLLECT_FLIGHT); });
            hear(Common::readOr<std::string>("NetPool/getCollectMoney", {}));
            beginAnew();
        };
        waitFor(Common::LOCAL_GAME_GET_COLLECT_MONEY, paid, beginAnew, {}, {.path = kCurrentRoom});
    }

    // Written by hear; its symbol decides what is collected, and its money is what the window
    // shows.
    TimedGoal offer_;
    int count_ = 0;  // also those that still fly
    // Null until buildFeature has run, and the methods that may come earlier test for it.
    TimedBar* bar_ = nullptr;
};

}  // namespace

const Machine kHiphop = {kTheme, makePanel<Slot_Hiphop>};
