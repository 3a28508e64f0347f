#pragma once

#include "engine/Node.h"
#include "net/RoomRecords.h"

// For two seconds a tip over the reels says how much wild symbols may bring at the present stake. A touch
// sends it away.
void showWildRange(engine::Node& panel, const ST_RoomInfo& room);
void hideWildRange(engine::Node& panel);  // a spin begins
