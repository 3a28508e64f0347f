#pragma once

#include "practice_server/Machine.h"
#include "practice_server/Player.h"

namespace practice {

// Prizes for so many of one symbol anywhere on the board: the stake times a rate, and what has been saved up
// for it from earlier stakes. A prize asks for a least stake.
struct JackpotRule {
    const char* room;
    const char* symbol;  // its suffix
    int fewest;          // for the first prize; nine win the last
    int counted;        // from so many on the answer's win holds the prize; the game adds smaller ones itself
    int unit;           // what the rates multiply: so many bets, or 0 for the whole stake
    unsigned showerIn;  // spins, until one brings enough of them at once; 0: never but by chance
    double rates[7];
    int stakes[7];

    int prizes() const { return 10 - fewest; }
};
const JackpotRule* jackpotRule(const sample::Theme& theme);  // null for a machine without them

// With how many symbols so high a stake may win; a spin brings no more.
int mostSymbols(const JackpotRule& rule, double bet, int lines);

// The prize that the symbols seen have won, from 0; below 0 for none.
int jackpotPrize(const JackpotRule& rule, const std::vector<sample::Symbol>& symbols,
                 const std::vector<std::vector<int>>& seen);

struct Jackpot {
    double money = 0;
    bool isCounted = false;
};
// Saves up from the stake, pays what the spin has won and tells both in the answer.
Jackpot payJackpot(const Machine& machine, double bet, int lines, const Outcome& outcome, SavedRoom& room,
                   SFSObject& reply);

// What has been saved up for each prize: "12,0,7".
std::string savedForJackpots(const std::vector<double>& pots);

}  // namespace practice
