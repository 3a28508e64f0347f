/*
 * Searches the list from setMachines() for a room's id and lets the machine it finds build the
 * panel.
 */
#include "slot/SlotRoomFactory.h"

#include <algorithm>

const Machine* SlotRoomFactory::machineOf(int room) const {
    const auto stands = [room](const Machine* machine) {
        const auto& rooms = machine->theme.rooms;
        // Id 0 is refused before the search, so a 0 among a theme's rooms never matches.
        return room != 0 && std::find(std::begin(rooms), std::end(rooms), room) != std::end(rooms);
    };
    const auto found = std::find_if(machines_.begin(), machines_.end(), stands);
    return found == machines_.end() ? nullptr : *found;
}

const Theme* SlotRoomFactory::themeOf(int room) const {
    const Machine* machine = machineOf(room);
    return machine ? &machine->theme : nullptr;
}

SpinPanel* SlotRoomFactory::createSlotRoom(const ST_RoomInfo& room) const {
    const Machine* machine = machineOf(room.room_id);
    return machine ? machine->make(machine->theme, room) : nullptr;
}
