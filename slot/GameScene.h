#pragma once

#include <map>
#include <optional>

#include "common/UIWindow.h"
#include "engine/Layer.h"
#include "net/RequestRecords.h"
#include "net/RoomRecords.h"

class OptionBar;
class SpinPanel;

// The slot room: the player chooses his stake, spins, sees what the server dealt and what he won.
//
// A spin goes: button → 151 → the server's answer, 152 → the reels stop; 172 opens the controls at once when
// nothing more can come of it → the wins were shown, 154 → a big win's show → free spins or a bonus game, if
// any (155, 156) → the next one of a series, or rest.
class GameScene : public Common::UIWindow {
  public:
    // Of the current room; null, with a notice, when it has no machine here.
    static engine::Scene* createScene();
    GameScene();

    bool initUI() override;
    bool initMsg() override;
    bool bindUICallback() override;
    void onEnter() override;
    void onExit() override;
    void update(float elapsed) override;

  private:
    struct SpinStart {
        bool isFree = false;
        bool isNext = false;  // of a series: it follows after a breath
        int type = -1;        // others are orders of developers
    };
    void listenToOffers();
    void offerVideo();  // that the server has announced
    engine::Node* waysOutOfAutoSpinChoice();
    bool hasBonusGame() const;
    void welcome();
    void playRoomSound(const char* name);
    void playRoomMusic();

    // --- a spin begins (GameSpin.cpp)
    void onSpinButton(engine::TouchEventType type);
    void stopReels(const std::string& button);
    void lockStopButton();
    void startAutoSpins(int times);
    void autoSpin();
    void beginSpin(const SpinStart& start);
    void spinSent();
    void onceHere(std::function<void()> goOn);
    void moneyWarningHandle();
    void comeToRest();
    void openControls();

    // --- and has its result (GameResult.cpp)
    ST_SpinResultInfo_V2 spinResult() const;
    void takeResult();
    void showWin();
    void cutShowShort();
    void spinResultHandle();
    void spinResultTypeHandle();
    void spinResultNormalHandle();
    void winAnimation(const ST_SpinResultInfo_V2& result, std::function<void()> over);
    void popUpLevelUp(std::function<void()> over);

    // --- free spins (GameFreeSpins.cpp)
    static void forgetToldSeries(int room);
    void spinResultFreeSpinHandle();
    void freeSpin();
    using FreeSpinShow = void (SpinPanel::*)(engine::Node&, std::function<void()>);
    void onCurtain(FreeSpinShow show, std::function<void()> next);

    // --- what is still open for the room (GameResume.cpp)
    void askAhead();
    void ask(int question, std::function<void()> yes, std::function<void()> no);
    void checkBonusGame();
    void offerBonusGame(int z = 1000);
    void goToBonusGame();
    void requestBonusBalance();
    void checkBonusBalance();
    void afterBonusGame();
    void checkDoubleGame(bool recover);
    void goToDoubleGame(std::function<void()> over);
    void checkResume();

    ST_RoomInfo room_;
    OptionBar* bar_ = nullptr;
    SpinPanel* slotPanel_ = nullptr;
    std::map<int, std::optional<bool>>
        early_;               // questions that the server has been asked ahead, with its answer
    double cost_ = 0;         // of the spin that begins
    double shownWin_ = 0;     // of the last one: the machine may add to it while it shows it
    bool isSpining_ = false;  // no other may begin
    bool hasResult_ = false;  // of this spin, not yet dealt with
    bool hasSpun_ = false;    // since the room was entered
    bool isInFreeSpin_ = false;
    bool isFiveOfKind_ = false;
    bool isWatchVideo_ = false;  // the server has a video to offer
    int autoSpinTimes_ = 0;      // still to come; below 0: until a bonus game
    double holdingTiming_ = -1;  // seconds that the spin button has been held
};
