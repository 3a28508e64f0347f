/*
 * Holds the layout and motion of each theme's reels in one constant table and finds a row by the
 * room's name. The columns are filled by position, in the order of ThemeSpec's fields. Many
 * neighbours are plain floats, so two that are swapped would still compile. The braces at a row's
 * end name just the habits that differ; the rest keep the defaults of ThemeHabits, and the names
 * must follow the order in which they are declared there.
 */
#include "slot/ThemeSpec.h"

namespace {

// A row a theme, so that they can be compared.
// clang-format off
constexpr ThemeSpec kThemes[] = {
    // room, frame of a winning cell, cell, start, buffer, speeds, spring, brakes
    {"farm",        "farm_kuang01",                280,    270, -695,    180, 1, -2640, -2640,    13,  2.5f},
    {"jewelry",     "win_kuang",                277.5f, 267.5f, -695, 177.5f, 1, -2640, -2640,    13,  2.5f},
    {"russia",      "effect_russia_win",           283,    275, -710,    725, 3, -2640, -2640,    13,  2.5f,
     {.ownShow = true}},
    {"cars",        "car_kuang01",                 283,    275, -710,    725, 3, -2640, -2640,    13,  2.5f,
     {.ownShow = true}},
    {"sea",         "sea_m_kuang01",               283,    275, -710,    175, 1, -2640, -2640,    13,  2.5f},
    {"classic",     "classicwin",               277.4f,    270, -695,    170, 1, -2640, -2640,    13,  2.5f,
     {.hurry = 1.5f, .flyTo = 2.5f, .flyToAfter = 0, .scenery = 125}},
    {"cowboy",      "cowboy_m_kuang01",            267,    267, -670,    182, 1, -2640, -2640,    13,  2.5f,
     {.framesOnly = true, .sparks = "cowboy_b_games_par06", .ownShow = true}},
    {"egypt",       "egypt_m_winkuang01",          256,    266, -635,    166, 1, -2640, -2640,    13,  2.5f,
     {.fillers = 12, .flyTo = 4, .flyToAfter = 2.3333333f, .scenery = 125}},
    {"exploration", "exploration_m_winkuang01",    270,    272, -680,    172, 1, -2640, -2640, 11.5f, 2.75f,
     {.scenery = 125, .framesOnly = true}},
    {"pirate",      "pirates_m_winkuang01",        282,    238, -710,     58, 1, -2640, -2640,    12,     3,
     {.flyTo = 2.5f, .flyToAfter = 2.5f, .scenery = 125}},
    {"africa",      "africa_kuang_effect01",       279,    205, -695,    515, 3, -2640, -4000,    12,  3.5f},
    {"flower",      "flower_m_winkuang01",         250,    185, -620,    405, 3, -4000, -4000,    30,     4,
     {.flyTo = 3}},
    {"dog",         "dog_m_winkuang01",            278,    278, -695,    188, 1, -2640, -2640,    10, 2.75f,
     {.oneStrip = true}},
    {"circus",      "circus_m_winkuang01",         278,    230, -700,    485, 3, -2640, -2640,    13,     3,
     {.mostSpeed = 6000, .flyTo = 3}},
    {"diamond777",  "",                            449,    129, -675,    101, 4, -6000, -6000,   115,     4,
     {.blank = 7, .underBlank = 8, .firstStop = 0.75f, .pace = 0.5f}},
    {"halloween",   "halloween_m_winkuang01",      211,    145, -525,    260, 4, -5000, -5000,    40,     4,
     {.flyTo = 3}},
    {"hiphop",      "hiphop_m_winkuang01",         220,    229, -550,      4, 1, -2640, -2640,    12, 3.25f,
     {.flyToAfter = 2}},
    {"japan",       "japan_m_winkuang_1",          266,    237, -665, 528.5f, 3, -2640, -2640,    14, 2.75f,
     {.flyTo = 1}},
    {"magic",       "Magic_m_winkuang01",          220,    220, -550, 182.5f, 1, -2640, -6000,    13, 3.25f,
     {.lower = 172.5f, .flyTo = 3}},
    {"polar",       "polar_m_winkuang_1",          220,    220, -550, 182.5f, 1, -2640, -2640,    13, 3.25f,
     {.lower = 172.5f, .flyTo = 1.5f, .flyToAfter = 2}},
    {"science",     "science_m_winkuang01",        218,    170, -555,    350, 3, -2640, -2640,    12, 4.25f,
     {.flyTo = 1}},
    {"tandry",      "tandry_m_winkuang01",         273,    270, -685,    720, 3, -3200, -2640,    29,     2,
     {.mostSpeed = 6000, .flyTo = 3}},
    {"sword",       "sword_m_winkuang01",          265,    205, -660,    510, 3, -2640, -2640,    13,  3.5f,
     {.flyTo = 2}},
    {"vampire",     "vampire_m_kuang01",           279,    174, -700,    409, 3, -2640, -2640, 13.5f,     4},
    {"wolf",        "wolf_m_winkuang01",           279,    265, -700,    690, 3, -2640, -2640,    10,     3,
     {.flyTo = 3}},
};
// clang-format on

}  // namespace

// The pointer leads into the static table, so it stays good for the whole run and nobody frees it.
// As an example of what a row says, "africa" has cells 205 high and starts at 515 with three
// hidden rows, so its window begins at 515 - 3 * 205 = -100.
const ThemeSpec* findTheme(std::string_view room) {
    for (const auto& theme : kThemes) {
        // The whole name has to match, capitals too: "farm" is found, "Farm" isn't. If a name
        // stood in two rows, the upper one would win.
        if (theme.room == room) return &theme;
    }
    // Callers have to test for this before they read a field; there is no default row to fall back
    // on.
    return nullptr;
}
