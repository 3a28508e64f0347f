#pragma once

#include "common/UIWindow.h"

// The title picture alone, for logging in again after a lost connection: it asks for the login and then for
// the version, and leaves what follows to others.
class ReconnectScene : public Common::UIWindow {
  public:
    // An empty scene of that name.
    static engine::Scene* createScene(bool flag);
    explicit ReconnectScene(const std::string& name) : UIWindow(name) {}

    bool initUI() override;
    bool initMsg() override;
};
