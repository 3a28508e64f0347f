// What the slot room does with the result of a spin, once the machine has shown it.
#include <algorithm>
#include <utility>

#include "common/DataPool.h"
#include "net/MoneyPool.h"
#include "presentation/News.h"
#include "slot/Banners.h"
#include "slot/GameScene.h"
#include "slot/OptionBar.h"
#include "slot/SpinPanel.h"
#include "slot/WinShow.h"

using namespace engine;
using namespace Common;

namespace {

constexpr int kShowZ = 21, kLevelUpZ = 1001;

bool hasFlyingSymbol(const ST_SpinResultInfo_V2& result) {
    const auto& reels = result.map_info.roll_info;
    return std::any_of(reels.begin(), reels.end(), [](const ST_ResultRollInfo& reel) {
        return std::any_of(reel.card_info.begin(), reel.card_info.end(),
                           [](const ST_ResultCardInfo& card) { return card.flyto != -1; });
    });
}

}  // namespace

// Read anew at each use: the machine may change it while it shows it.
ST_SpinResultInfo_V2 GameScene::spinResult() const { return kept<ST_SpinResultInfo_V2>(); }

void GameScene::takeResult() {
    using enum OptionBar::SpinButton;
    unschedule("answer");
    hasResult_ = hasSpun_ = true;
    shownWin_ = 0;
    const bool isFlying = hasFlyingSymbol(spinResult());  // such a spin isn't cut short
    if (isInFreeSpin_) return bar_->show(FreeSpins, !isFlying);
    if (autoSpinTimes_ != 0) return bar_->show(StopSeries, true);
    const bool isLast = widget("AutoSpinStopButton")->visible();  // of a series: it says that none is left
    if (!isFlying) bar_->show(isLast ? StopSeries : Stop, true);
}

void GameScene::showWin() {
    const double win = spinResult().oneTimeGainMoney;
    const double more = win - std::exchange(shownWin_, win);
    isInFreeSpin_ ? bar_->addWin(more, win) : bar_->countWin(win);
    if (slotPanel_->owesCoins()) return;
    // A factor's share of the coins comes when the machine has shown the factor.
    MoneyPool::getInstance().showPart(MONEY_SPIN_WIN, more);
    sendMessage(LOCAL_TOPBAR_UPDATE_MONEY);
}

// The machine may not yet have told what it won.
void GameScene::cutShowShort() {
    slotPanel_->clearShowAnimation();
    if (shownWin_ != spinResult().oneTimeGainMoney) showWin();
}

void GameScene::spinResultHandle() {
    isSpining_ = true;          // no other spin until this one has been dealt with
    postMoney(MONEY_SPIN_WIN);  // all of it, whatever the machine has told
    const auto goOn = [this] { spinResultTypeHandle(); };
    const auto result = spinResult();
    WinShow::isDue(result) ? winAnimation(result, goOn) : goOn();
}

void GameScene::winAnimation(const ST_SpinResultInfo_V2& result, std::function<void()> over) {
    addChild(make<WinShow>(result.win_type, result.oneTimeGainMoney, std::move(over)), kShowZ);
}

void GameScene::spinResultTypeHandle() {
    const auto result = spinResult();
    if (result.result_type == RESULT_BONUS) return slotPanel_->bonusCardsShow();
    if (result.result_type == RESULT_SCATTER) return slotPanel_->scatterCardsShow();
    if (result.freespinnum >= 1) return freeSpin();
    isInFreeSpin_ ? spinResultFreeSpinHandle() : spinResultNormalHandle();
}

void GameScene::spinResultNormalHandle() {
    if (News::getInstance().waits(LOCAL_UPDATE_LEVEL_UP))
        return popUpLevelUp([this] { spinResultNormalHandle(); });
    if (autoSpinTimes_ != 0) return autoSpin();
    const auto result = spinResult();
    bar_->spinOver(result.oneTimeGainMoney > 0 && result.freespin_num_all < 1);
    sendMessage(LOCAL_GAME_TOPBARLIGHT_OFF);
    sendMessage(LOCAL_GAME_SPIN_ANIM_FINISHED);
    // Over the choice of automatic spins it would hide keys: then it comes with the next spin.
    if (!widget("AutoSpinBar")->visible() && std::exchange(isFiveOfKind_, false)) showFiveOfKind(*this);
    slotPanel_->singleLineShow();
    openControls();
}

void GameScene::popUpLevelUp(std::function<void()> over) {
    UIWindow* dialog = News::getInstance().open(LOCAL_UPDATE_LEVEL_UP);
    if (!dialog) {
        postMoney(MONEY_LEVEL_UP);
        return over();
    }
    dialog->onClosed(std::move(over));
    addChild(dialog, kLevelUpZ);
}
