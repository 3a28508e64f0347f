#pragma once

#include <functional>

#include "engine/Label.h"
#include "engine/Layer.h"
#include "engine/Particles.h"
#include "net/SpinRecords.h"

namespace skeleton {
class SkeletonAnimation;
}

// The show of a big, mega or super win, over the darkened room: it climbs stage by stage to what was won
// while the number counts up, and closes with the win's own figure. `over` runs when it has gone.
class WinShow : public engine::ColorLayer {
  public:
    WinShow(int winType, double win, std::function<void()> over);
    static bool isDue(const ST_SpinResultInfo_V2& result);
    bool init() override;

  private:
    void bringNumber(float scale);
    void addFountains();
    void throwCoins(int coins, int soundEvery);
    void climb(skeleton::SkeletonAnimation& figure);
    void close();
    void fillWithCoins(skeleton::SkeletonAnimation& figure);
    void leave();
    engine::Vec2 at(float x, float y) const;  // shares of the screen

    int winType_;
    double win_;
    std::function<void()> over_;
    engine::Label* number_ = nullptr;
    engine::Ptr<engine::ParticleSystem> fountains_[2];
};
