#pragma once

#include <string>
#include <vector>

#include "engine/Label.h"
#include "engine/Node.h"

// Badges beside the reels that say by what the wins of the present free spins are multiplied.
class WinFactor {
  public:
    struct Badge {
        const char* picture;
        engine::Vec2 place;
        const char* font;
        engine::Vec2 textPlace;  // a share of the picture
        float textScale;
        const char* words;  // before the number
    };
    void addBadge(engine::Node& panel, const Badge& badge);
    void show(int factor);
    void hide();
    int factor() const { return factor_; }  // shown last

  private:
    struct Shown {
        engine::Node* picture;
        engine::Label* text;
        std::string words;
    };
    std::vector<Shown> badges_;
    int factor_ = 1;
};
