#pragma once

#include <functional>
#include <string>
#include <vector>

#include "common/UIWindow.h"

// A shower of coins that bursts out at one place and flies to another, as a rule the top bar's coin counter.
class FlyAnimationLayer : public Common::UIWindow {
  public:
    FlyAnimationLayer(std::string name, engine::Vec2 start, engine::Vec2 target,
                      std::function<void()> arrived);
    static FlyAnimationLayer* createWithCC(const std::string& name, engine::Vec2 start, engine::Vec2 target,
                                           std::function<void()> arrived);

    // Before runAnimation().
    void setTargetNum(int coins) { coinCount_ = coins; }
    void setBomMoveSpeed(float speed) { settleSpeed_ = speed; }
    void setFlyStyle(bool keepsOrder) { keepsOrder_ = keepsOrder; }  // otherwise by their height
    void setJiange(int arrivals) { soundInterval_ = arrivals; }      // a sound at every so many arrivals
    void runAnimation();
    void clear();  // takes the coins off; whoever waits for them then need not wait longer

    float getRadius() const { return radius_; }  // how near a coin has arrived: its height
    void setRadius(float radius) { radius_ = radius; }

    bool init() override;
    void update(float elapsed) override;

  private:
    void addCoins();
    void bomMove(float elapsed);
    void orderByHeight();
    void glow();
    void finish();
    engine::Vec2 start_;
    engine::Vec2 target_;
    std::function<void()> arrived_;
    struct Coin {
        engine::Ptr<engine::Node> picture;
        engine::Vec2 velocity;
        float speed = 0;  // towards the target
    };
    std::vector<Coin> coins_;
    int coinCount_ = 30;
    float settleSpeed_ = 150;
    bool keepsOrder_ = true;
    int soundInterval_ = 1;
    int arrivals_ = 0;
    float radius_ = 0;
    bool glowing_ = false;
};

// So long the top bar counts what has arrived. The player sees it before the next window pops up.
inline constexpr float kCountSeconds = 1.2f;

struct FlyStyle {
    bool keepsOrder = true;
    int soundInterval = 1;
    float raised = 0;  // above the node's middle
};
// Coins fly from a node to the top bar's counter; then `arrived` runs, at the latest after 2.5 s. Without a
// top bar it runs at once.
void flyCoinsToTopBar(const engine::Node& from, int coins, float settleSpeed, std::function<void()> arrived,
                      const FlyStyle& style = {});
