#include "lobby/TopBar.h"

#include <algorithm>
#include <cmath>

#include "common/CommonHelper.h"
#include "common/DataPool.h"
#include "common/SystemFeature.h"
#include "common/UIManger.h"
#include "engine/Actions.h"
#include "lobby/SideBar.h"
#include "lobby/SlidingNofityBar.h"
#include "net/AccountRecords.h"
#include "net/MoneyPool.h"
#include "presentation/DialogManager.h"
#include "presentation/LoadingLayer.h"
#include "presentation/RoomDoor.h"
#include "presentation/SceneTransfer.h"
#include "presentation/Sound.h"
#include "presentation/WindowDirectory.h"

using namespace engine;
using namespace Common;

namespace {

constexpr const char* kFont = "slots_white_black.fnt";

constexpr LayoutRow kRows[] = {
    {.node = "TopBar",
     .type = UI_IMAGE,
     .layout = LAYOUT_FRACTION,
     .pos = {0.5f, 1},
     .anchor = {0.5f, 1},
     .params = {"game_lobby_top_bar_bg.png"},
     .res = RES_FRAME},
    {.node = "TopBarReturnButton",
     .parent = "TopBar",
     .type = UI_BUTTON,
     .pos = {90, 58},
     .params = {"game_btn_lobby_up.png", "game_btn_lobby_down.png", "game_btn_lobby_down.png"},
     .res = RES_FRAME,
     .callback = "TopBarReturnButton_btn_Event"},
    {.node = "TopBarLevelBg",
     .parent = "TopBar",
     .type = UI_IMAGE,
     .pos = {380, 60},
     .params = {"game_lobby_top_bar_expbg.png"},
     .res = RES_FRAME},
    {.node = "TopBarLevelBar",
     .parent = "TopBarLevelBg",
     .type = UI_LOADING_BAR,
     .layout = LAYOUT_CENTER,
     .params = {"single/game_lobby_top_bar_exp.png", "0"}},
    {.node = "TopBarLevelText",
     .parent = "TopBarLevelBg",
     .type = UI_BITMAP_TEXT,
     .layout = LAYOUT_CENTER,
     .scale = 0.5f,
     .z = 1,
     .params = {"", kFont}},
    {.node = "TopBarBuyCoinButton",
     .parent = "TopBar",
     .type = UI_BUTTON,
     .layout = LAYOUT_FRACTION,
     .pos = {0.5f, 0.52f},
     .z = 5,
     .params = {"game_lobby_top_bar_coins.png"},
     .res = RES_FRAME,
     .callback = "TopBarBuyCoinButton_btn_Event"},
    {.node = "TopBarCoinIcon",
     .parent = "TopBar",
     .type = UI_IMAGE,
     .pos = {1370, 62},
     .scale = 0.5f,
     .params = {"coins_animation_1.png"},
     .res = RES_FRAME},
    {.node = "TopBarCoinText",
     .parent = "TopBar",
     .type = UI_BITMAP_TEXT,
     .pos = {1590, 62},
     .scale = 0.7f,
     .params = {"0", kFont}},
    {.node = "TopBarSettingBar",
     .parent = "TopBar",
     .type = UI_BUTTON,
     .layout = LAYOUT_FRACTION,
     .pos = {0.95f, 0.6f},
     .z = 5,
     .params = {"game_lobby_top_bar_menu.png"},
     .res = RES_FRAME,
     .callback = "TopBarSettingBar_btn_Event"},
};

constexpr const char* kShade = "Shade";
constexpr int kOverShade = 101;

void openCoinShop() {
    waitFor(LOCAL_TOPBAR_GET_STORE_INFO_BEGIN, [] {
        SoundMgr::getInstance().playEffect("sound/buy_coins.mp3");
        DialogManager::getInstance().push_Back(
            WindowDirectory::getInstance().make("CoinsShopDialog", "CoinsShop"), GROUP_SHOP, 2);
    });
}

double balance() { return readOr<ST_UserInfo>("NetPool/UserInfo", {}).money; }

}  // namespace

TopBar::TopBar(std::string name, Place place) : UIWindow(std::move(name)), place_(place) {}

bool TopBar::initUI() {
    buildLayout(kRows);
    if (place_ == Place::Lobby) widget("TopBarReturnButton")->setVisible(false);
    sideBar_ = make<SideBar>("SideBar");
    sideBar_->setPosition(size().width, size().height);
    addChild(sideBar_, kOverShade);
    EventDispatcher::instance().addKeyListener(*this, [this](Key) {
        backKey();
        return true;
    });
    countTo(balance(), 0);
    showLevel();
    scheduleUpdate();
    return true;
}

bool TopBar::initMsg() {
    regMessage(LOCAL_SLIDING_NOTIFY, [](const Telegram&) {
        auto* notice = make<SlidingNofityBar>(readOr<ST_SlidignNotify>("NetPool/NotifyInfo", {}));
        if (notice) DialogManager::getInstance().push_Back(notice, GROUP_NOTICE);
    });
    regMessage(LOCAL_TOPBAR_UPDATE_MONEY, [this](const Telegram& telegram) { moneyChanged(telegram); });
    for (const int level : {LOCAL_TOPBAR_GET_LEVEL_INFO_SUCCESS, LOCAL_TOPBAR_LOCAL_UPDATE_LEVELINFO})
        regMessage(level, [this](const Telegram&) { showLevel(); });
    regMessage(LOCAL_UI_ACTIVATE_ON, [this](const Telegram&) { setActive(true); });
    regMessage(LOCAL_UI_ACTIVATE_OFF, [this](const Telegram&) { setActive(false); });
    regMessage(LOCAL_TOPBAR_HIDE_SIDE_BAR,
               [](const Telegram&) { widget("TopBarSettingBar")->setEnabled(true); });
    regMessage(LOCAL_TOPBAR_SHOW_COINSSHOP, [](const Telegram&) { openCoinShop(); });
    for (const int spin : {LOCAL_GAME_SPIN_BEGIN, LOCAL_GAME_SPIN_ANIM_FINISHED}) {
        regMessage(spin, [spin](const Telegram&) {
            widget("TopBarBuyCoinButton")->setEnabled(spin == LOCAL_GAME_SPIN_ANIM_FINISHED);
        });
    }
    regMessage(LOCAL_TOPBAR_SYSTEM_BACK, [this](const Telegram&) { backToLobby(); });
    return true;
}

bool TopBar::bindUICallback() {
    onReleased("TopBarReturnButton_btn_Event", [this] {
        SoundMgr::getInstance().playEffect("sound/button_press_2.mp3");
        backToLobby();
    });
    onReleased("TopBarBuyCoinButton_btn_Event", [this] {
        if (isActive_) openCoinShop();
    });
    onReleased("TopBarSettingBar_btn_Event", [this] {
        if (!isActive_) return;
        SoundMgr::getInstance().playEffect("sound/button_press_meue.mp3");
        widget("TopBarSettingBar")->setEnabled(false);
        setActive(false);
        sideBar_->open();
    });
    return true;
}

// While another window has the player's attention, everything below it lies in the shade.
void TopBar::setActive(bool active) {
    constexpr float kSeconds = 0.3f;
    isActive_ = active;
    Node* shade = childByName(kShade);
    if (active && shade) {
        shade->setName("");
        shade->runAction(act::sequence({act::fadeOut(kSeconds), act::removeSelf()}));
    }
    if (active || shade) return;
    shade = ColorLayer::create({0, 0, 0, 0});
    shade->runAction(act::fadeTo(kSeconds, 200));
    addChild(shade, kOverShade - 1, kShade);
}

void TopBar::backToLobby() {
    if (!isActive_ || place_ != Place::Room) return;
    enterRoom(0, [] { changeToLobby(false); });
}

void TopBar::backKey() {
    if (place_ == Place::Room) return backToLobby();
    if (isActive_) SystemFeature::showExitDialog();
}

void TopBar::showLevel() {
    const auto level = readOr<ST_LevelInfo>("NetPool/LevelInfo", {});
    widget<BitmapText>("TopBarLevelText")->setText("LEVEL " + std::to_string(level.user_level));
    const auto whole = static_cast<double>(std::max<int64_t>(1, level.totalexp - level.last_level_totalexp));
    const auto earned = static_cast<double>(level.cur_exp - level.last_level_totalexp);
    widget<LoadingBar>("TopBarLevelBar")->setPercent(static_cast<float>(100 * earned / whole));
}

// A change with a reason counts up; without one the balance is simply shown.
void TopBar::moneyChanged(const Telegram& telegram) {
    const auto reason = std::static_pointer_cast<MoenyChangeReasonType>(telegram->extra);
    if (!reason) return countTo(balance(), 0);
    const auto change = MoneyPool::getInstance().popValue(*reason);
    if (change.reason == MONEY_UNKNOWN) return;
    if (auto* user = edit<ST_UserInfo>("NetPool/UserInfo", "TopBar::moneyChanged"))
        user->money = change.current;
    countTo(change.current, 2);
}

void TopBar::countTo(double money, double seconds) {
    if (money == to_ && elapsed_ < duration_) return;  // it is on its way there
    from_ = shown_;
    to_ = money;
    elapsed_ = 0;
    duration_ = seconds;
    update(0);
}

void TopBar::update(float elapsed) {
    if (shown_ == to_ && elapsed > 0) return;
    elapsed_ += elapsed;
    shown_ = elapsed_ >= duration_ ? to_ : std::floor(from_ + (to_ - from_) * elapsed_ / duration_);
    widget<BitmapText>("TopBarCoinText")->setText(CommonHelper::FormatWithCommas(shown_, 0));
}
