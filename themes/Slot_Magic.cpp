/*
 * Turns clowns and scatter symbols into wild ones on the board and shows the progress of the
 * clowns on a bar. specialCardsShow counts the clowns, moves bar and tent and, if the number wins,
 * lets balloon and tent cheer before turnToWild; scattersShown comes to turnToWild directly. There
 * the old figure and the wild one laid over it are shown as two faces of one card. spinBegins
 * empties the bar for the next result. The steps are chained by endShow, and each branch must
 * reach next once, or the game would wait.
 */
#include <algorithm>

#include "common/CommonHelper.h"
#include "engine/Actions.h"
#include "engine/Widgets.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"
#include "themes/Machines.h"
#include "themes/shared/Settlement.h"
#include "themes/shared/WildMoneyPanel.h"

using namespace engine;
using skeleton::SkeletonAnimation;

namespace {

constexpr Theme kTheme = {
    .name = "Slot_Magic",
    .rooms = {25},
    .board = {.cell = {220, 220}, .left = -550, .top = 182.5f, .lower = 172.5f, .opensWithoutLast = true},
    .motion = {.freeSpeed = -6000, .brakeRows = 3.25f, .ownFreeStrips = false},
    .flyTo = {.longer = 3},
    .lights = {{.name = "magic_m_holdwin01_%d.png", .pictures = 27, .start = 1, .scale = 2}},
    .frame = {.pictures = {"Magic_m_winkuang01_%d.png", 27, 1}},
    .shows = {.moneyLine = Theme::MoneyLine::InTurn, .opens = Theme::Opens::ByItself},
    .sounds = {.ownFreeSpin = true},
    .sheets =
        "magic_m_winkuang01_#0.plist game_scene_magic_chess_#0.plist "
        "magic_m_holdwin01_#.plist MagicGameScene0.plist",
    .skeletons =
        "spine_game_magic_collect_part spine_game_magic_part "
        "spine_game_magic_settlement_freespin spine_game_magic_settlement_score",
};

constexpr WildMoneyPanel::Money kMoney = {.dealt = {"slots_Magic_freespin.fnt", 0.75f, {0, -75}},
                                          .flown = {"slots_Magic_freespin.fnt", 0.75f, {0, -75}},
                                          .wins = "finish_special"};
constexpr const char* kClown = "1";
constexpr int kMostFactor = 3;  // of a wild symbol

// The bar above the reels fills when clowns come. When it is a number at which they turn into wild symbols,
// the tent runs along it to that number's balloon.
constexpr Vec2 kBarPlace = {0, 22};
// The length is in the same units as way below; the other two are scales.
constexpr float kBarLength = 1100, kBalloon = 0.62f, kTent = 0.55f;
// way is the distance from the bar's left end to the balloon.
struct Winning {
    int clowns;
    float way;
};
// The number must match exactly: 3, 5 or 11 clowns win, while 4 or 6 turn into nothing.
constexpr Winning kWinning[] = {{3, 500}, {5, 800}, {11, 1100}};
constexpr Vec2 kMagician = {-735, -400};
// Seconds; the last two count from the beginning of a turn.
constexpr float kFills = 1, kDrains = 0.5f, kCheers = 1, kTurns = 1.4f, kEdgeOn = 0.21f, kHasTurned = 0.84f;

// Returns null if the figure can't be made; play and fill allow for that.
SkeletonAnimation* addFigure(Node& parent, const std::string& name, Vec2 place, int z, float scale) {
    auto* figure = UISpineAnimationMgr::getInstance().createAnimationToParent(
        &parent, {.skeleton = "spine_game_magic_" + name,
                  .animation = "breath",
                  .loop = true,
                  .position = place,
                  .z = z,
                  .scale = scale});
    if (!figure) return nullptr;
    // Brings the figure back to breathing after any other animation. The test is needed because a
    // looping animation also completes, round after round, and would be set anew each time.
    figure->onComplete([figure](int, int) {
        if (figure->currentAnimation() != "breath") figure->setAnimation(0, "breath", true);
    });
    return figure;
}

void play(SkeletonAnimation* figure, const char* animation) {
    // Played without looping, so that it ends and the handler set in addFigure can return to
    // breathing.
    if (figure) figure->setAnimation(0, animation, false);
}

// Clowns turn into wild symbols when enough of them have come, scatter symbols always, by magic.
class Slot_Magic : public WildMoneyPanel {
  public:
    Slot_Magic(const Theme& theme, const ST_RoomInfo& room) : WildMoneyPanel(theme, room, kMoney) {}

    void freeSpinStartUIHandle(Node& layer, Next next) override {
        showWindow(layer, "freespin", result().freeSpin_cur, next);
    }
    void freeSpinEndUIHandle(Node& layer, Next next) override {
        showWindow(layer, "score", result().freespin_money, next);
    }

  protected:
    void buildFeature() override {
        // The depths put the tent, at 6, in front of the bar at 5 and behind the balloons at 7.
        magician_ = addFigure(*this, "part", kMagician, 5, 0.8f);
        addPicture(*this, "game_scene_magic_xt_bg.png", kBarPlace, {0.5f, 0.5f}, 5);
        bar_ = LoadingBar::create("game_scene_magic_xt.png", PictureSource::Frame);
        bar_->setPosition(kBarPlace);
        bar_->setPercent(0);
        addChild(bar_, 5);
        for (size_t i = 0; i < std::size(kWinning); ++i) {
            // The index is the same as in kWinning, which is how specialCardsShow finds the
            // balloon of a winning number.
            balloons_[i] = addFigure(*this, "collect_ui_" + std::to_string(kWinning[i].clowns),
                                     onBar(kWinning[i].way), 7, kBalloon);
        }
        tent_ = addFigure(*this, "collect_part", onBar(0), 6, kTent);
    }

    // Goes back from wherever bar and tent stand, in half a second.
    void spinBegins() override { fill(0, 0, kDrains); }

    void specialCardsShow(Next next) override {
        const auto seen = cellsOf(kClown);
        if (seen.empty()) return next();
        // The number that counts is that of clowns with a figure, since the others couldn't turn.
        const auto clowns = withFigures(seen);
        for (const Cell cell : clowns)
            playSymbol(cell, "start");
        const auto* won = std::find_if(std::begin(kWinning), std::end(kWinning), [&](const Winning& it) {
            return it.clowns == static_cast<int>(clowns.size());
        });
        const bool turns = won != std::end(kWinning);
        // The bar fills whenever clowns come, but the tent leaves its start only for a winning
        // number: 5 clowns send it 800 along, 4 leave it at 0.
        fill(100, turns ? won->way : 0, kFills);
        endShow(kFills, [this, clowns, won, turns, next = std::move(next)] {
            // Otherwise the lines come at once, and a symbol that plays already wouldn't win on them.
            if (turns || result().line_info.empty()) breathe(clowns);
            if (!turns) return next();
            play(balloons_[won - std::begin(kWinning)], "start");
            play(tent_, "collect");
            // After 1 second of filling and 1 of cheering the turn takes 1.4 more, so next comes
            // 3.4 seconds after the clowns began to play.
            endShow(kCheers, [this, clowns, next] { turnToWild(clowns, next); });
        });
    }

    void scattersShown(Next next) override {
        const auto scatters = cellsOf("scatter1");
        if (!scatters.empty()) play(magician_, "change_to_wild");
        // Called even without scatter symbols, because turnToWild then calls next itself.
        turnToWild(withFigures(scatters), next);
    }

  private:
    // The bar's place is its middle: way 0 gives x -550, 500 gives -50 and 1100 gives 550.
    static Vec2 onBar(float way) { return kBarPlace + Vec2{way - kBarLength / 2, 0}; }

    void fill(float to, float way, float seconds) {
        // Starts from the percent now shown and stops the running action first, so a fill that is
        // cut short goes on without a jump. From 100 to 0, a quarter of the time gives 75.
        const float from = bar_->percent();
        bar_->stopAllActions();
        bar_->runAction(act::progress(seconds, [from, to](Node& bar, float share) {
            static_cast<LoadingBar&>(bar).setPercent(from + (to - from) * share);
        }));
        if (!tent_) return;
        tent_->stopAllActions();
        tent_->runAction(act::moveTo(seconds, onBar(way)));
    }

    // Only they turn into something.
    std::vector<Cell> withFigures(std::vector<Cell> cells) const {
        std::erase_if(cells, [this](Cell cell) { return !symbolAt(cell)->spine; });
        return cells;
    }

    // Until something else is shown of them.
    void breathe(const std::vector<Cell>& cells) {
        for (const Cell cell : cells) {
            if (auto* figure = playSymbol(cell, "breath")) figure->setAnimation(0, "breath", true);
        }
    }

    void turnToWild(const std::vector<Cell>& cells, const Next& next) {
        const auto wild = std::find_if(room().cards.begin(), room().cards.end(), [](const auto& symbol) {
            return symbol.second.symboltype == CARD_WILD;
        });
        // With nothing to turn, or no wild symbol in the room's cards, the game goes on without a
        // wait.
        if (cells.empty() || wild == room().cards.end()) return next();
        for (const Cell cell : cells) {
            // The order matters: playSymbol gives the figure now on the cell, so the old one must
            // be fetched before layWild covers it, and the same call afterwards gives the wild
            // one.
            auto* old = playSymbol(cell, "change_to_wild");
            Node* factor = layWild(cell, wild->first);
            auto* turned = playSymbol(cell, "start");
            // If either figure is missing there is no turn, and the wild symbol with its factor is
            // simply seen at once.
            if (!old || !turned) continue;
            // Both turn as one card, which shows its other face once it stands edge-on.
            old->runAction(act::sequence({act::delay(kEdgeOn), act::hide()}));
            // Hidden until 0.21 seconds, the moment at which the old one disappears, so the two
            // faces are never seen together.
            turned->setVisible(false);
            turned->runAction(act::sequence({act::delay(kEdgeOn), act::show()}));
            if (!factor) continue;
            // The factor would look wrong on a turning card, so it stays unseen until 0.84 seconds
            // and is full at 1.04, before the 1.4 seconds of the turn are over.
            factor->setOpacity(0);
            factor->runAction(act::sequence({act::delay(kHasTurned), act::fadeIn(0.2f)}));
        }
        endShow(kTurns, next);
    }

    // Wild symbols that come later multiply; only those that land bring money.
    bool paysAlone(const ST_ResultCardInfo& card) const override {
        return card.flyto < 0 && WildMoneyPanel::paysAlone(card);
    }

    // What the server names as flown is what clowns and scatter symbols turn into, once the player has seen
    // them.
    void flyToWild(Cell, int) override {}

    // Returns the factor written on it, if there is one.
    Node* layWild(Cell cell, int symbol) {
        Sprite* picture = addFlyToCard(cell, symbol);
        const int factor = Common::CommonHelper::String2Int(dealt(cell).extra_value);
        // Writes X2 or X3. Any other value leaves the wild symbol bare, and the null tells
        // turnToWild that there is nothing to fade in.
        if (factor < 2 || factor > kMostFactor) return nullptr;
        return addText(*picture, "X" + std::to_string(factor), kMoney.dealt.font,
                       {picture->size().width * 0.68f, picture->size().height * 0.2f}, 0.22f);
    }

    // name chooses the skeleton, so the start and the end of free spins share one window and
    // differ in that and in the number shown.
    void showWindow(Node& layer, const std::string& name, double number, const Next& next) {
        playFreeSpinSounds();
        const Settlement window = {
            .skeleton = "spine_game_magic_settlement_" + name,
            .place = {layer.size().width / 2, layer.size().height / 2},
            .z = 20,
            .numbers =
                {{.bone = "freespin_num", .value = number, .scale = 0.5f, .room = 660, .fadesIn = true}},
            .button = "btn",
            .picture = {"spine_game_magic_settlement_ok_btn_up.png",
                        "spine_game_magic_settlement_ok_btn_down.png"},
            .opens = 0,
            .closes = 0.4f,
            .font = "slots_polar_freespin.fnt"};
        showSettlement(layer, window, next);
    }

    SkeletonAnimation* magician_ = nullptr;
    SkeletonAnimation* tent_ = nullptr;
    // In the order of kWinning; an entry stays null if its figure couldn't be made.
    SkeletonAnimation* balloons_[std::size(kWinning)] = {};
    LoadingBar* bar_ = nullptr;
};

}  // namespace

const Machine kMagic = {kTheme, makePanel<Slot_Magic>};
