/*
 * Sends a figure in from the side on a timed sequence: it runs level, jumps, stays a moment and
 * removes itself.
 */
#include "themes/shared/RunningFigure.h"

#include "engine/Actions.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"

using namespace engine;

void runToReel(Node& panel, const std::string& room, float x, float jump) {
    constexpr float kHeight = -820, kWay = 800, kRuns = 0.7f, kJumps = 0.3f, kStays = 0.3f;
    // The sides change at half a jump: with a jump of 100, x = 40 is reached from the right and x
    // = 60 from the left.
    const float side = x < jump / 2 ? 1 : -1;  // it comes from the right or the left
    const std::string sound = "sound/" + room + "_wild_come";
    playSound(sound + "1.mp3");
    auto* runner = UISpineAnimationMgr::getInstance().createAnimationToParent(
        &panel, {.skeleton = "spine_game_" + room + "_cutscenes",
                 .animation = "run",
                 .loop = true,
                 .position = {x + side * (kWay + 2 * jump), kHeight},
                 .z = 1000,
                 .scale = 0.89});
    if (!runner) return;
    // Multiplied, not set, so that mirroring keeps the figure's size.
    runner->setScaleX(runner->scaleX() * side);
    // With x = -200 and a jump of 100 it starts at 800, runs to 0 and moves on to -100, one jump
    // beside x.
    runner->runAction(
        act::sequence({act::moveBy(kRuns, {-side * kWay, 0}), act::call([runner, sound] {
                           playSound(sound + "2.mp3");
                           runner->setAnimation(0, "jump", false);
                       }),
                       act::moveBy(kJumps, {-side * jump, 0}), act::delay(kStays), act::removeSelf()}));
}
