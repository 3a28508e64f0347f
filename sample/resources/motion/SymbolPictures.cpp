#include "SymbolPictures.h"

#include <algorithm>
#include <cmath>

#include "TallFigures.h"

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
     "💎 💍 👑 📿 🏆 •ruby •emerald 🌟 🦪 🎁 ⌚ 💖 💖 💖"},
    {"russia", 283, 275, {0.4, 0.7, 1}, "🪆 🐻 🦢 🛷 🧣 🥞 🫖 🌲 🧤 •domes ⛄ 🦊"},
    {"sea",
     283,
     275,
     {0.2, 0.75, 0.9},
     "🐬 🐢 🐙 🦀 🐠 🐡 🪼 🐚 🦑 🐋 🔱 🧜‍♀️"},
    {"cowboy",
     267,
     267,
     {0.95, 0.65, 0.3},
     "🐎 🚂 🦅 🪕 🥾 🌵 🧨 🍺 ⛏️ 💰 🌟 •sheriff"},
    {"pirate",
     282,
     238,
     {0.25, 0.65, 0.8},
     "🦜 •map 🧭 ⚓ •galleon 🔭 🗡️ 🐙 🥥 •bomb 🏝️ 💀"},
    {"egypt",
     256,
     266,
     {0.95, 0.75, 0.25},
     "🐪 🐍 🐈‍⬛ 🏺 🪲 🧿 🌙 ☀️ 🌴 •pyramid 📜 👸🏾 👸🏾 👸🏾 "
     "👸🏾",
     "👸🏾"},
    {"exploration",
     270,
     272,
     {0.4, 0.75, 0.45},
     "🗿 🐒 🦜 🧭 🔦 🗝️ 🌿 🥾 🪔 •chest 🛕 🐯 🐯 🐯 🐯"},
    {"sword", 265, 205, {0.55, 0.6, 0.95}, "🐉 🤴 🧝 🦄 🏹 🛡️ 🪓 📜 ⚗️ 🏰 🗡️"},
    {"science", 218, 170, {0.3, 0.9, 0.6}, "🤖 🧪 🔬 🧬 🧲 💡 🔋 🧫 🛸 🚀 🧠 🧠"},
    {"wolf", 279, 265, {0.5, 0.55, 0.9}, "🐺 🦅 🦌 🐗 🦊 🦉 🌲 🍄 🍂 🌕 🐾 🐾"},
    {"flower",
     250,
     185,
     {1, 0.55, 0.75},
     "🧚‍♀️ 🌹 🌷 🌻 🍄 🌸 🌼 🦋 🍀 🐝 🏵️ 🐞 🐞 🐞 🐞 🫙"},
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
     "🧛 🦇 •castle 🌹 🍷 🐈‍⬛ 🗝️ 🪦 🧄 🩸 🌙 💋 💋 💋"},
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
     "🐧 🦭 🐋 🦊 🦌 🐻‍❄️ 🧊 🛷 🧤 🧣 ❄️ •lights ⛄ ⛄"},
    {"hiphop", 220, 229, {0.7, 0.4, 1}, "🎤 🎧 🛼 👟 🧢 📀 🎹 🥁 🎸 🪩 🌟 🍾 👑"},
    {"magic",
     220,
     220,
     {0.55, 0.35, 0.95},
     "🤡 🎩 🐇 🃏 🧞 🎲 🎀 🧤 🎭 🎈 🌟 🎪 🧙",
     "🧙"},
    {"diamond777", 449, 129, {0.95, 0.25, 0.35}, "777 77 7 BAR 🔔 🍒 - 🍋 💎"},
};

constexpr Ink kOutlines[] = {{0.45, 0.05, 0.12}, {0.1, 0.25, 0.5}, {0.35, 0.08, 0.45}, {0.05, 0.35, 0.2}};

// Bonus, scatter and wild symbols have the same colours in all rooms, so that one glance is enough.
constexpr Ink kKinds[] = {{}, {}, {0.16, 0.62, 0.3}, {0.2, 0.35, 0.9}, {0.85, 0.12, 0.25}};
constexpr int kBest = 2;  // symbols that lie on a plate
// Where cells are wide, plates fill them, each in its own colour; only the best three shine.
constexpr Ink kWidePlates[] = {{0.95, 0.05, 0.12},
                               {1, 0.62, 0.02},
                               {0.05, 0.4, 1},
                               {0.3, 0.1, 0.42},
                               {0.06, 0.32, 0.28},
                               {0.36, 0.08, 0.2},
                               {},
                               {0.08, 0.2, 0.4}};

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

constexpr double kPlateMargin = 5;

void outlinePlate(cairo_t* cairo, double middle, int width, int height, double margin) {
    paint::roundBox(cairo, middle - width / 2.0 + margin, margin, width - 2 * margin, height - 2 * margin,
                    16);
}

void drawPlate(const Picture& picture, int width, int height, Ink color) {
    const paint::Canvas cairo(picture);
    const double middle = widthOf(picture) / 2.0;
    outlinePlate(cairo, middle, width, height, kPlateMargin);
    paint::Gradient::down(0, height)
        .add(0, paint::lighter(color, 0.35))
        .add(0.5, paint::darker(color, 0.1))
        .add(1, paint::darker(color, 0.55))
        .use(cairo);
    cairo_fill_preserve(cairo);
    paint::Gradient::round(middle, height * 0.45, 0, std::min(width, height) * 0.55)
        .add(0, paint::kWhite, 0.45)
        .add(1, paint::kWhite, 0)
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

std::string heroOf(const Theme& theme) {
    const SymbolFamily& family = familyOf(theme);
    return *family.hero ? family.hero : words(family.faces).front();
}

Picture symbolPicture(const Theme& theme, const Symbol& symbol) {
    const SymbolFamily& family = familyOf(theme);
    const std::string face = words(family.faces).at(static_cast<size_t>(symbol.id) - 1);
    const int width = family.cellWidth / 2, height = family.cellHeight * symbol.length / 2;
    const double cell = family.cellHeight / 2.0, room = std::min<double>(width, cell);
    const Picture picture = emptyPicture(width, height);
    if (symbol.isBlank()) return picture;
    const std::string title = caption(theme, symbol);
    const int plate = std::min(width, static_cast<int>(cell * 1.25));
    const bool wide = width > 2 * cell, best = symbol.id <= kBest + theme.tallFirst;
    const auto front = [&](double share) {
        const int size = static_cast<int>(room * share);
        const Ink outline = kOutlines[static_cast<size_t>(symbol.id) % std::size(kOutlines)];
        return rimmed(symbol.length > 1 ? tallFigure(face, plate, height, symbol.length)
                      : isEmoji(face)   ? props::figure(face, size)
                                        : props::lettering(face, size * (wide ? 3 : 2) / 2, outline),
                      family.color);
    };
    if (title.empty()) {
        if (wide) {
            drawPlate(picture, width, height, kWidePlates[static_cast<size_t>(symbol.id) - 1]);
        } else if (best) {
            drawPlate(picture, plate, height, family.color);
        }
        const Picture figure = front(best && !wide ? 0.8 : 0.88);
        if (symbol.length == 1) {
            props::place(picture, figure, width / 2.0, height / 2.0, width);
            return picture;
        }
        const paint::Canvas cairo(picture);
        outlinePlate(cairo, width / 2.0, plate, height, kPlateMargin + 1);
        cairo_clip(cairo);
        paint::put(cairo, figure, width / 2.0, height / 2.0);
        return picture;
    }
    constexpr int margin = 2;  // they also fall on other symbols, which mustn't look out below
    const Ink color = paint::darker(kKinds[static_cast<size_t>(symbol.kind)], 0.25);
    props::place(picture, props::panel(width - 2 * margin, height - 2 * margin, color), width / 2.0,
                 height / 2.0);
    // The word lies below the figure, or beside it where the cell is wide.
    const double x = width * (wide ? 0.24 : 0.5), y = cell * (wide ? 0.5 : 0.4);
    props::place(picture, props::glow(static_cast<int>(cell * 1.1), paint::lighter(family.color, 0.3)), x, y);
    props::place(picture, front(wide ? 0.8 : 0.64), x, y, width * 0.98);
    const Ink outline = paint::darker(color, 0.6);
    const Picture word = props::lettering(title, static_cast<int>(room * (wide ? 0.66 : 0.24)), outline);
    props::place(picture, word, width * (wide ? 0.64 : 0.5), cell * (wide ? 0.5 : 0.8),
                 width * (wide ? 0.6 : 0.84));
    return picture;
}

}  // namespace sample
