/*
 * Holds plain records of the player's account, level and savings, each with a kPath that can be
 * read without an object. The defaults are what a reader sees until a field is filled.
 */
#pragma once

#include <cstdint>
#include <string>

// The player, as the login brings it. Fields are named after the answers' keys.

struct ST_UserInfo {
    static constexpr const char* kPath = "NetPool/UserInfo";
    std::string name;
    double money = 0;
    int guest_icon_id = 0;
    bool isLoginedFacebook = false;
};

struct ST_LevelInfo {
    static constexpr const char* kPath = "NetPool/LevelInfo";
    int user_level = 1;
    // Starting at 1 keeps a division by it defined before an answer has come.
    int64_t totalexp = 1;
    int64_t cur_exp = 0;
    int64_t last_level_totalexp = 0;
};

struct ST_PiggyInfo {
    static constexpr const char* kPath = "NetPool/PiggyInfo";
    double pig_money = 0;
};

struct ST_FaceBookInfo {
    static constexpr const char* kPath = "NetPool/FaceBookInfo";
    std::string email;
    std::string icon;
    std::string name;
    std::string facebook_user_id;
    std::string full_json;
};

// The two accounts between which the player chooses after a Facebook login.
struct ST_DeviceUserInfo {
    static constexpr const char* kPath = "NetPool/DeviceUserInfo";
    int user_level = 0;
    double pig_money = 0;
    double money = 0;
    // Experience is an int here but int64_t in ST_LevelInfo, so copying from there can lose large
    // values.
    int cur_exp = 0;
    int totalexp = 0;
};

struct ST_EmailUserInfo {
    static constexpr const char* kPath = "NetPool/EmailUserInfo";
    int user_level = 0;
    double pig_money = 0;
    double money = 0;
    int cur_exp = 0;
    // Where the device's record has totalexp this one has exp_value, so code for both can't use
    // one field name.
    int exp_value = 0;
};

struct ST_Version {
    static constexpr const char* kPath = "NetPool/VersionInfo";
    int code = 100;
    std::string addr;
};
