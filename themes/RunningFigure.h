#pragma once

#include <string>

#include "engine/Node.h"

// A figure runs in from the side and jumps onto a reel, to leave a symbol there: the room's "cutscenes".
struct RunningFigure {
    std::string room;
    engine::Vec2 goal;  // on the panel
    bool fromRight = true;
    float jump = 0;  // how far it jumps in the end
};
void runToReel(engine::Node& panel, const RunningFigure& figure);
