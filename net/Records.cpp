#include <algorithm>

#include "common/DataPool.h"
#include "net/RoomRecords.h"

int currentRoom() { return Common::readOr(kCurrentRoom, 0); }

const ST_RoomInfo* findRoom(const std::vector<ST_RoomInfo>& rooms, int roomId) {
    const auto found = std::find_if(rooms.begin(), rooms.end(),
                                    [roomId](const ST_RoomInfo& room) { return room.room_id == roomId; });
    return found == rooms.end() ? nullptr : &*found;
}

const ST_RoomInfo* findRoom(int roomId) {
    const auto* rooms = Common::peek<std::vector<ST_RoomInfo>>("NetPool/RoomInfoList", "findRoom");
    return rooms ? findRoom(*rooms, roomId) : nullptr;
}
