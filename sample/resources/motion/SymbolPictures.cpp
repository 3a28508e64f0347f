#include "SymbolPictures.h"

#include <algorithm>
#include <cmath>

namespace sample {

namespace {

constexpr SymbolFamily kFamilies[] = {
    {"farm", 280, 270, {0.45, 0.8, 0.3}, "🐄 🐖 🐑 🐓 🌽 🥕 🍅 🍆 🥚 🚜 🌻 🐴"},
    {"classic", 277, 270, {0.95, 0.3, 0.25}, "7 💎 🔔 BAR 🍒 🍋 🍇 🍉 🍏 🎰 🎁 👑"},
    {"africa", 279, 205, {0.95, 0.6, 0.2}, "🦒 🦁 🐘 🦓 🐊 🐆 🌴 🥭 🍌 🛖 🌍 🦍"},
    {"cars", 283, 275, {0.3, 0.6, 1}, "🏎️ 🚓 🚙 🚕 🏍️ 🚚 🛢️ 🔧 🔑 🏆 🚦 🏁"},
    {"jewelry",
     277,
     267,
     {0.8, 0.4, 1},
     "💎 💍 👑 📿 🏆 🔶 🔷 🌟 🦪 🎁 ⌚ 💖 💖 💖"},
    {"russia", 283, 275, {0.4, 0.7, 1}, "🪆 🐻 🦢 🛷 🧣 🥞 🍯 🌲 🧤 🏰 ⛄ 🦊"},
    {"sea",
     283,
     275,
     {0.2, 0.75, 0.9},
     "🐬 🐢 🐙 🦀 🐠 🐡 🦐 🐚 🦑 🐋 🔱 🧜‍♀️"},
    {"cowboy", 267, 267, {0.95, 0.65, 0.3}, "🐎 🚂 🦅 🪕 🥾 🌵 🧨 🍺 ⛏️ 💰 🌟 🤠"},
    {"pirate",
     282,
     238,
     {0.25, 0.65, 0.8},
     "🦜 🗺️ 🧭 ⚓ ⛵ 🔭 🗡️ 🐙 🥥 💣 🏝️ 💀"},
    {"egypt",
     256,
     266,
     {0.95, 0.75, 0.25},
     "🐪 🐍 🐈‍⬛ 🏺 🪲 🧿 🌙 ☀️ 🌴 🔺 📜 👸🏾 👸🏾 👸🏾 👸🏾"},
    {"exploration",
     270,
     272,
     {0.4, 0.75, 0.45},
     "🗿 🐒 🦜 🧭 🔦 🗝️ 🌿 🥾 🎒 🧰 🛕 🐯 🐯 🐯 🐯"},
    {"sword", 265, 205, {0.55, 0.6, 0.95}, "🐉 🤴 🧝 🦄 🏹 🛡️ 🪓 📜 ⚗️ 🏰 🗡️"},
    {"science", 218, 170, {0.3, 0.9, 0.6}, "🤖 🧪 🔬 🧬 🧲 💡 🔋 🧫 🛸 🚀 🧠 🧠"},
    {"wolf", 279, 265, {0.5, 0.55, 0.9}, "🐺 🦅 🦌 🐗 🦊 🦉 🌲 🍄 🍂 🌕 🐾 🐾"},
    {"flower",
     250,
     185,
     {1, 0.55, 0.75},
     "🧚‍♀️ 🌹 🌷 🌻 🍄 🌸 🌼 🦋 🍀 🐝 🏵️ 🐞 🐞 🐞 🐞 🏺"},
    {"circus", 278, 230, {1, 0.4, 0.4}, "🤹 🦁 🐘 🎠 🎫 🎈 🎺 🍿 🥁 🍬 🎪 🤡"},
    {"dog",
     278,
     278,
     {0.95, 0.7, 0.35},
     "🐶 🐩 🐕‍🦺 🧸 🍖 🦴 🎾 🥏 🧦 🏠 🐾 🥇"},
    {"tandry", 273, 270, {1, 0.5, 0.8}, "🍭 🍬 🧁 🍩 🍫 🍨 🍰 🍧 🍡 🎂 🍓"},
    {"vampire",
     279,
     174,
     {0.75, 0.15, 0.35},
     "🧛 🦇 🏚️ 🌹 🍷 🐈‍⬛ 🗝️ 🪦 🧄 🩸 🌙 💋 💋 💋"},
    {"japan", 266, 237, {1, 0.6, 0.7}, "🎎 🎏 🏯 🏮 🍣 🍡 🍵 🌸 🍙 🪭 🎐 👺 👺"},
    {"halloween",
     211,
     145,
     {0.95, 0.5, 0.1},
     "🎃 👻 🍬 🦇 🐈‍⬛ 🧟 🍎 🧹 🌽 🌕 🦉 💀 💀"},
    {"polar",
     220,
     220,
     {0.45, 0.8, 1},
     "🐧 🦭 🐋 🦊 🦌 🐻‍❄️ 🧊 🛷 🧤 🧣 ❄️ 🌌 ⛄ ⛄"},
    {"hiphop", 220, 229, {0.7, 0.4, 1}, "🎤 🎧 🛼 👟 🧢 📀 🎹 🥁 🎸 🎶 🌟 🍾 👑"},
    {"magic",
     220,
     220,
     {0.55, 0.35, 0.95},
     "🤡 🎩 🐇 🃏 🧞 🎲 🎀 🧤 🎭 🎈 🌟 🎪 🧙"},
    {"diamond777", 449, 129, {0.95, 0.25, 0.35}, "777 77 7 BAR 🔔 🍒 - 🍋 💎"},
};

constexpr Ink kOutlines[] = {{0.45, 0.05, 0.12}, {0.1, 0.25, 0.5}, {0.35, 0.08, 0.45}, {0.05, 0.35, 0.2}};

// Bonus, scatter and wild symbols have the same colours in all rooms, so that one glance is enough.
constexpr Ink kKinds[] = {{}, {}, {0.16, 0.62, 0.3}, {0.2, 0.35, 0.9}, {0.85, 0.12, 0.25}};
constexpr int kBest = 2;  // symbols that lie on a plate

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

void drawPlate(const Picture& picture, int width, int height, Ink color) {
    constexpr double kMargin = 5;
    const paint::Canvas cairo(picture);
    paint::roundBox(cairo, (widthOf(picture) - width) / 2.0 + kMargin, kMargin, width - 2 * kMargin,
                    height - 2 * kMargin, 16);
    paint::Gradient::down(0, height)
        .add(0, paint::lighter(color, 0.35))
        .add(0.5, paint::darker(color, 0.1))
        .add(1, paint::darker(color, 0.55))
        .use(cairo);
    cairo_fill_preserve(cairo);
    paint::ink(cairo, paint::lighter(color, 0.65), 0.9);
    cairo_set_line_width(cairo, 2);
    cairo_stroke(cairo);
}

// A fine light line and a halo around it: dark figures stand out from dark reels.
Picture rimmed(const Picture& figure, Ink color) {
    constexpr int kHalo = 12, kSteps = 12;
    constexpr double kRim = 1.3;
    const int width = widthOf(figure) + 2 * kHalo, height = heightOf(figure) + 2 * kHalo;
    const double x = width / 2.0, y = height / 2.0;
    const Picture halo = emptyPicture(width, height), picture = emptyPicture(width, height);
    props::place(halo, paint::silhouette(figure, paint::lighter(color, 0.35), 0.55), x, y);
    paint::soften(halo, 4);
    const paint::Canvas cairo(picture);
    paint::put(cairo, halo, x, y);
    const Picture rim = paint::silhouette(figure, paint::lighter(color, 0.75), 0.9);
    for (int i = 0; i < kSteps; ++i) {
        const double angle = paint::kTau * i / kSteps;
        paint::put(cairo, rim, x + kRim * std::cos(angle), y + kRim * std::sin(angle));
    }
    paint::put(cairo, figure, x, y, 0, 4);
    return picture;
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
    const double room = std::min<double>(width, cell);
    const Ink color = symbol.kind == Kind::Plain ? family.color : kKinds[static_cast<size_t>(symbol.kind)];
    if (!title.empty()) {
        const int margin = std::min(width, height) / 24;
        props::place(picture,
                     props::panel(width - 2 * margin, height - 2 * margin, paint::darker(color, 0.25)),
                     width / 2.0, height / 2.0);
    } else if (symbol.id <= kBest) {
        drawPlate(picture, std::min(width, static_cast<int>(cell * 1.25)), height, color);
    }
    const double share = !title.empty() ? 0.66 : symbol.id <= kBest ? 0.8 : 0.88;
    const int size = static_cast<int>(room * share);
    const Ink outline = kOutlines[static_cast<size_t>(symbol.id) % std::size(kOutlines)];
    const Picture front = rimmed(
        isEmoji(face) ? props::figure(face, size) : props::lettering(face, size, outline), family.color);
    const Picture light = props::glow(static_cast<int>(cell * 1.1), paint::lighter(color, 0.3));
    // A tall symbol shows itself in each row: the window's edge may cut it anywhere.
    for (int row = 0; row < symbol.length; ++row) {
        const double top = cell * row, middle = top + cell * (title.empty() ? 0.5 : 0.4);
        if (!title.empty()) props::place(picture, light, width / 2.0, middle);
        props::place(picture, front, width / 2.0, middle, width * 0.98);
        if (title.empty()) continue;
        props::place(picture, props::lettering(title, static_cast<int>(room * 0.24), outline), width / 2.0,
                     top + cell * 0.82, width * 0.84);
    }
    return picture;
}

}  // namespace sample
