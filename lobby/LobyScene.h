#pragma once

#include "common/UIWindow.h"
#include "engine/Layer.h"

// The lobby: pages of rooms between the two bars.
class LobyScene : public Common::UIWindow {
  public:
    static engine::Scene* createScene();
    LobyScene();
    bool initUI() override;
    bool initMsg() override;
    void onEnter() override;

  private:
    void addBackground();
    void addPages();
};
