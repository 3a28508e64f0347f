#pragma once

#include "common/UIWindow.h"
#include "net/SocialRecords.h"

// Another player's big win: a banner that slides in from the right and out again. The server names its
// layout in ST_SlidignNotify.
class SlidingNofityBar : public Common::UIWindow {
  public:
    explicit SlidingNofityBar(std::string name);
    bool initUI() override;  // false without such a layout
    void onEnter() override;

  private:
    void dataFilling(engine::Node& banner);
    ST_SlidignNotify notice_;
    float width_ = 0;
};
