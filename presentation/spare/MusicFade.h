#pragma once

#include <algorithm>

#include "presentation/Sound.h"

// Lets the music fade away and come back, a step with each call. The player's own volume stays as he set it.
class MusicFade {
  public:
    // False when there is nothing left to do.
    bool musicDown() { return step(-1); }
    bool musicUp() { return step(1); }

  private:
    bool step(int direction) {
        level_ = std::clamp(level_ + direction, 0, kSteps);
        SoundMgr::getInstance().setMusicVol(SoundMgr::getInstance().volume() * static_cast<float>(level_) /
                                            kSteps);
        return level_ > 0 && level_ < kSteps;
    }
    static constexpr int kSteps = 10;
    int level_ = kSteps;
};
