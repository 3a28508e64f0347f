#pragma once

#include "engine/Widgets.h"

// One row of the side bar's settings: a caption and a button that is on or off. The setting itself knows
// where it is kept.
class SlotSwitchBar : public engine::Node {
  public:
    struct Setting {
        const char* name;
        const char* caption;  // picture
        bool (*isOn)();
        void (*set)(bool on);
    };
    explicit SlotSwitchBar(const Setting& setting) : setting_(setting) {}
    bool init() override;

  private:
    void showState();
    const Setting& setting_;
    engine::Button* button_ = nullptr;
};
