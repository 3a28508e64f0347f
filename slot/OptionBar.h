#pragma once

#include <functional>
#include <string>

#include "common/UIWindow.h"
#include "slot/Stake.h"

// The bar at the foot of the slot room: the stake, what was won, and the button that spins. The player
// changes the stake here; what the buttons of the spin do is the room's.
class OptionBar : public Common::UIWindow {
  public:
    // The button at the right end, by what it does now.
    enum class SpinButton { Start, Stop, StopSeries, FreeSpins };

    // `stakeChanged` hears whether the player was choosing lines.
    OptionBar(const ST_RoomInfo& room, std::function<void(bool ofLines)> stakeChanged);
    bool initUI() override;
    bool bindUICallback() override;
    void update(float elapsed) override;

    const Stake& stake() const { return stake_; }
    void showStake();

    // --- controls
    void lock();  // nothing can be chosen, nor a spin begun
    void lockPayTable(bool locked);
    void open();
    void show(SpinButton button, bool enabled);
    // The next of a series begins; its button is enabled once the reels can be stopped.
    void showAutoSpins(int left);  // below 0: until a bonus game
    void showFreeSpins(int left);
    bool showAutoSpinChoice(bool shown);  // whether that changes anything
    void dropUntilBonus();                // no bonus game can end a series here

    // --- what was won
    void spinBegins();
    void countWin(double win);
    void recallWin(double win);  // the player has seen it grow before he left
    void offerDouble(bool offered);
    void spinOver(bool hasWon);
    // A series of free spins adds up what they bring.
    void announceSeries();  // the win that came with it stays in sight
    void beginSeries(double soFar);
    // `more` of it is new to the sum: a machine may add to a spin's win while it shows it.
    void addWin(double more, double win);
    void endSeries();

  private:
    void lockStake(bool locked);
    void countTo(double from, double to);

    Stake stake_;
    std::function<void(bool)> stakeChanged_;
    int base_;  // of a room that plays for multiples of it
    bool hasLineChoice_;
    bool isSeries_ = false;
    double from_ = 0, to_ = 0, elapsed_ = 0;  // the win's count-up
    bool clears_ = false;                     // what is shown is an earlier spin's
};
