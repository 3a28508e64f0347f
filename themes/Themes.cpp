/*
 * Names the function that makes each special machine, for looking up by the room's name.
 */
#include "themes/Themes.h"

#include "themes/Panels.h"

// Two rooms have no maker of their own: "egypt" opens with slotClassic and "russia" with slotCars,
// so a change to either maker shows in both rooms. A name can stand here once, as a map keeps one
// maker a key.
std::map<std::string, SlotRoomFactory::Maker> themePanels() {
    // One a line, so that machines can be added side by side.
    // clang-format off
    return {
        {"africa", slotAfrica},
        {"cars", slotCars},
        {"circus", slotCircus},
        {"classic", slotClassic},
        {"cowboy", slotCowboy},
        {"diamond777", slotDiamond777},
        {"dog", slotDog},
        {"egypt", slotClassic},
        {"exploration", slotExploration},
        {"flower", slotFlower},
        {"halloween", slotHalloween},
        {"hiphop", slotHiphop},
        {"japan", slotJapan},
        {"jewelry", slotJewelry},
        {"magic", slotMagic},
        {"pirate", slotPriate},
        {"polar", slotPolar},
        {"russia", slotCars},
        {"science", slotScience},
        {"sea", slotSea},
        {"sword", slotSword},
        {"tandry", slotTandry},
        {"vampire", slotVampire},
        {"wolf", slotWolf},
    };
    // clang-format on
}
