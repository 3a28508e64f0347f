#pragma once

#include <functional>

#include "engine/Widgets.h"

// The sword machine's bar at the lower edge of the reels: what its jackpots are worth, and below them a slot
// for every gem. Between spins it stands half behind the room's own bar; the player pulls it up and down.
class GemBar : public engine::Node {
  public:
    bool init() override;

    engine::Node* slot(int gem) const { return slots_[static_cast<size_t>(gem - 1)]; }
    engine::BitmapText* text(int jackpot) const { return texts_[jackpot]; }

    void raise();  // for a spin: it stays up until lower()
    void lower();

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
