#pragma once

#include "Effects.h"
#include "sample/Themes.h"

// The sounds that every room has, played on its own instrument. Rooms of one instrument share their files'
// content.
namespace sample {

struct RoomSound {
    const char* room;
    Voice lead;
};

inline constexpr RoomSound kRoomSounds[] = {
    {"farm", Voice::Pluck},      {"classic", Voice::Bell},        {"africa", Voice::Marimba},
    {"cars", Voice::Pluck},      {"jewelry", Voice::Bell},        {"russia", Voice::Flute},
    {"sea", Voice::Bell},        {"cowboy", Voice::Pluck},        {"pirate", Voice::Flute},
    {"egypt", Voice::Flute},     {"exploration", Voice::Marimba}, {"sword", Voice::Flute},
    {"science", Voice::Marimba}, {"wolf", Voice::Flute},          {"flower", Voice::Bell},
    {"circus", Voice::Marimba},  {"dog", Voice::Pluck},           {"tandry", Voice::Bell},
    {"vampire", Voice::Flute},   {"japan", Voice::Pluck},         {"halloween", Voice::Marimba},
    {"polar", Voice::Bell},      {"hiphop", Voice::Marimba},      {"magic", Voice::Bell},
    {"diamond777", Voice::Bell},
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

inline const std::vector<RoomEffect>& roomEffects() {
    using enum Voice;
    static const std::vector<RoomEffect> all = {
        {"_spin", 0.4, "g4 c5 e5", 0.05, {{Whoosh, "g4", 0.3, 0.5}, {Marimba, "c4", 0.1, 0.6}}},
        {"_stop_roll", 0.4, "c4", 0.1, {{Marimba, "c4", 0.1, 0.8}, {Tick, "c3", 0.1, 0.6}}},
    };
    return all;
}

// Symbols by rank, the one that pays most first: "game_scene_<room>_<suffix>".
inline constexpr const char* kSymbolNotes[] = {
    "c5 e5 g5 c6 e6 g6", "c5 e5 g5 c6 e6", "e5 g5 c6 e6", "c5 e5 g5 c6", "d5 g5 b5", "e5 g5 c6",
    "c5 e5 g5",          "c5 g5",          "g4 e5",       "e4 c5",       "g4 c5",
};
inline constexpr const char* kBonusNotes = "g4 c5 e5 g5 c6 . g5 c6 e6";
inline constexpr const char* kScatterNotes = "c5 g5 e5 c6 g5 e6 c6 g6";
inline constexpr const char* kWildNotes = "c5 d5 e5 g5 a5 c6 d6 e6 g6 a6";

}  // namespace sample
