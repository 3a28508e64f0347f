#pragma once

#include "bonus/BonusGameScene.h"

// Crates with parts for a car, a fresh row each turn. An empty one ends the game.
class CarBonusGame : public BonusGameScene {
  public:
    CarBonusGame();

  protected:
    float showBoard(const BonusAnswer& answer) override;
    void reveal(const BonusAnswer& answer) override;
    void showEnd(const BonusAnswer& answer) override;

  private:
    void open(int box, const BonusThing& thing, float delay, float seconds);
    void mountPart(const BonusAnswer& answer);
    void openOthers(const BonusAnswer& answer);
};
