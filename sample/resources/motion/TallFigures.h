#pragma once

#include <string>

#include "Props.h"

namespace sample {

// A figure for a symbol that covers several rows: one from head to foot where it can grow, else as many as
// rows, one on the other. The window's edge may cut it anywhere.
Picture tallFigure(const std::string& face, int width, int height, int rows);

}  // namespace sample
