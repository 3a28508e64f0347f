#pragma once

#include "common/UIWindow.h"

class SideBar;
class TopBarLevel;
class TopBarOffers;

// The strip across the top of the lobby, the slot rooms and the bonus games: the player's coins, counting to
// each new balance, his level, what can be bought, the menu with his settings, and in a room the way back to
// the lobby.
class TopBar : public Common::UIWindow {
  public:
    enum class Place { Room, Lobby, BonusWheel };  // which is left without asking the server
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
    void switchType(Place place);
    void shade(const Common::Telegram& telegram);
    bool isActive() const { return windows_ == 0; }

    Place place_;
    TopBarLevel* level_ = nullptr;
    TopBarOffers* offers_ = nullptr;
    double from_ = 0, shown_ = 0, to_ = 0;
    double elapsed_ = 0, duration_ = 0;
    int windows_ = 0;    // over it, that have the player's attention
    bool isNew_ = true;  // it shows what the last scene still owed
};
