/*
 * Sets up the slot room and joins its parts: the bar with the stake and the buttons, the reels,
 * and the messages that tell how far a spin has come. Handlers pass control on to the result, free
 * spin or bonus steps, and isSpining_, hasResult_ and autoSpinTimes_ decide what a message may
 * still do. On entry the bar is locked and dialogs are held back. Then what is still open for the
 * room is settled, after a welcome unless the player returns from a bonus game.
 */
#include "slot/GameScene.h"

#include <algorithm>

#include "common/DataPool.h"
#include "common/ResourceCache.h"
#include "engine/Actions.h"
#include "net/NoticeRecords.h"
#include "net/SlotsNetCenter.h"
#include "presentation/Adverts.h"
#include "presentation/DialogManager.h"
#include "presentation/LoadingLayer.h"
#include "presentation/Modal.h"
#include "presentation/NetStatWatcher.h"
#include "presentation/Notices.h"
#include "presentation/SceneTransfer.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"
#include "presentation/WindowDirectory.h"
#include "slot/Banners.h"
#include "slot/OptionBar.h"
#include "slot/SlotRoomFactory.h"

using namespace engine;
using namespace Common;

namespace {

constexpr float kHoldForAuto = 1;  // seconds until the choice of automatic spins opens

}  // namespace

Scene* GameScene::createScene() {
    if (Scene* scene = sceneOf(make<GameScene>())) return scene;
    DialogManager::getInstance().push_Back(WarningDialog::create("NoMachine", WARNING_NO_DATA), GROUP_FORCED);
    // The room number goes to 0 before the message that names its path, so a receiver that reads
    // it there finds no room.
    store(kCurrentRoom, 0);
    MessageCenter::getInstance().sendMessage(LOCAL_ENTER_ROOM, 0, kCurrentRoom);
    return nullptr;
}

GameScene::GameScene() : UIWindow("GameScene") {}

bool GameScene::initUI() {
    const auto id = read<int>(kCurrentRoom, "GameScene::initData");
    if (id) forgetToldSeries(*id);
    const ST_RoomInfo* room = id ? findRoom(*id) : nullptr;
    if (!room || !SlotRoomFactory::getInstance().themeOf(*id)) return false;
    // This is a copy of the record. What changes in the pool later must be fetched again, as
    // checkResume does with the free spins.
    room_ = *room;
    // The callback uses slotPanel_, which is set only further down, so the bar must not call it
    // while it is being made.
    bar_ = make<OptionBar>(room_, [this](bool ofLines) {
        if (ofLines && hasResult_) {  // its lines make way for these
            cutShowShort();
            // The result goes on as if its lines had been shown to the end: the same step follows
            // LOCAL_GAME_SPIN_TOTALLINES_SHOW_FINISHED.
            spinResultHandle();
        }
        if (ofLines) slotPanel_->drawLines(bar_->stake().lines());
        slotPanel_->onStakeChanged();
    });
    slotPanel_ = SlotRoomFactory::getInstance().createSlotRoom(room_);
    if (!slotPanel_) return false;
    slotPanel_->whenAllStop([this] {
        constexpr float kMayOpen = 0.1f;  // most spins let the next one begin right away
        // If LOCAL_GAME_SPIN_OPEN comes within this tenth of a second, isSpining_ is false by then
        // and lockStopButton leaves the buttons alone.
        scheduleOnce("at rest", kMayOpen, [this](float) { lockStopButton(); });
    });
    // The question goes to the reels too, so they must exist by now. A series until a bonus game
    // has a count below 0, which goToBonusGame sets to 0; a room without such a game would never
    // get there.
    if (!hasBonusGame()) bar_->dropUntilBonus();

    ImageView* background = ImageView::create(SpriteFactory::GenResName(room_.res_info.room_bg));
    addChild(background);
    background->setNormalizedPosition({0.5f, 0.5f});
    const Theme::Board& board = slotPanel_->theme().board;
    background->setOpacity(board.scenery);
    addChild(slotPanel_, 3);
    slotPanel_->setPosition(size().width / 2, size().height - board.lower);
    addChild(bar_, 5);
    if (auto* top = WindowDirectory::getInstance().make("TopBar", "LobbyTopBar")) addChild(top, 15);
    if (auto* rank = WindowDirectory::getInstance().make("RankBar", "RankBar")) addChild(rank, 4);
    if (WindowDirectory::getInstance().has("TestBar"))
        addChild(WindowDirectory::getInstance().make("TestBar", "TestBar"), 16);
    addChild(waysOutOfAutoSpinChoice(), 17);
    scheduleUpdate();
    return true;
}

// The choice of series closes with the back key and with any touch beside it. The bars would keep some of
// both to themselves, so this lies above them.
Node* GameScene::waysOutOfAutoSpinChoice() {
    Node* over = Node::create();
    TouchListener* beside = TouchListener::create();
    beside->began = [this](const Touch& touch) {
        if (!widget("AutoSpinBar")->containsWorld(touch.position)) bar_->showAutoSpinChoice(false);
        return false;
    };
    EventDispatcher::instance().addTouchListener(*over, beside);
    EventDispatcher::instance().addKeyListener(*over,
                                               [this](Key) { return bar_->showAutoSpinChoice(false); });
    return over;
}

bool GameScene::initMsg() {
    // Wraps a handler so that it runs only while a result is waiting to be dealt with. beginSpin
    // and openControls clear hasResult_, so a message that comes late from a finished show can't
    // move the next spin along.
    const auto ofThisSpin = [this](auto handle) {
        return [this, handle](const Telegram&) {
            if (hasResult_) handle();
        };
    };
    regMessage(LOCAL_GAME_SPIN_BEGIN, [this](const Telegram&) { spinSent(); });
    regMessage(LOCAL_GAME_SPIN_SUCCESS, [this](const Telegram&) { takeResult(); });
    regMessage(LOCAL_GAME_SPIN_OPEN, ofThisSpin([this] {
                   // Only isSpining_ falls here. hasResult_ stays true, so the wins go on being
                   // shown while the player may already spin again. In a series, say with 24 spins
                   // to come, the bar stays locked.
                   isSpining_ = false;
                   if (autoSpinTimes_ == 0) bar_->open();
               }));
    regMessage(LOCAL_GAME_SPIN_TOTALLINES_SHOW_FINISHED, ofThisSpin([this] { spinResultHandle(); }));
    regMessage(LOCAL_GAME_SPIN_SCATTER_SHOW_FINISHED, ofThisSpin([this] { spinResultFreeSpinHandle(); }));
    regMessage(LOCAL_GAME_SPIN_BONUS_SHOW_FINISHED, ofThisSpin([this] {
                   playSound("sound/chess_bonus.mp3");
                   goToBonusGame();
               }));
    // This is only noted; beginSpin shows the banner and sets the flag back, so that it appears
    // once.
    regMessage(LOCAL_GAME_FIVE_KIND, [this](const Telegram&) { isFiveOfKind_ = true; });
    regMessage(LOCAL_GAME_UPDATET_WINMONEY, [this](const Telegram&) { showWin(); });
    regMessage(LOCAL_TEST_SPIN, [this](const Telegram& telegram) {
        const int* type = telegram->extra.as<int>();
        // A message without a number is ignored, and so is one that comes during a spin or a
        // series of free spins.
        if (!type || isSpining_ || isInFreeSpin_) return;
        playRoomSound("_spin");
        beginSpin({.type = *type});
    });
    regMessage(LOCAL_UPDATE_LEVEL_UP, [this](const Telegram&) { bar_->showStake(); });  // with new choices
    listenToOffers();
    return true;
}

void GameScene::listenToOffers() {
    regMessage(LOCAL_AD_MESSAGE_SUCCESS, [this](const Telegram&) { isWatchVideo_ = true; });
    // The lobby's tiles say so themselves.
    regMessage(LOCAL_LOBBY_ERROR_DOWNLOAD_ASSETS, [](const Telegram&) {
        DialogManager::getInstance().push_Back(
            WarningDialog::create("PackFailed", WARNING_NO_DATA, {}, true));
    });
    regMessage(LOCAL_LOBBY_GET_USER_REFRESH_DEAL_INFO_SUCCESS, [](const Telegram&) { offerDeal(); });
}

void GameScene::offerVideo() {
    if (isWatchVideo_) offerAdvert({ADVERT_ROOM_ENTERED});
}

bool GameScene::bindUICallback() {
    // This button needs every kind of touch, not just the release, because holding it opens the
    // choice of series.
    bindTouchCallback("SpinButton_btn_Event", [this](Widget*, TouchEventType type) { onSpinButton(type); });
    for (const std::string button : {"SpinStopButton", "AutoSpinStopButton", "FreeSpinButton"})
        onReleased(button + "_btn_Event", [this, button] { stopReels(button); });
    for (const int times : {25, 50, 100, 200}) {
        onReleased("AutoSpinButton" + std::to_string(times) + "_btn_Event",
                   [this, times] { startAutoSpins(times); });
    }
    // Below 0 the count never reaches the 0 that ends a series: autoSpin takes it from -1 to -2,
    // -3 and so on.
    onReleased("AutoSpinButtonUntilBonus_btn_Event", [this] { startAutoSpins(-1); });
    onReleased("DoubleButton_btn_Event", [this] {
        slotPanel_->drawLines(0);
        checkDoubleGame(false);
    });
    return true;
}

bool GameScene::hasBonusGame() const {
    return slotPanel_->isBonusOnChess() ||
           std::any_of(room_.cards.begin(), room_.cards.end(),
                       [](const auto& card) { return card.second.symboltype == CARD_BONUS; });
}

void GameScene::onEnter() {
    UIWindow::onEnter();
    askForAdvert(ADVERT_ROOM_ENTERED);
    SoundMgr::getInstance().stopMusic();
    DialogManager::getInstance().setIsCanShow(false);  // until the room is at rest
    bar_->lock();
    bar_->lockPayTable(true);
    // The questions go out before either way is taken. An answer that comes during the welcome
    // waits in early_, where ask() picks it up without sending again.
    askAhead();
    // The record must be read before the next line replaces it, so that a return counts for one
    // entry only.
    const bool isReturn = kept<ST_IsReturnFromBonus>().isReturn;
    store(ST_IsReturnFromBonus{});
    isReturn ? checkBonusGame() : welcome();
}

void GameScene::onExit() {
    // A lost connection leads to the login, which doesn't bear other requests.
    if (SlotsNetCenter::getInstance().isConnected()) askForAdvert(ADVERT_ROOM_LEFT);
    UIWindow::onExit();
}

void GameScene::playRoomSound(const char* name) { playSound("sound/" + room_.room_name + name + ".mp3"); }

void GameScene::playRoomMusic() {
    SoundMgr::getInstance().playMusic("sound/" + room_.room_name + "_level_bgm.mp3");
}

void GameScene::welcome() {
    playRoomSound("_open");
    playSound("sound/vocie_" + room_.room_name + "_win.mp3");
    auto* curtain = dim(*this, 210, 21);
    swallowTouches(*curtain);
    auto* figure = UISpineAnimationMgr::getInstance().createAnimationToParent(
        curtain, {.skeleton = "spine_game_" + room_.room_name + "_welcome",
                  .name = "Welcome",
                  .animation = "welcome",
                  .position = {size().width / 2, size().height / 2}});
    // The steps run on the curtain, so it must live until checkBonusGame has been called; it
    // removes itself last and keeps touches off the room until then. Without a figure the delay is
    // 0 and the room goes on at once.
    curtain->runAction(act::sequence({act::delay(figure ? figure->animationSeconds("welcome") : 0),
                                      act::call([this] { checkBonusGame(); }), act::removeSelf()}));
    if (!figure) return;
    slotPanel_->welcomeSpineHandle(*figure);
    figure->onEvent([curtain](int, const std::string& event) {
        // The fade runs beside the sequence above. It only makes the curtain transparent: touches
        // stay blocked until the welcome is over.
        if (event == "light") curtain->runAction(act::fadeOut(1.0f / 3));
    });
}

void GameScene::update(float elapsed) {
    // Below 0 means that no hold is being timed. A press sets 0 and each frame adds to it: with
    // frames of 0.4 seconds it goes 0.4, 0.8, 1.2, and the third opens the choice.
    if (holdingTiming_ < 0) return;
    holdingTiming_ += elapsed;
    if (holdingTiming_ < kHoldForAuto) return;
    // This stops the timing, and also tells onSpinButton at the release that the button was held,
    // so that no spin begins.
    holdingTiming_ = -1;
    hideFiveOfKind(*this);
    bar_->showAutoSpinChoice(true);
}
