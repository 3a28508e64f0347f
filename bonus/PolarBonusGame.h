#pragma once

#include <array>

#include "bonus/BonusOverRoom.h"
#include "engine/Widgets.h"
#include "skeleton/SkeletonAnimation.h"

// The polar machine's bonus game: seven penguins know a factor each. The player asks some of them, and gets
// what his coins were worth as often as they say together, and once more.
class PolarBonusGame : public BonusOverRoom {
  public:
    using BonusOverRoom::BonusOverRoom;

  private:
    struct Penguin {
        engine::Widget* area;
        engine::BitmapText* label;
        skeleton::SkeletonAnimation* figure;
    };
    bool creatBg() override;
    bool showEnded() override;
    void answered() override;
    void settlement() override;
    void touchCallback(size_t index);
    void enableBtn(bool enabled);
    Penguin* untaken(const BonusThing& thing);  // null when it has spoken
    Penguin* take(const BonusThing& thing);     // null when it was taken before
    std::string won() const;
    void fly(const Penguin& penguin);
    void showResult();
    void checkIsEnd();
    void collect();
    void showOthers();  // what they would have said
    void restShow();    // that, and the win
    void flash(const char* frames, int count, engine::Vec2 place);

    engine::Node* root_ = nullptr;
    engine::Node* coinsBack_ = nullptr;
    engine::BitmapText* coins_ = nullptr;
    engine::BitmapText* result_ = nullptr;
    std::array<Penguin, 7> penguins_{};
    double money_ = 0;  // that the factor multiplies
    int factor_ = 1;
};
