/*
 * Runs the prize wheel from its opening to the payout. A press on the spin button leans the wheel
 * back and waits for the server's answer, which replaces wheel_; winIndex is used only from then
 * on. turnTo() starts the long rotation together with a timer that swaps the buttons and shows the
 * prize shortly before the wheel rests, while update() moves the pointer along the pegs. The
 * collect button sends coins flying, and when they land the money is posted, the window goes and
 * another turn may be offered.
 */
#include "shop/TurntableDialog.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "common/CommonHelper.h"
#include "engine/Actions.h"
#include "engine/LayoutFile.h"
#include "net/MoneyPool.h"
#include "net/Promotions.h"
#include "presentation/Adverts.h"
#include "presentation/DialogManager.h"
#include "presentation/FlyAnimationLayer.h"
#include "presentation/FrameAnimations.h"
#include "presentation/LoadingLayer.h"
#include "presentation/Modal.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"

using namespace engine;
using namespace Common;

namespace {

constexpr int kSectors = 12;
constexpr float kSector = 360.0f / kSectors;
constexpr float kSectorRoom = 166;  // for a prize's digits
constexpr double kWheelWidth = 900;
constexpr int kLights = 14;
constexpr float kTurns = 9;
constexpr float kTurnSeconds = 8;
// About 6.83 of the 8 seconds, which leaves some 1.17 seconds for the shade in showPrize() to fade
// in.
constexpr float kCollectAfter = 41.0f / 6;  // the wheel hardly moves any more

}  // namespace

TurntableDialog::TurntableDialog(std::string name)
    : UIWindow(std::move(name)), wheel_(playersOwn(ACTIVITY_WHEEL)) {}

// Nothing closes the wheel but its prize: without sectors it doesn't open.
bool TurntableDialog::initUI() {
    // writePrizes() reads entries 0 to 11 without a check, so a shorter list has to be refused
    // here. Entries beyond the twelfth are not used.
    if (wheel_.coins_sequence.size() < kSectors) return false;
    panel_ = loadLayout("res/dailybonus/dailybonus.csb");
    if (!panel_) return false;
    present(*this, *panel_, {.sound = "sound/spintable_up.mp3"});
    round_ = panel_->findByName("round");
    arrow_ = panel_->findByName("arrow");
    spinButton_ = panel_->findByName<Widget>("spin_btn");
    collectButton_ = panel_->findByName<Widget>("get_btn");
    panel_->findByName("round_black")->setVisible(false);
    collectButton_->setVisible(false);
    onPressed(
        *spinButton_, [this] { spin(); }, "sound/spintable_click.mp3");
    onPressed(*collectButton_, [this] { collect(); });
    // A multiplier of 0 counts as 1, which avoids a division by zero. With a multiplier of 10, a
    // prize of 50000 is first written as 5000, and announceMultiplier() puts the full amount in
    // its place later.
    writePrizes(std::max(wheel_.multiplier, 1));
    announceMultiplier();
    return true;
}

void TurntableDialog::writePrizes(int dividedBy) {
    for (int i = 0; i < kSectors; ++i) {
        const double prize = CommonHelper::String2Double(wheel_.coins_sequence[i]);
        const std::string name = "text" + std::to_string(i + 1);
        writeText(*panel_, name, CommonHelper::WholeDigitsText(prize / dividedBy));
        Node* text = panel_->findByName(name);
        // Fitted after each write, because the full prizes can have more digits than the divided
        // ones.
        fitWidth(*text, kSectorRoom);
    }
}

// The prizes grow before the player's eyes, and only then may he turn.
void TurntableDialog::announceMultiplier() {
    if (wheel_.cur_level == 2) addView(*panel_, "game_lobby_dailybonus_x10.png", {-150, -350}, 5);
    if (const Season* season = runningSeason(wheel_.cur_level))
        addView(*panel_, season->wheelBadge, {-450, -300}, 5);
    // Below 2 the full prizes are already written, so there is nothing to announce and the spin
    // button stays usable.
    if (wheel_.multiplier < 2) return;
    spinButton_->setTouchable(false);
    // Each text waits until 1 s, fades out until 2 s and is back at 3 s. The full prizes are
    // written at 2 s, when the texts are invisible, and the button is released at 3 s, when they
    // can be read.
    for (int i = 1; i <= kSectors; ++i) {
        panel_->findByName("text" + std::to_string(i))
            ->runAction(act::sequence({act::delay(1), act::fadeOut(1), act::fadeIn(1)}));
    }
    scheduleOnce("prizes", 2, [this](float) { writePrizes(1); });
    scheduleOnce("ready", 3, [this](float) { spinButton_->setTouchable(true); });
}

void TurntableDialog::onEnter() {
    UIWindow::onEnter();
    // On the wheel itself: the button and the pointer lie above the light.
    UISpriteFrameAnimationMgr::getInstance().create(round_, {.format = "lobby_start01_%d.png",
                                                             .end = 44,
                                                             .name = "TurnTable",
                                                             .z = 1000,
                                                             .scale = kWheelWidth / 500});
    auto blink = [this, isOdd = false](float) mutable {
        isOdd = !isOdd;
        for (int i = 1; i <= kLights; ++i)
            panel_->findByName("biglight" + std::to_string(i))->setVisible((i % 2 == 1) == isOdd);
    };
    // The first call shows the odd lights at once. isOdd lives in the lambda, so the copy
    // scheduled after this call goes on from there, and its first tick shows the even ones.
    blink(0);
    schedule("lights", 1, blink);
}

// The place is given in world coordinates, as callers take it from nodes inside the panel, and is
// converted to this window's own.
void TurntableDialog::play(const char* frames, int count, Vec2 place, double scale) {
    UISpriteFrameAnimationMgr::getInstance().create(this, {.format = frames,
                                                           .end = count,
                                                           .name = "TurnTable",
                                                           .position = worldToNode(place),
                                                           .z = 1000,
                                                           .scale = scale});
}

// --- the turn

// The wheel leans back while the server chooses. Without its answer there is no prize to wait for.
void TurntableDialog::spin() {
    // Blocks a second press, which would lean the wheel again and wait for a second answer.
    spinButton_->setTouchable(false);
    play("lobby_spinhit01_%d.png", 14, spinButton_->worldPosition());
    const Ptr<TurntableDialog> self = this;
    const auto ask = [self] {
        const auto go = [self] { self->removeFromParent(); };
        waitFor(
            LOCAL_LOBBY_GET_SPINWHELL_ACTIVITY_INFO_BEGIN,
            [self] {
                self->wheel_ = playersOwn(ACTIVITY_WHEEL);
                self->turnTo(self->wheel_.winIndex);
            },
            go, go);
    };
    round_->runAction(act::sequence({act::rotateBy(1, -4), act::call(ask)}));
}

void TurntableDialog::turnTo(int sector) {
    // Nine full turns, plus the 4 degrees that spin() leaned back, less 30 for each sector,
    // counted from 0. Sector 3 gives 3240 + 4 - 90 = 3154, so the wheel rests 90 degrees short of
    // nine full turns from where it stood before the lean.
    const float way = kTurns * 360 + 4 - kSector * static_cast<float>(sector);
    round_->runAction(act::sequence(
        {act::exponentialInOut(act::rotateBy(kTurnSeconds, way)), act::call([this] { showWin(); })}));
    scheduleOnce("collect", kCollectAfter, [this](float) {
        spinButton_->setVisible(false);
        collectButton_->setVisible(true);
        showPrize();
        const Vec2 prize = panel_->findByName("frame")->worldPosition() + Vec2{0, 107};
        play("lobby_winkuang01_%d.png", 29, prize, 1.036);
    });
    // Frame updates are asked for only now, so the pointer doesn't follow the pegs during the lean
    // back.
    scheduleUpdate();
}

// All sectors but the pointer's grow dark while the wheel comes to rest.
void TurntableDialog::showPrize() {
    Node* shade = panel_->findByName("round_black");
    shade->setVisible(true);
    shade->setOpacity(0);
    shade->runAction(act::fadeIn(kTurnSeconds - kCollectAfter));
    // The amount is copied from the sector's own text, so both read the same. The text names count
    // from 1 and winIndex from 0.
    if (const auto* text = panel_->findByName<BitmapText>("text" + std::to_string(wheel_.winIndex + 1)))
        writeText(*panel_, "won", text->text());
    panel_->findByName("prize")->setVisible(true);
}

// A peg between the sectors takes the pointer along until it slips off the tip. Then the pointer eases back.
void TurntableDialog::update(float elapsed) {
    constexpr float kSide = 15;  // of the pointer, where a peg reaches it
    for (int i = kSectors; i >= 1; --i) {
        const Vec2 hinge = arrow_->worldPosition();
        const Vec2 peg = round_->findByName("whitepoint" + std::to_string(i))->worldPosition() - hinge;
        // Passes over pegs that are more than 15 to the left of the hinge or farther away than the
        // pointer is long. The first peg left, from 12 down, decides the lean.
        if (peg.x < -kSide || peg.length() > arrow_->size().height * arrow_->scaleY()) continue;
        // One sound for each peg, however many frames it touches the pointer. lastPeg_ starts at
        // 0, which no peg has, so the first touch sounds too.
        if (i != lastPeg_) playSound("sound/spintable_roll.mp3");
        lastPeg_ = i;
        // The angle is measured from straight down. A peg 30 to the right and 100 below the hinge
        // gives about 16.7 degrees; one slightly to the left counts as 0, so the pointer hangs
        // straight.
        const float lean = std::atan2(std::max(peg.x, 0.0f), -peg.y) * 180 / std::numbers::pi_v<float>;
        return arrow_->setRotation(-lean);
    }
    constexpr float kStepsPerSecond = 12 * 60;  // each takes a twentieth of the way
    // The power of the elapsed time makes the way back independent of the frame rate: one frame of
    // 1/60 s takes 12 steps and leaves about 54 percent of the lean, as do two frames of 1/120 s.
    arrow_->setRotation(arrow_->rotation() * std::pow(0.95f, kStepsPerSecond * elapsed));
}

void TurntableDialog::showWin() {
    playSound("sound/spintable_win.mp3");
    play("lobby_win01_%d.png", 41, panel_->findByName("bg")->worldPosition());
}

void TurntableDialog::collect() {
    // A second press would fly the coins and post the money again.
    collectButton_->setTouchable(false);
    const auto landed = [self = Ptr<TurntableDialog>(this)] { self->collected(); };
    flyCoinsToTopBar(*collectButton_, 20, 150, landed, {.soundInterval = 5});
}

void TurntableDialog::collected() {
    playSound("sound/coins_run.mp3");
    postMoney(MONEY_WHEEL);
    removeFromParent();
    if (wheel_.cur_level != 1) return;
    // Captures nothing of the window, so it can still run when the window is gone.
    const auto offer = [](const char* window) { queueWindow(window, window, GROUP_FORCED); };
    askForAdvert(
        ADVERT_WHEEL, [offer] { offer("PopUpShopFour"); }, [offer] { offer("PopUpShopThree"); });
}
