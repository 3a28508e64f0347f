#pragma once

#include <random>
#include <vector>

#include "practice_server/Features.h"
#include "sample/PayLines.h"
#include "sample/Themes.h"

namespace practice {

// What a spin is to be, when somebody asks for it.
struct Wish {
    enum class Kind { Any, Loss, Lines, FiveOfAKind, Great, Scatter, Bonus, Wilds, Money, Jackpot };
    Kind kind = Kind::Any;
    int number = 0;        // of lines, free spins, or symbols; of a great win its winType()
    bool isNight = false;  // a vampire's night spin
    int snow = 0;          // the kind of a polar free spin, from 1
    int wildReel = 0;      // from 1: wild symbols fly onto all of it
};

struct WinningLine {
    int line = -1;  // -1: scatter and bonus symbols, wherever they stand
    int symbol = 0;
    double money = 0;
    std::vector<int> cells;  // from 1, reel by reel, each from the top
};

struct Outcome {
    std::vector<std::vector<int>> reels;  // symbols from the top, as they land
    std::vector<SpecialCell> specials;    // what becomes of some of them
    std::vector<std::vector<int>> seen;   // with that, as the lines are counted
    std::vector<WinningLine> lines;
    double win = 0;
    double money = 0;   // of it, on wild symbols
    int freeSpins = 0;  // won with this spin
    int gems = 0;       // for the machine's jackpots
    bool bonus = false;
    double bonusBet = 0;  // what its points are worth, when that isn't the stake of a line
};

// How the game celebrates a win: 1, 2 and 3 by how often it holds the stake.
int winType(double win, double stake);

// One machine: strips, lines and a pay table; 8 to 10 tenths of the stakes come back. The same generator
// gives the same spins.
class Machine {
  public:
    explicit Machine(const sample::Theme& theme);

    const sample::Theme& theme() const { return theme_; }
    const std::vector<sample::Symbol>& symbols() const { return symbols_; }
    const std::vector<std::vector<int>>& strips() const { return strips_; }
    int lineCount() const { return static_cast<int>(lines_.size()); }

    // `bet` is the stake of a line. During free spins no bonus comes.
    Outcome spin(double bet, int lines, bool isFree, const Wish& wish, std::mt19937& random) const;

  private:
    std::vector<std::vector<int>> draw(std::mt19937& random) const;
    Outcome count(const std::vector<std::vector<int>>& landed, const std::vector<std::vector<int>>& seen,
                  double bet, int lines) const;
    WinningLine countLine(int line, const std::vector<std::vector<int>>& reels, double bet) const;
    WinningLine countRun(int line, const std::vector<std::vector<int>>& reels, double bet,
                         bool onlyWilds) const;
    bool place(std::vector<std::vector<int>>& reels, const Wish& wish, std::mt19937& random) const;
    bool placeGreat(std::vector<std::vector<int>>& reels, std::mt19937& random) const;
    bool placeJackpot(std::vector<std::vector<int>>& reels, int number, std::mt19937& random) const;
    void fillScatters(Outcome& outcome, double stake, std::mt19937& random) const;
    void turnToNight(std::vector<std::vector<int>>& reels) const;
    void showerJackpot(std::vector<std::vector<int>>& reels, int most, std::mt19937& random) const;
    std::vector<SpecialCell> dealSpecials(std::vector<std::vector<int>>& reels, const Wish& wish,
                                          std::mt19937& random) const;
    void addMoney(Outcome& outcome, double stake, bool wished, std::mt19937& random) const;
    bool fits(const Outcome& outcome, double stake, bool isFree, const Wish& wish) const;
    int first(sample::Kind kind) const;  // 0 when the machine has none
    const sample::Symbol& symbol(int id) const { return symbols_[static_cast<size_t>(id - 1)]; }

    const sample::Theme& theme_;
    std::vector<sample::Symbol> symbols_;
    std::vector<sample::PayLine> lines_;
    std::vector<std::vector<int>> strips_;
};

}  // namespace practice
