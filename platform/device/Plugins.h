#pragma once

#include <map>
#include <string>
#include <vector>

#include "device/DesktopDialog.h"

// The social and push plug-ins as the game uses them, with a stand-in that answers like an account with
// invented friends and asks the player what its owner is asked. Their callbacks come on the engine's thread,
// after the call.
namespace sdkbox {

struct FBGraphUser {
    std::string uid;
    std::string name;
    std::string email;
    std::string pictureUrl;
};

struct FBInvitableFriendsInfo {
    std::vector<FBGraphUser> friends;
};

struct FBShareInfo {
    int type = 1;  // a link
    std::string title;
    std::string text;
    std::string link;
    std::string image;
};

class FacebookListener {
  public:
    virtual ~FacebookListener() = default;
    virtual void onLogin(bool isLogin, const std::string& message) = 0;
    virtual void onSharedSuccess(const std::string& message) = 0;
    virtual void onSharedFailed(const std::string& message) = 0;
    virtual void onSharedCancel() = 0;
    virtual void onAPI(const std::string& tag, const std::string& json) = 0;
    virtual void onPermission(bool isLogin, const std::string& message) = 0;
    virtual void onFetchFriends(bool ok, const std::string& message) = 0;
    virtual void onRequestInvitableFriends(const FBInvitableFriendsInfo& friends) = 0;
    virtual void onInviteFriendsWithInviteIdsResult(bool ok, const std::string& message) = 0;
    virtual void onInviteFriendsResult(bool ok, const std::string& message) = 0;
    virtual void onGetUserInfo(const FBGraphUser& user) = 0;
};

class PluginFacebook {
  public:
    static void setListener(FacebookListener* listener);
    static void init();  // restores an earlier login
    static bool isLoggedIn();
    static void login(const std::vector<std::string>& permissions);
    static void logout();
    static std::string getUserID();         // empty before a login
    static std::string getApplicationID();  // under which the network knows the game
    static void api(const std::string& path, const std::string& method,
                    const std::map<std::string, std::string>& parameters, const std::string& tag);
    static void dialog(const FBShareInfo& info);
    static void inviteFriendsWithInviteIds(const std::vector<std::string>& ids, const std::string& title,
                                           const std::string& text);
};

// The account behind the stand-in.
struct DesktopFacebook {
    struct Invitation {  // to play, received from a friend
        std::string id;
        std::string createdTime;
        std::string message;
        FBGraphUser from;
        std::string application;  // the id of the game it is for
    };
    DesktopFacebook();

    device::Reply reply = device::Reply::Accepts;  // when there is no scene to ask the player on
    FBGraphUser user;
    std::vector<FBGraphUser> playingFriends;
    std::vector<FBGraphUser> otherFriends;
    std::vector<Invitation> invitations;
    // What the game has done with it.
    std::vector<std::string> permissions = {};  // asked for at the last login
    std::vector<FBShareInfo> posts = {};
    std::vector<std::string> invited = {};  // ids, in their order
};
DesktopFacebook& desktopFacebook();

class OneSignalListener {
  public:
    virtual ~OneSignalListener() = default;
    virtual void onSendTag(bool ok, const std::string& key, const std::string& message) = 0;
    virtual void onGetTags(const std::string& json) = 0;
    virtual void onIdsAvailable(const std::string& userId, const std::string& pushToken) = 0;
    virtual void onPostNotification(bool ok, const std::string& message) = 0;
    virtual void onNotification(bool isActive, const std::string& message, const std::string& data) = 0;
};

struct DesktopOneSignal {
    std::string userId = "desktop";
    std::string email = {};  // as the game has set it
};
DesktopOneSignal& desktopOneSignal();

class PluginOneSignal {
  public:
    static void setListener(OneSignalListener* listener);
    static void init();
    static void registerForPushNotifications();
    static void requestIdsAvailable();
    static void setEmail(const std::string& email);
};

}  // namespace sdkbox
