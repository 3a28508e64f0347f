#pragma once

#include <array>

#include "bonus/BonusGameScene.h"
#include "skeleton/SkeletonAnimation.h"

// A fairy's garden: she wakes the flower that is picked. One that wilts ends the game.
class FlowerBonusGame : public BonusGameScene {
  public:
    FlowerBonusGame();

  protected:
    float showBoard(const BonusAnswer& answer) override;
    void picked() override;
    void reveal(const BonusAnswer& answer) override;
    void showEnd(const BonusAnswer& answer) override;

  private:
    void plant();
    void play(int flower, const char* animation, bool loop);

    static constexpr int kFlowers = 8;
    std::array<engine::Ptr<skeleton::SkeletonAnimation>, kFlowers> flowers_;
    engine::Ptr<skeleton::SkeletonAnimation> fairy_;
};
