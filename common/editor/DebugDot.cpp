/*
 * Runs a draggable dot with a board that opens out of it. The touch listener made in init() tells
 * a tap from a drag by hasMoved_, and only a tap opens the board. While isOpen_ is set no touch is
 * claimed, so the dot can't be dragged then. The board is a child of the dot, so its places are in
 * the dot's coordinates.
 */
#include "common/editor/DebugDot.h"

#include <cmath>
#include <numbers>

#include "engine/Actions.h"
#include "engine/Director.h"
#include "engine/Layer.h"

namespace Common {

using namespace engine;

namespace {

constexpr float kReach = 80;  // from the middle of the dot, across and upwards
constexpr float kBoard = 400, kRing = 320;
constexpr float kClosed = 0.2f;    // the board's scale
constexpr float kSeconds = 0.16f;  // to open and to close

// A square and not a circle: with a distance of 80, the corner (80, 80) still counts.
bool isWithin(Vec2 place, float distance) {
    return std::abs(place.x) <= distance && std::abs(place.y) <= distance;
}

}  // namespace

bool DebugDot::init() {
    TouchListener* listener = TouchListener::create();
    listener->swallow = true;
    listener->began = [this](const Touch& touch) { return touchBegan(touch); };
    listener->moved = [this](const Touch& touch) {
        hasMoved_ = true;
        setPosition(position() + touch.position - touch.previous);
    };
    listener->ended = [this](const Touch&) {
        if (!hasMoved_) openContent();
    };
    EventDispatcher::instance().addTouchListener(*this, listener);

    if (Sprite* face = Sprite::createWithFile("testRes/HomePageScene_infor_btn.png")) {
        face->setScale(1.6f);
        addChild(face);
    }
    content_ = Node::create();
    content_->setScale(kClosed);
    content_->setOpacity(0);
    content_->setCascade(true);
    content_->setVisible(false);
    addChild(content_);
    // Shifted by half its size, so that the board's middle lies on the origin of content_. The
    // ring and the test in touchBegan both count from there.
    ColorLayer* board = ColorLayer::create({40, 40, 60, 230}, {2 * kBoard, 2 * kBoard});
    board->setPosition(-kBoard, -kBoard);
    content_->addChild(board, -1);
    return true;
}

bool DebugDot::touchBegan(const Touch& touch) {
    hasMoved_ = false;
    if (!isOpen_) return isWithin(worldToNode(touch.position), kReach);
    // Measured in the board's own coordinates, which makes the test independent of where the dot
    // was dragged.
    if (!isWithin(content_->worldToNode(touch.position), kBoard)) closeContent();
    return false;
}

void DebugDot::openContent() {
    if (Sprite* item = Sprite::createWithFile("testRes/HomePageScene_message_btn.png")) {
        items_.push_back(item);
        content_->addChild(item);
    }
    layoutItems();
    isOpen_ = true;
    const Size screen = Director::instance().windowSize();
    // The middle of the screen as the dot sees it, since content_ moves relative to the dot.
    const Vec2 middle = worldToNode({screen.width / 2, screen.height / 2});
    // A closing that still runs ends in hide(), which would make the reopened board vanish.
    content_->stopAllActions();
    content_->runAction(act::sequence(
        {act::show(),
         act::spawn({act::fadeIn(kSeconds), act::scaleTo(kSeconds, 1), act::moveTo(kSeconds, middle)})}));
}

void DebugDot::closeContent() {
    isOpen_ = false;
    content_->stopAllActions();
    // The empty place is the dot's own origin, so the board shrinks back into the dot. Hiding
    // comes last, or the fading would not be seen.
    content_->runAction(act::sequence(
        {act::spawn({act::fadeOut(kSeconds), act::scaleTo(kSeconds, kClosed), act::moveTo(kSeconds, {})}),
         act::hide()}));
}

// The first at the top, the others against the clock.
void DebugDot::layoutItems() {
    const auto count = static_cast<float>(items_.size());
    for (size_t i = 0; i < items_.size(); ++i) {
        // With four items the angles are 90, 180, 270 and 360 degrees: top, left, bottom, right.
        const float angle =
            2 * std::numbers::pi_v<float> * static_cast<float>(i) / count + std::numbers::pi_v<float> / 2;
        // A single item sits in the middle of the board.
        const float radius = items_.size() == 1 ? 0 : kRing;
        items_[i]->setPosition(radius * std::cos(angle), radius * std::sin(angle));
    }
}

}  // namespace Common
