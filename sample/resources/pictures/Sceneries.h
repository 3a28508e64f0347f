/*
 * Describes each backdrop in one row of a table and finds that row by its name. The picture code
 * takes from it the colours, the figures beside the board and, through the kind of land and the
 * dimming, which leaves grow there and how dark the figures turn. The names cover the machines'
 * rooms as well as the lobby, the login and the bonus games. The table is constant and shared, so
 * a scenery handed out stays valid for the whole run.
 */
#pragma once

#include <stdexcept>
#include <string>

// What lies behind the reels and the windows, a line each.
namespace sample {

// The kind also decides on the leaves in RoomBackground.cpp: Meadow gets none, Sea gets coral, and
// a dimmed Stage doesn't count as night.
enum class Land {
    Hills,
    Meadow,
    Dunes,
    Sea,
    City,
    Stage,
    Snow,
    Night,
    Cabin,
    Waves,
    Temple,
    Boulevard,
    WinterBoulevard,
    Theatre
};

struct Scenery {
    const char* name;
    Land land;
    // skyBottom also tints the bright edge of the figures, and in dimmed rooms skyTop darkens
    // them. A ground with more green than red or blue, like flower's 0x6cc24a, brings leaves
    // unless the land is a Meadow.
    unsigned skyTop, skyBottom, ground;
    // Split into words whose order decides: first and third go left, second and fourth right. Of
    // sea's four, 🪸 and 🐠 stand on the ground, 🐚 and 🐢 above them.
    const char* things = "";  // left and right of the reels; a second pair swims above the first
    const char* far = "";     // stand on the horizon, as mere shapes
    bool isDimmed = false;    // the game shows it at half its light: night, with lamps in full white
};

// Holds a place in the list that stays empty; without it circus's elephant would move to the left.
inline constexpr const char* kNothing = "·";  // there the machine has something of its own
// Of what stands far away, these are no signs.
inline constexpr const char *kPyramid = "△", *kMesa = "▬";

// Fields go by position, so a row that needs a later one writes out those before it, as polar does
// with its empty things before far.
inline constexpr Scenery kSceneries[] = {
    {"farm", Land::Meadow, 0x3fa9f5, 0xdff6ff, 0x5cb531, "🌳 🏡", "🌳 🏡 🌳 🌲"},
    {"classic", Land::Stage, 0xd01838, 0xff3a48, 0xb02038, "", "", true},
    {"africa", Land::Dunes, 0xf2622e, 0xffd66b, 0xb5651d, "🌴 🦒", "🌳 🐘 🌴 🦒"},
    {"cars", Land::City, 0x0c1d4f, 0x4a8bf5, 0x1b2238, "🏁 🏎️"},
    {"jewelry", Land::Stage, 0x1d0b4a, 0x8a3fe0, 0x30125f, "💎 💍"},
    {"russia", Land::Snow, 0x1b4f9c, 0xbfe4ff, 0xe9f6ff, "🌲 •domes", "🌲 🌲 •domes 🌲"},
    {"sea", Land::Sea, 0x37c4e8, 0x05386b, 0xd9b36a, "🪸 🐠 🐚 🐢", "🪸 🌿 🪸 🌿"},
    {"cowboy", Land::Dunes, 0xe9743a, 0xffe0a3, 0xc07a3c, "🌵 🐎", "▬ 🌵 ▬ 🌵"},
    {"pirate", Land::Hills, 0x2450b8, 0x8fb8ff, 0x6f86c8, "🌴 🦜", "🌴 🏝️ 🌴 🌴", true},
    {"egypt", Land::Dunes, 0x2a38b0, 0xe08ad0, 0xc8925a, "🌴 🐪", "△ 🌴 △ 🌴", true},
    {"exploration", Land::Hills, 0x0a5a5a, 0x8af0c0, 0x2f9a5c, "🌿 🛕", "🌴 🌳 🛕 🌴", true},
    {"sword", Land::Night, 0x141c46, 0x6a78c8, 0x232a52, "🏰 🐉", "🏰 🌲 🌲 🏰"},
    {"science", Land::City, 0x06251f, 0x1f9e74, 0x0d2f29, "🧪 🤖"},
    {"wolf", Land::Night, 0x0b1030, 0x4b5aa8, 0x16204a, "🌲 🐺", "🌲 🌲 🌲 🌲"},
    {"flower", Land::Hills, 0xff9ecb, 0xfff0f6, 0x6cc24a, "🌷 🌺", "🌳 🌷 🌳 🏡"},
    {"circus", Land::Stage, 0x7a0f1f, 0xffb33c, 0x8a2a1a, "· 🐘"},
    {"dog", Land::Hills, 0x62c5ff, 0xfff7d6, 0x7cc65a, "🏠 🐕", "🌳 🏠 🌳 🌲"},
    {"tandry", Land::Hills, 0xff7fc0, 0xffeaf5, 0xb56be0, "🍭 🧁", "🍭 🍦 🍭 🧁"},
    {"vampire", Land::Night, 0x22061c, 0xa01838, 0x2b0a20, "•castle 🦇", "🪦 🏰 🌲 🪦"},
    {"japan", Land::Hills, 0xf48fb1, 0xfff0e6, 0x4f9a5a, "", "🗻 ⛩️ 🏯 🌲"},
    {"halloween", Land::Night, 0x1b0b33, 0xe0701c, 0x23112f, "🎃 👻", "🏚️ 🌲 🪦 🌲"},
    {"polar", Land::Snow, 0x0b2a5c, 0x6fe0d2, 0xdff4ff, "", "🌲 🏔️ 🌲 🌲"},
    {"hiphop", Land::City, 0x1f0a3d, 0xd13fb0, 0x1d1030, "🎤 🎧"},
    {"magic", Land::Stage, 0x12083b, 0x5b3fd6, 0x2b1566, "· 🐇"},
    {"diamond777", Land::Stage, 0x2b0010, 0xe01f4f, 0x47061c, "💎 🔔"},
    {"login", Land::Theatre, 0x1a0745, 0x9b3be0, 0x2d0f66},
    {"lobby", Land::Boulevard, 0x14063f, 0x8f35d0, 0x1a0b3f},
    {"christmas", Land::WinterBoulevard, 0x14063f, 0x8f35d0, 0x1a0b3f},
    {"table", Land::Stage, 0x063322, 0x1c8a54, 0x0b3f2a},
    {"africa_bonus", Land::Meadow, 0x7a2350, 0xff9d4d, 0x8a4a1c},
    {"sea_bonus", Land::Sea, 0x1f86c9, 0x0a1f5c, 0xc9a05c},
    {"cars_bonus", Land::Cabin, 0x16243f, 0x6d9ad6, 0x4a5164},
    {"egypt_bonus", Land::Temple, 0x3a1f0c, 0xffc25a, 0xb9822f},
    {"exploration_bonus", Land::Temple, 0x0c2f22, 0xa8d87a, 0x4f7a46},
    {"flower_bonus", Land::Meadow, 0x8fd0ff, 0xffe3f3, 0x6cc24a},
    {"jewelry_bonus", Land::Stage, 0x0b0b3a, 0x2f62c9, 0x161a5a},
    {"classic_bonus", Land::Stage, 0x3b0712, 0xc4202e, 0x5a0c18},
    {"cowboy_bonus", Land::Cabin, 0x4a2a12, 0xe8a552, 0x7a4a20},
    {"hiphop_bonus", Land::Stage, 0x12062e, 0x7a2bd0, 0x2b0f5a},
    {"pirate_bonus", Land::Waves, 0x2f7fc8, 0xffe9c4, 0x0a7cd0},
    {"pirate_beach", Land::Dunes, 0x2ba6d6, 0xc8f4ef, 0xe8bf6a},
    {"russia_bonus", Land::Cabin, 0x5c1d1a, 0xd9813f, 0x7a3b1c},
};

// Compares the whole name with row after row, and the first match wins, so a second row of the
// same name would never be found.
inline const Scenery& sceneryOf(const std::string& name) {
    for (const Scenery& scenery : kSceneries) {
        if (scenery.name == name) return scenery;
    }
    // A misspelt name or a room without a row ends here instead of in some default picture;
    // roomBackground lets the exception pass to its caller.
    throw std::runtime_error("no scenery is called " + name);
}

}  // namespace sample
