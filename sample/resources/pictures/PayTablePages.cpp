/*
 * Draws a machine's pay table one page at a time: page 1 shows what the symbols pay, page 2 the
 * rules, and any other number the pay lines. payTablePage paints the ground and the panel first,
 * then hands its canvas to amounts, rules or lines, which lay out their grids inside the rectangle
 * given by kLeft, kTop, kWidth and kBottom. Symbols, pays and lines come from symbolsOf, payOf and
 * payLines, while the wording of special rules stands in kOwnRules. Most helpers take a centre
 * point; field takes its upper left corner.
 */
#include <algorithm>

#include "Landscapes.h"
#include "Layers.h"
#include "Rooms.h"
#include "motion/SymbolPictures.h"
#include "sample/PayLines.h"
#include "sample/Pays.h"

namespace sample {

using namespace paint;

namespace {

// As it stands in one cell, even if it covers three on the reels.
void symbolOn(cairo_t* cairo, const Theme& theme, Symbol symbol, double x, double y, double width,
              double height) {
    // symbol is a copy, so cutting its length here leaves the caller's one as it was.
    symbol.length = 1;
    const Picture picture = symbolPicture(theme, symbol);
    // The smaller ratio wins, so the picture keeps its proportions and fits both ways: one of 200
    // by 100 in a space of 100 by 80 gets min(0.5, 0.8) = 0.5.
    const double scale = std::min(width / widthOf(picture), height / heightOf(picture));
    cairo_save(cairo);
    // Moved first and scaled second, so x and y stay in the page's units and mark the symbol's
    // middle.
    cairo_translate(cairo, x, y);
    cairo_scale(cairo, scale, scale);
    put(cairo, picture, 0, 0);
    cairo_restore(cairo);
}

// How textOn reads its x: as the text's left edge or as its middle.
enum class Align { Left, Middle };

// The style is built at the first call and lives until the program ends, so the reference stays
// valid wherever textOn uses it as its default.
const LetterStyle& plainLetters() {
    static const LetterStyle style{.top = kWhite,
                                   .middle = kWhite,
                                   .bottom = rgb(0xe6d8ff),
                                   .rim = kWhite,
                                   .outline = rgb(0x2a0f4c),
                                   .font = "League Spartan Bold",
                                   .metal = false};
    return style;
}

void textOn(cairo_t* cairo, const std::string& text, double x, double y, double size,
            Align align = Align::Middle, const LetterStyle& style = plainLetters()) {
    const Picture picture = letters(text, size, style);
    // put centres a picture on its point, so text aligned left moves right by half its width:
    // letters 60 wide at x = 100 are put at 130 and begin at 100.
    put(cairo, picture, align == Align::Left ? x + widthOf(picture) / 2.0 : x, y);
}

// A field of the board, sunken so that what stands in it shines.
void field(cairo_t* cairo, double x, double y, double width, double height, Ink line, double opacity) {
    roundBox(cairo, x, y, width, height, 12);
    Gradient::down(y, y + height).add(0, kBlack, 0.5).add(1, kBlack, 0.26).use(cairo);
    // The path has to survive the fill, because the border is stroked along the same box.
    cairo_fill_preserve(cairo);
    ink(cairo, line, opacity);
    cairo_set_line_width(cairo, 1.5);
    cairo_stroke(cairo);
}

// How many in a line, on a coin of its own: beside the amount it would read as a factor.
void countOn(cairo_t* cairo, int count, double x, double y, double radius) {
    cairo_arc(cairo, x, y, radius, 0, kTau);
    Gradient::down(y - radius, y + radius).add(0, kLightGold).add(0.5, kGold).add(1, kDarkGold).use(cairo);
    cairo_fill(cairo);
    const Text text(cairo, std::to_string(count), "League Spartan Bold", radius * 1.5);
    // Pango draws from the layout's upper left corner, and the text's box may begin away from it.
    // Taking off the box's own offset as well as half its size brings the box's middle onto the
    // coin's centre.
    cairo_move_to(cairo, x - text.box.x - text.box.width / 2.0, y - text.box.y - text.box.height / 2.0);
    ink(cairo, rgb(0x4a2200));
    pango_cairo_show_layout(cairo, text.layout);
}

// The right edge is 44 + 872 = 916 and the height 462 - 78 = 384. All three pages divide these up,
// so a change here moves every one of them.
constexpr double kLeft = 44, kTop = 78, kWidth = 872, kBottom = 462;  // the board's inside
constexpr double kGap = 10;

// What each symbol pays: the best three large, the others below in full rows.
void amounts(cairo_t* cairo, const Theme& theme) {
    // The first three paying symbols get the large gold cards and the first one the legend, so
    // symbolsOf has to give the best payers first, and a theme needs at least three plain symbols
    // that aren't blank.
    constexpr size_t kBest = 3;
    constexpr double kBestHeight = 150, kLegend = 30;
    std::vector<Symbol> paying;
    for (const Symbol& symbol : symbolsOf(theme)) {
        if (symbol.kind == Kind::Plain && !symbol.isBlank()) paying.push_back(symbol);
    }
    // Draws the i-th paying symbol in a field with its upper left corner at x, y. A machine with
    // three reels has a single amount for each symbol and gets a layout of its own.
    const auto card = [&](size_t i, double x, double y, double width, double height) {
        const bool best = i < kBest, single = theme.reels == 3;
        // Amounts run from a line over all reels down to three in a line: five reels give 5, 4 and
        // 3, three reels just 3.
        const int lengths = theme.reels - 2;
        // A single amount stands below its symbol, which is as wide as the field then.
        const double middle = x + width * (single ? 0.5 : best ? 0.32 : 0.3);
        const double center = y + height * (single ? 0.36 : 0.5);
        const double size = single ? 34 : height / (best ? 4.2 : 3.9), step = height * 0.3;
        const double left = single ? middle - 30 : x + width * 0.655;
        field(cairo, x, y, width, height, best ? kGold : kWhite, best ? 0.9 : 0.25);
        if (best) glowAt(cairo, middle, center, height * (single ? 0.35 : 0.6), familyOf(theme).color, 0.55);
        symbolOn(cairo, theme, paying[i], middle, center, width * (single ? 0.96 : 0.54),
                 height * (single ? 0.62 : 0.9));
        for (int line = 0; line < lengths; ++line) {
            const int length = theme.reels - line;
            const double at = single ? y + height * 0.82 : y + height / 2 + step * (line - 1);
            countOn(cairo, length, left, at, size * 0.42);
            textOn(cairo, std::to_string(payOf(theme, paying[i], length)), left + size * 0.62, at, size,
                   Align::Left, best ? goldLetters(rgb(0x3a1500)) : plainLetters());
        }
    };
    // Two gaps lie between three cards: (872 - 20) / 3 = 284, so they start at 44, 338 and 632,
    // and the last one ends at the board's right edge, 916.
    const double third = (kWidth - 2 * kGap) / 3;
    for (size_t i = 0; i < kBest; ++i)
        card(i, kLeft + static_cast<double>(i) * (third + kGap), kTop, third, kBestHeight);
    // Up to four others share one row, more are split into two.
    const size_t others = paying.size() - kBest, rows = others > 4 ? 2 : 1;
    // What is left between the large cards and the legend, less a gap above each row: one row is
    // 462 - 30 - 78 - 150 - 10 = 194 high, two are (204 - 20) / 2 = 92 each.
    const double height = (kBottom - kLegend - kTop - kBestHeight - kGap * static_cast<double>(rows)) /
                          static_cast<double>(rows);
    for (size_t row = 0, i = kBest; row < rows; ++row) {
        // The first row takes the larger half and the second whatever remains: seven others stand
        // as 4 and 3. i runs on through both rows, which is why the rest can be counted from it.
        const size_t columns = row == 0 ? (others + rows - 1) / rows : paying.size() - i;
        // Each row fills the whole width with its own number of cards: four are 882 / 4 - 10 =
        // 210.5 wide, three are 284.
        const double width = (kWidth + kGap) / static_cast<double>(columns) - kGap;
        const double y = kTop + kBestHeight + kGap + static_cast<double>(row) * (height + kGap);
        for (size_t column = 0; column < columns; ++column, ++i)
            card(i, kLeft + static_cast<double>(column) * (width + kGap), y, width, height);
    }
    textOn(cairo,
           std::to_string(theme.reels) +
               " in a line: " + std::to_string(payOf(theme, paying.front(), theme.reels)) + " line bets",
           kLeft + kWidth / 2, kBottom - 8, 19);
}

constexpr const char* kChoice = "Three anywhere let you choose free spins";
constexpr const char* kFlyingWilds = "Wild symbols may fly onto the reels";
constexpr const char* kGrowingWild = "A wild symbol may grow over its whole reel";

// What a machine does beyond the common rules, or in their place.
struct OwnRules {
    const char* room;
    const char* feature;
    const char* about = "";  // the symbol that this feature is about; left out: the best one
    const char* scatter = "";
    const char* bonus = "";
    const char* lies = "";  // the sign that lies on symbols and is gathered
};
// A row may stop early, and an empty string holds the place of a field it skips. Texts for scatter
// and bonus replace the common rule, while a feature gets a row of its own on the page.
constexpr OwnRules kOwnRules[] = {
    {"classic", kFlyingWilds, "wild"},
    {"africa", "Three animals alike in the bonus game win one of the big prizes"},
    {"cars", kGrowingWild, "wild"},
    {"jewelry", "The number on a wild symbol multiplies its lines", "wild2"},
    {"russia", kGrowingWild, "wild"},
    {"sea", "A wild symbol may make others wild", "wild"},
    {"cowboy", "Winning scatter symbols uncover coins", "scatter"},
    {"pirate", kFlyingWilds, "wild", "", "Loads the cannon, which starts the bonus game"},
    {"egypt", "The number on a wild symbol multiplies its lines", "wild_x2"},
    {"exploration", "A win may count up to four times", "", kChoice},
    {"sword", "5, 8 or 11 hearts on the symbols win a jackpot", "", "", "", "💚"},
    {"science", "5, 8 or 11 batteries on the symbols win a jackpot", "", "", "", "🔋"},
    {"wolf", "A symbol may multiply its lines", "", kChoice},
    {"flower", "20 jars win the coins above the reels", "10"},
    {"circus", "5, 8 or 11 lollipops on the symbols win a jackpot", "", "", "", "🍭"},
    {"dog", "Symbols may turn wild, and wild ones may bring coins", "wild"},
    {"tandry", "A wild symbol may multiply its lines", "wild"},
    {"vampire", "Blood fills the bar: then free spins come at night, with more wild symbols", "blood",
     kChoice},
    {"japan", "Wild symbols may bring coins", "wild", "Three anywhere bring coins",
     "Three turn the wheel of free spins"},
    {"halloween", "Five candies or more win a jackpot, if the bet is high enough", "3", kChoice},
    {"polar", "Wild symbols fill the bar that leads to the penguins", "wild", kChoice},
    {"hiphop", "Collect the symbol above the reels: the full bar pays, and more in time"},
    {"magic", "3, 5 or 11 clowns turn into wild symbols"},
    {"diamond777", "Four diamonds or more win a jackpot, if the bet is high enough", "wild"},
};

// A machine without a row gets an empty feature, so its page shows the common rules alone.
OwnRules ownRules(const Theme& theme) {
    const OwnRules* own = rowOf(kOwnRules, theme);
    return own ? *own : OwnRules{theme.name, ""};
}

// In as few lines as fit the width, which letters of this size fill with so many.
std::vector<std::string> wrapped(const std::string& text, size_t longest) {
    std::vector<std::string> lines(1);
    for (const std::string& word : words(text)) {
        // The sum leaves out the joining space, so with >= a line of several words holds at most
        // longest bytes, that space included. With 52, "Five candies or more win a jackpot, if the
        // bet is" has 49, and "high" would make 49 + 4 = 53, so it starts the next line. A longer
        // single word stays whole on a line of its own.
        if (!lines.back().empty() && lines.back().size() + word.size() >= longest) lines.emplace_back();
        lines.back() += (lines.back().empty() ? "" : " ") + word;
    }
    return lines;
}

// Collects pairs of a symbol and its rule, at most one for each special kind and one for the
// machine's feature, then spreads them over the board.
void rules(cairo_t* cairo, const Theme& theme) {
    const OwnRules own = ownRules(theme);
    const auto orElse = [](const char* text, const std::string& common) { return *text ? text : common; };
    // rows keeps pointers into this list, so it has to live, unchanged, until the last row is
    // drawn.
    const auto symbols = symbolsOf(theme);
    const std::pair<Kind, std::string> all[] = {
        {Kind::Wild, "Stands for every symbol that pays"},
        {Kind::Scatter,
         orElse(own.scatter, "Three anywhere give " + std::to_string(kFreeSpins) + " free spins")},
        {Kind::Bonus, orElse(own.bonus, "Three anywhere start the bonus game")}};
    std::vector<std::pair<const Symbol*, std::string>> rows;
    for (const auto& [kind, rule] : all) {
        // Kinds that the machine lacks get no row; of several symbols of one kind, the first
        // stands for all.
        const auto symbol = std::find_if(symbols.begin(), symbols.end(),
                                         [kind = kind](const Symbol& one) { return one.kind == kind; });
        if (symbol != symbols.end()) rows.emplace_back(&*symbol, rule);
    }
    // Matches the start of the suffix, so "wild" also finds "wild2". An empty about matches at
    // once and yields the first symbol.
    const auto about = std::find_if(symbols.begin(), symbols.end(),
                                    [&own](const Symbol& one) { return one.suffix.starts_with(own.about); });
    if (*own.feature && about != symbols.end()) rows.emplace_back(&*about, own.feature);

    // Few rows stop at 130 instead of stretching: four get 394 / 4 - 10 = 88.5 each, two would get
    // 187 and are held at 130.
    const double height = std::min(130.0, (kBottom - kTop + kGap) / static_cast<double>(rows.size()) - kGap);
    // Centres the block of rows; the last row has no gap after it, hence the added kGap. Two rows
    // of 130 take 270 and start at (540 - 270) / 2 = 135.
    double y = (kTop + kBottom - static_cast<double>(rows.size()) * (height + kGap) + kGap) / 2;
    for (const auto& [symbol, rule] : rows) {
        // The feature's row is known by its text alone, so a feature must not be worded like
        // another rule on the same page.
        const bool isOwn = rule == own.feature;
        constexpr double kSize = 25, kText = kLeft + 190;
        field(cairo, kLeft, y, kWidth, height, isOwn ? kGold : kWhite, isOwn ? 0.9 : 0.25);
        symbolOn(cairo, theme, *symbol, kLeft + 92, y + height / 2, 160, height * 0.94);
        if (isOwn && *own.lies)
            put(cairo, drawLayers(readLayers(std::string(own.lies) + " 110", kWhite), 120, 120), kLeft + 142,
                y + height / 2 + 34);
        const auto lines = wrapped(rule, 52);
        for (size_t i = 0; i < lines.size(); ++i)
            textOn(
                cairo, lines[i], kText,
                y + height / 2 + 32 * (static_cast<double>(i) - (static_cast<double>(lines.size()) - 1) / 2),
                kSize, Align::Left);
        y += height + kGap;
    }
}

void lines(cairo_t* cairo, const Theme& theme) {
    const auto all = payLines(theme.reels, theme.rows);
    // Rounded up, so a last row that isn't full still counts: 20 lines in 9 columns take (20 + 8)
    // / 9 = 3 rows.
    const size_t columns = all.size() > 30 ? 10 : 9, rows = (all.size() + columns - 1) / columns;
    const double width = kWidth / static_cast<double>(columns);
    const double height = (kBottom - kTop) / static_cast<double>(rows);
    // Cells are square, so the tighter direction decides. The 12 keeps neighbouring grids apart,
    // and the 24 leaves room for the number below.
    const double cell = std::min((width - 12) / theme.reels, (height - 24) / theme.rows);
    for (size_t i = 0; i < all.size(); ++i) {
        const double middle = kLeft + width * (static_cast<double>(i % columns) + 0.5);
        const double left = middle - cell * theme.reels / 2,
                     top = kTop + height * static_cast<double>(i / columns);
        for (int reel = 0; reel < theme.reels; ++reel) {
            for (int row = 0; row < theme.rows; ++row) {
                // A line holds one row index for each reel, so one cell in each column turns gold.
                const bool crossed = all[i][static_cast<size_t>(reel)] == row;
                roundBox(cairo, left + reel * cell, top + row * cell, cell - 1, cell - 1, 2);
                ink(cairo, crossed ? kGold : kBlack, crossed ? 1 : 0.45);
                cairo_fill(cairo);
            }
        }
        // Numbers count from 1 in the order of payLines, as they do in the files that
        // makePayTables writes.
        textOn(cairo, std::to_string(i + 1), middle, top + cell * theme.rows + 9, 15);
    }
}

}  // namespace

// It covers the whole screen: nothing of the room looks out beside it, and the keys have a place of their
// own.
Picture payTablePage(const Theme& theme, int page) {
    const Ink color = familyOf(theme).color;
    // The layers are measured on a canvas twice as wide and high as the page, unlike kLeft and its
    // neighbours, which count in the page's own units.
    const Picture picture = drawLayers(
        readLayers("panel own 1900x960 @0.5,0.452 | ribbon red 900x110 @0.5,0.062 | gold 84 @0.5,0.053 \"" +
                       std::string(theme.title) + "\"",
                   darker(color, 0.45)),
        2 * kScreenWidth, 2 * kScreenHeight);
    const Picture whole = emptyPicture(kScreenWidth, kScreenHeight);
    const Canvas cairo(whole);
    Gradient::down(0, kScreenHeight).add(0, darker(color, 0.7)).add(1, darker(color, 0.88)).use(cairo);
    cairo_paint(cairo);
    put(cairo, picture, kScreenWidth / 2.0, kScreenHeight / 2.0);
    if (page == 1)
        amounts(cairo, theme);
    else if (page == 2)
        rules(cairo, theme);
    else
        lines(cairo, theme);
    return whole;
}

}  // namespace sample
