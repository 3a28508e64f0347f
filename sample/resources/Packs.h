#pragma once

#include <filesystem>

namespace sample {

// Writes packs/: what the practice server gives out for download, each a zip with one folder.
void makePacks(const std::filesystem::path& out);

}  // namespace sample
