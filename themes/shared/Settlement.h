#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/Node.h"
#include "skeleton/SkeletonAnimation.h"

// A window that tells what a spin has collected: a figure with numbers and a button on its bones, which only
// stay while it is open.
struct Settlement {
    struct Number {
        const char* bone;
        double value = 0;
        engine::Vec2 shift = {};  // from the bone
        float scale = 1;
        float room = 0;  // a longer number is written smaller; 0: any length
        bool countsUp = false;
        bool hasCents = false;  // where there are some
        bool fadesIn = false;
    };
    std::string skeleton;
    engine::Vec2 place;
    int z = 10;
    std::vector<Number> numbers;
    const char* button;      // its bone
    const char* picture[2];  // as it is, and pressed
    engine::Vec2 shift = {};
    float opens = 0.5f;  // seconds until the button can be pressed; 0: as long as the first animation
    float closes = 1.0f / 6;
    std::string animations[3] = {"start", "breath", "over"};  // the second while it waits for the button
    const char* font = "slots_coinsshop_yellow.fnt";
    // What else happens at an event of the figure.
    std::function<void(skeleton::SkeletonAnimation& figure, const std::string& event)> onEvent = {};
    // What is asked before it closes; it stays open, and the button may be pressed again, until `granted`
    // runs.
    std::function<void(const engine::Node& button, const std::function<void()>& granted)> ask = {};
};

// `collected` runs when the button has been pressed and the window has gone. Null when the figure is missing;
// then it runs at once.
skeleton::SkeletonAnimation* showSettlement(engine::Node& parent, const Settlement& settlement,
                                            std::function<void()> collected);
