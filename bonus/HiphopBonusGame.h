#pragma once

#include "bonus/BonusTalk.h"
#include "common/UIWindow.h"

// The hip-hop machine's bonus game, a scene: a turntable that is turned once. Its pins flick the pointer, and
// the sector at the pointer is won.
class HiphopBonusGame : public Common::UIWindow {
  public:
    HiphopBonusGame();
    bool initUI() override;
    void onExit() override;
    void update(float elapsed) override;

  private:
    void creatBg();
    void onSpinButton(engine::Widget& button);
    void answered();
    void settlement();
    void settlementGet();

    BonusTalk talk_;
    BonusAnswer answer_;  // the latest
    engine::Ptr<engine::Node> table_;
    float restRotation_ = 0;  // of the pointer
    int lastPin_ = 0;         // that touched it
};
