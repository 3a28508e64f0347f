/*
 * Runs the menu that slides in from the side, with its account part, four switches and a
 * connection sign. It is built once, transparent, and stays in place while closed; open() and
 * close() move it by its width and fade it. lock_ holds the top bar's lock and is also the sign
 * that the menu is open, which the touch and key handlers go by. The account part is redrawn after
 * a login or logout, the connection sign by a timer.
 */
#include "lobby/SideBar.h"

#include <algorithm>

#include "common/DataPool.h"
#include "common/ResourceCache.h"
#include "common/SystemFeature.h"
#include "common/UIManger.h"
#include "engine/Actions.h"
#include "engine/Files.h"
#include "lobby/SlotSwitchBar.h"
#include "net/AccountRecords.h"
#include "net/FacebookEventHandler.h"
#include "net/SlotsNetCenter.h"
#include "presentation/DialogManager.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Modal.h"
#include "presentation/Pictures.h"
#include "presentation/SceneTransfer.h"
#include "presentation/ShareButton.h"
#include "presentation/Sound.h"

using namespace engine;
using namespace Common;

namespace {

// The distance the menu slides, and the width that the switches' places are fractions of.
constexpr float kWidth = 520;
constexpr float kPhotoRadius = 104;
constexpr const char* kShare = "game_menu_share.png";

// The first row is the panel that the others hang on. Some places are used twice: the photo lies
// where the Facebook picture is, and the name where the connect button is. showAccount() shows
// only one of each pair.
constexpr LayoutRow kRows[] = {
    {.node = "SideBar", .type = UI_IMAGE, .anchor = {0, 1}, .params = {"game_menu_bg.png"}, .res = RES_FRAME},
    {.node = "PhotoNull",
     .parent = "SideBar",
     .type = UI_IMAGE,
     .layout = LAYOUT_FRACTION,
     .pos = {0.575f, 0.845f},
     .z = 1,
     .params = {"game_menu_facebook.png"},
     .res = RES_FRAME},
    {.node = "SideBar_Photo",
     .parent = "SideBar",
     .layout = LAYOUT_FRACTION,
     .pos = {0.575f, 0.845f},
     .z = 1},
    {.node = "SideBar_Name",
     .parent = "SideBar",
     .type = UI_TEXT,
     .layout = LAYOUT_FRACTION,
     .pos = {0.575f, 0.7f},
     .z = 1,
     .params = {"", "fonts/arial.ttf", "40"},
     .size = {350, 50}},
    {.node = "ConnectWithFaceBookBar",
     .parent = "SideBar",
     .type = UI_BUTTON,
     .layout = LAYOUT_FRACTION,
     .pos = {0.575f, 0.7f},
     .z = 1,
     .params = {"game_menu_facebook_btn.png"},
     .res = RES_FRAME,
     .callback = "Connect_With_Facebook_Btn_Event"},
    {.node = "Share_Btn",
     .parent = "SideBar",
     .type = UI_BUTTON,
     .layout = LAYOUT_FRACTION,
     .pos = {0.575f, 0.6f},
     .z = 1,
     .params = {kShare},
     .res = RES_FRAME,
     .callback = "Share_Btn_Event"},
    {.node = "Rate_Us_Btn",
     .parent = "SideBar",
     .type = UI_BUTTON,
     .layout = LAYOUT_FRACTION,
     .pos = {0.575f, 0.5f},
     .z = 1,
     .params = {"game_menu_rateus.png"},
     .res = RES_FRAME,
     .callback = "Rate_Us_Btn_Event"},
    {.node = "LogOut",
     .parent = "SideBar",
     .type = UI_BUTTON,
     .layout = LAYOUT_FRACTION,
     .pos = {0.575f, 0.1f},
     .scale = 0.55f,
     .z = 1,
     .params = {"game_btn_purplenormal_up.png", "game_btn_purplenormal_down.png",
                "game_btn_purplenormal_down.png"},
     .res = RES_FRAME,
     .callback = "LogOut_Btn_Event"},
    {.node = "LogOutText",
     .parent = "LogOut",
     .type = UI_IMAGE,
     .layout = LAYOUT_CENTER,
     .params = {"game_btn_logout_text.png"},
     .res = RES_FRAME},
    {.node = "ConnectState",
     .parent = "SideBar",
     .type = UI_IMAGE,
     .layout = LAYOUT_FRACTION,
     .pos = {0.575f, 0.055f},
     .z = 1,
     .params = {"game_menu_connection_off.png"},
     .res = RES_FRAME},
    {.node = "ver_text",
     .parent = "SideBar",
     .type = UI_TEXT,
     .layout = LAYOUT_FRACTION,
     .pos = {0.93f, 0.058f},
     .anchor = {1, 0.5f},
     .z = 1,
     .params = {"", "arial.ttf", "30"}},
    {.node = "SideBar_Close",
     .parent = "SideBar",
     .type = UI_BUTTON,
     .layout = LAYOUT_FRACTION,
     .pos = {0.9f, 0.95f},
     .scale = 2,
     .z = 1,
     .params = {"game_menu_close.png"},
     .res = RES_FRAME,
     .callback = "Close_Btn_Event"},
};

// Each row gives a switch its name, its picture, and the functions that read and write the
// setting, so a switch holds no knowledge of what it changes. Sound, for one, is switched off by a
// volume of 0.
constexpr SlotSwitchBar::Setting kSettings[] = {
    {"Sound", "game_menu_sound_text.png", [] { return SoundMgr::getInstance().isSoundOn(); },
     [](bool on) { SoundMgr::getInstance().setVolume(on ? 1 : 0); }},
    {"Cache", "game_menu_cache_text.png", [] { return CacheMgr::getInstance().getCachable(); },
     [](bool on) { CacheMgr::getInstance().setCachable(on); }},
    {"Vibrate", "game_menu_vibrate_text.png", Vibrate::getState, Vibrate::setState},
    {"Push", "game_menu_push_text.png", [] { return DialogManager::getInstance().getLayerShow(); },
     [](bool on) { DialogManager::getInstance().setLayerShow(on); }},
};
// One place for each row of kSettings, in the same order; a further setting needs a further place.
// x is a fraction of kWidth, so 0.375 gives 195, and y is counted down from the panel's top edge.
constexpr Vec2 kPlaces[] = {{0.375f, -675}, {0.75f, -675}, {0.375f, -790}, {0.75f, -790}};

// By SlotsNetCenter::getNetStete().
constexpr const char* kConnection[] = {"game_menu_connection_off.png", "game_menu_connection_on_1.png",
                                       "game_menu_connection_on_2.png", "game_menu_connection_on_3.png",
                                       "game_menu_connection_on_4.png"};

}  // namespace

bool SideBar::initUI() {
    // The closed menu still exists, so it may take touches only while it is open.
    swallowTouches(*this, [this] { return lock_ != nullptr; });
    EventDispatcher::instance().addKeyListener(*this, [this](Key) {
        // Noted first, because close() clears lock_. The key counts as used only if there was an
        // open menu to close; otherwise it is left to others.
        const bool wasOpen = lock_ != nullptr;
        close();
        return wasOpen;
    });
    Widget* panel = buildLayout(kRows);
    panel->setOpacity(0);
    widget<Text>("ver_text")->setText(SystemFeature::getVerCode());
    for (size_t i = 0; i < std::size(kSettings); ++i) {
        auto* row = make<SlotSwitchBar>(kSettings[i]);
        // Children are placed from the panel's lower edge, so its height is added to the negative
        // offset.
        row->setPosition(kPlaces[i].x * kWidth, panel->size().height + kPlaces[i].y);
        row->setCascade(true);
        panel->addChild(row, 10);
    }
    // The animation plays on the picture shown while no account is connected. Its 50 frames at 60
    // a second repeat about every 0.8 seconds.
    Node* lure = widget("PhotoNull");
    UISpriteFrameAnimationMgr::getInstance().create(
        lure, {.format = "game_menu_facebook01_%d.png",
               .end = 50,
               .start = 1,
               .forever = true,
               .delay = 1.0 / 60,
               .position = {lure->size().width / 2, lure->size().height / 2},
               .scale = 0.675});
    showAccount();
    // Called once by hand, or the sign would stay at its first picture until the timer fires after
    // four seconds.
    showConnection();
    schedule("connection", 4, [this](float) { showConnection(); });
    return true;
}

bool SideBar::initMsg() {
    regMessage(LOCAL_TOPBAR_SHOW_SIDE_BAR, [this](const Telegram&) { open(); });
    // The account has changed, and with it everything that the lobby shows. A game goes on.
    regMessage(LOCAL_LOGIN_WITH_FACEBOOK_SUCCESS,
               [this](const Telegram&) { isInLobby() ? changeToLobby(true) : showAccount(); });
    regMessage(LOCAL_FB_SHARE_SUCCESS, [](const Telegram&) {
        thankForSharing(*widget<Button>("Share_Btn"), "game_menu_share_thankyou.png", kShare);
    });
    return true;
}

bool SideBar::bindUICallback() {
    onReleased("Close_Btn_Event", [this] { close(); });
    onReleased("Connect_With_Facebook_Btn_Event", FacebookEventHandler::login);
    onReleased("LogOut_Btn_Event", [this] {
        sdkbox::PluginFacebook::logout();
        // initMsg() hears of a login but not of a logout, so the account part has to be refreshed
        // here.
        showAccount();
    });
    onReleased("Share_Btn_Event", [] { FacebookEventHandler::shareMsg(FB_SHARE_INVITE); });
    onReleased("Rate_Us_Btn_Event", [] { SystemFeature::showRateUs(); });
    return true;
}

void SideBar::open() {
    // A second request to open would move the menu by another width and take a second lock.
    if (lock_) return;
    lock_ = lockTopBar(*this);
    slide(-kWidth, true);
}

// Does nothing when the menu is closed, so the key handler may call it at any time. The message at
// the end tells the others that the menu is going.
void SideBar::close() {
    if (!lock_) return;
    lock_->removeFromParent();
    // Cleared together with the removal: the lock may be gone by now, and a null here is what
    // marks the menu as closed.
    lock_ = nullptr;
    slide(kWidth, false);
    sendMessage(LOCAL_TOPBAR_HIDE_SIDE_BAR);
}

// The whole window moves, but only the panel fades. The move is by a distance and not to a place,
// so opening and closing must alternate for -520 and 520 to cancel out; the checks of lock_ see to
// that.
void SideBar::slide(float distance, bool appears) {
    constexpr float kSeconds = 0.15f;
    widget("SideBar")->runAction(appears ? act::fadeIn(kSeconds) : act::fadeOut(kSeconds));
    runAction(act::easeOut(act::moveBy(kSeconds, {distance, 0}), 10));
}

void SideBar::showAccount() {
    const bool isConnected = sdkbox::PluginFacebook::isLoggedIn();
    for (const char* name : {"SideBar_Photo", "SideBar_Name", "LogOut"})
        widget(name)->setVisible(isConnected);
    for (const char* name : {"PhotoNull", "ConnectWithFaceBookBar"})
        widget(name)->setVisible(!isConnected);
    // Without a login there is no profile to show, and the name and photo are hidden already.
    if (!isConnected) return;
    const auto profile = kept<ST_FaceBookInfo>();
    widget<Text>("SideBar_Name")->setText(profile.name);
    // showAccount() can run several times, and without this each run would lay another photo over
    // the last.
    widget("SideBar_Photo")->removeAllChildren();
    widget("SideBar_Photo")->addChild(roundPhoto(profile.icon, kPhotoRadius, "game_scene_default_photo.png"));
}

void SideBar::showConnection() {
    // Keeps the index within the five pictures: a state of -1 shows the first, one of 7 the last.
    const int state = std::clamp(SlotsNetCenter::getInstance().getNetStete(), 0, 4);
    widget<ImageView>("ConnectState")->setPicture(kConnection[state], PictureSource::Frame);
}
