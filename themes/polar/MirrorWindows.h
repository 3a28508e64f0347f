#pragma once

#include "engine/Widgets.h"

// Two windows beside the polar machine's reels that show by which way wild symbols come now. The numbers are
// the server's.
class MirrorWindows : public engine::Node {
  public:
    enum State { None = -1, Plain, Penguin, Snowball, Blizzard };

    bool init() override;
    // The picture changes in a flurry; with a prelude it is there at once, and the flurry follows.
    void switchMirrorState(int state, bool prelude);

  private:
    void mirrorSwitchTo(engine::ImageView& mirror, const char* picture, bool prelude);

    engine::ImageView* mirrors_[2] = {};
    int state_ = None;
};
