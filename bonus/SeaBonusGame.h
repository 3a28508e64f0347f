/*
 * Adapts the hunt game to the sea board by its own lookup of rates and marks, doubling and end.
 */
#pragma once

#include "bonus/HuntBonusGame.h"

// On the ground of the sea.
class SeaBonusGame : public HuntBonusGame {
  public:
    SeaBonusGame();

  protected:
    void showEnd(const BonusAnswer& answer) override;
    engine::BitmapText& rate(int type) const override;
    engine::Node& mark(int type, int number) const override;
    void doubled(const BonusAnswer& answer) override;
};
