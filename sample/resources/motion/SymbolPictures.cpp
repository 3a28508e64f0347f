/*
 * Draws the still picture of a reel symbol at half the size of its cell. symbolPicture finds the
 * theme's row in kFamilies, picks the face by the symbol's id and fills a Card; drawPlain takes it
 * when the caption is empty, drawSpecial when there is a word to show. Both draw into the Card's
 * own picture, which can be lower than the cell and is finally placed in its middle. Faces pass
 * through rimmed() on the way, and no state is kept between calls.
 */
#include "SymbolPictures.h"

#include <algorithm>
#include <cmath>

#include "TallFigures.h"

namespace sample {

namespace {

// The faces are split by spaces, and the symbol with id n takes the nth. Their order is thus
// fixed, and a place without a face of its own still needs a word: the "-" of diamond777 holds
// place 7, so that 🍋 stays 8 and 💎 stays 9. Repeated faces, as at the end of egypt, serve several
// ids.
constexpr SymbolFamily kFamilies[] = {
    {"farm", 280, 270, {0.45, 0.8, 0.3}, "🐄 🐖 🐑 🐓 🌽 🥕 🍅 🍆 🥚 🚜 🌻 🐴", 28},
    {"classic", 277, 270, {0.95, 0.3, 0.25}, "7 💎 🔔 BAR 🍒 🍋 🍇 🍉 🍏 🎰 🎁 👑"},
    {"africa", 279, 205, {0.95, 0.6, 0.2}, "🦒 🦁 🐘 🦓 🐊 🐆 🌴 🥭 🍌 🛖 🌍 🦍"},
    {"cars", 283, 275, {0.3, 0.6, 1}, "🏎️ 🚓 🚙 🚕 🏍️ 🚚 🛢️ 🔧 🔑 🏆 🚦 🏁"},
    {"jewelry",
     277,
     267,
     {0.8, 0.4, 1},
     "💎 💍 👑 📿 🏆 •ruby •emerald 🌟 🦪 🎁 ⌚ 💖 💖 💖",
     28},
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
     "🐎 🚂 🦅 🪕 🥾 🌵 🧨 🍺 ⛏️ 💰 🌟 •sheriff",
     28},
    {"pirate",
     282,
     238,
     {0.25, 0.65, 0.8},
     "🦜 •map 🧭 ⚓ •galleon 🔭 🗡️ 🐙 🥥 •bomb 🏝️ 💀",
     24,
     "",
     0.68},
    {"egypt",
     256,
     266,
     {0.95, 0.75, 0.25},
     "🐪 🐍 🐈‍⬛ 🏺 🪲 🧿 🌙 ☀️ 🌴 •pyramid 📜 👸🏾 👸🏾 👸🏾 "
     "👸🏾",
     0,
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
     "🐶 🐩 🐕‍🦺 🧸 🍖 🦴 🎾 🥏 🧦 🏠 🐾 🥇",
     24},
    {"tandry", 273, 270, {1, 0.5, 0.8}, "🍭 🍬 🧁 🍩 🍫 🍨 🍰 🍧 🍡 🎂 🍓", 28},
    {"vampire",
     279,
     174,
     {0.75, 0.15, 0.35},
     "🧛 🦇 •castle 🌹 🍷 🐈‍⬛ 🗝️ 🪦 🧄 🩸 🌙 💋 💋 💋"},
    {"japan",
     266,
     237,
     {1, 0.6, 0.7},
     "🎎 🎏 🏯 🏮 🍣 🍡 🍵 🌸 🍙 🪭 🎐 👺 👺",
     0,
     "",
     0.8,
     false,
     true},
    {"halloween",
     211,
     145,
     {0.95, 0.5, 0.1},
     "🎃 👻 🍬 🦇 🐈‍⬛ 🧟 🍎 🧹 🌽 🌕 🌕 💀 💀"},
    {"polar",
     220,
     220,
     {0.45, 0.8, 1},
     "🐧 🦭 🐋 🦊 🦌 🐻‍❄️ 🧊 🛷 🧤 🧣 ❄️ •lights ⛄ ⛄",
     0,
     "",
     0.8,
     true},
    {"hiphop",
     220,
     229,
     {0.7, 0.4, 1},
     "🎤 🎧 🛼 👟 🧢 📀 🎹 🥁 🎸 🪩 🌟 🍾 👑",
     0,
     "",
     0.8,
     true},
    {"magic",
     220,
     220,
     {0.55, 0.35, 0.95},
     "🤡 🎩 🐇 🃏 🧞 🎲 🎀 🧤 🎭 🎈 🌟 🌟 🧙",
     0,
     "🧙",
     0.8,
     true},
    {"diamond777", 449, 129, {0.95, 0.25, 0.35}, "777 77 7 BAR 🔔 🍒 - 🍋 💎"},
};
static_assert(hasAllMachines(kFamilies));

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

// An empty result marks a plain symbol: symbolPicture chooses between drawPlain and drawSpecial by
// it. A wild symbol with factor 3 reads "WILD X3", one with factor 1 just "WILD".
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
        .add(0, paint::darker(color, 0.1))
        .add(0.5, paint::darker(color, 0.35))
        .add(1, paint::darker(color, 0.7))
        .use(cairo);
    // Keeps the path, which a plain cairo_fill would clear; the highlight and the light edge below
    // need the same outline again.
    cairo_fill_preserve(cairo);
    paint::Gradient::round(middle, height * 0.45, 0, std::min(width, height) * 0.55)
        .add(0, paint::lighter(color, 0.5), 0.4)
        .add(1, paint::kWhite, 0)
        .use(cairo);
    cairo_fill_preserve(cairo);
    paint::ink(cairo, paint::lighter(color, 0.65), 0.9);
    cairo_set_line_width(cairo, 2);
    cairo_stroke(cairo);
}

// A fine light line and a halo around it: dark figures stand out from dark reels.
Picture rimmed(const Picture& figure, Ink color) {
    // Room on every side, so that the softened halo and the rim aren't cut off: a figure of 100 by
    // 80 gives a picture of 124 by 104.
    constexpr int kHalo = 12, kSteps = 12;
    constexpr double kRim = 1.3;
    const int width = widthOf(figure) + 2 * kHalo, height = heightOf(figure) + 2 * kHalo;
    const double x = width / 2.0, y = height / 2.0;
    const Picture halo = emptyPicture(width, height), picture = emptyPicture(width, height);
    props::place(halo, paint::silhouette(figure, paint::lighter(color, 0.35), 0.55), x, y);
    // Softened before anything else is drawn, in a picture of its own, so the rim and the figure
    // stay sharp.
    paint::soften(halo, 4);
    const paint::Canvas cairo(picture);
    paint::put(cairo, halo, x, y);
    const Picture rim = paint::silhouette(figure, paint::lighter(color, 0.75), 0.9);
    // Twelve silhouettes shifted by 1.3 pixels in a circle, 30 degrees apart, make a thicker
    // shape; the figure then covers its middle and leaves a thin line around itself.
    for (int i = 0; i < kSteps; ++i) {
        const double angle = paint::kTau * i / kSteps;
        paint::put(cairo, rim, x + kRim * std::cos(angle), y + kRim * std::sin(angle));
    }
    paint::put(cairo, figure, x, y, 0, 4);
    return picture;
}

// What a symbol's picture is drawn from.
struct Card {
    // These two are references, so a Card mustn't outlive the call of symbolPicture that fills it.
    const SymbolFamily& family;
    const Symbol& symbol;
    std::string face;
    Picture picture;
    int width, height;
    double cell;  // the height of a row
    bool wide;    // much wider than high
};

Picture faceOf(const Card& card, double share) {
    // The smaller side counts, so the face fits a single row even when the symbol covers several.
    // Lettering grows by half where the cell is wide: size 56 becomes 84, and elsewhere it stays
    // 56.
    const int size = static_cast<int>(std::min<double>(card.width, card.cell) * share);
    const Ink outline = kOutlines[static_cast<size_t>(card.symbol.id) % std::size(kOutlines)];
    return rimmed(isEmoji(card.face) ? props::figure(card.face, size)
                                     : props::lettering(card.face, size * (card.wide ? 3 : 2) / 2, outline),
                  card.family.color);
}

void drawPlain(const Card& card, bool isBest) {
    // In cells that aren't wide a plate is at most 1.25 times as wide as a row is high. One of the
    // best in pirate has a picture 141 wide and rows of 119 - 12 = 107, so its plate is 133 wide.
    const int plate = card.wide ? card.width : std::min(card.width, static_cast<int>(card.cell * 1.25));
    if (card.wide || isBest) {
        const Ink color =
            card.wide ? kWidePlates[static_cast<size_t>(card.symbol.id) - 1] : card.family.color;
        drawPlate(card.picture, plate, card.height, color);
    }
    const double x = card.width / 2.0, y = card.height / 2.0;
    if (card.symbol.length == 1)
        return props::place(card.picture, faceOf(card, isBest && !card.wide ? 0.8 : 0.88), x, y, card.width);
    const paint::Canvas cairo(card.picture);
    // The plate's edge is 2 wide and centred on margin 5, so it reaches from 4 to 6. Clipping at 6
    // keeps the tall figure, whose halo sticks out, from painting over it.
    outlinePlate(cairo, x, plate, card.height, kPlateMargin + 1);
    cairo_clip(cairo);
    const Picture figure = tallFigure(card.face, plate, card.height, card.symbol.length);
    paint::put(cairo, rimmed(figure, card.family.color), x, y);
}

// A framed card. One that covers its reel says in each row what it is.
void drawSpecial(const Card& card, const std::string& title) {
    constexpr int kMargin = 2;  // they also fall on other symbols, which mustn't look out below
    const Ink color = paint::darker(kKinds[static_cast<size_t>(card.symbol.kind)], 0.25);
    props::place(card.picture, props::panel(card.width - 2 * kMargin, card.height - 2 * kMargin, color),
                 card.width / 2.0, card.height / 2.0);
    // A word beside the figure can be much higher, 0.66 of the smaller side, than one that shares
    // the height with it, 0.24.
    const int height = static_cast<int>(std::min<double>(card.width, card.cell) * (card.wide ? 0.66 : 0.24));
    const Picture word = props::lettering(title, height, paint::darker(color, 0.6));
    const Picture light =
        props::glow(static_cast<int>(card.cell * 1.1), paint::lighter(card.family.color, 0.3));
    // The word lies below the figure, or beside it where the cell is wide.
    const bool isAbove = card.symbol.kind == Kind::Wild && card.family.wildAbove;
    const double x = card.width * (card.wide ? 0.24 : 0.5);
    // Shares of a row's height. Normally the figure is at 0.4 and the word at 0.8, or at the
    // family's own bonusWord for a bonus; with wildAbove a wild symbol has its word at 0.2 and its
    // figure lower, at 0.6.
    const double figureY = card.wide ? 0.5 : isAbove ? 0.6 : 0.4;
    const double below = card.symbol.kind == Kind::Bonus ? card.family.bonusWord : 0.8;
    const double wordY = card.wide ? 0.5 : isAbove ? 0.2 : below;
    for (int row = 0; row < card.symbol.length; ++row) {
        // Rows are stepped in fractions, not whole pixels: with a cell of 118.5 they begin at 0,
        // 118.5 and 237.
        const double top = card.cell * row, y = top + card.cell * figureY;
        props::place(card.picture, light, x, y);
        props::place(card.picture, faceOf(card, card.wide ? 0.8 : 0.64), x, y, card.width * 0.98);
        props::place(card.picture, word, card.width * (card.wide ? 0.64 : 0.5), top + card.cell * wordY,
                     card.width * (card.wide ? 0.6 : 0.84));
    }
}

}  // namespace

// The reference points into the constant table, so it stays valid for the whole run.
const SymbolFamily& familyOf(const Theme& theme) { return *rowOf(kFamilies, theme); }

std::string heroOf(const Theme& theme) {
    const SymbolFamily& family = familyOf(theme);
    // Only an empty hero falls back to the first face, so the pointer must not be null: egypt
    // names 👸🏾 although its faces begin with 🐪, and farm gets 🐄.
    return *family.hero ? family.hero : words(family.faces).front();
}

Picture symbolPicture(const Theme& theme, const Symbol& symbol) {
    const SymbolFamily& family = familyOf(theme);
    // The height is rounded up after the rows are multiplied, so an odd cell loses nothing: one
    // row of 237 gives 119, two rows give 237.
    const int width = family.cellWidth / 2, height = (family.cellHeight * symbol.length + 1) / 2;
    const Picture picture = emptyPicture(width, height);
    // Leaves before the face is looked up, so a blank symbol needs none in the list; for others,
    // at() throws when the id has no face.
    if (symbol.isBlank()) return picture;
    const std::string title = caption(theme, symbol);
    const bool isBest = symbol.id <= kBest + theme.tallFirst;
    // The others don't reach the edge of their cell.
    const int apart = isBest || !title.empty() ? family.apart / 2 : 0;
    // The gap is taken from the height and shared by both ends: a scatter in pirate is 119 - 12 =
    // 107 high and is centred in 119, which leaves 6 above and 6 below.
    const double cell = family.cellHeight / 2.0 - apart;
    const Card card{family,
                    symbol,
                    words(family.faces).at(static_cast<size_t>(symbol.id) - 1),
                    emptyPicture(width, height - apart),
                    width,
                    height - apart,
                    cell,
                    width > 2 * cell};
    title.empty() ? drawPlain(card, isBest) : drawSpecial(card, title);
    props::place(picture, card.picture, width / 2.0, height / 2.0);
    return picture;
}

}  // namespace sample
