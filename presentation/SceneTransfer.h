#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/Layer.h"

struct ST_RoomInfo;

// One change of scene as the game's windows ask for it.
struct SceneHandOver {
    std::vector<std::string> sheets;     // to load beside the scene's own
    std::function<void()> preload = {};  // skeletons
    std::string nextScene = "LobyScene";
    bool needLogin = false;
};

// The sheets that the lobby needs.
const std::vector<std::string>& lobbySheets();

// Tidies the animations and caches of the scene that is left, and makes the transfer scene.
engine::Scene* makeTransfer(const SceneHandOver& handOver);
// The same, and replaces the running scene. Asked again before the change has happened it does nothing.
void changeScene(const SceneHandOver& handOver);
void changeToLobby(bool needLogin);

// What a room's machine loads beside what every room needs, names with blanks between them. app/ hands in who
// knows it.
struct MachineResources {
    const char* sheets = "";
    const char* bonusSheets = "";
    const char* skeletons = "";
};
void setMachineResources(std::function<MachineResources(int room)> find);

// Into the slot room.
void changeToRoom(const ST_RoomInfo& room);
// Into the theme's bonus game, once the server has started it; false when the theme has none of its own.
bool changeToBonusGame(const ST_RoomInfo& room);
// Back into the room from a bonus game: the room then skips its welcome.
void returnToRoomFromBonus(const ST_RoomInfo& room);

struct ST_IsReturnFromBonus {
    bool isReturn = false;
};
