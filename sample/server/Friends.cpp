/*
 * Plays the social side of a session with a fixed list of friends: connecting an account, sending
 * gifts and collecting them from an inbox. Gifts from the house, from friends and in return for
 * the player's own all pass through receiveGift into the player's inbox, and their coins reach the
 * account only when collectGift takes them out. Sent gifts are remembered with their time, which
 * limits them to one per friend and day.
 */
#include <algorithm>

#include "practice_server/Session.h"

namespace practice {

namespace {

struct Friend {
    const char* id;  // at the social network
    const char* name;
    int level;
    double coins;
};
// They play against this server too. The network lists them in this order, and the game numbers them by it:
// the richest comes first.
constexpr Friend kFriends[] = {{"1001", "Alex Summers", 61, 92'000'000}, {"1002", "김민준", 42, 18'400'000},
                               {"1003", "Sam Rivers", 33, 9'600'250},    {"1004", "نور حداد", 23, 4'120'500},
                               {"1005", "Luca Moretti", 15, 1'875'000},  {"1006", "Ada Winter", 7, 350'000},
                               {"1007", "Tomás Vega", 3, 212'000}};

constexpr double kHouseCoins = 10'000;
constexpr double kFriendCoins = 2'000;
constexpr size_t kLargestInbox = 50;

std::string portraitOf(const Friend& one) { return std::string("https://friends.desktop/") + one.id; }

// Returns null for an id that is not in the list; the handlers skip such ids.
const Friend* findFriend(const std::string& id) {
    const auto* found = std::find_if(std::begin(kFriends), std::end(kFriends),
                                     [&](const Friend& one) { return id == one.id; });
    return found == std::end(kFriends) ? nullptr : found;
}

// The ids of a request, in its order.
std::vector<std::string> idsIn(const SFSObject& params) {
    std::vector<std::string> ids;
    const auto asked = params.GetSFSArray("facebook_user_id_array");
    // A request without the array gives an empty list, and entries that are not objects are passed
    // over.
    for (size_t i = 0; asked && i < asked->Size(); ++i) {
        if (const auto entry = asked->GetSFSObject(i)) ids.push_back(entry->GetUtfString("facebook_user_id"));
    }
    return ids;
}

}  // namespace

void Session::loginWithFacebook(const SFSObject& profile) {
    const std::string id = profile.GetUtfString("facebook_user_id");
    // Without an id the player stays as he was and the answer reports a failure. With one, the
    // profile is stored before getVersion runs, so that it already sees the connected player.
    if (!id.empty()) {
        player_.socialId = id;
        player_.name = profile.GetUtfString("name");
        player_.icon = profile.GetUtfString("icon");
        getVersion(profile);  // its answer tells of the coins for connecting
    }
    answer("loginWithFacebook", object({{"isSuccess", !id.empty()}}));
}

// Unknown ids are left out, so the answer can be shorter than the request. A friend is giftable
// again once a day has passed since the last gift.
void Session::getFriendsInfo(const SFSObject& params) {
    std::vector<ObjectPtr> friends;
    for (const std::string& id : idsIn(params)) {
        const Friend* one = findFriend(id);
        if (!one) continue;
        friends.push_back(object({{"facebook_user_id", text(id)},
                                  {"user_level", static_cast<int16_t>(one->level)},
                                  {"money", one->coins},
                                  {"icon", text(portraitOf(*one))},
                                  {"isgiftable", !hasGiftFromPlayer(id)}}));
    }
    answer("getFriendsInfo", object({{"friendsInfoList", array(friends)}}));
}

bool Session::hasGiftFromPlayer(const std::string& friendId) const {
    return std::any_of(player_.sentGifts.begin(), player_.sentGifts.end(), [&](const ObjectPtr& gift) {
        return gift->GetUtfString("facebook_user_id") == friendId &&
               server_.seconds() < gift->GetLong("time") + kDay;
    });
}

// Friends have manners: each sends a gift back.
void Session::sendGift(const SFSObject& params) {
    // Drops the records that hasGiftFromPlayer no longer counts. Both tests must keep the same
    // limit: at exactly one day a gift is expired in both.
    std::erase_if(player_.sentGifts,
                  [&](const ObjectPtr& gift) { return gift->GetLong("time") + kDay <= server_.seconds(); });
    for (const std::string& id : idsIn(params)) {
        const Friend* one = findFriend(id);
        if (!one || hasGiftFromPlayer(id)) continue;
        // Recorded inside the loop, so an id that stands twice in one request is served once.
        player_.sentGifts.push_back(object({{"facebook_user_id", text(id)}, {"time", server_.seconds()}}));
        receiveGift(one->name, portraitOf(*one), kFriendCoins);
    }
    answer("sendGift", object({{"is_add_suc", true}}));
    tellNewsCount();
}

void Session::receiveGift(const std::string& from, const std::string& icon, double coins) {
    // A full inbox drops the gift without a word and uses up no number.
    if (player_.inbox.size() == kLargestInbox) return;
    // The counter rises with every stored gift, so numbers are not used again after a gift is
    // collected. collectGift finds gifts by this number.
    player_.inbox.push_back(object({{"user_infobox_id", int64_t{++player_.receivedGifts}},
                                    {"from_type", int16_t{1}},
                                    {"from_user", text(from)},
                                    {"amount", coins},
                                    {"textcontents", text("%d coins")},
                                    {"gift_type", int16_t{0}},
                                    {"send_time", static_cast<int32_t>(server_.seconds())},
                                    {"icon", text(icon)},
                                    {"guest_icon_id", int16_t{1}}}));
}

void Session::getNewsNum(const SFSObject&) {
    answer("getNewsNum", object({{"newsNum", array(player_.inbox)}}));
}

void Session::collectGift(const SFSObject& params) {
    const auto wanted = params.GetSFSArray("collect_gift_array");
    double coins = 0;
    const size_t before = player_.inbox.size();
    for (size_t i = 0; wanted && i < wanted->Size(); ++i) {
        const auto id = wanted->GetSFSObject(i);
        if (!id) continue;
        // The gift is removed in the same step that adds its coins, so naming it twice pays once.
        // Unknown numbers change nothing.
        std::erase_if(player_.inbox, [&](const ObjectPtr& gift) {
            const bool isWanted = gift->GetLong("user_infobox_id") == id->GetLong("gift_id");
            if (isWanted) coins += gift->GetDouble("amount");
            return isWanted;
        });
    }
    // All gifts of a request are credited as one sum, and nothing is credited when none was found.
    if (coins > 0) credit(Reason::Gift, coins);
    answer("collectGift", object({{"success", player_.inbox.size() < before}, {"totalMoney", coins}}));
}

// Fills the inbox first: the house greets everybody once, friends send something every day.
void Session::tellNewsCount() {
    if (takeGift(kHouseGift, kOnce)) receiveGift("The house", "", kHouseCoins);
    // The daily gift is asked for only once an account is connected.
    if (!player_.socialId.empty() && takeGift(kFriendsGifts, kDay)) {
        // Four friends are above level 20, which makes 8,000 coins a day as long as the inbox has
        // room.
        for (const Friend& one : kFriends)
            if (one.level > 20) receiveGift(one.name, portraitOf(one), kFriendCoins);
    }
    answer("updateNewsNum", object({{"num", static_cast<int64_t>(player_.inbox.size())}}));
}

}  // namespace practice
