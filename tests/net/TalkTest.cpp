/*
 * Drives the game's network center against a practice server in the same process, in virtual time.
 * A typical test puts a request into the message center, a few ticks carry it to the server and
 * the answer back, and an observer gathers the ids of the messages sent meanwhile. The test then
 * looks for the expected id in that set, so order and repeats don't count. Both centers are
 * singletons that outlive a test, which is why the fixture ties itself to them and lets go again.
 * A login has to come before other requests.
 */
#include <gtest/gtest.h>

#include <map>
#include <set>

#include "common/DataPool.h"
#include "common/IAPHelper.h"
#include "common/MessageCenter.h"
#include "common/SystemFeature.h"
#include "engine/Clock.h"
#include "net/NoticeRecords.h"
#include "net/Promotions.h"
#include "net/RecordReaders.h"
#include "net/RequestRecords.h"
#include "net/SlotsNetCenter.h"
#include "net/SlotsNetRequestor.h"
#include "net/SocialRecords.h"
#include "practice_server/Server.h"

using namespace Common;

namespace {

// The payload keeps the exact type T, so a caller names it where deduction would pick another:
// boxed("100") would hold a const char*, not a std::string.
template <class T>
Extra boxed(T value) {
    return std::make_shared<T>(std::move(value));
}

// The game's network side against the practice server, in virtual time.
struct Talk : testing::Test {
    Talk() : server({.seed = 3, .now = engine::Clock::nowMicroseconds}) {
        engine::Clock::useVirtualTime(1'483'228'800'000'000);
        createDataPools();
        store("LocalPool/CurRoomID", 4);
        store(ST_SpinInfo{.bet = 1, .lines = 20, .room_id = 4});
        for (const char* grid : {"3X5", "4X5", "3X3"})
            store("LocalPool/" + std::string(grid) + "LineMap", std::vector<int>(50));
        Sfs2X::LocalServer::publish("talk", &server, engine::Clock::nowMicroseconds);
        MessageCenter::getInstance().observer = [this](const ST_Telegram& telegram) {
            heard.insert(telegram.msgId);
        };
        center.setServer("talk");
    }
    ~Talk() override {
        // The connection ends while the server still exists, then the server's name is withdrawn,
        // and the observer goes because it holds this fixture's address.
        center.disconnect();
        Sfs2X::LocalServer::publish("talk", nullptr);
        MessageCenter::getInstance().observer = nullptr;
    }
    // Eight ticks make 0.8 virtual seconds and cost no real waiting. The clock moves first, so
    // both centers work at the new time; messages follow the network, so what it brings in can be
    // passed on in the same tick.
    void run() {
        for (int tick = 0; tick < 8; ++tick) {
            engine::Clock::advance(0.1);
            center.processNetwork(0.1f);
            MessageCenter::getInstance().update(0.1f);
        }
    }
    // What is heard after a message, the message itself aside.
    std::set<int> say(int id, Extra payload = {}) {
        // Whatever was heard earlier must not count as an answer to this message.
        heard.clear();
        MessageCenter::getInstance().sendMessage(id, 0, ST_SpinInfo::kPath, std::move(payload));
        run();
        heard.erase(id);
        return heard;
    }
    // Starts by disconnecting, so a test may log in repeatedly. The connection has to be checked
    // before the login message goes out, as say() empties the set.
    void login() {
        heard.clear();
        center.disconnect();
        center.regMessage();
        center.connect();
        run();
        EXPECT_TRUE(heard.count(LOCAL_CONNECT_SUCCESS));
        EXPECT_TRUE(say(LOCAL_LOGIN_WITH_UDID_BEGIN).count(LOCAL_LOGIN_WITH_UDID_SUCCESS));
    }
    practice::Server server;
    SlotsNetCenter& center = SlotsNetCenter::getInstance();
    std::set<int> heard;
};

// Requests that aren't listed get the int 4, the room that the fixture has stored as the current
// one.
Extra payloadOf(int id) {
    switch (id) {
        case LOCAL_LOGIN_GET_VER_BEGIN:
        case LOCAL_UPDATE_IP:
            return boxed<std::string>("100");
        case LOCAL_FACEBOOK_INVITE_FRIEND:
        case LOCAL_GIFT_SEND:
            return boxed(std::vector<std::string>{"1001"});
        case LOCAL_FACEBOOK_SUCCESS_INVITE:
            return boxed(ST_InvitorInfoList{});
        case LOCAL_GET_FRIENDS_INFO:
            return boxed(ST_FriendsInfoList{});
        case LOCAL_GIFT_COLLECT:
            return boxed(std::vector<long>{1});
        case LOCAL_BONUS_GAME_GET_BONUS_NEXT:
            return boxed(ST_BonusGameSelectInfo{4, "1", 1});
        case LOCAL_DOUBLE_GAME_GET_DOUBLE_NEXT:
            return boxed(ST_DoubleGameSelectInfo{4, 2, 1});
        case LOCAL_IAP_BUY_COIN_BEGIN:
            return boxed(ST_IAPData{"coins1", "", "", 0, ""});
        case LOCAL_GET_AWARD:
            return boxed(ST_AwardData{1});
        case LOCAL_AD_MESSAGE_BEGIN:
        case LOCAL_GET_AD_MONEY:
            return boxed(ST_ReqAD{.ad_pos = 1});
        case LOCAL_ACTIVITY_TJ:
            return boxed(ST_ActivityTJ{});
        case LOCAL_TJ:
        case LOCAL_TJ_MULTI_VAL:
            return boxed(ST_TJCommon{"button", "1", "2"});
        default:
            return boxed(4);
    }
}

}  // namespace

// Every request of the game reaches the server, and its answer comes back as the message that windows wait
// for.
TEST_F(Talk, EveryRequestIsAnswered) {
    // A request marked so may be followed by anything or nothing, as long as it isn't a server
    // error.
    constexpr int kSilent = 0;
    // Mostly the next message for yes or the one after it for no.
    const std::map<int, int> others = {{LOCAL_LOGIN_PUSH_TOKEN, kSilent},
                                       {LOCAL_GAME_BONUS_BALANCE_FINISHED, kSilent},
                                       {LOCAL_GAME_MULTIPLY_DISPLAY_OVER, kSilent},
                                       {LOCAL_UPDATE_IP, kSilent},
                                       {LOCAL_FACEBOOK_INVITE_FRIEND, kSilent},
                                       {LOCAL_FACEBOOK_SUCCESS_INVITE, kSilent},
                                       {LOCAL_GET_FRIENDS_INFO, 282},
                                       {LOCAL_HELLO_SERVER, LOCAL_UPDATE_ROOMINFO},
                                       {LOCAL_BONUS_GAME_DISPLAY_FINISHED, kSilent},
                                       {LOCAL_DOUBLE_GAME_DISPLAY_FINISHED, LOCAL_TOPBAR_UPDATE_MONEY},
                                       {LOCAL_GET_SHARE_AWARD, kSilent},
                                       {LOCAL_GET_AD_MONEY, LOCAL_TOPBAR_UPDATE_MONEY},
                                       {LOCAL_ACTIVITY_TJ, kSilent},
                                       {LOCAL_TJ, kSilent},
                                       {LOCAL_TJ_MULTI_VAL, kSilent}};
    server.script().add("4 bonus");
    login();
    for (const int id : SlotsNetRequestor::requestIds()) {
        if (id == LOCAL_DOUBLE_GAME_GET_IS_RECOVER) {  // only a win can be doubled
            server.script().add("4 lines 1");
            say(LOCAL_GAME_SPIN_BEGIN, payloadOf(LOCAL_GAME_SPIN_BEGIN));
        }
        // The requestor is also asked directly, so an id that it lists but doesn't take fails here
        // under its own number.
        EXPECT_TRUE(SlotsNetRequestor::Requestor({0, id, ST_SpinInfo::kPath, payloadOf(id), -1}, true)) << id;
        const auto answers = say(id, payloadOf(id));
        const auto other = others.find(id);
        // An id missing from the table, say 10, is answered by 11 or 12; one in the table needs
        // the id given there. LOCAL_GET_FRIENDS_INFO, for one, waits for 282.
        const bool isAnswered = other == others.end()
                                    ? answers.count(id + 1) + answers.count(id + 2) > 0
                                    : other->second == kSilent || answers.count(other->second);
        EXPECT_TRUE(isAnswered) << id << testing::PrintToString(answers);
        EXPECT_FALSE(answers.count(MSG_SERVER_ERROR)) << id;
    }
}

// What the server says unasked.
TEST_F(Talk, PushesBecomeMessages) {
    const std::pair<const char*, int> pushes[] = {
        {"push comment", LOCAL_RATEUS_NOTIFY},
        {"push level_up next_level=3", LOCAL_UPDATE_LEVEL_UP},
        {"push updateRankResult place=1", LOCAL_UPDATE_RANK_RESULT},
        {"push sideSlidingNotify name=notice", LOCAL_SLIDING_NOTIFY},
        {"push purchaseCompensation title=Sorry text=Coins", LOCAL_PUSH_NOTIFY},
        {"push updateNewsNum num=2", LOCAL_GIFTS_NUM_UPDATE},
        {"push updateMoney type=7 cur_money=5 add=1", LOCAL_TOPBAR_UPDATE_MONEY},
        {"push updateRoomInfo", LOCAL_UPDATE_ROOMINFO},
        {"push moneyInOut", LOCAL_TOPBAR_GET_MONEY_INOUT_INFO_SUCCESS},
        {"push updateRoomRank", LOCAL_UPDATE_RANKINFO},
        {"push error", MSG_SERVER_ERROR},
    };
    login();
    say(LOCAL_LOGIN_GET_ROOM_INFO_BEGIN);
    for (const auto& [order, message] : pushes) {
        server.script().add(order);
        // The push comes along with the answer to an ordinary request, which merely gives the
        // server an occasion to speak.
        const auto answers = say(LOCAL_LOGIN_GET_WAIT_NUM_BEGIN);
        EXPECT_TRUE(answers.count(message)) << order << testing::PrintToString(answers);
    }
    server.script().add("4 loss; level");  // a new level opens a room
    EXPECT_TRUE(say(LOCAL_GAME_SPIN_BEGIN).count(LOCAL_UNLOCK_ROOM_MESSAGE));
}

// After the new level the three-hour gift must be higher before the game asks for the figures
// again. Those fetched afterwards must equal what the game had by then for both gifts, or the
// player would be shown a sum that he isn't paid.
TEST_F(Talk, TheTimedGiftsGrowWithTheLevel) {
    const auto coins = [] {
        return std::pair(playersOwn(ACTIVITY_3_HOURS).user_get_coins,
                         playersOwn(ACTIVITY_24_HOURS).user_get_coins);
    };
    login();
    say(LOCAL_LOBBY_GET_USER_ACTIVITY_INFO_BEGIN);
    const auto before = coins();
    server.script().add("4 loss; level");
    say(LOCAL_GAME_SPIN_BEGIN);
    const auto grown = coins();
    EXPECT_GT(grown.first, before.first);
    say(LOCAL_LOBBY_GET_USER_ACTIVITY_INFO_BEGIN);  // what the server will pay
    EXPECT_EQ(grown, coins());
}

// The lobby looks for each of them on the disk.
TEST_F(Talk, APromotionHasOnlySoManyBanners) {
    // The largest int32 stands for an absurd count, and has to come out as a thousand at most.
    EXPECT_LE(readActivity(*practice::object({{"smallpicturenum", int32_t{2147483647}}})).smallpicturenum,
              1000);
}

// A small packed message could fill the memory, and the settings.
TEST_F(Talk, NoAnswerUnpacksToMoreThanAFrameHolds) {
    // The text runs x0123456789101112 and on until it is at least as long as the largest frame, so
    // with its wrapping the unpacked message is over the limit.
    std::string text = "x";
    for (int i = 0; text.size() < Sfs2X::Wire::kLargestFrame; ++i)
        text += std::to_string(i);
    login();
    server.script().add("push purchaseCompensation text=" + text);
    EXPECT_TRUE(say(LOCAL_LOGIN_GET_WAIT_NUM_BEGIN).count(MSG_SERVER_ERROR));
}

TEST_F(Talk, ALostConnectionIsToldAndANewLoginWorks) {
    // The server's name of a command stands beside the message that makes the game send it: the
    // drop is ordered by the one and set off by the other.
    const std::pair<const char*, int> chain[] = {
        {"getVersion", LOCAL_LOGIN_GET_VER_BEGIN},
        {"getWaitPeopleNum", LOCAL_LOGIN_GET_WAIT_NUM_BEGIN},
        {"getCommonParam", LOCAL_LOGIN_GET_COMMON_PARAMS_BEGIN},
        {"getUserInfo", LOCAL_LOGIN_GET_USER_INFO_BEGIN},
        {"getRoomInfo", LOCAL_LOGIN_GET_ROOM_INFO_BEGIN},
        {"getUserRoomInfo", LOCAL_LOGIN_GET_USER_ROOM_INFO_BEGIN},
        {"getActivityInfo", LOCAL_LOBBY_GET_ACTIVITY_INFO_BEGIN},
        {"getUserActivityInfo", LOCAL_LOBBY_GET_USER_ACTIVITY_INFO_BEGIN}};
    for (const auto& [command, request] : chain) {
        // The drop of the round before has ended the connection, so each round needs a login of
        // its own.
        login();
        server.script().add(std::string("drop ") + command);
        EXPECT_TRUE(say(request, payloadOf(request)).count(MSG_SERVER_ERROR)) << command;
    }
    login();
    EXPECT_TRUE(say(LOCAL_LOGIN_GET_USER_INFO_BEGIN).count(LOCAL_LOGIN_GET_USER_INFO_SUCCESS));
    // reconnect() doesn't pass through say(), so the set is emptied by hand, and the success found
    // below belongs to the new connection.
    heard.clear();
    center.reconnect();
    run();
    EXPECT_TRUE(heard.count(LOCAL_CONNECT_SUCCESS));
}
