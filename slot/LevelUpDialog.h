#pragma once

#include "common/UIWindow.h"
#include "net/NoticeRecords.h"

namespace skeleton {
class SkeletonAnimation;
}

// Tells the player of his new level: the coins it brings, the new highest bet, and what the gifts hold now.
// With the button the coins fly to the top bar.
class LevelUpDialog : public Common::UIWindow {
  public:
    explicit LevelUpDialog(std::string name);
    bool initUI() override;

  private:
    void write(skeleton::SkeletonAnimation& board, const std::string& event);
    void addButtons(skeleton::SkeletonAnimation& board);
    void leave(const engine::Node& from);
    ST_LevelUp news_;
    bool shares_ = false;
};
