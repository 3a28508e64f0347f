#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <algorithm>
#include <functional>

#include "device/Plugins.h"
#include "engine/Files.h"
#include "engine/Scheduler.h"

namespace sdkbox {

namespace {

using Writer = rapidjson::Writer<rapidjson::StringBuffer>;

constexpr char kLoggedIn[] = "desktop_facebook_login";

FacebookListener* facebook = nullptr;
OneSignalListener* oneSignal = nullptr;
bool loggedIn = false;

void tellFacebook(std::function<void(FacebookListener&)> tell) {
    engine::Scheduler::instance().post([tell = std::move(tell)] {
        if (facebook) tell(*facebook);
    });
}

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
    if (!user.email.empty()) write(json, "email", user.email);
    write(json, "icon", user.pictureUrl);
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
    write(json, invitation.from);
    json.Key("application");
    json.StartObject();
    write(json, "id", invitation.application);
    json.EndObject();
    json.EndObject();
}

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
    if (method == "DELETE") {
        std::erase_if(account.invitations, [&](const auto& invitation) { return invitation.id == path; });
        return R"({"success":true})";
    }
    if (path == "me/invitable_friends") return text(account.otherFriends);
    if (path == "me/friends") return text(account.playingFriends);
    if (path == "me/apprequests") return text(account.invitations);
    return text(account.user);
}

}  // namespace

DesktopFacebook& desktopFacebook() {
    static DesktopFacebook settings;
    return settings;
}

void PluginFacebook::setListener(FacebookListener* listener) { facebook = listener; }

void PluginFacebook::init() {
    loggedIn = engine::UserDefaults::instance().getBool(kLoggedIn);
    if (loggedIn) tellFacebook([](auto& listener) { listener.onLogin(true, "autologin"); });
}

bool PluginFacebook::isLoggedIn() { return loggedIn; }

void PluginFacebook::login(const std::vector<std::string>& permissions) {
    desktopFacebook().permissions = permissions;
    engine::Scheduler::instance().post([] {
        const bool succeeds = desktopFacebook().loginSucceeds;
        if (succeeds) remember(true);
        if (facebook) facebook->onLogin(succeeds, succeeds ? "login" : "cancelled");
    });
}

void PluginFacebook::logout() { remember(false); }

std::string PluginFacebook::getUserID() { return loggedIn ? desktopFacebook().user.uid : ""; }

void PluginFacebook::api(const std::string& path, const std::string& method,
                         const std::map<std::string, std::string>&, const std::string& tag) {
    if (!loggedIn) return;  // a request that fails brings no answer
    tellFacebook([tag, json = answer(path, method)](auto& listener) { listener.onAPI(tag, json); });
}

void PluginFacebook::dialog(const FBShareInfo& info) {
    auto& account = desktopFacebook();
    if (account.share == DesktopFacebook::Share::Succeeds) account.posts.push_back(info);
    tellFacebook([share = account.share](auto& listener) {
        switch (share) {
            case DesktopFacebook::Share::Succeeds:
                return listener.onSharedSuccess("");
            case DesktopFacebook::Share::Fails:
                return listener.onSharedFailed("");
            case DesktopFacebook::Share::Cancelled:
                return listener.onSharedCancel();
        }
    });
}

void PluginFacebook::inviteFriendsWithInviteIds(const std::vector<std::string>& ids, const std::string&,
                                                const std::string&) {
    auto& invited = desktopFacebook().invited;
    invited.insert(invited.end(), ids.begin(), ids.end());
    tellFacebook([](auto& listener) { listener.onInviteFriendsWithInviteIdsResult(true, ""); });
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
    engine::Scheduler::instance().post([] {
        if (oneSignal) oneSignal->onIdsAvailable(desktopOneSignal().userId, "");
    });
}

}  // namespace sdkbox
