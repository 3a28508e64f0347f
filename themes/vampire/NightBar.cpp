/*
 * Draws the bar in two states that share one node. By day fill cuts the looping blood to a share
 * of its width through a stencil, and burst plays a splash over it. showNight lights the bar,
 * starts the banner and slides the counter out, count renews the number, and endNight takes these
 * back. init has to run first, since fill and the counter use what it creates without a check;
 * light_ and banner_ may stay null.
 */
#include "themes/vampire/NightBar.h"

#include "engine/Actions.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"

using namespace engine;

namespace {

constexpr float kWidth = 1099, kHeight = 154;  // of the blood, from its left end
constexpr Vec2 kBar = {-585, -860}, kCounter = {300, -826}, kSlides = {-150, 0};

}  // namespace

bool NightBar::init() {
    // The blood is placed by its left end, the background by its middle: -585 + 549.5 = -35.5.
    const Vec2 middle = kBar + Vec2{kWidth / 2, 0};
    addPicture(*this, "game_scene_vampire_chess_m_exp_bg.png", middle);
    // The blood plays at its full width all the time; the rectangle that fill draws here decides
    // how much of it is seen.
    stencil_ = DrawNode::create();
    auto* blood = ClippingNode::create(stencil_);
    blood->setPosition(kBar);
    addChild(blood, 3);
    UISpriteFrameAnimationMgr::getInstance().create(blood, {.format = "vampire_m_exp01_%d.png",
                                                            .end = 30,
                                                            .name = "Percent",
                                                            .forever = true,
                                                            .anchor = {0, 0.5f},
                                                            .z = 30,
                                                            .scale = 2.232});
    fill(0);
    light_ = addPicture(*this, "game_scene_vampire_chess_m_exp03.png", {-694, -820}, {0.5f, 0.5f}, 1000);
    if (light_) light_->setVisible(false);

    banner_ = UISpineAnimationMgr::getInstance().createAnimationToParent(
        this, {.skeleton = "spine_game_vampire_specialspins", .position = {450, -794}, .z = 20});
    if (banner_) {
        banner_->setVisible(false);
        // Chains the animations: start passes into the breath loop, which goes on until endNight
        // sets over, and the end of over hides the banner. Without this the banner would stay
        // visible after the night.
        banner_->onComplete([this](int, int) {
            if (banner_->currentAnimation() == "start") banner_->setAnimation(0, "breath", true);
            if (banner_->currentAnimation() == "over") banner_->setVisible(false);
        });
    }
    counter_ = KivLabel::create("spine_game_vampire_specialspins_num_");
    counter_->setPosition(kCounter);
    counter_->setAnchor({0.5f, 0.5f});
    counter_->setVisible(false);
    addChild(counter_, 1000);
    return true;
}

void NightBar::fill(float share) {
    constexpr float kEmpty = 74, kFull = 957, kEnd = 68;
    // An empty bar still shows 74, and a full one jumps over the last 68 to the whole kWidth: 0
    // gives 74, 0.5 gives 552.5, 1 gives 74 + 957 + 68 = 1099. Shares are expected from 0 to 1, as
    // nothing here clamps them.
    const float width = kEmpty + share * kFull + (share >= 1 ? kEnd : 0);
    stencil_->clear();
    stencil_->drawSolidRect({0, -kHeight / 2}, {width, kHeight / 2}, {255, 0, 0, 255});
}

void NightBar::burst() {
    playSound("sound/game_scene_vampire_blood.mp3");
    UISpriteFrameAnimationMgr::getInstance().create(this, {.format = "vampire_m_exp02_%d.png",
                                                           .end = 44,
                                                           .name = "Collect",
                                                           .position = {0, -847.5f},
                                                           .z = 300,
                                                           .scale = 2.908});
}

void NightBar::showNight(int spins) {
    if (light_) light_->setVisible(true);
    if (banner_) {
        banner_->setVisible(true);
        banner_->setAnimation(0, "start", false);
    }
    count(spins);
    counter_->setVisible(true);
    // The target is absolute, {150, -826}, so a repeated call doesn't push the counter further.
    counter_->runAction(act::moveTo(0.5f, kCounter + kSlides));
}

void NightBar::endNight() {
    if (light_) light_->setVisible(false);
    if (banner_) banner_->setAnimation(0, "over", false);
    // Emptied before it slides back, so the last number isn't seen on the way; hiding waits until
    // the move is over.
    counter_->setString("");
    counter_->runAction(act::sequence({act::moveTo(0.5f, kCounter), act::hide()}));
}
