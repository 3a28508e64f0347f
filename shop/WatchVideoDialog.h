#pragma once

#include "common/UIWindow.h"

// Coins for watching an advert. A tap anywhere but on the close button starts it.
class WatchVideoDialog : public Common::UIWindow {
  public:
    explicit WatchVideoDialog(std::string name) : UIWindow(std::move(name)) {}

    bool initUI() override;
    bool initMsg() override;
    bool bindUICallback() override;
};
