#include "practice_server/Machine.h"

#include <algorithm>

namespace practice {

using sample::Kind;

namespace {

constexpr int kStripLength = 60;
constexpr int kEnough = 3;  // of a kind, for a win
constexpr int kFreeSpins = 8;
constexpr int kTries = 20'000;

// What 3, 4 and 5 of a kind pay in line stakes, from the most to the least valuable symbol.
constexpr int kPays[][3] = {{25, 100, 500}, {20, 75, 300}, {15, 50, 200}, {10, 40, 150}, {8, 30, 100},
                            {6, 20, 75},    {5, 15, 60},   {4, 12, 50},   {3, 10, 40},   {2, 8, 30}};

int shareOnStrip(const sample::Symbol& symbol) {
    switch (symbol.kind) {
        case Kind::Plain:
            return 2 + std::min(symbol.id, 10) / 2;
        case Kind::Wild:
            return 2;
        default:
            return 2;
    }
}

}  // namespace

Machine::Machine(const sample::Theme& theme)
    : theme_(theme), symbols_(sample::symbolsOf(theme)), lines_(sample::payLines(theme.reels, theme.rows)) {
    std::mt19937 random(static_cast<unsigned>(theme.room));
    for (int reel = 0; reel < theme.reels; ++reel) {
        std::vector<int> order;
        for (int round = 0; order.size() < kStripLength; ++round) {
            for (const auto& symbol : symbols_) {
                if (round % 8 < shareOnStrip(symbol)) order.push_back(symbol.id);
            }
        }
        std::shuffle(order.begin(), order.end(), random);
        // A tall symbol stands whole on the strip, and never beside itself.
        std::vector<int> strip;
        for (const int id : order) {
            if (symbol(id).length > 1 && !strip.empty() && strip.back() == id) continue;
            strip.insert(strip.end(), static_cast<size_t>(symbol(id).length), id);
        }
        if (symbol(strip.front()).length > 1)
            std::rotate(strip.begin(), strip.begin() + symbol(strip.front()).length, strip.end());
        strips_.push_back(std::move(strip));
    }
}

int Machine::first(Kind kind) const {
    const auto found = std::find_if(symbols_.begin(), symbols_.end(),
                                    [kind](const auto& symbol) { return symbol.kind == kind; });
    return found == symbols_.end() ? 0 : found->id;
}

std::vector<std::vector<int>> Machine::draw(std::mt19937& random) const {
    std::vector<std::vector<int>> reels;
    for (const auto& strip : strips_) {
        const size_t start = random() % strip.size();
        auto& reel = reels.emplace_back();
        for (int row = 0; row < theme_.rows; ++row)
            reel.push_back(strip[(start + static_cast<size_t>(row)) % strip.size()]);
    }
    return reels;
}

WinningLine Machine::countLine(int line, const std::vector<std::vector<int>>& reels, double bet) const {
    const auto& rows = lines_[static_cast<size_t>(line)];
    WinningLine win{line, 0, 0, {}};
    for (size_t reel = 0; reel < reels.size(); ++reel) {
        const int id = reels[reel][static_cast<size_t>(rows[reel])];
        const Kind kind = symbol(id).kind;
        if (kind == Kind::Bonus || kind == Kind::Scatter) break;
        if (kind != Kind::Wild) {
            if (win.symbol != 0 && win.symbol != id) break;
            win.symbol = id;
        }
        win.cells.push_back(static_cast<int>(reel) * theme_.rows + rows[reel] + 1);
    }
    const auto length = static_cast<int>(win.cells.size());
    if (length < kEnough) return {};
    if (win.symbol == 0) win.symbol = first(Kind::Wild);
    const int rank = symbol(win.symbol).kind == Kind::Wild
                         ? 0
                         : std::min(win.symbol, static_cast<int>(std::size(kPays))) - 1;
    win.money = bet * kPays[rank][length - kEnough];
    return win;
}

Outcome Machine::count(std::vector<std::vector<int>> reels, double bet, int lines) const {
    Outcome outcome;
    for (int line = 0; line < std::min(lines, lineCount()); ++line) {
        WinningLine win = countLine(line, reels, bet);
        if (win.cells.empty()) continue;
        outcome.win += win.money;
        outcome.lines.push_back(std::move(win));
    }
    for (const Kind kind : {Kind::Bonus, Kind::Scatter}) {
        WinningLine found;
        for (size_t reel = 0; reel < reels.size(); ++reel) {
            for (size_t row = 0; row < reels[reel].size(); ++row) {
                if (symbol(reels[reel][row]).kind != kind) continue;
                found.symbol = reels[reel][row];
                found.cells.push_back(static_cast<int>(reel * reels[reel].size() + row) + 1);
            }
        }
        if (found.cells.size() < kEnough) continue;
        outcome.lines.push_back(found);
        if (kind == Kind::Bonus) outcome.bonus = true;
        if (kind == Kind::Scatter) outcome.freeSpins = kFreeSpins;
    }
    outcome.reels = std::move(reels);
    return outcome;
}

// Puts the wished symbols into a drawn window.
void Machine::place(std::vector<std::vector<int>>& reels, const Wish& wish, std::mt19937& random) const {
    if (wish.kind == Wish::Kind::FiveOfAKind) {
        for (size_t reel = 0; reel < reels.size(); ++reel)
            reels[reel][static_cast<size_t>(lines_[0][reel])] = 3;
        return;
    }
    const int id = first(wish.kind == Wish::Kind::Bonus ? Kind::Bonus : Kind::Scatter);
    if (id == 0) return;
    for (size_t reel = 0; reel < kEnough; ++reel)
        reels[reel][random() % reels[reel].size()] = id;
}

Outcome Machine::spin(double bet, int lines, bool isFree, const Wish& wish, std::mt19937& random) const {
    const bool placed = wish.kind == Wish::Kind::FiveOfAKind || wish.kind == Wish::Kind::Scatter ||
                        wish.kind == Wish::Kind::Bonus;
    for (int i = 0;; ++i) {
        auto reels = draw(random);
        if (placed) place(reels, wish, random);
        Outcome outcome = count(std::move(reels), bet, lines);
        const bool special = outcome.bonus || outcome.freeSpins > 0;
        bool good = true;
        switch (wish.kind) {
            case Wish::Kind::Any:
                good = !(isFree && outcome.bonus) && !(outcome.bonus && outcome.freeSpins > 0);
                break;
            case Wish::Kind::Loss:
                good = outcome.lines.empty();
                break;
            case Wish::Kind::Lines:
                good = !special && static_cast<int>(outcome.lines.size()) == wish.number;
                break;
            case Wish::Kind::FiveOfAKind:
                good = !special;
                break;
            case Wish::Kind::Scatter:
                good = !outcome.bonus;
                break;
            case Wish::Kind::Bonus:
                good = outcome.freeSpins == 0;
                break;
        }
        if (!good && i < kTries) continue;
        if (wish.kind == Wish::Kind::Scatter && wish.number > 0 && outcome.freeSpins > 0)
            outcome.freeSpins = wish.number;
        return outcome;
    }
}

}  // namespace practice
