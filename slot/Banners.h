#pragma once

#include "engine/Node.h"
#include "net/RoomRecords.h"

// What slides in from the right edge of the slot room for a few seconds while the play goes on.

// Five equal symbols on a line; a touch tells friends of it.
void showFiveOfKind(engine::Node& scene);
// A room that the player's new level has opened, with the way into it.
void showUnlockedRoom(engine::Node& scene, const ST_RoomInfo& room);
