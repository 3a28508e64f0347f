#include "presentation/FlyAnimationLayer.h"

#include <algorithm>

#include "common/RandomEngine.h"
#include "common/UIManger.h"
#include "engine/Director.h"
#include "engine/Particles.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Modal.h"
#include "presentation/Sound.h"

using namespace engine;
using Common::RandomEngine;

namespace {

constexpr int kCoinFrames = 40;
constexpr float kLongest = 2.5f;

// One coin: it turns from a random picture on, for ever.
Sprite* makeCoin() {
    const int first = RandomEngine::RandSmallInt(1, kCoinFrames + 1);
    Sprite* coin = Sprite::createWithFrameName(numberedName("coins_animation_%d.png", first));
    if (!coin) return nullptr;
    FrameSeries turn = frameSeries("coins_animation_%d.png", first, kCoinFrames, 1.0f / 60);
    const FrameSeries rest = frameSeries("coins_animation_%d.png", 1, first - 1, 0);
    turn.frames.insert(turn.frames.end(), rest.frames.begin(), rest.frames.end());
    turn.loops = -1;
    coin->runAction(act::animate(std::move(turn)));
    coin->setRotation(static_cast<float>(RandomEngine::RandSmallInt(0, 181)));
    coin->setScale(0.3f + 0.2f * RandomEngine::Rand01());
    return coin;
}

void addSparks(Node& layer, const char* file, Vec2 place, int z) {
    ParticleSystem* sparks = ParticleSystem::create(file);
    if (!sparks) return;
    sparks->setPosition(place);
    sparks->setRemoveWhenFinished(true);
    layer.addChild(sparks, z);
}

}  // namespace

FlyAnimationLayer::FlyAnimationLayer(std::string name, Vec2 start, Vec2 target, std::function<void()> arrived)
    : UIWindow(std::move(name)), start_(start), target_(target), arrived_(std::move(arrived)) {}

FlyAnimationLayer* FlyAnimationLayer::createWithCC(const std::string& name, Vec2 start, Vec2 target,
                                                   std::function<void()> arrived) {
    return make<FlyAnimationLayer>(name, start, target, std::move(arrived));
}

bool FlyAnimationLayer::init() {
    if (!UIWindow::init()) return false;
    setName(windowName());
    swallowTouches(*this);
    schedule("bomMove", 1.0f / 30, [this](float elapsed) { bomMove(elapsed); });
    scheduleOnce("finish", kLongest, [this](float) { finish(); });
    return true;
}

void FlyAnimationLayer::runAnimation() {
    playSound("sound/collect_coins.mp3");
    addSparks(*this, "coin_collect_P01.plist", start_, 1);
    addCoins();
    addSparks(*this, "coin_collect_P01.plist", start_, 3);
    runAction(act::sequence(
        {act::delay(0.2f), act::call([this] { addSparks(*this, "coin_collect_P02.plist", start_, 4); })}));
}

void FlyAnimationLayer::addCoins() {
    for (int i = 0; i < coinCount_; ++i) {
        Sprite* coin = makeCoin();
        if (!coin) continue;
        coin->setPosition(start_);
        addChild(coin, 100);
        radius_ = coin->size().height;
        coins_.emplace_back(coin);
        const float x = 600 * RandomEngine::Normal();
        velocities_.push_back({x, 400 * RandomEngine::Normal() + 100});
        speeds_.push_back(0);
        settled_.push_back(false);
    }
}

void FlyAnimationLayer::bomMove(float elapsed) {
    for (size_t i = coins_.size(); i-- > 0;) {
        coins_[i]->setPosition(coins_[i]->position() + velocities_[i] * elapsed);
        if (settled_[i]) continue;
        if (velocities_[i].length() < settleSpeed_) {
            settled_[i] = true;
        } else {
            velocities_[i] = velocities_[i] * (1 - 6 * elapsed);
        }
    }
    if (std::find(settled_.begin(), settled_.end(), false) != settled_.end()) return;
    unschedule("bomMove");
    // Speeds stay with their places, so that the coins change them.
    if (!keepsOrder_) {
        std::stable_sort(coins_.begin(), coins_.end(), [](const auto& one, const auto& other) {
            return one->position().y > other->position().y;
        });
    }
    scheduleUpdate();
}

void FlyAnimationLayer::update(float elapsed) {
    for (size_t i = coins_.size(); i-- > 0;) {
        const Vec2 way = target_ - coins_[i]->position();
        const float distance = way.length();
        if (distance >= radius_ && distance > 0) {
            const Vec2 homing = way * (speeds_[i] / distance);
            coins_[i]->setPosition(coins_[i]->position() + (velocities_[i] + homing) * (4 * elapsed));
            velocities_[i] = velocities_[i] * (1 + elapsed);
            speeds_[i] += 700 * elapsed;
            continue;
        }
        if (++arrivals_ >= soundInterval_) {
            arrivals_ = 0;
            playSound("sound/coin_get_tip.mp3");
        }
        glow();
        coins_[i]->removeFromParent();
        const auto at = static_cast<std::ptrdiff_t>(i);
        coins_.erase(coins_.begin() + at);
        velocities_.erase(velocities_.begin() + at);
        speeds_.erase(speeds_.begin() + at);
        settled_.erase(settled_.begin() + at);
    }
    if (coins_.empty()) finish();
}

void FlyAnimationLayer::glow() {
    if (glowing_) return;
    glowing_ = true;
    Sprite* light = Sprite::createWithFrameName("coins_collect02_1.png");
    if (!light) return;
    FrameSeries series = frameSeries("coins_collect02_%d.png", 1, 5, 1.0f / 60);
    series.loops = -1;
    light->runAction(act::animate(std::move(series)));
    light->setBlend(kAdditiveBlend);
    light->setScale(2.5f);
    light->setPosition(target_);
    addChild(light);
}

void FlyAnimationLayer::finish() {
    const Ptr<FlyAnimationLayer> self = this;
    unscheduleAll();
    if (arrived_) arrived_();
    removeFromParent();
}

void flyCoinsToTopBar(const Node& from, int coins, float settleSpeed, std::function<void()> arrived,
                      const FlyStyle& style) {
    const Node* counter = Common::UIManger::getInstance()->getWidget("TopBarCoinIcon");
    if (!counter || !Director::instance().runningScene()) {
        if (arrived) arrived();
        return;
    }
    const Vec2 middle = from.nodeToWorld({from.size().width / 2, from.size().height / 2});
    const Vec2 start = middle + Vec2{0, style.raised};
    auto* layer = FlyAnimationLayer::createWithCC("FlyAnimationLayer", start, counter->worldPosition(),
                                                  std::move(arrived));
    showOverScene(layer);
    layer->setTargetNum(coins);
    layer->setBomMoveSpeed(settleSpeed);
    layer->setFlyStyle(style.keepsOrder);
    layer->setJiange(style.soundInterval);
    layer->runAnimation();
}
