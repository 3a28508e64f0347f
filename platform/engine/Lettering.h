#pragma once

#include <string>
#include <string_view>

#include "engine/Label.h"
#include "engine/Texture2D.h"

namespace engine {

// The characters of a text in UTF-8.
std::u32string codePoints(std::string_view text);

// How a text is written. All lengths are in pixels.
struct Lettering {
    std::string font;  // a name or a file
    float size = 0;
    Align align = Align::Center;
    float width = 0;   // wraps there; 0 keeps the lines as they are
    float height = 0;  // what wraps further down ends in "…", but for the first line; 0 for no end
};

// Text in any script as a picture, white. Letters that the font lacks come from the system's other fonts.
Image drawText(const std::string& text, const Lettering& lettering);

}  // namespace engine
