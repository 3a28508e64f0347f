/*
 * Holds plain records about bonus and double games. Each carries its default state and, in kPath,
 * the text key of its place, so code that stores or looks up a record needn't spell the key out.
 */
#pragma once

#include <string>
#include <vector>

struct ST_BonusGameResultInfo {  // the opening and every step
    static constexpr const char* kPath = "NetPool/BonusGameResultInfo";
    // The default is the text NULL, not an empty one, so empty() is false even on a fresh record.
    std::string name = "NULL";
    std::string jsondata = "NULL";
};

struct ST_BonusBalance {
    static constexpr const char* kPath = "NetPool/bonusBalance";
    bool is_balanced = false;  // fresh, not shown yet
    double money = 0;
    int room_id = 0;
    int win_type = 0;
};

struct ST_DoubleGameRecoverResultInfo {
    static constexpr const char* kPath = "NetPool/DoubleGameRecoverResultInfo";
    double double_selected_money = 0;
    std::vector<int> double_history_card;
    int double_sel_multiple = 0;
    int double_sel_type = 0;
    bool double_cur_guess_right = false;
    bool double_is_display_over = false;
    int user_double_chance = 0;
    std::string double_billing_str;
    double double_price = 0;
    int double_get_chance = 0;
};

struct ST_DoubleGameResultInfo {
    static constexpr const char* kPath = "NetPool/DoubleGameResultInfo";
    double guess_all_money = 0;
    int new_card = 0;
    // A fresh record reads false too, so false alone doesn't prove a wrong guess.
    bool is_guess_right = false;
};

struct ST_DoubleGameReLiveResultInfo {
    static constexpr const char* kPath = "NetPool/DoubleGameReLiveResultInfo";
    double double_selected_money = 0;
    int user_double_chance = 0;
    bool is_re_live = false;
};
