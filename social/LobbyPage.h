#pragma once

#include "common/UIWindow.h"

// A window that covers the whole lobby, with a key back to it.
class LobbyPage : public Common::UIWindow {
  public:
    struct Tab {
        const char *name, *on, *off;
    };
    bool initUI() override;
    bool initMsg() override;

  protected:
    explicit LobbyPage(std::string name, const char* closingSound = "sound/button_press_2.mp3")
        : UIWindow(std::move(name)), closingSound_(closingSound) {}

    // The way to the player's friends; as long as he hasn't had the coins for it, it promises them.
    void addConnectButton(engine::Node& parent, engine::Vec2 place);

    // Two tabs above the content, so far in from its sides. A press on the one that isn't lit turns to it.
    void addTabs(const Tab (&tabs)[2], float inset, std::function<void(size_t)> turn);
    void lightTab(size_t page);
    size_t litTab() const { return lit_; }

    static constexpr int kContent = 2;  // the height at which the page's content stands
    static constexpr float kWidth = 1500;

  private:
    const char* closingSound_;
    const Tab* faces_ = nullptr;
    engine::ImageView* tabs_[2] = {};
    size_t lit_ = 0;
};
