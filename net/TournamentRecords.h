/*
 * Gives the standings, prizes and past results of tournaments a typed shape. The four records with
 * a kPath belong in the pool under that path, and the others are the elements they are built from.
 * The room's standing and the final result hold ranks and points as numbers, while the global list
 * and the history hold theirs as text.
 */
#pragma once

#include <string>
#include <vector>

struct ST_TopPlayerInfo {
    std::string user_name = "Null";
    std::string icon;
    int rankvalue = 0;
    int pts = 0;
    int guest_icon_id = 1;
};

// The three flags start false and are independent: nothing here ties isMe or isNull to rank_in.
struct ST_NearPlayerInfo {
    std::string user_name = "Null";
    std::string icon;
    int rankvalue = 0;
    bool rank_in = false;
    bool isMe = false;
    bool isNull = false;
    int pts = 0;
    int guest_icon_id = 1;
};

struct ST_RoomRankPrizeInfo {
    std::string rank_range;
    double coins = 0;
};

struct ST_RoomRankInfo {  // the standing in this room
    static constexpr const char* kPath = "NetPool/RoomRankInfo";
    std::vector<ST_TopPlayerInfo> topPlayer;
    std::vector<ST_NearPlayerInfo> nearPlayer;
    std::vector<ST_RoomRankPrizeInfo> rankPrizeInfo;
};

// rankvalue is text, so comparing two of them gives the order of strings: "10" comes before "9".
struct ST_RankPlayerInfo {
    std::string icon;
    std::string user_name;
    std::string user_level;
    std::string rankvalue;
    int guest_icon_id = 1;
};

struct ST_GlobalRankList {
    static constexpr const char* kPath = "NetPool/GlobalRankList";
    std::vector<ST_RankPlayerInfo> top;
    ST_RankPlayerInfo self;
};

struct ST_SingleHistoryInfo {
    std::string tour_start;
    std::string room_name;
    std::string tour_name;
    std::string total_money;
    std::string tour_duration;
    std::string final_rank_people;
    std::string place;
    std::string reward;
    int guest_icon_id = 1;
};

struct ST_MyHistoryList {
    static constexpr const char* kPath = "NetPool/MyHistoryList";
    std::vector<ST_SingleHistoryInfo> tournaments;
};

struct ST_RankResult {
    static constexpr const char* kPath = "NetPool/RankResult";
    int room_id = 0;
    std::string tour_name;
    int place = 0;
    double reward = 0;
};
