#pragma once

#include "engine/Application.h"

// The game as a program: builds what must exist before the first scene, and stops and resumes with its
// window.
class GameApp : public engine::Application {
  public:
    bool launched() override;
    void enteredBackground() override;
    void enteredForeground() override;

  private:
    void initData();
    void initRes();
    void finishInit();
};
