#pragma once

#include <string>

#include "Paint.h"

// The pictures that skeletons are put together from. Sizes are pixels, half the points on the stage.
namespace sample {

namespace props {

Picture figure(const std::string& emoji, int size);
// Gold letters with a dark outline, one or more lines.
Picture lettering(const std::string& text, int height, Ink outline);
// The same letters on a bow that is so much higher in the middle.
Picture bent(const Picture& letters, int rise);
Picture panel(int width, int height, Ink color);
// A theatre's sign, with bulbs around it.
Picture marquee(int width, int height, Ink color);
// A darker, sunken field for a number, with its caption above.
Picture field(const std::string& caption, int width, int height);
Picture rays(int size);
Picture glow(int size, Ink color = {1, 0.8, 0.35});
Picture sparkle(int size);
Picture coin(int size);
Picture ring(int width, int height, Ink color);
// From top to bottom, for skies that are stretched over the stage.
Picture gradient(Ink top, Ink bottom, double opacity);

// Puts a picture with its centre at (x, y) on another, made smaller if it is wider than `widest`.
void place(const Picture& under, const Picture& picture, double x, double y, double widest = 1e9);

}  // namespace props

}  // namespace sample
