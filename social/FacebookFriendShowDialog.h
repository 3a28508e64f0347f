#pragma once

#include "social/LobbyPage.h"

// The player's friends who play too, and the ways to invite others and to send gifts. Who isn't connected
// with friends sees how to do it.
class FacebookFriendShowDialog : public LobbyPage {
  public:
    explicit FacebookFriendShowDialog(std::string name) : LobbyPage(std::move(name)) {}
    bool initUI() override;

  private:
    void addFriends(engine::Size page);
    void addActions(engine::Size page);
    void invite();
};
