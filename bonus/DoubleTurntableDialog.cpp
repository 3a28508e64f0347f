/*
 * Runs a bonus of two turning rings whose results are multiplied. creatBg() loads the wheel and
 * writes the values on its sectors, the spin button winds both rings up and calls pick(), and
 * answered() turns them to the sectors in answer_. When the ring of factors stops, its effects
 * lead to settlement(), which presents the prize, and settlementGet() finishes the bonus and
 * closes the window. The rings and the button are plain pointers into the layout that wheel_
 * holds, so they are good as long as it is.
 */
#include "bonus/DoubleTurntableDialog.h"

#include "bonus/Wheel.h"
#include "engine/Actions.h"
#include "engine/LayoutFile.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Modal.h"
#include "presentation/Sound.h"

using namespace engine;
using namespace Common;

namespace {

// Gives 0 for an index outside the list. The wide result makes prize() multiply in 64 bits, where
// two ints could overflow.
int64_t at(const std::vector<int>& list, int index) {
    return index >= 0 && index < static_cast<int>(list.size()) ? list[index] : 0;
}

}  // namespace

bool DoubleTurntableDialog::creatBg() {
    wheel_ = loadLayout("res/dog_bonustable/dog_bonustable.csb");
    if (!wheel_) return false;
    coins_ = wheel_->findByName("round_coins");
    factors_ = wheel_->findByName("round_multiply");
    spin_ = wheel_->findByName<Widget>("spin");
    // All parts are checked before the music, the dimming and addChild(), so a failed start leaves
    // nothing on the screen.
    if (!coins_ || !factors_ || !spin_) return false;
    playSound("sound/dog_reel_start.mp3");
    SoundMgr::getInstance().playMusic("sound/dog_win_bgm.mp3");
    dim(*this);
    wheel_->setPosition(size().width / 2, size().height / 2);
    addChild(wheel_);
    // Sectors count from 1 and the lists from 0: bet_list[0] goes to "multiply1_num".
    for (size_t i = 0; i < answer_.bet_list.size(); ++i)
        wheel::writeOnSector(*wheel_, "multiply" + std::to_string(i + 1) + "_num",
                             std::to_string(answer_.bet_list[i]));
    // Here the number stands at the end of the name: coin_list[0] goes to "coins_num1".
    for (size_t i = 0; i < answer_.coin_list.size(); ++i)
        wheel::writeOnSector(*wheel_, "coins_num" + std::to_string(i + 1),
                             "$" + std::to_string(answer_.coin_list[i]));
    onPressed(
        *spin_, [this] { onSpinButton(); }, "sound/dog_reel_on.mp3");
    return true;
}

void DoubleTurntableDialog::onSpinButton() {
    // One spin a game: the button is not made touchable again.
    spin_->setTouchable(false);
    // Both rings wind up, but just one of them may call pick(), or the choice would be made twice.
    wheel::windUp(*coins_, [] {});
    wheel::windUp(*factors_, [this] { pick(1); });
}

void DoubleTurntableDialog::answered() {
    const auto shine = [this](const char* format, int end, Vec2 place, double scale, bool forever) {
        UISpriteFrameAnimationMgr::getInstance().create(wheel_, {.format = format,
                                                                 .end = end,
                                                                 .name = "TurnTable",
                                                                 .forever = forever,
                                                                 .position = place,
                                                                 .z = 1000,
                                                                 .scale = scale});
    };
    // A missing node gives the origin, so the effect is misplaced but nothing breaks.
    const auto placeOf = [this](const char* node) {
        const Node* found = wheel_->findByName(node);
        return found ? found->position() : Vec2{};
    };
    wheel::turnTo(*coins_, 10, answer_.coin_index, 8, [shine, placeOf] {
        playSound("sound/dog_reel_stop.mp3");
        shine("dog_b_winget02_%d.png", 30, placeOf("bg_choose") + Vec2{0, 130}, 1.75, true);
    });
    // The end of this ring, not of the coins' ring, starts the way to the settlement.
    wheel::turnTo(*factors_, 10, answer_.bet_index, 14, [this, shine, placeOf] {
        playSound("sound/dog_reel_win.mp3");
        const Vec2 middle = placeOf("bg_out");
        shine("dog_b_winget01_%d.png", 11, middle - Vec2{10, 200}, 1.3, false);
        // 11/30 s is 11 pictures at 30 a second, the length of the short flash, so the lasting
        // frame follows it directly.
        scheduleOnce("frame", 11 / 30.0f,
                     [=](float) { shine("dog_b_winkuang02_%d.png", 31, middle, 2.9276, true); });
        // About 2.37 s after the stop: the flash and then 2 s of the frame.
        scheduleOnce("prize", 11 / 30.0f + 2, [this](float) { settlement(); });
    });
    // update() is needed from here on, for the ticking while the rings turn to their results.
    scheduleUpdate();
}

// The ring ticks along.
void DoubleTurntableDialog::update(float) {
    // A sound each time the ring has gone more than 40 degrees: with the last tick at 0, a frame
    // at 43 plays one, and the next comes beyond 83. However far the ring jumps, a frame plays one
    // sound at most.
    if (coins_->rotation() <= lastTick_ + 40) return;
    lastTick_ = coins_->rotation();
    playSound("sound/dog_reel_roll.mp3");
}

void DoubleTurntableDialog::settlement() {
    if (wheel_) wheel_->setVisible(false);
    playSound("sound/dog_reel_box.mp3");
    auto* figure = wheel::present(*this, "spine_game_dog_roulette");
    // Without the figure there is no collect button, so the bonus is finished at once instead of
    // leaving the player stuck.
    if (!figure) return settlementGet();
    wheel::hangCollect(*figure, "bone",
                       {"game_scene_dog_chess_roulette_collect_btn_up.png",
                        "game_scene_dog_chess_roulette_collect_btn_down.png"},
                       1, [this] { settlementGet(); });
    wheel::hangNumber(*figure, "eff2", std::to_string(prize()), "slots_dog_violet.fnt", 1);
}

// A coin sector of 500 and a factor of 3 make 1500; an index outside its list makes the prize 0.
int64_t DoubleTurntableDialog::prize() const {
    return at(answer_.coin_list, answer_.coin_index) * at(answer_.bet_list, answer_.bet_index);
}

void DoubleTurntableDialog::settlementGet() {
    finish();
    close();
}
