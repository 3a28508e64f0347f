#pragma once

#include <cstdint>

#include "bonus/BonusOverRoom.h"
#include "engine/Widgets.h"

// The dog machine's bonus game: two rings turn, one of coins and one of factors. The player gets their
// product.
class DoubleTurntableDialog : public BonusOverRoom {
  public:
    using BonusOverRoom::BonusOverRoom;
    void update(float elapsed) override;

  private:
    bool creatBg() override;
    void answered() override;
    void settlement() override;
    void onSpinButton();
    void settlementGet();
    int64_t prize() const;

    engine::Ptr<engine::Node> wheel_;
    engine::Node* coins_ = nullptr;  // the rings
    engine::Node* factors_ = nullptr;
    engine::Widget* spin_ = nullptr;
    float lastTick_ = 0;  // degrees of the coins' ring
};
