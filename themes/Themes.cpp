#include "themes/Themes.h"

#include "themes/Panels.h"

std::map<std::string, SlotRoomFactory::Maker> themePanels() {
    return {
        {"cars", slotCars},       {"dog", slotDog},     {"halloween", slotHalloween},
        {"jewelry", slotJewelry}, {"russia", slotCars}, {"sea", slotSea},
    };
}
