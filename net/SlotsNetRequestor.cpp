/*
 * Turns one request telegram into the SmartFox request that carries it to the server. Login is
 * built on its own; every other request is a row in one table, tying a message id to a server
 * command and a function that fills the parameters. Requestor finds the row, lets its function
 * copy the payload or other client state into a new parameter object, packs that object and wraps
 * it with the command. A filling function that returns false stops the request. A new row is
 * enough to add a request, because requestIds reads the same table.
 */
#include "net/SlotsNetRequestor.h"

#include <functional>

#include "common/DataPool.h"
#include "common/IAPHelper.h"
#include "common/Logger.h"
#include "common/PushEventHandler.h"
#include "common/SystemFeature.h"
#include "device/Plugins.h"
#include "net/AccountRecords.h"
#include "net/GZipHelper.h"
#include "net/NoticeRecords.h"
#include "net/RequestRecords.h"
#include "net/RoomRecords.h"
#include "net/SocialRecords.h"

using namespace Common;
using Sfs2X::Entities::Data::SFSArray;
using Sfs2X::Entities::Data::SFSObject;

namespace {

// Fills the parameters from the telegram's payload; false when there is nothing to send.
using Fill = std::function<bool(const ST_Telegram&, SFSObject&)>;

// For commands without parameters. It returns true because false would mean "don't send"; the
// request goes out with an empty parameter object.
bool nothing(const ST_Telegram&, SFSObject&) { return true; }

// Adapts a writer that only knows its record type to the Fill signature. The payload lookup and
// the null check live here, so the writers below can rely on getting a real record.
template <class Record>
Fill from(std::function<void(const Record&, SFSObject&)> put) {
    // The writer is moved into the closure because the Fill outlives this call: the table keeps it
    // for the rest of the run.
    return [put = std::move(put)](const ST_Telegram& telegram, SFSObject& params) {
        const Record* record = telegram.payload<Record>("SlotsNetRequestor::Requestor");
        if (record) put(*record, params);
        return record != nullptr;
    };
}

// The payload must be a plain int. A telegram without one is not sent at all, rather than sent
// with a default room.
Fill roomId() {
    return from<int>([](int room, SFSObject& params) { params.PutInt("room_id", room); });
}

// Sent as objects with one text each.
std::shared_ptr<SFSArray> userIds(const std::vector<std::string>& ids) {
    auto array = SFSArray::NewInstance();
    for (const auto& id : ids) {
        auto user = SFSObject::NewInstance();
        user->PutUtfString("facebook_user_id", id);
        array->Add(user);
    }
    return array;
}

// The payload is a bare list of ids. An empty list is still sent, as an empty array, because only
// a missing payload stops the request.
Fill facebookUsers() {
    return from<std::vector<std::string>>([](const auto& ids, SFSObject& params) {
        params.PutSFSArray("facebook_user_id_array", userIds(ids));
    });
}

// The order matters: roomId() first writes "room_id" into the parameters, and the second test
// reads it back from there. Without a payload the first test fails and the second is skipped. Room
// 0 is refused, so a payload of 0 ends as "not sent" and 7 goes out.
bool knownRoom(const ST_Telegram& telegram, SFSObject& params) {
    return roomId()(telegram, params) && params.GetInt("room_id") != 0;
}

// A spin of another room than the one the player is in would charge for nothing.
bool spin(const ST_Telegram& telegram, SFSObject& params) {
    // The spin record is looked up by the telegram's data name and may be null, so that test has
    // to come before the room comparison.
    const auto* info = peek<ST_SpinInfo>(telegram.dataName, "SlotsNetRequestor::Requestor");
    if (!info || info->room_id != currentRoom()) return false;
    params.PutInt("lines", info->lines);
    // The server gets the bet as a float, which holds whole numbers exactly only up to 16,777,216.
    params.PutFloat("bet", static_cast<float>(info->bet));
    params.PutInt("room_id", info->room_id);
    params.PutInt("spin_type", info->spin_type);
    params.PutInt("free_spin_type", info->free_spin_type);
    params.PutInt("freespin_times_range_index", info->freespin_times_range_index);
    return true;
}

// Takes the profile from the kept record, not from the telegram. Texts that are empty are left
// out, so the server sees a missing key instead of a blank value. The request is sent even if no
// text is there.
bool facebookProfile(const ST_Telegram&, SFSObject& params) {
    const auto profile = kept<ST_FaceBookInfo>();
    const auto put = [&](const char* key, const std::string& text) {
        if (!text.empty()) params.PutUtfString(key, text);
    };
    put("icon", profile.icon);
    put("name", profile.name);
    put("email", profile.email);
    put("facebook_user_id", profile.facebook_user_id);
    put("full_json", profile.full_json);
    return true;
}

// The payload is the version text itself; the device details are asked for at the moment of
// sending.
void version(const std::string& code, SFSObject& params) {
    params.PutUtfString("version", code);
    params.PutShort("platform", 2);
    // No address is given at this point, so a dash fills the field. The "updateIP" request sends
    // an address under the same key.
    params.PutUtfString("ip", "-");
    params.PutUtfString("deviceinfo", SystemFeature::getDeviceInfo());
    params.PutUtfString("packagename", SystemFeature::getPackageName());
}

// Uses the same array key as userIds, but each entry carries three texts instead of one id.
void invitors(const ST_InvitorInfoList& list, SFSObject& params) {
    auto array = SFSArray::NewInstance();
    for (const auto& invitor : list.invitors) {
        auto entry = SFSObject::NewInstance();
        entry->PutUtfString("invite_user_id", invitor.invite_user_id);
        entry->PutUtfString("invite_message", invitor.invite_message);
        entry->PutUtfString("invite_time", invitor.invite_time);
        array->Add(entry);
    }
    params.PutSFSArray("facebook_user_id_array", array);
    // The player's own Facebook id goes beside the array, at the top level, and so stays apart
    // from the ids of the inviting users inside it.
    params.PutUtfString("facebook_user_id", sdkbox::PluginFacebook::getUserID());
}

// Of each friend's record only the id is sent. The answer is matched to the friends by that id
// again, in getFriendsInfo.
void friends(const ST_FriendsInfoList& list, SFSObject& params) {
    std::vector<std::string> ids;
    for (const auto& entry : list.friends)
        ids.push_back(entry.facebook_user_id);
    params.PutSFSArray("facebook_user_id_array", userIds(ids));
}

// Each id is wrapped in an object of its own and sent as a long, so ids beyond the int range need
// no narrowing here.
void gifts(const std::vector<long>& ids, SFSObject& params) {
    auto array = SFSArray::NewInstance();
    for (const long id : ids) {
        auto gift = SFSObject::NewInstance();
        gift->PutLong("gift_id", id);
        array->Add(gift);
    }
    params.PutSFSArray("collect_gift_array", array);
}

void bonusPick(const ST_BonusGameSelectInfo& pick, SFSObject& params) {
    params.PutInt("room_id", pick.room_id);
    params.PutUtfString("selected_btn", pick.selected_btn);
}

// Both choices are narrowed to 16 bits for the protocol, so they must lie between -32768 and 32767
// to arrive unchanged.
void doublePick(const ST_DoubleGameSelectInfo& pick, SFSObject& params) {
    params.PutInt("room_id", pick.room_id);
    params.PutShort("double_sel_multiple", static_cast<int16_t>(pick.double_sel_multiple));
    params.PutShort("double_sel_type", static_cast<int16_t>(pick.double_sel_type));
}

// The billing texts are passed on exactly as they were recorded; a signature can only be checked
// against unchanged purchase data.
void purchase(const ST_IAPData& data, SFSObject& params) {
    params.PutUtfString("billing", data.billing);
    params.PutUtfString("purchasedata", data.purchasedata);
    params.PutUtfString("signature", data.signature);
    params.PutInt("activity_id", data.activity_id);
    params.PutUtfString("purchase_page", data.purchase_page);
}

void activityEvent(const ST_ActivityTJ& event, SFSObject& params) {
    params.PutInt("type", event.type);
    params.PutInt("activityid", event.activityid);
}

// The event's name is the key.
void event(const ST_TJCommon& happened, SFSObject& params) {
    params.PutUtfString(happened.name, happened.value);
}

// Sends both values as one array under the event's name. An empty value becomes a dash, so the
// array has two entries and each keeps its place: "5" and an empty second value give ["5", "-"].
void eventOfTwo(const ST_TJCommon& happened, SFSObject& params) {
    auto values = SFSArray::NewInstance();
    for (const auto& value : {happened.value, happened.second_value})
        values->Add(value.empty() ? "-" : value);
    params.PutSFSArray(happened.name, values);
}

// Shared by the two advert requests, which differ in their command but both name the advert's
// position.
Fill advert() {
    return from<ST_ReqAD>(
        [](const auto& advert, SFSObject& params) { params.PutInt("ad_pos", advert.ad_pos); });
}

// One request: the telegram's message id, the server's name for the command and the function that
// fills its parameters.
struct Row {
    int id;
    const char* command;
    Fill fill;
};

// The command texts and parameter keys are the contract with the server, so changing one here
// needs the same change there. The payload type given to from<> must likewise match what the
// sender of that message puts in the telegram.
const std::vector<Row>& table() {
    // Built once, on the first call, and then shared by reference by Requestor and requestIds.
    static const std::vector<Row> rows = {
        {LOCAL_LOGIN_GET_VER_BEGIN, "getVersion", from<std::string>(version)},
        {LOCAL_LOGIN_GET_WAIT_NUM_BEGIN, "getWaitPeopleNum", nothing},
        {LOCAL_LOGIN_GET_COMMON_PARAMS_BEGIN, "getCommonParam", nothing},
        {LOCAL_LOGIN_GET_USER_INFO_BEGIN, "getUserInfo", nothing},
        {LOCAL_LOGIN_GET_ROOM_INFO_BEGIN, "getRoomInfo", nothing},
        {LOCAL_LOGIN_GET_USER_ROOM_INFO_BEGIN, "getUserRoomInfo", nothing},
        {LOCAL_LOGIN_WITH_FACEBOOK_BEGIN, "loginWithFacebook", facebookProfile},
        {LOCAL_GET_USER_ROOM_INFO_WITH_ID, "getUserRoomInfoWithRoomID", knownRoom},
        {LOCAL_LOGIN_PUSH_TOKEN, "getPushToken",
         [](const auto&, SFSObject& params) {
             // Read inside the function, so the request carries the id held at the time of sending
             // and not the one from when the table was built.
             params.PutUtfString("token", PushEventHandler::UserID);
             return true;
         }},
        {LOCAL_ENTER_ROOM, "enterRoom", roomId()},

        {LOCAL_LOBBY_GET_ACTIVITY_INFO_BEGIN, "getActivityInfo", nothing},
        {LOCAL_LOBBY_GET_USER_ACTIVITY_INFO_BEGIN, "getUserActivityInfo", nothing},
        {LOCAL_LOBBY_GET_USER_REFRESH_DEAL_INFO_BEGIN, "refreshDeal", nothing},
        {LOCAL_LOBBY_GET_3_HOURS_GIFT, "get3HoursActivityInfo", nothing},
        {LOCAL_LOBBY_GET_24_HOURS_GIFT, "get24HoursActivityInfo", nothing},
        {LOCAL_LOBBY_GET_SPINWHELL_ACTIVITY_INFO_BEGIN, "getSpinWheelActivityInfo", nothing},
        {LOCAL_TOPBAR_GET_STORE_INFO_BEGIN, "getShopInfo", nothing},
        {LOCAL_TOPBAR_LEVELBAR_COE_BEGIN, "getLevelCoe", nothing},
        {LOCAL_TOPBAR_PIG_COE_BEGIN, "getPigCoe", nothing},

        {LOCAL_GAME_SPIN_BEGIN, "getSpin", spin},
        {LOCAL_GAME_BONUS_BALANCE, "bonusBalance", roomId()},
        {LOCAL_GAME_BONUS_BALANCE_FINISHED, "bonusBalanceFinished", roomId()},
        {LOCAL_GAME_MULTIPLY_DISPLAY_OVER, "multiplyDisplayOver", roomId()},
        {LOCAL_GAME_GET_COLLECT_MONEY, "getCollectMoney", roomId()},
        {LOCAL_UPDATE_IP, "updateIP", from<std::string>([](const auto& address, SFSObject& params) {
             params.PutUtfString("ip", address);
         })},

        {LOCAL_GET_TOUR_HISTORY, "getTourHistory", nothing},
        {LOCAL_GET_GLOBAL_RANK, "getGlobalRank", nothing},
        {LOCAL_FACEBOOK_INVITE_FRIEND, "inviteFriend", facebookUsers()},
        {LOCAL_FACEBOOK_SUCCESS_INVITE, "SuccessInvite", from<ST_InvitorInfoList>(invitors)},
        {LOCAL_GET_FRIENDS_INFO, "getFriendsInfo", from<ST_FriendsInfoList>(friends)},
        {LOCAL_GET_NEWS_NUM, "getNewsNum", nothing},
        {LOCAL_GIFT_SEND, "sendGift", facebookUsers()},
        {LOCAL_GIFT_COLLECT, "collectGift", from<std::vector<long>>(gifts)},
        {LOCAL_HELLO_SERVER, "HelloServer", nothing},

        {LOCAL_BONUS_GAME_GET_IS_BONUS, "getIsBonus", roomId()},
        {LOCAL_BONUS_GAME_GET_START_BONUS, "getStartBonus", roomId()},
        {LOCAL_BONUS_GAME_GET_BONUS_NEXT, "getBonusNext", from<ST_BonusGameSelectInfo>(bonusPick)},
        {LOCAL_BONUS_GAME_DISPLAY_FINISHED, "bonusDisplayFinished", roomId()},
        {LOCAL_DOUBLE_GAME_GET_IS_RECOVER, "getIsRecoverDouble", roomId()},
        {LOCAL_DOUBLE_GAME_GET_IS_DOUBLE, "getIsDouble", roomId()},
        {LOCAL_DOUBLE_GAME_GET_RESUME, "getResumeDouble", roomId()},
        {LOCAL_DOUBLE_GAME_GET_DOUBLE_NEXT, "getPlayDouble", from<ST_DoubleGameSelectInfo>(doublePick)},
        {LOCAL_DOUBLE_GAME_GET_RELIVE, "getReLive", roomId()},
        {LOCAL_DOUBLE_GAME_DISPLAY_FINISHED, "doubleDisplayFinished", roomId()},

        {LOCAL_IAP_BUY_COIN_BEGIN, "purchaseInfo", from<ST_IAPData>(purchase)},
        {LOCAL_GET_SHARE_AWARD, "getShareAward", nothing},
        {LOCAL_GET_AWARD, "getAward",
         from<ST_AwardData>([](const auto& award, SFSObject& params) { params.PutInt("type", award.type); })},
        {LOCAL_AD_MESSAGE_BEGIN, "getAdIsOpen", advert()},
        {LOCAL_GET_AD_MONEY, "getAdMoney", advert()},
        {LOCAL_GET_USER_IS_PURCHASED, "getUserIsPurchased", nothing},
        {LOCAL_GET_COMMENT_MONEY, "getCommentMoney", nothing},
        {LOCAL_ACTIVITY_TJ, "activityTJ", from<ST_ActivityTJ>(activityEvent)},
        {LOCAL_TJ, "tj", from<ST_TJCommon>(event)},
        {LOCAL_TJ_MULTI_VAL, "tjMultiVal", from<ST_TJCommon>(eventOfTwo)},
    };
    return rows;
}

// Logs in to the zone "slots" under a user name made from a fixed prefix and the device's id. The
// telegram's payload plays no part.
std::shared_ptr<Sfs2X::Requests::IRequest> login() {
    return Sfs2X::Requests::LoginRequest("AD_SINGLE" + SystemFeature::getOpenUDID(), "", "slots",
                                         SFSObject::NewInstance());
}

}  // namespace

// Login comes first because it has no row in the table; the others follow in table order.
std::vector<int> SlotsNetRequestor::requestIds() {
    std::vector<int> ids = {LOCAL_LOGIN_WITH_UDID_BEGIN};
    for (const Row& row : table())
        ids.push_back(row.id);
    return ids;
}

std::shared_ptr<Sfs2X::Requests::IRequest> SlotsNetRequestor::Requestor(const ST_Telegram& telegram,
                                                                        bool isConnected) {
    // Tested before everything else, so it holds for login too: a connection must exist before the
    // login request is made.
    if (!isConnected) {
        Logger::log_warn("SlotsNetRequestor::Requestor: %d not sent, no connection", telegram.msgId);
        return nullptr;
    }
    if (telegram.msgId == LOCAL_LOGIN_WITH_UDID_BEGIN) return login();
    for (const Row& row : table()) {
        if (row.id != telegram.msgId) continue;
        // Each attempt gets a fresh object, so values written by a function that then refuses
        // never reach the server.
        auto params = SFSObject::NewInstance();
        // Filling has to come before packing, since the packed result is what travels with the
        // command.
        if (row.fill(telegram, *params)) {
            return Sfs2X::Requests::ExtensionRequest(row.command, GZipHelper::setGzipDes(params));
        }
        // After a refusal the search goes on, and with no other row for this id it ends in the
        // null below. An id that matches no row gets there without a log line.
        Logger::log_warn("SlotsNetRequestor::Requestor: %s not sent", row.command);
    }
    return nullptr;
}
