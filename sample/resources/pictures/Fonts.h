#pragma once

#include <filesystem>

namespace sample {

// Writes the bitmap fonts, two at a time or more, and copies the system's faces under the game's names.
void makeFonts(const std::filesystem::path& out);

}  // namespace sample
