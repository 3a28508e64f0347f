/*
 * Plays the show of a big win over a darkened screen and then calls over_. init() counts the
 * amount up and starts the first figure; climb() takes that figure from stage to stage as far as
 * winType_ reaches; close() swaps it for the final one, and leave() removes the layer. The end of
 * an animation starts the next step. Where a figure can't be made, that step is called directly,
 * so the show still comes to its end.
 */
#include "slot/WinShow.h"

#include <algorithm>

#include "common/CommonHelper.h"
#include "engine/Actions.h"
#include "presentation/FlyAnimationLayer.h"
#include "presentation/Modal.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"

using namespace engine;
using skeleton::SkeletonAnimation;

namespace {

struct Kind {
    const char* name;  // of its jingle, its voice, its stars
    float countUp, jingleAfter;
    const char *figure, *skin, *animation;
    float figureY, numberY;
    float burstSpread;  // of the coins' speed
};
constexpr Kind kKinds[] = {
    {"big", 2.2f, 0.4f, "spine_bigwin_megawin", "bigwin", "megawin", 0.6f, 0.3f, 1},
    {"mega", 4.0333333f, 0.4f, "spine_bigwin_megawin", "megawin", "run", 0.6f, 0.3f, 2},
    {"super", 6.4f, 0.5f, "spine_superwin", "", "run", 0.475f, 0.2f, 3},
};
// In the order of the win types, since climb() compares places in this list with winType_.
constexpr const char* kStages[] = {"bigwin", "megawin", "superwin"};
constexpr float kDarkens = 0.3f;    // seconds
constexpr float kLift = 0.3f;       // seconds in which the darkness lifts, while the figure leaves
constexpr float kWordsCome = 0.3f;  // seconds after their figure
constexpr int kLightsZ = 23, kCoinsZ = 1000;
constexpr int kNumberZ = kCoinsZ + 1;  // whatever flies, the amount can be read

// Valid just from WIN_BIG to WIN_SUPER, as anything else reads outside the table. isDue() tests
// for that range and has to be asked before a show is made.
const Kind& kindOf(int winType) { return kKinds[winType - WIN_BIG]; }

void play(const std::string& sound) { playSound("sound/" + sound + ".mp3"); }

}  // namespace

WinShow::WinShow(int winType, double win, std::function<void()> over)
    : ColorLayer({0, 0, 0, 210}), winType_(winType), win_(win), over_(std::move(over)) {}

bool WinShow::isDue(const ST_SpinResultInfo_V2& result) {
    return result.win_type >= WIN_BIG && result.win_type <= WIN_SUPER;
}

Vec2 WinShow::at(float x, float y) const { return {size().width * x, size().height * y}; }

bool WinShow::init() {
    if (!ColorLayer::init()) return false;
    const Kind& kind = kindOf(winType_);
    swallowTouches(*this);
    setOpacity(0);
    runAction(act::fadeTo(kDarkens, 200));
    // The callback may hold kind by reference, because it lies in the constant table and not on
    // the stack.
    runAction(act::sequence(
        {act::delay(kind.jingleAfter), act::call([&kind] { play(kind.name + std::string("_win")); })}));
    number_ = addText(*this, "0", "slots_blue_black.fnt", at(0.5f, 0.625f), 0, {0.5f, 0.5f}, kNumberZ);
    bringNumber(0.5f);
    countUp(*number_, win_, kind.countUp, Common::CommonHelper::WholeDigitsText);
    addFountains();
    throwCoins(50, 25);
    auto* figure = UISpineAnimationMgr::getInstance().createAnimationToParent(
        this, {.skeleton = "spine_game_win",
               .animation = kStages[0],
               .position = at(0.5f, 0.64f),
               .z = 20,
               .onComplete = [this](SkeletonAnimation* it, int) { climb(*it); }});
    if (!figure) close();
    return true;
}

// With the words that it belongs to.
void WinShow::bringNumber(float scale) {
    number_->setScale(0);
    number_->runAction(act::sequence({act::delay(kWordsCome), act::backOut(act::scaleTo(0.25f, scale))}));
}

void WinShow::addFountains() {
    for (size_t i = 0; i < 2; ++i) {  // from the right corner and, mirrored, from the left one
        fountains_[i] = addSpray(*this, "coins_m_parcoins02", at(i == 0 ? 1 : 0, 0), kLightsZ);
        // Mirrors the direction left to right: 120 degrees becomes 60. A spray may be null, so
        // each use tests it.
        if (fountains_[i] && i == 1) fountains_[i]->setAngle(180 - fountains_[i]->angle());
    }
}

void WinShow::throwCoins(int coins, int soundEvery) {
    auto* shower = FlyAnimationLayer::createWithCC("FlyAnimationLayer", at(0.5f, 0), at(0.5f, 0.65f), {});
    addChild(shower, kCoinsZ);
    shower->setTargetNum(coins);
    shower->setBomMoveSpeed(50);
    shower->setJiange(soundEvery);
    shower->runAnimation();
}

// Each stage ends with the next one, as far as the win reaches.
void WinShow::climb(SkeletonAnimation& figure) {
    const auto done = std::find(std::begin(kStages), std::end(kStages), figure.currentAnimation());
    const auto next = static_cast<int>(done - std::begin(kStages)) + 1;
    // With a win type of 2, the end of "bigwin" gives next = 1 and starts "megawin"; the end of
    // that gives 2 and closes.
    if (next >= winType_) return close();
    figure.setAnimation(0, kStages[next], false);
    for (const auto& fountain : fountains_) {
        // Doubles at each stage, so by the third there are four times as many as at first.
        if (fountain) fountain->setTotalParticles(fountain->totalParticles() * 2);
    }
    if (winType_ == WIN_MEGA && fountains_[1])
        fountains_[1]->setSpeedVariance(2 * fountains_[1]->speedVariance());
    // The shower grows as well: 100 coins for the second stage and 150 for the third, after the 50
    // of init().
    throwCoins(50 * (next + 1), 50 * (next + 1));
}

void WinShow::close() {
    for (const auto& fountain : fountains_) {
        if (fountain) fountain->removeFromParent();
    }
    UISpineAnimationMgr::getInstance().clearSpine("spine_game_win");
    const Kind& kind = kindOf(winType_);
    number_->setPosition(at(0.5f, kind.numberY));
    bringNumber(1);
    auto* figure = UISpineAnimationMgr::getInstance().createAnimationToParent(
        this, {.skeleton = kind.figure,
               .animation = kind.animation,
               .position = at(0.5f, kind.figureY),
               .z = 22,
               .skin = kind.skin,
               .onComplete = [this](SkeletonAnimation*, int) { leave(); }});
    if (!figure) return leave();
    // Begins kLift before the figure ends, so that darkness and number are gone just as leave() is
    // called: for an animation of 3 seconds, after 2.7.
    runAction(act::sequence({act::delay(figure->animationSeconds(kind.animation) - kLift), act::call([this] {
                                 number_->runAction(act::fadeOut(kLift));
                                 runAction(act::fadeOut(kLift));
                             })}));
    play("vocie_" + std::string(kind.name) + "_win");
    Vibrate::start(this, winType_);
    fillWithCoins(*figure);
    figure->onEvent([this, figure, &kind](int, const std::string& event) {
        // The big win's figure plays "megawin" here, so its events are passed over; the other two
        // kinds play "run".
        if (figure->currentAnimation() != "run") return;
        if (event == "springcoins") {
            addSpray(*this, "coins_m_parcoins01", at(0.5f, -0.25f), kLightsZ);
        } else if (event == "over") {
            number_->runAction(act::fadeOut(0.3f));
        } else {
            // Other events name their own spray: "x" in a mega win asks for "megawin_x_once".
            addSpray(*figure, std::string(kind.name) + "win_" + event + "_once");
        }
    });
}

void WinShow::fillWithCoins(SkeletonAnimation& figure) {
    for (const float edge : {1.0f, 0.0f})
        addSpray(*this, "coins_m_parbg01", at(0.5f, edge), kLightsZ);
    addSpray(figure, "coins_m_parstart01", at(0, -0.25f), kLightsZ);
    addSpray(figure, "coins_m_parcoins01", at(0, -0.65f), kLightsZ);
    auto* burst = addSpray(figure, "coins_m_parcoins03", {}, kLightsZ);
    if (!burst) return;
    burst->setTotalParticles(burst->totalParticles() / 2);
    // Half as many coins, but their speeds spread one, two or three times as far, by the kind of
    // win.
    burst->setSpeedVariance(burst->speedVariance() * kindOf(winType_).burstSpread);
}

void WinShow::leave() {
    runAction(act::sequence({act::delay(0.1f), act::call([this] {
                                 // Keeps the layer alive through its removal, since over_ is a
                                 // member and is called after it. In this order the layer is
                                 // already off the screen when the next step begins.
                                 const Ptr<WinShow> self = this;
                                 removeFromParent();
                                 over_();
                             })}));
}
