#pragma once

#include <filesystem>

namespace sample {

// Draws everything that pictures.txt names, and every room's own pictures. README.md explains the file.
void makePictures(const std::filesystem::path& manifest, const std::filesystem::path& out);

}  // namespace sample
