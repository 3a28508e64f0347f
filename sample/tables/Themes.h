#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

// The 25 machines as the practice server deals them and the sample art draws them.
namespace sample {

// A machine's symbols, in the order of their ids from 1. A suffix says what a symbol is: "bonus…", "scatter…"
// and "wild…" are special, "blank" is an empty place between any two symbols of a reel, all others pay by
// their rank, the first most. `still` ones have no skeleton.
struct Theme {
    int room;
    const char* name;
    const char* title;
    int reels;
    int rows;
    const char* symbols;  // suffixes with blanks between them
    const char* still;
    bool tallFirst = false;  // the first symbol covers three rows
};

inline constexpr Theme kThemes[] = {
    {1, "farm", "Happy Farm", 5, 3, "1 2 3 4 5 6 7 8 9 bonus scatter wild", "3 6 9"},
    {2, "classic", "Classic Seven", 5, 3, "1 2 3 4 5 6 7 8 9 bonus scatter wild", ""},
    {3, "africa", "Wild Africa", 5, 4, "1 2 3 4 5 6 7 8 9 bonus scatter wild", "8 9", true},
    {4, "cars", "Fast Cars", 5, 3, "1 2 3 4 5 6 7 8 9 bonus scatter wild", ""},
    {5, "jewelry", "Jewel Box", 5, 3, "1 2 3 4 5 6 7 8 9 bonus scatter wild1 wild2 wild4", ""},
    {6, "russia", "Winter Tale", 5, 3, "1 2 3 4 5 6 7 8 9 bonus scatter wild", ""},
    {7, "sea", "Deep Sea", 5, 3, "1 2 3 4 5 6 7 8 9 bonus scatter wild", ""},
    {8, "cowboy", "Gold Rush", 5, 3, "1 2 3 4 5 6 7 8 9 bonus scatter wild", "6 7 8 9"},
    {9, "pirate", "Pirate Bay", 5, 3, "1 2 3 4 5 6 7 8 9 bonus scatter wild", ""},
    {10, "egypt", "Pharaoh", 5, 3, "1 2 3 4 5 6 7 8 9 bonus scatter wild_x1 wild_x2 wild_x3 wild_x4",
     "6 7 8 9"},
    {11, "exploration", "Lost Temple", 5, 3, "1 2 3 4 5 6 7 8 9 bonus scatter wild1 wild2 wild3 wild4",
     "6 7 8 9"},
    {12, "sword", "Sword Legend", 5, 4, "1 2 3 4 5 6 7 8 9 scatter wild", "8 9", true},
    {13, "science", "Mad Science", 5, 4, "1 2 3 4 5 6 7 8 9 scatter wild1 wild2", "6 7 8 9", true},
    {14, "wolf", "Wolf Moon", 5, 3, "1 2 3 4 5 6 7 8 9 scatter wild1 wild2", "6 7 8 9", true},
    {15, "flower", "Flower Fairy", 5, 4, "1 2 3 4 5 6 7 8 9 bonus scatter wild1 wild2 wild3 wild4 10", "",
     true},
    {16, "circus", "Big Circus", 5, 3, "1 2 3 4 5 6 7 8 9 10 scatter wild", "8 9", true},
    {17, "dog", "Lucky Dog", 5, 3, "1 2 3 4 5 6 7 8 9 bonus scatter wild", "6 7 8 9 scatter"},
    {18, "tandry", "Sweet Candy", 5, 3, "1 2 3 4 5 6 7 8 9 scatter wild", "9", true},
    // Not "6": the machine shows no lines of that symbol.
    {19, "vampire", "Vampire Night", 5, 4, "1 7 8 2 3 4 5 10 9 blood scatter wild1 wild2 wild3", "", true},
    {20, "japan", "Cherry Garden", 5, 3, "1 2 3 4 5 6 7 8 9 bonus scatter wild1 wild2", "", true},
    {21, "halloween", "Halloween", 5, 4, "1 2 3 4 5 6 7 8 9 scatter1 scatter2 wild1 wild2", "", true},
    {22, "polar", "Polar Lights", 5, 3, "1 2 3 4 5 6 7 8 9 10 11 scatter wild1 wild2", "7 8 9 10", true},
    {24, "hiphop", "Hip Hop", 5, 3, "1 2 3 4 5 6 7 8 9 bonus scatter change wildx1", "6 7 8 9", true},
    {25, "magic", "Magic Show", 5, 3, "1 2 3 4 5 6 7 8 9 10 scatter1 scatter2 wild", "7 8 9 10"},
    {26, "diamond777", "Diamond 777", 3, 3, "1 2 3 4 5 6 blank 7 wild", "blank 7"},
};

// The machine's row of a table; null when it has none.
template <class Row, size_t kCount>
constexpr const Row* rowOf(const Row (&rows)[kCount], const Theme& theme) {
    for (const Row& row : rows) {
        if (row.room == std::string_view(theme.name)) return &row;
    }
    return nullptr;
}

// Whether every machine has one, for a static_assert behind the table. Not by way of rowOf: for the
// sanitizers its pointer is no constant.
template <class Row, size_t kCount>
constexpr bool hasAllMachines(const Row (&rows)[kCount]) {
    return std::ranges::all_of(kThemes, [&](const Theme& theme) {
        return std::ranges::any_of(rows,
                                   [&](const Row& row) { return row.room == std::string_view(theme.name); });
    });
}

enum class Kind { Plain = 1, Bonus = 2, Scatter = 3, Wild = 4 };

struct Symbol {
    int id;
    std::string suffix;
    Kind kind;
    bool skeleton;
    int length;

    bool isBlank() const { return suffix == "blank"; }
};

inline std::vector<std::string> words(std::string_view text) {
    std::vector<std::string> result;
    for (size_t start = 0; start < text.size();) {
        const size_t end = std::min(text.find(' ', start), text.size());
        result.emplace_back(text.substr(start, end - start));
        start = end + 1;
    }
    return result;
}

inline std::vector<Symbol> symbolsOf(const Theme& theme) {
    const auto still = words(theme.still);
    std::vector<Symbol> symbols;
    for (const std::string& suffix : words(theme.symbols)) {
        const Kind kind = suffix.starts_with("bonus")     ? Kind::Bonus
                          : suffix.starts_with("scatter") ? Kind::Scatter
                          : suffix.starts_with("wild")    ? Kind::Wild
                                                          : Kind::Plain;
        const int id = static_cast<int>(symbols.size()) + 1;
        const bool moves = std::find(still.begin(), still.end(), suffix) == still.end();
        symbols.push_back({id, suffix, kind, moves, id == 1 && theme.tallFirst ? 3 : 1});
    }
    return symbols;
}

inline bool hasBlanks(const Theme& theme) {
    return std::string_view(theme.symbols).find("blank") != std::string_view::npos;
}

// The number of a wild symbol multiplies its lines; 1 where it means nothing.
inline int wildFactor(const Theme& theme, const Symbol& symbol) {
    const std::string_view name = theme.name;
    const bool multiplies = symbol.kind == Kind::Wild && (name == "egypt" || name == "jewelry");
    return multiplies ? symbol.suffix.back() - '0' : 1;
}

}  // namespace sample
