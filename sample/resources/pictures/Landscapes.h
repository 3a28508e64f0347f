#pragma once

#include <string>

#include "Paint.h"

// The landscapes of Sceneries.h, drawn for the whole screen.
namespace sample {

constexpr int kScreenWidth = 960, kScreenHeight = 540;  // pixels

void drawLandscape(cairo_t* cairo, const std::string& name);
// By night also with its lanterns, fireflies and camp fires.
void drawLitLandscape(cairo_t* cairo, const std::string& name);

// What lies behind a scene that isn't a room, such as "login", "lobby" and "table".
Picture sceneBackground(const std::string& name);

}  // namespace sample
