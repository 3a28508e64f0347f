#pragma once

#include <functional>
#include <string>

#include "common/UIWindow.h"

enum WARNING_DIALOG_TYPE {
    WARNING_SERVER_ERROR = 0,
    WARNING_COINS_SENT = 2,
    WARNING_NO_DATA = 3,
    WARNING_CONNECT_LOST = 4,
    WARNING_CONTINUE_BONUS = 5,
    WARNING_CONNECT_FACEBOOK = 7,
    WARNING_WELCOME = 8,
    WARNING_PURCHASE_SUCCESS = 9,
    WARNING_PURCHASE_FAILED = 10,
    WARNING_FIRST_PURCHASE = 11,
    WARNING_PUSHED_NOTICE = 12,  // title and text from ST_PushAwardData
};

// The game's notice: a panel that carries its message as a picture, and one button.
class WarningDialog : public Common::UIWindow {
  public:
    WarningDialog(std::string name, WARNING_DIALOG_TYPE type, std::function<void()> pressed, bool showClose);
    // Null when the type has no pictures, or a pushed notice no words: a window without a button would lock
    // the game.
    static WarningDialog* create(const std::string& name, WARNING_DIALOG_TYPE type,
                                 std::function<void()> pressed = {}, bool showClose = false);
    bool init() override;

  private:
    bool buildPanel();
    bool buildPushedNotice();
    void close(bool runCallback);
    WARNING_DIALOG_TYPE type_;
    std::function<void()> pressed_;
    bool showClose_;
};

// Says which level opens a room. The top bar is greyed while it stands.
class UnlockRoomWithLVDialog : public Common::UIWindow {
  public:
    UnlockRoomWithLVDialog(std::string name, int level);
    bool initUI() override;
    bool bindUICallback() override;

  private:
    int level_;
};
