#pragma once

#include "bonus/BonusGameScene.h"

// A big box holds a crown and says how many small ones may be opened; every small one adds a jewel.
class JewelryBonusGame : public BonusGameScene {
  public:
    JewelryBonusGame();

  protected:
    float showBoard(const BonusAnswer& answer) override;
    void reveal(const BonusAnswer& answer) override;
    void showEnd(const BonusAnswer& answer) override;

  private:
    void showCrown(const BonusAnswer& answer);
    void openBigBox(int box, const BonusThing& thing, bool isPicked);
    void openSmallBox(int box, const BonusThing& thing, float delay);
    void setJewel(const BonusAnswer& answer);
};
