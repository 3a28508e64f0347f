/*
 * Plays the shows that bring wild symbols, and the puff with which a single one appears.
 * letItSnow() chooses the show by its kind and finds the point it aims at; snowTimes() says how
 * long the same kind takes, so a caller should give both the same one. Nothing is remembered
 * between calls.
 */
#include "themes/polar/SnowShow.h"

#include <algorithm>
#include <string>

#include "engine/Actions.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"
#include "themes/polar/MirrorWindows.h"

using namespace engine;

namespace {

void sendPenguin(Node& window, Vec2 place) {
    playSound("sound/polar_spe_penguin.mp3");
    UISpineAnimationMgr::getInstance().createAnimationToParent(&window,
                                                               {.skeleton = "spine_game_polar_penguin",
                                                                .animation = "finish",
                                                                .position = place,
                                                                .z = 20,
                                                                .removeOnEnd = true});
}

// The ball goes from scale `size` to 0.5 within half a second, so from the default of 1 it shrinks
// to half.
void throwSnowball(Node& window, Vec2 place, float size) {
    constexpr float kFlies = 0.5f;
    playSound("sound/polar_spe_ball_fly.mp3");
    playSound("sound/polar_spe_ball.mp3");
    auto* ball = addPicture(window, "game_scene_polar_chess_sonwball.png", place, {0.5f, 0.5f}, 15);
    if (!ball) return;
    ball->setScale(size);
    // The burst starts from the ball's own actions, just before the ball removes itself, so that
    // one replaces the other. `place` is copied because this runs after the function has returned;
    // the window is the ball's parent.
    ball->runAction(act::sequence({act::scaleTo(kFlies, 0.5f), act::call([&window, place] {
                                       UISpriteFrameAnimationMgr::getInstance().create(
                                           &window, {.format = "polar_m_snow2_%d.png",
                                                     .end = 13,
                                                     .name = "CubeChangeToBig",
                                                     .position = place,
                                                     .z = 14});
                                   }),
                                   act::removeSelf()}));
}

void blowSnow(Node& panel) {
    // As long as snowTimes() allows for a blizzard; change both together.
    constexpr float kSnows = 4;
    playSound("sound/polar_spe_snow.mp3");
    for (const char* flakes : {"1", "2", "3"}) {
        if (auto* snow = addSpray(panel, std::string("polar_effect_particle_snowfall") + flakes, {}, 23))
            snow->setDuration(kSnows);
    }
}

}  // namespace

// Both times count from the start of the show. A snowball's symbols turn after 0.43 seconds,
// shortly before its flight of 0.5 ends. Any other kind gets the blizzard's times, just as
// letItSnow() gives it the blizzard.
SnowTimes snowTimes(int kind) {
    if (kind == MirrorWindows::Penguin) return {2, 2.5f};
    if (kind == MirrorWindows::Snowball) return {0.43333f, 1.43333f};
    return {2, 4};
}

// A penguin or a snowball needs at least one place, since the aim is worked out from the first. A
// blizzard does not look at them.
void letItSnow(Node& panel, Node& window, int kind, const std::vector<Vec2>& places, float ball) {
    // Halfway between the first place and another: heights of 200 and -200 in one column give 0. A
    // single place gives itself.
    const auto between = [&places](size_t last) { return (places.front() + places[last]) * 0.5f; };
    if (kind == MirrorWindows::Penguin) return sendPenguin(window, between(places.size() - 1));
    // It hits a square, whose fourth symbol lies across from its first; those elsewhere follow it.
    if (kind == MirrorWindows::Snowball)
        return throwSnowball(window, between(std::min<size_t>(places.size(), 4) - 1), ball);
    blowSnow(panel);
}

void puff(Node& window, Vec2 place) {
    playSound("sound/polar_spe_wild.mp3");
    UISpriteFrameAnimationMgr::getInstance().create(&window, {.format = "polar_m_snow1_%d.png",
                                                              .end = 15,
                                                              .name = "ChangeTo",
                                                              .start = 1,
                                                              .position = place,
                                                              .z = 14});
}
