/*
 * Turns the server's answer objects into records of rooms, spins and activities. A room comes
 * together from two lists of one answer: "roominfo" fills the rooms, then "roomcardinfo" adds
 * symbols to those with the same room_id, and the picture names are built last from both. readRoom
 * writes into the record that it is given, so it serves new rooms and later updates alike.
 * readSavedRooms changes the list in the pool, which has to be stored before it runs. The readers
 * of saved rooms and of the player's activities also store records themselves; the others leave
 * that to their callers.
 */
#include "net/RecordReaders.h"

#include <algorithm>
#include <cmath>

#include "common/CommonHelper.h"
#include "common/DataPool.h"
#include "common/FileOperation.h"

using namespace Common;

namespace {

// Codes that travel as numbers and are kept as a text of one character.
void getCode(const NetObject& object, std::string_view key, std::string& field) {
    // The number 65 becomes the text "A". Without the key the field keeps the text that it had.
    int code = 0;
    if (get(object, key, code)) field.assign(1, static_cast<char>(code));
}

ST_ResultCardInfo readCard(const NetObject& object) {
    ST_ResultCardInfo card;
    get(object, "card_id", card.card_id);
    get(object, "rollstopani", card.rollstopani);
    get(object, "mapstopani", card.mapstopani);
    get(object, "changeto", card.changeto);
    get(object, "changetoani", card.changetoani);
    get(object, "flyto", card.flyto);
    get(object, "extra_value", card.extra_value);
    return card;
}

ST_ResultRollInfo readRoll(const NetObject& object) {
    ST_ResultRollInfo roll;
    get(object, "stoptime", roll.stoptime);
    get(object, "stopspeed", roll.stopspeed);
    getCode(object, "roll_ani", roll.roll_ani);
    // Calls the readCard of one argument, which returns a result's card; the one of two arguments
    // further down enters a symbol in a room.
    eachObject(object, "card_info", [&](const NetObject& card) { roll.card_info.push_back(readCard(card)); });
    return roll;
}

ST_ResultLine_V2 readLine(const NetObject& object) {
    ST_ResultLine_V2 line;
    get(object, "line_id", line.line_id);
    get(object, "line_money", line.line_money);
    get(object, "wincard", line.wincard);
    get(object, "pos", line.pos);
    return line;
}

void readCard(const NetObject& object, ST_RoomInfo& room) {
    ST_CardInfo card;
    // The answer gives a number where the record has a bool, so it is read into an int first.
    int spine = 0;
    get(object, "symbolindex", card.symbolindex);
    get(object, "symboltype", card.symboltype);
    get(object, "game_pic_suf", card.game_pic_suf);
    get(object, "spine", spine);
    get(object, "length", card.length);
    // Every number but 0 counts as having a skeleton.
    card.spine = spine != 0;
    card.length = std::max(card.length, 1);  // a symbol without height would never fill a reel
    // Replaces the whole entry: keys that the answer lacks fall back to the defaults of
    // ST_CardInfo, not to the symbol's former values. Symbols that the answer doesn't name stay in
    // the map.
    room.cards[card.symbolindex] = card;
}

// Splits the text twice, by ";" into strips and by "," into symbols: "1,2,3;4,5" gives the strips
// {1,2,3} and {4,5}.
ST_SpinShowSequcence readStrips(const NetObject& object) {
    ST_SpinShowSequcence sequence;
    std::string strips;
    get(object, "spinspiale", sequence.spinspiale);
    get(object, "spialehavetape", sequence.spialehavetape);
    get(object, "spinshowsequence", strips);
    for (const auto& group : CommonHelper::StringSplit(strips, ";")) {
        // An empty group adds no strip, so the strips after it move up: "1,2;;3" gives two strips,
        // not three.
        if (group.empty()) continue;
        // The reference stays valid while the strip is filled, because the outer vector grows
        // again only in the next round.
        auto& strip = sequence.spinshowsequence.emplace_back();
        for (const auto& symbol : CommonHelper::StringSplit(group, ","))
            strip.push_back(CommonHelper::String2Int(symbol));
    }
    return sequence;
}

// The lines that the room offers, as rows of its grid's pay tables.
void mapLines(ST_RoomInfo& room) {
    // Rows come first: 5 reels and 3 rows give "LocalPool/3X5LineMap". The axes are floats, and
    // without the casts to_string would write "3.000000" into the path.
    const std::string path = "LocalPool/" + std::to_string(static_cast<int>(room.axisy)) + "X" +
                             std::to_string(static_cast<int>(room.axisx)) + "LineMap";
    const auto* lines = peek<std::vector<int>>(path, "SlotsNetParser::_parserRoomInfoBase");
    // Without a table for this grid the room keeps the line_map that it had.
    if (!lines || lines->empty()) return;
    // The last entry of linesequence is taken as the number of lines: {1,5,9} asks for 9, an empty
    // list for the whole table. The max turns a negative entry into 0; converted to size_t as it
    // is, it would become a huge number and select everything.
    const size_t wanted = room.linesequence.empty() ? lines->size() : std::max(room.linesequence.back(), 0);
    // Never reads past the table: when 25 lines are wanted and 20 are stored, 20 are copied.
    room.line_map.assign(lines->begin(), lines->begin() + std::min(wanted, lines->size()));
}

// Also runs on rooms that are already filled, so nothing is reset at the start; what an update
// doesn't mention keeps its value.
void readRoom(const NetObject& object, ST_RoomInfo& room) {
    get(object, "room_id", room.room_id);
    get(object, "room_bet_type", room.room_bet_type);
    get(object, "room_name", room.room_name);
    get(object, "room_index", room.room_index);
    get(object, "room_state", room.room_state);
    get(object, "room_version", room.room_version);
    get(object, "res_addr", room.res_addr);
    get(object, "res_md5", room.res_md5);
    get(object, "billing_id", room.billing_id);
    get(object, "level_unlock", room.level_unlock);
    get(object, "axisx", room.axisx);
    get(object, "axisy", room.axisy);
    get(object, "betbaseamount", room.betbaseamount);

    get(object, "is_start", room.is_start);
    get(object, "tour_name", room.tour_name);
    get(object, "tour_start", room.tour_start);
    get(object, "tour_finish", room.tour_finish);
    get(object, "rest_start", room.rest_start);
    get(object, "rest_finish", room.rest_finish);
    get(object, "total_money", room.total_money);
    get(object, "cur_people_amount", room.cur_people_amount);
    get(object, "max_people_amount", room.max_people_amount);
    get(object, "max_win_rank_count", room.max_win_rank_count);
    get(object, "jackpot_state", room.jackpot_state);
    get(object, "jackpot_time", room.jackpot_time);
    get(object, "jackpot_value", room.jackpot_value);
    get(object, "jackpot_step", room.jackpot_step);
    get(object, "max_bonus_win_val", room.max_bonus_win_val);

    // The separator belongs to the key: some lists are parted by ";" and others by ",". A changed
    // one here must match what the server sends.
    getSplit(object, "relatedfreetimes", ";", room.relatedfreetimes);
    getSplit(object, "bonus_goods_bet", ",", room.bonus_goods_bet);
    getSplit(object, "collect_pricerate", ";", room.collect_pricerate);
    getSplit(object, "coins_requied", ";", room.coins_requied);
    getSplit(object, "collect_amount", ";", room.collect_amount);
    getSplit(object, "wild_range", ",", room.wild_range);
    get(object, "collectnumrequied", room.collectnumrequied);
    get(object, "room_special_info_json_data", room.room_special_info_json_data);

    getSplit(object, "betsequence", ",", room.betsequence);
    getSplit(object, "linesequence", ",", room.linesequence);
    getSplit(object, "spialeshow", ";", room.spialeshow);
    // The strips are appended below, so an update would add its own to the old ones. They are
    // cleared only if the answer brings new ones; otherwise the room would lose those it has.
    if (object.ContainsKey("spinshowsequence_all")) room.spinshowsequence_all.clear();
    eachObject(object, "spinshowsequence_all",
               [&](const NetObject& entry) { room.spinshowsequence_all.push_back(readStrips(entry)); });
    // Comes last because it needs axisx, axisy and linesequence. In an update that lacks them it
    // works with the values from before.
    mapLines(room);
}

// For the room "farm" and a symbol with the suffix "a" the names are "game_scene_farm_bg.png" and
// "game_scene_farm_chess_a.png". They are derived from room_name and cards and must be built again
// when either changes.
void nameRoomPictures(ST_RoomInfo& room) {
    const std::string prefix = "game_scene_" + room.room_name;
    room.res_info.room_bg = prefix + "_bg.png";
    // Built anew from cards, so the two maps hold the same symbols afterwards.
    room.res_info.card_pics.clear();
    for (const auto& [symbol, card] : room.cards) {
        room.res_info.card_pics[symbol] = prefix + "_chess_" + card.game_pic_suf + ".png";
    }
}

void readSymbols(const NetObject& answer, std::vector<ST_RoomInfo>& rooms) {
    eachObject(answer, "roomcardinfo", [&](const NetObject& card) {
        // A room's id is 0 by default, so an entry without an id must not start from 0, or it
        // could match such a room.
        int roomId = -1;
        get(card, "room_id", roomId);
        for (ST_RoomInfo& room : rooms) {
            if (room.room_id == roomId) readCard(card, room);
        }
    });
    // Covers all rooms, also those that got no symbols just now, since an update may have changed
    // a room's name alone.
    for (ST_RoomInfo& room : rooms)
        nameRoomPictures(room);
}

void readSavedRoom(const NetObject& object, ST_RoomInfo& room) {
    get(object, "room_state", room.room_state);
    get(object, "cur_line_num", room.cur_line_num);
    get(object, "cur_bet_num", room.cur_bet_num);
    get(object, "free_spin_num", room.free_spin_num);
    get(object, "freespin_num_all", room.freespin_num_all);
    get(object, "freespin_type", room.freespin_type);
    get(object, "free_spin_money", room.free_spin_money);
    get(object, "collect_bonus_num", room.collect_bonus_num);
    get(object, "collect_freespin_num_already", room.collect_freespin_num_already);
    get(object, "is_selected_freespin_type", room.is_selected_freespin_type);
    get(object, "freespin_bet", room.freespin_bet);
    // Amounts of an earlier answer mustn't survive: a saved room without the key goes back to
    // three zeros.
    room.accumulate_money = {0, 0, 0};
    getSplit(object, "accumulate_money", ",", room.accumulate_money);
    get(object, "last_spin_result_json_data", room.last_spin_result_json_data);
    if (const auto lastSpin = object.GetSFSObject("last_spin_info")) {
        // readSpin appends lines and rolls to what is there, so the record is emptied first;
        // otherwise those of an earlier spin would stay in front of the new ones.
        room.last_spin_info = {};
        readSpin(*lastSpin, room.last_spin_info);
        // Each store replaces the one before. When several saved rooms bring a spin, the last of
        // them in the answer is the one that remains.
        store(room.last_spin_info);
    }
}

}  // namespace

// Expects a fresh record: line_info and roll_info are appended to, not replaced.
void readSpin(const NetObject& object, ST_SpinResultInfo_V2& spin) {
    get(object, "room_id", spin.room_id);
    get(object, "curmoney", spin.curmoney);
    get(object, "oneTimeGainMoney", spin.oneTimeGainMoney);
    // Leftovers of floating-point arithmetic become an exact 0, so that a gain of 3e-12 doesn't
    // pass for a win in a comparison with 0.
    if (std::abs(spin.oneTimeGainMoney) < 1e-11) spin.oneTimeGainMoney = 0;
    // curmoney already includes the gain: 1500 after a gain of 200 means 1300 before it. Needs
    // both values, so it follows their reading and the rounding.
    spin.money_before_win = spin.curmoney - spin.oneTimeGainMoney;
    get(object, "freespinnum", spin.freespinnum);
    get(object, "bonus_count", spin.bonus_count);
    get(object, "freeSpin_cur", spin.freeSpin_cur);
    get(object, "freespin_money", spin.freespin_money);
    get(object, "freespin_num_all", spin.freespin_num_all);
    get(object, "moneyMultiple", spin.moneyMultiple);

    // What the game doesn't know is shown as an ordinary result.
    get(object, "win_type", spin.win_type);
    // Tests both ends, so a negative number is replaced as well as one that is too high.
    if (spin.win_type < WIN_ORDINARY || spin.win_type > WIN_SUPER) spin.win_type = WIN_ORDINARY;
    get(object, "result_type", spin.result_type);
    if (spin.result_type < RESULT_NORMAL || spin.result_type > RESULT_SCATTER)
        spin.result_type = RESULT_NORMAL;

    // Gives the record three amounts even if the answer has no such key.
    spin.accumulate_money = {0, 0, 0};
    getSplit(object, "accumulate_money", ",", spin.accumulate_money);
    get(object, "accumulate_money_single_val", spin.accumulate_money_single_val);
    get(object, "collect_amount_final", spin.collect_amount_final);
    get(object, "freespin_times_val", spin.freespin_times_val);
    get(object, "freespin_mutipl_val", spin.freespin_mutipl_val);
    get(object, "collectsymbol_nums_final", spin.collectsymbol_nums_final);
    get(object, "is_collectsymbol_nums", spin.is_collectsymbol_nums);
    get(object, "is_need_select_mul", spin.is_need_select_mul);
    get(object, "multiply_info", spin.multiply_info);
    get(object, "select_index", spin.select_index);
    get(object, "spin_result_json_data", spin.spin_result_json_data);

    eachObject(object, "line_info", [&](const NetObject& line) { spin.line_info.push_back(readLine(line)); });
    // A spin without "map_info" is accepted; its map stays as the caller passed it.
    if (const auto map = object.GetSFSObject("map_info")) {
        getCode(*map, "map_ani", spin.map_info.map_ani);
        eachObject(*map, "roll_info",
                   [&](const NetObject& roll) { spin.map_info.roll_info.push_back(readRoll(roll)); });
    }
}

std::vector<ST_RoomInfo> readRooms(const NetObject& answer) {
    std::vector<ST_RoomInfo> rooms;
    // Each room is created in the vector and filled in place, so its missing keys leave the
    // defaults of ST_RoomInfo.
    eachObject(answer, "roominfo", [&](const NetObject& room) { readRoom(room, rooms.emplace_back()); });
    // Needs the complete list, since each symbol looks for its room by id.
    readSymbols(answer, rooms);
    return rooms;
}

void updateRooms(const NetObject& answer, std::vector<ST_RoomInfo>& rooms) {
    eachObject(answer, "roominfo", [&](const NetObject& update) {
        int roomId = -1;
        get(update, "room_id", roomId);
        // Only rooms that are already in the list are changed; an update for an unknown id is
        // passed over and adds no room.
        for (ST_RoomInfo& room : rooms) {
            if (room.room_id == roomId) readRoom(update, room);
        }
    });
    // Runs after the rooms are updated, so that the picture names use the new room names.
    readSymbols(answer, rooms);
}

void readSavedRooms(const NetObject& answer) {
    eachObject(answer, "userroominfo", [&](const NetObject& saved) {
        int roomId = -1;
        get(saved, "room_id", roomId);
        // editRoom gives null when no rooms are stored or none has this id, and the entry is
        // skipped. Otherwise the pointer leads into the stored list, so no store is needed
        // afterwards.
        if (ST_RoomInfo* room = editRoom(roomId)) readSavedRoom(saved, *room);
    });
}

// Each is looked for on the disk: a wrong number mustn't hold up the lobby.
constexpr int kMostBanners = 100;

ST_ActivityInfo readActivity(const NetObject& object) {
    ST_ActivityInfo activity;
    get(object, "activityid", activity.activityid);
    get(object, "numgroup", activity.numgroup);
    get(object, "activityname", activity.activityname);
    get(object, "editionnum", activity.editionnum);
    get(object, "activitypicture", activity.activitypicture);
    get(object, "smallpicturenum", activity.smallpicturenum);
    // Limits the number from above only: 5000 becomes 100, 7 stays 7.
    activity.smallpicturenum = std::min(activity.smallpicturenum, kMostBanners);
    get(object, "prior", activity.prior);
    // The name comes from the server and becomes part of a path on the disk. For a name that
    // isPlainName rejects, activity_path keeps its default.
    if (isPlainName(activity.activityname))
        activity.activity_path = FileOperation::getPathInWRDir("assets/Activity/" + activity.activityname);
    getSplit(object, "bigpicturedataseq", ",", activity.bigpicturedataseq);
    // Two levels of lists: "a,b;c" is cut into "a,b" and "c" here, and the loop makes {a,b} and
    // {c} of them.
    std::vector<std::string> groups;
    getSplit(object, "smallpicturedataseq", ";", groups);
    for (const auto& group : groups)
        activity.smallpicturedataseq.push_back(CommonHelper::StringSplit(group, ","));

    get(object, "is_time_enable", activity.is_time_enable);
    get(object, "start_time", activity.start_time);
    get(object, "end_time", activity.end_time);
    get(object, "left_time", activity.left_time);
    get(object, "is_activate", activity.is_activate);
    get(object, "is_collect_suc", activity.is_collect_suc);

    get(object, "billing_str", activity.billing_str);
    get(object, "user_get_coins", activity.user_get_coins);
    get(object, "multiplier", activity.multiplier);
    get(object, "discount_rate", activity.discount_rate);
    getSplit(object, "pricesequence", ",", activity.pricesequence);
    getSplit(object, "buycoin", ",", activity.buycoin);
    get(object, "num2", activity.num2);
    get(object, "num3", activity.num3);
    get(object, "num4", activity.num4);

    get(object, "winIndex", activity.winIndex);
    get(object, "cur_level", activity.cur_level);
    get(object, "spin_again_price", activity.spin_again_price);
    get(object, "spin_again_max_val", activity.spin_again_max_val);
    getSplit(object, "coins_sequence", ";", activity.coins_sequence);
    return activity;
}

std::vector<ST_ActivityInfo> readUserActivities(const NetObject& answer) {
    std::vector<ST_ActivityInfo> activities;
    const bool present = eachObject(answer, "userActivityInfo", [&](const NetObject& entry) {
        activities.push_back(readActivity(entry));
    });
    // Without this test an answer that lacks the list would overwrite the stored activities with
    // an empty one.
    if (present) store(ST_UserActivityInfoList{activities});
    return activities;
}
