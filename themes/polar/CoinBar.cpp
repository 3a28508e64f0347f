/*
 * Draws a bar that fills, with a sum of money beside it, and plays frames over it when coins come
 * in. init() creates the line and the text that show() writes to, so it has to run first.
 */
#include "themes/polar/CoinBar.h"

#include "common/CommonHelper.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"

using namespace engine;

namespace {
constexpr Vec2 kProcess = {11, 0}, kText = {375, 0};
constexpr float kTextWidth = 210, kTextScale = 0.175f;
}  // namespace

bool CoinBar::init() {
    addPicture(*this, "game_scene_polar_chess_jackpot.png", {});
    addPicture(*this, "game_scene_polar_chess_dutiao2.png", kProcess);
    process_ = LoadingBar::create("game_scene_polar_chess_dutiao1.png", PictureSource::Frame);
    process_->setPosition(kProcess);
    addChild(process_, 1, "Process");
    text_ = addText(*this, "$0", "slots_white.fnt", kText, kTextScale, {0.5f, 0.5f}, 2);
    return true;
}

// `share` is a fraction, while the line wants percent: 0.25 fills a quarter of it.
void CoinBar::show(float share, double money) {
    process_->setPercent(100 * share);
    text_->setText("$" + Common::CommonHelper::WholeDigitsText(money));
    // The width changes with the number of digits, so the text is fitted again after each change.
    fitWidth(*text_, kTextScale, kTextWidth);
}

void CoinBar::flash(bool isFull) {
    playSound("sound/polar_chess_collect.mp3");
    const auto play = [this](const char* format) {
        UISpriteFrameAnimationMgr::getInstance().create(
            this,
            {.format = format, .end = 31, .name = "Collect", .start = 1, .position = kProcess, .z = 14});
    };
    play("polar_m_collect1_%d.png");
    // A full bar plays these frames along with the first ones, not in their place.
    if (isFull) play("polar_m_collect2_%d.png");
}
