/*
 * Pays scatter symbols in coins before the lines are shown, and plays the figures for welcome,
 * wild symbols and the end of free spins. specialCardsShow gathers the scatter cells from the
 * winning lines, adds up their coins and, once their animations are over, passes the sum to
 * showCoins, whose figure calls next when it ends. The big numbers aren't written when a figure is
 * made but when its animation sends an event. Guests, petals and numbers hang on the figure they
 * belong to, so its removal ends them too.
 */
#include <algorithm>

#include "common/CommonHelper.h"
#include "engine/Actions.h"
#include "engine/Director.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Modal.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"
#include "themes/Machines.h"
#include "themes/shared/WildMoneyPanel.h"

using namespace engine;
using skeleton::SkeletonAnimation;

namespace {

constexpr Theme kTheme = {
    .name = "Slot_Japan",
    .rooms = {20, 10020, 20020, 30020},
    .board = {.cell = {266, 237}, .left = -665, .top = 528.5f, .hidden = 3, .opensWithoutLast = true},
    .motion = {.spring = 14, .brakeRows = 2.75f, .ownFreeStrips = false},
    .flyTo = {.longer = 1},
    .lights = {{.name = "japan_m_holdwin_1_%d.png",
                .pictures = 30,
                .across = Theme::Light::Middle,
                .scale = 2,
                .shift = {0, 20}}},
    .frame = {.pictures = {"japan_m_winkuang_1_%d.png", 60}, .blend = engine::kNormalBlend},
    .shows = {.opens = Theme::Opens::AfterSpecialShow},
    .sheets =
        "game_scene_japan_chess_#0.plist japan_m_winkuang_1_#.plist "
        "japan_m_holdwin_1_#.plist japan_m_turn_win_1_#.plist "
        "japan_m_turn_winplist_1_#.plist japan_m_chang_#.plist",
    .skeletons =
        "spine_game_japan_animation_bonus spine_game_japan_animation_pine "
        "spine_game_japan_animation_scatter spine_game_japan_animation_man1 "
        "spine_game_japan_animation_man2 spine_game_japan_freespins",
};

// A function and not a constant, because the window's size is known only while the program runs.
float screenHeight() { return Director::instance().windowSize().height; }

constexpr WildMoneyPanel::Money kMoney = {.dealt = {"slots_Japan_coins.fnt", 2.25f, {0, 100}},
                                          .flown = {"slots_Japan_coins.fnt", 2.25f, {0, 100}},
                                          .wins = "finish"};

// kTotalStays is in seconds and counts from the event that writes the numbers, not from the
// opening of the window.
constexpr float kTotalStays = 3.6666667f, kTilt = -17.5f;  // the window hangs askew

// figure is the end of a skeleton's name; both places are relative to the node on which the guests
// are put.
struct Guest {
    const char* figure;
    Vec2 from, to;
};
// Those with negative x come from the left, the others from the right. They share one walking
// time, so the last, with 980 units to go, walks faster than the first with 889, and they arrive
// together.
constexpr Guest kGuests[] = {
    {"man1", {-1216, -704}, {-327, -420.9f}},       {"man1", {-1360, -695.9f}, {-527.2f, -413.9f}},
    {"man1", {-1527, -686.4f}, {-644.5f, -371.7f}}, {"man2", {1318, -688.8f}, {428.5f, -408.7f}},
    {"man2", {1520, -692.2f}, {611.7f, -445}},      {"man2", {1721, -692.2f}, {740.9f, -374}}};

// Petals fall, and guests walk in from both sides. They go by themselves, or stay as long as the figure.
void celebrate(Node& figure, float higher, bool guestsGo) {
    constexpr float kWalk = 10.0f / 3;
    for (const char* petals : {"japan_particle_colorbox", "japan_particle_stars"})
        addSpray(figure, petals, {0, screenHeight() / 2}, 100);
    for (const Guest& guest : kGuests) {
        // A child of the figure, so a guest that isn't removed at the end of its own animation
        // goes with the figure.
        auto* walker = UISpineAnimationMgr::getInstance().createAnimationToParent(
            &figure, {.skeleton = std::string("spine_game_japan_animation_") + guest.figure,
                      .animation = "finish",
                      .position = guest.from,
                      .z = 20,
                      .removeOnEnd = guestsGo});
        // The extra height is added to the goal alone: with 150 the first guest still starts at
        // -704 but stops at -270.9 instead of -420.9.
        if (walker) walker->runAction(act::moveTo(kWalk, guest.to + Vec2{0, higher}));
    }
}

// Its bonus game is a wheel that brings free spins; scatter symbols bring coins.
class Slot_Japan : public WildMoneyPanel {
  public:
    Slot_Japan(const Theme& theme, const ST_RoomInfo& room) : WildMoneyPanel(theme, room, kMoney) {}

    void welcomeSpineHandle(Node& welcome) override { celebrate(welcome, 0, true); }
    bool isBonusOnChess() const override { return true; }
    void startBonusGame(Next over) override { openOverScene("JapanTurnTable", over); }
    // They have been shown with their coins.
    void scatterCardsShow() override { sendMessage(Common::LOCAL_GAME_SPIN_SCATTER_SHOW_FINISHED); }

    void freeSpinEndUIHandle(Node& layer, Next next) override {
        auto* figure = playOnDark(layer, "spine_game_japan_freespins", "finish", next);
        // Without a figure no animation could lead on to next, so it is called here and the game
        // doesn't stand still.
        if (!figure) return next();
        playSound("sound/japan_fs_box.mp3");
        figure->onEvent([this, figure](int, const std::string& event) {
            // The animation and the event in it bear the same name. Other events are ignored, or
            // the numbers would be written again.
            if (event != "finish") return;
            // Takes a double so that it serves both the money and the number of spins. A label
            // stays about 3.7 seconds, then fades within 0.2.
            const auto tell = [figure](const char* bone, double number, const char* font, float scale) {
                const std::string text = Common::CommonHelper::WholeDigitsText(number);
                Label& label = write(*figure, bone, text, font, scale);
                label.setRotation(kTilt);
                label.runAction(act::sequence({act::delay(kTotalStays), act::fadeOut(0.2f)}));
            };
            tell("money_bz", result().freespin_money, "slots_japan_freespin_whitebig.fnt", 0.3f);
            tell("num_bz", result().freespin_num_all, "slots_japan_freespin_yellowsmall.fnt", 0.4f);
        });
    }

  protected:
    void buildFeature() override {
        // Loops and isn't removed, so the panel keeps it as standing scenery.
        UISpineAnimationMgr::getInstance().createAnimationToParent(
            this, {.skeleton = "spine_game_japan_animation_pine",
                   .animation = "finish",
                   .loop = true,
                   .position = {0, -screenHeight() / 2},
                   .z = 20});
    }

    void flyToBegins(const std::vector<Cell>& cells) override {
        playSound("sound/japan_wild_come.mp3");
        for (const Cell cell : cells) {
            // The name marks a reel as busy: the first cell of reel 2 starts ChangeTo2, and a
            // second cell there finds it and is skipped. The sound above plays once for all cells.
            const std::string name = "ChangeTo" + std::to_string(cell.reel);
            if (UISpriteFrameAnimationMgr::getInstance().isHaveAnimate(name)) continue;  // one a reel
            UISpriteFrameAnimationMgr::getInstance().create(this,
                                                            {.format = "japan_m_chang_%d.png",
                                                             .end = 51,
                                                             .name = name,
                                                             .start = 1,
                                                             .position = centreOf({cell.reel, rows() / 2}),
                                                             .z = 20,
                                                             .scale = 2,
                                                             .appendFirst = true});
        }
    }

    void specialCardsShow(Next next) override {
        std::vector<Cell> cells;
        double coins = 0;
        for (const auto& line : result().line_info) {
            const ST_CardInfo* symbol = findSymbol(room(), line.wincard);
            if (!symbol || symbol->symboltype != CARD_SCATTER) continue;
            // A line at least as long as the number of reels is announced, whether or not its
            // cells are counted below.
            if (line.pos.size() >= static_cast<size_t>(theme().board.reels))
                sendMessage(Common::LOCAL_GAME_FIVE_KIND);
            for (const Cell cell : cellsOf(line)) {
                const ST_CardInfo* seen = symbolAt(cell);
                // Skips cells whose symbol has no figure to play, and those whose dealt card
                // changes into another.
                if (!seen || !seen->spine || dealt(cell).changeto >= 0) continue;
                // A cell can lie on several lines but pays once: with 5 and 10 on one line, and
                // the same 10 and a 20 on the next, the sum is 35 and not 45.
                if (std::count(cells.begin(), cells.end(), cell) > 0) continue;
                cells.push_back(cell);
                coins += Common::CommonHelper::String2Double(dealt(cell).extra_value);
            }
        }
        if (cells.empty()) return next();
        playSound("sound/japan_all_win.mp3");
        playSound("sound/game_scene_japan_win_scatter.mp3");
        // playSymbols returns how long the symbols play, and the sum appears after that. The coins
        // are copied into the callback because this method has long returned by then.
        endShow(playSymbols(cells, Show::Feature), [this, coins, next] { showCoins(coins, next); });
    }

  private:
    void showCoins(double coins, const Next& next) {
        // next hangs on the end of this animation, which also removes the figure with its guests
        // and its sum. If there is no figure, next is called directly below.
        auto* figure = UISpineAnimationMgr::getInstance().createAnimationToParent(
            this, {.skeleton = "spine_game_japan_animation_scatter",
                   .animation = "finish",
                   .position = {0, -screenHeight() / 2},
                   .z = 20,
                   .removeOnEnd = true,
                   .onComplete = [next](SkeletonAnimation*, int) { next(); }});
        if (!figure) return next();
        playSound("sound/japan_scatter_win.mp3");
        figure->onEvent([figure, coins](int, const std::string& event) {
            if (event != "finish") return;
            const std::string text = Common::CommonHelper::DigitsText(coins);
            Label& sum = write(*figure, "money", text, "slots_japan_roundblack.fnt", 0.5f);
            // Starts unseen so that the fade has something to do; fading in, staying and fading
            // out take 3.7 seconds together.
            sum.setOpacity(0);
            sum.runAction(act::sequence({act::fadeIn(0.5f), act::delay(3), act::fadeOut(0.2f)}));
        });
        // The guests needn't go by themselves here, since the figure is removed at its end.
        celebrate(*figure, 150, false);
    }

    // Returns the label so that the caller can turn or fade it; the bone, not a fixed place,
    // decides where it is.
    static Label& write(SkeletonAnimation& figure, const char* bone, const std::string& text,
                        const char* font, float scale) {
        Label* label = Label::createWithBitmapFont(font, text);
        label->setScale(scale);
        hangOnBone(figure, bone, *label);
        return *label;
    }
};

}  // namespace

const Machine kJapan = {kTheme, makePanel<Slot_Japan>};
