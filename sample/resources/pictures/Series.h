#pragma once

#include <string>

#include "Paint.h"

namespace sample {

// One moment of an effect; `time` runs from 0 to 1, and 1 looks as 0 in those that loop. Sizes in points.
//   frame   lights run around a cell (loops)           column  a reel glows, light climbs it (loops)
//   halo    lights run around a wheel (loops)          reel    symbols in full turn (loops)
//   lever   is pulled and springs back (once)
//   glint   light sweeps over a button (once)          burst   a flash with sparks (once)
//   strike  the same at a high picture's foot (once)   nest    a frame at a high picture's foot (loops)
//   beams   curtains of light beside the reels (loops) smoke   puffs rise (once)
//   flare   a burst that is over after a third (once)  coins   leap out and fall (once)
//   coin    a coin turns (loops)                       wave    a surface of liquid (loops)
//   spark   a light on a bar's edge (loops)            party   a party popper's paper (once)
//   climb   an arrow that moves up (once)              ball    an iron ball falls with a tail of fire (loops)
//   fall    an arrow that moves down (once)            twinkle bursts follow each other (loops)
//   glance  a glint that is over after half (once)
Picture seriesMoment(const std::string& effect, Ink color, double width, double height, double time);

}  // namespace sample
