/*
 * Builds the objects that tell a client about a room, its play, its symbols and the packs to
 * download. The description of a room joins the machine's theme with the rule tables for jackpots,
 * gems and free spins, while that of its play adds the player's level and the clock. Deals and
 * promotions start from one listing of the packs folder and split it by the beginning of the name,
 * so a pack is one or the other. Nothing is kept between calls.
 */
#include "practice_server/Rooms.h"

#include <algorithm>
#include <filesystem>
#include <random>
#include <set>
#include <sstream>

#include "practice_server/Bonus.h"
#include "practice_server/Gather.h"
#include "practice_server/Gems.h"
#include "practice_server/Jackpots.h"
#include "practice_server/Tournament.h"

namespace practice {

namespace {

// betsOf() counts to at most 8 + 2 + 2 = 12, the length of this table; a further step there needs
// another bet here.
constexpr int kBets[] = {1, 2, 5, 10, 20, 50, 100, 200, 500, 1000, 2000, 5000};
constexpr int kEveryBet = 10;            // the level that opens the last one
constexpr int kHighLimits[] = {16, 19};  // the rooms whose tiles say so

// Counts how many of kBets a player may use: 8 at first, one more from level 5, another from level
// 10, and two more at any level where the limits are high. Level 7 in room 16 gives 8 + 1 + 2 =
// 11, so bets up to 2000.
int betsOf(int room, int level) {
    constexpr int kFirst = 8, kMoreAt[] = {5, kEveryBet};
    const bool isHigh = std::ranges::find(kHighLimits, room) != std::end(kHighLimits);
    const auto more = std::ranges::count_if(kMoreAt, [level](int from) { return level >= from; });
    return kFirst + static_cast<int>(more) + (isHigh ? 2 : 0);
}

constexpr int kShippedVersion = 100;
constexpr char kRoomPack[] = "game_scene_";

std::string joined(const std::vector<int>& numbers) {
    std::string text;
    for (const int number : numbers)
        text += (text.empty() ? "" : ",") + std::to_string(number);
    return text;
}

// A stream writes a floating 0.5 as it is, where std::to_string would give 0.500000.
template <class Number>
std::string listed(const Number* numbers, int count) {
    std::ostringstream text;
    for (int i = 0; i < count; ++i)
        text << (i > 0 ? ";" : "") << numbers[i];
    return text.str();
}

// Takes the usual counts strictly below the machine's own, then its own as the last, so that none
// is named twice: 20 lines give "1,5,10,20", and 25 give "1,5,10,20,25".
std::string lineChoices(const Machine& machine) {
    std::vector<int> choices;
    for (const int lines : {1, 5, 10, 20, 30, 40}) {
        if (lines < machine.lineCount()) choices.push_back(lines);
    }
    choices.push_back(machine.lineCount());
    return joined(choices);
}

// What runs by on the turning reels; a tall symbol is named once. Each reel draws one of these pieces after
// the other: with so many, two reels hardly ever show the same.
std::string showStrips(const Machine& machine) {
    constexpr size_t kPieces = 100, kLength = 16;
    std::vector<std::vector<int>> strips;
    for (const auto& strip : machine.strips()) {
        auto& order = strips.emplace_back();
        // Symbol ids count from 1, hence the - 1. The step is the symbol's length, so one that
        // covers three places is met only at its first. This needs tall symbols to lie whole in
        // the strip, and lengths of at least 1.
        for (size_t i = 0; i < strip.size();
             i += static_cast<size_t>(machine.symbols()[strip[i] - 1].length)) {
            if (!machine.symbols()[strip[i] - 1].isBlank()) order.push_back(strip[i]);
        }
    }
    // Seeded with the room's number, so a room shows the same pieces each time it is described,
    // and the server's own random numbers aren't used up.
    std::mt19937 random(static_cast<unsigned>(machine.theme().room));
    std::string text;
    for (size_t piece = 0; piece < kPieces; ++piece) {
        auto& strip = strips[piece % strips.size()];
        // Turns the strip to a random start, from which the piece is cut. The strip stays turned
        // for its next piece. At least one symbol that isn't blank must be left in it, as its size
        // divides here.
        std::rotate(strip.begin(), strip.begin() + static_cast<ptrdiff_t>(random() % strip.size()),
                    strip.end());
        // A strip of fewer than 16 symbols is given whole, once round.
        const auto end = strip.begin() + static_cast<ptrdiff_t>(std::min(kLength, strip.size()));
        text += (text.empty() ? "" : ";") + joined({strip.begin(), end});
    }
    return text;
}

// What the room's tile may promise; -1 without a bonus game that pays coins.
int64_t mostBonus(const sample::Theme& theme) {
    // With 50 points, an ordinary room has 10 bets at level 10, the last of them 1000, and
    // promises 50,000. The product is made in 64 bits.
    const int points = mostPoints(theme.name);
    return points > 0 ? int64_t{points} * mostBet(theme.room, kEveryBet) : -1;
}

bool isDeal(const std::string& pack) { return pack.starts_with("activity_deal"); }

// Where a client gets the packs that aren't a room's.
template <class Choice>
std::vector<ObjectPtr> describePacks(const Packs& packs, Choice isMeant) {
    namespace fs = std::filesystem;
    std::vector<ObjectPtr> described;
    // Without an address the folder isn't opened at all; with one it has to exist, or the iterator
    // throws.
    if (packs.address.empty()) return described;
    // A directory is read in no particular order; the set sorts by path, so that the numbers
    // describePromotions() gives out by place stay the same while the files do.
    const std::set<fs::path> files(fs::directory_iterator(packs.folder), fs::directory_iterator());
    for (const auto& file : files) {
        const std::string name = file.stem();
        if (file.extension() != ".zip" || name.starts_with(kRoomPack) || !isMeant(name)) continue;
        // The time of the last change, in the file clock's own ticks and from its own epoch: good
        // for telling editions apart, not for reading as a date.
        const auto edition = fs::last_write_time(file).time_since_epoch().count();
        described.push_back(object({{"activityname", text(name)},
                                    {"editionnum", text(std::to_string(edition))},
                                    {"activitypicture", text(packs.address + "/" + name + ".zip")}}));
    }
    return described;
}

}  // namespace

std::string joined(const int (&numbers)[3], char separator) {
    return std::to_string(numbers[0]) + separator + std::to_string(numbers[1]) + separator +
           std::to_string(numbers[2]);
}

// betsOf() is a count, so the highest bet is one place before it: at level 1 an ordinary room has
// 8, and kBets[7] is 200.
int mostBet(int room, int level) { return kBets[betsOf(room, level) - 1]; }

// Takes nothing of the player, so one answer suits everybody; what hangs on level and time is left
// to describePlay().
ObjectPtr describeRoom(const Machine& machine, int index, const Packs& packs) {
    const auto& theme = machine.theme();
    const std::string pack = std::string(kRoomPack) + theme.name + ".zip";
    // The version and the address below both follow this flag, so a raised version doesn't come
    // without a place to fetch the pack from.
    const bool downloads = !packs.address.empty() && std::filesystem::exists(packs.folder + "/" + pack);
    // Each of these three is null for a theme without such a rule, and its fields then hold an
    // empty text or a default list.
    const auto* kinds = freeSpinKinds(theme);
    const JackpotRule* jackpots = jackpotRule(theme);
    const WildMoney* money = wildMoney(theme);
    std::ostringstream range;
    if (money) range << money->least << ',' << money->most;
    const auto strips = object({{"spinspiale", int32_t{0}},
                                {"spialehavetape", int32_t{1}},
                                {"spinshowsequence", text(showStrips(machine))}});
    return object({
        {"room_id", int32_t{theme.room}},
        {"room_name", text(theme.name)},
        {"room_index", static_cast<int16_t>(index)},
        {"room_state", int16_t{1}},
        {"level_unlock", static_cast<int16_t>(unlockLevel(index))},
        {"room_version", static_cast<int16_t>(downloads ? kShippedVersion + 1 : kShippedVersion)},
        {"res_addr", text(downloads ? packs.address + "/" + pack : "")},
        {"axisx", static_cast<int16_t>(theme.reels)},
        {"axisy", static_cast<int16_t>(theme.rows)},
        {"linesequence", text(lineChoices(machine))},
        {"betbaseamount", int32_t{baseAmount(machine)}},
        {"spialeshow", text("0")},
        {"spinshowsequence_all", array(std::vector<ObjectPtr>{strips})},
        {"max_bonus_win_val", mostBonus(theme)},
        // Prizes and goals that some machines show.
        {"bonus_goods_bet", text(joined({std::begin(kSavannaPrizes), std::end(kSavannaPrizes)}))},
        {"collectnumrequied", static_cast<int16_t>(fullBar(theme))},
        {"collect_pricerate", text(jackpots              ? listed(jackpots->rates, jackpots->prizes())
                                   : collectsGems(theme) ? kGemRates
                                                         : "10;20;50;100;200;400;800")},
        {"coins_requied",
         text(jackpots ? listed(jackpots->stakes, jackpots->prizes()) : "50;100;200;400;800;1600;3200")},
        {"wild_range", text(range.str())},
        {"room_special_info_json_data",
         text(theme.name == std::string_view("polar") ? R"({"max_bet":11})" : "")},  // of its bonus game
        {"relatedfreetimes", text(kinds ? joined(kinds->spins, ';') : "")},
    });
}

ObjectPtr describePlay(const Machine& machine, int level, int64_t now) {
    const int room = machine.theme().room;
    const Tournament::Cup& cup = Tournament::cupAt(now);
    const bool hasTournament = room == cup.room;
    const auto start = static_cast<int32_t>(Tournament::start(now));
    // Without a tournament the crowd is made up, from 37 to 236, out of the room and the start
    // alone, so it stays put between requests of one round. Room 3 with start / 60 = 100 gives 37
    // + 133 = 170.
    const int people = hasTournament ? Tournament::kPlayers : 37 + (room * 11 + start / 60) % 200;
    // The times are told in every room, but the cup's name, its pool and the running flag only
    // where it is held. The rest begins the second that play ends.
    return object({{"room_id", int32_t{room}},
                   {"betsequence", text(joined({kBets, kBets + betsOf(room, level)}))},
                   {"is_start", hasTournament && Tournament::runs(now)},
                   {"tour_name", text(hasTournament ? cup.name : "")},
                   {"tour_start", start},
                   {"tour_finish", start + Tournament::kPlaying},
                   {"rest_start", start + Tournament::kPlaying},
                   {"rest_finish", start + Tournament::kRound},
                   {"total_money", hasTournament ? Tournament::pool() : 0},
                   {"max_win_rank_count", int32_t{Tournament::kPrizePlaces}},
                   {"cur_people_amount", int32_t{people}}});
}

std::vector<ObjectPtr> describeDeals(const Packs& packs, int64_t now) {
    constexpr int64_t kHours = 6 * 3600;
    std::vector<ObjectPtr> deals;
    for (const ObjectPtr& deal : describePacks(packs, [](const std::string& name) { return isDeal(name); })) {
        // Rounds up to the next multiple of six hours: at 30000 the remainder is 8400, so the end
        // is 43200. Exactly on a multiple, a full six hours are left rather than none.
        const int64_t end = now - now % kHours + kHours;
        deal->PutInt("activityid", 1000000);
        deal->PutBool("is_time_enable", true);
        deal->PutInt("end_time", static_cast<int32_t>(end));
        deal->PutUtfString("billing_str", "half_1");
        deal->PutDouble("discount_rate", 4.99 / 9.99);
        // The labels show what it cost before, what it costs, and how long.
        deal->PutUtfString("bigpicturedataseq", " ,pricesequence,istimevisiable");
        deals.push_back(deal);
    }
    return deals;
}

std::vector<ObjectPtr> describePromotions(const Packs& packs, int64_t now) {
    // Weekend packs pass on Saturday and Sunday: day 2 of the clock gives (2 + 4) % 7 % 6 = 0 and
    // day 3 gives 7 % 7 = 0, while day 0, a Thursday, gives 4.
    auto promotions = describePacks(packs, [now](const std::string& name) {
        return !isDeal(name) && (isWeekend(now) || !name.starts_with("activity_weekend"));
    });
    // Id and priority both come from the place in the sorted list, so a pack added in front shifts
    // the numbers of those behind it.
    for (size_t i = 0; i < promotions.size(); ++i) {
        const auto number = static_cast<int32_t>(i);
        promotions[i]->PutInt("activityid", 100 + number);
        promotions[i]->PutInt("prior", number);
        promotions[i]->PutInt("smallpicturenum", 1);
        // Counted from the request, so a promotion has a whole day left whenever it is told.
        promotions[i]->PutInt("start_time", static_cast<int32_t>(now));
        promotions[i]->PutInt("end_time", static_cast<int32_t>(now + 24 * 3600));
    }
    return promotions;
}

// Each entry names its room, which keeps the symbols of several machines apart when their lists
// are put together.
std::vector<ObjectPtr> describeSymbols(const Machine& machine) {
    std::vector<ObjectPtr> symbols;
    for (const auto& symbol : machine.symbols()) {
        symbols.push_back(object({{"room_id", int32_t{machine.theme().room}},
                                  {"symbolindex", static_cast<int16_t>(symbol.id)},
                                  {"symboltype", static_cast<int16_t>(symbol.kind)},
                                  {"game_pic_suf", text(symbol.suffix)},
                                  {"spine", int32_t{symbol.skeleton}},
                                  {"length", int32_t{symbol.length}}}));
    }
    return symbols;
}

}  // namespace practice
