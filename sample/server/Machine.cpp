/*
 * Builds a machine's strips from its theme and plays spins on them. The constructor tunes how many
 * wild and special symbols the strips get, shuffles them and lays them out; after that the methods
 * here only read the machine, and chance comes from the caller's generator. spin() draws a window,
 * changes it as the wish asks, counts it and starts over until fits() accepts the outcome or the
 * tries run out. Two boards run through this: the reels as they landed, and the symbols seen after
 * special cells have changed them.
 */
#include "practice_server/Machine.h"

#include <algorithm>
#include <cmath>
#include <set>

#include "practice_server/Clowns.h"
#include "practice_server/Features.h"
#include "practice_server/Gather.h"
#include "practice_server/Gems.h"
#include "practice_server/Jackpots.h"
#include "practice_server/Snow.h"
#include "sample/Pays.h"

namespace practice {

using sample::Kind;

namespace {

constexpr int kEnough = 3;           // of a kind, for a win
constexpr unsigned kClownsIn = 100;  // spins
// How often spin() may start over. After that it takes the window it has, so a wish that cannot be
// met still ends with an outcome.
constexpr int kTries = 20'000;

// What the lines alone give back of the stakes. Free spins, bonus games and whatever else a machine pays add
// to it: the program of tools/odds.cpp says what all comes to.
struct LineReturn {
    const char* room;
    double share;
};
// tunedShares() uses its row without a null check, so each machine needs one here.
constexpr LineReturn kLineReturns[] = {
    {"farm", 0.87},        {"classic", 0.78}, {"africa", 0.79},  {"cars", 1.00},    {"jewelry", 0.69},
    {"russia", 1.08},      {"sea", 0.69},     {"cowboy", 0.82},  {"pirate", 0.65},  {"egypt", 0.76},
    {"exploration", 0.71}, {"sword", 0.68},   {"science", 0.78}, {"wolf", 0.74},    {"flower", 0.82},
    {"circus", 0.68},      {"dog", 0.78},     {"tandry", 0.86},  {"vampire", 0.76}, {"japan", 0.73},
    {"halloween", 0.73},   {"polar", 0.70},   {"hiphop", 0.73},  {"magic", 0.77},   {"diamond777", 0.74}};
static_assert(sample::hasAllMachines(kLineReturns));

// Bonus and scatter symbols are on the strips so often that one spin in so many brings three of them.
constexpr double kSpinsToFeature = 150;

struct Counts {
    int wilds = 1, specials = 1;  // of each kind
};

// How often each symbol stands on a strip: cheap ones more often. Of several bonus, scatter or wild symbols
// only the first is dealt; the others are for a theme's special features.
std::vector<int> shares(const sample::Theme& theme, const std::vector<sample::Symbol>& symbols,
                        Counts counts) {
    // Long strips, so that one more makes a small difference; a wild that covers its reel makes a larger one.
    const int each = coversReels(theme) ? 6 : 3;
    std::vector<int> result;
    std::set<Kind> dealt;
    for (const auto& symbol : symbols) {
        // These get no place in the shuffle. The constructor lays the blank itself after each
        // symbol, and landGathered() brings a gathered symbol that is not on the strips.
        if (symbol.isBlank() || !isOnStrips(theme, symbol.suffix) || isChanger(symbol) ||
            isWhirl(theme, symbol.suffix)) {
            result.push_back(0);
        } else if (symbol.kind == Kind::Plain) {
            // Ids order the symbols from dear to cheap. With an each of 3, the symbol with id 4
            // gets 3 * 5 = 15 places, or 3 * 16 = 48 on a machine with blanks; a tall symbol or a
            // clown gets 3.
            const int often = sample::hasBlanks(theme) ? symbol.id * symbol.id : 1 + symbol.id;
            result.push_back(each * (symbol.length > 1 || isClown(theme, symbol) ? 1 : often));
        } else if (!dealt.insert(symbol.kind).second) {
            result.push_back(0);
        } else {
            result.push_back(symbol.kind == Kind::Wild ? counts.wilds : counts.specials);
        }
    }
    return result;
}

// The symbol that lies between any two others; 0 in most machines.
int findBlank(const std::vector<sample::Symbol>& symbols) {
    const auto found = std::ranges::find_if(symbols, &sample::Symbol::isBlank);
    return found == symbols.end() ? 0 : found->id;
}

// What the strips make of it, each cell by itself.
struct Odds {
    double lines = 0;    // what a line pays on average, in line stakes
    double feature = 0;  // three scatter symbols
};

// Estimates the pay and the features from the shares alone, as if each cell were drawn
// independently. This is quick enough to repeat for each change of the counts, and needs no
// strips.
Odds oddsOf(const sample::Theme& theme, const std::vector<sample::Symbol>& symbols, Counts counts) {
    const auto often = shares(theme, symbols, counts);
    const int reels = theme.reels;
    double cells = 0, wild = 0, special = 0;
    for (size_t i = 0; i < symbols.size(); ++i) {
        // A tall symbol fills as many cells of the strip as it is long.
        const int count = often[i] * symbols[i].length;
        cells += count;
        if (symbols[i].kind == Kind::Wild) wild += count;
        if (symbols[i].kind == Kind::Bonus || symbols[i].kind == Kind::Scatter) special += count;
    }
    // One blank follows each symbol on the strip, so there are twice as many cells.
    if (sample::hasBlanks(theme)) cells *= 2;
    wild /= cells;
    // The chances of the rows can simply be added up because the constructor keeps special symbols
    // so far apart that a window holds one at most. With 3 on a strip of 180 cells and 3 rows,
    // that is 3 * 3 / 180 = 0.05.
    double inSight = counts.specials * theme.rows / cells;  // one of a kind, on a reel
    if (coversReels(theme)) {                               // one wild in sight is enough
        wild = 1 - std::pow(1 - wild, theme.rows);
        inSight *= 1 - wild;
    }
    Odds odds;
    for (int found = kEnough; found <= reels; ++found) {
        // In how many ways the reels with the symbol can be chosen: for five reels 10, 5 and 1.
        // With 0.05 in sight on each, exactly three come with a chance of 10 * 0.05^3 * 0.95^2,
        // about 0.0011.
        const double ways = found == 3 ? reels * (reels - 1) * (reels - 2) / 6.0 : found == 4 ? reels : 1;
        odds.feature += ways * std::pow(inSight, found) * std::pow(1 - inSight, reels - found);
    }
    for (size_t i = 0; i < symbols.size(); ++i) {
        if (often[i] == 0 || symbols[i].kind == Kind::Bonus || symbols[i].kind == Kind::Scatter) continue;
        const bool isWild = symbols[i].kind == Kind::Wild;
        const double matching = isWild ? wild : wild + often[i] * symbols[i].length / cells;
        for (int length = kEnough; length <= reels; ++length) {
            // Runs of wild symbols alone are taken off here, because they are counted once, for
            // the wild symbol itself. With wild at 0.05 and a symbol's own share at 0.15, three in
            // a row have 0.2^3 - 0.05^3 = 0.007875.
            const double run = std::pow(matching, length) - (isWild ? 0 : std::pow(wild, length));
            // A run shorter than the reels must be stopped by the next cell. For an ordinary
            // symbol that is any cell that does not match; a run of wilds ends only at a special
            // symbol, as an ordinary one would continue it as its own.
            const double ends = length == reels ? 1 : isWild ? special / cells : 1 - matching;
            odds.lines += run * ends * sample::payOf(theme, symbols[i], length);
        }
    }
    return odds;
}

// As many wild symbols as the return allows, and as many special ones as the features ask for.
std::vector<int> tunedShares(const sample::Theme& theme, const std::vector<sample::Symbol>& symbols) {
    const double most = rowOf(kLineReturns, theme)->share;
    const bool hasSpecials = std::ranges::any_of(
        symbols, [](const auto& one) { return one.kind == Kind::Bonus || one.kind == Kind::Scatter; });
    Counts counts;
    for (bool grows = true; grows;) {
        while (hasSpecials && oddsOf(theme, symbols, counts).feature < 1 / kSpinsToFeature)
            ++counts.specials;
        const Counts more{counts.wilds + 1, counts.specials};
        grows = oddsOf(theme, symbols, more).lines <= most;
        if (grows) counts = more;
    }
    return shares(theme, symbols, counts);
}

}  // namespace

Machine::Machine(const sample::Theme& theme)
    : theme_(theme), symbols_(sample::symbolsOf(theme)), lines_(sample::payLines(theme.reels, theme.rows)) {
    const auto counts = tunedShares(theme, symbols_);
    const int blank = findBlank(symbols_);
    // The room is the seed, so a machine gets the same strips each time it is built with the same
    // library.
    std::mt19937 random(static_cast<unsigned>(theme.room));
    for (int reel = 0; reel < theme.reels; ++reel) {
        std::vector<int> order, specials;
        for (size_t i = 0; i < symbols_.size(); ++i) {
            const bool isSpecial = symbols_[i].kind == Kind::Bonus || symbols_[i].kind == Kind::Scatter;
            auto& place = isSpecial ? specials : order;
            place.insert(place.end(), static_cast<size_t>(counts[i]), symbols_[i].id);
        }
        std::shuffle(order.begin(), order.end(), random);
        std::shuffle(specials.begin(), specials.end(), random);
        auto& strip = strips_.emplace_back();
        const auto lay = [&](int id) {
            // A tall symbol is written once for each of its cells, one after the other, so that a
            // window can show it whole or cut at an edge.
            strip.insert(strip.end(), static_cast<size_t>(symbol(id).length), id);
            if (blank != 0) strip.push_back(blank);
        };
        // Special symbols stand apart, so that a reel never shows two of them, and nowhere in step.
        const size_t apart = order.size() / std::max<size_t>(specials.size(), 1);
        // The room for chance within each stretch, less one window. With 90 ordinary symbols, 6
        // special ones and 3 rows, apart is 15 and free is 12: the first special stands before one
        // of the symbols 0 to 12, the second before 15 to 27, so at least 3 lie between them. The
        // same distance holds where the strip's end meets its beginning.
        const size_t free = apart - std::min(apart, static_cast<size_t>(theme.rows));
        size_t laid = 0, next = random() % (free + 1);
        for (size_t i = 0; i < order.size(); ++i) {
            if (laid < specials.size() && i == next) {
                lay(specials[laid++]);
                next = laid * apart + random() % (free + 1);
            }
            lay(order[i]);
        }
    }
}

// Counts the limits that a win reaches: 30 stakes pass 10 and 25 and give 2, and 50 or more give
// 3. Without a stake the type is 0.
int winType(double win, double stake) {
    int type = 0;
    for (const double limit : {10, 25, 50})
        type += stake > 0 && win >= limit * stake;
    return type;
}

// Returns 0, which is no symbol's id, when the machine has none of that kind.
int Machine::first(Kind kind) const {
    const auto found = std::find_if(symbols_.begin(), symbols_.end(),
                                    [kind](const auto& symbol) { return symbol.kind == kind; });
    return found == symbols_.end() ? 0 : found->id;
}

// Each reel stops at a random cell of its strip and shows the cells that follow. The strip is a
// ring, so a window that starts near the end goes on at the beginning.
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

// Wild symbols that begin a line may pay more by themselves than with those that follow.
WinningLine Machine::countLine(int line, const std::vector<std::vector<int>>& reels, double bet) const {
    WinningLine all = countRun(line, reels, bet, false), wilds = countRun(line, reels, bet, true);
    return wilds.money > all.money ? wilds : all;
}

// Follows a line from the first reel until a symbol breaks the run. Wilds fit any symbol, and the
// first ordinary one decides what the line pays: wild, 5, 5, wild, 7 is four of symbol 5. With
// onlyWilds the run ends at the first ordinary symbol. Fewer than three cells give a line without
// cells, which count() skips.
WinningLine Machine::countRun(int line, const std::vector<std::vector<int>>& reels, double bet,
                              bool onlyWilds) const {
    const auto& rows = lines_[static_cast<size_t>(line)];
    WinningLine win{line, 0, 0, {}};
    int factor = 1;  // the highest of its wild symbols
    for (size_t reel = 0; reel < reels.size(); ++reel) {
        const int id = reels[reel][static_cast<size_t>(rows[reel])];
        const Kind kind = symbol(id).kind;
        if (kind == Kind::Bonus || kind == Kind::Scatter || symbol(id).isBlank()) break;
        factor = std::max(factor, sample::wildFactor(theme_, symbol(id)));
        if (kind != Kind::Wild) {
            if (onlyWilds || (win.symbol != 0 && win.symbol != id)) break;
            win.symbol = id;
        }
        // Cells are numbered from 1, down each reel in turn: with 3 rows, reel 2 and row 1, both
        // from 0, make 2 * 3 + 1 + 1 = 8. fillScatters() reverses this.
        win.cells.push_back(static_cast<int>(reel) * theme_.rows + rows[reel] + 1);
    }
    const auto length = static_cast<int>(win.cells.size());
    if (length < kEnough) return {};
    // A run of wilds alone has met no ordinary symbol and pays as the first wild.
    if (win.symbol == 0) win.symbol = first(Kind::Wild);
    win.money = bet * factor * sample::payOf(theme_, symbol(win.symbol), length);
    return win;
}

Outcome Machine::count(const std::vector<std::vector<int>>& landed, const std::vector<std::vector<int>>& seen,
                       double bet, int lines) const {
    Outcome outcome;
    for (int line = 0; line < std::min(lines, lineCount()); ++line) {
        WinningLine win = countLine(line, seen, bet);
        if (win.cells.empty()) continue;
        outcome.win += win.money;
        outcome.lines.push_back(std::move(win));
    }
    // A wild symbol grows over its reel only for a line; until then the others are in sight.
    const auto& reels = coversReels(theme_) ? landed : seen;
    for (const Kind kind : {Kind::Bonus, Kind::Scatter}) {
        // Bonus and scatter symbols count anywhere on the board, not along a line. Three or more
        // still join the list of lines, which is how fillScatters() finds them and why a wished
        // loss excludes them too.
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
        if (kind == Kind::Scatter) outcome.freeSpins = sample::kFreeSpins;
    }
    return outcome;
}

// Puts the wished symbols into a drawn window; false when that would cut a tall symbol.
bool Machine::place(std::vector<std::vector<int>>& reels, const Wish& wish, std::mt19937& random) const {
    // Refuses a cell with part of a tall symbol or a blank, as either would leave a pattern that
    // the strips cannot show. spin() then draws a new window.
    const auto put = [this](int& cell, int id) {
        if (symbol(cell).length > 1 || symbol(cell).isBlank()) return false;
        cell = id;
        return true;
    };
    if (wish.kind == Wish::Kind::FiveOfAKind) {
        int winner = 3;
        const JackpotRule* jackpots = jackpotRule(theme_);
        if (jackpots && symbol(winner).suffix == jackpots->symbol) ++winner;  // five of those are a prize
        for (size_t reel = 0; reel < reels.size(); ++reel) {
            if (!put(reels[reel][static_cast<size_t>(lines_[0][reel])], winner)) return false;
        }
        return true;
    }
    if (wish.kind == Wish::Kind::Great) return placeGreat(reels, random);
    if (wish.kind == Wish::Kind::Jackpot) return placeJackpot(reels, wish.number, random);
    const int id = first(wish.kind == Wish::Kind::Bonus ? Kind::Bonus : Kind::Scatter);
    // One symbol on each of the first three reels, in any row. A machine without the kind has id
    // 0, and its window stays as drawn.
    for (size_t reel = 0; id != 0 && reel < kEnough; ++reel) {
        if (!put(reels[reel][random() % reels[reel].size()], id)) return false;
    }
    return true;
}

// A symbol of the first reel in many places; fits() says whether that wins enough, and not too much.
bool Machine::placeGreat(std::vector<std::vector<int>>& reels, std::mt19937& random) const {
    const auto isOrdinary = [this](int id) {
        return symbol(id).kind == Kind::Plain && symbol(id).length == 1 && !symbol(id).isBlank();
    };
    const int winner = reels[0][random() % reels[0].size()];
    if (!isOrdinary(winner)) return false;
    constexpr unsigned kMost = 4;
    // One strength for the whole window, so that small and large wins both come up: each ordinary
    // cell is replaced with a chance of a quarter, a half, three quarters or certainty.
    const unsigned often = 1 + random() % kMost;
    for (auto& reel : reels) {
        for (int& cell : reel) {
            if (isOrdinary(cell) && random() % kMost < often) cell = winner;
        }
    }
    return true;
}

// Exactly so many of the symbol that the machine has jackpots for.
bool Machine::placeJackpot(std::vector<std::vector<int>>& reels, int number, std::mt19937& random) const {
    const JackpotRule* rule = jackpotRule(theme_);
    const auto winner = std::find_if(symbols_.begin(), symbols_.end(),
                                     [rule](const auto& one) { return rule && one.suffix == rule->symbol; });
    // Machines without such a symbol keep their window. Those with gems get the wished number from
    // dealGems() at the end of spin().
    if (winner == symbols_.end()) return true;
    // Blanks take about half the cells, so they are used only when the number is too high for the
    // rest: with three reels of three rows, from 7 on, as 3 * 4 / 2 is 6.
    const bool isCrowded = number > theme_.reels * (theme_.rows + 1) / 2;  // no room for blanks
    std::vector<int*> others;
    for (auto& reel : reels) {
        for (int& cell : reel) {
            // Symbols that landed by themselves count, so number becomes what is still missing.
            // Below 0 there are already too many, and the window is refused.
            if (cell == winner->id) --number;
            if (cell != winner->id && symbol(cell).length == 1 && (isCrowded || !symbol(cell).isBlank()))
                others.push_back(&cell);
        }
    }
    if (number < 0 || number > static_cast<int>(others.size())) return false;
    std::shuffle(others.begin(), others.end(), random);
    for (int i = 0; i < number; ++i)
        *others[static_cast<size_t>(i)] = winner->id;
    return true;
}

// The cowboy's winning scatter symbols carry coins.
void Machine::fillScatters(Outcome& outcome, double stake, std::mt19937& random) const {
    if (theme_.name != std::string_view("cowboy")) return;
    for (WinningLine& line : outcome.lines) {
        if (symbol(line.symbol).kind != Kind::Scatter) continue;
        for (const int cell : line.cells) {
            // Each symbol brings one to ten tenths of the stake, rounded up: at a stake of 50,
            // from 5 to 50 coins.
            const double coins = std::ceil(stake * (1 + static_cast<double>(random() % 10)) / 10);
            line.money += coins;
            outcome.specials.push_back({.reel = static_cast<size_t>((cell - 1) / theme_.rows),
                                        .row = static_cast<size_t>((cell - 1) % theme_.rows),
                                        .carried = std::to_string(static_cast<int64_t>(coins))});
        }
        outcome.win += line.money;
    }
}

// Two of the vampire's symbols are wild at night.
void Machine::turnToNight(std::vector<std::vector<int>>& reels) const {
    for (auto& reel : reels) {
        std::replace(reel.begin(), reel.end(), idOf("7", symbols_), idOf("wild3", symbols_));
        std::replace(reel.begin(), reel.end(), idOf("8", symbols_), idOf("wild2", symbols_));
    }
}

void Machine::showerJackpot(std::vector<std::vector<int>>& reels, int most, std::mt19937& random) const {
    const JackpotRule* rule = jackpotRule(theme_);
    if (!rule || rule->showerIn == 0 || random() % rule->showerIn != 0) return;
    // Starts at the first prize, and each further symbol comes with a chance of one in four, up to
    // what the stake allows. If placeJackpot() refuses the window, it has not changed it, and the
    // spin goes on with what landed.
    int number = rule->fewest;
    while (number < most && random() % 4 == 0)
        ++number;
    placeJackpot(reels, number, random);
}

// What becomes of some of the symbols that landed.
std::vector<SpecialCell> Machine::dealSpecials(std::vector<std::vector<int>>& reels, const Wish& wish,
                                               std::mt19937& random) const {
    const bool wantsWilds = wish.kind == Wish::Kind::Wilds, mayCome = wish.kind == Wish::Kind::Any;
    std::vector<SpecialCell> specials;
    const auto add = [&specials](const std::vector<SpecialCell>& cells) {
        specials.insert(specials.end(), cells.begin(), cells.end());
    };
    // Machines whose wilds cover their reel come here for each wish, since the wilds that landed
    // have to grow whatever was asked for.
    if (wantsWilds || mayCome || coversReels(theme_)) {
        add(dealWilds(theme_, symbols_, reels, wantsWilds, random));
        add(dealSnow(theme_, symbols_, reels, wish.snow, wantsWilds, random));
    }
    // wildReel counts from 1, and 0 asks for none. The whole reel turns wild, one cell for each
    // row.
    for (int row = 0; wish.wildReel > 0 && row < theme_.rows; ++row) {
        specials.push_back({.reel = static_cast<size_t>(wish.wildReel - 1),
                            .row = static_cast<size_t>(row),
                            .flyto = first(Kind::Wild)});
    }
    const bool comeClowns = wantsWilds || (mayCome && random() % kClownsIn == 0);
    add(turnClowns(theme_, symbols_, reels, comeClowns, random));
    return specials;
}

void Machine::addMoney(Outcome& outcome, double stake, bool wished, std::mt19937& random) const {
    const bool hasClowns = std::any_of(outcome.specials.begin(), outcome.specials.end(),
                                       [](const SpecialCell& cell) { return cell.turnsTo >= 0; });
    if (hasClowns) return;  // what they carry is a factor
    for (const SpecialCell& cell : dealMoney(theme_, symbols_, outcome.seen, stake, wished, random)) {
        outcome.specials.push_back(cell);
        // The amounts travel as text in the cells and are added up from there, so each must be a
        // plain number.
        outcome.money += std::stod(cell.carried);
    }
    outcome.win += outcome.money;
}

bool Machine::fits(const Outcome& outcome, double stake, bool isFree, const Wish& wish) const {
    const auto haveLanded = [&](Kind kind) {
        // Looks at the reels as they landed, while the outcome may come from the symbols seen. If
        // the two disagree, the window is refused.
        const auto isKind = [&](int id) { return symbol(id).kind == kind; };
        ptrdiff_t found = 0;
        for (const auto& reel : outcome.reels)
            found += std::ranges::count_if(reel, isKind);
        return found >= kEnough;
    };
    // Wild symbols that come later hide none of the three that win.
    if (haveLanded(Kind::Bonus) != outcome.bonus || haveLanded(Kind::Scatter) != (outcome.freeSpins > 0))
        return false;
    const bool isSpecial = outcome.bonus || outcome.freeSpins > 0;
    const JackpotRule* rule = jackpotRule(theme_);
    // A wish for anything but a jackpot must not win one by accident; only an ordinary spin may.
    if (rule && wish.kind != Wish::Kind::Any && wish.kind != Wish::Kind::Jackpot &&
        jackpotPrize(*rule, symbols_, outcome.seen) >= 0)
        return false;
    switch (wish.kind) {
        case Wish::Kind::Any:
            // An ordinary spin never opens a bonus game during free spins, nor wins both features
            // at once.
            return !(isFree && outcome.bonus) && !(outcome.bonus && outcome.freeSpins > 0);
        case Wish::Kind::Wilds:
            return !isSpecial && !outcome.specials.empty() && !outcome.lines.empty();
        case Wish::Kind::Money:
            return !isSpecial && outcome.money > 0;
        case Wish::Kind::Loss:
            return outcome.lines.empty();
        case Wish::Kind::Lines:
            return !isSpecial && static_cast<int>(outcome.lines.size()) == wish.number;
        case Wish::Kind::Great:
            // The type must match exactly, so a window that wins too much is refused like one that
            // wins too little.
            return !isSpecial && winType(outcome.win, stake) == wish.number;
        case Wish::Kind::FiveOfAKind:
        case Wish::Kind::Jackpot:
            return !isSpecial;
        case Wish::Kind::Scatter:
            return !outcome.bonus;
        case Wish::Kind::Bonus:
            return outcome.freeSpins == 0;
    }
    return true;
}

Outcome Machine::spin(double bet, int lines, bool isFree, const Wish& wished, std::mt19937& random) const {
    const JackpotRule* jackpots = jackpotRule(theme_);
    const int mostWon = jackpots ? mostSymbols(*jackpots, bet, lines) : 0;
    Wish wish = wished;
    // Even a wished jackpot gets no more symbols than the stake allows; otherwise the check for
    // isTooGood would refuse each window.
    if (jackpots && wish.kind == Wish::Kind::Jackpot) wish.number = std::min(wish.number, mostWon);
    const bool placed = wish.kind == Wish::Kind::FiveOfAKind || wish.kind == Wish::Kind::Great ||
                        wish.kind == Wish::Kind::Scatter || wish.kind == Wish::Kind::Bonus ||
                        wish.kind == Wish::Kind::Jackpot;
    for (int i = 0;; ++i) {
        auto reels = draw(random);
        if (wish.kind == Wish::Kind::Any) {
            landGathered(theme_, symbols_, reels, random);
            showerJackpot(reels, mostWon, random);
        }
        if (wish.isNight) turnToNight(reels);
        // On the last try a window that could not be filled is used as it is.
        if (placed && !place(reels, wish, random) && i < kTries) continue;
        auto specials = dealSpecials(reels, wish, random);
        auto seen = reels;
        // Each cell is worked out from the symbol that landed, so where two special cells share a
        // place, the later one decides.
        for (const SpecialCell& cell : specials)
            seen[cell.reel][cell.row] = cell.becomes(reels[cell.reel][cell.row]);
        Outcome outcome = count(reels, seen, bet, lines);
        outcome.reels = std::move(reels);
        outcome.specials = std::move(specials);
        outcome.seen = std::move(seen);
        // The clowns come before any coins are added, so they cannot multiply these.
        multiplyByClowns(outcome, theme_.rows);
        const bool wantsMoney = wish.kind == Wish::Kind::Money;
        if (wantsMoney || (wish.kind == Wish::Kind::Any && !isFree))
            addMoney(outcome, bet * lines, wantsMoney, random);
        fillScatters(outcome, bet * lines, random);
        // More symbols in sight than the stake may win with mean a new window: if it allows 6, one
        // with 7 is refused.
        const bool isTooGood =
            jackpots && jackpots->fewest + jackpotPrize(*jackpots, symbols_, outcome.seen) > mostWon;
        if ((isTooGood || !fits(outcome, bet * lines, isFree, wish)) && i < kTries) continue;
        // From here on the window is settled. What follows is added once and is not judged by
        // fits(), so a wished size of win does not include it.
        payScatters(theme_, symbols_, bet * lines, outcome, random);
        if (wish.kind == Wish::Kind::Scatter && wish.number > 0 && outcome.freeSpins > 0)
            outcome.freeSpins = wish.number;
        outcome.gems = dealGems(theme_, wish, random);
        return outcome;
    }
}

}  // namespace practice
