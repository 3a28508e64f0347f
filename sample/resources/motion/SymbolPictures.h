#pragma once

#include "Props.h"
#include "sample/Themes.h"

namespace sample {

// The words and faces of a room, in the order of its symbols.
struct SymbolFamily {
    const char* room;
    int cellWidth, cellHeight;  // points
    Ink color;                  // what shines behind the symbols
    const char* faces;          // signs; plain letters are written in gold, "-" shows nothing
    int apart = 0;              // points between cards, where the window would cut or show a row's edge
    const char* hero = "";      // when it isn't the best symbol
    double bonusWord = 0.8;     // how far down BONUS stands; higher where the game writes a number below
    bool wildAbove = false;     // WILD stands above the figure: the game writes money below
    bool wildTight = false;     // it fills reels that still turn: nothing may pass between its cards
};

const SymbolFamily& familyOf(const Theme& theme);

// Who greets the player, on the machine's poster and in its room; a face as above.
std::string heroOf(const Theme& theme);

// The symbol as it lies on the reels.
Picture symbolPicture(const Theme& theme, const Symbol& symbol);

}  // namespace sample
