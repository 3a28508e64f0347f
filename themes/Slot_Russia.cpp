/*
 * Sets up a slot board from a table of settings alone; the play comes from the shared panel for
 * covering wilds, which is given one sound.
 */
#include "themes/Machines.h"
#include "themes/shared/CoveringWilds.h"

namespace {

constexpr Theme kTheme = {
    .name = "Slot_Russia",
    .rooms = {6},
    .board = {.cell = {283, 275}, .left = -710, .top = 725, .hidden = 3},
    .lights = {{.name = "hold_win_%d.png", .pictures = 30, .height = 1, .anchor = 1, .shift = {10, 0}}},
    .frame = {.pictures = {"effect_russia_win_%d.png", 6}},
    .shows = {.playsServersShow = true},
    .sheets =
        "effect_russia_win_#0.plist wild_shine01_#.plist hold_win_#0.plist "
        "game_scene_russia_chess_#0.plist",
    .bonusSheets = "RussiaBonusGameScene0.plist",
};

// An array, not a pointer to a literal, because a template argument may not point to a string
// literal.
constexpr char kComes[] = "sound/russia_wild_come.mp3";

}  // namespace

const Machine kRussia = {kTheme, makePanel<CoveringWilds, kComes>};
