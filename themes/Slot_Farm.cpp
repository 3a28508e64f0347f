/*
 * Sets up a machine by data alone: the theme gives the board, the lights, the frame and the
 * picture sheets, and the plain SpinPanel plays it without any overrides.
 */
#include "themes/Machines.h"

namespace {

constexpr Theme kTheme = {
    .name = "Slot_Farm",
    .window = "SlotFarm",
    .rooms = {1},
    .board = {.cell = {280, 270}, .left = -695, .top = 180},
    .lights = {{.name = "farm_holdwin01_0_%d.png",
                .pictures = 30,
                .shift = {10, 0},
                .blend = engine::kNormalBlend}},
    .frame = {.pictures = {"farm_kuang01_%d.png", 30}, .blend = engine::kNormalBlend},
    .sheets =
        "farm_kuang01_#0.plist farm_holdwin01_0_#0.plist "
        "game_scene_farm_chess_#0.plist",
    .bonusSheets = "effects_farm_bonusgame_shan_#0.plist FarmBonusGameScene0.plist",
};

}  // namespace

const Machine kFarm = {kTheme, makePanel<SpinPanel>};
