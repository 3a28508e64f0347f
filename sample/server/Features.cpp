/*
 * Deals the extras of single machines: wild symbols that fly in, change others or cover a reel,
 * money on wild symbols, and scatters that pay coins. Tables keyed by room name decide who gets
 * what and how often. dealWilds works on the landed board and may alter it, so it comes before
 * dealMoney and payScatters, which read the symbols in sight. The first two only return cells for
 * the caller to use, while payScatters writes into the outcome.
 */
#include "practice_server/Features.h"

#include <algorithm>
#include <cmath>

#include "practice_server/Machine.h"

namespace practice {

using sample::Kind;

namespace {

enum class Way { Fly, Change, CoverReel };

struct WildRule {
    const char* room;
    Way way;
    unsigned oneIn;       // spins
    unsigned most;        // cells
    bool byWild = false;  // a wild symbol that has landed changes the others
};
// A room may have two rows. They are tried in order, each with its own draw: flower gets flying
// symbols once in 100 spins, and changing ones once in 120 of the remaining spins. A wish takes
// the first row without a draw.
constexpr WildRule kWildRules[] = {
    {"cars", Way::CoverReel, 1, 0},    {"russia", Way::CoverReel, 1, 0}, {"jewelry", Way::Change, 40, 3},
    {"sea", Way::Change, 20, 3, true}, {"circus", Way::Change, 40, 3},   {"classic", Way::Fly, 20, 3},
    {"egypt", Way::Fly, 50, 3},        {"wolf", Way::Fly, 60, 3},        {"halloween", Way::Fly, 60, 3},
    {"pirate", Way::Fly, 20, 3},       {"flower", Way::Fly, 100, 3},     {"flower", Way::Change, 120, 3},
    {"science", Way::Fly, 60, 3},      {"sword", Way::Fly, 60, 3},       {"hiphop", Way::Change, 60, 3},
    {"hiphop", Way::Fly, 100, 2},      {"dog", Way::Change, 60, 3},
};

constexpr WildMoney kWildMoney[] = {{"circus", 20, 0.2, 1}, {"sword", 20, 0.2, 2}, {"hiphop", 20, 0.2, 2},
                                    {"magic", 20, 0.2, 2},  {"japan", 20, 0.2, 2}, {"dog", 20, 0.2, 2}};

}  // namespace

bool coversReels(const sample::Theme& theme) {
    return std::any_of(std::begin(kWildRules), std::end(kWildRules), [&](const WildRule& rule) {
        return theme.name == std::string_view(rule.room) && rule.way == Way::CoverReel;
    });
}

std::vector<SpecialCell> dealWilds(const sample::Theme& theme, const std::vector<sample::Symbol>& symbols,
                                   std::vector<std::vector<int>>& reels, bool wished, std::mt19937& random) {
    const auto wild = std::find_if(symbols.begin(), symbols.end(),
                                   [](const sample::Symbol& symbol) { return symbol.kind == Kind::Wild; });
    if (wild == symbols.end()) return {};
    const auto rule = std::find_if(std::begin(kWildRules), std::end(kWildRules), [&](const WildRule& one) {
        return theme.name == std::string_view(one.room) && (wished || random() % one.oneIn == 0);
    });
    if (rule == std::end(kWildRules)) return {};

    std::vector<SpecialCell> cells;
    const auto symbolAt = [&](size_t reel, size_t row) {
        // Symbol ids count from 1, the list from 0.
        return symbols[static_cast<size_t>(reels[reel][row] - 1)];
    };
    if (rule->way == Way::CoverReel) {
        for (size_t reel = 0; reel < reels.size(); ++reel) {
            const auto found = std::find(reels[reel].begin(), reels[reel].end(), wild->id);
            if (found == reels[reel].end()) continue;
            for (size_t row = 0; row < reels[reel].size(); ++row) {
                const bool isWild = reels[reel][row] == wild->id;
                // The whole reel is reported, but the board keeps its landed symbols. Cells that
                // are wild already turn into nothing and only get the animation to play; the
                // others change to the wild symbol.
                cells.push_back(
                    {reel, row, isWild ? -1 : wild->id, -1, isWild ? "change,change_breath" : ""});
            }
        }
        return cells;
    }
    // Tells whether a cell may still be used. It looks at the cells chosen so far, so that no cell
    // is dealt twice, and it spares special symbols and those taller than one cell.
    const auto isFree = [&](size_t reel, size_t row) {
        const bool isTaken = std::any_of(cells.begin(), cells.end(), [&](const SpecialCell& cell) {
            return cell.reel == reel && cell.row == row;
        });
        const sample::Symbol symbol = symbolAt(reel, row);
        // Others have no way to show how they turn.
        const bool canTurn = rule->way != Way::Change || symbol.skeleton;
        return !isTaken && symbol.kind == Kind::Plain && symbol.length == 1 && canTurn;
    };
    // Wild symbols that multiply stand last; any of them may come.
    const bool multiplies = sample::wildFactor(theme, symbols.back()) > 1;
    // Counts on the wild symbols having consecutive ids up to the end of the list: with the first
    // at 10 and the last at 12 there are 3 kinds to choose from.
    const int kinds = multiplies ? symbols.back().id - wild->id + 1 : 1;
    // These are tries, not cells: with `most` at 3 there are one to three of them, and one that
    // hits an unsuitable cell is used up. Fewer cells, or none, may come of it.
    for (unsigned left = 1 + random() % rule->most; left > 0; --left) {
        const size_t reel = random() % reels.size(), row = random() % reels[reel].size();
        if (!isFree(reel, row)) continue;
        if (rule->way == Way::Fly) {
            const int id = wild->id + static_cast<int>(random() % static_cast<unsigned>(kinds));
            cells.push_back({.reel = reel, .row = row, .flyto = id});
        } else {
            // Where wild symbols multiply, a plain one lands and becomes the best.
            if (multiplies) reels[reel][row] = wild->id;
            cells.push_back(
                {.reel = reel, .row = row, .changeto = multiplies ? symbols.back().id : wild->id});
        }
    }
    // Cells that change need a symbol on the board that causes it: the wild one itself where the
    // rule says so, otherwise the machine's changer. It lands only if there is something to
    // change.
    const auto changer = rule->byWild ? wild : std::find_if(symbols.begin(), symbols.end(), isChanger);
    const bool lands = rule->way == Way::Change && changer != symbols.end() && !cells.empty();
    // A crowded board may have no free cell left, so the search gives up after 100 tries and the
    // chosen cells are returned without a changer on the board.
    for (int tries = 0; lands && tries < 100; ++tries) {
        const size_t reel = random() % reels.size(), row = random() % reels[reel].size();
        if (!isFree(reel, row)) continue;
        reels[reel][row] = changer->id;
        break;
    }
    return cells;
}

bool isChanger(const sample::Symbol& symbol) { return symbol.suffix == "change"; }

int idOf(const char* suffix, const std::vector<sample::Symbol>& symbols) {
    return std::find_if(symbols.begin(), symbols.end(),
                        [suffix](const sample::Symbol& one) { return one.suffix == suffix; })
        ->id;
}

const WildMoney* wildMoney(const sample::Theme& theme) { return rowOf(kWildMoney, theme); }

std::vector<SpecialCell> dealMoney(const sample::Theme& theme, const std::vector<sample::Symbol>& symbols,
                                   const std::vector<std::vector<int>>& seen, double stake, bool wished,
                                   std::mt19937& random) {
    std::vector<SpecialCell> cells;
    const WildMoney* rule = wildMoney(theme);
    // Without a rule the loop ends before its first step and no cells come back.
    for (size_t reel = 0; rule && reel < seen.size(); ++reel) {
        for (size_t row = 0; row < seen[reel].size(); ++row) {
            if (symbols[static_cast<size_t>(seen[reel][row] - 1)].kind != Kind::Wild) continue;
            if (!wished && random() % rule->oneIn != 0) continue;
            const double share = static_cast<double>(random() % 11) / 10;
            // The share moves in tenths from the least to the most: a stake of 100 with limits 0.2
            // and 2 gives 20 to 200 in steps of 18. Small stakes still bring one coin, and
            // fractions are cut off when the amount is written on the cell.
            const double money = std::max(1.0, stake * (rule->least + share * (rule->most - rule->least)));
            cells.push_back(
                {.reel = reel, .row = row, .carried = std::to_string(static_cast<int64_t>(money))});
        }
    }
    return cells;
}

void payScatters(const sample::Theme& theme, const std::vector<sample::Symbol>& symbols, double stake,
                 Outcome& outcome, std::mt19937& random) {
    // Runs after the free spins have been counted, since they are the sign that enough scatters
    // came. Clearing them swaps the prize and also keeps a second call from paying again.
    if (outcome.freeSpins == 0 || theme.name != std::string_view("japan")) return;
    outcome.freeSpins = 0;
    for (size_t reel = 0; reel < outcome.seen.size(); ++reel) {
        for (size_t row = 0; row < outcome.seen[reel].size(); ++row) {
            if (symbols[static_cast<size_t>(outcome.seen[reel][row] - 1)].kind != Kind::Scatter) continue;
            // Each scatter draws its own one to five stakes: at a stake of 10 the draws 0, 2 and 4
            // pay 10 + 30 + 50 = 90. Rounding up keeps the amount on the cell equal to what is
            // added to the win.
            const double coins = std::ceil(stake * static_cast<double>(1 + random() % 5));
            outcome.specials.push_back(
                {.reel = reel, .row = row, .carried = std::to_string(static_cast<int64_t>(coins))});
            outcome.win += coins;
        }
    }
}

}  // namespace practice
