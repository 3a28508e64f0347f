#pragma once

#include <memory>
#include <vector>

#include "Tunes.h"

namespace sample {

// Plays scores with the instruments of a sound font.
class Orchestra {
  public:
    Orchestra();
    ~Orchestra();
    static bool hasInstruments();  // of Debian's font

    std::vector<float> play(const Score& score);  // left and right by turns

  private:
    struct Impl;
    std::unique_ptr<Impl> impl_;
};

}  // namespace sample
