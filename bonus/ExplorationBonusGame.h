#pragma once

#include "bonus/BonusGameScene.h"

// Three levels of boxes, one pick each. A bad find ends the game.
class ExplorationBonusGame : public BonusGameScene {
  public:
    ExplorationBonusGame();

  protected:
    float showBoard(const BonusAnswer& answer) override;
    void reveal(const BonusAnswer& answer) override;

  private:
    void unlock(int level);
    void open(int level, int box, const BonusThing& thing, bool isPicked);
};
