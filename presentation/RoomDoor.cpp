/*
 * Enters a room through two server requests in turn, first the entry and then the player's state
 * there. Both are given the path kCurrentRoom, so the wanted room is stored before the first is
 * sent.
 */
#include "presentation/RoomDoor.h"

#include "common/DataPool.h"
#include "net/RoomRecords.h"
#include "presentation/LoadingLayer.h"
#include "presentation/SceneTransfer.h"

using namespace Common;

void enterRoom(int room, std::function<void()> entered, std::function<void()> stayed) {
    // The old room is read here, before the store below overwrites it; read later, a refusal would
    // restore the wrong one.
    const auto stay = [before = currentRoom(), stayed = std::move(stayed)] {
        store(kCurrentRoom, before);
        if (stayed) stayed();
    };
    const auto askState = [entered, stay] {
        waitFor(LOCAL_GET_USER_ROOM_INFO_WITH_ID, entered, stay, stay, {.path = kCurrentRoom});
    };
    store(kCurrentRoom, room);
    // The lobby needs no state request, so room 0 goes straight to `entered`.
    waitFor(LOCAL_ENTER_ROOM, room == 0 ? entered : askState, stay, stay, {.path = kCurrentRoom});
}

void goToRoom(int id) {
    enterRoom(id, [id] {
        if (const ST_RoomInfo* room = findRoom(id)) changeToRoom(*room);
    });
}
