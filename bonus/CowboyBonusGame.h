#pragma once

#include "bonus/BonusGameScene.h"

// A shooting gallery: a covered tin says how many shots the player has, then he shoots at eleven targets.
class CowboyBonusGame : public BonusGameScene {
  public:
    CowboyBonusGame();

  protected:
    float showBoard(const BonusAnswer& answer) override;
    void picked() override;
    void reveal(const BonusAnswer& answer) override;
    void showEnd(const BonusAnswer& answer) override;

  private:
    void showTargets(const BonusAnswer& answer);
    void uncover(int bullet, const BonusThing& thing);
    void showPrize(int target, const BonusThing& thing);
    int left_ = 0;  // shots
};
