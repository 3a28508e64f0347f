/*
 * Builds the bar from layout rows and keeps two things on it up to date: the stake, which the
 * player's buttons step, and a win counter that update() moves on with time. Widgets are looked up
 * by name at each use, and most helpers pass over a name that this room's layout lacks. A spin
 * runs from spinBegins(), which lets the last win go, through a count that sets to_, to
 * spinOver(), which may offer the double-up button. Between beginSeries() and endSeries() the
 * counter holds a sum, and spinBegins() leaves it standing.
 */
#include "slot/OptionBar.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <vector>

#include "common/CommonHelper.h"
#include "common/DataPool.h"
#include "common/UIManger.h"
#include "engine/Actions.h"
#include "engine/Files.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"
#include "slot/OptionBarRows.h"

using namespace engine;
using namespace Common;

namespace {

constexpr double kCountUp = 2;   // seconds
constexpr double kStaysFor = 1;  // seconds after it, before an earlier spin's win goes
constexpr float kSlide = 0.25f;  // seconds
// Offsets that slide() adds to a part's place. The total bet goes from y 120 down to 12, behind
// the bar itself, which has the higher z.
constexpr Vec2 kBelowBet{0, -108}, kBelowWin{0, -75.6f};  // where the totals hide
constexpr Vec2 kAside{-96, 0};                            // and the double-up button
constexpr const char* kWaiting = "WinInfoBarWaiting";
constexpr const char* kDone = "WinInfoBarDone";

struct SpinFace {
    OptionBar::SpinButton button;
    const char* name;
};
constexpr SpinFace kSpinFaces[] = {{OptionBar::SpinButton::Start, "SpinButton"},
                                   {OptionBar::SpinButton::Stop, "SpinStopButton"},
                                   {OptionBar::SpinButton::StopSeries, "AutoSpinStopButton"},
                                   {OptionBar::SpinButton::FreeSpins, "FreeSpinButton"}};

void setText(const char* name, const std::string& text) {
    if (auto* label = widget<BitmapText>(name)) label->setText(text);
}

// A long one is written smaller: there are buttons beside it.
void setNumber(const char* name, const std::string& number, float scale, float room) {
    auto* label = widget<BitmapText>(name);
    if (!label) return;
    label->setText(number);
    fitWidth(*label, scale, room);
}

void showWin(double win) { setNumber("WinText", CommonHelper::DigitsText(win), 0.35f, 400); }
void showBet(const char* name, const std::string& bet) { setNumber(name, bet, 0.3f, 200); }

// A name without a widget is passed over, as in enable(): a room has either the line and bet rows
// or those of the multiplier, and callers name the widgets of both.
void reveal(const char* name, bool visible) {
    if (Widget* part = widget(name)) part->setVisible(visible);
}

void enable(std::initializer_list<const char*> names, bool enabled) {
    for (const char* name : names) {
        if (Widget* button = widget(name)) button->setEnabled(enabled);
    }
}

// Into its place, or out of sight from there.
void slide(const char* name, Vec2 place, Vec2 away, bool shown) {
    Widget* part = widget(name);
    if (!part) return;
    // A slide that is still under way would pull at the same position and opacity. Both targets
    // are absolute, so breaking it off half-way leaves no error behind.
    part->stopAllActions();
    part->runAction(act::moveTo(kSlide, shown ? place : place + away));
    part->runAction(act::fadeTo(kSlide, shown ? 255 : 0));
}

void slideTotalBet(bool shown) { slide("TotalBetBar", option_bar::kTotalBetPlace, kBelowBet, shown); }
void slideTotalWin(bool shown) { slide("TotalWinBar", option_bar::kTotalWinPlace, kBelowWin, shown); }

// A light that runs over the widget; it doesn't begin on a button that can't be pressed. Its first picture is
// the one behind `start`.
void glow(const char* name, const char* frames, int count, const char* effect, int start = 0,
          bool forever = false) {
    Widget* part = widget(name);
    auto& effects = UISpriteFrameAnimationMgr::getInstance();
    // An effect that is already running isn't begun again, so timers and showStake() may ask for
    // it as often as they like.
    if (!part || !part->enabled() || !part->visibleOnStage() || effects.isHaveAnimate(effect)) return;
    effects.create(part, {.format = frames,
                          .end = count,
                          .name = effect,
                          .start = start,
                          .forever = forever,
                          .position = {part->size().width / 2, part->size().height / 2},
                          .z = 1});
}

void endGlow(const char* effect) { UISpriteFrameAnimationMgr::getInstance().eraseAnimate(effect); }

}  // namespace

OptionBar::OptionBar(const ST_RoomInfo& room, std::function<void(bool)> stakeChanged)
    : UIWindow("OptionBar"),
      stake_(room),
      stakeChanged_(std::move(stakeChanged)),
      base_(room.betbaseamount),
      hasLineChoice_(room.linesequence.size() > 1) {}

bool OptionBar::initUI() {
    std::vector<LayoutRow> rows(std::begin(option_bar::kBar), std::end(option_bar::kBar));
    const auto add = [&](const auto& more) { rows.insert(rows.end(), std::begin(more), std::end(more)); };
    // The bar is one of two kinds: a base amount other than 0 gives the multiplier rows, 0 those
    // for lines and bet. The rows added here hang on widgets of kBar, so they come after it.
    base_ != 0 ? add(option_bar::kMultiplier) : add(option_bar::kLinesAndBet);
    // operator[] gives false for a key that is missing, so the button is there only if the switch
    // is present and on. Whatever touches DoubleButton has to cope with its absence.
    if (readOr<std::map<std::string, bool>>("NetPool/functionSwitch", {})["is_open_double"])
        rows.push_back(option_bar::kDouble);
    buildLayout(rows);
    for (const char* name : {"LinesAddButton", "LinesMinusButton"})
        reveal(name, hasLineChoice_);
    auto* lines = widget<ImageView>("LinesButtonBar");
    if (lines && !hasLineChoice_)
        lines->setPicture("game_scene_normal_bot_bar_lines_bg.png", PictureSource::Frame);
    // Made transparent at once, since the slides below only fade to 0 and would let both be seen
    // while the room opens.
    for (const char* name : {"TotalWinBar", "DoubleButton"}) {
        if (Widget* part = widget(name)) part->setOpacity(0);
    }
    offerDouble(false);
    slideTotalWin(false);
    showStake();

    schedule("SpinButton", 3, [](float) { glow("SpinButton", "getspin01_%d.png", 23, "SpinButton"); });
    schedule("AutoSpinStopButton", 0.7f, [](float) {
        endGlow("AutoSpinStopButton");  // it begins anew half-way, when its light has passed
        glow("AutoSpinStopButton", "autospin01_%d.png", 21, "AutoSpinStopButton", 1);
    });
    schedule("DoubleButton", 2.5f, [](float) {
        const Widget* button = widget("DoubleButton");
        // A button that isn't offered is merely transparent and still counts as visible, so glow()
        // alone wouldn't hold the light back. offerDouble() keeps touchable in step with the
        // offer.
        if (button && button->touchable()) glow("DoubleButton", "double2_%d.png", 29, "DoubleButton");
    });
    scheduleUpdate();
    return true;
}

bool OptionBar::bindUICallback() {
    struct Step {
        const char *button, *sound;
        std::function<void()> step;
        bool isOfLines = false;
    };
    const Step steps[] = {
        {"BetAddButton", "bet_click", [this] { stake_.stepBet(1); }},
        {"BetMinusButton", "bet_click", [this] { stake_.stepBet(-1); }},
        {"BetMultiplierAddButton", "bet_click", [this] { stake_.stepBet(1); }},
        {"BetMultiplierMinusButton", "bet_click", [this] { stake_.stepBet(-1); }},
        {"LinesAddButton", "line_click", [this] { stake_.stepLines(1); }, true},
        {"LinesMinusButton", "line_click", [this] { stake_.stepLines(-1); }, true},
        {"MaxBetButton", "line_click", [this] { stake_.setMost(); }},
    };
    for (const Step& it : steps) {
        // The step is captured by value because the table is gone when this function returns. The
        // room is told last, so that it finds the new stake in stake().
        onReleased(std::string(it.button) + "_btn_Event", [this, it] {
            playSound(std::string("sound/") + it.sound + ".mp3");
            showAutoSpinChoice(false);
            it.step();
            showStake();
            stakeChanged_(it.isOfLines);
        });
    }
    return true;
}

void OptionBar::showStake() {
    const std::string bet =
        CommonHelper::ClipFloatString(CommonHelper::Double2String(stake_.bet()), stake_.bet() < 1 ? 2 : 0);
    // Both kinds of bet text are written, and the one that this room doesn't have is passed over.
    showBet("BetButtonBarText", bet);
    showBet("BetMultiplierBarText", "x" + bet);
    setText("BetCoinBarText", std::to_string(base_));
    setText("LinesButtonBarText", std::to_string(stake_.lines()));
    setText("TotalBetText", CommonHelper::DigitsText(stake_.total()));
    // The light goes on without end while the stake is the highest, so it has to be taken away
    // here as soon as the stake drops.
    if (!stake_.isMost()) return endGlow("MaxBetButton");
    glow("MaxBetButton", "maxbet01_%d.png", 24, "MaxBetButton", 0, true);
}

// --- controls

void OptionBar::lock() {
    lockStake(true);
    enable({"SpinButton"}, false);
}

// The shades lie over the line and bet buttons, whose signs look the same when disabled.
// MaxBetButton brings a picture of its own for that.
void OptionBar::lockStake(bool locked) {
    enable({"BetAddButton", "BetMinusButton", "LinesAddButton", "LinesMinusButton", "BetMultiplierAddButton",
            "BetMultiplierMinusButton", "MaxBetButton"},
           !locked);
    for (const char* shade : {"LinesButtonDisableBar", "BetButtonDisableBar"})
        reveal(shade, locked);
}

void OptionBar::lockPayTable(bool locked) {
    enable({"CommingSoonPayTableButton", "FirstLevelPayTableButton", "SecondLevelPayTableButton"}, !locked);
}

// The stake is unlocked before showStake(), because glow() refuses a disabled button and the light
// of the highest bet would not begin.
void OptionBar::open() {
    lockStake(false);
    lockPayTable(false);
    show(SpinButton::Start, true);
    showStake();
}

// The four faces share one place, so exactly one may be visible. A hidden face keeps the enabled
// state it had until it is shown again.
void OptionBar::show(SpinButton button, bool enabled) {
    for (const SpinFace& face : kSpinFaces) {
        reveal(face.name, face.button == button);
        if (face.button == button) enable({face.name}, enabled);
    }
}

void OptionBar::showAutoSpins(int left) {
    auto* text = widget<BitmapText>("AutoSpinButtonText");
    text->setText(left < 0 ? "Until Bonus" : std::to_string(left));
    text->setScale(left < 0 ? 0.16f : 0.4f);
    show(SpinButton::StopSeries, false);
}

void OptionBar::showFreeSpins(int left) {
    setText("FreeSpinButtonText", std::to_string(left));
    show(SpinButton::FreeSpins, false);
}

// The answer tells a caller whether the panel really opened or closed; asking for the state it
// already has does nothing, not even a sound.
bool OptionBar::showAutoSpinChoice(bool shown) {
    Widget* choice = widget("AutoSpinBar");
    if (choice->visible() == shown) return false;
    choice->setVisible(shown);
    if (!shown) return true;
    playSound("sound/popup_all.mp3");
    // Put at y 530 - 720 = -190 first, so that it rises into its place from below.
    choice->setPosition(option_bar::kAutoSpinPlace - Vec2{0, 720});
    choice->runAction(act::moveTo(0.1f, option_bar::kAutoSpinPlace));
    return true;
}

void OptionBar::dropUntilBonus() {
    // The buttons stand 125 apart, so about half a gap keeps the column in the middle: 465 becomes
    // 525, and 90 becomes 150. The move is relative, so it must happen only once for a layout.
    constexpr Vec2 kHigher{0, 60};  // so that the others fill the panel
    reveal("AutoSpinButtonUntilBonus", false);
    for (const char* name :
         {"AutoSpinButton25", "AutoSpinButton50", "AutoSpinButton100", "AutoSpinButton200"}) {
        if (Widget* button = widget(name)) button->setPosition(button->position() + kHigher);
    }
}

// --- what was won

void OptionBar::spinBegins() {
    offerDouble(false);
    slideTotalBet(false);
    slideTotalWin(false);
    for (const char* effect : {"SpinButton", "DoubleButton", kDone})
        endGlow(effect);
    glow("WinInfoBar", "hold_win01_%d.png", 19, kWaiting, 1, true);
    // In a series the sum stays and goes on growing, so nothing is marked for clearing.
    if (isSeries_) return;
    // A count at 0.8 s jumps to 2. The next update() still takes it for uncounted, as it asks for
    // more than 2, and writes the whole win; from 3 s on the win is cleared.
    if (elapsed_ < kCountUp) elapsed_ = kCountUp;  // the last win is shown at once, and for a moment
    clears_ = true;
}

void OptionBar::countWin(double win) { countTo(0, win); }
void OptionBar::recallWin(double win) { countTo(win, win); }

// A new count also calls off a clearing that is pending. The starting amount is written here
// because update() does nothing while to_ is 0.
void OptionBar::countTo(double from, double to) {
    from_ = from;
    to_ = to;
    elapsed_ = 0;
    clears_ = false;
    showWin(from);
}

void OptionBar::update(float elapsed) {
    if (to_ <= 0) return;
    const bool isCounted = elapsed_ > kCountUp;
    elapsed_ += elapsed;
    if (clears_ && elapsed_ >= kCountUp + kStaysFor) return countTo(0, 0);
    if (isCounted) return;
    if (elapsed_ >= kCountUp) return showWin(to_);
    const double way = to_ - from_, now = from_ + way * elapsed_ / kCountUp;
    // A whole win counts in whole numbers: 50 stands at 12.5 after half a second and shows 12. A
    // win of 2.5 keeps its fraction, 1.25 after one second.
    showWin(way == std::floor(way) ? std::floor(now) : now);
}

void OptionBar::offerDouble(bool offered) {
    Widget* button = widget("DoubleButton");
    if (!button) return;
    slide("DoubleButton", option_bar::kDoublePlace, kAside, offered);
    // The amount stays below its word as long as it is short enough to stand beside the button.
    constexpr float kHalfDigit = 18.5f, kRoomBeside = 95, kFarthest = 65;
    // Measured on the final amount, not the one being counted, so the text doesn't wander. Four
    // characters give 74 - 95, clamped to 0; seven give 129.5 - 95 = 34.5; nine give 71.5, clamped
    // to 65.
    const float half = kHalfDigit * static_cast<float>(CommonHelper::DigitsText(to_).size());
    const float aside = offered ? std::clamp(half - kRoomBeside, 0.0f, kFarthest) : 0;
    Widget* text = widget("WinText");
    text->stopAllActions();
    text->runAction(act::moveTo(kSlide, option_bar::kWinPlace + Vec2{aside, 0}));
    // The button stays in the layout when it has faded out, so without this it would take touches
    // unseen.
    button->setTouchable(offered);
    endGlow("DoubleFinger");
    // The finger is taken away above in any case and comes back only with an offer, as long as
    // FirstDouble isn't set.
    if (!offered || UserDefaults::instance().getBool("FirstDouble")) return;
    UISpriteFrameAnimationMgr::getInstance().create(
        button, {.format = "game_scene_normal_bot_bar_x2_finger%d.png",
                 .end = 2,
                 .name = "DoubleFinger",
                 .forever = true,
                 .delay = 0.25,
                 .position = {button->size().width / 2, button->size().height / 2},
                 .anchor = {0, 0.75f},
                 .z = 99,
                 .blend = kNormalBlend});
}

// The win has to be counted or recalled before this, since offerDouble() makes room for the amount
// in to_.
void OptionBar::spinOver(bool hasWon) {
    endGlow(kWaiting);
    slideTotalBet(true);
    if (hasWon) glow("WinInfoBar", "done_win01_%d.png", 28, kDone, 1);
    offerDouble(hasWon);
}

void OptionBar::announceSeries() {
    widget<ImageView>("WinInfoBar")
        ->setPicture("game_scene_normal_bot_bar_totalwin.png", PictureSource::Frame);
}

void OptionBar::beginSeries(double soFar) {
    isSeries_ = true;
    announceSeries();
    countTo(soFar, soFar);
}

// With a sum of 100, `more` 20 and `win` 50, the bar above reads +50 and the sum counts from 100
// to 120. It starts from to_, not from the number in sight, so a count that is cut short loses
// nothing.
void OptionBar::addWin(double more, double win) {
    setText("TotalWinText", "+" + CommonHelper::DigitsText(win));
    slideTotalWin(true);
    countTo(to_, to_ + more);
}

// The sum itself stays in sight; the next spinBegins() finds the series over and clears it like
// any win.
void OptionBar::endSeries() {
    isSeries_ = false;
    slideTotalWin(false);
    widget<ImageView>("WinInfoBar")->setPicture("game_scene_normal_bot_bar_win.png", PictureSource::Frame);
}
