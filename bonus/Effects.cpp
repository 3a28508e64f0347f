/*
 * Makes short-lived lights and picture animations for the bonus windows, and endless blinking and
 * pulsing for nodes already there. sparkle() and fly() share addLights() and differ in what the
 * lights do before they remove themselves. The endless ones run until the caller stops the node's
 * actions or removes it.
 */
#include "bonus/Effects.h"

#include "engine/Actions.h"
#include "engine/Particles.h"
#include "presentation/FrameAnimations.h"

using namespace engine;

namespace {

constexpr int kAbove = 100;

// Endless, and unseen until `delay` has passed.
Node* addLights(Node& window, const std::string& particles, Vec2 place, float delay) {
    Node* lights = ParticleSystem::create("particlesystem/" + particles);
    // An empty node takes the place of particles that can't be loaded, so the actions still run
    // and fly() still reports the landing.
    if (!lights) lights = Node::create();
    lights->setPosition(place);
    lights->setVisible(delay <= 0);
    window.addChild(lights, kAbove);
    return lights;
}

}  // namespace

void sparkle(Node& window, const std::string& particles, Vec2 place, float delay, float seconds) {
    addLights(window, particles, place, delay)
        ->runAction(act::sequence({act::delay(delay), act::show(), act::delay(seconds), act::removeSelf()}));
}

void fly(Node& window, const Flight& flight, std::function<void()> landed) {
    // A flight that waits in sight shows its lights at once; the start is delayed either way.
    // landed is called before the lights are removed.
    addLights(window, flight.particles, flight.from, flight.waitsInSight ? 0 : flight.delay)
        ->runAction(act::sequence({act::delay(flight.delay), act::show(),
                                   act::jumpTo(flight.seconds, flight.to, flight.height),
                                   landed ? act::call(std::move(landed)) : nullptr, act::removeSelf()}));
}

Sprite* CreateAnimation(const std::string& format, int first, int last, Vec2 place, Afterwards afterwards) {
    FrameSeries series = frameSeries(format, first, last, 1.0f / 30);
    series.restoreFirst = afterwards == Afterwards::BackToFirst;
    // -1 repeats without end; such a sprite stays until someone removes it.
    if (afterwards == Afterwards::Again) series.loops = -1;
    Sprite* sprite = Sprite::create();
    // Gives the sprite its first picture before the action starts; an empty series has no front()
    // to take.
    if (!series.frames.empty()) sprite->setFrame(series.frames.front());
    sprite->setPosition(place);
    sprite->runAction(act::animate(std::move(series)));
    return sprite;
}

void blinkForEver(Node& node) {
    node.runAction(act::forever(act::sequence({act::fadeOut(0.5f), act::fadeIn(0.5f)})));
}

void pulseForEver(Node& node, float seconds, float by) {
    // Pulses around the present size: at scale 2 and by 0.02 it goes between 2.04 and 1.96. Called
    // during another pulse, it would take a passing size as its middle.
    const float scale = node.scale();
    node.runAction(act::forever(
        act::sequence({act::scaleTo(seconds, (1 + by) * scale), act::scaleTo(seconds, (1 - by) * scale)})));
}
