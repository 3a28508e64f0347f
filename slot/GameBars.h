#pragma once

#include <string>

// What the parts of the slot room share.

inline constexpr const char* kSpinResult = "NetPool/SpinResultInfo";
inline constexpr double kNextSpinDelay = 0.25;

// Widgets of the room's bars by name; one that a room lacks is left out.
void setText(const char* name, const std::string& text);
void enable(const char* name, bool enabled);
