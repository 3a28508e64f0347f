#pragma once

#include <string>
#include <vector>

// What the game's windows store in "LocalPool" for their requests.

struct ST_SpinInfo {  // the next spin
    static constexpr const char* kPath = "LocalPool/SpinInfo";
    double bet = 1;
    int lines = 1;
    int room_id = 0;
    int auto_spin_count = 0;
    int spin_type = -1;
    int free_spin_type = 0;
    int freespin_times_range_index = 0;
};

struct ST_BonusGameSelectInfo {
    static constexpr const char* kPath = "LocalPool/BonusGameSelected";
    int room_id = -1;
    std::string selected_btn = "NULL";
    int selected_index = -1;  // of the thing on the board; not sent
};

struct ST_DoubleGameSelectInfo {
    static constexpr const char* kPath = "LocalPool/DoubleGameSelectInfo";
    int room_id = 0;
    int double_sel_multiple = 0;
    int double_sel_type = 0;
};

struct ST_AwardData {
    static constexpr const char* kPath = "LocalPool/Award";
    int type = 0;
};

struct ST_ActivityTJ {
    static constexpr const char* kPath = "LocalPool/ActivityTJ";
    int type = 0;
    int activityid = 0;
};

struct ST_InvitorInfo {  // an invitation that the player has received
    std::string invite_time;
    std::string invite_message;
    std::string invite_user_id;
};

struct ST_InvitorInfoList {
    static constexpr const char* kPath = "LocalPool/InvitorList";
    std::vector<ST_InvitorInfo> invitors;
};
