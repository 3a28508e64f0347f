#pragma once

#include <functional>
#include <vector>

#include "engine/Node.h"

// Five gargoyles drop onto the reels. The player touches one, and it reveals by what his win is multiplied;
// the others show what else there was, and all fly away.
struct GargoylePick {
    std::vector<int> factors;
    size_t won = 0;  // among them; the server has chosen it
};
// `picked` runs at the touch.
void dropGargoyles(engine::Node& panel, const GargoylePick& pick, std::function<void()> picked);
