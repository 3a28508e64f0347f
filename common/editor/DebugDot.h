#pragma once

#include <vector>

#include "engine/Sprite.h"
#include "engine/Touch.h"

namespace Common {

// A dot that a finger moves about. A tap opens a board in the middle of the screen, with one more thing in
// its ring each time; a touch beside the board closes it.
class DebugDot : public engine::Node {
  public:
    static DebugDot* create() { return engine::make<DebugDot>(); }
    bool init() override;

  private:
    bool touchBegan(const engine::Touch& touch);
    void openContent();
    void closeContent();
    void layoutItems();

    engine::Node* content_ = nullptr;
    std::vector<engine::Sprite*> items_;
    bool isOpen_ = false;
    bool hasMoved_ = false;
};

}  // namespace Common
