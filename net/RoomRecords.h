#pragma once

#include <deque>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "net/SpinRecords.h"

// One slot machine as the server describes it: "NetPool/RoomInfoList" is a vector of ST_RoomInfo. Fields are
// named after the answer's keys.

enum CARDTYPE { CARD_PLAIN = 1, CARD_BONUS = 2, CARD_SCATTER = 3, CARD_WILD = 4 };

struct ST_CardInfo {
    int symbolindex = 0;  // from 1
    int symboltype = CARD_PLAIN;
    std::string game_pic_suf;  // the end of its picture's and skeleton's names
    bool spine = false;        // has a skeleton
    int length = 1;            // rows that it covers
};

// Strips that feed the turning reels.
struct ST_SpinShowSequcence {
    int spinspiale = -1;
    int spialehavetape = -1;
    std::vector<std::deque<int>> spinshowsequence;
};

// The room's own pictures. Those that all rooms share stand in the tables of the bars that show them.
struct ST_RoomResInfo {
    std::string room_bg;
    std::map<int, std::string> card_pics;  // by symbol
};

struct ST_RoomInfo {
    int room_id = 0;
    std::string room_name;  // the theme, "farm"
    int room_index = 0;
    int room_state = 1;
    int room_bet_type = 0;
    int level_unlock = 0;
    int billing_id = 0;

    // the pack with its pictures
    int room_version = 0;
    std::string res_addr;
    std::string res_md5;

    // the grid
    float axisx = 0;  // reels
    float axisy = 0;  // rows
    std::map<int, ST_CardInfo> cards;
    ST_RoomResInfo res_info;
    std::vector<int> line_map;  // a line's row in the pay tables
    std::vector<ST_SpinShowSequcence> spinshowsequence_all;
    std::vector<int> spialeshow;

    // bets
    std::vector<double> betsequence;
    std::vector<int> linesequence;
    int betbaseamount = 0;  // above 0: the stake is the bet times this, and there are no lines to choose

    // tournament, jackpot and players
    bool is_start = false;
    std::string tour_name;
    int tour_start = 0;
    int tour_finish = 0;
    int rest_start = 0;
    int rest_finish = 0;
    double total_money = 0;
    int cur_people_amount = 0;
    int max_people_amount = 0;
    int max_win_rank_count = 0;
    bool jackpot_state = false;
    int jackpot_value = 0;
    int jackpot_time = 0;
    int jackpot_step = 0;
    int max_bonus_win_val = -1;

    // what the themes collect
    std::vector<int> relatedfreetimes;
    std::vector<double> collect_pricerate;
    std::vector<double> wild_range;
    std::vector<int> bonus_goods_bet;
    std::vector<int> coins_requied;
    std::vector<int> collect_amount;
    int collectnumrequied = 0;
    std::string room_special_info_json_data;

    // how the player left it
    float cur_bet_num = 1;
    int cur_line_num = 1;
    int freespin_bet = 1;
    int free_spin_num = 0;
    int freespin_num_all = 0;
    int freespin_type = 0;
    double free_spin_money = 0;
    int collect_bonus_num = 0;
    int collect_freespin_num_already = 0;
    bool is_selected_freespin_type = true;
    std::vector<double> accumulate_money;
    ST_SpinResultInfo_V2 last_spin_info;
    std::string last_spin_result_json_data;
};

// What the room knows of the symbol; null when it has none of that number.
const ST_CardInfo* findSymbol(const ST_RoomInfo& room, int symbol);

inline constexpr const char* kCurrentRoom = "LocalPool/CurRoomID";  // 0 in the lobby; requests name it
int currentRoom();

inline constexpr const char* kRooms = "NetPool/RoomInfoList";  // a vector of ST_RoomInfo
const ST_RoomInfo* findRoom(int roomId);                       // null when there is none
ST_RoomInfo* editRoom(int roomId);                             // the same, for changing it in place
