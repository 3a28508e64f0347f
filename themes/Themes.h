#pragma once

#include "slot/SlotRoomFactory.h"

// The machines with features of their own, by the room's name.
std::map<std::string, SlotRoomFactory::Maker> themePanels();
