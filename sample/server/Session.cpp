/*
 * Reads the frames of one client and answers them, holding the answers back until the player is
 * saved. A request passes from received() through extension() to a handler or a fixed reply from
 * the command table. Handlers change player_ and queue their replies with answer(); once the
 * player is saved, received() sends the queue in the order in which it was filled. An empty
 * player_.id stands for nobody being logged in, and then anything but a ping or a login ends the
 * connection. Changes of the balance go through credit() or tell(), which keep the client's figure
 * and its list of coins up to date.
 */
#include "practice_server/Session.h"

#include <algorithm>
#include <utility>

#include "practice_server/Payload.h"
#include "practice_server/TimedBar.h"

namespace practice {

using Sfs2X::Wire::Frame;
namespace Wire = Sfs2X::Wire;

// What answers a request: a handler, or a reply that is always the same; without either nothing is answered.
struct Session::Command {
    const char* name;
    Handler handler = nullptr;
    ObjectPtr reply = nullptr;
};

// A row without handler and reply is still a known command: extension() gives it no answer of its
// own, but sends the script's pushes after it. For an unknown one, null here, it stops before
// that. The rows are built at the first call and shared by all sessions.
const Session::Command* Session::find(const std::string& command) {
    static const Command table[] = {
        {"getVersion", &Session::getVersion},
        {"getWaitPeopleNum", nullptr, object({{"num", int32_t{0}}})},
        {"getCommonParam", nullptr, object({{"is_open_double", true}})},
        {"getUserInfo", &Session::getUserInfo},
        {"loginWithFacebook", &Session::loginWithFacebook},
        {"getPushToken"},
        {"updateIP"},
        {"HelloServer", &Session::updateRoomInfo},

        {"getRoomInfo", &Session::getRoomInfo},
        {"getUserRoomInfo", &Session::getUserRoomInfo},
        {"getUserRoomInfoWithRoomID", &Session::getUserRoomInfoWithRoomID},
        {"enterRoom", &Session::enterRoom},
        {"getSpin", &Session::getSpin},
        {"multiplyDisplayOver", &Session::multiplyDisplayOver},
        {"getCollectMoney", &Session::getCollectMoney},

        {"getIsBonus", &Session::getIsBonus},
        {"getStartBonus", &Session::getStartBonus},
        {"getBonusNext", &Session::getBonusNext},
        {"bonusDisplayFinished", &Session::bonusDisplayFinished},
        {"bonusBalance", &Session::bonusBalance},
        {"bonusBalanceFinished", &Session::bonusBalanceFinished},
        {"getIsDouble", &Session::getIsDouble},
        {"getIsRecoverDouble", &Session::getIsRecoverDouble},
        {"getResumeDouble", &Session::getResumeDouble},
        {"getPlayDouble", &Session::getPlayDouble},
        {"getReLive", &Session::getReLive},
        {"doubleDisplayFinished", &Session::doubleDisplayFinished},

        {"getActivityInfo", &Session::getActivityInfo},
        {"getUserActivityInfo", &Session::getUserActivityInfo},
        {"refreshDeal", &Session::refreshDeal},
        {"get3HoursActivityInfo", &Session::get3HoursActivityInfo},
        {"get24HoursActivityInfo", &Session::get24HoursActivityInfo},
        {"getSpinWheelActivityInfo", &Session::getSpinWheelActivityInfo},
        {"getLevelCoe", &Session::getLevelCoe},
        {"getPigCoe", &Session::getPigCoe},
        {"getAward", &Session::getAward},
        {"getShareAward"},
        {"getAdIsOpen", &Session::getAdIsOpen},
        {"getAdMoney", &Session::getAdMoney},
        {"getCommentMoney", &Session::getCommentMoney},
        {"getShopInfo", &Session::getShopInfo},
        {"purchaseInfo", &Session::purchaseInfo},
        {"getUserIsPurchased", &Session::getUserIsPurchased},

        {"getNewsNum", &Session::getNewsNum},
        {"collectGift", &Session::collectGift},
        {"sendGift", &Session::sendGift},
        {"getFriendsInfo", &Session::getFriendsInfo},
        {"inviteFriend"},
        {"SuccessInvite"},
        {"getGlobalRank", &Session::getGlobalRank},
        {"getTourHistory", &Session::getTourHistory},

        {"activityTJ"},
        {"tj"},
        {"tjMultiVal"},
    };
    const auto* found = std::find_if(std::begin(table), std::end(table),
                                     [&](const Command& row) { return command == row.name; });
    return found == std::end(table) ? nullptr : found;
}

Session::Session(Server& server, std::function<void(const Frame&)> send, std::function<void()> close)
    : server_(server), send_(std::move(send)), close_(std::move(close)) {
    // By this set login() finds another client of the same account. The destructor reaches into it
    // as well, so the server has to outlive its sessions.
    server_.sessions_.insert(this);
}

Session::~Session() { server_.sessions_.erase(this); }

void Session::received(const Frame& frame) {
    // A ping goes straight back, even before a login, and saves nothing.
    if (frame.kind == Wire::Kind::Ping) return send_(frame);
    if (frame.kind == Wire::Kind::Login) return login(*frame.content);
    // Nobody plays before he has said who he is.
    const auto params = frame.content->GetSFSObject("params");
    if (frame.kind != Wire::Kind::Extension || player_.id.empty() || !params) return leave();
    extension(frame.content->GetUtfString("cmd"), *params);
    // leave() has emptied player_ if the request ended the connection; what was queued is then
    // neither saved nor sent. As this reads the session after close_ has run, close_ must not
    // destroy it on the spot.
    if (player_.id.empty()) return;
    // Whoever hears of a purchase forgets its receipt, so that it has to be kept before.
    server_.players_.save(player_);
    for (const Frame& answer : std::exchange(unsaid_, {}))
        send_(answer);
}

void Session::login(const SFSObject& content) {
    const std::string user = content.GetUtfString("user");
    const bool refused = server_.script_.nextTrouble("login") != Script::Trouble::None;
    // Any kind of scripted trouble refuses the login. A refusal changes nothing here: a player who
    // is already logged in on this connection stays so.
    if (refused || user.empty() || content.GetUtfString("zone") != "slots") {
        return send_({Wire::Kind::LoginRefused, object({{"reason", text("login refused")}})});
    }
    // One account, one client: two would overwrite each other's balance.
    for (Session* other : std::set<Session*>(server_.sessions_)) {
        // The loop runs over a copy of the set, so it holds even if closing a session takes it out
        // of the original. Leaving also empties the other's player_, so that it can't save an
        // older state over the one loaded below.
        if (other != this && other->player_.id == user) other->leave();
    }
    player_ = server_.players_.load(user);
    unsaid_.clear();  // tells of what couldn't be kept
    // The clock may have been ahead: no gift waits until it is there again.
    for (auto& [gift, time] : player_.collectedAt)
        time = std::min(time, server_.seconds());
    // An example for both loops: a time of 5000 that is read at 2000 becomes 2000, so a wait of
    // 3600 seconds ends at 5600 instead of 8600.
    for (const auto& gift : player_.sentGifts)
        gift->PutLong("time", std::min(gift->GetLong("time"), server_.seconds()));
    send_({Wire::Kind::LoginDone, object({{"zone", text("slots")}})});
}

void Session::leave() {
    // Emptied before close_ runs, so that a frame arriving meanwhile finds nobody logged in.
    player_ = {};
    close_();
}

void Session::extension(const std::string& command, const SFSObject& wrapped) {
    constexpr size_t kLongestRequest = 64 * 1024;  // everybody waits while it is answered
    const Command* row = find(command);
    if (!row) return;
    // Trouble strikes before the request is unpacked, so its handler doesn't run and no pushes are
    // taken from the script.
    switch (server_.script_.nextTrouble(command)) {
        case Script::Trouble::Silent:
            return;
        case Script::Trouble::Drop:
            return leave();
        case Script::Trouble::Error:
            return answer("error", object());
        case Script::Trouble::Refuse:  // an answer without its flag of success is a refusal
            return answer(command, object({{"enterscene", false}}));
        case Script::Trouble::None:
            break;
    }
    ObjectPtr params;
    try {
        params = unwrap(wrapped, kLongestRequest);
    } catch (const Wire::BadData&) {
        return leave();
    }
    if (row->handler) {
        (this->*row->handler)(*params);
    } else if (row->reply) {
        // A copy, because answer() writes the script's fields into what it is given; in the
        // table's own object they would stay for every later request of every session.
        answer(command, std::make_shared<SFSObject>(*row->reply));
    }
    // Pushes are queued behind the command's own answer, and also when it has none.
    for (const Saying& push : server_.script_.takePushes()) {
        if (push.command == "purchaseCompensation") ++presents_;
        auto content = object();
        putFields(push.fields, *content);
        answer(push.command, content);
    }
}

void Session::answer(const std::string& command, const ObjectPtr& params) {
    // The script's fields go into the caller's object itself. A spin's reply is also the room's
    // last spin, so they are kept there too.
    putFields(server_.script_.nextAnswer(command), *params);
    unsaid_.push_back({Wire::Kind::Extension, object({{"cmd", text(command)}, {"params", wrap(*params)}})});
}

void Session::credit(Reason reason, double amount) {
    // The balance changes first, since tell() reports the one that results.
    player_.coins += amount;
    tell(reason, amount);
}

void Session::tell(Reason reason, double amount) {
    answer("updateMoney",
           object({{"type", static_cast<int32_t>(reason)}, {"cur_money", player_.coins}, {"add", amount}}));
    // Spins are left out because getSpin() files their gain or loss itself. A change of nothing
    // still tells the balance, but makes no entry in the list.
    if (reason != Reason::Spin && amount != 0) file(Flow::Given, amount);
}

void Session::file(Flow flow, double amount) {
    constexpr size_t kMostTrades = 20;
    player_.trades.insert(player_.trades.begin(), object({{"amount", amount},
                                                          {"time", static_cast<int32_t>(server_.seconds())},
                                                          {"reason", static_cast<int16_t>(flow)}}));
    // The newest entry stands in front, so the cut drops the oldest: the 21st trade pushes out the
    // first. The minimum keeps resize() from filling a shorter list with null entries.
    player_.trades.resize(std::min(player_.trades.size(), kMostTrades));
    tellTrades();
}

void Session::tellTrades() { answer("moneyInOut", object({{"moneyinout", array(player_.trades)}})); }

const Machine* Session::openMachine(const SFSObject& params) const {
    const int room = params.GetInt("room_id");
    const auto& machines = server_.machines_;
    const auto found = std::find_if(machines.begin(), machines.end(),
                                    [room](const Machine& machine) { return machine.theme().room == room; });
    if (found == machines.end()) return nullptr;
    // The level needed depends on the machine's position in the server's list, not on its room
    // number, so reordering the machines changes what is unlocked.
    return player_.level >= unlockLevel(static_cast<int>(found - machines.begin())) ? &*found : nullptr;
}

SavedRoom* Session::openRoom(const SFSObject& params) {
    const Machine* machine = openMachine(params);
    if (!machine) return nullptr;
    // Only the first visit creates the room, with a bet of 10 on all lines; later ones find it as
    // it was left. The pointer returned leads into player_, so it must not be used after leave()
    // or another login.
    const auto [room, isNew] = player_.rooms.try_emplace(machine->theme().room);
    if (isNew) {
        room->second.bet = 10;
        room->second.lines = machine->lineCount();
    }
    if (hasTimedBar(machine->theme())) openTimedBar(server_.seconds(), room->second);
    return &room->second;
}

// --- account

void Session::getVersion(const SFSObject&) {
    const bool isNew = server_.options_.greets && player_.collectedAt.count(kWelcomeAward) == 0;
    const bool isConnected = !player_.socialId.empty();
    // takeGift() stands last, so it is reached only for a player who isn't connected and on a
    // server that greets.
    const bool isAsked = !isConnected && server_.options_.greets && takeGift(kAskedToConnect, kDay);
    // 2 when the award has been collected, 1 when the player is connected and may still collect
    // it, 0 when he isn't connected.
    const int16_t connectAward = player_.collectedAt.count(kFacebookAward) > 0 ? 2 : isConnected ? 1 : 0;
    answer("getVersion", object({{"enterscene", true},
                                 {"isLoginedFacebook", !isAsked},
                                 {"time", static_cast<int32_t>(server_.seconds())},
                                 {"holiday", int16_t{server_.script_.promotions().runs(kHoliday)}},
                                 {"is_collect_device", static_cast<int16_t>(isNew)},
                                 {"is_collect_facebook", connectAward}}));
}

void Session::getUserInfo(const SFSObject&) {
    tellTrades();
    answer("getUserInfo", object({{"money", player_.coins},
                                  {"user_level", static_cast<int16_t>(player_.level)},
                                  {"cur_exp", player_.experience},
                                  {"totalexp", experienceOf(player_.level + 1)},
                                  {"last_level_totalexp", experienceOf(player_.level)},
                                  {"isLoginedFacebook", !player_.socialId.empty()},
                                  {"user_name", text(player_.name)},
                                  {"icon", text(player_.icon)},
                                  {"guest_icon_id", int16_t{1}}}));
}

}  // namespace practice
