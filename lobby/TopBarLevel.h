#pragma once

#include "common/MessageCenter.h"
#include "engine/Node.h"
#include "engine/Sprite.h"

// The top bar's level: the way to the next one with a glint at its end, the numbers behind it in a bubble,
// and a badge while experience counts double. It moves the widgets that the top bar has built.
class TopBarLevel : public engine::Node, public Common::MessageClient {
  public:
    bool init() override;
    void toggleDetail();
    bool isDetailShown() const { return isDetailShown_; }

  private:
    void addShine();
    void refresh();
    void showMultiplier();
    engine::Sprite* shine_ = nullptr;
    bool isDetailShown_ = false;
};
