#pragma once

#include "practice_server/Jackpots.h"
#include "practice_server/Machine.h"
#include "practice_server/Player.h"

namespace practice {

// Some machines collect gems. The server says how many a spin brings, the game lays them out. Five, eight or
// eleven win a jackpot: the stake times a rate, and what has been saved up for it.
constexpr char kGemRates[] = "3;15;150";
bool collectsGems(const sample::Theme& theme);
int dealGems(const sample::Theme& theme, const Wish& wish, std::mt19937& random);

// Saves up from the stake, and returns what the spin's gems have won.
Jackpot payGems(const Machine& machine, double stake, int gems, SavedRoom& room, SFSObject& reply);

}  // namespace practice
