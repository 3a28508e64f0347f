#include "SymbolPictures.h"

#include <algorithm>

namespace sample {

namespace {

constexpr SymbolFamily kFamilies[] = {
    {"farm", 280, 270, {0.45, 0.8, 0.3}, "🐄 🐖 🐑 🐓 🌽 🥕 🍅 🍓 🥚 🚜 🌻 🐴"},
    {"classic", 277, 270, {0.95, 0.3, 0.25}, "7 💎 🔔 BAR 🍒 🍋 🍇 🍉 🍊 🎰 🎁 👑"},
    {"africa", 279, 205, {0.95, 0.6, 0.2}, "🦒 🦁 🐘 🦓 🦏 🐆 🌴 🥭 🍌 🛖 🌍 🦍"},
    {"cars", 283, 275, {0.3, 0.6, 1}, "🏎️ 🚗 🚙 🚕 🏍️ 🚚 ⛽ 🔧 🔑 🏆 🚦 🏁"},
    {"jewelry",
     277,
     267,
     {0.8, 0.4, 1},
     "💎 💍 👑 📿 🔮 🔶 🔷 🌟 🐚 🎁 ⌚ 💖 💖 💖"},
    {"russia", 283, 275, {0.4, 0.7, 1}, "🪆 🐻 🦢 🛷 🧣 🥞 🍯 🌲 🧤 🏰 ⛄ 🦊"},
    {"sea", 283, 275, {0.2, 0.75, 0.9}, "🐬 🐢 🐙 🦀 🐠 🐡 🦐 🐚 🦑 🐋 🔱 🧜"},
    {"cowboy", 267, 267, {0.95, 0.65, 0.3}, "🐎 🐂 🦅 🪕 🥾 🌵 🧨 🍺 🃏 💰 🌟 🤠"},
    {"pirate",
     282,
     238,
     {0.25, 0.65, 0.8},
     "🦜 🗺️ 🧭 ⚓ ⛵ 🔭 🍾 🐟 🥥 💣 🏝️ 💀"},
    {"egypt",
     256,
     266,
     {0.95, 0.75, 0.25},
     "🐪 🐍 🐈 🏺 🪲 👁️ 🌙 🌞 🌴 🔺 📜 👸 👸 👸 👸"},
    {"exploration",
     270,
     272,
     {0.4, 0.75, 0.45},
     "🗿 🐒 🦜 🧭 🔦 🗝️ 🌿 🥾 🎒 🧰 🛕 🐯 🐯 🐯 🐯"},
    {"sword", 265, 205, {0.55, 0.6, 0.95}, "🐉 🤴 🧝 🦄 🏹 🛡️ 👑 📜 🔮 🏰 🗡️"},
    {"science", 218, 170, {0.3, 0.9, 0.6}, "🤖 🧪 🔬 🧬 🧲 💡 🔋 🧫 🔭 🚀 🧠 🧠"},
    {"wolf", 279, 265, {0.5, 0.55, 0.9}, "🐺 🦅 🦌 🐗 🦝 🦉 🌲 🍄 🍂 🌕 🐾 🐾"},
    {"flower",
     250,
     185,
     {1, 0.55, 0.75},
     "🧚 🌹 🌷 🌻 🌺 🌸 🌼 🦋 🍀 🐝 🏵️ 🐞 🐞 🐞 🐞 🏺"},
    {"circus", 278, 230, {1, 0.4, 0.4}, "🤹 🦁 🐘 🎠 🎩 🎈 🎻 🍿 🥁 🍬 🎪 🤡"},
    {"dog", 278, 278, {0.95, 0.7, 0.35}, "🐕 🐩 🦮 🐶 🍖 🦴 🎾 🥏 🧦 🏠 🐾 🥇"},
    {"tandry", 273, 270, {1, 0.5, 0.8}, "🍭 🍬 🧁 🍩 🍫 🍪 🍰 🍦 🍡 🎂 🍓"},
    {"vampire",
     279,
     174,
     {0.75, 0.15, 0.35},
     "🧛 🦇 🏰 🌹 🍷 🐈 🔑 🍎 🧄 🩸 🌙 💋 💋 💋"},
    {"japan", 266, 237, {1, 0.6, 0.7}, "🎎 🎏 🗻 🏮 🍣 🍡 🍵 🌸 🍙 🪭 🎐 👺 👺"},
    {"halloween",
     211,
     145,
     {0.95, 0.5, 0.1},
     "🎃 👻 🍬 🦇 🐈 🧙 🍎 🧹 🌽 🌕 🦉 💀 💀"},
    {"polar",
     220,
     220,
     {0.45, 0.8, 1},
     "🐧 🦭 🐋 🦊 🦌 🐟 🧊 🛷 🧤 🧣 🌀 🌌 ⛄ ⛄"},
    {"hiphop", 220, 229, {0.7, 0.4, 1}, "🎤 🎧 📻 👟 🧢 💿 🎹 🥁 🎸 🎶 🌟 🍾 👑"},
    {"magic",
     220,
     220,
     {0.55, 0.35, 0.95},
     "🤡 🎩 🐇 🃏 🔮 🎲 🎀 🧤 🎻 🎈 🌟 🎪 🧙"},
    {"diamond777", 449, 129, {0.95, 0.25, 0.35}, "777 77 7 BAR 🔔 🍒 - 🍋 💎"},
};

constexpr Ink kOutlines[] = {{0.45, 0.05, 0.12}, {0.1, 0.25, 0.5}, {0.35, 0.08, 0.45}, {0.05, 0.35, 0.2}};

std::string caption(const Theme& theme, const Symbol& symbol) {
    const int factor = wildFactor(theme, symbol);
    switch (symbol.kind) {
        case Kind::Bonus:
            return "BONUS";
        case Kind::Scatter:
            return "SCATTER";
        case Kind::Wild:
            return factor > 1 ? "WILD X" + std::to_string(factor) : "WILD";
        case Kind::Plain:
            break;
    }
    return "";
}

}  // namespace

const SymbolFamily& familyOf(const Theme& theme) {
    return *std::find_if(std::begin(kFamilies), std::end(kFamilies), [&](const SymbolFamily& family) {
        return family.room == std::string_view(theme.name);
    });
}

Picture symbolPicture(const Theme& theme, const Symbol& symbol) {
    const SymbolFamily& family = familyOf(theme);
    const std::string face = words(family.faces).at(static_cast<size_t>(symbol.id) - 1);
    const int width = family.cellWidth / 2, height = family.cellHeight * symbol.length / 2;
    const double cell = family.cellHeight / 2.0;
    if (face == "-") return emptyPicture(width, height);

    const Picture picture = emptyPicture(width, height);
    const std::string title = caption(theme, symbol);
    if (symbol.length > 1 || !title.empty()) {
        const int margin = std::min(width, height) / 24;
        props::place(picture,
                     props::panel(width - 2 * margin, height - 2 * margin, paint::darker(family.color, 0.55)),
                     width / 2.0, height / 2.0);
    }
    const int size = static_cast<int>(std::min<double>(width, cell) * (title.empty() ? 0.9 : 0.68));
    const Picture light = props::glow(static_cast<int>(size * 1.2), family.color);
    const Ink outline = kOutlines[static_cast<size_t>(symbol.id) % std::size(kOutlines)];
    const Picture front = isEmoji(face) ? props::figure(face, size) : props::lettering(face, size, outline);
    // A tall symbol shows itself in each row: the window's edge may cut it anywhere.
    for (int row = 0; row < symbol.length; ++row) {
        const double top = cell * row, middle = top + cell * (title.empty() ? 0.5 : 0.42);
        props::place(picture, light, width / 2.0, middle);
        props::place(picture, front, width / 2.0, middle, width * 0.94);
        if (title.empty()) continue;
        props::place(picture,
                     props::lettering(title, static_cast<int>(std::min<double>(width, cell) * 0.3), outline),
                     width / 2.0, top + cell * 0.8, width * 0.96);
    }
    return picture;
}

}  // namespace sample
