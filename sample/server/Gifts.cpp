/*
 * Answers the game's requests for promotions, timed gifts, awards and rankings, and pays what the
 * player may collect. A request that pays first asks takeGift() or a counter whether the gift is
 * due, then calls credit(), and only then answers, so the answer tells the state after the
 * payment. Timed gifts, awards and the rating share the map player_.collectedAt, so their numbers
 * must all differ. endTournament() is no request: it pays a finished round and sends its result.
 */
#include <algorithm>
#include <cmath>

#include "practice_server/Session.h"

namespace practice {

namespace {

struct TimedGift {
    int number;
    int64_t period;  // seconds
    double coins;
};
// The wheel has to stay last, because activities() adds the wheel's details to the last gift it
// has described. Its 0 coins make giftCoins() return 0 for it.
constexpr TimedGift kTimedGifts[] = {
    {k3HoursGift, 3 * kHour, 20'000}, {k24HoursGift, kDay, 100'000}, {kWheel, kDay, 0}};

constexpr double kAward = 50'000;
constexpr double kRatingPay = 10'000;

constexpr const char* kChampions[] = {"Vera Nova", "Old Tom", "陈小雨",  "Marisol", "Duke",
                                      "Lady Luck", "Big Ben", "Florian", "Zuzana",  "Captain Jo"};

// The number must be one of the table's, because the result of the search is dereferenced without
// a check.
const TimedGift& timedGift(int number) {
    return *std::find_if(std::begin(kTimedGifts), std::end(kTimedGifts),
                         [number](const TimedGift& gift) { return gift.number == number; });
}

}  // namespace

// Says whether a gift is due and, if so, records that it was taken now. try_emplace() inserts the
// time only for a gift that was never taken, and that one is due at once. Otherwise the old time
// stays unless the period has passed, so asking too early does not make the player wait longer: a
// gift with a period of 10,800 seconds, taken at second 1,000, is due again from second 11,800.
bool Session::takeGift(int gift, int64_t period) {
    const int64_t now = server_.seconds();
    const auto [taken, isFirst] = player_.collectedAt.try_emplace(gift, now);
    if (!isFirst && now < taken->second + period) return false;
    taken->second = now;
    return true;
}

// --- promotions and timed gifts

void Session::getActivityInfo(const SFSObject&) {
    const Promotions& promotions = server_.script_.promotions();
    auto described = describePromotions(server_.options_.packs, server_.seconds());
    // Each running promotion gets an entry of its own after those for the packs, and carries the
    // experience multiple whatever its kind.
    for (const Promotion running : promotions.running()) {
        described.push_back(object({{"activityid", static_cast<int32_t>(running)},
                                    {"bigpicturedataseq", text(std::to_string(promotions.experience()))}}));
    }
    answer("getActivityInfo", object({{"activityInfo", array(described)}}));
}

void Session::getLevelCoe(const SFSObject&) {
    const auto multiple = static_cast<float>(server_.script_.promotions().experience());
    answer("getLevelCoe", object({{"multiple", multiple}}));
}

void Session::getPigCoe(const SFSObject&) {
    const auto multiple = static_cast<float>(server_.script_.promotions().piggyBank());
    answer("getPigCoe", object({{"multiple", multiple}}));
}

// At level 1 the growth is 1 and the three-hour gift brings the table's 20'000; each further level
// adds kGiftGrows of that. Only the grown sum is rounded, before the promotion's factor multiplies
// it.
double Session::giftCoins(int gift) const {
    const double grown = 1 + double{kGiftGrows} * (player_.level - 1);
    return std::round(timedGift(gift).coins * grown) * server_.script_.promotions().gifts();
}

std::vector<ObjectPtr> Session::activities(int collected, int wheelSector) {
    const int64_t now = server_.seconds();
    std::vector<ObjectPtr> result = describeDeals(server_.options_.packs, now);
    for (const TimedGift& gift : kTimedGifts) {
        const auto taken = player_.collectedAt.find(gift.number);
        // A gift that was never taken is ready now, with 0 seconds left. One with a period of a
        // day, taken an hour ago, has 23 hours or 82,800 seconds left and is not active.
        const int64_t readyAt = taken == player_.collectedAt.end() ? now : taken->second + gift.period;
        const auto left = static_cast<int32_t>(std::max<int64_t>(readyAt - now, 0));
        result.push_back(object({{"activityid", int32_t{gift.number}},
                                 {"start_time", static_cast<int32_t>(readyAt - gift.period)},
                                 {"end_time", static_cast<int32_t>(readyAt)},
                                 {"left_time", left},
                                 {"user_get_coins", giftCoins(gift.number)},
                                 {"is_activate", left == 0},
                                 {"is_collect_suc", gift.number == collected}}));
    }
    describeWheel(*result.back(), wheelSector);
    for (const ObjectPtr& offer : describeOffers())
        result.push_back(offer);
    return result;
}

void Session::getUserActivityInfo(const SFSObject& params) {
    answer("getUserActivityInfo", object({{"userActivityInfo", array(activities())}}));
    tellNewsCount();
    updateRoomInfo(params);
}

void Session::refreshDeal(const SFSObject&) {
    answer("refreshDeal", object({{"userActivityInfo", array(activities())}}));
}

// The gift is taken before the list is made, so that the list already holds the new waiting time.
// A request that comes too early pays nothing but gets the list too, with 0 passed instead of the
// gift's number.
void Session::collectTimedGift(const char* command, int number, Reason reason) {
    const TimedGift& gift = timedGift(number);
    const bool isTaken = takeGift(number, gift.period);
    if (isTaken) credit(reason, giftCoins(number));
    answer(command, object({{"userActivityInfo", array(activities(isTaken ? number : 0))}}));
}

void Session::get3HoursActivityInfo(const SFSObject&) {
    collectTimedGift("get3HoursActivityInfo", k3HoursGift, Reason::ThreeHours);
}

void Session::get24HoursActivityInfo(const SFSObject&) {
    collectTimedGift("get24HoursActivityInfo", k24HoursGift, Reason::Day);
}

// --- awards

void Session::getAward(const SFSObject& params) {
    const int award = params.GetInt("type");
    const bool isAward = award >= kWelcomeAward && award <= kPushAward;
    const bool isPresent = award == kPushAward && presents_ > 0;
    if (isPresent) --presents_;
    // takeGift() stands last because it records the award: a type out of range or a push award
    // must not reach it. Push awards are paid from the count in presents_ instead, one for each,
    // and can so be paid again.
    const bool isTaken = isPresent || (isAward && award != kPushAward && takeGift(award, kOnce));
    if (isTaken) {
        credit(award == kWelcomeAward    ? Reason::Welcome
               : award == kFacebookAward ? Reason::FacebookAward
                                         : Reason::Purchase,
               kAward);
    }
    answer("getAward", object({{"is_suc", isTaken}}));
}

void Session::getCommentMoney(const SFSObject&) {
    const bool isTaken = takeGift(kRated, kOnce);
    if (isTaken) credit(Reason::Rating, kRatingPay);
    answer("getCommentMoney", object({{"is_suc", isTaken}}));
}

// --- tournaments

void Session::getGlobalRank(const SFSObject&) {
    const auto line = [](const std::string& name, int level, int64_t place) {
        return object({{"user_name", text(name)},
                       {"user_level", static_cast<int16_t>(level)},
                       {"rankvalue", place},
                       {"guest_icon_id", static_cast<int16_t>(place % 6 + 1)}});
    };
    std::vector<ObjectPtr> top;
    int place = 0;
    for (const char* name : kChampions) {
        ++place;
        // Levels fall with the place, from 60 - 3 = 57 for the first to 60 - 30 = 30 for the
        // tenth.
        top.push_back(line(name, 60 - 3 * place, place));
    }
    const ObjectPtr self = line(player_.name, player_.level, 4711);
    self->PutUtfString("icon", player_.icon);
    // This replaces the face that line() has worked out from the place, so it has to follow that
    // call.
    self->PutShort("guest_icon_id", Tournament::kOwnFace);
    answer("getGlobalRank", object({{"top", array(top)}, {"self", array(std::vector{self})}}));
}

void Session::getTourHistory(const SFSObject&) {
    answer("getTourHistory", object({{"tourHistory", array(player_.tournaments)}}));
}

// Pays the prize of a round that is over.
void Session::endTournament() {
    const auto result = Tournament::takeResult(player_.tournament, server_.seconds());
    if (!result) return;
    const Tournament::Cup& cup = Tournament::cupAt(result->start);
    // The cup's room must be among the themes, since its title is read below without a check.
    const auto* room = std::ranges::find(sample::kThemes, cup.room, &sample::Theme::room);
    player_.tournaments.insert(
        player_.tournaments.begin(),
        object({{"place", int32_t{result->place}},
                {"reward", result->reward},
                {"tour_name", text(cup.name)},
                {"total_money", Tournament::pool()},
                {"tour_start", static_cast<int32_t>(result->start)},
                {"tour_finish", static_cast<int32_t>(result->start + Tournament::kPlaying)},
                {"final_rank_people", int32_t{Tournament::kPlayers}},
                {"guest_icon_id", int16_t{1}},
                {"room_name", text(room->title)}}));
    // The newest round stands first, so the cut at 20 drops the oldest. Taking the smaller size
    // keeps resize() from filling up a shorter list with null entries.
    player_.tournaments.resize(std::min<size_t>(player_.tournaments.size(), 20));
    credit(Reason::Tournament, result->reward);
    answer("updateRankResult", object({{"room_id", int32_t{cup.room}},
                                       {"tour_name", text(cup.name)},
                                       {"place", int32_t{result->place}},
                                       {"reward", result->reward}}));
}

}  // namespace practice
