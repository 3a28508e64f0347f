#pragma once

#include <string>
#include <vector>

// What the server decided about a spin. Fields are named after the answer's keys.

enum RESULT_TYPE { RESULT_NORMAL = 0, RESULT_BONUS = 1, RESULT_SCATTER = 2 };
enum WIN_TYPE { WIN_ORDINARY = 0, WIN_BIG = 1, WIN_MEGA = 2, WIN_SUPER = 3 };

struct ST_ResultLine_V2 {
    int line_id = -1;
    int wincard = -1;
    double line_money = 0;
    std::vector<int> pos;  // cells from 1, reel by reel, each reel from the top
};

struct ST_ResultCardInfo {
    int card_id = -1;
    std::string rollstopani;
    std::string mapstopani;  // what the symbol plays in a show
    int changeto = -1;       // the symbol that it turns into
    std::string changetoani;
    int flyto = -1;           // a symbol that flies onto it
    std::string extra_value;  // an amount or a count that it carries
};

struct ST_ResultRollInfo {
    float stoptime = 0;
    float stopspeed = 1;
    std::string roll_ani;
    std::vector<ST_ResultCardInfo> card_info;  // from the top
};

struct ST_ResultMapInfo {
    std::string map_ani;
    std::vector<ST_ResultRollInfo> roll_info;  // from the left
};

struct ST_SpinResultInfo_V2 {
    static constexpr const char* kPath = "NetPool/SpinResultInfo";
    int room_id = -1;
    int result_type = RESULT_NORMAL;
    int win_type = WIN_ORDINARY;
    double curmoney = 0;          // the balance after the spin
    double oneTimeGainMoney = 0;  // the win
    double money_before_win = 0;
    double moneyMultiple = 1;
    std::vector<ST_ResultLine_V2> line_info;
    ST_ResultMapInfo map_info;

    int bonus_count = 0;
    int freespinnum = 0;        // free spins still to play
    int freeSpin_cur = 0;       // free spins just won
    int freespin_num_all = 0;   // free spins of the whole series
    double freespin_money = 0;  // won in the series
    std::string freespin_times_val;
    std::string freespin_mutipl_val;

    // what the themes collect
    std::vector<double> accumulate_money;
    double accumulate_money_single_val = 0;
    int collect_amount_final = 0;
    int collectsymbol_nums_final = 0;
    bool is_collectsymbol_nums = false;
    bool is_need_select_mul = false;
    std::vector<int> multiply_info;
    int select_index = 0;
    std::string spin_result_json_data;
};
