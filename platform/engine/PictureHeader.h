#pragma once

#include <optional>
#include <string_view>

namespace engine {

struct Measures {
    int width = 0, height = 0;
    // So many of its pixels, side by side, are one of the game's: a WebP says so in a part "dens".
    int density = 1;
};

// As the first bytes of a PNG, JPEG or WebP tell them; nothing for anything else, nor for a picture whose
// parts claim to be longer than it is.
std::optional<Measures> measuresOf(std::string_view picture);

}  // namespace engine
