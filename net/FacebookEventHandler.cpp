/*
 * Connects the Facebook plug-in with the game's data pool and message bus. Requests leave with a
 * tag, and onAPI uses that tag to pick the parser for the answer; the parsers turn JSON into
 * records, store them and then send a message. A share asked for without a login waits in
 * pendingShare_ while login, onLogin and the profile request follow one another, and starts again
 * once the profile is stored. initMsg has to run before bus messages can start requests for
 * friends or invitations.
 */
#include "net/FacebookEventHandler.h"

#include "common/DataPool.h"
#include "engine/Json.h"
#include "net/AccountRecords.h"
#include "net/RequestRecords.h"
#include "net/SlotsNetCenter.h"
#include "net/SocialRecords.h"

using namespace Common;
using sdkbox::PluginFacebook;

namespace {

constexpr const char* kShareLink = "https://slots.example.org/";

// A macro and not a constant, because only literals that stand side by side are joined at compile
// time, as in kInvitation and the posts.
#define GAME "Slots Machine–Quillbark"
constexpr const char* kInvitation = " invites you to play in the " GAME;  // after the player's name

struct Post {
    FB_SHARE_TYPE kind;
    const char* title;
    const char* text;
};
// Each kind has one row at most. FB_SHARE_INVITE and FB_SHARE_TOURNAMENTS have none and so go out
// as the plain invitation.
constexpr Post kPosts[] = {
    {FB_SHARE_GIFT, "Get Gift!", "Free gift for you,enjoy!"},
    {FB_SHARE_TOURNAMENT_WON, "Join  Tournament!",
     "Wow,i just won  coins in Live Rallymora. \nJoin a tournament now!"},
    {FB_SHARE_LEVEL_UP, "Level Up!",
     "Unlock new games & score sweet rewards when you play at " GAME "！\nWhat level are you？"},
    {FB_SHARE_BIG_WIN, "BIG WIN!",
     "Wow,I got a Big Win! " GAME " is home to the best slots & biggest wins.Play now!"},
    {FB_SHARE_MEGA_WIN, "Mega WIN!",
     "Wow,I got a Mega Win! " GAME " is home to the best slots & biggest wins.Play now!"},
    {FB_SHARE_SUPER_WIN, "Super WIN!",
     "Wow,I got a Super Win! " GAME " is home to the best slots & biggest wins.Play now!"},
    {FB_SHARE_FIVE_KIND, "I hit 5-of-a-kind!",
     "The slots are red hot at " GAME "! Play Now！\nSo many ways to win"},
    {FB_SHARE_BONUS_GAME, "Bonus Game!",
     "I just got an awesome win in a Bonus Game and wants you get in on the action!"},
    {FB_SHARE_FREE_SPIN, "Wow!Free Spin! ", "The best free slots game are at " GAME "!\nPlay now!"},
};
#undef GAME

// Fills in the invitation first and lets a matching row replace title and text. With the stored
// name "Ann" the invitation starts "Ann invites you to play in the"; the link is the same for
// every kind.
void openShareDialog(FB_SHARE_TYPE kind) {
    sdkbox::FBShareInfo info;
    info.link = kShareLink;
    info.title = "Let's Play!";
    info.text = kept<ST_FaceBookInfo>().name + kInvitation;
    for (const Post& post : kPosts) {
        if (post.kind != kind) continue;
        info.title = post.title;
        info.text = post.text;
    }
    PluginFacebook::dialog(info);
}

// Stores before it sends, because the message carries only the path: a receiver that reads the
// pool at once must find the new value there.
template <class T>
void report(const char* path, T value, int message) {
    store(path, std::move(value));
    MessageCenter::getInstance().sendMessage(message, 0, path);
}

// --- what is asked of the network, and its answers by their tags

using Json = rapidjson::Value;

// Goes down one key at a time and gives null at the first that is missing, so {"picture", "data",
// "url"} needs no checks in between. The result points into the document and is valid only as long
// as that lives.
const Json* find(const Json& from, std::initializer_list<const char*> path) {
    const Json* value = &from;
    for (const char* key : path) {
        // HasMember may be asked only of an object, so the kind is tested first.
        if (!value->IsObject() || !value->HasMember(key)) return nullptr;
        value = &(*value)[key];
    }
    return value;
}

// Empty when it is missing.
std::string text(const Json& from, std::initializer_list<const char*> path) {
    const Json* value = find(from, path);
    // A value of another kind, a number for instance, counts as missing too.
    return value && value->IsString() ? value->GetString() : "";
}

// The entries of an answer; none when it has no list.
std::vector<const Json*> entries(const Json& answer) {
    // These pointers lead into the answer, which has to outlive them; onAPI keeps its document
    // until the parser has returned.
    std::vector<const Json*> result;
    const Json* data = find(answer, {"data"});
    if (!data || !data->IsArray()) return result;
    for (const Json& entry : data->GetArray())
        result.push_back(&entry);
    return result;
}

// The answer arrives later in onAPI with nothing but its tag to tell where it came from, so the
// tag also carries whether the login was automatic.
void getMyFBInfo(bool automatic) {
    PluginFacebook::api("me", "GET",
                        {{"fields",
                          "id,name,email,picture.type(large),age_range,birthday,education,about,devices,"
                          "currency,gender,hometown,install_type,cover,context"}},
                        automatic ? "info_auto" : "info");
}

void getInviter() {
    PluginFacebook::api("me/apprequests", "GET", {{"fields", "from,id,created_time,message,application"}},
                        "apprequests");
}

// The answer is read as a single page, so the limit caps the list at 1000 friends.
void getInvitableFriendsList() {
    PluginFacebook::api("me/invitable_friends", "GET",
                        {{"fields", "name,picture.type(large)"}, {"limit", "1000"}}, "invitablefriends");
}

void getInGameFriendsList() { PluginFacebook::api("me/friends", "GET", {}, "friends"); }

// The id itself is the path of the request. No branch of onAPI knows the tag "delete", so the
// answer is dropped.
void deleteIDInFB(const std::string& id) { PluginFacebook::api(id, "DELETE", {}, "delete"); }

// Only a login that the player started connects the account.
void parserStorageMyInfo(const Json& answer, const std::string& json, bool automatic) {
    // Starts from a copy of the kept profile, so an icon, name or e-mail that this answer lacks
    // stays as it was known before.
    auto profile = kept<ST_FaceBookInfo>();
    const auto keep = [](std::string& field, const std::string& found) {
        if (!found.empty()) field = found;
    };
    profile.facebook_user_id = text(answer, {"id"});
    keep(profile.icon, text(answer, {"picture", "data", "url"}));
    keep(profile.name, text(answer, {"name"}));
    const std::string email = text(answer, {"email"});
    keep(profile.email, email);
    // Passes on only an address that came with this answer, not one kept from earlier.
    if (!email.empty()) sdkbox::PluginOneSignal::setEmail(email);
    profile.full_json = json;
    store(profile);
    if (!automatic) MessageCenter::getInstance().sendMessage(LOCAL_LOGIN_WITH_FACEBOOK_BEGIN);
}

// An invitation counts once: it is deleted when the server is told of it.
void parserStorageInviter(const Json& answer) {
    ST_InvitorInfoList list;
    for (const Json* entry : entries(answer)) {
        // Requests of other applications are neither listed nor deleted.
        if (text(*entry, {"application", "id"}) != PluginFacebook::getApplicationID()) continue;
        list.invitors.push_back({.invite_time = text(*entry, {"created_time"}),
                                 .invite_message = text(*entry, {"message"}),
                                 .invite_user_id = text(*entry, {"from", "id"})});
        // This is the id of the request; the sender's is the one under "from".
        deleteIDInFB(text(*entry, {"id"}));
    }
    report(ST_InvitorInfoList::kPath, list, LOCAL_FACEBOOK_SUCCESS_INVITE);
}

// Both ways to a list of invitable friends end here: the tagged answer in onAPI and the plug-in's
// own onRequestInvitableFriends.
void storeInvitableFriends(ST_InviteFriendsList list) {
    report(ST_InviteFriendsList::kPath, std::move(list), LOCAL_FACEBOOK_INVITE_FRIENDS_GET_SKD_DATA_SUCCESS);
}

void parserStorageInvitableFriends(const Json& answer) {
    // An answer without "data" leaves the stored list alone, while an empty array replaces it with
    // an empty list and still sends the message.
    if (!find(answer, {"data"})) return;
    ST_InviteFriendsList list;
    for (const Json* entry : entries(answer)) {
        // The last field is the e-mail, which this request doesn't ask for;
        // onRequestInvitableFriends fills it in.
        list.friends.push_back(
            {text(*entry, {"id"}), text(*entry, {"name"}), text(*entry, {"picture", "data", "url"}), ""});
    }
    storeInvitableFriends(std::move(list));
}

// The server adds their levels and coins.
void parserStorageInGameFriends(const Json& answer) {
    ST_FriendsInfoList list;
    for (const Json* entry : entries(answer)) {
        // The next emplace_back may move the elements, so the reference is used only within its
        // own turn.
        ST_FriendsInfo& one = list.friends.emplace_back();
        one.facebook_user_id = text(*entry, {"id"});
        one.name = text(*entry, {"name"});
        one.icon = text(*entry, {"icon"});
    }
    report(ST_FriendsInfoList::kPath, list, LOCAL_GET_FRIENDS_INFO);
}

}  // namespace

void FacebookEventHandler::initMsg() {
    regMessage(LOCAL_FACEBOOK_INVITE_FRIENDS_GET_SKD_DATA_BEGIN,
               [](const Telegram&) { getInvitableFriendsList(); });
    regMessage(LOCAL_UPDATE_FRIENDS_INFO_LIST_GET_SKD_DATA_BEGIN,
               [](const Telegram&) { getInGameFriendsList(); });
    // A login that the plug-in restored is older than the one at the server.
    regMessage(LOCAL_LOGIN_GET_USER_INFO_SUCCESS, [](const Telegram&) { getInviter(); });
}

// Later requests build on these permissions: the friends' list needs user_friends, and the address
// in the profile needs email.
void FacebookEventHandler::login() { PluginFacebook::login({"public_profile", "user_friends", "email"}); }

void FacebookEventHandler::shareMsg(FB_SHARE_TYPE kind) {
    const bool isLoggedIn = PluginFacebook::isLoggedIn();
    // Logged out, FB_SHARE_BIG_WIN is kept here; when the profile arrives, onAPI calls again with
    // it, and this time the field is cleared and the dialog opens. onAPI can pass the field itself
    // because kind is a copy.
    getInstance().pendingShare_ = isLoggedIn ? FB_SHARE_NONE : kind;
    if (isLoggedIn) {
        openShareDialog(kind);
    } else {
        login();
    }
}

void FacebookEventHandler::inviteFriends(const std::vector<std::string>& ids, std::function<void()> invited) {
    // Set before the plug-in is called, so that a result finds it however soon it comes. A second
    // call replaces a callback that still waits.
    getInstance().invited_ = std::move(invited);
    PluginFacebook::inviteFriendsWithInviteIds(ids, "Come to play!", "Come to play with me!");
    report("LocalPool/InviteFriends", ids, LOCAL_FACEBOOK_INVITE_FRIEND);
}

void FacebookEventHandler::onInviteFriendsWithInviteIdsResult(bool isSent, const std::string&) {
    // Takes the callback out before running it: it runs once at most, a failed sending drops it,
    // and it may itself call inviteFriends without its new callback being wiped.
    const auto invited = std::exchange(invited_, {});
    if (isSent && invited) invited();
}

// Gifts don't pass through the plug-in: the ids are put in the pool and a message announces them,
// as in collectGift.
void FacebookEventHandler::sendGift(const std::vector<std::string>& friendIds) {
    report("LocalPool/SendGifts", friendIds, LOCAL_GIFT_SEND);
}

void FacebookEventHandler::collectGift(const std::vector<long>& giftIds) {
    report("LocalPool/CollectGift", giftIds, LOCAL_GIFT_COLLECT);
}

void FacebookEventHandler::onLogin(bool isLogin, const std::string& message) {
    if (!isLogin) return sendMessage(LOCAL_LOGIN_WITH_FACEBOOK_FAILED);
    // Before the server knows the player, it would never hear of the invitations.
    if (!SlotsNetCenter::getInstance().currentZone().empty()) getInviter();
    // "autologin" turns into the tag "info_auto", with which the profile is stored but
    // LOCAL_LOGIN_WITH_FACEBOOK_BEGIN isn't sent.
    getMyFBInfo(message == "autologin");
}

void FacebookEventHandler::onPermission(bool, const std::string&) {
    if (pendingShare_ != FB_SHARE_NONE) openShareDialog(pendingShare_);
}

void FacebookEventHandler::onAPI(const std::string& tag, const std::string& json) {
    const rapidjson::Document answer = engine::parseJson(json);
    if (answer.IsNull()) return;
    if (tag == "friends") parserStorageInGameFriends(answer);
    if (tag == "info" || tag == "info_auto") {
        // Has to come before the waiting share, since openShareDialog takes the name from the
        // pool.
        parserStorageMyInfo(answer, json, tag == "info_auto");
        // The post names the player.
        if (pendingShare_ != FB_SHARE_NONE) shareMsg(pendingShare_);
    }
    if (tag == "apprequests") parserStorageInviter(answer);
    if (tag == "invitablefriends") parserStorageInvitableFriends(answer);
}

void FacebookEventHandler::onRequestInvitableFriends(const sdkbox::FBInvitableFriendsInfo& friends) {
    ST_InviteFriendsList list;
    for (const auto& user : friends.friends)
        list.friends.push_back({user.uid, user.name, user.pictureUrl, user.email});
    storeInvitableFriends(std::move(list));
}
