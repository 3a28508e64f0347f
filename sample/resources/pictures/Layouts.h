#pragma once

#include <filesystem>

namespace sample {

// Writes the layout files that layouts.txt describes. README.md explains the notation.
void makeLayouts(const std::filesystem::path& source, const std::filesystem::path& out);

}  // namespace sample
