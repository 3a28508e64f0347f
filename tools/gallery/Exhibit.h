#pragma once

#include <span>

#include "engine/Node.h"
#include "engine/Sprite.h"

// One thing to look at: the caption says what a person must see.
struct Exhibit {
    const char* caption;
    void (*build)(engine::Node& cell);
};

constexpr engine::Size kCell{300, 180};

std::span<const Exhibit> nodeExhibits();
std::span<const Exhibit> widgetExhibits();
std::span<const Exhibit> actionExhibits();
std::span<const Exhibit> figureExhibits();

constexpr const char* kSheets[] = {"GameScene0.plist", "coins_animation_#0.plist", "AutoCommon0.plist",
                                   "game_lobby_icons_#0.plist"};
constexpr const char* kSpin = "game_btn_spin_up.png";  // 290 by 140 points, with a text to see its ways
constexpr const char* kCoin = "coins_animation_1.png";

// Puts a packed picture into the cell.
engine::Sprite* put(engine::Node& cell, const char* frame, engine::Vec2 place, float scale);
