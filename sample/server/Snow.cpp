/*
 * Places the wild symbols of the polar machine. dealSnow() first decides by chance or by order
 * whether they come, then collects their cells in one of three patterns. In free spins these cells
 * are only reported; otherwise a whirl is also set on the board, and nothing is changed unless the
 * whole pattern fits.
 */
#include "practice_server/Snow.h"

#include <algorithm>

namespace practice {

namespace {

enum Kind { Penguin = 1, Snowball, Blizzard };
constexpr unsigned kOneIn = 40;              // spins
// Indexed by the kind: five of ten for the first, two of ten for each of the others.
constexpr unsigned kFlyIn[] = {0, 5, 2, 2};  // of ten free spins of each kind

}  // namespace

bool isWhirl(const sample::Theme& theme, const std::string& symbol) {
    return theme.name == std::string_view("polar") && symbol == "11";
}

std::vector<SpecialCell> dealSnow(const sample::Theme& theme, const std::vector<sample::Symbol>& symbols,
                                  std::vector<std::vector<int>>& reels, int kind, bool wished,
                                  std::mt19937& random) {
    const bool flies = kind > 0;
    if (theme.name != std::string_view("polar")) return {};
    if (!wished && (flies ? random() % 10 >= kFlyIn[kind] : random() % kOneIn != 0)) return {};
    if (!flies) kind = 1 + static_cast<int>(random() % 3);

    std::vector<SpecialCell> cells;
    const auto isTaken = [&](size_t reel, size_t row) {
        return std::any_of(cells.begin(), cells.end(),
                           [&](const SpecialCell& cell) { return cell.reel == reel && cell.row == row; });
    };
    const auto add = [&](size_t reel, size_t row) {
        // A cell counts once, so a blizzard's three to five draws may give fewer cells.
        if (isTaken(reel, row)) return;
        cells.push_back({.reel = reel, .row = row});
        (flies ? cells.back().flyto : cells.back().changeto) = idOf("wild2", symbols);
    };
    const size_t rows = reels[0].size();
    // The last reel and row are left out so that a snowball's square fits: with five reels and
    // three rows it starts on reel 0 to 3 and row 0 or 1. There must be at least two of each.
    const size_t reel = random() % (reels.size() - 1), row = random() % (rows - 1);
    if (kind == Penguin) {
        for (size_t each = 0; each < rows; ++each)
            add(reel, each);
    } else if (kind == Snowball) {
        for (const size_t beside : {reel, reel + 1}) {
            add(beside, row);
            add(beside, row + 1);
        }
    } else {
        for (unsigned left = 3 + random() % 3; left > 0; --left)
            add(random() % reels.size(), random() % rows);
    }
    if (flies) return cells;

    // Tall symbols don't change in part, nor does a whirl of snow take their place.
    const auto isTall = [&](size_t x, size_t y) {
        return symbols[static_cast<size_t>(reels[x][y] - 1)].length > 1;
    };
    const size_t whirlReel = random() % reels.size(), whirlRow = random() % rows;
    const bool isCut = std::any_of(cells.begin(), cells.end(),
                                   [&](const SpecialCell& cell) { return isTall(cell.reel, cell.row); });
    // Checked before the board is touched, so giving up leaves it as it was dealt.
    if (isCut || isTall(whirlReel, whirlRow) || isTaken(whirlReel, whirlRow)) return {};
    reels[whirlReel][whirlRow] = idOf("11", symbols);
    return cells;
}

}  // namespace practice
