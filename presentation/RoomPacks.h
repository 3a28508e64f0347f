#pragma once

#include <memory>
#include <string>

#include "common/AssetsDLMgr.h"
#include "net/RoomRecords.h"

// What a room is drawn with: whether it is here, and where.

// The frame that shows the room.
std::string roomIcon(const ST_RoomInfo& room);

// A room's own pictures are shipped with the game or fetched as a pack, which must be of the server's
// version.
bool isRoomInstalled(const ST_RoomInfo& room);
std::shared_ptr<Common::ST_RoomAssetsInfo> roomPack(const ST_RoomInfo& room);
// Lets the next scene find them.
void useRoomPack(const ST_RoomInfo& room);
