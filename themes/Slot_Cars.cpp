/*
 * Sets up the machine of room 4 from data alone: a theme, and a sound handed to the shared
 * CoveringWilds panel.
 */
#include "themes/Machines.h"
#include "themes/shared/CoveringWilds.h"

namespace {

constexpr Theme kTheme = {
    .name = "Slot_Cars",
    .rooms = {4},
    .board = {.cell = {283, 275}, .left = -710, .top = 725, .hidden = 3},
    .lights = {{.name = "car_holdwin01_%d.png", .pictures = 63, .height = 1, .anchor = 1, .shift = {10, 0}}},
    .frame = {.pictures = {"car_kuang01_%d.png", 30}},
    .shows = {.playsServersShow = true},
    .sheets =
        "car_holdwin01_#0.plist car_kuang01_#0.plist hold_win_#0.plist "
        "game_scene_cars_chess_#0.plist",
    .bonusSheets = "cars_bonusgame_effect_boxopen01_#.plist CarBonusGameScene0.plist",
};

// A named array, because a string literal can't be a template argument itself, and makePanel takes
// this as one.
constexpr char kComes[] = "sound/car_wild_come.mp3";

}  // namespace

const Machine kCars = {kTheme, makePanel<CoveringWilds, kComes>};
