// How a spin of the slot room begins: by the button, by itself in a series, or for free.
#include <utility>

#include "common/DataPool.h"
#include "common/UIManger.h"
#include "net/AccountRecords.h"
#include "net/MoneyPool.h"
#include "presentation/DialogManager.h"
#include "presentation/LoadingLayer.h"
#include "presentation/Sound.h"
#include "slot/Banners.h"
#include "slot/GameScene.h"
#include "slot/OptionBar.h"
#include "slot/SpinPanel.h"

using namespace engine;
using namespace Common;

namespace {

constexpr double kBreath = 0.25;  // seconds between the spins of a series
constexpr const char* kUser = "NetPool/UserInfo";

}  // namespace

void GameScene::onSpinButton(TouchEventType type) {
    if (type == TouchEventType::BEGAN) {
        playRoomSound("_spin");
        bar_->showAutoSpinChoice(false);
        holdingTiming_ = 0;
    }
    if (type != TouchEventType::ENDED && type != TouchEventType::CANCELED) return;
    const bool wasHeld = holdingTiming_ < 0;
    holdingTiming_ = -1;
    if (type == TouchEventType::ENDED && !wasHeld && !isSpining_) beginSpin({});
}

void GameScene::stopReels(const std::string& button) {
    playSound("sound/spin_stop_1.mp3");
    slotPanel_->stopImmdiately();
    if (button != "FreeSpinButton") autoSpinTimes_ = 0;
    if (Widget* pressed = widget(button)) pressed->setEnabled(false);
}

void GameScene::startAutoSpins(int times) {
    playRoomSound("_spin");
    bar_->showAutoSpinChoice(false);
    autoSpinTimes_ = times;
    if (!isSpining_) beginSpin({});
}

void GameScene::autoSpin() {
    --autoSpinTimes_;
    beginSpin({.isNext = true});
}

void GameScene::beginSpin(const SpinStart& start) {
    isSpining_ = true;
    // On the way to another room, which may still refuse him, the server takes no spin of this one.
    if (readOr("LocalPool/CurRoomID", 0) != room_.room_id)
        return scheduleOnce("spin", kBreath, [this, start](float) { beginSpin(start); });
    auto* spin = edit<ST_SpinInfo>(kSpinInfo, "GameScene::spin");
    const auto* user = peek<ST_UserInfo>(kUser, "GameScene::spin");
    if (!spin || !user) return comeToRest();
    cost_ = start.isFree ? 0 : bar_->stake().total();
    if (cost_ > user->money) return moneyWarningHandle();

    spin->spin_type = start.type;
    spin->auto_spin_count = autoSpinTimes_;
    hasResult_ = false;
    DialogManager::getInstance().setIsCanShow(false);
    bar_->lock();
    if (start.isFree) {
        bar_->showFreeSpins(spinResult().freespinnum);
    } else {
        playRoomMusic();
        if (autoSpinTimes_ != 0 || start.isNext) bar_->showAutoSpins(autoSpinTimes_);
    }
    bar_->spinBegins();
    slotPanel_->clearShowAnimation();
    if (std::exchange(isFiveOfKind_, false)) showFiveOfKind(*this);
    if (start.isFree || !start.isNext) sendMessage(LOCAL_GAME_TOPBARLIGHT_ON);
    sendMessage(LOCAL_GAME_SPIN_BEGIN, kSpinInfo, start.isFree || start.isNext ? kBreath : 0);
}

// Message 151 has gone to the server, and with it the stake.
void GameScene::spinSent() {
    scheduleOnce("answer", kAnswerWithin, [this](float) { sendMessage(MSG_SERVER_ERROR); });
    auto* user = edit<ST_UserInfo>(kUser, "GameScene::spinUseMoney");
    if (!user || cost_ <= 0 || readOr("LocalPool/CurRoomID", 0) != room_.room_id) return;
    user->money -= cost_;
    MoneyPool::getInstance().charge(cost_);
    sendMessage(LOCAL_TOPBAR_UPDATE_MONEY);
}

// Too few coins for the stake: the shop has some. Who can't pay the least one either gets a better offer.
void GameScene::moneyWarningHandle() {
    const bool isPoor = readOr<ST_UserInfo>(kUser, {}).money <= bar_->stake().least();
    comeToRest();
    SoundMgr::getInstance().pauseMusic();
    auto& dialogs = DialogManager::getInstance();
    dialogs.setIsCanShow(false);
    const auto allow = [&dialogs] { dialogs.setIsCanShow(true); };
    const auto show = [isPoor, allow] {
        isPoor ? queueWindow("PopUpShopTwo", "PopUpShoTwo") : queueWindow("PopUpShopOne", "PopUpShopOne");
        allow();
    };
    waitFor(LOCAL_TOPBAR_GET_STORE_INFO_BEGIN, show, allow, allow);
}

// It can't go on: a series ends, and the last spin, whose wins may still be shown, with it.
void GameScene::comeToRest() {
    autoSpinTimes_ = 0;
    hasResult_ ? spinResultNormalHandle() : openControls();
}

void GameScene::openControls() {
    isSpining_ = hasResult_ = false;
    bar_->open();
    DialogManager::getInstance().setIsCanShow(true);
    askForRating();
}
