#pragma once

#include <functional>

#include "engine/Layer.h"

struct ST_RoomInfo;

// The ways from scene to scene. Each tidies the animations and caches of the scene that is left, loads what
// the next one needs and replaces the running scene; asked again before that has happened it does nothing.
void changeToLobby(bool needLogin);
void changeToRoom(const ST_RoomInfo& room);
// Once the server has started the theme's bonus game; false when the theme has none of its own.
bool changeToBonusGame(const ST_RoomInfo& room);
// The room then skips its welcome.
void returnToRoomFromBonus(const ST_RoomInfo& room);

// What a room's machine loads beside what every room needs, names with blanks between them. app/ hands in who
// knows it.
struct MachineResources {
    const char* sheets = "";
    const char* bonusSheets = "";
    const char* skeletons = "";
};
void setMachineResources(std::function<MachineResources(int room)> find);

struct ST_IsReturnFromBonus {
    static constexpr const char* kPath = "LocalPool/IsReturnFromBonus";
    bool isReturn = false;
};
