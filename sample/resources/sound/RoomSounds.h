#pragma once

#include "Effects.h"

// The sounds that every room has, played on its own instrument. Rooms of one instrument share their files'
// content.
namespace sample {

struct RoomSound {
    const char* room;
    Voice lead;
    int beatsPerMinute;
};

inline constexpr RoomSound kRoomSounds[] = {
    {"farm", Voice::Pluck, 104},      {"classic", Voice::Bell, 108},        {"africa", Voice::Marimba, 100},
    {"cars", Voice::Pluck, 116},      {"jewelry", Voice::Bell, 92},         {"russia", Voice::Flute, 96},
    {"sea", Voice::Bell, 88},         {"cowboy", Voice::Pluck, 112},        {"pirate", Voice::Flute, 108},
    {"egypt", Voice::Flute, 92},      {"exploration", Voice::Marimba, 100}, {"sword", Voice::Flute, 96},
    {"science", Voice::Marimba, 112}, {"wolf", Voice::Flute, 88},           {"flower", Voice::Bell, 96},
    {"circus", Voice::Marimba, 118},  {"dog", Voice::Pluck, 110},           {"tandry", Voice::Bell, 112},
    {"vampire", Voice::Flute, 88},    {"japan", Voice::Pluck, 90},          {"halloween", Voice::Marimba, 96},
    {"polar", Voice::Bell, 90},       {"hiphop", Voice::Marimba, 96},       {"magic", Voice::Bell, 104},
    {"diamond777", Voice::Bell, 110},
};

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
        {"_open", 0.45, "c5 e5 g5 c6 e6", 0.12, {{Whoosh, "c4", 0.5, 0.4}}},
        {"_spin", 0.4, "g4 c5 e5", 0.05, {{Whoosh, "g4", 0.3, 0.5}, {Marimba, "c4", 0.1, 0.6}}},
        {"_stop_roll", 0.4, "c4", 0.1, {{Marimba, "c4", 0.1, 0.8}, {Tick, "c3", 0.1, 0.6}}},
        {"_tip_win_sfx", 0.45, "c5 d5 e5 g5 a5 c6 d6 e6", 0.14, {{Shaker, "c4 . c4 . c4 . c4 .", 0.14, 0.4}}},
        {"_all_win", 0.45, "c5 e5 g5 c6", 0.09, {{Coin, "e6 b6", 0.08, 0.4, 0.2}}},
        {"_free_spin",
         0.5,
         "g4 c5 e5 g5 e5 g5 c6",
         0.13,
         {{Brass, "c4+e4+g4 . . . f4+a4+c5 . g4+c5+e5", 0.13, 0.4}}},
        {"_more_spin", 0.5, "c5 e5 g5 c6 e6", 0.11, {{Brass, "c4+e4+g4 . . g4+c5+e5", 0.13, 0.4}}},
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
