#pragma once

#include <filesystem>
#include <functional>

#include "Paint.h"
#include "sample/Themes.h"

// The moving half of the sample art.
namespace sample {

// A machine's window, of that many pixels.
using DrawRoomPanel = std::function<Picture(const Theme& theme, int width, int height)>;

// Writes every skeleton and its atlas into `out`/autospine.
void makeSkeletons(const std::filesystem::path& out, const DrawRoomPanel& drawPanel);

// Writes every particle file and the pictures they use into `out`/particlesystem.
void makeParticles(const std::filesystem::path& out);

}  // namespace sample
