#pragma once

#include <filesystem>

namespace sample {

// Writes the layout files that the files under layouts/ describe. README.md explains the notation.
void makeLayouts(const std::filesystem::path& folder, const std::filesystem::path& out);

}  // namespace sample
