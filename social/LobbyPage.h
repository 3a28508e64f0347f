#pragma once

#include "common/UIWindow.h"

// A window that covers the whole lobby, with a key back to it.
class LobbyPage : public Common::UIWindow {
  public:
    bool initUI() override;
    bool initMsg() override;

  protected:
    explicit LobbyPage(std::string name, const char* closingSound = "sound/button_press_2.mp3")
        : UIWindow(std::move(name)), closingSound_(closingSound) {}

    // The way to the player's friends; as long as he hasn't had the coins for it, it promises them.
    void addConnectButton(engine::Node& parent, engine::Vec2 place);

    static constexpr int kContent = 2;  // the height at which the page's content stands

  private:
    const char* closingSound_;
};
