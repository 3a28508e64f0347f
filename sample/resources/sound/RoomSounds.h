/*
 * Holds the instrument and the winning call of each room, and the effects and symbol melodies that
 * rooms have in common. Sound.cpp combines the two: a melody is rendered once per instrument and
 * stored under the names of the rooms that play it. With 25 rooms, four instruments and two
 * effects, 8 recordings serve 50 files.
 */
#pragma once

#include "Effects.h"
#include "sample/Themes.h"

// The sounds that every room has, played on its own instrument. Rooms of one instrument share their files'
// content.
namespace sample {

struct RoomSound {
    const char* room;
    Voice lead;
    const char* greeting;  // "vocie_<room>_win"
};

// Each name must also be that of a theme: addRoomEffects() looks it up in kThemes and reads the
// symbols of what it finds.
inline constexpr RoomSound kRoomSounds[] = {
    {"farm", Voice::Pluck, "Welcome to the farm!"},
    {"classic", Voice::Bell, "Lucky seven!"},
    {"africa", Voice::Marimba, "Go wild!"},
    {"cars", Voice::Pluck, "Start your engines!"},
    {"jewelry", Voice::Bell, "Brilliant!"},
    {"russia", Voice::Flute, "Let it snow!"},
    {"sea", Voice::Bell, "Dive in!"},
    {"cowboy", Voice::Pluck, "Howdy, partner!"},
    {"pirate", Voice::Flute, "Ahoy!"},
    {"egypt", Voice::Flute, "Open the tomb!"},
    {"exploration", Voice::Marimba, "Adventure awaits!"},
    {"sword", Voice::Flute, "Draw your sword!"},
    {"science", Voice::Marimba, "Eureka!"},
    {"wolf", Voice::Flute, "Full moon tonight!"},
    {"flower", Voice::Bell, "In full bloom!"},
    {"circus", Voice::Marimba, "Step right up!"},
    {"dog", Voice::Pluck, "Good dog!"},
    {"tandry", Voice::Bell, "How sweet!"},
    {"vampire", Voice::Flute, "Good evening!"},
    {"japan", Voice::Pluck, "Lovely blossoms!"},
    {"halloween", Voice::Marimba, "Trick or treat!"},
    {"polar", Voice::Bell, "Hello, penguins!"},
    {"hiphop", Voice::Marimba, "Drop the beat!"},
    {"magic", Voice::Bell, "Abracadabra!"},
    {"diamond777", Voice::Bell, "Diamonds for you!"},
};
static_assert(hasAllMachines(kRoomSounds));

// Names are <room> + name; `notes` are played by the room's instrument, `layers` by their own.
struct RoomEffect {
    const char* name;
    double loudness;
    const char* notes;
    double step;
    std::vector<SoundLayer> layers;
};

// One list that lives until the program ends: the sound jobs keep pointers to its elements, and
// these serve as map keys, so callers must not work on a copy.
inline const std::vector<RoomEffect>& roomEffects() {
    using enum Voice;
    static const std::vector<RoomEffect> all = {
        {"_spin", 0.08, "g4 c5 e5", 0.05, {{Whoosh, "g4", 0.3, 0.5}, {Marimba, "c4", 0.1, 0.6}}},
        {"_stop_roll", 0.08, "c4", 0.1, {{Marimba, "c4", 0.1, 0.8}, {Tick, "c3", 0.1, 0.6}}},
    };
    return all;
}

// Symbols by rank, the one that pays most first: "game_scene_<room>_<suffix>".
inline constexpr const char* kSymbolNotes[] = {
    "c5 e5 g5 c6 e6 g6", "c5 e5 g5 c6 e6", "e5 g5 c6 e6", "c5 e5 g5 c6", "d5 g5 b5", "e5 g5 c6",
    "c5 e5 g5",          "c5 g5",          "g4 e5",       "e4 c5",       "g4 c5",
};
// The dot is a silent step: at the 0.08 s that addRoomEffects() uses, the ninth step begins 0.64 s
// in.
inline constexpr const char* kBonusNotes = "g4 c5 e5 g5 c6 . g5 c6 e6";
inline constexpr const char* kScatterNotes = "c5 g5 e5 c6 g5 e6 c6 g6";
inline constexpr const char* kWildNotes = "c5 d5 e5 g5 a5 c6 d6 e6 g6 a6";

}  // namespace sample
