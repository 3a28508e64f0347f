/*
 * Gives the lobby's pages their common frame: a background, a way back by button or key, a pair of
 * tabs for pages that want them and a button for connecting to Facebook. A derived page runs
 * initUI before it adds its own content, so that this lies over the background. With tabs, addTabs
 * has to come before lightTab, and the turn action must call lightTab, which moves lit_; a tab
 * checks lit_ to ignore a press on the page already open.
 */
#include "social/LobbyPage.h"

#include "common/ResourceCache.h"
#include "engine/Files.h"
#include "net/FacebookEventHandler.h"
#include "presentation/Modal.h"
#include "presentation/SceneTransfer.h"

using namespace engine;
using namespace Common;

bool LobbyPage::initUI() {
    swallowTouches(*this);
    ImageView* background = ImageView::create(SpriteFactory::GenResName("single/game_lobby_bg.jpg"));
    background->setPosition(size().width / 2, size().height / 2);
    addChild(background);
    Button* back =
        Button::create("game_btn_back2_up.png", "game_btn_back2_down.png", {}, PictureSource::Frame);
    back->setName("PageBack");
    back->setAnchor({0, 1});
    back->setPosition(0, size().height);
    onPressed(
        *back, [this] { removeFromParent(); }, closingSound_);
    onBackKey(*this, [this] { removeFromParent(); });
    addChild(back, 10);
    return true;
}

// The account has changed, and with it everything that the lobby shows.
bool LobbyPage::initMsg() {
    regMessage(LOCAL_LOGIN_FACEBOOK_SDK_SUCCESS, [](const Telegram&) {
        if (isInLobby()) changeToLobby(true);
    });
    return true;
}

void LobbyPage::addConnectButton(Node& parent, Vec2 place) {
    const bool hadCoins = UserDefaults::instance().getInt("is_collect_facebook") == 2;
    const std::string face = SpriteFactory::GenResName(
        hadCoins ? "single/game_btn_connectfacebook_up.png" : "single/game_homepage_facebook_coins_btn.png");
    Button* button = Button::create(face, face);
    button->setName("PageConnect");
    button->setPosition(place);
    // No result is handled here; the page hears of a login through the message that initMsg
    // registers.
    onPressed(*button, FacebookEventHandler::login);
    parent.addChild(button, kContent);
}

void LobbyPage::addTabs(const Tab (&tabs)[2], float inset, std::function<void(size_t)> turn) {
    constexpr float kTabsY = 864;
    // lightTab reads the pictures through faces_ later, so the array has to live as long as the
    // page, as a constexpr one at namespace level does.
    faces_ = tabs;
    for (size_t i = 0; i < 2; ++i) {
        const float side = i == 0 ? -1 : 1;
        tabs_[i] = ImageView::create(tabs[i].off, PictureSource::Frame);
        tabs_[i]->setName(tabs[i].name);
        tabs_[i]->setAnchor({i == 0 ? 0.0f : 1.0f, 0.5f});
        // The tabs mirror each other about the middle and are anchored on their outer sides, so
        // with an inset of 0 those sides lie kWidth apart.
        tabs_[i]->setPosition(size().width / 2 + side * (kWidth / 2 - inset), kTabsY);
        onPressed(*tabs_[i], [this, i, turn] {
            if (i != lit_) turn(i);
        });
        addChild(tabs_[i], kContent);
    }
}

void LobbyPage::lightTab(size_t page) {
    lit_ = page;
    for (size_t i = 0; i < 2; ++i)
        tabs_[i]->setPicture(i == page ? faces_[i].on : faces_[i].off, PictureSource::Frame);
}
