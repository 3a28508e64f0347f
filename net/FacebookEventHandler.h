#pragma once

#include <functional>
#include <string>
#include <vector>

#include "common/MessageCenter.h"
#include "common/Singleton.h"
#include "device/Plugins.h"

// What a player shares with friends.
enum FB_SHARE_TYPE {
    FB_SHARE_NONE = 0,
    FB_SHARE_INVITE = 1,
    FB_SHARE_TOURNAMENTS = 2,  // the same post, from the tournaments dialog
    FB_SHARE_GIFT = 3,
    FB_SHARE_TOURNAMENT_WON = 4,
    FB_SHARE_LEVEL_UP = 5,
    FB_SHARE_BIG_WIN = 6,
    FB_SHARE_MEGA_WIN = 7,
    FB_SHARE_SUPER_WIN = 8,
    FB_SHARE_FIVE_KIND = 9,
    FB_SHARE_BONUS_GAME = 10,
    FB_SHARE_FREE_SPIN = 11,
};

// Stands between the social plug-in and the game: windows ask through it, and what the plug-in reports goes
// to the data pool, to the bus and to the server.
class FacebookEventHandler : public sdkbox::FacebookListener,
                             public Common::MessageClient,
                             public Common::ISingleton<FacebookEventHandler> {
  public:
    void initMsg();

    // Messages 41, 37 and 42 tell the end: connected, the account has another balance, not connected.
    static void login();
    // Logs in first when needed. Messages 412, 413 and 414 tell the end: shared, failed, cancelled.
    static void shareMsg(FB_SHARE_TYPE kind);
    // `invited` runs when the player has sent the invitations.
    static void inviteFriends(const std::vector<std::string>& ids, std::function<void()> invited = {});
    static void sendGift(const std::vector<std::string>& friendIds);
    static void collectGift(const std::vector<long>& giftIds);

    void onLogin(bool isLogin, const std::string& message) override;
    void onSharedSuccess(const std::string&) override { sendMessage(Common::LOCAL_FB_SHARE_SUCCESS); }
    void onSharedFailed(const std::string&) override { sendMessage(Common::LOCAL_FB_SHARE_FAILED); }
    void onSharedCancel() override { sendMessage(Common::LOCAL_FB_SHARE_CANCEL); }
    void onAPI(const std::string& tag, const std::string& json) override;
    void onPermission(bool, const std::string&) override;
    void onFetchFriends(bool, const std::string&) override {}
    void onRequestInvitableFriends(const sdkbox::FBInvitableFriendsInfo& friends) override;
    void onInviteFriendsWithInviteIdsResult(bool isSent, const std::string&) override;
    void onInviteFriendsResult(bool, const std::string&) override {}
    void onGetUserInfo(const sdkbox::FBGraphUser&) override {}

  private:
    FB_SHARE_TYPE pendingShare_ = FB_SHARE_NONE;  // waits for a login
    std::function<void()> invited_;
};
