#pragma once

#include "bonus/BonusGameScene.h"

// Five doors of a tomb: behind one lies a treasure, behind the treasure the next five. An empty chamber ends
// the game.
class EgyptBonusGame : public BonusGameScene {
  public:
    EgyptBonusGame();

  protected:
    float showBoard(const BonusAnswer& answer) override;
    void picked() override;
    void reveal(const BonusAnswer& answer) override;
    void showEnd(const BonusAnswer& answer) override;

  private:
    void offerDoors();
    void openTreasure(const BonusAnswer& answer);
    void openDoor(int door);
    int total_ = 0;  // that the board shows, or will when the lights have landed
};
