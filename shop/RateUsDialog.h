#pragma once

#include "common/UIWindow.h"

// Asks for a rating in the store and promises a reward for it.
class RateUsDialog : public Common::UIWindow {
  public:
    explicit RateUsDialog(std::string name) : UIWindow(std::move(name)) {}
    bool initUI() override;

  private:
    void rate();
};
