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

// The room's own pictures; the same for all rooms are kRoomPictures.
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

    // the panel's measures, written by its theme
    double layoutWidth = 0;
    double layoutHeight = 0;
    double cellWidth = 0;
    double cellHeight = 0;
    double cardSideLength = 0;
    double cardOffsetX = 0;
    double cardOffsetY = 0;
};

// The room of that id in the list; null when there is none.
const ST_RoomInfo* findRoom(const std::vector<ST_RoomInfo>& rooms, int roomId);
// The same from "NetPool/RoomInfoList".
const ST_RoomInfo* findRoom(int roomId);

// Pictures of the slot room that all rooms share.
struct RoomPictures {
    const char* bet_btn = "game_scene_normal_bot_bar_bet_btn.png";
    const char* bot_bar_bg = "game_scene_normal_bot_bar_bg.png";
    const char* lines_btn = "game_scene_normal_bot_bar_lines_btn.png";
    const char* maxbet_up = "game_btn_maxbet_up.png";
    const char* maxbet_down = "game_btn_maxbet_down.png";
    const char* blackmaxbet_btn = "game_scene_normal_bot_bar_blackmaxbet_btn.png";
    const char* minus_btn = "game_scene_normal_bot_bar_minus.png";
    const char* plus_btn = "game_scene_normal_bot_bar_plus.png";
    const char* spin_bg = "game_scene_normal_bot_bar_spin_bg.png";
    const char* spin_up = "game_btn_spin_up.png";
    const char* spin_down = "game_btn_spin_down.png";
    const char* stop_up = "game_btn_stop_up.png";
    const char* stop_down = "game_btn_stop_down.png";
    const char* freespin_up = "game_btn_freespin_up.png";
    const char* normalbutton_up = "game_btn_normalbutton_up.png";
    const char* normalbutton_down = "game_btn_normalbutton_down.png";
    const char* holdforauto = "game_scene_normal_bot_bar_holdforauto.png";
    const char* untilbonus_up = "game_btn_untilbonus_up.png";
    const char* untilbonus_down = "game_btn_untilbonus_down.png";
    const char* bot_bar_win = "game_scene_normal_bot_bar_win.png";
    const char* double_up = "game_btn_double_up.png";
    const char* double_down = "game_btn_double_down.png";
    const char* more_back1 = "game_btn_more_back1.png";
    const char* more_back2 = "game_btn_more_back2.png";
    const char* rank_bg = "game_scene_normal_rank_bg.png";
    const char* rank_statisticmore_bg = "game_scene_normal_rank_statisticmore_bg.png";
    const char* rank_statisticmore2_bg = "game_scene_normal_rank_statisticmore2_bg.png";
    const char* rank_comingsoon = "game_scene_normal_rank_comingsoon.png";
    const char* rank_jindutiao = "game_scene_normal_rank_jindutiao.png";
    const char* rank_statisticmore_jindutiao = "game_scene_normal_rank_statisticmore_jindutiao.png";
    const char* rank_statisticmore_number1 = "game_scene_normal_rank_statisticmore_number1.png";
    const char* rank_statisticmore_k_text = "game_scene_normal_rank_statisticmore_k_text.png";
    const char* rank_statisticmore_players_text = "game_scene_normal_rank_statisticmore_players_text.png";
    const char* rank_statisticmore_points_text = "game_scene_normal_rank_statisticmore_points_text.png";
    const char* paytable_up = "game_btn_paytable_up.png";
    const char* paytable_down = "game_btn_paytable_down.png";
    const char* paytable2_up = "game_btn_paytable2_up.png";
    const char* paytable2_down = "game_btn_paytable2_down.png";
    const char* rank_you = "game_scene_normal_rank_you.png";
    const char* rank_wintorank_text = "game_scene_normal_rank_wintorank_text.png";
};
inline constexpr RoomPictures kRoomPictures;
