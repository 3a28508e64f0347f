#pragma once

#include <functional>

#include "engine/Layer.h"

// The board goes dark around a figure, and comes back.
struct DarkShow {
    const char* skeleton;
    const char* animation;
    engine::Vec2 place;  // on the screen, as a share of it
    float seconds;       // until the light is back
    float lifts = 0.2f;  // the last of them, while it comes; 0: it is back at once
};
// `over` runs when it has. What is put on the layer goes with it.
engine::ColorLayer* showInTheDark(engine::Node& panel, const DarkShow& show, std::function<void()> over = {});
