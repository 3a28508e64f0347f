#pragma once

#include <functional>

#include "engine/Node.h"
#include "engine/Particles.h"
#include "engine/Widgets.h"

// A bar beside the reels that fills from things that fly into it.
class GatherBar : public engine::Node {
  public:
    struct Look {
        const char* back;  // pictures
        const char* bar;
        engine::Vec2 barPlace;  // a share of the back
        float barAnchor = 0;    // which point of it is there: 0 its left end, 0.5 its middle
        const char* icon;       // what the things fly to
        engine::Vec2 iconPlace;
        engine::Vec2 iconShift = {};
        const char* thing;
        float bend = 1;          // how far aside a thing flies
        const char* spray = "";  // particles at the end of the bar
    };
    GatherBar(const Look& look, int full) : look_(look), full_(full) {}
    bool init() override;

    engine::ImageView& icon() { return *icon_; }
    int count() const { return count_; }
    void show(int count);

    // A thing flies in and is counted; then `arrived` runs. `from` is a place on the bar's parent.
    void flyIn(engine::Vec2 from, float seconds, std::function<void()> arrived = {});

  private:
    void arrive();
    const Look& look_;
    int full_;
    int count_ = 0;
    engine::LoadingBar* bar_ = nullptr;
    engine::ImageView* icon_ = nullptr;
    engine::ParticleSystem* spray_ = nullptr;
};
