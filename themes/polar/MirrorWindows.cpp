/*
 * Hangs a framed window on either side of the middle and changes what both show.
 * switchMirrorState() sorts out what is no change, then starts the same timed sequence on each
 * window: it is covered, uncovered with the new picture, and left breathing. The breathing has no
 * end of its own, so the next change erases it by name.
 */
#include "themes/polar/MirrorWindows.h"

#include "engine/Actions.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"

using namespace engine;

namespace {

constexpr float kAside = 720;                                    // from the middle
constexpr float kPrelude = 1, kCovers = 0.9f, kUncovers = 1.1f;  // seconds
constexpr const char* kBreath = "MirrorBreath";
// Indexed by State, so the order has to stay Plain, Penguin, Snowball, Blizzard.
constexpr const char* kPictures[] = {
    "game_scene_polar_chess_window_bg.png", "game_scene_polar_chess_window_penguin.png",
    "game_scene_polar_chess_window_snowball.png", "game_scene_polar_chess_window_blizzard.png"};

// Only the endless frames go by the name kBreath, so that erasing it spares those that play once.
void play(Node& mirror, const char* format, int count, bool forever = false, float lower = 0) {
    UISpriteFrameAnimationMgr::getInstance().create(
        &mirror, {.format = format,
                  .end = count,
                  .name = forever ? kBreath : "MirrorChange",
                  .start = 1,
                  .forever = forever,
                  .position = {mirror.size().width / 2, mirror.size().height / 2 - lower},
                  .z = 14});
}

}  // namespace

bool MirrorWindows::init() {
    for (const int side : {0, 1}) {
        auto* mirror = ImageView::create(kPictures[0], PictureSource::Frame);
        mirror->setPosition(side == 0 ? -kAside : kAside, 0);
        addChild(mirror, 0, side == 0 ? "LeftMirrorBg" : "RightMirrorBg");
        addPicture(*mirror, "game_scene_polar_chess_window_outerframe.png",
                   {mirror->size().width / 2, mirror->size().height / 2}, {0.5f, 0.5f}, 2);
        mirrors_[side] = mirror;
    }
    return true;
}

void MirrorWindows::switchMirrorState(int state, bool prelude) {
    // The range check keeps None and unknown numbers away from kPictures; the windows then stay as
    // they are. The same state again does not replay the flurry.
    if (state == state_ || state < Plain || state > Blizzard) return;
    state_ = state;
    UISpriteFrameAnimationMgr::getInstance().eraseAnimate(kBreath);  // the rest ends by itself
    for (ImageView* mirror : mirrors_)
        mirrorSwitchTo(*mirror, kPictures[state], prelude);
}

// Without a prelude the cover starts at 0, the uncovering at 0.9 and the rest at 2 seconds; a
// prelude moves each of them back by 1 second.
void MirrorWindows::mirrorSwitchTo(ImageView& mirror, const char* picture, bool prelude) {
    const auto cover = [&mirror] {
        play(mirror, "polar_m_mirror_change1_%d.png", 27);
        playSound("sound/polar_efc_ok.mp3");
    };
    // It runs after this method has returned, so `picture` is copied; it points to a literal,
    // which outlives the wait.
    const auto uncover = [&mirror, picture] {
        play(mirror, "polar_m_mirror_change2_%d.png", 33);
        mirror.setPicture(picture, PictureSource::Frame);
    };
    const auto rest = [&mirror] {
        play(mirror, "polar_m_mirror_win_%d.png", 60, false, 20);
        play(mirror, "polar_m_mirror_breath_%d.png", 60, true);
    };
    // A sequence still under way would later uncover its older picture over the new one, and start
    // a breathing of its own.
    mirror.stopAllActions();
    if (prelude) mirror.setPicture(picture, PictureSource::Frame);
    mirror.runAction(act::sequence({act::delay(prelude ? kPrelude : 0), act::call(cover), act::delay(kCovers),
                                    act::call(uncover), act::delay(kUncovers), act::call(rest)}));
}
