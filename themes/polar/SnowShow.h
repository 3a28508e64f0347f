#pragma once

#include <vector>

#include "engine/Node.h"

// What brings wild symbols to the polar machine: a penguin to a reel, a snowball to a square of four, a
// blizzard to any places.
struct SnowTimes {
    float turns, over;  // seconds until the symbols are there, and until all has ended
};
// `kind` is one of MirrorWindows' states.
SnowTimes snowTimes(int kind);
// Only a blizzard reaches beyond the reels' window; both nodes have the panel's places.
void letItSnow(engine::Node& panel, engine::Node& window, int kind, const std::vector<engine::Vec2>& places,
               float ball = 1);
void puff(engine::Node& window, engine::Vec2 place);  // a symbol comes
