#pragma once

#include "common/UIWindow.h"

// The savanna's prizes, Minor, Major and Super, for its machine and its bonus game. They hang above the
// screen; an arrow pulls them into view and pushes them back. Its origin is the middle of the upper edge.
class BigBonusBar : public Common::UIWindow {
  public:
    explicit BigBonusBar(engine::Vec2 button) : UIWindow("BigBonusBar"), button_(button) {}
    void showPrizes(double bet);  // what they are worth with it

    bool initUI() override;
    bool bindUICallback() override;

  private:
    void slide();
    engine::Vec2 button_;
    bool isDown_ = false;
};
