#pragma once

#include "bonus/BonusGameScene.h"

// A turntable: it is turned once, its pins flick the pointer, and the sector at the pointer is won.
class HiphopBonusGame : public BonusGameScene {
  public:
    HiphopBonusGame();
    void update(float elapsed) override;

  protected:
    float showBoard(const BonusAnswer& answer) override;
    void picked() override;
    void reveal(const BonusAnswer& answer) override;
    void showEnd(const BonusAnswer& answer) override;

  private:
    int lastPin_ = 0;
};
