/*
 * Plays the bonus games, from the beginning on each call: playBonus seeds a generator with the
 * game's seed and replays all picks made so far, so nothing is kept between calls. The same seed
 * and picks give the same board, and one pick more continues it. This holds only while the order
 * of draws stays the same, whatever comes later in the picks. Pick games return a Board in points,
 * which playBonus writes as JSON and multiplies by the bet once the game has ended; the wheels
 * write their own answer.
 */
#include "practice_server/Bonus.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <random>
#include <sstream>

namespace practice {

namespace {

using Picks = std::vector<int>;

// Something to pick, and what it holds.
struct Thing {
    // Type 0 with value 0 is a thing that holds nothing.
    int value = 0;
    int type = 0;
    int name = 0;
};

struct Board {
    std::vector<Thing> picked;
    std::vector<Thing> shown;  // what the things held that were not picked
    int total = 0;             // in points
    bool ended = false;
    std::string extra;  // further members of the answer, each with a leading comma
};

std::string written(const std::vector<Thing>& things) {
    std::ostringstream out;
    for (const Thing& thing : things) {
        // The position is 0 only before the first thing, which therefore gets no comma. The name
        // goes out as a string: {"value":10,"type":1,"btn_name":"3"}.
        out << (out.tellp() > 0 ? "," : "") << R"({"value":)" << thing.value << R"(,"type":)" << thing.type
            << R"(,"btn_name":")" << thing.name << R"("})";
    }
    return "[" + out.str() + "]";
}

// The value is put in as it is, so it must be JSON already and a string must bring its own quotes.
std::string member(const char* key, const std::string& value) {
    return std::string(",\"") + key + "\":" + value;
}

// Both ends can come up, and most must not be below least: 5 to 20 takes the remainder by 16. Each
// call draws exactly one number, which keeps the replay in step.
int between(int least, int most, std::mt19937& random) {
    return least + static_cast<int>(random() % static_cast<unsigned>(most - least + 1));
}

// --- rows of closed boxes: a fresh row each turn, until one holds nothing

struct Rows {
    // One entry for each turn, saying how many boxes its row has, the picked one included.
    std::vector<int> boxes;  // of each turn
    int goodTypes;
    bool keepsAll = false;  // the answer repeats the rows of all turns
};

Board playRows(const Rows& rows, const Picks& picks, std::mt19937& random) {
    // The first pick is never in vain.
    const auto box = [&](bool isFirst = false) {
        // Three boxes in four are good. The number is drawn before isFirst is asked, so the first
        // box uses one like the others.
        const bool isGood = random() % 4 != 0 || isFirst;
        // The braces fix the order of the two draws, value before type; arguments in round
        // brackets wouldn't.
        return isGood ? Thing{10 * between(1, 10, random), between(1, rows.goodTypes, random)} : Thing{};
    };
    Board board;
    std::string all;
    for (size_t turn = 0; turn < picks.size() && !board.ended; ++turn) {
        board.picked.push_back(box(turn == 0));
        // The pick is only a label here: the box is made up when it is picked, whatever its name.
        board.picked.back().name = picks[turn];
        board.total += board.picked.back().value;
        board.shown.clear();
        // Starts at 1 because the picked box is one of the row: five boxes show four others.
        for (int other = 1; other < rows.boxes[turn]; ++other)
            board.shown.push_back(box());
        all += (all.empty() ? "" : ",") + written(board.shown);
        // Ending with the last row also keeps turn within boxes, however many picks come.
        board.ended = board.picked.back().type == 0 || turn + 1 == rows.boxes.size();
    }
    // This brings a tobeshow_btns of its own, a list of rows, and playBonus then leaves out the
    // usual one.
    if (rows.keepsAll) board.extra = member("tobeshow_btns", "[" + all + "]");
    return board;
}

// --- a field of hidden things, each picked once

// Picks the wanted thing, or the first that is left when it can't be had.
Thing take(std::vector<Thing>& field, int name) {
    // The field must not be empty, since a miss falls back on its first thing. The games end
    // before theirs run dry: the flowers, for one, by the seventh of eight.
    auto found =
        std::find_if(field.begin(), field.end(), [name](const Thing& one) { return one.name == name; });
    if (found == field.end()) found = field.begin();
    const Thing taken = *found;
    field.erase(found);
    return taken;
}

std::vector<Thing> hide(std::vector<Thing> things, int firstName, std::mt19937& random) {
    // Names are given after the shuffle, so they run in order and tell nothing about what is held.
    // The standard leaves the order std::shuffle makes to the library, so another one may hide
    // things differently for the same seed.
    std::shuffle(things.begin(), things.end(), random);
    for (Thing& thing : things)
        thing.name = firstName++;
    return things;
}

// Three kinds of animals, three of each, and two things that double everything; three alike end the game, in
// the savanna with a prize.
Board playAnimals(bool hasPrizes, const Picks& picks, std::mt19937& random) {
    constexpr int kDoubles = 4;
    // For these two the value is the factor they show; the game itself doubles by their type.
    std::vector<Thing> field = {{2, kDoubles}, {2, kDoubles}};
    for (int i = 0; i < 9; ++i)
        field.push_back({between(5, 20, random), 1 + i % 3});
    field = hide(field, 1, random);
    Board board;
    // Indexed by type from 1 to 3, with slot 0 unused; the doubling things never get here.
    int factor = 1, counts[4] = {}, values[4] = {};
    for (size_t i = 0; i < picks.size() && !board.ended; ++i) {
        const Thing thing = take(field, picks[i]);
        board.picked.push_back(thing);
        if (thing.type == kDoubles) {
            factor *= 2;
        } else {
            values[thing.type] += thing.value;
            board.ended = ++counts[thing.type] == 3;
        }
    }
    std::string kinds;
    for (int type = 1; type < kDoubles; ++type) {
        const bool isFull = hasPrizes && counts[type] == 3;
        // The factor counts for all animals, also those picked before it, but not for the prize.
        // Values of 10, 12 and 8 with one doubling make 60, and a full kind in the savanna adds
        // three times its prize.
        const int value = values[type] * factor + (isFull ? 3 * kSavannaPrizes[type - 1] : 0);
        board.total += value;
        kinds += (type > 1 ? "," : "") + std::string(R"({"count":)") + std::to_string(counts[type]) +
                 R"(,"value":)" + std::to_string(value) + R"(,"type":)" + std::to_string(type) + "}";
    }
    board.extra = member("typecount", "[" + kinds + "]");
    if (board.ended) board.shown = field;
    return board;
}

// Eight flowers, two of which end the game.
Board playFlowers(const Picks& picks, std::mt19937& random) {
    // Two empty flowers end the game, the six others pay.
    std::vector<Thing> field = {{}, {}};
    while (field.size() < 8)
        field.push_back({10 * between(1, 10, random), 1});
    // Numbered from 0, so that a flower's name is also its place in the field, which the look at
    // the first pick relies on.
    field = hide(field, 0, random);
    if (!picks.empty()) {
        // Nor is the first pick in vain here.
        auto& first = field[static_cast<size_t>(std::clamp(picks[0], 0, 7))];
        const auto good =
            std::find_if(field.begin(), field.end(), [](const Thing& one) { return one.type != 0; });
        // Only value and type change places. The names stay, so each still matches its place.
        if (first.type == 0) std::swap(first.value, good->value), std::swap(first.type, good->type);
    }
    Board board;
    for (size_t i = 0; i < picks.size() && !board.ended; ++i) {
        board.picked.push_back(take(field, picks[i]));
        board.total += board.picked.back().value;
        board.ended = board.picked.back().type == 0;
    }
    board.extra = member("leftCount", std::to_string(field.size()));
    if (board.ended) board.shown = field;
    return board;
}

// Seven penguins know a factor each; three may be asked. The win is what was collected before, as often as
// they say together, and once more.
Board playPenguins(const Picks& picks, std::mt19937& random) {
    constexpr size_t kPicks = 3;
    std::vector<Thing> field = hide({{1, 1}, {1, 1}, {1, 1}, {2, 1}, {2, 1}, {3, 1}, {5, 1}}, 1, random);
    Board board;
    // Starts at 1 for the "once more": penguins saying 1, 2 and 5 make 9, and playBonus multiplies
    // the bet by that.
    board.total = 1;
    for (size_t i = 0; i < std::min(picks.size(), kPicks); ++i) {
        board.picked.push_back(take(field, picks[i]));
        board.total += board.picked.back().value;
    }
    board.ended = board.picked.size() == kPicks;
    board.extra = member("leftCount", std::to_string(kPicks - board.picked.size()));
    if (board.ended) board.shown = field;
    return board;
}

// --- two steps: the first pick says how many more there are

struct TwoSteps {
    int things;    // on the field of the second step
    int moreType;  // the type of those that hold more picks
    int prizeType;
};

// Three boxes grant 2, 3 or 4 picks, each with a type one less than its number.
std::vector<Thing> grants(std::mt19937& random) { return hide({{2, 1}, {3, 2}, {4, 3}}, 1, random); }

Board playTwoSteps(const TwoSteps& game, const Picks& picks, std::mt19937& random) {
    // Boxes and field are both laid out before any pick is looked at, so they are the same on each
    // replay.
    std::vector<Thing> boxes = grants(random);
    std::vector<Thing> field = {{1, game.moreType}, {1, game.moreType}};
    while (static_cast<int>(field.size()) < game.things)
        field.push_back({10 * between(2, 10, random), game.prizeType});
    field = hide(field, 1, random);
    Board board;
    int left = 0;
    if (!picks.empty()) {
        board.picked.push_back(take(boxes, picks[0]));
        board.shown = boxes;
        // Without a pick left stays 0, which is why the end of the game also asks for a pick.
        left = board.picked[0].value;
    }
    for (size_t i = 1; i < picks.size() && left > 0; ++i) {
        board.picked.push_back(take(field, picks[i]));
        const Thing& thing = board.picked.back();
        // Each pick costs one, and a thing that holds another gives it back. From a grant of 3, a
        // prize, a further pick and two prizes leave 2, 2, 1 and 0.
        left += (thing.type == game.moreType ? thing.value : 0) - 1;
        board.total += thing.type == game.moreType ? 0 : thing.value;
        // The boxes left over from the first step are shown only until the second one begins.
        board.shown.clear();
    }
    board.ended = !picks.empty() && left == 0;
    if (board.ended) board.shown = field;
    board.extra = member("leftCount", std::to_string(left));
    return board;
}

// A kettle holds waterings; good plants raise the prize, a golden one waters again.
Board playFarm(const Picks& picks, std::mt19937& random) {
    enum Plant { Golden = 1, Bad = 2, FirstGood = 3 };
    constexpr int kPrizes[] = {10, 40, 80, 140, 220, 320, 450, 600};
    std::vector<Thing> kettles = grants(random);
    std::vector<Thing> field;
    // Two golden plants, four bad ones and nine good ones, three of each good type.
    for (int i = 0; i < 15; ++i)
        field.push_back(i < 2 ? Thing{1, Golden} : i < 6 ? Thing{0, Bad} : Thing{0, FirstGood + i % 3});
    field = hide(field, 1, random);
    Board board;
    int left = 0;
    size_t level = 0;
    if (!picks.empty()) {
        board.picked.push_back(take(kettles, picks[0]));
        board.shown = kettles;
        left = board.picked[0].value;
    }
    for (size_t i = 1; i < picks.size() && left > 0; ++i) {
        board.picked.push_back(take(field, picks[i]));
        const Thing& plant = board.picked.back();
        left += (plant.type == Golden ? plant.value : 0) - 1;
        // Adds 1 for a good plant and 0 for another. After two good ones and a bad one the level
        // is 2, which pays 80; level 0 still pays 10.
        level += plant.type >= FirstGood;
        board.shown.clear();
    }
    board.ended = !picks.empty() && left == 0;
    if (board.ended) board.shown = field;
    board.total = kPrizes[level];
    std::string prizes;
    for (const int prize : kPrizes)
        prizes += (prizes.empty() ? "" : ";") + std::to_string(prize);
    // The list of prizes is one string with semicolons, so its quotes are added here.
    board.extra = member("leftCount", std::to_string(left)) + member("score_list", "\"" + prizes + "\"");
    return board;
}

// A big box grants small ones; every small one pays.
Board playJewels(const Picks& picks, std::mt19937& random) {
    std::vector<Thing> boxes = grants(random);
    const auto smallBox = [&] { return Thing{10 * between(2, 9, random), between(1, 3, random)}; };
    Board board;
    if (picks.empty()) return board;
    board.picked.push_back(take(boxes, picks[0]));
    board.shown = boxes;
    const auto granted = static_cast<size_t>(board.picked[0].value);
    // Index 0 is the big box, so a grant of 2 allows the picks 1 and 2; what comes after is
    // ignored.
    for (size_t i = 1; i < picks.size() && i <= granted; ++i) {
        board.picked.push_back(smallBox());
        board.total += board.picked.back().value;
        // The four others are made up only to be shown, yet they draw from the generator too, so
        // leaving them out would change the next box.
        board.shown = {smallBox(), smallBox(), smallBox(), smallBox()};
    }
    board.ended = board.picked.size() == granted + 1;
    return board;
}

// A box holds pulls of a small machine with five prizes.
Board playLever(const Picks& picks, std::mt19937& random) {
    const std::vector<Thing> prizes = {{100, 1}, {60, 2}, {40, 3}, {25, 4}, {10, 5}};
    std::vector<Thing> boxes = grants(random);
    Board board;
    // Set first, because leftCount is appended to it at the end.
    board.extra = member("showVector", written(prizes));
    size_t pulls = 0;
    if (!picks.empty()) {
        board.picked.push_back(take(boxes, picks[0]));
        board.shown = boxes;
        pulls = static_cast<size_t>(board.picked[0].value);
    }
    for (size_t i = 1; i < picks.size() && i <= pulls; ++i) {
        // Prizes aren't used up: each pull chooses among all five again.
        const Thing& prize = prizes[random() % prizes.size()];
        board.picked.push_back(prize);
        board.total += prize.value;
        // The machine shows the prize three times.
        board.shown = {prize, prize, prize};
    }
    board.ended = !picks.empty() && board.picked.size() == pulls + 1;
    // Without a pick the sum would give 1, hence the 0. With one it can't fall below zero, since
    // the loop stops at the granted pulls.
    const size_t left = picks.empty() ? 0 : pulls + 1 - board.picked.size();
    board.extra += member("leftCount", std::to_string(left));
    return board;
}

// --- wheels: one pick turns them

std::string numbers(const std::vector<int64_t>& list) {
    // Gives one JSON string such as "3,5,4", not an array.
    std::string text;
    for (const int64_t number : list)
        text += (text.empty() ? "" : ",") + std::to_string(number);
    return "\"" + text + "\"";
}

BonusState playDogWheels(const BonusGame& game, std::mt19937& random) {
    std::vector<int64_t> coins;
    for (const int points : {40, 10, 60, 20, 100, 15, 50, 30})
        coins.push_back(std::llround(points * game.bet));
    const std::vector<int64_t> factors = {2, 1, 3, 1, 5, 1, 2, 4};
    // Drawn even before the wheels are turned, but told only after a pick.
    const size_t coin = random() % coins.size(), factor = random() % factors.size();
    const bool turned = !game.picks.empty();
    std::string json = R"({"is_end":)" + std::string(turned ? "true" : "false") +
                       member("coin_list", numbers(coins)) + member("bet_list", numbers(factors));
    if (turned)
        json += member("coin_index", std::to_string(coin)) + member("bet_index", std::to_string(factor));
    return {json + "}", turned, turned ? static_cast<double>(coins[coin] * factors[factor]) : 0, 0};
}

BonusState playHiphopWheel(const BonusGame& game, std::mt19937& random) {
    std::vector<Thing> sectors;
    // Money again, but here fractions are cut off: 50 points at a bet of 0.25 give 12. Names run
    // from 1, while the index in the answer counts from 0.
    for (const int points : {50, 100, 40, 150, 60, 300, 80, 120})
        sectors.push_back({static_cast<int>(points * game.bet), 1, static_cast<int>(sectors.size()) + 1});
    const size_t index = random() % sectors.size();
    const bool turned = !game.picks.empty();
    std::string json = R"({"is_end":)" + std::string(turned ? "true" : "false") +
                       member("tobeshow_btns", written(sectors)) + member("selected_btns", "[]");
    if (turned) json += member("index", std::to_string(index));
    return {json + "}", turned, turned ? static_cast<double>(sectors[index].value) : 0, 0};
}

BonusState playJapanWheel(const BonusGame& game, std::mt19937& random) {
    const std::vector<int64_t> freeSpins = {3, 5, 4, 6, 3, 8, 4, 10};
    constexpr int kWildReels[] = {5, 4, 5, 3, 5, 4, 5, 2};  // as the inner ring is painted
    const size_t index = random() % freeSpins.size(), reel = random() % std::size(kWildReels);
    const bool turned = !game.picks.empty();
    std::string json = R"({"is_end":)" + std::string(turned ? "true" : "false") +
                       member("freespin_list", numbers(freeSpins));
    if (turned) {
        json += member("freespin_index", std::to_string(index)) +
                member("locked_columns_index", std::to_string(reel));
    }
    if (!turned) return {json + "}", false, 0, 0};
    // This wheel wins no money itself; it gives free spins and the number from the inner ring.
    return {json + "}", true, 0, static_cast<int>(freeSpins[index]), kWildReels[reel]};
}

using Play = std::function<Board(const Picks&, std::mt19937&)>;

// These three bind a game's settings, so that all pick games can be called alike from one table.
Play rowsOf(Rows rows) {
    return [rows](const Picks& picks, std::mt19937& random) { return playRows(rows, picks, random); };
}
Play animalsOf(bool hasPrizes) {
    return [hasPrizes](const Picks& picks, std::mt19937& random) {
        return playAnimals(hasPrizes, picks, random);
    };
}
Play twoStepsOf(TwoSteps game) {
    return [game](const Picks& picks, std::mt19937& random) { return playTwoSteps(game, picks, random); };
}

const std::map<std::string, Play>& pickGames() {
    // Made once, at the first call. The wheels aren't in it, since playBonus turns to them before
    // it looks here.
    static const std::map<std::string, Play> games = {
        {"russia", rowsOf({{5, 5, 5, 5, 5}, 1})},
        {"cars", rowsOf({{5, 5, 5, 5}, 4})},
        {"egypt", rowsOf({{5, 5, 5, 5, 5}, 1})},
        {"exploration", rowsOf({{4, 3, 3}, 1, true})},
        {"africa", animalsOf(true)},
        {"sea", animalsOf(false)},
        {"flower", playFlowers},
        {"polar", playPenguins},
        {"farm", playFarm},
        {"pirate", twoStepsOf({11, 1, 2})},
        {"cowboy", twoStepsOf({11, 2, 1})},
        {"jewelry", playJewels},
        {"classic", playLever},
    };
    return games;
}

}  // namespace

int mostPoints(const std::string& theme) {
    // These figures hang on the games above and must change with them: russia has five rows of at
    // most 100, jewelry four boxes of 90, and sea makes 60 + 40 + 40 points, doubled twice. A
    // theme that isn't listed gives 0.
    static const std::map<std::string, int> points = {
        {"russia", 500}, {"cars", 400},    {"egypt", 500},   {"exploration", 300}, {"africa", 860},
        {"sea", 560},    {"flower", 600},  {"farm", 600},    {"pirate", 400},      {"cowboy", 400},
        {"polar", 3300}, {"jewelry", 360}, {"classic", 400}, {"dog", 500},         {"hiphop", 300}};
    const auto found = points.find(theme);
    return found == points.end() ? 0 : found->second;
}

BonusState playBonus(const std::string& theme, const BonusGame& game) {
    // Seeds that agree in their lower 32 bits play the same game.
    std::mt19937 random(static_cast<uint32_t>(game.seed));
    if (theme == "dog") return playDogWheels(game, random);
    if (theme == "hiphop") return playHiphopWheel(game, random);
    if (theme == "japan") return playJapanWheel(game, random);
    const auto play = pickGames().find(theme);
    // An unknown theme is answered as a game that is over and won nothing.
    if (play == pickGames().end()) return {R"({"is_end":true,"total":0,"bets":0})", true, 0, 0};

    const Board board = play->second(game.picks, random);
    std::ostringstream json;
    json << R"({"is_end":)" << (board.ended ? "true" : "false") << R"(,"total":)" << board.total
         << R"(,"bets":)" << game.bet << R"(,"money":)" << game.bet << R"(,"selected_btns":)"
         << written(board.picked);
    // The member must stand only once in the answer, so the usual one is left out when the game
    // brought its own.
    if (board.extra.find("tobeshow_btns") == std::string::npos)
        json << R"(,"tobeshow_btns":)" << written(board.shown);
    json << board.extra << '}';
    // The total in the answer grows with each pick, but the win stays 0 until the game has ended.
    return {json.str(), board.ended, board.ended ? board.total * game.bet : 0, 0};
}

}  // namespace practice
