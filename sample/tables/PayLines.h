#pragma once

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <vector>

// The pay lines of the four grids, for the server that counts them and for the game's pay tables.
namespace sample {

// A line is the row, from the top, in which it crosses each reel.
using PayLine = std::vector<int>;

// The calmest lines first: straight ones, then those with few and small steps; the middle before the rest.
inline std::vector<PayLine> payLines(int reels, int rows) {
    std::vector<PayLine> lines;
    PayLine line(static_cast<size_t>(reels), 0);
    for (;;) {
        lines.push_back(line);
        int reel = reels - 1;
        while (reel >= 0 && ++line[static_cast<size_t>(reel)] == rows)
            line[static_cast<size_t>(reel--)] = 0;
        if (reel < 0) break;
    }
    const auto unrest = [&](const PayLine& one) {
        int turns = 0, steps = 0, lopsided = 0;
        for (size_t i = 1; i < one.size(); ++i) {
            const int step = std::abs(one[i] - one[i - 1]);
            turns += step != 0;
            steps += step * step;
            lopsided += one[i] != one[one.size() - 1 - i];
        }
        const int fromMiddle = std::abs(2 * one[0] - (rows - 1));
        return steps * 100 + lopsided * 40 + turns * 10 + fromMiddle;
    };
    std::stable_sort(lines.begin(), lines.end(),
                     [&](const PayLine& a, const PayLine& b) { return unrest(a) < unrest(b); });
    lines.resize(static_cast<size_t>(reels == 3 ? 27 : 50));
    return lines;
}

}  // namespace sample
