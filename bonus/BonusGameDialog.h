#pragma once

#include <string>

#include "common/UIWindow.h"

// Shows what a bonus game has won. Its button is the way back to the slot room.
class BonusGameDialog : public Common::UIWindow {
  public:
    BonusGameDialog(std::string name, std::string layout, int total, double bet);
    bool initUI() override;

  private:
    std::string layout_;
    int total_;
    double bet_;
};
