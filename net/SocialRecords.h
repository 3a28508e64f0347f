/*
 * Gives the answers about gifts, friends and other players' wins a typed shape. A record with a
 * kPath carries the path where it belongs in the pool, and one without is an element of such a
 * record's vector. Each field has a default, so a record can be read before anything has filled
 * it.
 */
#pragma once

#include <string>
#include <vector>

struct ST_GiftInfo {
    std::string icon;
    int guest_icon_id = 0;
    int user_infobox_id = 0;
    int from_type = 0;
    std::string from_user;
    double amount = 0;
    std::string textcontents;
    int gift_type = 0;
    int send_time = 0;
};

struct ST_GiftInfoList {
    static constexpr const char* kPath = "NetPool/GiftInfoList";
    std::vector<ST_GiftInfo> gifts;
};

struct ST_GiftNumInfo {
    static constexpr const char* kPath = "NetPool/GiftNumInfo";
    int num = 0;
};

// Starts as a failure worth nothing, so that an unfilled record can't pass for a collected gift.
struct ST_CollectGiftResult {
    static constexpr const char* kPath = "NetPool/CollectGiftResult";
    bool success = false;
    double totalMoney = 0;
};

// Level and money are text here and need converting before they can be compared as numbers.
struct ST_FriendsInfo {
    std::string facebook_user_id;
    std::string user_level;
    std::string money;
    std::string name;
    std::string icon;
    bool isgiftable = false;
};

struct ST_FriendsInfoList {  // friends who play too
    static constexpr const char* kPath = "NetPool/FriendsInfoList";
    std::vector<ST_FriendsInfo> friends;
};

struct ST_InviteFriendInfo {
    std::string id;  // as the invitation takes it
    std::string name;
    std::string icon;
    std::string email;
};

struct ST_InviteFriendsList {  // friends who don't play yet
    static constexpr const char* kPath = "NetPool/InviteFriendsList";
    std::vector<ST_InviteFriendInfo> friends;
};

struct ST_SlidignNotify {  // another player's big win
    static constexpr const char* kPath = "NetPool/NotifyInfo";
    std::string name;  // the notice's layout
    int type = 1;
    int room_id = 1;
    int guest_icon_id = 1;
    std::string icon;
    std::string player_name;
    double money = 0;
};
