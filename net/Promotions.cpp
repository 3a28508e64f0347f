/*
 * Answers questions about running promotions and the player's own activities from the lists in the
 * data pool. Lookups copy the entry they find, and a default record with id 0 stands for none.
 * Gift times, the deal and the season are worked out anew at each call, so nothing here needs
 * refreshing.
 */
#include "net/Promotions.h"

#include <algorithm>

#include "common/DataPool.h"
#include "common/Time.h"
#include "engine/Files.h"
#include "net/ServerTime.h"

using namespace Common;

namespace {

// The order counts: runningSeason takes the first match, so Black Friday wins when both run.
constexpr Season kSeasons[] = {
    {ACTIVITY_BLACK_FRIDAY, "game_lobby_blackfriday_bonusx2.png", "game_lobby_blackfriday_dailybonusx2.png",
     2},
    {ACTIVITY_HOLIDAY, "game_lobby_christmas_bonusx2.png", "game_lobby_christmas_dailybonusx2.png", 1}};

// Returns a copy because callers pass temporary lists, into which a pointer or reference would
// dangle.
template <class Test>
std::optional<ST_ActivityInfo> find(const std::vector<ST_ActivityInfo>& activities, const Test& test) {
    const auto found = std::find_if(activities.begin(), activities.end(), test);
    return found == activities.end() ? std::nullopt : std::optional(*found);
}

}  // namespace

std::vector<ST_ActivityInfo> promotions() { return kept<ST_ActivityInfoList>().activities; }

std::vector<ST_ActivityInfo> playersOwn() { return kept<ST_UserActivityInfoList>().activities; }

ST_ActivityInfo activityOf(const std::vector<ST_ActivityInfo>& activities, int id) {
    return find(activities, [id](const auto& one) { return one.activityid == id; })
        .value_or(ST_ActivityInfo{});
}

ST_ActivityInfo promotion(int id) { return activityOf(promotions(), id); }

ST_ActivityInfo playersOwn(int id) { return activityOf(playersOwn(), id); }

ST_ActivityInfo findPromotion(const std::string& name) {
    const auto isIt = [&](const ST_ActivityInfo& one) { return one.activityname == name; };
    const auto own = find(playersOwn(), isIt);
    return own ? *own : find(promotions(), isIt).value_or(ST_ActivityInfo{});
}

// The player may have been in a room for hours since the server spoke.
long secondsToGift(const ST_ActivityInfo& gift) {
    // Told at 1000 with 600 seconds left, a gift has 300 to go at 1300; at 1700 the result would
    // be -100 and is raised to 0.
    return std::max<long>(gift.told_at + gift.left_time - Time::GetCurrentInSec(), 0);
}

long secondsToWheel() {
    const ST_ActivityInfo wheel = playersOwn(ACTIVITY_WHEEL);
    return wheel.is_activate ? 0 : secondsToGift(wheel);
}

// Only a pack that was fetched whole has left its edition. An older one serves until the new one is here.
std::optional<ST_ActivityInfo> liveDeal() {
    return find(playersOwn(), [](const ST_ActivityInfo& one) {
        // Checked from left to right, so the disk is asked only about a deal that still runs.
        return one.activityid == ACTIVITY_DEAL && secondsLeft(one.end_time) > 0 &&
               engine::FileUtils::instance().folderExists(one.activity_path) &&
               !engine::UserDefaults::instance().getString(one.activityname).empty();
    });
}

// With only the holiday running, wheel level 1 finds it and level 2 gets null. The pointer leads
// into the constant table and needs no freeing.
const Season* runningSeason(int wheelLevel) {
    const auto* found = std::find_if(std::begin(kSeasons), std::end(kSeasons), [&](const Season& season) {
        return wheelLevel <= season.highestWheel && promotion(season.activity).activityid != 0;
    });
    return found == std::end(kSeasons) ? nullptr : found;
}
