#pragma once

#include "bonus/BonusGameScene.h"

// One of three chests holds shells for a cannon. Each shell sinks a ship, which had points or more shells
// aboard.
class PirateBonusGame : public BonusGameScene {
  public:
    PirateBonusGame();

  protected:
    float showBoard(const BonusAnswer& answer) override;
    void picked() override;
    void reveal(const BonusAnswer& answer) override;
    void showEnd(const BonusAnswer& answer) override;

  private:
    void showChests();
    void showFleet(const BonusAnswer& answer);
    void openChest(int chest, const BonusThing& thing);
    void revealChests(const BonusAnswer& answer);
    void fire();
    void shoot(const BonusAnswer& answer);
    void hit(const BonusAnswer& answer);
    template <class T = engine::Node>
    T& ship(const std::string& number, const char* what) const {
        return part<T>("ship_" + number + what);
    }

    int left_ = 0;  // shells
};
