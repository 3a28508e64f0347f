#pragma once

#include <random>
#include <string>
#include <vector>

#include "practice_server/Features.h"

namespace practice {

// The polar machine's wild symbols come as a penguin's whole reel, a snowball's square of four or a
// blizzard's scattered cells. In free spins they fly onto the board, by the kind that the player chose, from
// 1; in others, `kind` 0, a whirl of snow lands now and then and other symbols turn into them.
std::vector<SpecialCell> dealSnow(const sample::Theme& theme, const std::vector<sample::Symbol>& symbols,
                                  std::vector<std::vector<int>>& reels, int kind, bool wished,
                                  std::mt19937& random);
// Then it stands on no strip.
bool isWhirl(const sample::Theme& theme, const std::string& symbol);

}  // namespace practice
