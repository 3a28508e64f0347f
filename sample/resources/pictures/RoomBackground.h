#pragma once

#include <string>

#include "Paint.h"

namespace sample {

// A room's landscape with what stands on it at both sides of the board, half of which is so wide.
Picture roomBackground(const std::string& room, double board);

}  // namespace sample
