#pragma once

#include "Figure.h"

// The handful of motions that all sample skeletons are made of. Each begins at `start` and leaves the bone as
// it was, except those that bring something in or take it away. Times are seconds.
namespace sample::motion {

void pulse(Animation& animation, const std::string& bone, double start, double seconds, double size);
void hop(Animation& animation, const std::string& bone, double start, double seconds, double height);
void swing(Animation& animation, const std::string& bone, double start, double seconds, double degrees);
// Round an upright axis, without the picture's back.
void flip(Animation& animation, const std::string& bone, double start, double seconds, int times);
void shake(Animation& animation, const std::string& bone, double start, double seconds, double width);
// Turns at one speed from `start` to `end`.
void spin(Animation& animation, const std::string& bone, double start, double end, double degrees);

// Comes up in the last second before `end`, swings back and strikes down to the left.
void strike(Animation& animation, const std::string& bone, double end);

// From nothing to its size and a little beyond.
void appear(Animation& animation, const std::string& bone, double start, double seconds = 0.4);
void vanish(Animation& animation, const std::string& bone, double start, double seconds = 0.3);

// A light that comes up and goes down again.
void flash(Animation& animation, const std::string& slot, double start, double seconds, double opacity = 1);
// From the bone's place outwards, growing and fading.
void fly(Animation& animation, const std::string& bone, const std::string& slot, double start, double seconds,
         Place way);
// Up, over and down, as coins do that spring from a fountain.
void toss(Animation& animation, const std::string& bone, const std::string& slot, double start,
          double seconds, Place top);

}  // namespace sample::motion
