#pragma once

#include "common/UIWindow.h"
#include "net/ActivityRecords.h"

// The prize wheel. The server has chosen the prize when the wheel begins to turn; the player takes it with
// the collect button, and may be offered another turn.
class TurntableDialog : public Common::UIWindow {
  public:
    explicit TurntableDialog(std::string name);

    bool initUI() override;
    void onEnter() override;
    void update(float elapsed) override;

  private:
    void writePrizes(int dividedBy);
    void announceMultiplier();
    void spin();
    void turnTo(int sector);
    void showPrize();
    void showWin();
    void collect();
    void collected();
    void play(const char* frames, int count, engine::Vec2 place, double scale = 1);

    ST_ActivityInfo wheel_;
    engine::Node* panel_ = nullptr;
    engine::Node* round_ = nullptr;
    engine::Node* arrow_ = nullptr;
    engine::Widget* spinButton_ = nullptr;
    engine::Widget* collectButton_ = nullptr;
    int lastPeg_ = 0;  // that the pointer touched
};
