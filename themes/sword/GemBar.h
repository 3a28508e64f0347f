#pragma once

#include <vector>

#include "engine/Widgets.h"

// The sword machine's bar, a drawer at the upper edge of the reels: a slot for every gem, and above them what
// the jackpots are worth. For a spin it goes up until only the slots are seen; else the player pulls it.
class GemBar : public engine::Node {
  public:
    bool init() override;

    engine::Node* slot(int gem) const { return slots_[static_cast<size_t>(gem - 1)]; }
    engine::BitmapText* text(int jackpot) const { return texts_[jackpot]; }

    void raise();  // a spin begins
    void lower();  // its lines have been shown

  private:
    void slide();
    void addJackpot(int jackpot);
    std::vector<engine::Node*> slots_;
    engine::BitmapText* texts_[3] = {};
    engine::Node* board_ = nullptr;
    engine::Button* handle_ = nullptr;
    engine::Node* arrow_ = nullptr;
    bool isLow_ = false;
};
