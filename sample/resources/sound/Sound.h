#pragma once

#include <filesystem>

namespace sample {

// Writes every effect and every piece of music into `out`/sound.
void makeSounds(const std::filesystem::path& out);

}  // namespace sample
