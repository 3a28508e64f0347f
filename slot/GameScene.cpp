#include "slot/GameScene.h"

#include <algorithm>
#include <cmath>

#include "common/CommonHelper.h"
#include "common/DataPool.h"
#include "common/ResourceCache.h"
#include "common/UIManger.h"
#include "engine/Actions.h"
#include "engine/Label.h"
#include "net/AccountRecords.h"
#include "net/MoneyPool.h"
#include "net/NoticeRecords.h"
#include "presentation/DialogManager.h"
#include "presentation/FlyAnimationLayer.h"
#include "presentation/LoadingLayer.h"
#include "presentation/Modal.h"
#include "presentation/NetStatWatcher.h"
#include "presentation/Notices.h"
#include "presentation/SceneTransfer.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"
#include "presentation/WindowDirectory.h"
#include "slot/GameBars.h"
#include "slot/SlotRoomFactory.h"
#include "slot/SpinPanel.h"

using namespace engine;
using namespace Common;

namespace {

constexpr float kCountUp = 2;        // seconds of a win's count-up
constexpr float kHoldForAuto = 1;    // seconds until the choice of automatic spins opens
constexpr float kAnswerWithin = 30;  // seconds; later the connection counts as lost
constexpr const char* kFont = "slots_white_black.fnt";

constexpr LayoutRow kBars[] = {
    {.node = "GameBars", .type = UI_LAYOUT, .layout = LAYOUT_CENTER, .z = 5, .size = {1920, 1080}},
    {.node = "TotalBetBar",
     .parent = "GameBars",
     .type = UI_IMAGE,
     .pos = {960, 120},
     .z = 1,
     .params = {"game_scene_normal_bot_bar_totalbet.png"},
     .res = RES_FRAME},
    {.node = "TotalBetText",
     .parent = "TotalBetBar",
     .type = UI_BITMAP_TEXT,
     .pos = {1180, 35},
     .scale = 0.55f,
     .params = {"0", kFont}},
    {.node = "OptionBar",
     .parent = "GameBars",
     .type = UI_IMAGE,
     .pos = {960, 47},
     .z = 2,
     .params = {"game_scene_normal_bot_bar_bg.png"},
     .res = RES_FRAME},
    {.node = "BetButtonBar",
     .parent = "OptionBar",
     .type = UI_IMAGE,
     .pos = {591, 47},
     .params = {"game_scene_normal_bot_bar_bet_btn.png"},
     .res = RES_FRAME},
    {.node = "BetMinusButton",
     .parent = "BetButtonBar",
     .type = UI_BUTTON,
     .pos = {45, 43},
     .params = {"game_scene_normal_bot_bar_minus.png"},
     .res = RES_FRAME,
     .callback = "BetMinusButton_btn_Event"},
    {.node = "BetAddButton",
     .parent = "BetButtonBar",
     .type = UI_BUTTON,
     .pos = {325, 43},
     .params = {"game_scene_normal_bot_bar_plus.png"},
     .res = RES_FRAME,
     .callback = "BetAddButton_btn_Event"},
    {.node = "BetButtonBarText",
     .parent = "BetButtonBar",
     .type = UI_BITMAP_TEXT,
     .pos = {185, 34},
     .scale = 0.6f,
     .params = {"0", kFont}},
    {.node = "LinesButtonBar",
     .parent = "OptionBar",
     .type = UI_IMAGE,
     .pos = {203, 47},
     .params = {"game_scene_normal_bot_bar_lines_btn.png"},
     .res = RES_FRAME},
    {.node = "LinesMinusButton",
     .parent = "LinesButtonBar",
     .type = UI_BUTTON,
     .pos = {45, 43},
     .params = {"game_scene_normal_bot_bar_minus.png"},
     .res = RES_FRAME,
     .callback = "LinesMinusButton_btn_Event"},
    {.node = "LinesAddButton",
     .parent = "LinesButtonBar",
     .type = UI_BUTTON,
     .pos = {325, 43},
     .params = {"game_scene_normal_bot_bar_plus.png"},
     .res = RES_FRAME,
     .callback = "LinesAddButton_btn_Event"},
    {.node = "LinesButtonBarText",
     .parent = "LinesButtonBar",
     .type = UI_BITMAP_TEXT,
     .pos = {185, 34},
     .scale = 0.6f,
     .params = {"0", kFont}},
    {.node = "WinInfoBar",
     .parent = "OptionBar",
     .type = UI_IMAGE,
     .pos = {1074, 47},
     .params = {"game_scene_normal_bot_bar_win.png"},
     .res = RES_FRAME},
    {.node = "WinText",
     .parent = "WinInfoBar",
     .type = UI_BITMAP_TEXT,
     .pos = {280, 34},
     .scale = 0.7f,
     .params = {"0", kFont}},
    {.node = "MaxBetButton",
     .parent = "OptionBar",
     .type = UI_BUTTON,
     .pos = {1482, 47},
     .params = {"game_btn_maxbet_up.png", "game_btn_maxbet_down.png",
                "game_scene_normal_bot_bar_blackmaxbet_btn.png"},
     .res = RES_FRAME,
     .callback = "MaxBetButton_btn_Event"},
    {.node = "SpinButton",
     .parent = "OptionBar",
     .type = UI_BUTTON,
     .pos = {1755, 72},
     .params = {"game_btn_spin_up.png", "game_btn_spin_down.png", "game_btn_spin_down.png"},
     .res = RES_FRAME,
     .callback = "SpinButton_btn_Event"},
    {.node = "SpinStopButton",
     .parent = "OptionBar",
     .type = UI_BUTTON,
     .pos = {1755, 72},
     .params = {"game_btn_stop_up.png", "game_btn_stop_down.png", "game_btn_stop_down.png"},
     .res = RES_FRAME,
     .callback = "SpinStopButton_btn_Event",
     .visible = false},
    {.node = "AutoSpinStopButton",
     .parent = "OptionBar",
     .type = UI_BUTTON,
     .pos = {1755, 72},
     .params = {"game_btn_stopnumbers_on.png", "game_btn_stopnumbers_off.png",
                "game_btn_stopnumbers_off.png"},
     .res = RES_FRAME,
     .callback = "AutoSpinStopButton_btn_Event",
     .visible = false},
    {.node = "AutoSpinButtonText",
     .parent = "AutoSpinStopButton",
     .type = UI_BITMAP_TEXT,
     .pos = {145, 62},
     .scale = 0.8f,
     .params = {"", kFont}},
    {.node = "FreeSpinButton",
     .parent = "OptionBar",
     .type = UI_BUTTON,
     .pos = {1755, 72},
     .params = {"game_btn_freespin_up.png", "game_btn_freespin_down.png", "game_btn_freespin_down.png"},
     .res = RES_FRAME,
     .callback = "FreeSpinButton_btn_Event",
     .visible = false},
    {.node = "FreeSpinButtonText",
     .parent = "FreeSpinButton",
     .type = UI_BITMAP_TEXT,
     .pos = {145, 62},
     .scale = 0.8f,
     .params = {"", kFont}},
    {.node = "AutoSpinBar",
     .parent = "GameBars",
     .type = UI_IMAGE,
     .pos = {1740, 480},
     .z = 3,
     .params = {"game_scene_normal_bot_bar_holdforauto.png"},
     .res = RES_FRAME,
     .visible = false},
    {.node = "AutoSpinButton25",
     .parent = "AutoSpinBar",
     .type = UI_BUTTON,
     .pos = {165, 470},
     .params = {"game_btn_normalbutton25_up.png", "game_btn_normalbutton25_down.png",
                "game_btn_normalbutton25_down.png"},
     .res = RES_FRAME,
     .callback = "AutoSpinButton25_btn_Event"},
    {.node = "AutoSpinButton50",
     .parent = "AutoSpinBar",
     .type = UI_BUTTON,
     .pos = {165, 345},
     .params = {"game_btn_normalbutton50_up.png", "game_btn_normalbutton50_down.png",
                "game_btn_normalbutton50_down.png"},
     .res = RES_FRAME,
     .callback = "AutoSpinButton50_btn_Event"},
    {.node = "AutoSpinButton100",
     .parent = "AutoSpinBar",
     .type = UI_BUTTON,
     .pos = {165, 220},
     .params = {"game_btn_normalbutton100_up.png", "game_btn_normalbutton100_down.png",
                "game_btn_normalbutton100_down.png"},
     .res = RES_FRAME,
     .callback = "AutoSpinButton100_btn_Event"},
    {.node = "AutoSpinButton200",
     .parent = "AutoSpinBar",
     .type = UI_BUTTON,
     .pos = {165, 95},
     .params = {"game_btn_normalbutton200_up.png", "game_btn_normalbutton200_down.png",
                "game_btn_normalbutton200_down.png"},
     .res = RES_FRAME,
     .callback = "AutoSpinButton200_btn_Event"},
};

constexpr const char* kSpinButtons[] = {"SpinButton", "SpinStopButton", "AutoSpinStopButton",
                                        "FreeSpinButton"};

// The next or previous of the choices, round about.
template <class T>
T cycle(const std::vector<T>& choices, T current, int direction) {
    const auto found = std::find_if(choices.begin(), choices.end(),
                                    [&](T choice) { return std::abs(choice - current) < 0.001; });
    if (found == choices.end()) return current;
    const auto count = static_cast<int>(choices.size());
    const auto index = static_cast<int>(found - choices.begin());
    return choices[static_cast<size_t>((index + direction + count) % count)];
}

}  // namespace

Scene* GameScene::createScene() { return sceneOf(make<GameScene>()); }

GameScene::GameScene() : UIWindow("GameScene") {}

bool GameScene::initUI() {
    const auto id = read<int>("LocalPool/CurRoomID", "GameScene::initData");
    const ST_RoomInfo* room = id ? findRoom(*id) : nullptr;
    slotPanel_ = room ? SlotRoomFactory::getInstance().createSlotRoom(*room) : nullptr;
    if (!slotPanel_) return false;
    room_ = *room;
    spin_ = readOr<ST_SpinInfo>("LocalPool/SpinInfo", {});
    if (spin_.room_id != room_.room_id) {
        spin_ = {};
        spin_.room_id = room_.room_id;
        const bool knowsBet = std::find(room_.betsequence.begin(), room_.betsequence.end(),
                                        room_.cur_bet_num) != room_.betsequence.end();
        const bool knowsLines = std::find(room_.linesequence.begin(), room_.linesequence.end(),
                                          room_.cur_line_num) != room_.linesequence.end();
        spin_.bet = knowsBet || room_.betsequence.empty() ? room_.cur_bet_num : room_.betsequence.front();
        spin_.lines =
            knowsLines || room_.linesequence.empty() ? room_.cur_line_num : room_.linesequence.back();
    }

    ImageView* background = ImageView::create(SpriteFactory::GenResName(room_.res_info.room_bg));
    addChild(background);
    background->setNormalizedPosition({0.5f, 0.5f});
    addChild(slotPanel_, 3);
    slotPanel_->setPosition(size().width / 2, size().height - findTheme(room_.room_name)->habits.lower);
    buildLayout(kBars);
    if (auto* bar = WindowDirectory::getInstance().make("TopBar", "LobbyTopBar")) addChild(bar, 15);
    if (auto* rank = WindowDirectory::getInstance().make("RankBar", "RankBar")) addChild(rank, 4);
    if (room_.betbaseamount != 0) {
        widget<ImageView>("LinesButtonBar")
            ->setPicture("game_scene_normal_bot_bar_coins_btn.png", PictureSource::Frame);
        widget<ImageView>("BetButtonBar")
            ->setPicture("game_scene_normal_bot_bar_multiplier_btn.png", PictureSource::Frame);
    }
    showStake();
    scheduleUpdate();
    return true;
}

bool GameScene::initMsg() {
    regMessage(LOCAL_GAME_SPIN_SUCCESS, [this](const Telegram&) {
        unschedule("answer");
        hasSpun_ = true;
        if (isInFreeSpin_) return enable("FreeSpinButton", true);
        showSpinButton(autoSpinTimes_ != 0 ? "AutoSpinStopButton" : "SpinStopButton");
    });
    regMessage(LOCAL_GAME_SPIN_TOTALLINES_SHOW_FINISHED, [this](const Telegram&) {
        if (isSpining_) spinResultHandle();
    });
    regMessage(LOCAL_GAME_SPIN_SCATTER_SHOW_FINISHED,
               [this](const Telegram&) { spinResultFreeSpinHandle(); });
    regMessage(LOCAL_GAME_SPIN_BONUS_SHOW_FINISHED, [this](const Telegram&) {
        SoundMgr::getInstance().playEffect("sound/chess_bonus.mp3");
        goToBonusGame();
    });
    regMessage(LOCAL_GAME_FIVE_KIND, [this](const Telegram&) { isFiveOfKind_ = true; });
    regMessage(LOCAL_GAME_UPDATET_WINMONEY,
               [this](const Telegram&) { showWin(spinResult().oneTimeGainMoney, isInFreeSpin_); });
    regMessage(LOCAL_UPDATE_RANK_RESULT, [](const Telegram&) {
        if (auto* result = WindowDirectory::getInstance().make("RankResultDialog", "RankResultDialog"))
            DialogManager::getInstance().push_Back(result);
    });
    regMessage(LOCAL_UPDATE_LEVEL_UP, [this](const Telegram&) {
        isLeveUpThisTime_ = true;
        if (const ST_RoomInfo* room = findRoom(room_.room_id)) {
            room_.betsequence = room->betsequence;
            room_.linesequence = room->linesequence;
        }
    });
    return true;
}

bool GameScene::bindUICallback() {
    onReleased("BetAddButton_btn_Event", [this] { stepBet(1); });
    onReleased("BetMinusButton_btn_Event", [this] { stepBet(-1); });
    onReleased("LinesAddButton_btn_Event", [this] { stepLines(1); });
    onReleased("LinesMinusButton_btn_Event", [this] { stepLines(-1); });
    onReleased("MaxBetButton_btn_Event", [this] { onMaxBetButton(); });
    bindTouchCallback("SpinButton_btn_Event", [this](Widget*, TouchEventType type) { onSpinButton(type); });
    const auto stop = [this] {
        SoundMgr::getInstance().playEffect("sound/spin_stop_1.mp3");
        slotPanel_->stopImmdiately();
    };
    onReleased("SpinStopButton_btn_Event", stop);
    onReleased("FreeSpinButton_btn_Event", stop);
    onReleased("AutoSpinStopButton_btn_Event", [this, stop] {
        autoSpinTimes_ = 0;
        stop();
    });
    for (const int times : {25, 50, 100, 200}) {
        onReleased("AutoSpinButton" + std::to_string(times) + "_btn_Event",
                   [this, times] { startAutoSpins(times); });
    }
    return true;
}

void GameScene::onEnter() {
    UIWindow::onEnter();
    SoundMgr::getInstance().playMusic("sound/" + room_.room_name + "_level_bgm.mp3");
    const bool fromBonus = readOr<ST_IsReturnFromBonus>("LocalPool/IsReturnFromBonus", {}).isReturn;
    lockControls(true);
    if (fromBonus) return checkBonusGame();
    SoundMgr::getInstance().playEffect("sound/" + room_.room_name + "_open.mp3");
    showCurtain("spine_game_" + room_.room_name + "_welcome", "", "welcome", 0, 0,
                [this] { checkBonusGame(); });
}

void GameScene::update(float elapsed) {
    if (winElapsed_ < kCountUp && winTo_ > 0) {
        winElapsed_ += elapsed;
        const double share = std::min(winElapsed_ / kCountUp, 1.0);
        const double now = winFrom_ + share * (winTo_ - winFrom_);
        setText("WinText", CommonHelper::AmountText(share < 1 ? std::floor(now) : winTo_));
    }
    if (holdingTiming_ < 0) return;
    holdingTiming_ += elapsed;
    Widget* choices = widget("AutoSpinBar");
    if (holdingTiming_ < kHoldForAuto || !choices) return;
    holdingTiming_ = -1;
    choices->setVisible(true);
    SoundMgr::getInstance().playEffect("sound/popup_all.mp3");
}

// --- stake

double GameScene::stake() const {
    return spin_.bet * (room_.betbaseamount != 0 ? room_.betbaseamount : spin_.lines);
}

void GameScene::stepBet(int direction) {
    SoundMgr::getInstance().playEffect("sound/bet_click.mp3");
    spin_.bet = cycle(room_.betsequence, spin_.bet, direction);
    showStake();
}

void GameScene::stepLines(int direction) {
    SoundMgr::getInstance().playEffect("sound/line_click.mp3");
    spin_.lines = cycle(room_.linesequence, spin_.lines, direction);
    showStake();
}

void GameScene::onMaxBetButton() {
    SoundMgr::getInstance().playEffect("sound/line_click.mp3");
    if (!room_.betsequence.empty()) spin_.bet = room_.betsequence.back();
    if (!room_.linesequence.empty()) spin_.lines = room_.linesequence.back();
    showStake();
}

void GameScene::showStake() {
    store("LocalPool/SpinInfo", spin_);
    setText("BetButtonBarText", CommonHelper::AmountText(spin_.bet));
    setText("LinesButtonBarText",
            std::to_string(room_.betbaseamount != 0 ? room_.betbaseamount : spin_.lines));
    setText("TotalBetText", CommonHelper::AmountText(stake()));
    const bool hasChoice = room_.betbaseamount == 0 && room_.linesequence.size() > 1;
    for (const char* name : {"LinesAddButton", "LinesMinusButton"}) {
        if (Widget* button = widget(name)) button->setVisible(hasChoice);
    }
    slotPanel_->onStakeChanged();
}

void GameScene::spinUseMoney(double amount) {
    if (auto* user = edit<ST_UserInfo>("NetPool/UserInfo", "GameScene::spinUseMoney")) user->money -= amount;
    MoneyPool::getInstance().charge(amount);
    sendMessage(LOCAL_TOPBAR_UPDATE_MONEY);
}

// --- spin

void GameScene::onSpinButton(TouchEventType type) {
    if (type == TouchEventType::BEGAN) {
        holdingTiming_ = 0;
        closeAutoSpinBar();
    }
    const bool wasHeld = holdingTiming_ < 0;
    if (type == TouchEventType::ENDED || type == TouchEventType::CANCELED) holdingTiming_ = -1;
    if (type == TouchEventType::ENDED && !wasHeld && !isSpining_) beginSpin({});
}

void GameScene::closeAutoSpinBar() {
    if (Widget* choices = widget("AutoSpinBar")) choices->setVisible(false);
}

void GameScene::startAutoSpins(int times) {
    closeAutoSpinBar();
    autoSpinTimes_ = times;
    setText("AutoSpinButtonText", std::to_string(times));
    if (!isSpining_) beginSpin({});
}

void GameScene::autoSpin() {
    --autoSpinTimes_;
    setText("AutoSpinButtonText", std::to_string(autoSpinTimes_));
    beginSpin({.delay = kNextSpinDelay});
}

void GameScene::beginSpin(const SpinStart& start) {
    const auto user = read<ST_UserInfo>("NetPool/UserInfo", "GameScene::beginSpin");
    if (!user) return;
    if (start.charge && stake() > user->money) {
        autoSpinTimes_ = 0;
        lockControls(false);
        if (auto* shop = WindowDirectory::getInstance().make("PopUpShopOne", "PopUpShopOne"))
            DialogManager::getInstance().push_Back(shop);
        return;
    }
    isSpining_ = true;
    lockControls(true);
    DialogManager::getInstance().setIsCanShow(false);
    SoundMgr::getInstance().playEffect("sound/" + room_.room_name + "_spin.mp3");
    slotPanel_->clearShowAnimation();
    if (!isInFreeSpin_) {
        winFrom_ = winTo_ = 0;
        setText("WinText", "0");
    }
    spin_ = readOr("LocalPool/SpinInfo", spin_);
    spin_.auto_spin_count = autoSpinTimes_;
    store("LocalPool/SpinInfo", spin_);
    sendMessage(LOCAL_GAME_SPIN_BEGIN, "LocalPool/SpinInfo", start.delay);
    if (start.charge) spinUseMoney(stake());
    scheduleOnce("answer", kAnswerWithin, [this](float) { sendMessage(MSG_SERVER_ERROR); });
}

void GameScene::lockControls(bool lock) {
    for (const char* name : {"BetAddButton", "BetMinusButton", "LinesAddButton", "LinesMinusButton",
                             "MaxBetButton", "SpinButton"})
        enable(name, !lock);
    if (!lock) showSpinButton("SpinButton");
}

void GameScene::showSpinButton(const char* name) {
    for (const char* other : kSpinButtons) {
        if (Widget* button = widget(other)) button->setVisible(std::string_view(other) == name);
    }
}

void GameScene::openControls() {
    isSpining_ = false;
    lockControls(false);
    DialogManager::getInstance().setIsCanShow(true);
}

// --- result

// Read anew at each use: the machine may change it while it shows it.
ST_SpinResultInfo_V2 GameScene::spinResult() const { return readOr<ST_SpinResultInfo_V2>(kSpinResult, {}); }

void GameScene::showWin(double amount, bool continues) {
    winFrom_ = continues ? winTo_ : 0;
    winTo_ = winFrom_ + amount;
    winElapsed_ = 0;
    postMoney(MONEY_SPIN_WIN);
}

// The server's balance is the true one, whatever has been counted on the way.
void GameScene::settleBalance() {
    auto* user = edit<ST_UserInfo>("NetPool/UserInfo", "GameScene::settleBalance");
    if (!user || !hasSpun_) return;
    user->money = spinResult().curmoney;
    sendMessage(LOCAL_TOPBAR_UPDATE_MONEY);
}

void GameScene::spinResultHandle() {
    settleBalance();
    const auto goOn = [this] { spinResultTypeHandle(); };
    if (isBigWin(spinResult())) return winAnimation(goOn);
    goOn();
}

void GameScene::spinResultTypeHandle() {
    const auto result = spinResult();
    if (result.result_type == RESULT_BONUS) return slotPanel_->bonusCardsShow();
    if (result.result_type == RESULT_SCATTER) return slotPanel_->scatterCardsShow();
    if (result.freespinnum >= 1) return freeSpin();
    if (isInFreeSpin_) return spinResultFreeSpinHandle();
    spinResultNormalHandle();
}

void GameScene::spinResultNormalHandle() {
    isSpining_ = false;
    if (isLeveUpThisTime_) return levelUp();
    if (isFiveOfKind_) fiveOfKind();
    if (isInFreeSpin_ && spinResult().freespinnum >= 1) return freeSpin();
    if (autoSpinTimes_ != 0) return autoSpin();
    openControls();
    sendMessage(LOCAL_GAME_SPIN_ANIM_FINISHED);
    slotPanel_->singleLineShow();
}

bool GameScene::isBigWin(const ST_SpinResultInfo_V2& result) const {
    return result.win_type >= WIN_BIG && result.win_type <= WIN_SUPER;
}

void GameScene::winAnimation(std::function<void()> over) {
    const auto result = spinResult();
    struct Show {
        const char *skeleton, *skin, *voice;
    };
    constexpr Show kShows[] = {{"spine_bigwin_megawin", "bigwin", "big_win"},
                               {"spine_bigwin_megawin", "megawin", "mega_win"},
                               {"spine_superwin", "", "super_win"}};
    const Show& show = kShows[result.win_type - WIN_BIG];
    SoundMgr::getInstance().playEffect(std::string("sound/") + show.voice + ".mp3");
    Vibrate::start(this, result.win_type);
    auto* coins = FlyAnimationLayer::createWithCC("FlyAnimationLayer", {size().width / 2, 0},
                                                  {size().width / 2, size().height * 0.65f}, {});
    addChild(coins, 30);
    coins->setTargetNum(50 * result.win_type);
    coins->setBomMoveSpeed(50);
    coins->setJiange(25);
    coins->runAnimation();
    showCurtain(show.skeleton, show.skin, "run", result.oneTimeGainMoney, 4, std::move(over));
}

void GameScene::levelUp() {
    isLeveUpThisTime_ = false;
    sendMessage(LOCAL_UI_ACTIVATE_OFF, "", 0, std::make_shared<int>(100));
    SoundMgr::getInstance().playEffect("sound/levelUp_box.mp3");
    auto* curtain = makeCurtain();
    const auto goOn = [this, curtain] {
        const Ptr<Node> kept = curtain;
        curtain->removeFromParent();
        sendMessage(LOCAL_UI_ACTIVATE_ON, "", 0, std::make_shared<int>(1));
        flyCoinsToTopBar(*this, 10, 50, [] { postMoney(MONEY_LEVEL_UP); });
        spinResultNormalHandle();
    };
    auto* box = UISpineAnimationMgr::getInstance().createAnimationToParent(
        curtain, {.skeleton = "spine_game_popup_levelup",
                  .animation = "start",
                  .position = {size().width / 2, size().height / 2}});
    if (!box) return goOn();

    box->onEvent([box, news = readOr<ST_LevelUp>("NetPool/LevelUp", {})](int, const std::string& event) {
        const std::string skeleton = "spine_game_popup_levelup";
        const auto write = [&](const char* bone, Vec2 offset, const std::string& text, const char* font,
                               float scale) {
            Label* label = Label::createWithBitmapFont(font, text);
            label->setPosition(box->bonePosition(skeleton + bone).value_or(Vec2{}) + offset);
            label->setScale(scale);
            label->setOpacity(0);
            label->runAction(act::fadeIn(0.2f));
            box->addChild(label, 2);
        };
        const auto percent = [](float share) {
            return CommonHelper::AmountText(std::round(share * 10000) / 100) + "%";
        };
        constexpr const char* kGold = "slots_yellow_black.fnt";
        if (event == "num1") {
            write("_board", {0, 50}, std::to_string(news.next_level), kGold, 0.8f);
            write("_board", {25, -65}, CommonHelper::AmountText(news.level_up_reward) + " coins", kFont,
                  0.2f);
        } else if (event == "num2") {
            write("_max", {}, CommonHelper::AmountText(news.maxbetamountperline), kFont, 0.25f);
        } else if (event == "num3") {
            write("_24hr", {0, 15}, percent(news.reward_up_per_24), kFont, 0.15f);
            write("_24hr", {0, -25}, CommonHelper::AmountText(news.coinamount_24), kGold, 0.2f);
        } else if (event == "num4") {
            write("_3hr", {0, 20}, percent(news.reward_up_per_3), kFont, 0.15f);
            write("_3hr", {0, -20}, CommonHelper::AmountText(news.coinamount_3), kGold, 0.2f);
        }
    });
    Button* button = Button::create("game_btn_greennormal_up.png", "game_btn_greennormal_down.png", {},
                                    PictureSource::Frame);
    button->setName("LevelUpOK");
    button->setPosition(size().width / 2, 170);
    onPressed(*button, goOn);
    onBackKey(*curtain, goOn);
    Label* text = Label::createWithBitmapFont(kFont, "OK");
    text->setScale(0.4f);
    button->addChild(text);
    text->setNormalizedPosition({0.5f, 0.5f});
    curtain->addChild(button, 5);
}

void GameScene::fiveOfKind() {
    isFiveOfKind_ = false;
    SoundMgr::getInstance().playEffect("sound/5kindof.mp3");
    ImageView* banner = ImageView::create("game_scene_5ofkind_share_bg.png", PictureSource::Frame);
    banner->setAnchor({0, 0.5f});
    banner->setPosition(size().width, size().height * 0.75f);
    banner->runAction(act::sequence(
        {act::moveBy(0.3f, {-600, 0}), act::delay(3), act::moveBy(0.6f, {600, 0}), act::removeSelf()}));
    addChild(banner, 14);
}

ColorLayer* GameScene::makeCurtain() {
    auto* curtain = ColorLayer::create({0, 0, 0, 200});
    swallowTouches(*curtain);
    addChild(curtain, 21);
    return curtain;
}

void GameScene::showCurtain(const std::string& skeleton, const std::string& skin,
                            const std::string& animation, double number, float seconds,
                            std::function<void()> over) {
    ColorLayer* curtain = makeCurtain();
    const Vec2 middle{size().width / 2, size().height / 2};
    auto* figure = UISpineAnimationMgr::getInstance().createAnimationToParent(
        curtain, {.skeleton = skeleton, .animation = animation, .position = middle, .skin = skin});
    if (number > 0) {
        Label* label = Label::createWithBitmapFont("slots_yellow_black.fnt", "0");
        label->setPosition(middle.x, size().height * 0.25f);
        label->runAction(act::progress(seconds * 0.6f, [number](Node& node, float share) {
            static_cast<Label&>(node).setText(
                CommonHelper::AmountText(share < 1 ? std::floor(number * share) : number));
        }));
        curtain->addChild(label, 5);
    }
    if (seconds <= 0) seconds = figure ? figure->animationSeconds(animation) : 0;
    curtain->runAction(act::sequence({act::delay(seconds), act::call([curtain, over = std::move(over)] {
                                          const Ptr<Node> kept = curtain;
                                          curtain->removeFromParent();
                                          over();
                                      })}));
}
