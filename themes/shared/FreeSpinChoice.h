#pragma once

#include <vector>

#include "net/RequestRecords.h"
#include "net/SpinRecords.h"

// Some machines let the player choose a kind of free spins before they begin.
struct FreeSpinOffer {
    int spins = 0;
    int factor = 1;  // of their wins
};

// As the server told them with the result that won the spins; none when it leaves no choice.
std::vector<FreeSpinOffer> offeredFreeSpins(const ST_SpinResultInfo_V2& result);

// Until he has chosen, the button for free spins names no number.
void awaitChoice();

// The player takes so many. The next spin carries his choice to the server in that field.
void takeFreeSpins(int spins, int ST_SpinInfo::*field, int choice);
