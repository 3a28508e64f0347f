#pragma once

#include <vector>

#include "common/DataPool.h"
#include "net/ActivityRecords.h"
#include "net/Fields.h"
#include "net/RoomRecords.h"
#include "net/SlotsNetParser.h"

// Readers of the larger records, each used by several answers.

// Stores what `read` fills in, and returns the message that announces it. The record also travels with the
// message: the next one of its kind replaces what is stored, perhaps before any window has read it.
template <class Record, class Read>
Answer stored(int message, const Read& read) {
    const auto record = std::make_shared<Record>();
    read(*record);
    Common::store(*record);
    return {message, record};
}

// A spin's result: of the answer "getSpin", or the last one of a saved room.
void readSpin(const NetObject& object, ST_SpinResultInfo_V2& spin);

// The rooms of "getRoomInfo".
std::vector<ST_RoomInfo> readRooms(const NetObject& answer);
// Changes the rooms that "updateRoomInfo" names; keys that it lacks leave their fields.
void updateRooms(const NetObject& answer, std::vector<ST_RoomInfo>& rooms);
// How the player left his rooms, written into the stored list; their last spins become
// the spin's result.
void readSavedRooms(const NetObject& answer);

ST_ActivityInfo readActivity(const NetObject& object);
// The player's activities, stored; empty, and nothing is stored, when the answer has none.
std::vector<ST_ActivityInfo> readUserActivities(const NetObject& answer);
