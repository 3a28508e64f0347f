#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace practice {

// A bonus game is its seed and the picks so far: played again from them it always comes out the same, so an
// interrupted game goes on where it stood.
struct BonusGame {
    int64_t seed = 0;  // 0: there is none
    double bet = 0;    // what a point is worth
    std::vector<int> picks;
    bool isTold = false;  // the client knows of the new balance
};

struct BonusState {
    std::string json;  // as the game's own scene reads it
    bool ended = false;
    double money = 0;
    int freeSpins = 0;
    int wildReel = 0;  // in all of them
};

// Minor, Major and Super of the savanna: who finds three alike wins three times as many bets.
inline constexpr int kSavannaPrizes[] = {5, 20, 100};

// The most that a machine's game can bring; 0 without one that brings coins.
int mostPoints(const std::string& theme);

// `theme` is the name of the room's machine.
BonusState playBonus(const std::string& theme, const BonusGame& game);

}  // namespace practice
