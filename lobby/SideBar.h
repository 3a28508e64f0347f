#pragma once

#include "common/UIWindow.h"

// The player's settings, on a panel that slides in from the right edge over the top bar. Its position is its
// upper left corner when it is closed. Message 116 opens it; closing greys the top bar no longer and tells it
// (message 117).
class SideBar : public Common::UIWindow {
  public:
    explicit SideBar(std::string name) : UIWindow(std::move(name)) {}

    bool initUI() override;
    bool initMsg() override;
    bool bindUICallback() override;

  private:
    void open();
    void close();
    void slide(float distance, bool appears);
    void showAccount();
    void showConnection();
    engine::Node* lock_ = nullptr;  // of the top bar, while the panel is open
};
