#pragma once

#include <span>

#include "Drawings.h"

namespace sample {

// What the bonus games hide things in, and what is hidden there.
std::span<const Drawing> bonusDrawings();

}  // namespace sample
