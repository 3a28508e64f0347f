#pragma once

#include <map>
#include <string>

#include "common/Singleton.h"
#include "slot/SpinPanel.h"

// Makes the machine of a room. Most are the plain one; app/ hands in those with features of their own.
class SlotRoomFactory : public Common::ISingleton<SlotRoomFactory> {
  public:
    using Maker = SpinPanel* (*)(const ThemeSpec&, const ST_RoomInfo&);

    void setThemes(std::map<std::string, Maker> byRoomName) { makers_ = std::move(byRoomName); }
    SpinPanel* createSlotRoom(const ST_RoomInfo& room) const;  // null for a room that has no machine here

  private:
    std::map<std::string, Maker> makers_;
};
