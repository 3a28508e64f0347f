/*
 * Finds rooms in the stored list by id, and a room's symbols by number.
 */
#include <algorithm>

#include "common/DataPool.h"
#include "net/RoomRecords.h"

const ST_CardInfo* findSymbol(const ST_RoomInfo& room, int symbol) {
    const auto found = room.cards.find(symbol);
    return found == room.cards.end() ? nullptr : &found->second;
}

int currentRoom() { return Common::readOr(kCurrentRoom, 0); }

const ST_RoomInfo* findRoom(int roomId) { return editRoom(roomId); }

ST_RoomInfo* editRoom(int roomId) {
    auto* rooms = Common::edit<std::vector<ST_RoomInfo>>(kRooms, "findRoom");
    if (!rooms) return nullptr;
    const auto found = std::ranges::find(*rooms, roomId, &ST_RoomInfo::room_id);
    // Points into the stored vector, so it must not be kept: adding or removing rooms can leave it
    // dangling.
    return found == rooms->end() ? nullptr : &*found;
}
