/*
 * Lays out the bar from a table of rows, then hands the level and the offers to two child nodes
 * that work on the same widgets by name. Presses and the back key act only while no locking window
 * is counted in windows_, which shade() keeps from the messages of other windows. Money arrives as
 * a message: moneyChanged asks the pool what may be shown, countTo sets that as the goal, and
 * update moves the number there frame by frame.
 */
#include "lobby/TopBar.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "common/CommonHelper.h"
#include "common/DataPool.h"
#include "common/SystemFeature.h"
#include "common/UIManger.h"
#include "engine/Actions.h"
#include "lobby/MoneyInOutBar.h"
#include "lobby/SideBar.h"
#include "lobby/TopBarLevel.h"
#include "lobby/TopBarOffers.h"
#include "net/MoneyPool.h"
#include "net/RoomRecords.h"
#include "presentation/News.h"
#include "presentation/Pictures.h"
#include "presentation/RoomDoor.h"
#include "presentation/SceneTransfer.h"
#include "presentation/Sound.h"
#include "presentation/WindowDirectory.h"

using namespace engine;
using namespace Common;

namespace {

constexpr const char* kFont = "slots_white_black.fnt";
constexpr float kMoneyScale = 0.225f, kMoneyWidth = 334;  // a rich player's number is smaller

// A parent stands above its children here. A position is in the parent's own units, or a share of
// its size with LAYOUT_FRACTION. The names are also used by bindUICallback and TopBarLevel, so a
// renamed row must be renamed there too. The wheel and the money text are no buttons and name
// their callback themselves.
constexpr LayoutRow kRows[] = {
    {.node = "TopBar",
     .type = UI_IMAGE,
     .layout = LAYOUT_FRACTION,
     .pos = {0.5f, 1},
     .anchor = {0.5f, 1},
     .params = {"game_lobby_top_bar_bg.png"},
     .res = RES_FRAME},
    {.node = "TopBarReturnToLobbyButton",
     .parent = "TopBar",
     .type = UI_BUTTON,
     .pos = {90, 58},
     .params = {"game_btn_lobby_up.png", "game_btn_lobby_down.png", "game_btn_lobby_down.png"},
     .res = RES_FRAME},
    {.node = "TopBarLevelBar",
     .parent = "TopBar",
     .type = UI_BUTTON,
     .pos = {400, 58},
     .z = 5,
     .params = {"game_lobby_top_bar_expbg.png"},
     .res = RES_FRAME},
    {.node = "TopBarLevelProcessBar",
     .parent = "TopBarLevelBar",
     .type = UI_LOADING_BAR,
     .pos = {268, 44},
     .z = 2,
     .params = {"single/game_lobby_top_bar_exp.png", "0"}},
    {.node = "TopBarLevelBarWords",
     .parent = "TopBarLevelBar",
     .type = UI_BITMAP_TEXT,
     .pos = {46, 42},
     .scale = 0.4f,
     .z = 7,
     .params = {"", kFont}},
    {.node = "TopBarLevelExpPercentInfo",
     .parent = "TopBarLevelBar",
     .type = UI_BITMAP_TEXT,
     .pos = {268, 44},
     .scale = 1.2f,
     .z = 7,
     .params = {"", "slots_exp.fnt"}},
    {.node = "TopBarLevelBarCoeDouble",
     .parent = "TopBarLevelBar",
     .type = UI_IMAGE,
     .pos = {430, 20},
     .z = 8},
    {.node = "TopBarLevelExpPointBg",
     .parent = "TopBar",
     .type = UI_IMAGE,
     .pos = {400, -60},
     .z = 6,
     .params = {"game_lobby_xppoint_bg.png"},
     .res = RES_FRAME},
    {.node = "TopBarLevelExpPointInfo",
     .parent = "TopBarLevelExpPointBg",
     .type = UI_BITMAP_TEXT,
     .layout = LAYOUT_FRACTION,
     .pos = {0.5f, 0.62f},
     .scale = 0.4f,
     .z = 7,
     .params = {"", kFont}},
    {.node = "TopBarDealButton",
     .parent = "TopBar",
     .type = UI_BUTTON,
     .pos = {890, 58},
     .z = 4,
     .params = {"game_lobby_top_bar_deal.png"},
     .res = RES_FRAME},
    {.node = "TopBarDealTiming",
     .parent = "TopBarDealButton",
     .type = UI_BITMAP_TEXT,
     .layout = LAYOUT_FRACTION,
     .pos = {0.38f, 0.34f},
     .scale = 0.15f,
     .params = {"", "slots_blue.fnt"}},
    {.node = "TopBarBuyCoinButton",
     .parent = "TopBar",
     .type = UI_BUTTON,
     .layout = LAYOUT_FRACTION,
     .pos = {0.5f, 0.52f},
     .z = 5,
     .params = {"game_lobby_top_bar_coins.png"},
     .res = RES_FRAME},
    {.node = "TopBarWheel",
     .parent = "TopBar",
     .type = UI_IMAGE,
     .pos = {1085, 58},
     .scale = 0.4f,
     .z = 4,
     .params = {"game_lobby_coins_round.png"},
     .res = RES_FRAME,
     .callback = "TopBarBuyCoinButton_btn_Event"},  // the wheel is in the shop
    {.node = "TopBarWheelTime",
     .parent = "TopBar",
     .type = UI_IMAGE,
     .layout = LAYOUT_FRACTION,
     .pos = {0.5f, 0.23f},
     .scale = 0.7f,
     .z = 6,
     .params = {"game_lobby_dailybonus_coins_timebg.png"},
     .res = RES_FRAME,
     .visible = false},
    {.node = "TopBarWheelTimeText",
     .parent = "TopBarWheelTime",
     .type = UI_BITMAP_TEXT,
     .layout = LAYOUT_FRACTION,
     .pos = {0.5f, 0.5f},
     .scale = 0.27f,
     .params = {"", "slots_white.fnt"}},
    {.node = "TopBarPigButton",
     .parent = "TopBar",
     .type = UI_BUTTON,
     .pos = {1200, 58},
     .z = 4,
     .params = {"game_lobby_top_bar_pig.png"},
     .res = RES_FRAME},
    {.node = "TopBarPigButtonCoeDouble",
     .parent = "TopBarPigButton",
     .type = UI_IMAGE,
     .pos = {100, 20},
     .z = 21},
    {.node = "TopBarCoinIcon",
     .parent = "TopBar",
     .type = UI_IMAGE,
     .pos = {1370, 62},
     .scale = 0.4f,
     .params = {"coins_animation_1.png"},
     .res = RES_FRAME},
    {.node = "TopBarTradeRecodeBar",
     .parent = "TopBar",
     .type = UI_BITMAP_TEXT,
     .pos = {1590, 62},
     .scale = 2 * kMoneyScale,  // a table counts that of such text double
     .params = {"0", "slots_blue_black.fnt"},
     .callback = "TopBarTradeRecodeBar_btn_Event"},
    {.node = "TopBarSettingBar",
     .parent = "TopBar",
     .type = UI_BUTTON,
     .layout = LAYOUT_FRACTION,
     .pos = {0.95f, 0.6f},
     .z = 5,
     .params = {"game_lobby_top_bar_menu.png"},
     .res = RES_FRAME},
};

// shade() finds its layers again by these names, so the two kinds can lie over the bar at the same
// time without being confused.
constexpr const char* kLock = "Lock";    // the shade of a window that takes every touch
constexpr const char* kShade = "Shade";  // and of one that doesn't
// The locking shade goes in at 100, one below this, so the money history and the side bar stay
// bright above it.
constexpr int kOverShade = 101;

// 1234.5 gets two decimals and 1234 none. From 1e12 on the fraction is dropped, to keep a long
// number short.
int decimals(double money) { return money != std::floor(money) && money < 1e12 ? 2 : 0; }

}  // namespace

TopBar::TopBar(std::string name, Place place) : UIWindow(std::move(name)), place_(place) {}

bool TopBar::initUI() {
    // This comes first, since everything below looks up its widgets by name.
    buildLayout(kRows);
    switchType(place_);
    // The bubble starts unseen but present, which agrees with isDetailShown() until the first
    // toggle fades it in.
    widget("TopBarLevelExpPointBg")->setOpacity(0);
    widget("TopBarWheel")->runAction(act::forever(act::exponentialInOut(act::rotateBy(2, 360))));
    level_ = make<TopBarLevel>();
    addChild(level_);
    offers_ = make<TopBarOffers>();
    addChild(offers_);
    auto* history = make<MoneyInOutBar>("MoneyInOutBar");
    history->setPosition(1590, size().height - 100);
    addChild(history, kOverShade);
    auto* sideBar = make<SideBar>("SideBar");
    sideBar->setPosition(size().width, size().height);
    addChild(sideBar, kOverShade);
    EventDispatcher::instance().addKeyListener(*this, [this](Key) {
        backKey();
        return true;
    });
    hideDetailOnTouch();
    // A duration of 0 puts the balance there at once, so the bar doesn't count up from 0 in each
    // new scene. The message after it has no reason with it and only leads to the first release in
    // moneyChanged.
    countTo(MoneyPool::getInstance().shown(), 0);
    sendMessage(LOCAL_TOPBAR_UPDATE_MONEY);
    scheduleUpdate();
    return true;
}

bool TopBar::initMsg() {
    regMessage(LOCAL_TOPBAR_UPDATE_MONEY, [this](const Telegram& telegram) { moneyChanged(telegram); });
    for (const int message : {LOCAL_UI_ACTIVATE_ON, LOCAL_UI_ACTIVATE_OFF})
        regMessage(message, [this](const Telegram& telegram) { shade(telegram); });
    regMessage(LOCAL_TOPBAR_CHANGE_TYPE_TO_FRIENDS, [this](const Telegram&) { switchType(Place::Room); });
    // The settings button was disabled when it opened the side bar, and this gives it back.
    regMessage(LOCAL_TOPBAR_HIDE_SIDE_BAR,
               [](const Telegram&) { widget("TopBarSettingBar")->setEnabled(true); });
    regMessage(LOCAL_TOPBAR_SYSTEM_BACK, [this](const Telegram&) { backToLobby(); });
    return true;
}

bool TopBar::bindUICallback() {
    // This one is registered without whileActive because backToLobby makes that check itself, as
    // the back key needs it too.
    onReleased("TopBarReturnToLobbyButton_btn_Event", [this] { backToLobby(); });
    const auto whileActive = [this](const char* button, std::function<void()> action) {
        onReleased(std::string(button) + "_btn_Event", [this, action = std::move(action)] {
            // The check is made at the press and not at registration, as windows come and go in
            // between.
            if (isActive()) action();
        });
    };
    // The level button doesn't go through opens: that would close an open bubble first, and the
    // toggle here would then open it again.
    whileActive("TopBarLevelBar", [this] {
        playSound("sound/popup_menue.mp3");
        level_->toggleDetail();
    });
    // The bubble with the experience makes way for whatever opens.
    const auto opens = [this, &whileActive](const char* button, std::function<void()> open) {
        whileActive(button, [this, open = std::move(open)] {
            if (level_->isDetailShown()) level_->toggleDetail();
            open();
        });
    };
    opens("TopBarDealButton", [this] { offers_->openDeal(); });
    // The turning wheel names this same callback in its row, so it opens the shop as well.
    opens("TopBarBuyCoinButton", [this] { offers_->openCoinShop(); });
    opens("TopBarPigButton", [this] { offers_->openPiggyBank(); });
    opens("TopBarTradeRecodeBar", [this] {
        sendMessage(LOCAL_TOPBAR_GET_MONEY_INOUT_INFO_BEGIN);
        sendMessage(LOCAL_TOPBAR_SHOW_MONEY_INOUT_BAR);
    });
    opens("TopBarSettingBar", [this] {
        playSound("sound/button_press_meue.mp3");
        widget("TopBarSettingBar")->setEnabled(false);
        sendMessage(LOCAL_TOPBAR_SHOW_SIDE_BAR);
    });
    return true;
}

// Without the button to the lobby, the level bar and its bubble move left from 400 to 280. Only x
// changes; each keeps its own y.
void TopBar::switchType(Place place) {
    place_ = place;
    const bool hasWayBack = place != Place::Lobby;
    widget("TopBarReturnToLobbyButton")->setVisible(hasWayBack);
    for (const char* part : {"TopBarLevelBar", "TopBarLevelExpPointBg"})
        widget(part)->setPosition(hasWayBack ? 400 : 280, widget(part)->position().y);
}

// While another window has the player's attention, everything below it lies in the shade. Those whose number
// is above 0 also lock the bar, until the last of them has gone.
void TopBar::shade(const Telegram& telegram) {
    constexpr float kSeconds = 0.3f;
    const int* number = telegram->extra.as<int>();
    // A message without a number locks too. A number of 0 or less doesn't lock and is the z order
    // of the shade, so that -1 puts it behind the bar's children at 0.
    const bool locks = !number || *number > 0;
    bool isShaded = telegram->msgId == LOCAL_UI_ACTIVATE_OFF;
    if (locks) {
        // Two locking windows make 2; when one goes, 1 is left and the bar stays locked. An extra
        // LOCAL_UI_ACTIVATE_ON stops at 0, since at -1 isActive() would be false with no window
        // open.
        windows_ = std::max(0, windows_ + (isShaded ? 1 : -1));
        isShaded = !isActive();
    }
    const char* name = locks ? kLock : kShade;
    Node* layer = childByName(name);
    if (!isShaded && layer) {
        // The layer lives on for 0.3 seconds while it fades. Without its name it isn't found by a
        // shade that comes in that time, which then gets a layer of its own.
        layer->setName("");
        layer->runAction(act::sequence({act::fadeOut(kSeconds), act::removeSelf()}));
    }
    // A second window finds the layer already there, and the shade gets no darker.
    if (!isShaded || layer) return;
    layer = ColorLayer::create({0, 0, 0, 0});
    layer->runAction(act::fadeTo(kSeconds, 200));
    addChild(layer, locks ? kOverShade - 1 : *number, name);
}

void TopBar::backToLobby() {
    if (!isActive() || place_ == Place::Lobby) return;
    playSound("sound/bet_click.mp3");
    // A room is left by entering room 0, and the scene changes in the callback. From the bonus
    // wheel nothing is asked, so the current room is set to 0 here before the change.
    if (place_ == Place::Room) return enterRoom(0, [] { changeToLobby(false); });
    store(kCurrentRoom, 0);
    changeToLobby(false);
}

// It closes what is open first.
void TopBar::backKey() {
    // The order matters: a locked bar ignores the key, an open bubble takes it next, and only then
    // does it leave the room or, in the lobby, ask about leaving the game.
    if (!isActive()) return;
    if (level_->isDetailShown()) return level_->toggleDetail();
    place_ == Place::Lobby ? SystemFeature::showExitDialog() : backToLobby();
}

// A touch anywhere closes the bubble with the experience, and does nothing else.
void TopBar::hideDetailOnTouch() {
    TouchListener* listener = TouchListener::create();
    listener->swallow = true;
    listener->began = [this](const Touch&) {
        const bool wasShown = isActive() && level_->isDetailShown();
        if (wasShown) level_->toggleDetail();
        // Only a touch that closed the bubble is claimed and swallowed. Otherwise false lets it
        // through to the buttons below.
        return wasShown;
    };
    EventDispatcher::instance().addTouchListener(*this, listener);
}

// A change with a reason is his from now on. The first message is the bar's own: by then the news of the last
// scene have been heard, and what none of them will tell is simply shown.
void TopBar::moneyChanged(const Telegram& telegram) {
    auto& pool = MoneyPool::getInstance();
    const bool isFirst = std::exchange(isNew_, false);
    // The release has to come before shown() is read below, or the first number would lack those
    // coins.
    if (isFirst) pool.release(News::getInstance().coinsToCome());
    if (const auto* reason = telegram->extra.as<MoenyChangeReasonType>()) pool.popValue(*reason);
    // The first message sets the number at once; later ones count for a second.
    countTo(pool.shown(), isFirst ? 0 : 1);
}

void TopBar::countTo(double money, double seconds) {
    // A repeated message with the same balance would otherwise start the second anew and slow the
    // count down.
    if (money == to_ && elapsed_ < duration_) return;  // it is on its way there
    // The count starts from what is on screen. On the way from 1000 to 2000, a new goal of 5000
    // after 0.4 seconds goes on from 1400, without a jump.
    from_ = shown_;
    to_ = money;
    elapsed_ = 0;
    duration_ = seconds;
    update(0);
}

void TopBar::update(float elapsed) {
    // At rest there is nothing to write. The update(0) from countTo gets past this, so the text is
    // written even when the balance equals the number shown, as with 0 at the start.
    if (shown_ == to_ && elapsed > 0) return;
    elapsed_ += elapsed;
    // With a duration of 0 the first branch is taken, so there is no division by zero. It also
    // ends the count on exactly to_, without rounding.
    shown_ = elapsed_ >= duration_ ? to_ : from_ + (to_ - from_) * elapsed_ / duration_;
    auto* text = widget<BitmapText>("TopBarTradeRecodeBar");
    // The decimals are those of the goal, so a whole balance shows no fractions on the way.
    text->setText(CommonHelper::FormatWithCommas(shown_, decimals(to_)));
    fitWidth(*text, kMoneyScale, kMoneyWidth);
}
