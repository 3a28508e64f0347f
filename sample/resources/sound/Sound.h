#pragma once

#include <filesystem>

namespace sample {

// Writes every effect, and every piece of music in `tunes`, into `out`/sound.
void makeSounds(const std::filesystem::path& tunes, const std::filesystem::path& out);

}  // namespace sample
