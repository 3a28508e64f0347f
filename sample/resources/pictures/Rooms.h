#pragma once

#include "Paint.h"
#include "Posts.h"
#include "sample/Themes.h"

// What the rooms have of their own: boards, tiles in the lobby and pay tables.
namespace sample {

// Hangs from the screen's upper edge, except where Place::centred says otherwise; the cells' places are told
// in Rooms.cpp.
Picture roomBoard(const Theme& theme);
// One of its windows. The large ones stand between posts as the reels do, and get that much wider.
Picture roomPanel(const Theme& theme, int width, int height);
Post postOf(const Theme& theme);
constexpr int kBoardShadow = 24;       // pixels at both sides of it, also for the light of its posts
Picture roomTile(const Theme& theme);  // 400 × 560 points; Tiles.cpp
Picture comingSoonTile();
constexpr int kPayTablePages = 3;                    // amounts, rules, lines
Picture payTablePage(const Theme& theme, int page);  // PayTablePages.cpp

}  // namespace sample
