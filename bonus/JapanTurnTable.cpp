/*
 * Turns two rings of a wheel and hands the free spins won to the room. creatBg() builds the wheel
 * off screen and slides it in; spin() winds the rings up and asks for the result; answered()
 * brings them to rest at the indices of the answer and schedules leave(), which slides the wheel
 * away and ends in settlement(). The shared answer_ is read at both ends: its list labels the ring
 * before the spin and is looked up again by index to settle.
 */
#include "bonus/JapanTurnTable.h"

#include "bonus/Wheel.h"
#include "common/DataPool.h"
#include "engine/Actions.h"
#include "engine/LayoutFile.h"
#include "net/RoomRecords.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Modal.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"

using namespace engine;
using namespace Common;

namespace {

constexpr int kRoom = 20;  // also for those with other stakes
constexpr int kRounds = 10;
// The wild ring stops six seconds before the ring of free spins, and the wheel leaves at 14 +
// 2.37, about 16.4 seconds after the answer.
constexpr float kWildStops = 8, kTimesStop = 14, kStays = 2.3666667f, kSlides = 0.5f;  // seconds

}  // namespace

// The wheel hangs above the screen until the figure has announced it.
bool JapanTurnTable::creatBg() {
    wheel_ = loadLayout("res/japan_bonustable/japan_bonustable.csb");
    times_ = wheel_ ? wheel_->findByName("round_times") : nullptr;
    wild_ = wheel_ ? wheel_->findByName("round_wild") : nullptr;
    auto* button = wheel_ ? wheel_->findByName<Widget>("spin") : nullptr;
    // Later steps use these nodes without checking, so a layout that lacks one is refused before
    // anything is added to the scene.
    if (!times_ || !wild_ || !button) return false;
    // The labels count from 1: entry 0 is written to coins_num1.
    for (size_t i = 0; i < answer_.freespin_list.size(); ++i)
        writeText(*times_, "coins_num" + std::to_string(i + 1), std::to_string(answer_.freespin_list[i]));
    onPressed(
        *button, [this, button] { spin(*button); }, "sound/japan_reel_on.mp3");
    dim(*this);
    const Vec2 middle = {size().width / 2, size().height / 2};
    wheel_->setPosition(middle + Vec2{0, size().height});
    addChild(wheel_, 2);
    const auto slideIn = [this, middle] { wheel_->runAction(act::moveTo(1, middle)); };

    playSound("sound/dog_reel_start.mp3");
    playSound("sound/japan_bonus_win.mp3");
    SoundMgr::getInstance().playMusic("sound/japan_win_bgm.mp3");
    figure_ = UISpineAnimationMgr::getInstance().createAnimationToParent(
        this, {.skeleton = "spine_game_japan_animation_bonus",
               .animation = "start",
               .then = "breath",
               .position = middle,
               .z = 1});
    // Without the figure no "finish" event would come and the wheel would stay out of sight, so it
    // slides in at once.
    if (!figure_) {
        slideIn();
        return true;
    }
    figure_->onEvent([this, slideIn](int, const std::string& event) {
        // The animation is checked too, so that a "finish" from "breath" or "over" can't start the
        // slide again.
        if (event == "finish" && figure_->currentAnimation() == "start") slideIn();
    });
    return true;
}

void JapanTurnTable::spin(Widget& button) {
    // A second press would wind the rings up again and ask for another result.
    button.setTouchable(false);
    wheel::windUp(*wild_, [] {});
    // The request hangs on one ring alone, so that it is sent once though two rings wind up.
    wheel::windUp(*times_, [this] { pick(1, kRoom); });
}

void JapanTurnTable::answered() {
    wheel::turnTo(*wild_, kRounds, answer_.locked_columns_index, kWildStops, [this] {
        playSound("sound/japan_reel_stop.mp3");
        // One picture serves both sides.
        constexpr Flash kLeft = {.place = "bg_up",
                                 .frames = "japan_m_turn_win_1_%d.png",
                                 .count = 48,
                                 .anchor = {0.9166667f, 0.9166667f},
                                 .z = 1001,
                                 .scale = 4.0 / 3};
        // The right half is the left one flipped, with its anchor mirrored about the middle:
        // 0.9166667 becomes 0.0833333.
        Flash right = kLeft;
        right.anchor.x = 1 - kLeft.anchor.x;
        right.isMirrored = true;
        flash(kLeft);
        flash(right);
    });
    wheel::turnTo(*times_, kRounds, answer_.freespin_index, kTimesStop, [this] {
        playSound("sound/japan_reel_win.mp3");
        flash(
            {.place = "bg_box", .frames = "japan_m_turn_winplist_1_%d.png", .count = 62, .shift = {0, -50}});
    });
    // The ticking in update() starts here, with the turn to the final sectors, not during the
    // wind-up.
    scheduleUpdate();
    scheduleOnce("leave", kTimesStop + kStays, [this](float) { leave(); });
}

// The ring ticks along.
void JapanTurnTable::update(float) {
    // Compares with the angle of the last tick, not with multiples of 45: after a tick at 50
    // degrees the next comes beyond 95. However far the ring moved in a frame, it ticks once. This
    // counts on a rotation that grows.
    if (wild_->rotation() <= lastTick_ + 45) return;
    lastTick_ = wild_->rotation();
    playSound("sound/japan_reel_roll.mp3");
}

void JapanTurnTable::flash(const Flash& it) {
    UISpriteFrameAnimationMgr::getInstance().create(
        wheel_, {.format = it.frames,
                 .end = it.count,
                 .name = it.place,
                 .start = 1,
                 .position = wheel_->findByName(it.place)->position() + it.shift,
                 .anchor = it.anchor,
                 .z = it.z,
                 .scale = it.scale,
                 .flip = it.isMirrored});
}

void JapanTurnTable::leave() {
    playSound("sound/japan_bonus_go.mp3");
    // The figure is optional, as in creatBg(), and its farewell is played once, without looping.
    if (figure_) figure_->setAnimation(0, "over", false);
    wheel_->runAction(
        act::sequence({act::moveBy(kSlides, {0, size().height}), act::call([this] { settlement(); })}));
}

void JapanTurnTable::settlement() {
    finish();
    // A negative index turns into a huge size_t and fails the bound below, so -1 gives 0 free
    // spins, as does an empty list.
    const auto won = static_cast<size_t>(answer_.freespin_index);
    const int times = won < answer_.freespin_list.size() ? answer_.freespin_list[won] : 0;
    // Either record may be absent; the other is still written.
    if (auto* spin = edit<ST_SpinResultInfo_V2>("JapanTurnTable::settlement")) {
        spin->freespinnum = times;
        if (spin->freespin_num_all == 0) spin->oneTimeGainMoney = 0;  // in a series it belongs to the total
    }
    // Who came back to the wheel has no spin that goes on: the room begins them from its record.
    if (ST_RoomInfo* room = editRoom(currentRoom())) room->free_spin_num = times;
    // Sent after both records are changed, so that whoever reads them on this message finds the
    // new number.
    sendMessage(LOCAL_GAME_UPDATET_WINMONEY);
    close();
}
