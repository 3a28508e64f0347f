#pragma once

#include <functional>
#include <string>

#include "engine/Sprite.h"

// Small shows that the bonus games share. Places are those of the window; a node's is its worldPosition().

// A spray of lights over the window, which begins after `delay` and stays for `seconds`.
void sparkle(engine::Node& window, const std::string& particles, engine::Vec2 place, float delay,
             float seconds);

// Lights that jump from one place to another.
struct Flight {
    std::string particles;
    engine::Vec2 from, to;
    float delay = 0;
    float height = 200;
    float seconds = 1;
    bool waitsInSight = false;  // else the lights come as they leave
};
void fly(engine::Node& window, const Flight& flight, std::function<void()> landed = {});

// A sprite that shows the numbered pictures, each for 1/30 s. The caller adds it.
enum class Afterwards { StayOnLast, BackToFirst, Again };
engine::Sprite* CreateAnimation(const std::string& format, int first, int last, engine::Vec2 place,
                                Afterwards afterwards = Afterwards::StayOnLast);

// From shown to hidden and back, for ever.
void blinkForEver(engine::Node& node);
// Slowly larger and smaller, for ever, to say that something is about to happen.
void pulseForEver(engine::Node& node, float seconds, float by = 0.05f);
