/*
 * Names the message that announces each event of the connection, and stores what the server's
 * answers carry. Parser judges connection and login events itself and passes extension responses
 * to extensionAnswer, which finds the reader for the command in the table of readers. A reader
 * usually writes records to the data pool and returns a message number, in some cases with the
 * record attached; 0 means that nothing is announced. Some readers also send messages of their own
 * or change the MoneyPool, and they do so before their returned message goes out. Yes-or-no
 * answers are mostly numbered from their request, 1 above it for yes and 2 for no.
 */
#include "net/SlotsNetParser.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <unordered_map>

#include "common/CommonHelper.h"
#include "common/DataPool.h"
#include "common/IAPHelper.h"
#include "common/Logger.h"
#include "common/MessageCenter.h"
#include "common/SystemFeature.h"
#include "common/Time.h"
#include "engine/Files.h"
#include "net/AccountRecords.h"
#include "net/BonusRecords.h"
#include "net/GZipHelper.h"
#include "net/MoneyPool.h"
#include "net/NoticeRecords.h"
#include "net/Promotions.h"
#include "net/RecordReaders.h"
#include "net/ShopRecords.h"
#include "net/SocialAnswers.h"

using namespace Common;
namespace SFSEvent = Sfs2X::Core::SFSEvent;

namespace {

// A missing key counts as false, so a caller that needs another default has to read the key
// itself, as getVersion does with "enterscene".
bool flag(const NetObject& answer, std::string_view key) {
    bool value = false;
    get(answer, key, value);
    return value;
}

// --- account

void storeClockOffset(const NetObject& answer, std::string_view key) {
    // The offset is local minus server time: a local 1000 and a server's 940 store 60, which
    // serverNow subtracts again. The sign must agree in both places. Without the key the former
    // offset stays in use.
    int serverTime = 0;
    if (get(answer, key, serverTime)) {
        store("NetPool/TimeStamp", static_cast<long>(Time::GetCurrentInSec() - serverTime));
    }
}

int loginWithFacebook(const NetObject& answer) {
    if (flag(answer, "isSuccess")) {
        // Success is told twice: by this message at once, and by the returned one that follows it.
        MessageCenter::getInstance().sendMessage(LOCAL_LOGIN_WITH_FACEBOOK_SUCCESS);
        return LOCAL_LOGIN_WITH_FACEBOOK_BEGIN + 1;
    }
    // Without success the answer can bring two accounts, the device's and the email's. Each is
    // stored only if it is there; CHOOSE is returned in either case.
    if (const auto account = answer.GetSFSObject("curDeviceUserInfo")) {
        ST_DeviceUserInfo user;
        get(*account, "user_level", user.user_level);
        get(*account, "pig_money", user.pig_money);
        get(*account, "money", user.money);
        get(*account, "cur_exp", user.cur_exp);
        get(*account, "totalexp", user.totalexp);
        store(user);
    }
    if (const auto account = answer.GetSFSObject("curEmailUserInfo")) {
        ST_EmailUserInfo user;
        get(*account, "user_level", user.user_level);
        get(*account, "pig_money", user.pig_money);
        get(*account, "money", user.money);
        get(*account, "cur_exp", user.cur_exp);
        get(*account, "exp_value", user.exp_value);
        store(user);
    }
    return LOCAL_LOGIN_WITH_FACEBOOK_CHOOSE;
}

void tellSurvey(const NetObject& survey) {
    // The size is fixed at five. Texts that the survey doesn't fill stay empty.
    std::string texts[5];
    const auto reasons = survey.GetSFSArray("reason_text");
    // reasons is tested first because the array may be missing, and the rest of the condition
    // would follow a null pointer. More than five entries are cut off.
    for (size_t i = 0; reasons && i < std::min(reasons->Size(), std::size(texts)); ++i) {
        // An entry that isn't a text leaves its place empty, and the later ones keep their
        // positions.
        if (const auto* text = std::get_if<std::string>(&reasons->At(i))) texts[i] = *text;
    }
    SystemFeature::setPopupSting(flag(survey, "is_popup_survey_win"), texts);
}

int getVersion(const NetObject& answer) {
    if (const auto survey = answer.GetSFSObject("survey_config")) tellSurvey(*survey);
    storeClockOffset(answer, "time");
    auto& settings = engine::UserDefaults::instance();
    // These settings are written with every answer, so a missing key resets its setting to 0. The
    // update text below is different: it keeps its old value when the key is missing.
    for (const char* key : {"holiday", "is_collect_facebook", "is_collect_device"}) {
        int value = 0;
        get(answer, key, value);
        settings.setInt(key, value);
    }
    std::string updateText;
    if (get(answer, "update_text", updateText)) settings.setString("update_text", updateText);
    ST_Version version;
    get(answer, "addr", version.addr);
    store(version);
    // A server that doesn't say otherwise lets the player in.
    bool mayEnter = true;
    get(answer, "enterscene", mayEnter);
    // Comes after everything is stored, so the address and the update text are in place when the
    // message for an update goes out. It also takes precedence over the question of the Facebook
    // login.
    if (!mayEnter) return MSG_NEED_UPDATE;
    return flag(answer, "isLoginedFacebook") ? LOCAL_LOGIN_GET_VER_SUCCESS : LOCAL_LOGIN_OPEN_FACEBOOK_BEGIN;
}

int getCommonParam(const NetObject& answer) {
    // Stays on unless the server switches it off.
    bool doubleOpen = true;
    get(answer, "is_open_double", doubleOpen);
    // Stores a whole new map, so a further switch has to be added to this one and not stored
    // separately.
    store("NetPool/functionSwitch", std::map<std::string, bool>{{"is_open_double", doubleOpen}});
    return LOCAL_LOGIN_GET_COMMON_PARAMS_SUCCESS;
}

int getUserInfo(const NetObject& answer) {
    ST_LevelInfo level;
    get(answer, "user_level", level.user_level);
    get(answer, "cur_exp", level.cur_exp);
    get(answer, "totalexp", level.totalexp);
    get(answer, "last_level_totalexp", level.last_level_totalexp);
    store(level);

    ST_UserInfo user;
    get(answer, "money", user.money);
    get(answer, "guest_icon_id", user.guest_icon_id);
    get(answer, "isLoginedFacebook", user.isLoginedFacebook);
    store(user);
    // The pool of coins starts from the server's balance; the answers to spins and money updates
    // build on it later.
    MoneyPool::getInstance().begin(user.money);

    ST_PiggyInfo pig;
    get(answer, "pig_money", pig.pig_money);
    store(pig);

    ST_FaceBookInfo profile;
    get(answer, "user_name", profile.name);
    get(answer, "icon", profile.icon);
    store(profile);
    return LOCAL_LOGIN_GET_USER_INFO_SUCCESS;
}

// --- rooms and spins

int getRoomInfo(const NetObject& answer) {
    // Replaces the complete list. The saved rooms are written into it, so "getRoomInfo" has to be
    // answered before "getUserRoomInfo" can have an effect.
    store(kRooms, readRooms(answer));
    return LOCAL_LOGIN_GET_ROOM_INFO_SUCCESS;
}

int getUserRoomInfo(const NetObject& answer) {
    readSavedRooms(answer);
    return LOCAL_LOGIN_GET_USER_ROOM_INFO_SUCCESS;
}

int getUserRoomInfoWithRoomID(const NetObject& answer) {
    // Only a missing list counts as a failure. An entry for a room that isn't stored is skipped
    // and still gives the message for success.
    if (!answer.ContainsKey("userroominfo")) return LOCAL_GET_USER_ROOM_INFO_WITH_ID + 2;
    readSavedRooms(answer);
    return LOCAL_GET_USER_ROOM_INFO_WITH_ID + 1;
}

int updateRoomInfo(const NetObject& answer) {
    // Works on the stored list itself, so nothing is stored afterwards. Without a list neither
    // rooms nor clock are touched, but the message is returned all the same.
    if (auto* rooms = edit<std::vector<ST_RoomInfo>>(kRooms, "SlotsNetParser::_parserExtension")) {
        storeClockOffset(answer, "cur_time");
        updateRooms(answer, *rooms);
    }
    return LOCAL_UPDATE_ROOMINFO;
}

int getSpin(const NetObject& answer) {
    ST_LevelInfo level;
    // The key "level" decides for the whole group: without it the stored level stays, no level
    // message is sent, and the experience values are not read.
    if (get(answer, "level", level.user_level)) {
        get(answer, "cur_exp", level.cur_exp);
        get(answer, "totalexp", level.totalexp);
        get(answer, "last_level_totalexp", level.last_level_totalexp);
        store(level);
        MessageCenter::getInstance().sendMessage(LOCAL_TOPBAR_LOCAL_UPDATE_LEVELINFO);
    }
    ST_SpinResultInfo_V2 spin;
    readSpin(answer, spin);
    store(spin);
    auto& coins = MoneyPool::getInstance();
    // Only a fallback: with 1000 coins and a gain of 200 it is 1200, and "curmoney" replaces it if
    // the answer has that key. The gain must have been read by then, hence after readSpin.
    double balance = coins.latest() + spin.oneTimeGainMoney;
    get(answer, "curmoney", balance);
    coins.spinAnswered(balance, spin.oneTimeGainMoney);
    return LOCAL_GAME_SPIN_SUCCESS;
}

int enterRoom(const NetObject& answer) {
    MoneyPool::getInstance().spinIgnored();  // or its answer would have come first
    return LOCAL_ENTER_ROOM + (flag(answer, "is_success") ? 1 : 2);
}

Answer unlockRoom(const NetObject& answer) {
    // Without a list nothing is stored and no message is sent.
    if (!answer.ContainsKey("roomlist")) return 0;
    return stored<ST_UnlockRoom>(LOCAL_UNLOCK_ROOM_MESSAGE, [&](auto& unlocked) {
        eachObject(answer, "roomlist", [&](const NetObject& room) {
            int id = 0;
            // An entry without an id is left out; otherwise a room 0 would appear among the
            // unlocked ones.
            if (get(room, "room_id", id)) unlocked.rooms.push_back(id);
        });
    });
}

// The lobby's gifts grow with the level. The server lists them again only when one is collected.
void growGift(int id, double coins) {
    // A copy of the list: the change takes effect only through the store at the end.
    auto activities = playersOwn();
    const auto gift = std::ranges::find(activities, id, &ST_ActivityInfo::activityid);
    // Leaves the stored list alone when the player has no such gift or the sum isn't above 0, so
    // an empty sum can't wipe out the known one.
    if (gift == activities.end() || coins <= 0) return;
    gift->user_get_coins = coins;
    store(ST_UserActivityInfoList{activities});
}

Answer levelUp(const NetObject& answer) {
    return stored<ST_LevelUp>(LOCAL_UPDATE_LEVEL_UP, [&](auto& level) {
        get(answer, "level_up_reward", level.level_up_reward);
        get(answer, "next_level", level.next_level);
        get(answer, "maxbetamountperline", level.maxbetamountperline);
        get(answer, "coinamount_3", level.coinamount_3);
        get(answer, "coinamount_24", level.coinamount_24);
        get(answer, "reward_up_per_3", level.reward_up_per_3);
        get(answer, "reward_up_per_24", level.reward_up_per_24);
        // Uses the sums read just above, so both calls have to stay behind the reading.
        growGift(ACTIVITY_3_HOURS, level.coinamount_3);
        growGift(ACTIVITY_24_HOURS, level.coinamount_24);
    });
}

int updateMoney(const NetObject& answer) {
    auto& coins = MoneyPool::getInstance();
    double added = 0;
    int type = MONEY_UNKNOWN;
    get(answer, "add", added);
    get(answer, "type", type);
    // As with a spin, the sum is worked out here in case the server names none: 500 coins and 50
    // added make 550, unless "cur_money" replaces it.
    double balance = coins.latest() + added;
    get(answer, "cur_money", balance);
    const auto reason = static_cast<MoenyChangeReasonType>(type);
    coins.putValue(reason, balance, added);
    // Money of these two kinds is posted at once. For the other reasons the change is only put
    // into the pool here.
    if (reason == MONEY_PUSHED || reason == MONEY_PUSHED_OTHER) postMoney(reason);
    return LOCAL_TOPBAR_LOCAL_UPDATE_USERINFO;
}

int getCollectMoney(const NetObject& answer) {
    std::string info;
    get(answer, "updateCollectInfo", info);
    store("NetPool/getCollectMoney", info);
    return LOCAL_GAME_GET_COLLECT_MONEY + 1;
}

// --- shop

int moneyInOut(const NetObject& answer) {
    ST_TradeInfo trade;
    eachObject(answer, "moneyinout", [&](const NetObject& entry) {
        ST_TradeFlow flow;
        get(entry, "time", flow.time);
        get(entry, "reason", flow.reason);
        // The amount comes without a sign, and reason 0 makes it negative: 300 becomes -300. The
        // reason must therefore be read before this line. As it is 0 by default, an entry without
        // a reason counts as spent too.
        if (get(entry, "amount", flow.amount) && flow.reason == 0) flow.amount = -flow.amount;
        trade.flows.push_back(flow);
    });
    store(trade);
    return LOCAL_TOPBAR_GET_MONEY_INOUT_INFO_SUCCESS;
}

int getShopInfo(const NetObject& answer) {
    ST_StoreInfo shop;
    get(answer, "is_first_purchase", shop.is_first_purchase);
    get(answer, "purchase_faster", shop.purchase_faster);
    eachObject(answer, "shopInfo", [&](const NetObject& entry) {
        ST_StoreItem item;
        std::string price;
        get(entry, "amount", item.amount);
        // The share arrives as a float and is kept as a double, which would show the float's
        // inexact digits; the rounding to six decimals removes them.
        float share = 0;
        if (get(entry, "initialaddition", share)) {
            // A short fraction again: 0.7, not 0.699999988.
            item.initialaddition = std::round(1e6 * share) / 1e6;
            // An amount of 1000 with a share of 0.7 gives 700 extra and 1700 in all. The amount
            // has to be read first. Without a share both sums stay 0, the total too.
            item.addition_amount = item.amount * item.initialaddition;
            item.total_amount = item.amount + item.addition_amount;
        }
        // The price comes as text and is converted here; without it the item costs 0.
        if (get(entry, "price", price)) item.price = CommonHelper::String2Double(price);
        get(entry, "billing_str", item.billing_str);
        get(entry, "id", item.id);
        get(entry, "index", item.index);
        get(entry, "recommendtype", item.recommendtype);
        shop.items.push_back(item);
    });
    getSplit(answer, "small_shop_index", ",", shop.small_shop_index);
    store(shop);
    return LOCAL_TOPBAR_GET_STORE_INFO_SUCCESS;
}

int purchaseInfo(const NetObject& answer) {
    const bool verified = flag(answer, "is_add_suc");
    SystemFeature::sendPayState(verified);
    // Whether the coins are posted depends on what serverAnswered returns, not on verified, which
    // only chooses the message. The call is made in both cases.
    if (IAPHelper::getInstance().serverAnswered()) postMoney(MONEY_PURCHASE);
    return verified ? LOCAL_IAP_BUY_COIN_SUCCESS : LOCAL_IAP_BUY_COIN_FAILED;
}

int getAdIsOpen(const NetObject& answer) {
    ST_ReqAD advert;
    get(answer, "ad_pos", advert.ad_pos);
    get(answer, "ad_type", advert.ad_type);
    get(answer, "gain_money", advert.gain_money);
    // Stored whether or not the advert is open; only the message tells the two apart.
    store("NetPool/ReqAD", advert);
    return LOCAL_AD_MESSAGE_BEGIN + (flag(answer, "is_open") ? 1 : 2);
}

Answer purchaseCompensation(const NetObject& answer) {
    return stored<ST_PushAwardData>(LOCAL_PUSH_NOTIFY, [&](auto& notice) {
        get(answer, "title", notice.title);
        get(answer, "text", notice.text);
        get(answer, "type", notice.type);
    });
}

// --- activities

int getActivityInfo(const NetObject& answer) {
    ST_ActivityInfoList list;
    eachObject(answer, "activityInfo",
               [&](const NetObject& entry) { list.activities.push_back(readActivity(entry)); });
    // Stores in any case, so an answer without activities empties the list. readUserActivities, in
    // contrast, leaves the player's own list alone then.
    store(list);
    return LOCAL_LOBBY_GET_ACTIVITY_INFO_SUCCESS;
}

// Whether the gift was collected: its activity says so.
int gift(const NetObject& answer, int activityId, int request) {
    // readUserActivities also stores the list that it returns, so the windows see the collected
    // gift's new state before the message arrives.
    const ST_ActivityInfo activity = activityOf(readUserActivities(answer), activityId);
    // The id 0 stands for an activity that isn't in the answer; no message is sent then, neither
    // yes nor no.
    if (activity.activityid == 0) return 0;
    return request + (activity.is_collect_suc ? 1 : 2);
}

// --- bonus games and double-up

Answer bonusResult(const NetObject& answer, int message) {
    return stored<ST_BonusGameResultInfo>(message, [&](auto& result) {
        get(answer, "name", result.name);
        get(answer, "jsondata", result.jsondata);
    });
}

Answer bonusBalance(const NetObject& answer) {
    return stored<ST_BonusBalance>(LOCAL_GAME_BONUS_BALANCE + 1, [&](auto& balance) {
        // That the answer has come is enough: no key is asked for this.
        balance.is_balanced = true;
        get(answer, "money", balance.money);
        get(answer, "room_id", balance.room_id);
        get(answer, "win_type", balance.win_type);
    });
}

// A question that is answered by yes (request + 1) or no (request + 2).
int storedFlag(const NetObject& answer, const char* key, const char* path, int request) {
    const bool value = flag(answer, key);
    // Stored before the message is returned, so a window that hears the message finds the current
    // value under the path. A missing key is stored as false.
    store(path, value);
    return request + (value ? 1 : 2);
}

int multiplier(const NetObject& answer, const char* path, int message) {
    // A missing factor changes nothing, since it counts as 1. The fraction is cut off, not
    // rounded: 2.9 is stored as 2.
    double multiple = 1;
    get(answer, "multiple", multiple);
    store(path, static_cast<int>(multiple));
    return message;
}

Answer getResumeDouble(const NetObject& answer) {
    return stored<ST_DoubleGameRecoverResultInfo>(
        LOCAL_DOUBLE_GAME_GET_START_DOUBLE_SUCCESS, [&](auto& state) {
            getSplit(answer, "double_history_card", ",", state.double_history_card);
            get(answer, "double_selected_money", state.double_selected_money);
            get(answer, "double_sel_multiple", state.double_sel_multiple);
            get(answer, "double_sel_type", state.double_sel_type);
            get(answer, "double_cur_guess_right", state.double_cur_guess_right);
            get(answer, "user_double_chance", state.user_double_chance);
            get(answer, "double_is_display_over", state.double_is_display_over);
            get(answer, "double_billing_str", state.double_billing_str);
            get(answer, "double_price", state.double_price);
            get(answer, "double_get_chance", state.double_get_chance);
        });
}

Answer getPlayDouble(const NetObject& answer) {
    return stored<ST_DoubleGameResultInfo>(LOCAL_DOUBLE_GAME_GET_DOUBLE_NEXT_SUCCESS, [&](auto& result) {
        std::string card;
        // The card's number comes as text, while the record holds an int. Without the key the
        // record's default stays.
        if (get(answer, "new_card", card)) result.new_card = CommonHelper::String2Int(card);
        get(answer, "guess_all_money", result.guess_all_money);
        get(answer, "is_guess_right", result.is_guess_right);
    });
}

Answer getReLive(const NetObject& answer) {
    // The key is read twice: here to choose the message, which must be known before the record is
    // built, and below to keep it in the record.
    const int message = LOCAL_DOUBLE_GAME_GET_RELIVE + (flag(answer, "is_re_live") ? 1 : 2);
    return stored<ST_DoubleGameReLiveResultInfo>(message, [&](auto& result) {
        get(answer, "is_re_live", result.is_re_live);
        get(answer, "double_selected_money", result.double_selected_money);
        get(answer, "user_double_chance", result.user_double_chance);
    });
}

// --- the table

using Reader = std::function<Answer(const NetObject& answer)>;

// Answers that only say yes (request + 1) or no (request + 2).
template <int request>
int verdict(const NetObject& answer, const char* key) {
    // Nothing is stored, so the message is all that a window learns. The request is a template
    // argument, which makes each use name its request next to the key.
    return request + (flag(answer, key) ? 1 : 2);
}

const std::unordered_map<std::string_view, Reader>& readers() {
    using O = const NetObject&;
    // Built at the first call and kept from then on. The keys are views of string literals, which
    // live as long as the program; a name put together at run time would leave a dangling key. The
    // command must match its key exactly, including upper and lower case.
    static const std::unordered_map<std::string_view, Reader> table = {
        {"loginWithFacebook", loginWithFacebook},
        {"getVersion", getVersion},
        {"getWaitPeopleNum", [](O) -> int { return LOCAL_LOGIN_GET_WAIT_NUM_SUCCESS; }},
        {"getCommonParam", getCommonParam},
        {"getUserInfo", getUserInfo},
        {"getRoomInfo", getRoomInfo},
        {"getUserRoomInfo", getUserRoomInfo},
        {"getUserRoomInfoWithRoomID", getUserRoomInfoWithRoomID},
        {"getSpin", getSpin},
        {"updateRoomInfo", updateRoomInfo},
        {"updateRoomRank", updateRoomRank},
        {"moneyInOut", moneyInOut},
        {"getShopInfo", getShopInfo},
        {"getActivityInfo", getActivityInfo},
        {"getIsBonus",
         [](O a) {
             return storedFlag(a, "is_bonus", "NetPool/IsRecoverBonus", LOCAL_BONUS_GAME_GET_IS_BONUS);
         }},
        {"bonusBalance", bonusBalance},
        {"getLevelCoe",
         [](O a) { return multiplier(a, "NetPool/getLevelCoe", LOCAL_TOPBAR_LEVELBAR_COE_SUCCESS); }},
        {"getPigCoe", [](O a) { return multiplier(a, "NetPool/getPigCoe", LOCAL_TOPBAR_PIG_COE_SUCCESS); }},
        {"get3HoursActivityInfo",
         [](O a) { return gift(a, ACTIVITY_3_HOURS, LOCAL_LOBBY_GET_3_HOURS_GIFT); }},
        {"get24HoursActivityInfo",
         [](O a) { return gift(a, ACTIVITY_24_HOURS, LOCAL_LOBBY_GET_24_HOURS_GIFT); }},
        {"getSpinWheelActivityInfo",
         [](O a) { return gift(a, ACTIVITY_WHEEL, LOCAL_LOBBY_GET_SPINWHELL_ACTIVITY_INFO_BEGIN); }},
        {"getCommentMoney",
         [](O a) { return a.ContainsKey("is_suc") ? verdict<LOCAL_GET_COMMENT_MONEY>(a, "is_suc") : 0; }},
        {"getStartBonus", [](O a) { return bonusResult(a, LOCAL_BONUS_GAME_GET_START_BONUS + 1); }},
        {"getBonusNext", [](O a) { return bonusResult(a, LOCAL_BONUS_GAME_GET_BONUS_NEXT_SUCCESS); }},
        {"getIsDouble",
         [](O a) { return storedFlag(a, "is_double", "NetPool/IsDouble", LOCAL_DOUBLE_GAME_GET_IS_DOUBLE); }},
        {"getIsRecoverDouble",
         [](O a) {
             return storedFlag(a, "is_recover_double", "NetPool/IsRecoverDouble",
                               LOCAL_DOUBLE_GAME_GET_IS_RECOVER);
         }},
        {"getResumeDouble", getResumeDouble},
        {"getPlayDouble", getPlayDouble},
        {"getReLive", getReLive},
        {"getFriendsInfo", getFriendsInfo},
        {"getTourHistory", getTourHistory},
        {"getGlobalRank", getGlobalRank},
        {"getNewsNum", getNewsNum},
        {"updateNewsNum", updateNewsNum},
        {"collectGift", collectGift},
        {"sideSlidingNotify", sideSlidingNotify},
        {"comment", [](O) -> int { return LOCAL_RATEUS_NOTIFY; }},
        {"refreshDeal",
         [](O a) -> int {
             // Called for what it stores; the returned list isn't needed here.
             readUserActivities(a);
             return LOCAL_LOBBY_GET_USER_REFRESH_DEAL_INFO_SUCCESS;
         }},
        {"getUserActivityInfo",
         [](O a) -> int {
             readUserActivities(a);
             return LOCAL_LOBBY_GET_USER_ACTIVITY_INFO_SUCCESS;
         }},
        {"getUserIsPurchased", [](O a) { return verdict<LOCAL_GET_USER_IS_PURCHASED>(a, "is_purchased"); }},
        {"enterRoom", enterRoom},
        {"updateRankResult", updateRankResult},
        {"level_up", levelUp},
        {"updateMoney", updateMoney},
        {"purchaseInfo", purchaseInfo},
        {"sendGift", [](O a) { return verdict<LOCAL_GIFT_SEND>(a, "is_add_suc"); }},
        {"getAward", [](O a) { return verdict<LOCAL_GET_AWARD>(a, "is_suc"); }},
        {"unlockRoom", unlockRoom},
        {"getAdIsOpen", getAdIsOpen},
        {"purchaseCompensation", purchaseCompensation},
        {"getCollectMoney", getCollectMoney},
        {"error", [](O) -> int { return MSG_SERVER_ERROR; }},
    };
    return table;
}

Answer extensionAnswer(const Sfs2X::Core::BaseEvent::Parameters& values) {
    const auto command = values.find("cmd"), params = values.find("params");
    // An event that lacks either part can't be assigned to a reader, so it is dropped before
    // anything is read.
    if (command == values.end() || params == values.end()) return 0;
    // The event holds its values as pointers without a type. The casts here and below check
    // nothing; they rely on "cmd" being a string and "params" an object, as SmartFoxServer
    // delivers them.
    const auto& name = *std::static_pointer_cast<std::string>(command->second);
    Logger::log_info("SlotsNetParser::_parserExtension:extensionResponse: %s", name.c_str());
    const auto reader = readers().find(name);
    // An unknown command leaves its line in the log and is otherwise ignored, so the server may
    // send answers that this table doesn't have yet.
    if (reader == readers().end()) return 0;
    // The params pass through GZipHelper before the reader sees them, so the readers needn't know
    // of it. The reader gets only a reference and must copy what it wants to keep.
    return reader->second(*GZipHelper::getDesGzip(std::static_pointer_cast<NetObject>(params->second)));
}

}  // namespace

Answer SlotsNetParser::Parser(const Sfs2X::Core::BaseEvent& event) {
    const std::string& type = *event.Type();
    const auto& values = *event.Params();
    if (type == SFSEvent::EXTENSION_RESPONSE) return extensionAnswer(values);
    if (type == SFSEvent::CONNECTION) {
        // This event also comes when an attempt fails, so "success" has to be looked at. at throws
        // if the key is missing, and processNetwork turns that exception into MSG_SERVER_ERROR as
        // well.
        return *std::static_pointer_cast<bool>(values.at("success")) ? LOCAL_CONNECT_SUCCESS
                                                                     : MSG_SERVER_ERROR;
    }
    if (type == SFSEvent::CONNECTION_LOST || type == SFSEvent::SFS_SOCKET_ERROR) return MSG_SERVER_ERROR;
    if (type == SFSEvent::LOGIN) {
        // Resumes at the login, not at the connection: until then SlotsClientAgent treats requests
        // other than the login as not heard.
        IAPHelper::getInstance().resume();
        return LOCAL_LOGIN_WITH_UDID_SUCCESS;
    }
    // A refused login has a message of its own, apart from the lost connection, since the
    // connection itself may still stand.
    if (type == SFSEvent::LOGIN_ERROR) return MSG_FAILED;
    return 0;
}
