#pragma once

#include "common/UIWindow.h"
#include "engine/Layer.h"

// The lobby: pages of rooms under the top bar.
class LobyScene : public Common::UIWindow {
  public:
    static engine::Scene* createScene();
    LobyScene();
    bool initUI() override;
    void onEnter() override;

  private:
    void addPages();
    void turn(int direction);
    void showPage();

    engine::PageView* pages_ = nullptr;
    engine::Button* previous_ = nullptr;
    engine::Button* next_ = nullptr;
    std::vector<engine::ImageView*> dots_;
};
