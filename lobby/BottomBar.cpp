/*
 * Draws the lobby's bottom strip: buttons that open windows after a request, and in the middle two
 * timed gifts. gifts_, pages_ and bars_ run parallel to kGifts, so one index names a gift in all
 * of them. Every second showGifts() writes the countdowns; while no gift is ready the two pages
 * take turns, and when one is, the collect page replaces both. A press sets isCollecting_, which
 * freezes the display until the coins land or the attempt ends without them.
 */
#include "lobby/BottomBar.h"

#include <algorithm>
#include <cstdint>

#include "common/DataPool.h"
#include "common/SystemFeature.h"
#include "common/Time.h"
#include "device/Plugins.h"
#include "engine/Actions.h"
#include "engine/LayoutFile.h"
#include "net/MoneyPool.h"
#include "net/Promotions.h"
#include "net/SocialRecords.h"
#include "presentation/Adverts.h"
#include "presentation/DialogManager.h"
#include "presentation/FlyAnimationLayer.h"
#include "presentation/LoadingLayer.h"
#include "presentation/Modal.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"
#include "presentation/WindowDirectory.h"

using namespace engine;
using namespace Common;

namespace {

struct GiftKind {
    int activity;
    int request;
    MoenyChangeReasonType reason;
    const char* page;
    const char* bar;
    int left;  // seconds, and coins: shown until the server names its own
    double coins;
};
// The order matters: collect() takes index 1 for the daily gift, and turnPage() switches between 0
// and 1, so a third row would need changes in both.
constexpr GiftKind kGifts[] = {
    {ACTIVITY_3_HOURS, LOCAL_LOBBY_GET_3_HOURS_GIFT, MONEY_3_HOURS_GIFT, "res/specialbonus/specialbonus1.csb",
     "game_lobby_specialbonus_bar2.png", 15600, 4000},
    {ACTIVITY_24_HOURS, LOCAL_LOBBY_GET_24_HOURS_GIFT, MONEY_24_HOURS_GIFT,
     "res/specialbonus/specialbonus2.csb", "game_lobby_specialbonus_bar3.png", 600, 400},
};

struct WindowButton {
    const char* picture;
    float x;  // a fraction of the strip
    int request;
    const char* window;
    const char* name;
    const char* sound;
};
constexpr const char* kGiftsButton = "game_lobby_bot_bar_gifts.png";
constexpr WindowButton kWindows[] = {
    {"game_lobby_bot_bar_tournaments.png", 0.21f, LOCAL_GET_TOUR_HISTORY, "TournamentsDialog",
     "TournamentsDialog", "sound/button_press_tom.mp3"},
    {kGiftsButton, 0.73f, LOCAL_GET_NEWS_NUM, "FacebookFriendSendgiftsDialog", "BottomBarFbSendGiftsDialog",
     "sound/button_press_gift.mp3"},
    {"game_lobby_bot_bar_friends.png", 0.86f, LOCAL_UPDATE_FRIENDS_INFO_LIST_GET_SKD_DATA_BEGIN,
     "FacebookFriendShowDialog", "FbFriendsDialog", "sound/button_press_gift.mp3"},
};

constexpr float kHiddenBelow = 100;

}  // namespace

bool BottomBar::initUI() {
    strip_ = ImageView::create("game_lobby_bot_bar_bg.png", PictureSource::Frame);
    addChild(strip_);
    addWindowButtons();
    // This order is needed: showGifts() goes through gifts_ and uses the same index in pages_ and
    // bars_.
    addGiftPages();
    readGifts();
    showGifts();
    schedule("second", 1, [this](float) { showGifts(); });
    startPages();
    return true;
}

bool BottomBar::initMsg() {
    regMessage(LOCAL_GIFTS_NUM_UPDATE, [this](const Telegram&) { showNewsCount(); });
    regMessage(LOCAL_LOBBY_GET_USER_ACTIVITY_INFO_SUCCESS, [this](const Telegram&) {
        // During a collection the records stay as they are; collected() reads the new ones itself.
        if (!isCollecting_) readGifts();
    });
    return true;
}

// A button whose window nobody has built would only disappoint.
void BottomBar::addWindowButtons() {
    const Size strip = strip_->size();
    // The handlers below keep a reference to the row, which is a constant and lasts as long as the
    // program.
    for (const WindowButton& row : kWindows) {
        if (!WindowDirectory::getInstance().has(row.window)) continue;
        Button* button = Button::create(row.picture, row.picture, {}, PictureSource::Frame);
        // showNewsCount() finds the gifts button by this name.
        button->setName(row.window);
        button->setPosition(row.x * strip.width, strip.height - 30);
        strip_->addChild(button, 2);
        const auto open = [&row] {
            showOverScene(WindowDirectory::getInstance().make(row.window, row.name));
        };
        // The network names friends only to those who are connected.
        const auto ask = [&row, open] {
            const bool isForFriends = row.request == LOCAL_UPDATE_FRIENDS_INFO_LIST_GET_SKD_DATA_BEGIN;
            if (isForFriends && !sdkbox::PluginFacebook::isLoggedIn()) return open();
            waitFor(row.request, open);
        };
        onPressed(*button, ask, row.sound);
    }
    showNewsCount();
}

void BottomBar::showNewsCount() {
    Node* button = strip_->childByName("FacebookFriendSendgiftsDialog");
    if (!button) return;
    // The old badge goes first, so that a count of 0 leaves none and a new one doesn't lie on top
    // of it.
    button->removeChildByName("NewsCount");
    const int count = kept<ST_GiftNumInfo>().num;
    if (count <= 0) return;
    ImageView* point =
        addView(*button, "game_lobby_redpoint.png", {button->size().width - 10, button->size().height - 15});
    point->setName("NewsCount");
    // 99 shows as 99, and 100 as 100+.
    Text* text = Text::create(std::to_string(count) + (count >= 100 ? "+" : ""), "fonts/arial.ttf", 35);
    text->setPosition(point->size().width / 2 - 3, point->size().height / 2 - 3);
    point->addChild(text);
}

void BottomBar::addGiftPages() {
    giftFrame_ = addView(*strip_, "game_lobby_bot_bar_specialbonus_frame_dark.png",
                         {strip_->size().width / 2, strip_->size().height - 40}, 0);
    ImageView* plate = ImageView::create("game_lobby_bot_bar_specialbonus_time.png", PictureSource::Frame);
    giftFrame_->addChild(plate);
    // collect() in Awards.cpp looks for this name to let its coins start here.
    plate->setName("GiftPlate");
    onPressed(*plate, [this] { sendMessage(LOCAL_TOPBAR_SHOW_COINSSHOP); });
    plate->setNormalizedPosition({0.5f, 0.5f});

    const Vec2 middle{plate->size().width / 2, plate->size().height / 2};
    const auto addPage = [&](const char* file) {
        Node* page = loadLayout(file);
        // An empty node stands in for a layout that didn't load, so pages_ keeps its indices and
        // the calls below don't meet null.
        if (!page) page = Node::create();
        page->setPosition(middle);
        plate->addChild(page, 1);
        return page;
    };
    for (const GiftKind& kind : kGifts) {
        Node* page = addPage(kind.page);
        LoadingBar* bar = LoadingBar::create(kind.bar, PictureSource::Frame);
        if (const Node* track = page->findByName("bar")) bar->setPosition(track->position());
        page->addChild(bar, 5);
        pages_.push_back(page);
        bars_.push_back(bar);
    }

    // Kept out of pages_, so that turning and fading leave it alone.
    collectPage_ = addPage("res/specialbonus/specialbonus3.csb");
    if (auto* button = collectPage_->findByName<Widget>("coins")) {
        button->setName("CollectGift");
        onPressed(*button, [this] { collect(); });
    }

    if (const Season* season = runningSeason())
        addView(*giftFrame_, season->giftBadge,
                {giftFrame_->size().width - 70, giftFrame_->size().height * 2 / 3});
}

void BottomBar::readGifts() {
    gifts_.clear();
    for (const GiftKind& kind : kGifts) {
        Gift gift;
        gift.record = playersOwn(kind.activity);
        // An id of 0 means that there is no record for this gift; the row's own numbers are shown
        // then.
        const bool isKnown = gift.record.activityid != 0;
        if (!isKnown) {
            gift.record.user_get_coins = kind.coins;
            gift.record.left_time = kind.left;
        }
        const long span = long{gift.record.end_time} - gift.record.start_time;
        // The whole length of the countdown: no less than the time left in the record, so that
        // such a wait starts the bar at 0, and at least 1, as showGifts() divides by it.
        gift.period = std::max({span, long{gift.record.left_time}, 1L});
        gifts_.push_back(gift);
    }
}

// The first is in view, the other waits below it.
void BottomBar::startPages() {
    const Size plate = pages_[0]->parent()->size();
    const Vec2 middle{plate.width / 2, plate.height / 2};
    for (Node* page : pages_) {
        const bool isFirst = page == pages_[0];
        // A turn may be half done when a collection restarts the pages; its moves would go on over
        // the new places.
        page->stopAllActions();
        page->setOpacity(isFirst ? 255 : 0);
        page->setPosition(middle - Vec2{0, isFirst ? 0 : kHiddenBelow});
    }
    shownPage_ = 0;
    schedule("page", 7, [this](float) { turnPage(); });
}

void BottomBar::turnPage() {
    if (collectPage_->visible()) return;
    constexpr float kSeconds = 0.5f;
    // The shown page's own position is the target for the other. It is at rest by then, as a turn
    // takes 1 second and comes every 7.
    const Vec2 shown = pages_[shownPage_]->position();
    const Vec2 hidden{shown.x, shown.y - kHiddenBelow};
    pages_[shownPage_]->runAction(act::spawn({act::fadeOut(kSeconds), act::moveTo(kSeconds, hidden)}));
    shownPage_ = 1 - shownPage_;
    // The delay lets the old page go before the new one, hidden 100 below, rises into its place.
    pages_[shownPage_]->runAction(act::sequence(
        {act::delay(kSeconds), act::spawn({act::fadeIn(kSeconds), act::moveTo(kSeconds, shown)})}));
}

void BottomBar::showGifts() {
    if (isCollecting_) return;  // the coins fly from the button that was pressed
    bool isReady = false;
    for (size_t i = 0; i < gifts_.size(); ++i) {
        const Gift& gift = gifts_[i];
        const long left = secondsToGift(gift.record);
        isReady |= left == 0;
        writeText(*pages_[i], "text1", std::to_string(static_cast<int64_t>(gift.record.user_get_coins)));
        writeText(*pages_[i], "text2", "in " + Time::NormalizeTimeString(left));
        // With 2700 of 10800 seconds left the bar stands at 75.
        bars_[i]->setPercent(100 * (1 - static_cast<float>(left) / static_cast<float>(gift.period)));
    }
    collectPage_->setVisible(isReady);
    for (Node* page : pages_)
        page->setVisible(!isReady);
}

// The daily gift goes first when both are ready.
void BottomBar::collect() {
    // A second press before the coins land would ask for a gift twice.
    if (isCollecting_) return;
    // The button shows only when a gift is ready, so if it isn't the daily one it is the other.
    const size_t gift = secondsToGift(gifts_[1].record) == 0 ? 1 : 0;
    isCollecting_ = true;
    // Holds the bar alive until the reply, even if the lobby is left meanwhile.
    const Ptr<BottomBar> self = this;
    // Ends the attempt without coins. The flag is cleared first, because showGifts() does nothing
    // while it is set.
    const auto again = [self] {
        self->isCollecting_ = false;
        self->readGifts();
        self->startPages();
        self->showGifts();
    };
    waitFor(
        kGifts[gift].request, [self, gift] { self->collected(gift); }, again, again);
}

void BottomBar::collected(size_t gift) {
    // The new countdown is read now but stays unseen until the coins have landed, as isCollecting_
    // is still set.
    readGifts();
    const auto landed = [self = Ptr<BottomBar>(this), gift] {
        playSound("sound/coins_run.mp3");
        self->isCollecting_ = false;
        self->startPages();
        self->showGifts();
        postMoney(kGifts[gift].reason);
        if (kGifts[gift].activity == ACTIVITY_24_HOURS)
            waitFor(
                LOCAL_GET_USER_IS_PURCHASED, [] { offerDeal(); }, askForVideo);
    };
    flyCoinsToTopBar(*giftFrame_, 25, 150, landed, {.keepsOrder = false});
}

// After the daily gift a buyer hears of the deal that runs, and who has never bought of a video that pays.
void BottomBar::askForVideo() {
    // Where no video can be shown, the advert isn't even asked for.
    if (!SystemFeature::canShowVideoAD()) return;
    askForAdvert(ADVERT_DAILY_GIFT, [] { ::offerVideo(GROUP_FORCED); }, {});
}
