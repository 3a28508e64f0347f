#pragma once

#include "bonus/BonusGameScene.h"

// One of three hats hides coins; each coin is a pull at a small slot machine.
class ClassicalBonusGame : public BonusGameScene {
  public:
    ClassicalBonusGame();

  protected:
    float showBoard(const BonusAnswer& answer) override;
    void picked() override;
    void reveal(const BonusAnswer& answer) override;

  private:
    void showMachine(const BonusAnswer& answer);
    void showSymbols(const BonusAnswer& answer);
    engine::Sprite* shine(const char* pictures, int first, int last, const char* around);
    void turnReels();
    void lift(int hat, const BonusThing& thing);
    void stopReels(const BonusAnswer& answer);
    std::vector<BonusThing> payTable_;  // the opening answer's
};
