/*
 * Plays a figure that runs in beside a reel, jumps to its goal and vanishes, 0.7 + 0.3 + 0.3 = 1.3
 * seconds in all. The room's name picks both sounds and the skeleton, and the caller isn't told
 * when it is over.
 */
#include "themes/RunningFigure.h"

#include "engine/Actions.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"

using namespace engine;

void runToReel(Node& panel, const RunningFigure& figure) {
    constexpr float kWay = 800, kRuns = 0.7f, kJumps = 0.3f, kStays = 0.3f;
    const float side = figure.fromRight ? 1 : -1;
    const std::string sound = "sound/" + figure.room + "_wild_come";
    SoundMgr::getInstance().playEffect(sound + "1.mp3");
    auto* runner = UISpineAnimationMgr::getInstance().createAnimationToParent(
        &panel, {.skeleton = "spine_game_" + figure.room + "_cutscenes",
                 .animation = "run",
                 .loop = true,
                 .position = figure.goal + Vec2{side * (kWay + figure.jump), 0},
                 .z = 1000,
                 .scale = 0.89});
    if (!runner) return;
    // Multiplied, not set, so that the 0.89 stays and -1 only mirrors the figure.
    runner->setScaleX(runner->scaleX() * side);
    runner->runAction(act::sequence({act::moveBy(kRuns, {-side * kWay, 0}), act::call([runner, sound] {
                                         SoundMgr::getInstance().playEffect(sound + "2.mp3");
                                         runner->setAnimation(0, "jump", false);
                                     }),
                                     act::moveBy(kJumps, {-side * figure.jump, 0}), act::delay(kStays),
                                     act::removeSelf()}));
}
