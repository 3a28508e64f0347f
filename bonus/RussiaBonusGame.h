#pragma once

#include "bonus/BonusGameScene.h"

// Five boxes with the lower halves of nesting dolls. A good one joins the head and becomes one of five dolls;
// a broken one ends the game.
class RussiaBonusGame : public BonusGameScene {
  public:
    RussiaBonusGame();

  protected:
    float showBoard(const BonusAnswer& answer) override;
    void reveal(const BonusAnswer& answer) override;

  private:
    void joinDoll(const BonusAnswer& answer);
    void openOthers(const BonusAnswer& answer);
};
