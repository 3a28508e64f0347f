#pragma once

#include "engine/Drawing.h"
#include "engine/Node.h"
#include "presentation/Pictures.h"
#include "skeleton/SkeletonAnimation.h"

// Below the vampire's reels: by day the blood that brings the night, at night the spins that are left of it,
// beside a banner that counts them.
class NightBar : public engine::Node {
  public:
    bool init() override;
    void fill(float share);
    void burst();  // blood comes in

    void showNight(int spins);
    void count(int spins) { counter_->setNumber(spins); }
    void endNight();

  private:
    engine::DrawNode* stencil_ = nullptr;
    engine::Sprite* light_ = nullptr;
    skeleton::SkeletonAnimation* banner_ = nullptr;
    KivLabel* counter_ = nullptr;
};
