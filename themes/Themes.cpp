#include "themes/Themes.h"

#include "themes/Panels.h"

std::map<std::string, SlotRoomFactory::Maker> themePanels() {
    return {
        {"africa", slotAfrica},
        {"cars", slotCars},
        {"classic", slotClassic},
        {"diamond777", slotDiamond777},
        {"dog", slotDog},
        {"egypt", slotClassic},
        {"exploration", slotExploration},
        {"halloween", slotHalloween},
        {"hiphop", slotHiphop},
        {"jewelry", slotJewelry},
        {"russia", slotCars},
        {"science", slotScience},
        {"sea", slotSea},
        {"sword", slotSword},
        {"tandry", slotTandry},
        {"vampire", slotVampire},
        {"wolf", slotWolf},
    };
}
