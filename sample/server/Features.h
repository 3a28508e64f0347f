#pragma once

#include <random>
#include <string>
#include <string_view>
#include <vector>

#include "sample/Themes.h"

namespace practice {

struct Outcome;

int idOf(const char* suffix, const std::vector<sample::Symbol>& symbols);

// A cell whose symbol is not the one that it landed with.
struct SpecialCell {
    size_t reel = 0, row = 0;
    int changeto = -1;         // it turns into this symbol
    int flyto = -1;            // this one flies onto it
    std::string show = {};     // what the symbol plays when it wins
    std::string carried = {};  // an amount or a count on it
    int turnsTo = -1;          // the game turns it into this one by itself

    int becomes(int landed) const {
        return flyto >= 0 ? flyto : changeto >= 0 ? changeto : turnsTo >= 0 ? turnsTo : landed;
    }
};

// A wild symbol that is in sight counts in all rows of its reel.
bool coversReels(const sample::Theme& theme);

// Now and then wild symbols come by a machine's own way: they fly onto the board, other symbols turn into
// them, or one covers its whole reel. Returns the cells; none for a machine without such a way.
std::vector<SpecialCell> dealWilds(const sample::Theme& theme, const std::vector<sample::Symbol>& symbols,
                                   std::vector<std::vector<int>>& reels, bool wished, std::mt19937& random);
// The symbol that lands to change others, and only then.
bool isChanger(const sample::Symbol& symbol);

// Some machines pay money that lies on wild symbols, from `least` to `most` stakes each.
struct WildMoney {
    const char* room;
    unsigned oneIn;  // wild symbols
    double least, most;
};
const WildMoney* wildMoney(const sample::Theme& theme);  // null for the others
std::vector<SpecialCell> dealMoney(const sample::Theme& theme, const std::vector<sample::Symbol>& symbols,
                                   const std::vector<std::vector<int>>& seen, double stake, bool wished,
                                   std::mt19937& random);

// In some machines scatter symbols bring coins instead of free spins.
void payScatters(const sample::Theme& theme, const std::vector<sample::Symbol>& symbols, double stake,
                 Outcome& outcome, std::mt19937& random);

}  // namespace practice
