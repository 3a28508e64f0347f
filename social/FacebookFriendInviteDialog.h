#pragma once

#include <string>
#include <vector>

#include "common/UIWindow.h"

class UIFriendItem;

// Lists friends, all ticked at first, and invites the ticked ones or sends them gifts, by the window's name.
// A search field narrows the list; who isn't shown isn't ticked.
class FacebookFriendInviteDialog : public Common::UIWindow {
  public:
    static constexpr const char* kInvitations = "FacebookFriendInviteDialog";
    static constexpr const char* kGifts = "FbSendGiftsDialog";

    explicit FacebookFriendInviteDialog(const std::string& name) : UIWindow(name) {}
    bool initUI() override;
    bool initMsg() override;

  private:
    struct Row {
        std::string id;
        std::string name;
        std::string icon;
        bool isShown = true;
        bool isTicked = true;
        UIFriendItem* item = nullptr;
        engine::Button* check = nullptr;
    };
    bool isForGifts() const { return windowName() == kGifts; }
    bool readFriends();
    void addTopBar(engine::ImageView& panel);
    void addActionButton(engine::ImageView& panel);
    void addList(engine::ImageView& panel);
    void fillList();
    void showShownRows();
    void showTicks();  // and whether all are ticked
    void turnSelectAll(bool isOn);
    void tickAll(bool isTicked);
    void searchFriend(const std::string& text);
    std::vector<std::string> tickedIds() const;
    void act();

    std::vector<Row> rows_;
    bool areAllTicked_ = true;
    engine::ScrollView* list_ = nullptr;
    engine::Button* selectAll_ = nullptr;
    engine::Button* action_ = nullptr;
};
