/*
 * Sets up the machine of several rooms from data alone: a theme for the board, and a look that
 * tells the shared FlyingWilds panel which sounds, lights and frames to use when a wild comes. The
 * course of that show is in FlyingWilds; only what it is dressed in is chosen here.
 */
#include "themes/Machines.h"
#include "themes/shared/FlyingWilds.h"

namespace {

constexpr Theme kTheme = {
    .name = "Slot_Classic",
    .window = "SlotClassic",
    .rooms = {2, 10002, 20002, 30002, 10014, 20014, 300014},
    .board = {.cell = {277.4f, 270}, .left = -695, .top = 170, .scenery = 125},
    .motion = {.startsAfter = 0.1f, .hurry = 1.5f, .ownFreeStrips = false},
    .flyTo = {.longer = 2.5f, .after = 0},
    .lights = {{.name = "classic_holdwin01_%d.png", .pictures = 30, .shift = {10, 0}}},
    .frame = {.pictures = {"classicwin_%d.png", 32}},
    .sheets =
        "wild_shine01_#.plist classicwin_#.plist classic_holdwin01_#0.plist "
        "classic_wild_coins01_#.plist classic_wild_flash01_#.plist "
        "classic_wild_kuang01_#.plist game_scene_classic_chess_#0.plist",
    .bonusSheets =
        "leverarm#0.plist classic_b_zhuanpan01_#0.plist classic_b_light01_#0.plist "
        "classic_b_flash01_#0.plist ClassicalBonusGameScene0.plist "
        "classic_b_kuang01_#0.plist",
};

// Coins rain beside a cell until the wild is there.
constexpr FlyingWilds::Look kWilds = {
    .sound = "sound/classic_special_wild01.mp3",
    .lights = {"wild_shine01_%d.png", 30},
    .spread = 2,
    .herald = {"classic_wild_coins01_%d.png", 45, {-25, 0}, engine::kNormalBlend},
    .heraldSeconds = 0.35f,
    .frame = {"classic_wild_kuang01_%d.png", 30},
    .framedAtRest = false,
    .flash = {"classic_wild_flash01_%d.png", 18},
    .landing = "sound/classic_special_wild02.mp3"};

}  // namespace

// kWilds is a template argument, so it must remain a constant expression: a look that is only
// known at run time can't be passed this way.
const Machine kClassic = {kTheme, makePanel<FlyingWilds, kWilds>};
