#include "themes/Themes.h"

std::map<std::string, SlotRoomFactory::Maker> themePanels() { return {}; }
