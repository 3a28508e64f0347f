#pragma once

#include "common/UIWindow.h"

// Shows a polygon sprite, for trying it out.
class TestScene : public Common::UIWindow {
  public:
    static engine::Scene* createScene();
    TestScene() : UIWindow("TestScene") {}

    bool initUI() override;
};
