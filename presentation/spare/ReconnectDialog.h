#pragma once

#include <string>

#include "common/UIWindow.h"

// The older windows for a lost connection and a server error: one panel whose button runs the login again.
class ReconnectDialog : public Common::UIWindow {
  public:
    struct Texts {
        const char* node;  // begins the names of the widgets
        const char* panel;
        const char* callback;
    };
    ReconnectDialog(std::string name, const Texts& texts) : UIWindow(std::move(name)), texts_(texts) {}
    bool initUI() override;
    bool bindUICallback() override;

  private:
    const Texts& texts_;
};
class ConnectLostDialog : public ReconnectDialog {
  public:
    explicit ConnectLostDialog(std::string name);
};
class ServerSideErrorDialog : public ReconnectDialog {
  public:
    explicit ServerSideErrorDialog(std::string name);
};
