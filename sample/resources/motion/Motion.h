#pragma once

#include <filesystem>

// The moving half of the sample art.
namespace sample {

// Writes every skeleton and its atlas into `out`/autospine.
void makeSkeletons(const std::filesystem::path& out);

// Writes every particle file and the pictures they use into `out`/particlesystem.
void makeParticles(const std::filesystem::path& out);

}  // namespace sample
