#pragma once

#include "engine/Widgets.h"

// Two windows beside the polar machine's reels that show by which way wild symbols come now. The numbers are
// the server's.
class MirrorWindows : public engine::Node {
  public:
    enum State { None = -1, Plain, Penguin, Snowball, Blizzard };

    bool init() override;
    // The picture changes in a flurry; `later` lets it wait for a moment.
    void switchMirrorState(int state, bool later);

  private:
    void mirrorSwitchTo(engine::ImageView& mirror, const char* picture, float wait);

    engine::ImageView* mirrors_[2] = {};
    int state_ = None;
};
