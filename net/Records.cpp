#include <algorithm>

#include "common/DataPool.h"
#include "net/ActivityRecords.h"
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

const ST_ActivityInfo* findActivity(const std::vector<ST_ActivityInfo>& activities, int id) {
    const auto found =
        std::find_if(activities.begin(), activities.end(),
                     [id](const ST_ActivityInfo& activity) { return activity.activityid == id; });
    return found == activities.end() ? nullptr : &*found;
}

bool isPromotionOn(int id) {
    const auto running = Common::readOr<ST_ActivityInfoList>("NetPool/ActivityInfoList", {});
    return findActivity(running.activities, id) != nullptr;
}
