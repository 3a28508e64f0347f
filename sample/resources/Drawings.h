#pragma once

#include <string>

#include "Paint.h"

namespace sample {

// Signs that the set of emojis lacks or shows as something else, drawn in its manner: "•galleon". They are
// written wherever an emoji may stand. Null when nothing has that name.
Picture drawnSign(const std::string& name);

}  // namespace sample
