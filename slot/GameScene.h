#pragma once

#include "common/UIWindow.h"
#include "engine/Layer.h"
#include "net/RequestRecords.h"
#include "net/RoomRecords.h"

class SpinPanel;

// The slot room: the player chooses his stake, spins, sees what the server dealt and what he won. One spin
// goes spin button → 151 → 152 → reels stop → 154 → the result's own show → open controls.
class GameScene : public Common::UIWindow {
  public:
    static engine::Scene* createScene();  // null when "LocalPool/CurRoomID" names no machine
    GameScene();

    bool initUI() override;
    bool initMsg() override;
    bool bindUICallback() override;
    void onEnter() override;
    void update(float elapsed) override;

  private:
    // What kind of spin begins.
    struct SpinStart {
        bool charge = true;
        double delay = 0;
    };
    // --- stake
    double stake() const;
    void stepBet(int direction);
    void stepLines(int direction);
    void onMaxBetButton();
    void showStake();
    void spinUseMoney(double amount);
    // --- spin
    void onSpinButton(engine::TouchEventType type);
    void beginSpin(const SpinStart& start);
    void lockControls(bool lock);
    void openControls();
    void showSpinButton(const char* name);
    void autoSpin();
    void startAutoSpins(int times);
    void closeAutoSpinBar();
    // --- free spins
    void spinResultFreeSpinHandle();
    void freeSpin();
    void showFreeSpinButton(int left);
    std::function<void()> behind(engine::ColorLayer* layer, std::function<void()> next);
    // --- what is open when the player comes back
    void checkBonusGame();
    void goToBonusGame();
    void requestBonusBalance();
    void checkBonusBalance();
    void afterBonusGame();
    void checkDoubleGame(bool recover);
    void goToDoubleGame();
    void checkResume();
    // --- result
    ST_SpinResultInfo_V2 spinResult() const;
    void spinResultHandle();
    void spinResultTypeHandle();
    void spinResultNormalHandle();
    void winAnimation(std::function<void()> over);
    bool isBigWin(const ST_SpinResultInfo_V2& result) const;
    void levelUp();
    void fiveOfKind();
    void showWin(double amount, bool continues);
    void settleBalance();
    engine::ColorLayer* makeCurtain();
    // A darkened screen with a figure and a number on it, gone after its time.
    void showCurtain(const std::string& skeleton, const std::string& skin, const std::string& animation,
                     double number, float seconds, std::function<void()> over);

    ST_RoomInfo room_;
    ST_SpinInfo spin_;
    SpinPanel* slotPanel_ = nullptr;
    bool isSpining_ = false;
    bool hasSpun_ = false;  // since the room was entered
    bool isInFreeSpin_ = false;
    bool isLeveUpThisTime_ = false;
    bool isFiveOfKind_ = false;
    int autoSpinTimes_ = 0;
    double holdingTiming_ = -1;  // seconds that the spin button has been held
    double winFrom_ = 0, winTo_ = 0, winElapsed_ = 0;
};
