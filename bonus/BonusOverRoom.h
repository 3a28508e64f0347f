#pragma once

#include "bonus/BonusAnswer.h"
#include "common/UIWindow.h"

// A bonus game that lies over the slot room, whose machine goes on when the window has closed.
class BonusOverRoom : public Common::UIWindow {
  public:
    using UIWindow::UIWindow;
    bool initUI() override;
    bool initMsg() override;
    void onExit() override;

  protected:
    virtual bool creatBg() = 0;     // the game is open: `answer_` says how it stands
    virtual void settlement() = 0;  // it has been played to its end before
    virtual void answered() = 0;    // to the latest pick

    void pick(int thing);
    void pick(int thing, int room);  // the same in the name of another room
    // The player has seen everything. The room takes the spin for a usual one from here on.
    void finish();

    BonusAnswer answer_;

  private:
    bool isFinished_ = false;
};
