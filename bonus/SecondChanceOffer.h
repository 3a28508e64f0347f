#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/Label.h"
#include "engine/Layer.h"

// Offers another guess after a lost one, for ten seconds. It doesn't close itself: whoever made it removes
// it.
class SecondChanceOffer : public engine::ColorLayer {
  public:
    // The price of a chance; nothing when the player has one and may use it.
    SecondChanceOffer(std::optional<std::string> price, std::function<void()> taken,
                      std::function<void()> declined);
    bool init() override;
    void update(float elapsed) override;

  private:
    std::optional<std::string> price_;
    std::function<void()> taken_;
    std::function<void()> declined_;
    engine::Label* seconds_ = nullptr;
    float left_ = 10;
    float sinceTick_ = 0;
};
