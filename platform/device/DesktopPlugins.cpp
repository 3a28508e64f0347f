/*
 * Plays Facebook and OneSignal inside the process, with invented people in place of an account.
 * Requests are answered from the one DesktopFacebook object as JSON, and whatever needs consent is
 * put to the player through device::ask. Results reach the game through the listeners, either
 * posted to the scheduler or straight from the reply to a question. The login is held in a flag
 * that init() reads from the settings, so init() has to run before a kept login counts.
 */
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <functional>
#include <optional>

#include "device/Plugins.h"
#include "engine/Files.h"
#include "engine/Http.h"
#include "engine/Scheduler.h"

namespace sdkbox {

namespace {

using Writer = rapidjson::Writer<rapidjson::StringBuffer>;

using device::Reply;

constexpr char kLoggedIn[] = "desktop_facebook_login";
constexpr char kApplication[] = "slots";
constexpr char kPortraits[] = "https://friends.desktop/";  // the practice server names them too

// Numbers begin at these; the portraits are "friend_1000.webp" …
constexpr int kFirstPlayer = 1000;
// The players take 1000 to 1007 and the others 2000 to 2009. The ranges must not meet, as the
// number is both the id and the name of the picture.
constexpr int kFirstOther = 2000;
// The first is the account's own user, the rest are friends.
constexpr const char* kPlayers[] = {"Robin Player", "Alex Summers", "김민준",     "Sam Rivers",
                                    "نور حداد",     "Luca Moretti", "Ada Winter", "Tomás Vega"};
constexpr const char* kOthers[] = {
    "Jo Martin",   "Max Berg", "林美玲",   "Oskar Lund",  "Priya Nair",
    "Theo Brandt", "Zoë King", "Ivan Sol", "Grace Okoro", "Bartholomew Featherstone"};

FBGraphUser person(int number, const char* name) {
    const std::string id = std::to_string(number);
    return {id, name, "", kPortraits + id};
}

// The length comes from the array itself, so a name added at the end gets the next number and
// shifts nobody.
template <size_t Count>
std::vector<FBGraphUser> people(int first, const char* const (&names)[Count]) {
    std::vector<FBGraphUser> result;
    for (const char* name : names)
        result.push_back(person(first++, name));
    return result;
}

// The picture of somebody whom the account knows.
std::optional<std::string> portrait(const std::string& address) {
    // Compares whole addresses with those of the user and both lists. The one ending in 1003 reads
    // "friend_1003.webp"; an unknown address gives no value.
    const auto& account = desktopFacebook();
    std::vector<FBGraphUser> known = {account.user};
    for (const auto* list : {&account.playingFriends, &account.otherFriends})
        known.insert(known.end(), list->begin(), list->end());
    for (const FBGraphUser& user : known) {
        if (user.pictureUrl == address)
            return engine::FileUtils::instance().read("friend_" + user.uid + ".webp");
    }
    return std::nullopt;
}

// The listeners aren't owned. They are null until set, so each use checks them first.
FacebookListener* facebook = nullptr;
OneSignalListener* oneSignal = nullptr;
bool loggedIn = false;

// The listener is checked when the task runs, not when it is posted, so one that was removed in
// between isn't called.
void tellFacebook(std::function<void(FacebookListener&)> tell) {
    engine::Scheduler::instance().post([tell = std::move(tell)] {
        if (facebook) tell(*facebook);
    });
}

// Changes the flag and the stored setting together, and flushes so that the next start finds the
// same state.
void remember(bool isLogin) {
    loggedIn = isLogin;
    engine::UserDefaults::instance().setBool(kLoggedIn, isLogin);
    engine::UserDefaults::instance().flush();
}

void write(Writer& json, const char* key, const std::string& text) {
    json.Key(key);
    json.String(text.c_str());
}

void write(Writer& json, const FBGraphUser& user) {
    json.StartObject();
    write(json, "id", user.uid);
    write(json, "name", user.name);
    // Left out when empty, so a reader has to expect users without this key. Only the account's
    // own user is given an address here.
    if (!user.email.empty()) write(json, "email", user.email);
    write(json, "icon", user.pictureUrl);
    // The same address once more, nested as picture.data.url beside the flat "icon".
    json.Key("picture");
    json.StartObject();
    json.Key("data");
    json.StartObject();
    write(json, "url", user.pictureUrl);
    json.EndObject();
    json.EndObject();
    json.EndObject();
}

void write(Writer& json, const DesktopFacebook::Invitation& invitation) {
    json.StartObject();
    write(json, "id", invitation.id);
    write(json, "created_time", invitation.createdTime);
    write(json, "message", invitation.message);
    json.Key("from");
    // The key must be followed by exactly one value, which the overload for a user writes as a
    // whole object.
    write(json, invitation.from);
    json.Key("application");
    json.StartObject();
    write(json, "id", invitation.application);
    json.EndObject();
    json.EndObject();
}

// Wraps a list as {"data":[...]}, and an empty one as {"data":[]}. Each item goes to the overload
// for its type.
template <class Item>
void write(Writer& json, const std::vector<Item>& list) {
    json.StartObject();
    json.Key("data");
    json.StartArray();
    for (const Item& item : list)
        write(json, item);
    json.EndArray();
    json.EndObject();
}

template <class Answer>
std::string text(const Answer& answer) {
    rapidjson::StringBuffer buffer;
    Writer json(buffer);
    write(json, answer);
    return buffer.GetString();
}

std::string answer(const std::string& path, const std::string& method) {
    auto& account = desktopFacebook();
    // For a deletion the path is the invitation's id, such as "request1". An id that matches
    // nothing gets the same answer.
    if (method == "DELETE") {
        std::erase_if(account.invitations, [&](const auto& invitation) { return invitation.id == path; });
        return R"({"success":true})";
    }
    if (path == "me/invitable_friends") return text(account.otherFriends);
    if (path == "me/friends") return text(account.playingFriends);
    if (path == "me/apprequests") return text(account.invitations);
    // Any other path is answered with the account's own profile.
    return text(account.user);
}

}  // namespace

DesktopFacebook::DesktopFacebook()
    : playingFriends(people(kFirstPlayer, kPlayers)), otherFriends(people(kFirstOther, kOthers)) {
    // The order counts. The first player is copied out as the user and then erased, which leaves
    // seven friends, so playingFriends[0] in the invitation below is number 1001 and not the user.
    user = playingFriends.front();
    user.email = "robin@example.org";
    playingFriends.erase(playingFriends.begin());
    invitations = {
        {"request1", "2017-01-01T10:00:00+0000", "Come to play with me!", playingFriends[0], kApplication}};
}

DesktopFacebook& desktopFacebook() {
    static DesktopFacebook settings;
    return settings;
}

void PluginFacebook::setListener(FacebookListener* listener) { facebook = listener; }

void PluginFacebook::init() {
    // Lets the portraits' addresses be answered from local files.
    engine::setHttpStandIn(portrait);
    loggedIn = engine::UserDefaults::instance().getBool(kLoggedIn);
    // Posted, so a listener that is set just after init() can still hear of the kept login.
    if (loggedIn) tellFacebook([](auto& listener) { listener.onLogin(true, "autologin"); });
}

bool PluginFacebook::isLoggedIn() { return loggedIn; }

void PluginFacebook::login(const std::vector<std::string>& permissions) {
    // Noted before the player replies, so it tells what was asked for, not what was granted.
    desktopFacebook().permissions = permissions;
    device::ask({.title = "Connect with your friends",
                 .text = "The game would like to see your name, your e-mail address and your friends.",
                 .accept = "Connect",
                 .replied =
                     [](Reply reply) {
                         const bool succeeds = reply == Reply::Accepts;
                         // Before the listener is told, so that isLoggedIn() and getUserID()
                         // already hold when it asks. Declining and failing both report
                         // "cancelled" and change nothing.
                         if (succeeds) remember(true);
                         if (facebook) facebook->onLogin(succeeds, succeeds ? "login" : "cancelled");
                     },
                 .unasked = desktopFacebook().reply});
}

void PluginFacebook::logout() { remember(false); }

std::string PluginFacebook::getUserID() { return loggedIn ? desktopFacebook().user.uid : ""; }

std::string PluginFacebook::getApplicationID() { return kApplication; }

void PluginFacebook::api(const std::string& path, const std::string& method,
                         const std::map<std::string, std::string>&, const std::string& tag) {
    if (!loggedIn) return;  // a request that fails brings no answer
    // The answer is made now and only delivered later. A deletion therefore takes effect at once,
    // and a list shows the state at the time of the call. The tag goes back unchanged, so the
    // listener can match the answer to its request.
    tellFacebook([tag, json = answer(path, method)](auto& listener) { listener.onAPI(tag, json); });
}

void PluginFacebook::dialog(const FBShareInfo& info) {
    const auto replied = [info](Reply reply) {
        // Recorded before the listener hears of it, and also when there is no listener.
        if (reply == Reply::Accepts) desktopFacebook().posts.push_back(info);
        if (!facebook) return;
        if (reply == Reply::Accepts) facebook->onSharedSuccess("");
        if (reply == Reply::Declines) facebook->onSharedCancel();
        if (reply == Reply::Fails) facebook->onSharedFailed("");
    };
    device::ask({info.title, info.text, "Share", replied, desktopFacebook().reply});
}

void PluginFacebook::inviteFriendsWithInviteIds(const std::vector<std::string>& ids, const std::string& title,
                                                const std::string& text) {
    // Keeps its own copy of the ids until the reply. Accepted ones are added to those invited
    // before, without a check for duplicates; declining and failing both report false.
    const auto replied = [ids](Reply reply) {
        const bool isSent = reply == Reply::Accepts;
        auto& invited = desktopFacebook().invited;
        if (isSent) invited.insert(invited.end(), ids.begin(), ids.end());
        if (facebook) facebook->onInviteFriendsWithInviteIdsResult(isSent, "");
    };
    // One id gives "1 friend"; none or several give the plural, as in "3 friends".
    const std::string friends = std::to_string(ids.size()) + (ids.size() == 1 ? " friend" : " friends");
    device::ask({title, "“" + text + "”\n\nTo " + friends, "Invite", replied, desktopFacebook().reply});
}

DesktopOneSignal& desktopOneSignal() {
    static DesktopOneSignal settings;
    return settings;
}

void PluginOneSignal::setListener(OneSignalListener* listener) { oneSignal = listener; }
void PluginOneSignal::init() {}
void PluginOneSignal::registerForPushNotifications() {}
void PluginOneSignal::setEmail(const std::string& email) { desktopOneSignal().email = email; }

void PluginOneSignal::requestIdsAvailable() {
    // The user id is read when the task runs, so a change to the settings before then still
    // counts.
    engine::Scheduler::instance().post([] {
        if (oneSignal) oneSignal->onIdsAvailable(desktopOneSignal().userId, "");
    });
}

}  // namespace sdkbox
