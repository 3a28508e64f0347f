/*
 * Sets up a slot whose wild symbols are brought in by the shared FlyingWilds panel. Nothing is
 * overridden here: the theme gives the board, lights and picture sheets, and a second table gives
 * the look of the wild show.
 */
#include "themes/Machines.h"
#include "themes/shared/FlyingWilds.h"

namespace {

// The scatter has two lights of the same name, at heights 1 and 0; the first is turned by 180
// degrees, so the pair face opposite ways. The bonus symbol has one, moved 10 to the side.
constexpr Theme kTheme = {
    .name = "Slot_Egypt",
    .rooms = {10},
    .board = {.cell = {256, 266}, .left = -635, .top = 166, .scenery = 125},
    .motion = {.startsAfter = 0.1f, .fillers = 12},
    .flyTo = {.longer = 4, .after = 2.3333333f},
    .lights = {{.name = "egypt_m_games_par01",
                .type = CARD_SCATTER,
                .across = Theme::Light::Middle,
                .height = 1,
                .anchor = 1,
                .rotation = 180},
               {.name = "egypt_m_games_par01",
                .type = CARD_SCATTER,
                .across = Theme::Light::Middle,
                .height = 0,
                .anchor = 1},
               {.name = "egypt_m_games_par02", .type = CARD_BONUS, .anchor = 1, .shift = {10, 0}}},
    .frame = {.pictures = {"egypt_m_winkuang01_%d.png", 29}},
    .shows = {.stays = 0.5f, .staysBare = true},
    .sheets =
        "egypt_m_wild_border01_#0.plist egypt_m_wild_flash01_#0.plist "
        "egypt_m_wild_loop01_#0.plist egypt_m_winkuang01_#0.plist "
        "game_scene_egypt_chess_#0.plist",
    .bonusSheets = "EgyptBonusGameScene0.plist",
    .skeletons = "spine_game_egypt_staff",
};

// A queen's staff conjures them up in the dark.
constexpr FlyingWilds::Look kWilds = {
    .sound = "sound/game_scene_egypt_change_wild.mp3",
    .figure = {"spine_game_egypt_staff", "change", {0.5f, 0.65f}, 5},
    .lights = {"egypt_m_wild_border01_%d.png", 31},
    .herald = {.pictures = "egypt_m_wild_flash01_%d.png", .count = 63, .shift = {0, 20}, .start = 1},
    .heraldSeconds = 1.5f,
    .frame = {"egypt_m_wild_loop01_%d.png", 30, {0, 20}}};

}  // namespace

// The look is a template argument, so it must remain a compile-time constant.
const Machine kEgypt = {kTheme, makePanel<FlyingWilds, kWilds>};
