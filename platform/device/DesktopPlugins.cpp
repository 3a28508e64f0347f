#include <functional>

#include "device/Plugins.h"
#include "engine/Files.h"
#include "engine/Scheduler.h"

namespace sdkbox {

namespace {

constexpr char kLoggedIn[] = "desktop_facebook_login";

FacebookListener* facebook = nullptr;
OneSignalListener* oneSignal = nullptr;
bool loggedIn = false;

void tellFacebook(std::function<void(FacebookListener&)> tell) {
    engine::Scheduler::instance().post([tell = std::move(tell)] {
        if (facebook) tell(*facebook);
    });
}

std::string userJson(const FBGraphUser& user) {
    return "{\"id\":\"" + user.uid + "\",\"name\":\"" + user.name + "\",\"email\":\"" + user.email +
           "\",\"picture\":{\"data\":{\"url\":\"" + user.pictureUrl + "\"}}}";
}

std::string listJson(const std::vector<FBGraphUser>& users) {
    std::string list;
    for (const auto& user : users)
        list += (list.empty() ? "" : ",") + userJson(user);
    return "{\"data\":[" + list + "]}";
}

void remember(bool isLogin) {
    loggedIn = isLogin;
    engine::UserDefaults::instance().setBool(kLoggedIn, isLogin);
    engine::UserDefaults::instance().flush();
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

void PluginFacebook::login(const std::vector<std::string>&) {
    const bool succeeds = desktopFacebook().loginSucceeds;
    if (succeeds) remember(true);
    tellFacebook(
        [succeeds](auto& listener) { listener.onLogin(succeeds, succeeds ? "login" : "cancelled"); });
}

void PluginFacebook::logout() { remember(false); }

std::string PluginFacebook::getUserID() { return loggedIn ? desktopFacebook().user.uid : ""; }

void PluginFacebook::api(const std::string& path, const std::string&,
                         const std::map<std::string, std::string>&, const std::string& tag) {
    const auto& account = desktopFacebook();
    const auto asks = [&](const char* part) { return path.find(part) != std::string::npos; };
    const std::string answer = asks("invitable_friends") ? listJson(account.otherFriends)
                               : asks("friends")         ? listJson(account.playingFriends)
                               : asks("apprequests")     ? listJson({})
                                                         : userJson(account.user);
    tellFacebook([tag, answer](auto& listener) { listener.onAPI(tag, answer); });
}

void PluginFacebook::dialog(const FBShareInfo&) {
    const bool succeeds = desktopFacebook().shareSucceeds;
    tellFacebook([succeeds](auto& listener) {
        if (succeeds) {
            listener.onSharedSuccess("");
        } else {
            listener.onSharedCancel();
        }
    });
}

void PluginFacebook::inviteFriendsWithInviteIds(const std::vector<std::string>&, const std::string&,
                                                const std::string&) {
    tellFacebook([](auto& listener) { listener.onInviteFriendsWithInviteIdsResult(true, ""); });
}

void PluginOneSignal::setListener(OneSignalListener* listener) { oneSignal = listener; }
void PluginOneSignal::init() {}
void PluginOneSignal::registerForPushNotifications() {}
void PluginOneSignal::setEmail(const std::string&) {}

void PluginOneSignal::requestIdsAvailable() {
    engine::Scheduler::instance().post([] {
        if (oneSignal) oneSignal->onIdsAvailable("desktop", "");
    });
}

}  // namespace sdkbox
