#pragma once

#include <string>
#include <vector>

#include "common/Time.h"

// A promotion or a timed gift. Fields are named after the answers' keys.
struct ST_ActivityInfo {
    int activityid = 0;
    int numgroup = 0;
    std::string activityname;
    std::string editionnum;       // a new edition brings a new pack
    std::string activitypicture;  // the pack's address
    std::string activity_path;    // the pack's folder here
    int smallpicturenum = 0;
    int prior = 0;
    std::vector<std::vector<std::string>> smallpicturedataseq;
    std::vector<std::string> bigpicturedataseq;

    bool is_time_enable = false;
    int start_time = 0;
    int end_time = 0;
    int left_time = 0;
    int64_t told_at = Common::Time::GetCurrentInSec();  // since then left_time has been running
    bool is_activate = false;
    bool is_collect_suc = false;

    std::string billing_str = "NULL";
    double user_get_coins = 0;
    int multiplier = 1;
    double discount_rate = 0.8;
    std::vector<std::string> pricesequence;
    std::vector<std::string> buycoin;
    std::string num2;
    std::string num3;
    std::string num4;

    // the prize wheel
    int winIndex = 0;
    int cur_level = 1;
    double spin_again_price = 0;
    int spin_again_max_val = 0;
    std::vector<std::string> coins_sequence;
};

struct ST_ActivityInfoList {  // the promotions
    static constexpr const char* kPath = "NetPool/ActivityInfoList";
    std::vector<ST_ActivityInfo> activities;
};

struct ST_UserActivityInfoList {  // the player's own state of them
    static constexpr const char* kPath = "NetPool/UserActivityInfoList";
    std::vector<ST_ActivityInfo> activities;
};
