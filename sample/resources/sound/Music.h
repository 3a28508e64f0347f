#pragma once

#include <vector>

#include "Synth.h"

namespace sample {

// A quiet loop of eight bars in the game's one key, C major. The same seed gives the same tune.
struct Tune {
    unsigned seed;
    int beatsPerMinute;
    Voice lead;
    bool lively;  // with bass on every beat and a shaker: for free spins and bonus games
};

std::vector<float> compose(const Tune& tune);

}  // namespace sample
