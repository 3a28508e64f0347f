// How a spin of the slot room begins: by the button, by itself in a series, or for free.
#include <utility>

#include "common/DataPool.h"
#include "common/UIManger.h"
#include "net/MoneyPool.h"
#include "presentation/DialogManager.h"
#include "presentation/LoadingLayer.h"
#include "presentation/Modal.h"
#include "presentation/News.h"
#include "presentation/Sound.h"
#include "slot/Banners.h"
#include "slot/GameScene.h"
#include "slot/OptionBar.h"
#include "slot/SpinPanel.h"

using namespace engine;
using namespace Common;

namespace {

constexpr double kBreath = 0.25;  // seconds between the spins of a series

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

// Nothing turns any more. In a series the button still ends that.
void GameScene::lockStopButton() {
    if (!isSpining_) return;
    if (isInFreeSpin_) return bar_->show(OptionBar::SpinButton::FreeSpins, false);
    if (autoSpinTimes_ != 0) return;
    for (const char* button : {"SpinStopButton", "AutoSpinStopButton"})
        widget(button)->setEnabled(false);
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
    if (currentRoom() != room_.room_id) return onceHere([this, start] { beginSpin(start); });
    auto* spin = edit<ST_SpinInfo>("GameScene::spin");
    if (!spin) return comeToRest();
    // He has seen all that is to be seen: no window and no flight withholds coins any more.
    if (!start.isFree && !start.isNext) MoneyPool::getInstance().release(News::getInstance().coinsToCome());
    cost_ = start.isFree ? 0 : bar_->stake().total();
    if (cost_ > MoneyPool::getInstance().latest()) return moneyWarningHandle();

    spin->spin_type = start.type;
    spin->auto_spin_count = autoSpinTimes_;
    hasResult_ = false;
    DialogManager::getInstance().setIsCanShow(false);
    bar_->lock();
    // The series that lasts longest lets the player read it.
    bar_->lockPayTable(start.isFree || autoSpinTimes_ >= 0);
    if (start.isFree) {
        bar_->showFreeSpins(spinResult().freespinnum);
    } else {
        playRoomMusic();
        if (autoSpinTimes_ != 0 || start.isNext) bar_->showAutoSpins(autoSpinTimes_);
    }
    bar_->spinBegins();
    slotPanel_->clearShowAnimation();
    hideFiveOfKind(*this);
    if (std::exchange(isFiveOfKind_, false)) {
        showFiveOfKind(*this);
    } else if (start.isNext) {
        // A series has no rest in which the news could tell of a new room.
        showOverScene(News::getInstance().open(LOCAL_UNLOCK_ROOM_MESSAGE), News::kBannerZ);
    }
    if (start.isFree || !start.isNext) sendMessage(LOCAL_GAME_TOPBARLIGHT_ON);
    sendMessage(LOCAL_GAME_SPIN_BEGIN, ST_SpinInfo::kPath, start.isFree || start.isNext ? kBreath : 0);
}

// On the way to another room, which may still refuse him, the server takes no spin of this one.
void GameScene::onceHere(std::function<void()> goOn) {
    scheduleOnce("spin", kBreath, [this, goOn = std::move(goOn)](float) {
        currentRoom() == room_.room_id ? goOn() : onceHere(goOn);
    });
}

// Message 151 has gone to the server, and with it the stake.
void GameScene::spinSent() {
    if (currentRoom() != room_.room_id)
        return onceHere([this] { sendMessage(LOCAL_GAME_SPIN_BEGIN, ST_SpinInfo::kPath); });
    scheduleOnce("answer", kAnswerWithin, [this](float) { sendMessage(MSG_SERVER_ERROR); });
    MoneyPool::getInstance().stake(cost_);
    sendMessage(LOCAL_TOPBAR_UPDATE_MONEY);
}

// Too few coins for the stake: the shop has some. Who can't pay the least one either gets a better offer.
void GameScene::moneyWarningHandle() {
    const bool isPoor = MoneyPool::getInstance().latest() <= bar_->stake().least();
    comeToRest();
    auto& dialogs = DialogManager::getInstance();
    dialogs.setIsCanShow(false);
    const auto allow = [&dialogs] { dialogs.setIsCanShow(true); };
    const auto show = [&dialogs, isPoor, allow] {
        dialogs.goOn();
        isPoor ? queueWindow("PopUpShopTwo", "PopUpShoTwo") : queueWindow("PopUpShopOne", "PopUpShopOne");
        allow();
    };
    waitFor(LOCAL_TOPBAR_GET_STORE_INFO_BEGIN, show, allow, allow);
}

// It can't go on: a series ends, and the last spin, whose wins may still be shown, with it.
void GameScene::comeToRest() {
    autoSpinTimes_ = 0;
    if (!hasResult_) return openControls();
    cutShowShort();
    spinResultNormalHandle();
}

void GameScene::openControls() {
    isSpining_ = hasResult_ = false;
    SoundMgr::getInstance().pauseMusic();  // also that of a bonus game after which no spin goes on
    bar_->open();
    DialogManager::getInstance().setIsCanShow(true);
}
