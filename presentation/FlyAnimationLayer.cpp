/*
 * Coins burst out of one point, slow down and then home in on another. flyCoinsToTopBar builds the
 * layer, shows it, sets it up and starts it; runAnimation fills coins_, on which two ticks then
 * work in turn. bomMove brakes the burst and, once every coin is slow, hands over to update, which
 * draws the coins in and drops those that arrive. finish ends it after the last coin or when the
 * time is up, whichever comes first.
 */
#include "presentation/FlyAnimationLayer.h"

#include <algorithm>

#include "common/RandomEngine.h"
#include "common/UIManger.h"
#include "engine/Director.h"
#include "engine/Particles.h"
#include "presentation/DialogManager.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Modal.h"
#include "presentation/Sound.h"

using namespace engine;
using Common::RandomEngine;

namespace {

constexpr int kCoinFrames = 40;
// Counted from init(), so it includes the burst. Coins still on their way then vanish with the
// layer, and arrived_ runs all the same.
constexpr float kLongest = 2.5f;

// One coin: it turns from a random picture on, for ever.
Sprite* makeCoin() {
    const int first = RandomEngine::RandSmallInt(1, kCoinFrames + 1);
    Sprite* coin = Sprite::createWithFrameName(numberedName("coins_animation_%d.png", first));
    if (!coin) return nullptr;
    // Starting at 38, this series gives 38, 39, 40 and the next one 1 to 37; starting at 1 the
    // next one is empty. Only its pictures are taken, so its delay of 0 has no effect.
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
    // A tick that finds no coins counts as settled and leads on to finish(), so runAnimation() has
    // to come before the first tick.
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
        // Overwrites an earlier setRadius(); a radius of one's own must be set after
        // runAnimation().
        radius_ = coin->size().height;
        const float x = 600 * RandomEngine::Normal();
        coins_.push_back({coin, {x, 400 * RandomEngine::Normal() + 100}});
    }
}

// A tick of 1/30 s multiplies a velocity by 1 - 6/30 = 0.8, so a coin that starts at 600 needs
// seven of them to fall below the default 150. A slow coin drifts on unbraked until the others are
// slow too.
void FlyAnimationLayer::bomMove(float elapsed) {
    bool settled = true;
    for (Coin& coin : coins_) {
        coin.picture->setPosition(coin.picture->position() + coin.velocity * elapsed);
        if (coin.velocity.length() < settleSpeed_) continue;
        coin.velocity = coin.velocity * (1 - 6 * elapsed);
        settled = false;
    }
    if (!settled) return;
    unschedule("bomMove");
    if (!keepsOrder_) orderByHeight();
    scheduleUpdate();
}

// Velocities stay with their places, so that the coins change them.
void FlyAnimationLayer::orderByHeight() {
    std::vector<Ptr<Node>> pictures;
    for (const Coin& coin : coins_)
        pictures.push_back(coin.picture);
    std::stable_sort(pictures.begin(), pictures.end(), [](const auto& one, const auto& other) {
        return one->position().y > other->position().y;
    });
    for (size_t i = 0; i < coins_.size(); ++i)
        coins_[i].picture = pictures[i];
}

void FlyAnimationLayer::update(float elapsed) {
    // Backwards, because erasing a coin moves only those behind it, which have had their turn.
    for (size_t i = coins_.size(); i-- > 0;) {
        Coin& coin = coins_[i];
        const Vec2 way = target_ - coin.picture->position();
        const float distance = way.length();
        // The second test guards the division below when the radius is 0.
        if (distance >= radius_ && distance > 0) {
            // The pull grows by 700 a second and the step is taken fourfold: after half a second
            // it is 350 and draws the coin at 1400 units a second.
            const Vec2 homing = way * (coin.speed / distance);
            coin.picture->setPosition(coin.picture->position() + (coin.velocity + homing) * (4 * elapsed));
            coin.velocity = coin.velocity * (1 + elapsed);
            coin.speed += 700 * elapsed;
            continue;
        }
        if (++arrivals_ >= soundInterval_) {
            arrivals_ = 0;
            playSound("sound/coin_get_tip.mp3");
        }
        glow();
        coin.picture->removeFromParent();
        coins_.erase(coins_.begin() + static_cast<std::ptrdiff_t>(i));
    }
    if (coins_.empty()) finish();
}

void FlyAnimationLayer::clear() {
    for (const Coin& coin : coins_)
        coin.picture->removeFromParent();
    coins_.clear();
}

void FlyAnimationLayer::glow() {
    if (glowing_) return;
    // Set before the picture is looked up, so a missing one is not asked for again at every
    // arrival.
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
    // Keeps the layer alive to the end of this method, although removeFromParent() gives up the
    // parent's hold. The timers go first, so that kLongest cannot bring a second call.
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
    const auto landed = [arrived = std::move(arrived)] {
        if (arrived) arrived();
        // After the callback, so that a goOn() in there doesn't cancel it: ordinary windows it has
        // queued wait until the counting is over.
        DialogManager::getInstance().rest(kCountSeconds);
    };
    const Vec2 middle = from.nodeToWorld({from.size().width / 2, from.size().height / 2});
    const Vec2 start = middle + Vec2{0, style.raised};
    auto* layer =
        FlyAnimationLayer::createWithCC("FlyAnimationLayer", start, counter->worldPosition(), landed);
    showOverScene(layer);
    layer->setTargetNum(coins);
    layer->setBomMoveSpeed(settleSpeed);
    layer->setFlyStyle(style.keepsOrder);
    layer->setJiange(style.soundInterval);
    layer->runAnimation();
}
