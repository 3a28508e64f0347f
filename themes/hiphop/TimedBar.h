#pragma once

#include <string>

#include "engine/Label.h"
#include "engine/Widgets.h"
#include "skeleton/SkeletonAnimation.h"

// What the server says of a bar that pays more when it is filled in time.
struct TimedGoal {
    int symbol = 0;  // the one that fills it
    double secondsLeft = 0;
    double money = 0, inTime = 0;  // what it pays, and what it adds when it is in time
    // Changes what the text, an object, names.
    void read(const std::string& json);
};

// The bar above the hip-hop machine's reels: a symbol, how many of it have been collected and how many are
// wanted, and the time left.
class TimedBar : public engine::Node {
  public:
    explicit TimedBar(int goal) : goal_(goal) {}
    bool init() override;

    void setSymbol(const std::string& picture);
    void setCount(int count);
    void setTime(double seconds);  // it runs
    double secondsLeft() const { return seconds_; }
    void showTime(bool isShown) { time_->setVisible(isShown); }
    void burst();  // a symbol comes in
    void celebrate();
    engine::Vec2 symbolPlace() const;  // in the world
    static constexpr float kSymbolScale = 0.25f;

    void update(float elapsed) override;

  private:
    int goal_;
    double seconds_ = 0;
    skeleton::SkeletonAnimation* emblem_ = nullptr;
    engine::Sprite* symbol_ = nullptr;
    engine::LoadingBar* line_ = nullptr;
    engine::Label* count_ = nullptr;
    engine::Label* time_ = nullptr;
};
