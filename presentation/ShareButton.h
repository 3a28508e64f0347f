#pragma once

#include "engine/Widgets.h"

// When a share has succeeded (message 412), the button that asked for it thanks for some seconds. Both faces
// are packed pictures.
void thankForSharing(engine::Button& button, const char* thanks, const char* face);
