#include "practice_server/Session.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "practice_server/Payload.h"
#include "practice_server/Rooms.h"

namespace practice {

using Sfs2X::Wire::Frame;
namespace Wire = Sfs2X::Wire;

namespace {

// Reasons of a change of the balance, as the game knows them.
enum Reason {
    kLevelUp = 0,
    kFacebookAward = 1,
    kPurchase = 2,
    k3Hours = 4,
    k24Hours = 5,
    kWelcome = 10,
    kSpinWin = 11,
    kBonus = 7,
    kComment = 16
};

constexpr int k3HoursGift = 10000;
constexpr int k24HoursGift = 10001;
constexpr int kWheel = 1800000;

struct TimedGift {
    int activity;
    int period;  // seconds
    double coins;
};
constexpr TimedGift kGifts[] = {
    {k3HoursGift, 3 * 3600, 20'000}, {k24HoursGift, 24 * 3600, 100'000}, {kWheel, 24 * 3600, 50'000}};

struct Product {
    const char* name;
    const char* price;
    float coins;
};
constexpr Product kProducts[] = {{"coins_1", "1.99", 500'000},     {"coins_2", "4.99", 1'500'000},
                                 {"coins_3", "9.99", 4'000'000},   {"coins_4", "19.99", 10'000'000},
                                 {"coins_5", "49.99", 30'000'000}, {"coins_6", "99.99", 80'000'000}};

// Win types by how often the win holds the stake.
constexpr double kWinTypes[] = {10, 25, 50};

Value valueOf(const std::string& word) {
    if (word == "true" || word == "false") return word == "true";
    char* end = nullptr;
    const long number = std::strtol(word.c_str(), &end, 10);
    if (!word.empty() && *end == '\0') return static_cast<int32_t>(number);
    const double real = std::strtod(word.c_str(), &end);
    if (!word.empty() && *end == '\0') return real;
    return word;
}

void apply(const std::vector<Field>& fields, SFSObject& target) {
    for (const Field& field : fields) {
        // Fields of cells that hold a text hold it also when it is a number.
        const bool isText =
            field.key == "extra_value" || field.key == "accumulate_money" || field.key.ends_with("_val");
        target.Put(field.key, isText ? Value(field.value) : valueOf(field.value));
    }
}

}  // namespace

// An empty handler answers with `fixed`, which may be null: no answer at all.
struct Session::Command {
    const char* name;
    Handler handler;
    ObjectPtr (*fixed)();
};

const Session::Command* Session::find(const std::string& command) {
    static const auto none = []() -> ObjectPtr { return nullptr; };
    static const std::vector<Command> table = {
        {"getVersion", &Session::getVersion, nullptr},
        {"getWaitPeopleNum", nullptr,
         [] {
             return object({{"num", int32_t{0}}});
         }},
        {"getCommonParam", nullptr,
         [] {
             return object({{"is_open_double", true}});
         }},
        {"getUserInfo", &Session::getUserInfo, nullptr},
        {"getRoomInfo", &Session::getRoomInfo, nullptr},
        {"getUserRoomInfo", &Session::getUserRoomInfo, nullptr},
        {"getUserRoomInfoWithRoomID", &Session::getUserRoomInfoWithRoomID, nullptr},
        {"loginWithFacebook", nullptr,
         [] {
             return object({{"isSuccess", true}});
         }},
        {"getPushToken", nullptr, none},
        {"enterRoom", nullptr,
         [] {
             return object({{"is_success", true}});
         }},
        {"getActivityInfo", &Session::getActivityInfo, nullptr},
        {"getUserActivityInfo", &Session::getUserActivityInfo, nullptr},
        {"refreshDeal", &Session::refreshDeal, nullptr},
        {"get3HoursActivityInfo", &Session::get3HoursActivityInfo, nullptr},
        {"get24HoursActivityInfo", &Session::get24HoursActivityInfo, nullptr},
        {"getSpinWheelActivityInfo", &Session::getSpinWheelActivityInfo, nullptr},
        {"getShopInfo", &Session::getShopInfo, nullptr},
        {"getLevelCoe", nullptr,
         [] {
             return object({{"multiple", 1.0f}});
         }},
        {"getPigCoe", nullptr,
         [] {
             return object({{"multiple", 1.0f}});
         }},
        {"getSpin", &Session::getSpin, nullptr},
        {"bonusBalance", nullptr,
         [] {
             return object({{"money", 0.0}, {"room_id", int32_t{0}}, {"win_type", int16_t{0}}});
         }},
        {"bonusBalanceFinished", nullptr, none},
        {"multiplyDisplayOver", nullptr, none},
        {"getCollectMoney", nullptr,
         [] {
             return object({{"updateCollectInfo", text("{}")}});
         }},
        {"updateIP", nullptr, none},
        {"getTourHistory", &Session::getTourHistory, nullptr},
        {"getGlobalRank", &Session::getGlobalRank, nullptr},
        {"inviteFriend", nullptr, none},
        {"SuccessInvite", nullptr, none},
        {"getFriendsInfo", &Session::getFriendsInfo, nullptr},
        {"getNewsNum", &Session::getNewsNum, nullptr},
        {"sendGift", nullptr,
         [] {
             return object({{"is_add_suc", true}});
         }},
        {"collectGift", nullptr,
         [] {
             return object({{"success", true}, {"totalMoney", 0.0}});
         }},
        {"HelloServer", nullptr, none},
        {"getIsBonus", nullptr,
         [] {
             return object({{"is_bonus", false}});
         }},
        {"getStartBonus", &Session::getStartBonus, nullptr},
        {"getBonusNext", &Session::getBonusNext, nullptr},
        {"bonusDisplayFinished", nullptr, none},
        {"getIsRecoverDouble", nullptr,
         [] {
             return object({{"is_recover_double", false}});
         }},
        {"getIsDouble", nullptr,
         [] {
             return object({{"is_double", false}});
         }},
        {"getResumeDouble", nullptr, [] { return object(); }},
        {"getPlayDouble", nullptr,
         [] {
             return object({{"new_card", text("1")}, {"is_guess_right", false}});
         }},
        {"getReLive", nullptr,
         [] {
             return object({{"is_re_live", false}});
         }},
        {"doubleDisplayFinished", nullptr, none},
        {"purchaseInfo", &Session::purchaseInfo, nullptr},
        {"getShareAward", nullptr, none},
        {"getAward", &Session::getAward, nullptr},
        {"getAdIsOpen", &Session::getAdIsOpen, nullptr},
        {"getAdMoney", nullptr, none},
        {"getUserIsPurchased", nullptr,
         [] {
             return object({{"is_purchased", false}});
         }},
        {"getCommentMoney", nullptr,
         [] {
             return object({{"is_suc", true}});
         }},
        {"activityTJ", nullptr, none},
        {"tj", nullptr, none},
        {"tjMultiVal", nullptr, none},
    };
    const auto found =
        std::find_if(table.begin(), table.end(), [&](const Command& row) { return command == row.name; });
    return found == table.end() ? nullptr : &*found;
}

Session::Session(Server& server, std::function<void(const Frame&)> send, std::function<void()> close)
    : server_(server), send_(std::move(send)), close_(std::move(close)) {
    server_.sessions_.insert(this);
}

Session::~Session() { server_.sessions_.erase(this); }

void Session::received(const Frame& frame) {
    if (frame.kind == Wire::Kind::Ping) return send_(frame);
    if (frame.kind == Wire::Kind::Login) return login(*frame.content);
    // Nobody plays before he has said who he is.
    if (frame.kind != Wire::Kind::Extension || player_.id.empty()) return close_();
    const auto params = frame.content->GetSFSObject("params");
    if (!params) return close_();
    extension(frame.content->GetUtfString("cmd"), params);
}

void Session::login(const SFSObject& content) {
    const std::string user = content.GetUtfString("user");
    const bool refused = server_.script_.nextTrouble("login") != Script::Trouble::None;
    if (refused || user.empty() || content.GetUtfString("zone") != "slots") {
        return send_({Wire::Kind::LoginRefused, object({{"reason", text("login refused")}})});
    }
    player_ = server_.players_.load(user);
    send_({Wire::Kind::LoginDone, object({{"zone", text("slots")}})});
}

void Session::extension(const std::string& command, const ObjectPtr& wrapped) {
    const Command* row = find(command);
    if (!row) return;
    switch (server_.script_.nextTrouble(command)) {
        case Script::Trouble::Silent:
            return;
        case Script::Trouble::Drop:
            return close_();
        case Script::Trouble::Error:
            return answer("error", object());
        case Script::Trouble::Refuse:
            return answer(command, object({{"enterscene", false}}));
        case Script::Trouble::None:
            break;
    }
    ObjectPtr params;
    try {
        params = unwrap(*wrapped);
    } catch (const std::exception&) {
        return close_();
    }
    if (row->handler) return (this->*row->handler)(*params);
    if (const ObjectPtr fixed = row->fixed()) answer(command, fixed);
}

void Session::answer(const std::string& command, const ObjectPtr& params) {
    send_({Wire::Kind::Extension, object({{"cmd", text(command)}, {"params", wrap(*params)}})});
}

void Session::credit(int reason, double amount) {
    player_.coins += amount;
    server_.players_.save(player_);
    answer("updateMoney", object({{"type", int32_t{reason}}, {"cur_money", player_.coins}, {"add", amount}}));
}

// --- account

void Session::getVersion(const SFSObject&) {
    answer("getVersion", object({{"enterscene", true},
                                 {"isLoginedFacebook", true},
                                 {"time", static_cast<int32_t>(server_.seconds())},
                                 {"holiday", int16_t{0}},
                                 {"is_collect_device", int16_t{1}},
                                 {"is_collect_facebook", int16_t{1}}}));
}

void Session::getUserInfo(const SFSObject&) {
    answer("getUserInfo", object({{"money", player_.coins},
                                  {"user_level", static_cast<int16_t>(player_.level)},
                                  {"cur_exp", player_.experience},
                                  {"totalexp", experienceOf(player_.level + 1)},
                                  {"last_level_totalexp", experienceOf(player_.level)},
                                  {"user_name", text("Guest")},
                                  {"guest_icon_id", int16_t{1}},
                                  {"pig_money", 250'000.0}}));
}

void Session::getAward(const SFSObject& params) {
    const int type = params.GetInt("type");
    answer("getAward", object({{"is_suc", true}}));
    credit(type == 0 ? kWelcome : type == 1 ? kFacebookAward : kPurchase, 50'000);
}

void Session::purchaseInfo(const SFSObject& params) {
    const std::string billing = params.GetUtfString("billing");
    const auto product = std::find_if(std::begin(kProducts), std::end(kProducts),
                                      [&](const Product& one) { return billing == one.name; });
    const bool known = product != std::end(kProducts);
    if (known) credit(kPurchase, product->coins);
    answer("purchaseInfo", object({{"is_add_suc", known}}));
}

void Session::getShopInfo(const SFSObject&) {
    std::vector<ObjectPtr> items;
    for (const Product& product : kProducts) {
        const auto index = static_cast<int>(items.size());
        items.push_back(object({{"id", int32_t{index + 1}},
                                {"index", static_cast<int16_t>(index)},
                                {"amount", product.coins},
                                {"initialaddition", 0.2f * static_cast<float>(index)},
                                {"price", text(product.price)},
                                {"billing_str", text(product.name)},
                                {"recommendtype", static_cast<int16_t>(index == 2   ? 2
                                                                       : index == 4 ? 1
                                                                                    : 0)}}));
    }
    answer("getShopInfo", object({{"shopInfo", array(items)},
                                  {"is_first_purchase", false},
                                  {"small_shop_index", text("0,1,2")}}));
}

void Session::getAdIsOpen(const SFSObject& params) {
    answer("getAdIsOpen", object({{"is_open", false},
                                  {"ad_pos", int32_t{params.GetInt("ad_pos")}},
                                  {"ad_type", int32_t{2}},
                                  {"gain_money", int32_t{5000}}}));
}

// --- rooms

void Session::getRoomInfo(const SFSObject&) {
    std::vector<ObjectPtr> rooms, symbols;
    for (const Machine& machine : server_.machines_) {
        rooms.push_back(describeRoom(machine, static_cast<int>(rooms.size()), server_.seconds(),
                                     server_.options_.packsAddress, server_.options_.packsFolder));
        for (auto& symbol : describeSymbols(machine))
            symbols.push_back(std::move(symbol));
    }
    answer("getRoomInfo", object({{"roominfo", array(rooms)}, {"roomcardinfo", array(symbols)}}));
}

namespace {

ObjectPtr savedRoom(int id, const SavedRoom& room) {
    return object({{"room_id", int32_t{id}},
                   {"cur_bet_num", static_cast<float>(room.bet)},
                   {"cur_line_num", static_cast<int16_t>(room.lines)},
                   {"free_spin_num", static_cast<int16_t>(room.freeSpins)},
                   {"freespin_num_all", static_cast<int16_t>(room.freeSpinsAll)},
                   {"free_spin_money", room.freeSpinMoney},
                   {"collect_bonus_num", static_cast<int16_t>(room.collected)}});
}

}  // namespace

void Session::getUserRoomInfo(const SFSObject&) {
    std::vector<ObjectPtr> rooms;
    for (const auto& [id, room] : player_.rooms)
        rooms.push_back(savedRoom(id, room));
    answer("getUserRoomInfo", object({{"userroominfo", array(rooms)}}));
}

void Session::getUserRoomInfoWithRoomID(const SFSObject& params) {
    const int id = params.GetInt("room_id");
    const Machine* machine = server_.machine(id);
    if (!machine) return answer("getUserRoomInfoWithRoomID", object());
    const auto [room, isNew] = player_.rooms.try_emplace(id);
    if (isNew) room->second = {.bet = 10, .lines = machine->lineCount()};
    answer("getUserRoomInfoWithRoomID",
           object({{"userroominfo", array(std::vector{savedRoom(id, room->second)})}}));
}

// --- spins

// Takes the stake and returns the bet of a line; below 0 when the player can't pay.
double Session::pay(const Machine& machine, const SFSObject& params, SavedRoom& room) {
    if (room.freeSpins > 0) return room.bet;
    const double bet = params.GetFloat("bet");
    const int lines = params.GetInt("lines");
    const int base = baseAmount(machine);
    const double stake = bet * (base > 0 ? base : lines);
    if (!std::isfinite(bet) || bet <= 0 || lines <= 0 || stake > player_.coins) return -1;
    player_.coins -= stake;
    room.bet = bet;
    room.lines = base > 0 ? machine.lineCount() : std::min(lines, machine.lineCount());
    room.freeSpinsAll = 0;
    room.freeSpinMoney = 0;
    return bet;
}

void Session::countFreeSpins(const Outcome& outcome, bool isFree, SavedRoom& room, SFSObject& reply) {
    if (isFree) {
        --room.freeSpins;
        room.freeSpinMoney += outcome.win;
    }
    room.freeSpins += outcome.freeSpins;
    room.freeSpinsAll += outcome.freeSpins;
    reply.PutShort("freespinnum", static_cast<int16_t>(room.freeSpins));
    reply.PutInt("freeSpin_cur", outcome.freeSpins);
    reply.PutInt("freespin_num_all", room.freeSpinsAll);
    reply.PutDouble("freespin_money", room.freeSpinMoney);
}

void Session::earnExperience(double stake, bool levelUp, SFSObject& reply) {
    player_.experience += static_cast<int64_t>(stake);
    if (levelUp) player_.experience = std::max(player_.experience, experienceOf(player_.level + 1));
    while (player_.experience >= experienceOf(player_.level + 1)) {
        ++player_.level;
        const double reward = 10'000.0 * player_.level;
        answer("level_up", object({{"level_up_reward", static_cast<int32_t>(reward)},
                                   {"next_level", int32_t{player_.level}},
                                   {"maxbetamountperline", int32_t{1000}},
                                   {"coinamount_3", int32_t{20'000}},
                                   {"coinamount_24", int32_t{100'000}},
                                   {"reward_up_per_3", 0.05f},
                                   {"reward_up_per_24", 0.05f}}));
        credit(kLevelUp, reward);
    }
    reply.PutShort("level", static_cast<int16_t>(player_.level));
    reply.PutLong("cur_exp", player_.experience);
    reply.PutLong("totalexp", experienceOf(player_.level + 1));
    reply.PutLong("last_level_totalexp", experienceOf(player_.level));
}

namespace {

ObjectPtr describeReels(const Outcome& outcome, const Order& order) {
    std::vector<ObjectPtr> reels;
    for (size_t reel = 0; reel < outcome.reels.size(); ++reel) {
        std::vector<ObjectPtr> cards;
        for (size_t row = 0; row < outcome.reels[reel].size(); ++row) {
            cards.push_back(
                object({{"card_id", int64_t{outcome.reels[reel][row]}}, {"mapstopani", text("finish")}}));
            for (const auto& cell : order.cells) {
                if (cell.reel == reel && cell.row == row) apply(cell.fields, *cards.back());
            }
        }
        reels.push_back(object({{"stoptime", 0.5f}, {"stopspeed", 1.0f}, {"card_info", array(cards)}}));
    }
    return object({{"roll_info", array(reels)}});
}

std::shared_ptr<SFSArray> describeLines(const Outcome& outcome) {
    std::vector<ObjectPtr> lines;
    for (const WinningLine& line : outcome.lines) {
        lines.push_back(object({{"line_id", int64_t{line.line}},
                                {"wincard", int32_t{line.symbol}},
                                {"line_money", line.money},
                                {"pos", array(line.cells)}}));
    }
    return array(lines);
}

int winType(double win, double stake) {
    int type = 0;
    for (const double limit : kWinTypes)
        type += stake > 0 && win >= limit * stake;
    return type;
}

}  // namespace

void Session::getSpin(const SFSObject& params) {
    const int id = params.GetInt("room_id");
    const Machine* machine = server_.machine(id);
    if (!machine) return;
    SavedRoom& room = player_.rooms[id];
    const bool isFree = room.freeSpins > 0;
    const double before = player_.coins;
    const double bet = pay(*machine, params, room);
    if (bet < 0) return answer("error", object());
    const double stake = before - player_.coins;

    const Order order = server_.script_.nextSpin(id).value_or(Order{});
    const Outcome outcome = machine->spin(bet, room.lines, isFree, order.wish, server_.random_);
    auto reply = object({{"room_id", int32_t{id}},
                         {"oneTimeGainMoney", outcome.win},
                         {"result_type", static_cast<int16_t>(outcome.bonus           ? 1
                                                              : outcome.freeSpins > 0 ? 2
                                                                                      : 0)},
                         {"line_info", describeLines(outcome)},
                         {"map_info", describeReels(outcome, order)}});
    const double wager = bet * (baseAmount(*machine) > 0 ? baseAmount(*machine) : room.lines);
    reply->PutShort("win_type",
                    static_cast<int16_t>(order.winType >= 0 ? order.winType : winType(outcome.win, wager)));
    countFreeSpins(outcome, isFree, room, *reply);
    if (outcome.win > 0) credit(kSpinWin, outcome.win);
    earnExperience(stake, order.levelUp, *reply);
    reply->PutDouble("curmoney", player_.coins);
    apply(order.fields, *reply);
    server_.players_.save(player_);
    answer("getSpin", reply);
}

// --- gifts

void Session::getActivityInfo(const SFSObject&) {
    answer("getActivityInfo", object({{"activityInfo", array(std::vector<ObjectPtr>{})}}));
}

std::vector<ObjectPtr> Session::activities(int collected) {
    const int64_t now = server_.seconds();
    std::vector<ObjectPtr> result;
    for (const TimedGift& gift : kGifts) {
        const auto since = player_.collectedAt.find(gift.activity);
        const int64_t readyAt = since == player_.collectedAt.end() ? now : since->second + gift.period;
        const auto left = static_cast<int32_t>(std::max<int64_t>(readyAt - now, 0));
        auto activity = object({{"activityid", int32_t{gift.activity}},
                                {"start_time", static_cast<int32_t>(readyAt - gift.period)},
                                {"end_time", static_cast<int32_t>(readyAt)},
                                {"left_time", left},
                                {"user_get_coins", gift.coins},
                                {"is_activate", left == 0},
                                {"is_collect_suc", gift.activity == collected}});
        if (gift.activity == kWheel) {
            activity->PutUtfString("coins_sequence",
                                   "5000;10000;20000;8000;50000;15000;100000;12000;30000;9000;25000;18000");
            activity->PutInt("winIndex", 4);
        }
        result.push_back(activity);
    }
    return result;
}

void Session::getUserActivityInfo(const SFSObject&) {
    answer("getUserActivityInfo", object({{"userActivityInfo", array(activities())}}));
}

void Session::refreshDeal(const SFSObject&) {
    answer("refreshDeal", object({{"userActivityInfo", array(activities())}}));
}

void Session::collectTimedGift(const char* command, int activity, int reason) {
    const auto* gift = std::find_if(std::begin(kGifts), std::end(kGifts),
                                    [activity](const TimedGift& one) { return one.activity == activity; });
    const int64_t now = server_.seconds();
    const auto since = player_.collectedAt.find(activity);
    const bool ready = since == player_.collectedAt.end() || now >= since->second + gift->period;
    if (ready) {
        player_.collectedAt[activity] = now;
        credit(reason, gift->coins);
    }
    answer(command, object({{"userActivityInfo", array(activities(ready ? activity : 0))}}));
}

void Session::get3HoursActivityInfo(const SFSObject&) {
    collectTimedGift("get3HoursActivityInfo", k3HoursGift, k3Hours);
}
void Session::get24HoursActivityInfo(const SFSObject&) {
    collectTimedGift("get24HoursActivityInfo", k24HoursGift, k24Hours);
}
void Session::getSpinWheelActivityInfo(const SFSObject&) {
    collectTimedGift("getSpinWheelActivityInfo", kWheel, kPurchase);
}

// --- bonus games

void Session::getStartBonus(const SFSObject&) {
    answer("getStartBonus",
           object({{"name", text("bonus")},
                   {"jsondata",
                    text(R"({"is_end":false,"total":0,"bets":50,"selected_btns":[],"tobeshow_btns":[]})")}}));
}

void Session::getBonusNext(const SFSObject& params) {
    const std::string pick = params.GetUtfString("selected_btn");
    answer(
        "getBonusNext",
        object(
            {{"name", text("bonus")},
             {"jsondata",
              text(
                  R"({"is_end":true,"total":500,"bets":50,"selected_btns":[{"value":10,"type":1}],"tobeshow_btns":[]})")}}));
}

// --- friends and tournaments

void Session::getFriendsInfo(const SFSObject& params) {
    std::vector<ObjectPtr> friends;
    const auto asked = params.GetSFSArray("facebook_user_id_array");
    for (size_t i = 0; asked && i < asked->Size(); ++i) {
        const auto entry = asked->GetSFSObject(i);
        if (!entry) continue;
        friends.push_back(object({{"facebook_user_id", text(entry->GetUtfString("facebook_user_id"))},
                                  {"user_level", static_cast<int16_t>(5 + i)},
                                  {"money", 100'000.0 * static_cast<double>(i + 1)},
                                  {"isgiftable", true}}));
    }
    answer("getFriendsInfo", object({{"friendsInfoList", array(friends)}}));
}

void Session::getGlobalRank(const SFSObject&) {
    std::vector<ObjectPtr> top;
    for (int i = 1; i <= 10; ++i) {
        top.push_back(object({{"user_name", text("Player " + std::to_string(i))},
                              {"user_level", static_cast<int16_t>(60 - 3 * i)},
                              {"rankvalue", int64_t{i}},
                              {"guest_icon_id", static_cast<int16_t>(i % 6 + 1)}}));
    }
    const auto self = object({{"user_name", text("Guest")},
                              {"user_level", static_cast<int16_t>(player_.level)},
                              {"rankvalue", int64_t{4711}},
                              {"guest_icon_id", int16_t{1}}});
    answer("getGlobalRank", object({{"top", array(top)}, {"self", array(std::vector{self})}}));
}

void Session::getTourHistory(const SFSObject&) {
    answer("getTourHistory", object({{"tourHistory", array(std::vector<ObjectPtr>{})}}));
}

void Session::getNewsNum(const SFSObject&) {
    answer("getNewsNum", object({{"newsNum", array(std::vector<ObjectPtr>{})}}));
}

}  // namespace practice
