#pragma once

#include <string>

#include "common/UIWindow.h"

// What slides in from the right edge of the slot room for a few seconds while the play goes on.

// Five equal symbols on a line; a touch tells friends of it.
void showFiveOfKind(engine::Node& scene);
void hideFiveOfKind(engine::Node& scene);  // early: it would hide the symbols of the next spin

// A room that the player's new level has opened, with the way into it: the first of ST_UnlockRoom.
class UnlockedRoomBanner : public Common::UIWindow {
  public:
    explicit UnlockedRoomBanner(std::string name) : UIWindow(std::move(name)) {}
    bool initUI() override;  // false without a room
};
