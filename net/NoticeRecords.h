/*
 * Holds plain records of what the player is told about, such as a new level, opened rooms, adverts
 * and awards.
 */
#pragma once

#include <string>
#include <vector>

struct ST_LevelUp {
    static constexpr const char* kPath = "NetPool/LevelUp";
    double level_up_reward = 0;
    int next_level = 0;
    int maxbetamountperline = 0;
    int coinamount_3 = 0;
    int coinamount_24 = 0;
    float reward_up_per_3 = 0;
    float reward_up_per_24 = 0;
};

struct ST_UnlockRoom {
    static constexpr const char* kPath = "NetPool/UnlockRoom";
    std::vector<int> rooms;
};

// Where the game asks for an advert.
enum AdvertPlace {
    // The values are set by hand and leave out 6, so adding a place doesn't shift the others.
    ADVERT_LOGIN = 1,
    ADVERT_ROOM_LEFT = 2,
    ADVERT_ROOM_ENTERED = 3,
    ADVERT_SHOP_OPENS = 4,
    ADVERT_SHOP_CLOSES = 5,
    ADVERT_DAILY_GIFT = 7,
    ADVERT_WHEEL = 8
};
// Has no kPath because one type serves two places; whoever stores it names the path.
struct ST_ReqAD {  // "LocalPool/ReqAD" asks, "NetPool/ReqAD" answers
    int ad_pos = 0;
    int ad_type = 0;
    double gain_money = 0;
};

struct ST_PushAwardData {
    static constexpr const char* kPath = "NetPool/PushData";
    std::string title;
    std::string text;
    int type = 0;
};
