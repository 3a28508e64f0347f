#pragma once

#include "Paint.h"
#include "sample/Themes.h"

// Where the game is played: landscapes, boards, room tiles and pay tables.
namespace sample {

Picture roomBackground(const Theme& theme);  // the whole screen, 1920 × 1080 points
// Hangs from the screen's upper edge, except where Place::centred says otherwise; the cells' places are told
// in Rooms.cpp.
Picture roomBoard(const Theme& theme);
Picture roomTile(const Theme& theme);  // 400 × 560 points
constexpr int kPayTablePages = 3;      // amounts, rules, lines
Picture payTablePage(const Theme& theme, int page);

// This room's own pictures lie in a folder, which is also given out as a pack.
constexpr std::string_view kPackedRoom = "jewelry";

// A landscape of its own: "login", "lobby", "christmas", "table".
Picture sceneBackground(const std::string& name);

}  // namespace sample
