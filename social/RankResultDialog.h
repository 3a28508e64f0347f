#pragma once

#include "common/UIWindow.h"

// What the player won when a tournament of his room is over: ST_RankResult.
class RankResultDialog : public Common::UIWindow {
  public:
    explicit RankResultDialog(const std::string& name) : UIWindow(name) {}
    bool initUI() override;

  private:
    void addCup(engine::Node& panel);
    static engine::Button* addButton(engine::Node& panel, const char* name, const char* color,
                                     const char* text, engine::Vec2 place);
    void collect(double reward, const engine::Node& button);
    void showHistory();
};
