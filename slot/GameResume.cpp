// What is still open for the room when the player comes back to it, asked step by step: a bonus game, its
// balance, a double-up game, the last spin. After a bonus game it goes the same way.
#include "common/DataPool.h"
#include "net/BonusRecords.h"
#include "presentation/LoadingLayer.h"
#include "presentation/Modal.h"
#include "presentation/Notices.h"
#include "presentation/SceneTransfer.h"
#include "presentation/Sound.h"
#include "slot/GameScene.h"
#include "slot/OptionBar.h"
#include "slot/SpinPanel.h"
#include "slot/WinShow.h"

using namespace engine;
using namespace Common;

namespace {

constexpr const char* kBonusRoom = "LocalPool/BonusGameStart";

}  // namespace

// The server hears what will be asked while the welcome still plays.
void GameScene::askAhead() {
    for (const int question :
         {LOCAL_BONUS_GAME_GET_IS_BONUS, LOCAL_GAME_BONUS_BALANCE, LOCAL_DOUBLE_GAME_GET_IS_RECOVER}) {
        early_[question] = std::nullopt;
        for (const bool isYes : {true, false}) {
            regMessage(question + (isYes ? 1 : 2), [this, question, isYes](const Telegram&) {
                if (early_.count(question)) early_[question] = isYes;
            });
        }
        sendMessage(question, kCurrentRoom);
    }
}

void GameScene::ask(int question, std::function<void()> yes, std::function<void()> no) {
    const auto early = early_.extract(question);
    if (early && early.mapped()) return *early.mapped() ? yes() : no();
    // Else the machine would forget what it has collected, and offer prizes that ask for a higher stake.
    const auto unanswered = [this] {
        slotPanel_->updateData();
        comeToRest();
    };
    waitFor(question, yes, no, unanswered, {.send = !early, .path = kCurrentRoom});
}

// --- the bonus game

void GameScene::checkBonusGame() {
    ask(
        LOCAL_BONUS_GAME_GET_IS_BONUS, [this] { offerBonusGame(); }, [this] { requestBonusBalance(); });
}

void GameScene::offerBonusGame(int z) {
    auto* notice =
        WarningDialog::create("GoToBonusGameScene", WARNING_CONTINUE_BONUS, [this] { goToBonusGame(); });
    if (!showOverScene(notice, z)) requestBonusBalance();
}

void GameScene::goToBonusGame() {
    if (autoSpinTimes_ < 0) autoSpinTimes_ = 0;  // that was what they waited for
    early_.clear();                              // what was answered before the game
    store(kBonusRoom, room_.room_id);
    const auto start = [this] { slotPanel_->startBonusGame([this] { requestBonusBalance(); }); };
    const auto no = [this] { requestBonusBalance(); };
    // Without an answer it is offered again: below the notice that says so.
    const auto again = [this] { offerBonusGame(WaitOptions().z - 1); };
    waitFor(LOCAL_BONUS_GAME_GET_START_BONUS, start, no, again, {.path = kBonusRoom});
}

void GameScene::requestBonusBalance() {
    const auto check = [this] { checkBonusBalance(); };
    ask(LOCAL_GAME_BONUS_BALANCE, check, check);
}

void GameScene::checkBonusBalance() {
    sendMessage(LOCAL_GAME_BONUS_BALANCE_FINISHED, kCurrentRoom);
    store(ST_IsReturnFromBonus{});
    auto balance = kept<ST_BonusBalance>();
    if (balance.is_balanced && balance.room_id == room_.room_id) {
        balance.is_balanced = false;  // once
        store(balance);
        auto result = spinResult();
        result.oneTimeGainMoney = balance.money;
        result.win_type = balance.win_type;
        // An ordinary win is only the player's: it isn't the spin's, which may be doubled.
        if (WinShow::isDue(result)) {
            if (balance.money > 0) {
                store(result);
                shownWin_ = 0;
                sendMessage(LOCAL_GAME_UPDATET_WINMONEY);
            }
            return winAnimation(result, [this] { afterBonusGame(); });
        }
    }
    afterBonusGame();
}

// A game on the reels is a part of its spin, which goes on.
void GameScene::afterBonusGame() {
    if (!slotPanel_->isBonusOnChess() || !hasSpun_) return checkDoubleGame(true);
    auto result = spinResult();
    result.result_type = RESULT_NORMAL;
    result.win_type = WIN_ORDINARY;
    store(result);
    spinResultTypeHandle();
}

// --- double-up

// Is one still open, or else, may the last win be doubled?
void GameScene::checkDoubleGame(bool recover) {
    if (!recover) {
        const auto play = [this] { goToDoubleGame({}); };
        const auto refused = [this] { bar_->offerDouble(false); };
        return void(waitFor(LOCAL_DOUBLE_GAME_GET_IS_DOUBLE, play, refused, {}, {.path = kCurrentRoom}));
    }
    const auto goOn = [this] { checkResume(); };
    // What the player makes of the last win is that spin's from then on.
    const auto play = [this, goOn] {
        store(room_.last_spin_info);
        goToDoubleGame([this, goOn] {
            room_.last_spin_info.oneTimeGainMoney = spinResult().oneTimeGainMoney;
            goOn();
        });
    };
    ask(LOCAL_DOUBLE_GAME_GET_IS_RECOVER, play, goOn);
}

void GameScene::goToDoubleGame(std::function<void()> over) {
    bar_->offerDouble(false);
    playSound("sound/button_close.mp3");
    openOverScene("DoubleGameLayer", std::move(over));
}

// --- the last spin

void GameScene::checkResume() {
    slotPanel_->updateData();
    // A bonus game on the reels may have brought some.
    if (const ST_RoomInfo* now = findRoom(room_.room_id)) room_.free_spin_num = now->free_spin_num;
    ST_SpinResultInfo_V2 result = room_.last_spin_info;
    result.room_id = room_.room_id;
    result.win_type = WIN_ORDINARY;
    result.result_type = RESULT_NORMAL;
    result.freespinnum = room_.free_spin_num;
    result.freespin_num_all = room_.freespin_num_all;
    result.freespin_money = room_.free_spin_money;
    result.freeSpin_cur = 0;
    const bool hasFreeSpins = room_.free_spin_num > 0;
    isInFreeSpin_ = hasFreeSpins || result.freespin_num_all > 0;
    // Its lines wouldn't fit: the reels lack what flew or changed, or show any symbols.
    if (isInFreeSpin_) result.line_info.clear();
    const auto keep = [&] {
        store(result);
        slotPanel_->setSpinResultInfo(result);
    };
    keep();
    shownWin_ = result.oneTimeGainMoney;
    isSpining_ = hasResult_ = true;
    if (result.is_need_select_mul) bar_->recallWin(result.oneTimeGainMoney);
    if (isInFreeSpin_) {
        bar_->beginSeries(room_.free_spin_money);
        bar_->showFreeSpins(room_.free_spin_num);
    }
    if (isInFreeSpin_ || result.is_need_select_mul) playRoomMusic();
    if (slotPanel_->recoverResultHandle()) return;
    if (result.is_need_select_mul)
        return slotPanel_->resultMultipleSelectUIHandle([this] { spinResultHandle(); });
    if (!room_.is_selected_freespin_type) {
        // They may have been won during others: those are left, and what they have brought stays in sight.
        const int won = room_.last_spin_info.freeSpin_cur;
        result.result_type = RESULT_SCATTER;
        result.freeSpin_cur = won > 0 ? won : room_.free_spin_num;
        result.freespin_num_all = 0;
        keep();
        return onCurtain(&SpinPanel::freeSpinStartUIHandle, [this] { freeSpin(); });
    }
    if (hasFreeSpins) return freeSpin();
    isInFreeSpin_ ? spinResultFreeSpinHandle() : openControls();
    offerVideo();
}
