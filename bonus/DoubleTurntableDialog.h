#pragma once

#include <cstdint>

#include "bonus/BonusAnswer.h"
#include "common/UIWindow.h"
#include "engine/Widgets.h"

// The dog machine's bonus game, which lies over the room: two rings turn, one of coins and one of factors.
// The player gets their product.
class DoubleTurntableDialog : public Common::UIWindow {
  public:
    using UIWindow::UIWindow;
    bool initUI() override;
    bool initMsg() override;
    void update(float elapsed) override;

  private:
    bool creatBg();
    void onSpinButton();
    void turn();
    void settlement();
    void settlementGet();
    int64_t prize() const;

    BonusAnswer answer_;
    engine::Ptr<engine::Node> wheel_;
    engine::Node* coins_ = nullptr;  // the rings
    engine::Node* factors_ = nullptr;
    engine::Widget* spin_ = nullptr;
    float lastTick_ = 0;  // degrees of the coins' ring
};
