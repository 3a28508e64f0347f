#pragma once

#include "engine/Widgets.h"
#include "net/RoomRecords.h"

// A room's tile in the lobby: what it is, whether the player may enter, and the way in.
class UIRoomDoorplate : public engine::Widget {
  public:
    explicit UIRoomDoorplate(ST_RoomInfo room) : room_(std::move(room)) {}
    bool init() override;

  private:
    void enter();
    void enterWithState();
    ST_RoomInfo room_;
};
