/*
 * Turns wheels and dresses the figure that presents the prize. A spin is windUp followed by
 * turnTo, which makes up for the winding. After it, present makes the figure, and the hang
 * functions put numbers and the button on its bones; they take a reference, so the caller has to
 * check for null first.
 */
#include "bonus/Wheel.h"

#include <cmath>
#include <numbers>

#include "engine/Actions.h"
#include "presentation/Modal.h"
#include "presentation/Pictures.h"
#include "presentation/SpineAnimations.h"

using namespace engine;

namespace wheel {

namespace {
constexpr float kWound = 4;         // degrees
constexpr float kNumberRoom = 400;  // in a figure's field
}  // namespace

// Measures the sector's width where the label stands, taking the wheel's origin as its centre. At
// a distance of 100 the chord is 2 * 100 * sin(22.5°), about 76.5, and the number gets 80 percent
// of it, about 61. A label that isn't found is passed over.
void writeOnSector(Node& wheel, const std::string& label, const std::string& number) {
    constexpr float kHalfSector = std::numbers::pi_v<float> / kSectors, kShare = 0.8f;
    auto* text = wheel.findByName<BitmapText>(label);
    if (!text) return;
    text->setText(number);
    const float distance = std::hypot(text->position().x, text->position().y);
    fitWidth(*text, kShare * 2 * distance * std::sin(kHalfSector));
}

void windUp(Node& ring, std::function<void()> wound) {
    ring.runAction(act::sequence({act::rotateBy(1, -kWound), act::call(std::move(wound))}));
}

// Turns relative to where the ring stands, so it expects the first sector under the pointer and a
// finished windUp. Three rounds to sector 2 take 1080 + 4 + 90 = 1174 degrees; the 4 undo the
// winding.
void turnTo(Node& ring, int rounds, int sector, float seconds, std::function<void()> stopped) {
    const float degrees = 360.0f * rounds + kWound + 360.0f / kSectors * sector;
    ring.stopAllActions();
    ring.runAction(act::sequence(
        {act::exponentialInOut(act::rotateBy(seconds, degrees)), act::call(std::move(stopped))}));
}

skeleton::SkeletonAnimation* present(Node& window, const std::string& skeleton, const std::string& skin) {
    return UISpineAnimationMgr::getInstance().createAnimationToParent(
        &window, {.skeleton = skeleton,
                  .animation = "finish",
                  .position = {window.size().width / 2, window.size().height / 2},
                  .z = 100,
                  .skin = skin});
}

void hang(skeleton::SkeletonAnimation& figure, const char* bone, Node& thing, float delay) {
    // The position that the thing already has serves as its offset from the bone, as with the -100
    // in hangCollect.
    thing.setPosition(thing.position() + figure.bonePosition(bone).value_or(Vec2{}));
    thing.setOpacity(0);
    thing.runAction(act::sequence({act::delay(delay), act::fadeIn(0.2f)}));
    figure.addChild(&thing, 1);
}

void hangNumber(skeleton::SkeletonAnimation& figure, const char* bone, const std::string& number,
                const char* font, float delay) {
    Label* label = Label::createWithBitmapFont(font, number);
    fitWidth(*label, 0.5f, kNumberRoom);
    hang(figure, bone, *label, delay);
}

void hangCollect(skeleton::SkeletonAnimation& figure, const char* bone, const CollectPictures& pictures,
                 float delay, std::function<void()> action) {
    Button* collect = Button::create(pictures.up, pictures.down, {}, PictureSource::Frame);
    collect->setName("WheelCollect");
    collect->setPosition(0, -100);
    onPressed(*collect, std::move(action));
    hang(figure, bone, *collect, delay);
}

}  // namespace wheel
