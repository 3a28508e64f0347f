#pragma once

#include "engine/Widgets.h"

// When a share has succeeded (message 412), the button that asked for it thanks for some seconds. All are
// packed pictures; without `pressed` the button looks the same while it is pressed.
void thankForSharing(engine::Button& button, const char* thanks, const char* face, const char* pressed = "");
