#pragma once

#include <optional>
#include <string_view>
#include <utility>

namespace engine {

// Width and height of a PNG, JPEG or WebP as its first bytes tell them; nothing for anything else, nor for a
// picture whose parts claim to be longer than it is.
std::optional<std::pair<int, int>> measuresOf(std::string_view picture);

}  // namespace engine
