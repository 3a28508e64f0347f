#pragma once

#include <functional>

#include "common/UIWindow.h"

// Shows what a bonus game has won. Its button is the way back to the slot room.
class BonusGameDialog : public Common::UIWindow {
  public:
    BonusGameDialog(std::string name, std::string layout, int total, double bet, std::function<void()> close);
    bool initUI() override;

  private:
    void leave();
    std::string layout_;
    int total_;
    double bet_;
    std::function<void()> close_;
};
