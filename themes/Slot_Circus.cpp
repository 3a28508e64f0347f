/*
 * Runs the machine of room 16, where sugar wins one of three jackpots and a multiplied win sends
 * balloons up. specialCardsShow() is a chain of callbacks: marked symbols change, the gems are
 * collected, and a jackpot that was won gets its show. allLinesDone() later adds what the factor
 * brings. Both end by calling `next`, without which the spin would stop there. The methods share
 * the JackpotBar, which holds the saved money, offers the slots for the gems and pays the jackpot.
 */
#include "common/CommonHelper.h"
#include "engine/Actions.h"
#include "engine/Director.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Modal.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"
#include "themes/Machines.h"
#include "themes/shared/CollectPanel.h"
#include "themes/shared/JackpotBar.h"

using namespace engine;

namespace {

constexpr Theme kTheme = {
    .name = "Slot_Circus",
    .rooms = {16},
    .board = {.cell = {278, 230}, .left = -700, .top = 485, .hidden = 3},
    .motion = {.brakeRows = 3, .mostSpeed = 6000},
    .flyTo = {.longer = 3},
    .lights = {{.name = "spine_game_circus_choose",
                .type = CARD_SCATTER,
                .animation = "stop_1",
                .across = Theme::Light::Middle,
                .scale = 0.89f,
                .shift = {501, -40},
                .blend = engine::kNormalBlend}},
    .frame = {.pictures = {"circus_m_winkuang01_%d.png", 31, 1}},
    .shows = {.moneyLine = Theme::MoneyLine::InTurn, .opens = Theme::Opens::AfterSpecialShow},
    .sheets =
        "circus_m_winkuang01_#0.plist game_scene_circus_chess_#0.plist "
        "circus_m_collect01_#0.plist circus_m_collect01cions_#0.plist "
        "circus_m_collect02_#0.plist circus_m_collect02cions_#0.plist "
        "circus_m_collect03_#0.plist circus_m_collect03cions_#0.plist "
        "circus_m_collectcoins01_#.plist",
};

constexpr const char* kSugar = "game_scene_circus_chess_collect_sugar.png";
constexpr const char* kFont = "slots_circus_topyellow.fnt";
constexpr CollectPanel::Gems kSugars = {.pictures = {kSugar, kSugar, kSugar},
                                        .corner = {30, 30},
                                        .scale = 1,
                                        .fliesIn = 1.7f,
                                        .cells = 14,
                                        .inOrder = true,
                                        .money = {.dealt = {kFont, 3}, .flown = {kFont, 3}}};
constexpr JackpotBar::Look kBar = {.layout = "res/circus_topbar.csb",
                                   .text = {"text", ""},
                                   .cover = {"", ""},
                                   .number = 1,
                                   .count = 3,
                                   .first = 0};
constexpr Vec2 kBarPlace = {0, -110};

struct Jackpot {
    const char* name;
    int lights, coins;  // pictures of what goes off over its amount
    double lightScale, coinScale;
};
// The order is that of the jackpot index, and collectShow() adds 1 to it for the names of sounds,
// pictures and nodes. Index 1, major, thus plays circus_m_collect02 with 31 pictures at jiedian2.
constexpr Jackpot kJackpots[] = {
    {"grand", 32, 38, 2.24, 1.73}, {"major", 31, 34, 3.27, 2.32}, {"mega", 25, 36, 3.426, 3.68}};
constexpr Vec2 kCoins[] = {{-400, -300}, {150, -400}, {-300, -700}, {350, -600}};
constexpr Vec2 kBalloons[] = {{-650, -1200}, {250, -800},  {-200, -750}, {-520, -980},
                              {100, -1050},  {-100, -880}, {500, -1120}, {650, -950}};

// Seconds. Those of a jackpot count from its first light.
constexpr float kTurns = 0.53333336f, kSettles = 0.5f;
// These have to keep rising from kWindow on: showAmount() starts at kWindow and uses the
// differences between the later times as its delays.
constexpr float kSweets = 0.6f, kCoinsFly = 2.3f, kWindow = 3.3f, kWindowCloses = 5.9f, kJackpotOver = 6;
constexpr float kWindowOpens = 0.4f, kCountsUp = 2, kRise = 1.5f, kFactorShows = 1.2f;

constexpr double kScale = 0.89;
constexpr int kZ = 1000;

// Sugar wins its three jackpots; balloons rise when a win is multiplied.
class Slot_Circus : public CollectPanel {
  public:
    Slot_Circus(const Theme& theme, const ST_RoomInfo& room) : CollectPanel(theme, room, kSugars) {}

    void updateData() override {
        // The room is looked up again by its id to get its present money. If it isn't found, the
        // bar keeps the saved money it has, and only the amounts are shown anew.
        const ST_RoomInfo* now = findRoom(room().room_id);
        if (now && bar_) bar_->setSaved(now->accumulate_money);
        onStakeChanged();
    }
    void onStakeChanged() override {
        if (bar_) bar_->showStake();
    }

  protected:
    void buildFeature() override {
        bar_ = make<JackpotBar>(kBar, room());
        // Without a bar the machine plays on: the gems have no slot, and a jackpot goes straight
        // to `next`.
        if (!bar_) return;
        bar_->setPosition(kBarPlace);
        addChild(bar_, 100);
        // Brings the new bar to the state in which each spin begins, with the amounts for the
        // present stake.
        spinBegins();
    }

    Node* slotOf(int gem) override {
        // The spelling has to match the node names in the bar's layout: gem 2 looks for "suger2".
        return bar_ ? bar_->findByName("suger" + std::to_string(gem)) : nullptr;
    }

    void spinBegins() override {
        CollectPanel::spinBegins();
        onStakeChanged();  // no jackpot goes on counting
    }

    void resultArrives() override {
        CollectPanel::resultArrives();
        if (bar_) bar_->setSaved(result().accumulate_money);
    }

    // What is said to fly here only makes the reels turn longer, and its cells keep still.
    void flyToWild(Cell, int) override {}
    bool playsIn(Cell cell, Show) const override { return dealt(cell).flyto < 0; }

    void specialCardsShow(Next next) override {
        turnSymbols([this, next] {
            collectGems([this, next] {
                const int jackpot = wonJackpot();
                // There is half a second to settle only if collect_amount_final is above zero. An
                // index below 0 means no jackpot. collectShow() and the steps it starts use bar_
                // unchecked, so the test here covers them all.
                later(result().collect_amount_final > 0 ? kSettles : 0, [this, jackpot, next] {
                    jackpot < 0 || !bar_ ? next() : collectShow(static_cast<size_t>(jackpot), next);
                });
            });
        });
    }

    void allLinesDone(Next next) override {
        const double factor = result().moneyMultiple;
        // A factor of 1 or less, or a spin without winning lines, leaves nothing to multiply.
        if (factor <= 1 || result().line_info.empty()) return next();
        playSound("sound/game_scene_circus_double.mp3");
        for (const Vec2 place : kBalloons) {
            auto* balloon = UISpineAnimationMgr::getInstance().createAnimationToParent(
                this, {.skeleton = "spine_game_circus_multiple_balloon",
                       .animation = "finish",
                       .loop = true,
                       .position = place,
                       .z = kZ,
                       .scale = kScale});
            // The animation loops and would never end by itself, so the sequence removes the
            // balloon. Each climbs 1500: the lowest goes from -1200 to 300.
            if (balloon)
                balloon->runAction(act::sequence({act::moveBy(kRise, {50, 1500}), act::removeSelf()}));
        }
        later(kRise, [this, factor] {
            playOnce("spine_game_circus_multiple_t", {0, -540},
                     "x" + std::to_string(static_cast<int>(factor)));
        });
        later(kRise + kFactorShows, [this, factor, next] {
            // Only what goes beyond the plain win is added: 100 with a factor of 3 books 200 more,
            // 300 in all. The message comes after the booking, so that whoever hears it finds the
            // new sum.
            bookExtraWin(result().oneTimeGainMoney * (factor - 1));
            sendMessage(Common::LOCAL_GAME_UPDATET_WINMONEY);
            next();
        });
    }

  private:
    // Those that the server marked become others.
    void turnSymbols(const Next& next) {
        const auto changing = changingCells();
        if (changing.empty()) return next();
        for (const Cell cell : changing) {
            if (playSymbol(cell, "finish")) playSound("sound/game_scene_circus_10.mp3");
        }
        // The symbols are exchanged only when the animation has had its time, and before `next`,
        // because the gems are collected after the change.
        endShow(kTurns, [this, next] {
            changeSymbols();
            next();
        });
    }

    // All steps are timed from the start of the show and none waits for another. If a picture or
    // the window can't be made, the rest still plays and `next` still comes after 6 seconds.
    void collectShow(size_t jackpot, const Next& next) {
        const std::string number = std::to_string(jackpot + 1);
        const Jackpot& it = kJackpots[jackpot];
        playSound("sound/game_scene_circus_collect0" + number + ".mp3");
        goOff("circus_m_collect0" + number, "jiedian" + number, it.lights, it.lightScale);
        goOff("circus_m_collect0" + number + "cions", "coinsjiedian" + number, it.coins, it.coinScale);
        // The index also sets how many sweets appear: grand gets 2 pairs, mega 4.
        later(kSweets, [this, jackpot] { showSweets(static_cast<int>(jackpot) + 2); });
        later(kCoinsFly, [this] {
            for (const Vec2 place : kCoins) {
                UISpriteFrameAnimationMgr::getInstance().create(this,
                                                                {.format = "circus_m_collectcoins01_%d.png",
                                                                 .end = 42,
                                                                 .start = 1,
                                                                 .position = place,
                                                                 .z = kZ - 1,
                                                                 .scale = 2.084});
            }
        });
        later(kWindow, [this, jackpot] { showAmount(jackpot); });
        later(kJackpotOver, next);
    }

    void goOff(const std::string& pictures, const std::string& place, int count, double scale) {
        const Node* node = bar_->findByName(place);
        if (!node) return;
        // The animation is added to the bar at the node's own position, so that position has to be
        // valid in the bar's coordinates.
        UISpriteFrameAnimationMgr::getInstance().create(bar_, {.format = pictures + "_%d.png",
                                                               .end = count,
                                                               .start = 1,
                                                               .position = node->position(),
                                                               .z = kZ - 1,
                                                               .scale = scale});
    }

    // On both sides of the reels.
    void showSweets(int pairs) {
        for (int i = 0; i < pairs; ++i) {
            for (const float side : {1.0f, -1.0f}) {
                // Spreads the pairs evenly downwards. It multiplies before the whole-number
                // division, as i / pairs alone would be 0: three pairs stand at -250, -483 and
                // -716.
                const Vec2 place{side * 700, -250 - static_cast<float>(i * 700 / pairs)};
                auto* sweet = playOnce("spine_game_circus_collect_megaready_mega", place, "meagaready");
                if (sweet) sweet->setScaleX(sweet->scaleX() * side);
            }
        }
    }

    void showAmount(size_t jackpot) {
        playSound("sound/game_scene_circus_window.mp3");
        const Size screen = Director::instance().windowSize();
        auto* shade = dim(*this, 0, kZ);
        shade->runAction(act::fadeTo(0.2f, 200));
        // Read before pay(), so the number in the window doesn't depend on what paying does to the
        // jackpot. Both come before the figure is made, so the jackpot is paid even if there is no
        // window to show it.
        const double amount = bar_->worth(jackpot);
        bar_->pay(jackpot);
        const std::string name = kJackpots[jackpot].name;
        auto* figure = UISpineAnimationMgr::getInstance().createAnimationToParent(
            shade, {.skeleton = "spine_game_circus_collect_" + name,
                    .animation = name + "_finish",
                    .position = {screen.width / 2, screen.height - 500},
                    .scale = kScale});
        // The shade is otherwise removed by the sequence below, which isn't started yet; left
        // alone it would go on darkening the screen.
        if (!figure) return shade->removeFromParent();
        Label* label = addText(*figure, "0", kFont, {0, 50}, 1, {0.5f, 0.5f}, 100);
        label->setOpacity(0);  // until there is a window around it
        label->runAction(act::sequence({act::delay(kWindowOpens), act::fadeIn(0.2f)}));
        // Starts while the number is still unseen, and its 2 seconds are over before the window
        // begins to close.
        countUp(*label, amount, kCountsUp, Common::CommonHelper::WholeDigitsText);
        // Closing begins 5.9 - 3.3 = 2.6 seconds after the window opened and takes 0.1, which
        // brings the show to the 6 seconds at which `next` runs. The figure is a child of the
        // shade, so removing the shade takes both away.
        shade->runAction(act::sequence({act::delay(kWindowCloses - kWindow), act::call([figure, name] {
                                            fadeParts(*figure, kJackpotOver - kWindowCloses);
                                            figure->setAnimation(0, name + "_over", false);
                                            lighten(*figure->parent(), kJackpotOver - kWindowCloses);
                                        }),
                                        act::delay(kJackpotOver - kWindowCloses), act::removeSelf()}));
    }

    JackpotBar* bar_ = nullptr;
};

}  // namespace

const Machine kCircus = {kTheme, makePanel<Slot_Circus>};
