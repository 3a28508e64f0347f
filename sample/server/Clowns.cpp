/*
 * Gathers clowns on a dealt board of the magic machine, marks them to turn wild and lets some
 * multiply their lines. turnClowns may overwrite landed symbols, so it has to run before the lines
 * are worked out; multiplyByClowns needs the finished lines with their money and finds the clowns
 * among the outcome's special cells.
 */
#include "practice_server/Clowns.h"

#include <algorithm>
#include <string_view>

namespace practice {

namespace {

constexpr int kClown = 1;
constexpr size_t kWinning[] = {3, 5, 11};

}  // namespace

bool isClown(const sample::Theme& theme, const sample::Symbol& symbol) {
    return theme.name == std::string_view("magic") && symbol.id == kClown;
}

std::vector<SpecialCell> turnClowns(const sample::Theme& theme, const std::vector<sample::Symbol>& symbols,
                                    std::vector<std::vector<int>>& reels, bool comes, std::mt19937& random) {
    if (!isClown(theme, symbols.front())) return {};
    std::vector<SpecialCell> clowns, others;
    for (size_t reel = 0; reel < reels.size(); ++reel) {
        for (size_t row = 0; row < reels[reel].size(); ++row) {
            const bool isPlain =
                symbols[static_cast<size_t>(reels[reel][row] - 1)].kind == sample::Kind::Plain;
            if (isPlain) (reels[reel][row] == kClown ? clowns : others).push_back({.reel = reel, .row = row});
        }
    }
    if (comes) {
        const unsigned chance = random() % 1000;
        // Of 1000 draws 0 to 959 ask for three clowns, 960 to 998 for five and 999 for eleven.
        const size_t wanted = kWinning[chance < 960 ? 0 : chance < 999 ? 1 : 2];
        std::shuffle(others.begin(), others.end(), random);
        // Clowns that landed by themselves count towards the wanted number, and none is ever taken
        // away.
        while (clowns.size() < wanted && !others.empty()) {
            clowns.push_back(others.back());
            reels[others.back().reel][others.back().row] = kClown;
            others.pop_back();
        }
    }
    // The count must match exactly: four clowns stay plain clowns.
    if (std::find(std::begin(kWinning), std::end(kWinning), clowns.size()) == std::end(kWinning)) return {};
    const auto wild = std::find_if(symbols.begin(), symbols.end(),
                                   [](const auto& symbol) { return symbol.kind == sample::Kind::Wild; });
    for (SpecialCell& clown : clowns) {
        clown.turnsTo = wild->id;
        const unsigned chance = random() % 40;
        if (chance < 3) clown.carried = std::to_string(chance == 0 ? 3 : 2);
    }
    return clowns;
}

void multiplyByClowns(Outcome& outcome, int rows) {
    for (WinningLine& line : outcome.lines) {
        int factor = 1;
        for (const SpecialCell& clown : outcome.specials) {
            // Cells are numbered from 1 down each reel: with 3 rows, reel 2 and row 1 give 2 * 3 +
            // 1 + 1 = 8.
            const int cell = static_cast<int>(clown.reel) * rows + static_cast<int>(clown.row) + 1;
            if (clown.turnsTo < 0 || clown.carried.empty()) continue;
            if (std::find(line.cells.begin(), line.cells.end(), cell) != line.cells.end())
                factor = std::max(factor, std::stoi(clown.carried));
        }
        // The win already holds the line once, so only the surplus is added: 50 at factor 3 adds
        // 100.
        outcome.win += line.money * (factor - 1);
        line.money *= factor;
    }
}

}  // namespace practice
