#pragma once

#include <string>

#include "engine/Node.h"

// A figure runs in below the reels, the shorter way round, and jumps the last stretch to the reel at `x`, to
// leave a symbol there: the room's "cutscenes".
void runToReel(engine::Node& panel, const std::string& room, float x, float jump);
