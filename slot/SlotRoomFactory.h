#pragma once

#include <span>

#include "common/Singleton.h"
#include "slot/SpinPanel.h"

// A machine as themes/ lists it: its facts, and what makes its panel.
struct Machine {
    const Theme& theme;
    SpinPanel* (*make)(const Theme& theme, const ST_RoomInfo& room);
};

// What a panel that several machines share has to know of one of them comes last. Static, since GCC 14 takes
// the looks of two machines for one when they have the same name.
template <class Panel, const auto&... looks>
static SpinPanel* makePanel(const Theme& theme, const ST_RoomInfo& room) {
    return engine::make<Panel>(theme, room, looks...);
}

// Finds the machine of a room by the room's id. app/ hands in the list.
class SlotRoomFactory : public Common::ISingleton<SlotRoomFactory> {
  public:
    void setMachines(std::span<const Machine* const> machines) { machines_ = machines; }

    const Theme* themeOf(int room) const;                      // null for a room that has no machine here
    SpinPanel* createSlotRoom(const ST_RoomInfo& room) const;  // the same

  private:
    const Machine* machineOf(int room) const;
    std::span<const Machine* const> machines_;
};
