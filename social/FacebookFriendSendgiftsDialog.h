#pragma once

#include "net/SocialRecords.h"
#include "social/LobbyPage.h"

class UIFriendItem;

// The player's inbox, whose gifts are collected one by one or all at once, and beside it the way to send
// gifts to friends.
class FacebookFriendSendgiftsDialog : public LobbyPage {
  public:
    explicit FacebookFriendSendgiftsDialog(std::string name)
        : LobbyPage(std::move(name), "sound/button_sys.mp3") {}
    bool initUI() override;

  private:
    void updatePageState(size_t page);
    void creatGetGiftsPage();  // anew, from what the server said last
    UIFriendItem* giftRow(const ST_GiftInfo& gift);
    void creatSendGiftsPage();
    void collect(const std::vector<long>& ids, const engine::Node& from, int coins);
    void collected(engine::Vec2 from, int coins, const std::vector<long>& ids);

    engine::Node* pages_[2] = {};
};
