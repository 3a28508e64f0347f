/*
 * Raises a win by a random or an ordered factor, in one of two ways that depend on the room.
 * multiply leaves the win as it is, writes the factor into the reply and returns it to the caller,
 * while carryFactor changes the outcome itself: it puts the factor on one cell and raises the
 * lines through that cell. Rooms without a row in the matching table get neither.
 */
#include "practice_server/Factors.h"

#include <algorithm>
#include <vector>

namespace practice {

namespace {

struct FactorRule {
    const char* room;
    unsigned oneIn;  // wins
    int factors[5];  // the first ones are dealt more often
    bool isPicked;
};
constexpr FactorRule kRules[] = {{"exploration", 20, {2, 2, 2, 3, 4}, false},
                                 {"circus", 20, {2, 2, 3, 4, 5}, false},
                                 {"vampire", 40, {2, 3, 4, 5, 10}, true}};

struct CarrierRule {
    const char* room;
    bool isWild;  // only wild symbols carry one
};
constexpr CarrierRule kCarriers[] = {{"wolf", false}, {"tandry", true}};
constexpr unsigned kCarriedIn = 25;  // wins

}  // namespace

Factor multiply(const sample::Theme& theme, double win, int wished, SFSObject& reply, std::mt19937& random) {
    const FactorRule* rule = rowOf(kRules, theme);
    // An order of 1 means no factor at all, while 0 leaves it to chance.
    if (!rule || win <= 0 || wished == 1) return {};
    if (wished == 0 && random() % rule->oneIn != 0) return {};
    std::vector<int> factors(std::begin(rule->factors), std::end(rule->factors));
    // The smaller of two draws favours the front: of 25 equally likely pairs 9 give the first
    // factor and one gives the last.
    size_t dealt = std::min(random() % factors.size(), random() % factors.size());
    // An ordered factor takes the place of the dealt one, so the list that the player sees
    // contains it.
    if (wished > 0) factors[dealt] = wished;
    const int factor = factors[dealt];
    if (rule->isPicked) {
        reply.PutBool("is_need_select_mul", true);
        reply.PutSFSArray("multiply_info", array(factors));
        reply.PutInt("select_index", static_cast<int32_t>(dealt));
    } else {
        reply.PutFloat("moneyMultiple", static_cast<float>(factor));
    }
    return {factor, rule->isPicked};
}

void carryFactor(const Machine& machine, Outcome& outcome, int wished, std::mt19937& random) {
    const auto& theme = machine.theme();
    const CarrierRule* rule = rowOf(kCarriers, theme);
    if (!rule || outcome.win <= 0) return;
    if (wished == 0 && random() % kCarriedIn != 0) return;
    // Undoes the cell numbering: with 3 rows, cell 8 is reel 7 / 3 = 2 and row 7 % 3 = 1. A
    // carrier is one cell tall and still shows the symbol it landed with.
    const auto isCarrier = [&](int cell) {
        const size_t reel = static_cast<size_t>((cell - 1) / theme.rows);
        const size_t row = static_cast<size_t>((cell - 1) % theme.rows);
        const auto& symbol = machine.symbols()[static_cast<size_t>(outcome.reels[reel][row] - 1)];
        return symbol.length == 1 && outcome.reels[reel][row] == outcome.seen[reel][row] &&
               (!rule->isWild || symbol.kind == sample::Kind::Wild);
    };
    for (const WinningLine& line : outcome.lines) {
        const auto found = std::find_if(line.cells.begin(), line.cells.end(), isCarrier);
        if (line.money <= 0 || found == line.cells.end()) continue;
        const int carrier = *found, factor = wished > 0 ? wished : 2 + static_cast<int>(random() % 2);
        outcome.specials.push_back({.reel = static_cast<size_t>((carrier - 1) / theme.rows),
                                    .row = static_cast<size_t>((carrier - 1) % theme.rows),
                                    .carried = std::to_string(factor)});
        // The carrier may lie on several lines, so the total is summed anew from all of them.
        // Money that is not from a line has to be added afterwards, or it is lost here.
        outcome.win = 0;
        for (WinningLine& one : outcome.lines) {
            if (std::find(one.cells.begin(), one.cells.end(), carrier) != one.cells.end())
                one.money *= factor;
            outcome.win += one.money;
        }
        return;
    }
}

}  // namespace practice
