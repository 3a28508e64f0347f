#pragma once

#include "practice_server/Machine.h"
#include "practice_server/Player.h"

namespace practice {

constexpr int kFullBar = 20;              // gathered things fill most bars
int fullBar(const sample::Theme& theme);  // and so many this machine's
constexpr int kNightSpins = 8;

bool barOpensBonus(const sample::Theme& theme);  // full, it leads to the bonus game
bool isOnStrips(const sample::Theme& theme, const std::string& symbol);

// Puts symbols on the board that a machine gathers and that stand on no strip.
void landGathered(const sample::Theme& theme, const std::vector<sample::Symbol>& symbols,
                  std::vector<std::vector<int>>& reels, std::mt19937& random);

// Counts what the spin brought into the player's bar and adds it to the answer. A full bar opens the bonus
// game, makes free spins the night's or pays what has been saved up; returns that.
double gather(const Machine& machine, double stake, bool isFree, Outcome& outcome, SavedRoom& room,
              SFSObject& reply, std::mt19937& random);

}  // namespace practice
