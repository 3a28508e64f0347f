#pragma once

#include <string>

#include "Paint.h"

// What lies behind the reels and the windows: a landscape for each room, by its name, and others such as
// "login", "lobby" and "table". A new one is a line in Landscapes.cpp.
namespace sample {

constexpr int kScreenWidth = 960, kScreenHeight = 540;  // pixels

// `board` is half the width of what hangs before it.
Picture sceneBackground(const std::string& name, double board = 0);

// The same without the things that stand at its sides.
void drawLandscape(cairo_t* cairo, const std::string& name);

}  // namespace sample
