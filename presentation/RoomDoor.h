#pragma once

#include <functional>

// The way into a room, for the lobby's tiles and for whoever else opens one.

// Tells the server where the player goes, 0 being the lobby, and asks how he left the room; all behind a
// modal wait. When the server refuses or is silent he is where he was, and `stayed` runs.
void enterRoom(int room, std::function<void()> entered, std::function<void()> stayed = {});

// The same into a slot room, with the change of scene.
void goToRoom(int room);
