#include <algorithm>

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
    symbol.length = 1;
    const Picture picture = symbolPicture(theme, symbol);
    const double scale = std::min(width / widthOf(picture), height / heightOf(picture));
    cairo_save(cairo);
    cairo_translate(cairo, x, y);
    cairo_scale(cairo, scale, scale);
    put(cairo, picture, 0, 0);
    cairo_restore(cairo);
}

enum class Align { Left, Middle };

void textOn(cairo_t* cairo, const std::string& text, double x, double y, double size,
            Align align = Align::Middle) {
    const LetterStyle style{.top = kWhite,
                            .middle = kWhite,
                            .bottom = rgb(0xe6d8ff),
                            .rim = kWhite,
                            .outline = rgb(0x2a0f4c),
                            .font = "League Spartan Bold",
                            .metal = false};
    const Picture picture = letters(text, size, style);
    put(cairo, picture, align == Align::Left ? x + widthOf(picture) / 2.0 : x, y);
}

// What each symbol pays.
void amounts(cairo_t* cairo, const Theme& theme) {
    std::vector<Symbol> paying;
    for (const Symbol& symbol : symbolsOf(theme)) {
        if (symbol.kind == Kind::Plain && !symbol.isBlank()) paying.push_back(symbol);
    }
    constexpr int kColumns = 4;
    for (size_t i = 0; i < paying.size(); ++i) {
        const double x = 92 + 184 * static_cast<double>(i % kColumns);
        const double y = 142 + 104 * static_cast<double>(i / kColumns);
        // Wide cells are mostly empty: the symbol may be as high as the others.
        symbolOn(cairo, theme, paying[i], x, y, 190, 88);
        for (int length = theme.reels; length >= 3; --length) {
            textOn(cairo, std::to_string(length) + " × " + std::to_string(payOf(theme, paying[i], length)),
                   x + 50, y - 13 * (theme.reels - 3) + 26 * (theme.reels - length), 19, Align::Left);
        }
    }
    textOn(cairo, "What a line pays, in line bets", 410, 428, 22);
}

constexpr const char* kChoice = "three anywhere let you choose free spins";
constexpr const char* kFlyingWilds = "Wild symbols may fly onto the reels";
constexpr const char* kGrowingWild = "A wild symbol may grow over its whole reel";

// What a machine does beyond the common rules, or in their place.
struct OwnRules {
    const char* room;
    const char* feature;
    const char* scatter = "";
    const char* bonus = "";
};
constexpr OwnRules kOwnRules[] = {
    {"classic", kFlyingWilds},
    {"africa", "Three animals alike in the bonus game win one of the big prizes"},
    {"cars", kGrowingWild},
    {"jewelry", "The number on a wild symbol multiplies its lines"},
    {"russia", kGrowingWild},
    {"sea", "A wild symbol may make others wild"},
    {"cowboy", "Winning scatter symbols uncover coins"},
    {"pirate", kFlyingWilds, "", "loads the cannon, which starts the bonus game"},
    {"egypt", "The number on a wild symbol multiplies its lines"},
    {"exploration", "A win may count up to four times", kChoice},
    {"sword", "5, 8 or 11 hearts on the symbols win a jackpot"},
    {"science", "5, 8 or 11 batteries on the symbols win a jackpot"},
    {"wolf", "A symbol may multiply its lines", kChoice},
    {"flower", "20 vases win the coins above the reels"},
    {"circus", "5, 8 or 11 lollipops on the symbols win a jackpot"},
    {"dog", "Symbols may turn wild, and wild ones may bring coins"},
    {"tandry", "A wild symbol may multiply its lines"},
    {"vampire", "Blood fills the bar: then free spins come at night, with more wild symbols", kChoice},
    {"japan", "Wild symbols may bring coins", "three anywhere bring coins",
     "three turn the wheel of free spins"},
    {"halloween", "Five candies or more win a jackpot, if the bet is high enough", kChoice},
    {"polar", "Wild symbols fill the bar that leads to the penguins", kChoice},
    {"hiphop", "Collect the symbol above the reels: the full bar pays, and more in time"},
    {"magic", "3, 5 or 11 clowns turn into wild symbols"},
    {"diamond777", "Four diamonds or more win a jackpot, if the bet is high enough"},
};

OwnRules ownRules(const Theme& theme) {
    const auto* own = std::find_if(std::begin(kOwnRules), std::end(kOwnRules), [&](const OwnRules& rules) {
        return rules.room == std::string_view(theme.name);
    });
    return own == std::end(kOwnRules) ? OwnRules{theme.name, ""} : *own;
}

void rules(cairo_t* cairo, const Theme& theme) {
    const OwnRules own = ownRules(theme);
    const auto orElse = [](const char* text, const std::string& common) { return *text ? text : common; };
    const auto symbols = symbolsOf(theme);
    const std::pair<Kind, std::string> rules[] = {
        {Kind::Wild, "stands for every symbol that pays"},
        {Kind::Scatter,
         orElse(own.scatter, "three anywhere give " + std::to_string(kFreeSpins) + " free spins")},
        {Kind::Bonus, orElse(own.bonus, "three anywhere start the bonus game")}};
    double y = 146;
    for (const auto& [kind, rule] : rules) {
        const auto symbol = std::find_if(symbols.begin(), symbols.end(),
                                         [kind = kind](const Symbol& one) { return one.kind == kind; });
        if (symbol == symbols.end()) continue;
        symbolOn(cairo, theme, *symbol, 150, y, 170, 94);
        textOn(cairo, rule, 260, y, 25, Align::Left);
        y += 104;
    }
    if (*own.feature) textOn(cairo, own.feature, 410, 428, 21);
}

void lines(cairo_t* cairo, const Theme& theme) {
    const auto all = payLines(theme.reels, theme.rows);
    constexpr int kColumns = 10;
    const double cell = std::min(56.0 / theme.reels, 40.0 / theme.rows);
    for (size_t i = 0; i < all.size(); ++i) {
        const double middle = 74 + 74.5 * static_cast<double>(i % kColumns);
        const double left = middle - cell * theme.reels / 2,
                     top = 92 + 70 * static_cast<double>(i / kColumns);
        for (int reel = 0; reel < theme.reels; ++reel) {
            for (int row = 0; row < theme.rows; ++row) {
                const bool crossed = all[i][static_cast<size_t>(reel)] == row;
                roundBox(cairo, left + reel * cell, top + row * cell, cell - 1, cell - 1, 1.5);
                ink(cairo, crossed ? kGold : kBlack, crossed ? 1 : 0.45);
                cairo_fill(cairo);
            }
        }
        textOn(cairo, std::to_string(i + 1), middle, top + cell * theme.rows + 9, 14);
    }
}

}  // namespace

Picture payTablePage(const Theme& theme, int page) {
    const Picture picture =
        drawLayers(readLayers("panel own | ribbon red 900x110 @0.5,0.09 | gold 84 @0.5,0.08 \"" +
                                  std::string(theme.title) + "\"",
                              darker(familyOf(theme).color, 0.45)),
                   1640, 920);
    const Canvas cairo(picture);
    if (page == 1)
        amounts(cairo, theme);
    else if (page == 2)
        rules(cairo, theme);
    else
        lines(cairo, theme);
    return picture;
}

}  // namespace sample
