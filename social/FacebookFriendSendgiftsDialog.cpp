/*
 * Shows two pages under two tabs, the received gifts and the way to send some, and has the
 * received ones collected. A collect button runs collect, which asks the server and waits;
 * collected then takes the gifts out of the data pool and lets coins fly, and after they have
 * landed the inbox page is built again. The pool links these steps: the page reads its gifts from
 * there, so they must be removed before it is rebuilt.
 */
#include "social/FacebookFriendSendgiftsDialog.h"

#include <algorithm>
#include <cmath>
#include <regex>

#include "common/CommonHelper.h"
#include "common/DataPool.h"
#include "net/FacebookEventHandler.h"
#include "net/MoneyPool.h"
#include "presentation/FlyAnimationLayer.h"
#include "presentation/LoadingLayer.h"
#include "presentation/Modal.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"
#include "social/FacebookFriendInviteDialog.h"
#include "social/UIFriendItem.h"

using namespace engine;
using namespace Common;

namespace {

constexpr LobbyPage::Tab kTabs[] = {
    {"GiftsReceived", "game_gifts_news_on.png", "game_gifts_news_off.png"},
    {"GiftsToSend", "game_gifts_sendgifts_on.png", "game_gifts_sendgifts_off.png"}};
// These follow the order of kTabs and serve as indexes into pages_ too, so the tabs can't be
// reordered alone.
constexpr size_t kReceived = 0, kToSend = 1;

constexpr UIFriendItem::Look kRow{"game_gifts_board.png", "single/game_gifts_board_headframe.png"};
constexpr UIFriendItem::Look kGuestRow{"game_gifts_board.png"};
constexpr Size kPage{1545, 812};  // below the tabs
constexpr float kPageFoot = 13, kHeader = 130;
// The header's middle, 13 + 812 - 65 = 760. Below the header 682 are left, so the list hangs from
// 695 and is 632 high.
constexpr float kHeaderY = kPageFoot + kPage.height - kHeader / 2;
constexpr float kBelowHeader = kPage.height - kHeader;
constexpr Size kList{kPage.width, kBelowHeader - 50};
constexpr float kListTop = kPageFoot + kBelowHeader;
constexpr float kAmountSize = 60;
constexpr Color3 kAmountColor{255, 215, 80};
// How many coins fly, whatever the gifts are worth.
constexpr int kCoinsOfOne = 5, kCoinsOfAll = 10;

// The server's text may have a place for the amount, "%d"; any other sign in it is shown as it stands.
std::string amountText(const ST_GiftInfo& gift) {
    static const std::regex place("%l*[diu]");
    // With no sign or several, the text is returned whole. A single sign is replaced if it begins
    // a place: "%d coins" gets its number, while "50% more" has no d, i or u after the sign and
    // stays unchanged.
    if (std::count(gift.textcontents.begin(), gift.textcontents.end(), '%') != 1) return gift.textcontents;
    return std::regex_replace(gift.textcontents, place,
                              CommonHelper::ClipFloatString(std::to_string(std::trunc(gift.amount)), 0));
}

}  // namespace

bool FacebookFriendSendgiftsDialog::initUI() {
    LobbyPage::initUI();
    setName(windowName());
    addTabs(kTabs, 0, [this](size_t page) { updatePageState(page); });
    creatGetGiftsPage();
    creatSendGiftsPage();
    // Comes last, because it lights a tab and goes through both pages, which have to exist by
    // then.
    updatePageState(kReceived);
    return true;
}

void FacebookFriendSendgiftsDialog::updatePageState(size_t page) {
    playSound("sound/gift_change.mp3");
    lightTab(page);
    for (size_t i = 0; i < std::size(pages_); ++i)
        pages_[i]->setVisible(i == page);
}

void FacebookFriendSendgiftsDialog::creatGetGiftsPage() {
    if (pages_[kReceived]) pages_[kReceived]->removeFromParent();
    Node* page = pages_[kReceived] = Node::create();
    // The page is also rebuilt after a collection, when the other tab may be lit, so it mustn't
    // simply show itself.
    page->setVisible(litTab() == kReceived);
    addChild(page, kContent);
    addPicture(*page, "game_gifts_news_bg.png", {size().width / 2, kHeaderY});

    const auto gifts = kept<ST_GiftInfoList>().gifts;
    auto* list = ScrollView::create();
    list->setSize(kList);
    list->setBarColor({138, 43, 226, 255});
    list->setAnchor({0.5f, 1});
    list->setPosition(size().width / 2, kListTop);
    page->addChild(list);
    std::vector<UIFriendItem*> rows;
    std::vector<long> ids;
    for (const ST_GiftInfo& gift : gifts) {
        rows.push_back(giftRow(gift));
        list->inner()->addChild(rows.back());
        ids.push_back(gift.user_infobox_id);
    }
    showInList(*list, rows);
    if (rows.empty())
        addText(*page, "Gifts from your friends wait here", "slots_white_black.fnt",
                {size().width / 2, kListTop - kList.height / 2}, 0.35f);

    Button* all =
        Button::create("game_gifts_collect_all.png", "game_gifts_collect_all.png", {}, PictureSource::Frame);
    all->setName("GiftsCollectAll");
    all->setAnchor({1, 0.5f});
    all->setPosition((size().width + kWidth) / 2, kHeaderY - 20);
    all->setEnabled(!ids.empty());
    // The ids are captured by value, so the button collects the gifts listed here and not one that
    // reaches the pool later.
    onPressed(*all, [this, ids, all] { collect(ids, *all, kCoinsOfAll); });
    page->addChild(all, 1);
}

UIFriendItem* FacebookFriendSendgiftsDialog::giftRow(const ST_GiftInfo& gift) {
    // The word "null" counts as no photo, just as an empty text does; such a row has no head
    // frame.
    const bool hasPhoto = !gift.icon.empty() && gift.icon != "null";
    UIFriendItem* row = UIFriendItem::create(hasPhoto ? kRow : kGuestRow);
    const Size board = row->size();
    row->addPhoto(gift.icon, 60, 0.75f * board.height, gift.guest_icon_id);
    const float end = row->addLine(gift.from_user, 60, {117 / board.width, 0.5f}, 520);
    Button* button =
        Button::create("game_gifts_collect.png", "game_gifts_collect.png", {}, PictureSource::Frame);
    // What is left between the name and the button, less 20 on either side: on a board 1500 wide,
    // with a button of 300 and a name ending at 600, the amount has 560, from 620 to 1180.
    const float room = board.width - button->size().width - end - 40;
    addWords(*row, amountText(gift), kAmountSize, {end + 20, board.height / 2}, room)->setColor(kAmountColor);
    button->setName("GiftCollect" + std::to_string(gift.user_infobox_id));
    button->setAnchor({1, 0.5f});
    button->setPosition(board.width, board.height / 2);
    onPressed(*button, [this, button, id = gift.user_infobox_id] { collect({id}, *button, kCoinsOfOne); });
    row->addChild(button, 1);
    return row;
}

void FacebookFriendSendgiftsDialog::creatSendGiftsPage() {
    Node* page = pages_[kToSend] = Node::create();
    addChild(page, kContent);
    const float middle = size().width / 2;
    addPicture(*page, "game_gifts_sendgifts_bg.png", {middle, kHeaderY});
    if (!sdkbox::PluginFacebook::isLoggedIn()) {
        const float y = kPageFoot + kBelowHeader * 2 / 3;
        // Without the picture, its height counts as 0 and the button takes its place.
        const Sprite* text = addPicture(*page, "game_invitefriends_friendsempty_text.png", {middle, y});
        return addConnectButton(*page, {middle, y - (text ? text->size().height : 0)});
    }
    Button* button =
        Button::create("game_gifts_freecoins.png", "game_gifts_freecoins.png", {}, PictureSource::Frame);
    button->setName("GiftsFreeCoins");
    button->setPosition(middle, kPageFoot + kBelowHeader / 2);
    onPressed(*button, [] {
        // The gift window reads the friends list as it opens and fails without one, so the list is
        // fetched first.
        waitFor(LOCAL_UPDATE_FRIENDS_INFO_LIST_GET_SKD_DATA_BEGIN,
                [] { showOverScene(make<FacebookFriendInviteDialog>(FacebookFriendInviteDialog::kGifts)); });
    });
    page->addChild(button);
}

void FacebookFriendSendgiftsDialog::collect(const std::vector<long>& ids, const Node& from, int coins) {
    // Worked out now, because the button may be gone with its page when the answer comes. The
    // callback copies ids for a like reason: a row's button passes a temporary list.
    const Vec2 place = from.nodeToWorld({from.size().width / 2, from.size().height / 2});
    FacebookEventHandler::collectGift(ids);
    waitFor(LOCAL_GIFT_COLLECT, [this, place, coins, ids] { collected(place, coins, ids); }, {}, {},
            {.send = false});
}

// The server has the coins already; the player sees them fly, then the inbox without the gifts.
void FacebookFriendSendgiftsDialog::collected(Vec2 from, int coins, const std::vector<long>& ids) {
    const int unread = kept<ST_GiftNumInfo>().num;
    // The count stops at 0 if the numbers disagree: 3 unread less 5 collected gives 0. The cast
    // keeps the subtraction signed; in size_t it would wrap round. The message follows the store,
    // so that listeners can read the new number.
    store(ST_GiftNumInfo{std::max(0, unread - static_cast<int>(ids.size()))});
    sendMessage(LOCAL_GIFTS_NUM_UPDATE);
    if (auto* inbox = edit<ST_GiftInfoList>("FacebookFriendSendgiftsDialog::collected"))
        std::erase_if(inbox->gifts, [&](const ST_GiftInfo& gift) {
            return std::find(ids.begin(), ids.end(), gift.user_infobox_id) != ids.end();
        });
    // The flight and the wait after it take time, so the window is held by a Ptr. show is passed
    // for all three callbacks, and the page is rebuilt whichever of them runs.
    const auto landed = [self = Ptr<FacebookFriendSendgiftsDialog>(this)] {
        const auto show = [self] {
            self->creatGetGiftsPage();
            postMoney(MONEY_FRIENDS_GIFT);
        };
        waitFor(LOCAL_GET_NEWS_NUM, show, show, show);
    };
    auto* flight = FlyAnimationLayer::createWithCC("FlyAnimationLayer", from, {0, size().height}, landed);
    flight->setTargetNum(coins);
    flight->setBomMoveSpeed(50);
    showOverScene(flight);
    flight->runAnimation();
}
