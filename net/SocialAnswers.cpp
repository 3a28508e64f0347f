/*
 * Turns the server's answers about tournaments, rankings, friends and gifts into records and names
 * the message that announces each one. The functions read the answer's fields, store the record
 * and return the message id, or an Answer where the stored helper is used. Answers that can
 * succeed or fail count from a base id: plus 1 for success, plus 2 for failure. The record is
 * stored before the id is returned, so it is in place when the message goes out.
 */
#include "net/SocialAnswers.h"

#include <algorithm>

#include "common/DataPool.h"
#include "common/Time.h"
#include "net/RecordReaders.h"
#include "net/SocialRecords.h"
#include "net/TournamentRecords.h"

using namespace Common;

// --- tournaments

int updateRoomRank(const NetObject& answer) {
    // Starts from an empty record, so the new ranking replaces the old one as a whole. Whether the
    // three lists are present isn't tested: the record is stored and announced with whatever came.
    ST_RoomRankInfo rank;
    eachObject(answer, "topPlayer", [&](const NetObject& entry) {
        ST_TopPlayerInfo player;
        get(entry, "user_name", player.user_name);
        get(entry, "icon", player.icon);
        get(entry, "rankvalue", player.rankvalue);
        get(entry, "pts", player.pts);
        get(entry, "guest_icon_id", player.guest_icon_id);
        rank.topPlayer.push_back(player);
    });
    // Entries here have three fields that the top list lacks: "rank_in", "isMe" and "isNull".
    eachObject(answer, "nearPlayer", [&](const NetObject& entry) {
        ST_NearPlayerInfo player;
        get(entry, "user_name", player.user_name);
        get(entry, "icon", player.icon);
        get(entry, "rankvalue", player.rankvalue);
        get(entry, "rank_in", player.rank_in);
        get(entry, "isMe", player.isMe);
        get(entry, "isNull", player.isNull);
        get(entry, "pts", player.pts);
        get(entry, "guest_icon_id", player.guest_icon_id);
        rank.nearPlayer.push_back(player);
    });
    eachObject(answer, "rankPrizeInfo", [&](const NetObject& entry) {
        ST_RoomRankPrizeInfo prize;
        get(entry, "rank_range", prize.rank_range);
        get(entry, "coins", prize.coins);
        rank.rankPrizeInfo.push_back(prize);
    });
    store(rank);
    return LOCAL_UPDATE_RANKINFO;
}

// Reports plus 1 once the list is stored. Without "tourHistory" it reports plus 2 and leaves the
// stored history untouched.
int getTourHistory(const NetObject& answer) {
    ST_MyHistoryList history;
    const bool present = eachObject(answer, "tourHistory", [&](const NetObject& entry) {
        ST_SingleHistoryInfo tour;
        // Declared inside the callback, so one tour's times can't carry over into the next.
        int start = 0, finish = 0;
        getNumberText(entry, "place", tour.place);
        getAmountText(entry, "reward", tour.reward);
        get(entry, "tour_name", tour.tour_name);
        getAmountText(entry, "total_money", tour.total_money);
        if (get(entry, "tour_start", start)) tour.tour_start = Time::Time2Date(start);
        // Widened before subtracting so that the difference can't overflow an int. A start of
        // 1,700,000,000 and a finish of 1,700,003,600 give 3,600. The start must have been read
        // first, as it is above.
        if (get(entry, "tour_finish", finish))
            tour.tour_duration = Time::NormalizeTimeString(int64_t{finish} - start);
        getNumberText(entry, "final_rank_people", tour.final_rank_people);
        get(entry, "guest_icon_id", tour.guest_icon_id);
        get(entry, "room_name", tour.room_name);
        history.tournaments.push_back(tour);
    });
    if (!present) return LOCAL_GET_TOUR_HISTORY + 2;
    store(history);
    return LOCAL_GET_TOUR_HISTORY + 1;
}

int getGlobalRank(const NetObject& answer) {
    // Shared by the top list and the player's own line, so both are read from the same fields.
    const auto player = [](const NetObject& entry) {
        ST_RankPlayerInfo line;
        get(entry, "icon", line.icon);
        get(entry, "user_name", line.user_name);
        getNumberText(entry, "user_level", line.user_level);
        getNumberText(entry, "rankvalue", line.rankvalue);
        get(entry, "guest_icon_id", line.guest_icon_id);
        return line;
    };
    ST_GlobalRankList rank;
    // The top list decides between success and failure. If it is missing, the function leaves
    // before reading "self" and stores nothing.
    if (!eachObject(answer, "top", [&](const NetObject& entry) { rank.top.push_back(player(entry)); })) {
        return LOCAL_GET_GLOBAL_RANK + 2;
    }
    // Each entry overwrites the one before, so the last would win if several came. Without one,
    // the player's line keeps its defaults and the answer still counts as a success.
    eachObject(answer, "self", [&](const NetObject& entry) { rank.self = player(entry); });
    store(rank);
    return LOCAL_GET_GLOBAL_RANK + 1;
}

Answer updateRankResult(const NetObject& answer) {
    return stored<ST_RankResult>(LOCAL_UPDATE_RANK_RESULT, [&](auto& result) {
        get(answer, "room_id", result.room_id);
        get(answer, "tour_name", result.tour_name);
        get(answer, "place", result.place);
        get(answer, "reward", result.reward);
    });
}

// --- friends and gifts

// The answer adds the game's data to friends that are known; it never adds friends.
int getFriendsInfo(const NetObject& answer) {
    // A local copy of the known friends. Changes to it reach the pool only through the store call
    // at the end.
    auto list = kept<ST_FriendsInfoList>();
    const bool present = eachObject(answer, "friendsInfoList", [&](const NetObject& entry) {
        std::string id;
        get(entry, "facebook_user_id", id);
        // Searches from the back, so if an id is in the list twice, the later friend gets the
        // data.
        const auto found =
            std::find_if(list.friends.rbegin(), list.friends.rend(),
                         [&](const ST_FriendsInfo& one) { return one.facebook_user_id == id; });
        if (found == list.friends.rend()) return;
        getNumberText(entry, "user_level", found->user_level);
        getAmountText(entry, "money", found->money);
        get(entry, "isgiftable", found->isgiftable);
        get(entry, "icon", found->icon);
    });
    // The result is counted from the id of the friends list update, not from
    // LOCAL_GET_FRIENDS_INFO, which sent the request.
    if (!present) return LOCAL_UPDATE_FRIENDS_INFO_LIST_GET_SKD_DATA_BEGIN + 2;
    store(list);
    return LOCAL_UPDATE_FRIENDS_INFO_LIST_GET_SKD_DATA_BEGIN + 1;
}

// The list is built anew from each answer, so gifts that the server no longer names disappear. If
// "newsNum" is missing, the old list stays.
int getNewsNum(const NetObject& answer) {
    ST_GiftInfoList list;
    const bool present = eachObject(answer, "newsNum", [&](const NetObject& entry) {
        ST_GiftInfo entryInfo;
        get(entry, "user_infobox_id", entryInfo.user_infobox_id);
        get(entry, "from_type", entryInfo.from_type);
        get(entry, "amount", entryInfo.amount);
        get(entry, "from_user", entryInfo.from_user);
        get(entry, "send_time", entryInfo.send_time);
        get(entry, "textcontents", entryInfo.textcontents);
        get(entry, "gift_type", entryInfo.gift_type);
        get(entry, "icon", entryInfo.icon);
        get(entry, "guest_icon_id", entryInfo.guest_icon_id);
        list.gifts.push_back(entryInfo);
    });
    if (!present) return LOCAL_GET_NEWS_NUM + 2;
    store(list);
    return LOCAL_GET_NEWS_NUM + 1;
}

int updateNewsNum(const NetObject& answer) {
    ST_GiftNumInfo count;
    // Without a number there is nothing to announce: 0 means that no window hears of it, and the
    // earlier count stays stored.
    if (!get(answer, "num", count.num)) return 0;
    store(count);
    return LOCAL_GIFTS_NUM_UPDATE;
}

int collectGift(const NetObject& answer) {
    ST_CollectGiftResult result;
    get(answer, "success", result.success);
    get(answer, "totalMoney", result.totalMoney);
    // Stored in both cases, so whoever handles the failure message can read the result too.
    store(result);
    return LOCAL_GIFT_COLLECT + (result.success ? 1 : 2);
}

Answer sideSlidingNotify(const NetObject& answer) {
    return stored<ST_SlidignNotify>(LOCAL_SLIDING_NOTIFY, [&](auto& notice) {
        get(answer, "type", notice.type);
        get(answer, "room_id", notice.room_id);
        get(answer, "guest_icon_id", notice.guest_icon_id);
        get(answer, "icon", notice.icon);
        get(answer, "player_name", notice.player_name);
        get(answer, "money", notice.money);
        get(answer, "name", notice.name);
    });
}
