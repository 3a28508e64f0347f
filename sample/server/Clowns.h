#pragma once

#include "practice_server/Machine.h"

namespace practice {

// Three, five or eleven clowns of the magic machine turn into wild symbols. The game knows that by itself; it
// is only told which of them multiply their lines. `comes`: bring so many together.
bool isClown(const sample::Theme& theme, const sample::Symbol& symbol);
std::vector<SpecialCell> turnClowns(const sample::Theme& theme, const std::vector<sample::Symbol>& symbols,
                                    std::vector<std::vector<int>>& reels, bool comes, std::mt19937& random);
void multiplyByClowns(Outcome& outcome, int rows);

}  // namespace practice
