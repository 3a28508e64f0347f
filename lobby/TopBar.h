#pragma once

#include "common/UIWindow.h"

class SideBar;
class TopBarLevel;
class TopBarOffers;

// The strip across the top of the lobby and the slot room: the player's coins, counting to each new balance,
// his level, what can be bought, the menu with his settings, and in a room the way back to the lobby.
class TopBar : public Common::UIWindow {
  public:
    enum class Place { Lobby, Room };
    TopBar(std::string name, Place place);

    bool initUI() override;
    bool initMsg() override;
    bool bindUICallback() override;
    void update(float elapsed) override;

  private:
    void hideDetailOnTouch();
    void moneyChanged(const Common::Telegram& telegram);
    void countTo(double money, double seconds);
    void backToLobby();
    void backKey();
    void setActive(bool active);

    Place place_;
    SideBar* sideBar_ = nullptr;
    TopBarLevel* level_ = nullptr;
    TopBarOffers* offers_ = nullptr;
    double from_ = 0, shown_ = 0, to_ = 0;
    double elapsed_ = 0, duration_ = 0;
    bool isActive_ = true;
    bool isNew_ = true;  // it shows what the last scene still owed
};
