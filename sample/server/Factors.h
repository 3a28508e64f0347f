#pragma once

#include <random>

#include "practice_server/Answers.h"
#include "practice_server/Machine.h"

namespace practice {

// Some machines multiply a win now and then: by a factor that they show, or by one that the player uncovers
// among five.
struct Factor {
    int factor = 1;
    bool isPicked = false;  // what it adds is then announced by itself
};
// `wished` is a factor that somebody has ordered, or 0. The answer tells the game.
Factor multiply(const sample::Theme& theme, double win, int wished, SFSObject& reply, std::mt19937& random);

// With others a symbol of a winning line carries the factor of all its lines.
void carryFactor(const Machine& machine, Outcome& outcome, int wished, std::mt19937& random);

}  // namespace practice
