/*
 * Shows the player's friends, numbered and with money and level, above two buttons for inviting
 * and for sending gifts; a player who isn't logged in to Facebook gets pictures and a connect
 * button instead. initUI looks for the friends list in the data pool first and gives up without
 * it. addFriends reads the same record without another check, so it has to stay behind that test.
 */
#include "social/FacebookFriendShowDialog.h"

#include "common/CommonHelper.h"
#include "common/DataPool.h"
#include "net/FacebookEventHandler.h"
#include "net/SocialRecords.h"
#include "presentation/LoadingLayer.h"
#include "presentation/Modal.h"
#include "presentation/Pictures.h"
#include "social/FacebookFriendInviteDialog.h"
#include "social/UIFriendItem.h"

using namespace engine;
using namespace Common;

namespace {
constexpr UIFriendItem::Look kRow{"game_friends_board.png", "single/game_invitefriends_board_headframe.png"};
constexpr float kActionsHeight = 174;
constexpr float kDigit = 39;  // the width of one in a friend's number
}  // namespace

bool FacebookFriendShowDialog::initUI() {
    const bool isConnected = sdkbox::PluginFacebook::isLoggedIn();
    if (isConnected && !peek<ST_FriendsInfoList>("FacebookFriendShowDialog::create")) return false;
    LobbyPage::initUI();
    const float middle = size().width / 2;
    ImageView* title = ImageView::create("game_friends_tittle.png", PictureSource::Frame);
    title->setPosition(middle, size().height - 1.5f * title->size().height);
    addChild(title, kContent);
    // The title's middle is 1.5 of its heights below the top, so its lower edge is 2 heights
    // below, and the page takes what remains.
    const Size page{title->size().width, size().height - 2 * title->size().height};
    if (isConnected) {
        addFriends(page);
        addActions(page);
        return true;
    }
    addPicture(*this, "game_friends_playwithfreinds_bg.png", {middle, 573}, {0.5f, 0.5f}, kContent);
    addPicture(*this, "game_menu_facebook.png", {middle, 666}, {0.5f, 0.5f}, kContent);
    addConnectButton(*this, {middle, 228});
    return true;
}

void FacebookFriendShowDialog::addFriends(Size page) {
    auto* list = ScrollView::create();
    list->setSize({page.width, page.height - kActionsHeight});
    list->setBarColor({0, 191, 255, 255});
    // On a page 800 high the list is 626 high around y 487, so it fills 174 to 800 and leaves the
    // foot to the buttons.
    list->setPosition(size().width / 2, (page.height + kActionsHeight) / 2);
    addChild(list, kContent);

    std::vector<UIFriendItem*> rows;
    for (const ST_FriendsInfo& one : peek<ST_FriendsInfoList>("addFriends")->friends) {
        UIFriendItem* row = rows.emplace_back(UIFriendItem::create(kRow));
        // Taken after emplace_back, so the numbers begin at 1. The number's middle moves right by
        // 39 with each digit: 39 for "7", 78 for "12".
        const std::string number = std::to_string(rows.size());
        addWords(*row, number, 70, {kDigit * static_cast<float>(number.size()), row->size().height / 2}, 110,
                 {0.5f, 0.5f});
        row->addPhoto(one.icon, 0.15f * row->size().width, row->size().height * 2 / 3);
        row->addLine(one.name, 50, {0.25f, 0.5f}, 830);
        const float height = row->size().height;
        // Places are shares of the row, so 15 / height lowers the line by 15 whatever the height:
        // at 150 the share is 0.6, which is 90 instead of 105.
        row->addLine(CommonHelper::ClipFloatString(one.money, 0), 35, {0.86f, 0.7f - 15 / height}, 200);
        row->addLine("Level " + one.user_level, 35, {0.86f, 0.3f - 10 / height}, 200);
        list->inner()->addChild(row);
    }
    showInList(*list, rows);
    if (rows.empty())
        addPicture(*list, "game_invitefriends_friendsempty_text.png",
                   {list->size().width / 2, list->size().height / 2});
}

void FacebookFriendShowDialog::addActions(Size page) {
    const auto add = [&](const char* picture, const char* name, float x, std::function<void()> action) {
        Button* button = Button::create(picture, picture, {}, PictureSource::Frame);
        button->setName(name);
        button->setPosition((size().width - page.width) / 2 + x * page.width, kActionsHeight / 2);
        onPressed(*button, std::move(action));
        addChild(button, kContent);
    };
    add("game_friends_invitefriends.png", "FriendsInvite", 0.25f, [this] { invite(); });
    // No wait here, since this page opened with the very list that the gift window reads; invite
    // has to wait for another one first.
    add("game_friends_sentgift.png", "FriendsSendGifts", 0.75f,
        [] { showOverScene(make<FacebookFriendInviteDialog>(FacebookFriendInviteDialog::kGifts)); });
}

void FacebookFriendShowDialog::invite() {
    waitFor(LOCAL_FACEBOOK_INVITE_FRIENDS_GET_SKD_DATA_BEGIN, [] {
        showOverScene(make<FacebookFriendInviteDialog>(FacebookFriendInviteDialog::kInvitations));
    });
}
