#pragma once

#include <algorithm>
#include <iterator>

#include "sample/Themes.h"

// What the machines pay, for the server that counts wins and for the pay tables that show it.
namespace sample {

inline constexpr int kFreeSpins = 8;  // for three scatter symbols

// 3, 4 and 5 of a kind, in line stakes, from the most to the least valuable symbol.
inline constexpr int kPays[][3] = {{25, 100, 500}, {20, 75, 300}, {15, 50, 200}, {10, 40, 150}, {8, 30, 100},
                                   {6, 20, 75},    {5, 15, 60},   {4, 12, 50},   {3, 10, 40},   {2, 8, 30}};

// So many of a kind in line stakes. With blanks between the symbols a line of three is eight times as rare.
inline int payOf(const Theme& theme, const Symbol& symbol, int length) {
    const int rank = symbol.kind == Kind::Wild ? 0 : std::min(symbol.id, int{std::size(kPays)}) - 1;
    return kPays[rank][length - 3] * (hasBlanks(theme) ? 8 : 1);
}

}  // namespace sample
