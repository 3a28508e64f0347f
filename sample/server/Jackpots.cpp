/*
 * Pays jackpots for enough of one symbol anywhere on the board, by a table of rules. mostSymbols()
 * turns a stake into a limit, jackpotPrize() turns a board into the index of a prize, and
 * payJackpot() uses that index for the rates and for the pots saved in the player's room. The
 * index is the number of symbols less the rule's fewest, so rates, stakes and pots must keep the
 * same order.
 */
#include "practice_server/Jackpots.h"

#include <algorithm>
#include <cmath>

namespace practice {

namespace {

constexpr double kSaved = 0.002;  // of each stake, for every prize
constexpr int kNever = 100;

constexpr JackpotRule kRules[] = {
    {"halloween", "3", 3, 5, 0, 0, {0.1, 0.2, 1, 5, 20, 100, 500}, {0, 0, 100, 250, 500, 1000, 2500}},
    {"diamond777",
     "wild",
     4,
     kNever,
     100,
     120,
     {0.25, 0.8, 2.5, 10, 60, 250},
     {0, 200, 500, 1000, 2000, 5000}},
};

double stakeOf(const JackpotRule& rule, double bet, int lines) {
    return bet * (rule.unit > 0 ? rule.unit : lines);
}

}  // namespace

const JackpotRule* jackpotRule(const sample::Theme& theme) { return rowOf(kRules, theme); }

// At a stake of 300 the halloween machine steps down to the prize that asks for 250, index 3,
// which allows 3 + 3 = 6 symbols. The first prize is open to any stake.
int mostSymbols(const JackpotRule& rule, double bet, int lines) {
    int prize = rule.prizes() - 1;
    while (prize > 0 && stakeOf(rule, bet, lines) < rule.stakes[prize])
        --prize;
    return rule.fewest + prize;
}

int jackpotPrize(const JackpotRule& rule, const std::vector<sample::Symbol>& symbols,
                 const std::vector<std::vector<int>>& seen) {
    int found = 0;
    for (const auto& reel : seen) {
        for (const int id : reel)
            found += symbols[static_cast<size_t>(id - 1)].suffix == rule.symbol;
    }
    // Symbols after the ninth add nothing. With a fewest of 3, seven symbols give index 4 and two
    // give -1, no prize.
    return std::min(found, 9) - rule.fewest;
}

Jackpot payJackpot(const Machine& machine, double bet, int lines, const Outcome& outcome, SavedRoom& room,
                   SFSObject& reply) {
    const JackpotRule* rule = jackpotRule(machine.theme());
    if (!rule) return {};
    const double stake = stakeOf(*rule, bet, lines);
    auto& pots = room.pots;
    pots.resize(static_cast<size_t>(rule->prizes()));
    for (double& pot : pots)
        pot += kSaved * stake;
    reply.PutUtfString("accumulate_money", savedForJackpots(pots));

    const int prize = jackpotPrize(*rule, machine.symbols(), outcome.seen);
    if (prize < 0) return {};
    reply.PutInt("collect_amount_final", rule->fewest + prize);
    const bool isCounted = rule->fewest + prize >= rule->counted;
    // The smallest of a machine whose game adds them itself pay the rate alone.
    const bool hasPot = isCounted || rule->counted == kNever;
    double& pot = pots[static_cast<size_t>(prize)];
    const double money = std::floor(stake * rule->rates[prize]) + (hasPot ? std::floor(pot) : 0);
    if (hasPot) pot = 0;
    return {money, isCounted};
}

std::string savedForJackpots(const std::vector<double>& pots) {
    std::string text;
    for (const double pot : pots)
        text += (text.empty() ? "" : ",") + std::to_string(static_cast<int64_t>(pot));
    return text;
}

}  // namespace practice
