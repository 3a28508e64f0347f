/*
 * Runs the bar that some machines fill with a gathered symbol. A table row says how a machine
 * gathers and what its full bar brings; a theme without a row gathers nothing. landGathered() puts
 * the symbol on a drawn window when the strips lack it. Once the spin is counted, gather() looks
 * for it in outcome.seen, adds to the bar and the savings in the player's SavedRoom, and then
 * changes the outcome or returns a payment. Bar and savings last from spin to spin until they are
 * used up.
 */
#include "practice_server/Gather.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace practice {

namespace {

enum class Full { BonusGame, Pot, Night };  // what the full bar brings

struct GatherRule {
    const char* room;
    const char* symbol;  // its suffix
    unsigned most;       // things that one symbol carries
    unsigned landsIn;    // spins, when it stands on no strip; 0 when it does
    Full full;
    double share = 0;  // of each stake, saved up for the full bar
    // Stakes at most that a symbol may carry, each counting once: the bonus game multiplies their sum.
    double money = 0;
};
constexpr GatherRule kRules[] = {{"pirate", "bonus", 3, 0, Full::BonusGame},
                                 {"flower", "10", 1, 16, Full::Pot, 0.03},
                                 {"vampire", "blood", 1, 8, Full::Night},
                                 {"polar", "wild1", 1, 0, Full::BonusGame, 0, 0.06}};

const GatherRule* ruleOf(const sample::Theme& theme) { return rowOf(kRules, theme); }

}  // namespace

int fullBar(const sample::Theme& theme) {
    const GatherRule* rule = ruleOf(theme);
    return rule && rule->money > 0 ? 100 : kFullBar;
}

bool barOpensBonus(const sample::Theme& theme) {
    const GatherRule* rule = ruleOf(theme);
    return rule && rule->full == Full::BonusGame;
}

bool isOnStrips(const sample::Theme& theme, const std::string& symbol) {
    const GatherRule* rule = ruleOf(theme);
    return !rule || rule->landsIn == 0 || symbol != rule->symbol;
}

void landGathered(const sample::Theme& theme, const std::vector<sample::Symbol>& symbols,
                  std::vector<std::vector<int>>& reels, std::mt19937& random) {
    const GatherRule* rule = ruleOf(theme);
    if (!rule || rule->landsIn == 0 || random() % rule->landsIn != 0) return;
    // When the chosen cell holds a tall symbol, nothing lands, since replacing one cell would cut
    // that symbol. A landing is therefore a little rarer than one spin in landsIn.
    auto& reel = reels[random() % reels.size()];
    int& cell = reel[random() % reel.size()];
    if (symbols[static_cast<size_t>(cell - 1)].length == 1) cell = idOf(rule->symbol, symbols);
}

double gather(const Machine& machine, double stake, bool isFree, Outcome& outcome, SavedRoom& room,
              SFSObject& reply, std::mt19937& random) {
    const GatherRule* rule = ruleOf(machine.theme());
    if (!rule) return 0;
    const int symbol = idOf(rule->symbol, machine.symbols());
    int found = 0;
    for (size_t reel = 0; reel < outcome.seen.size(); ++reel) {
        for (size_t row = 0; row < outcome.seen[reel].size(); ++row) {
            if (outcome.seen[reel][row] != symbol) continue;
            const int carried = 1 + static_cast<int>(random() % rule->most);
            // One symbol in eight carries money, in tenths of the most allowed and rounded up: at
            // a stake of 100 and a money of 0.06, four tenths make 100 * 0.06 * 4 / 10 = 2.4, so
            // 3.
            const double money =
                rule->money > 0 && random() % 8 == 0
                    ? std::ceil(stake * rule->money * static_cast<double>(1 + random() % 10) / 10)
                    : 0;
            const auto written = rule->money > 0 ? static_cast<int64_t>(money) : carried;
            if (rule->most > 1 || rule->money > 0)
                outcome.specials.push_back({.reel = reel, .row = row, .carried = std::to_string(written)});
            room.pot += money;
            found += carried;
        }
    }
    room.gathered += found;
    room.pot += rule->share * stake;
    // No bonus game interrupts free spins: the bar stays full until they are over.
    const bool isFull = room.gathered >= fullBar(machine.theme()) && !isFree && outcome.freeSpins == 0;
    const double pot = room.pot;
    reply.PutShort("collectsymbol_nums_final", static_cast<int16_t>(found));
    reply.PutUtfString("accumulate_money", std::to_string(static_cast<int64_t>(pot)) + ",0,0");
    if (rule->full == Full::Night) {
        // The next free spins that are won are the night's.
        if (isFree || outcome.freeSpins == 0 || room.gathered < fullBar(machine.theme())) return 0;
        outcome.freeSpins = kNightSpins;
        room.gathered = 0;
        room.isNight = true;
        return 0;
    }
    if (rule->full == Full::BonusGame) {
        // A bonus game that the spin won by itself also passes here, so it empties the bar even
        // when that was not full.
        outcome.bonus |= isFull;
        if (!outcome.bonus) return 0;
        room.gathered = 0;
        // The savings become the bet of the bonus game instead of a win, and at least 1 if no
        // symbol has carried money.
        if (rule->money > 0) outcome.bonusBet = std::max(1.0, std::exchange(room.pot, 0));
        return 0;
    }
    reply.PutBool("is_collectsymbol_nums", isFull);
    if (!isFull) return 0;
    room.gathered = 0;
    // The fraction of a coin that the floor below cuts off is not kept for the next pot.
    room.pot = 0;
    return std::floor(pot);
}

}  // namespace practice
