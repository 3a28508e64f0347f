#pragma once

#include "bonus/BonusTalk.h"
#include "common/UIWindow.h"

// A bonus game that lies over the slot room, whose machine goes on when the window has closed.
class BonusOverRoom : public Common::UIWindow {
  public:
    explicit BonusOverRoom(std::string name);
    bool initUI() override;
    void onExit() override;

  protected:
    virtual bool creatBg() = 0;     // the game is open: `answer_` says how it stands
    virtual void settlement() = 0;  // shows what was won
    virtual void answered() = 0;    // to the latest pick
    // The game was played to its end before, and the player hasn't seen it.
    virtual bool showEnded();

    void pick(int thing);
    void pick(int thing, int room);  // the same in the name of another room
    // The player has seen everything. The room takes the spin for a usual one from here on.
    void finish();

    BonusAnswer answer_;

  private:
    BonusTalk talk_;
};
