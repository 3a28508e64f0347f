#pragma once

#include <filesystem>

namespace sample {

// Draws everything that the files under sheets/ name, and every room's own pictures. README.md explains
// them.
void makePictures(const std::filesystem::path& folder, const std::filesystem::path& out);

}  // namespace sample
