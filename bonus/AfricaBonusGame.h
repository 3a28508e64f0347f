#pragma once

#include "bonus/HuntBonusGame.h"

// On the savanna. The room's jackpots hang above the top bar and can be pulled into view.
class AfricaBonusGame : public HuntBonusGame {
  public:
    AfricaBonusGame();
    bool initUI() override;

  protected:
    float showBoard(const BonusAnswer& answer) override;
    engine::BitmapText& rate(int type) const override;
    engine::Node& mark(int type, int number) const override;
    void doubled(const BonusAnswer& answer) override;
};
