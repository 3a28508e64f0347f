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
    struct Award;
    static const Award kAwards[];
    void checkAward();
    void showAward(const Award& award);
    static void showAdvert();
    void addBackground();
    void addPages();
    void addPageButtons();
    void turn(int direction);
    void showPage();

    engine::PageView* pages_ = nullptr;
    std::vector<engine::ImageView*> dots_;
};
