#pragma once

#include "engine/Label.h"
#include "engine/Widgets.h"

// Above the polar machine's reels: how far wild coins have filled the bar that leads to the penguins, and
// what they are worth together.
class CoinBar : public engine::Node {
  public:
    bool init() override;
    void show(float share, double money);
    void flash(bool isFull);  // coins came in

  private:
    engine::LoadingBar* process_ = nullptr;
    engine::Label* text_ = nullptr;
};
