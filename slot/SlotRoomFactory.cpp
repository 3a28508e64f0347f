#include "slot/SlotRoomFactory.h"

SpinPanel* SlotRoomFactory::createSlotRoom(const ST_RoomInfo& room) const {
    const ThemeSpec* theme = findTheme(room.room_name);
    if (!theme) return nullptr;
    const auto maker = makers_.find(room.room_name);
    return maker == makers_.end() ? engine::make<SpinPanel>(*theme, room) : maker->second(*theme, room);
}
