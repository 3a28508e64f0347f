#pragma once

#include <optional>

#include "net/ActivityRecords.h"

// What runs for everybody, and the player's own state of it. The server tells of promotions and of timed
// gifts in the same lists, "activities"; those that the game knows by their id stand here.
enum : int {
    ACTIVITY_3_HOURS = 10000,
    ACTIVITY_24_HOURS = 10001,
    ACTIVITY_PIGGY_BANK = 600000,
    ACTIVITY_DEAL = 1000000,  // the top bar's
    ACTIVITY_SPECIAL_DEAL = 1010000,
    ACTIVITY_FASTER_LEVELS = 1300009,
    ACTIVITY_BLACK_FRIDAY = 1300010,
    ACTIVITY_HOLIDAY = 1300011,
    ACTIVITY_WHEEL = 1800000,
};

std::vector<ST_ActivityInfo> promotions();
std::vector<ST_ActivityInfo> playersOwn();
// One of them; its id is 0 when there is none.
ST_ActivityInfo activityOf(const std::vector<ST_ActivityInfo>& activities, int id);
ST_ActivityInfo promotion(int id);
ST_ActivityInfo playersOwn(int id);
ST_ActivityInfo findPromotion(const std::string& name);  // the player's own state of it, if he has one

// Seconds until a timed gift can be taken, and until the prize wheel's free turn; 0 when it is time.
long secondsToGift(const ST_ActivityInfo& gift);
long secondsToWheel();

// The deal that runs now, once its pack is here.
std::optional<ST_ActivityInfo> liveDeal();

// While a season runs, gifts are doubled and so is the prize wheel, up to a level of it.
struct Season {
    int activity;
    const char *giftBadge, *wheelBadge;
    int highestWheel;
};
const Season* runningSeason(int wheelLevel = 1);  // null when there is none
