#pragma once

#include "engine/Application.h"

// The game as a program: builds what must exist before the first scene, and stops and resumes with its
// window.
class GameApp : public engine::Application {
  public:
    bool launched() override;
    void enteredBackground() override;
    void enteredForeground() override;

    // Before the launch: slot rooms get a bar that asks for certain spins.
    void addTestBar() { hasTestBar_ = true; }

  private:
    void initData();
    void initRes();
    void finishInit();
    bool hasTestBar_ = false;
};
