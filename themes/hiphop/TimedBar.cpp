/*
 * Reads the terms of a timed goal from JSON and draws the bar for it: an emblem with the clock
 * hung on one of its bones, the symbol, a line that fills and a count. init() creates the nodes
 * that the setters write to, so it has to succeed before they are called. Count and time come from
 * outside; after that update() lets the clock run down by itself.
 */
#include "themes/hiphop/TimedBar.h"

#include <algorithm>
#include <cstdio>

#include "presentation/FrameAnimations.h"
#include "presentation/Pictures.h"
#include "presentation/SpineAnimations.h"
#include "themes/shared/JsonNumber.h"

using namespace engine;

namespace {
constexpr Vec2 kEmblem = {0, -540}, kSymbol = {-720, -135}, kLine = {-576, -167};
constexpr Vec2 kGoal = {-269, -132}, kCount = {-720, -173};
}  // namespace

// Each member is handed in as its own fallback, so that a key the text leaves out keeps the value
// read before.
void TimedGoal::read(const std::string& json) {
    symbol = static_cast<int>(numberIn(json, "collect_symbol_index", symbol));
    secondsLeft = numberIn(json, "collect_left_time", secondsLeft);
    money = numberIn(json, "accumulate_money", money);
    inTime = numberIn(json, "collect_in_time_money", inTime);
}

bool TimedBar::init() {
    emblem_ = UISpineAnimationMgr::getInstance().createAnimationToParent(
        this,
        {.skeleton = "spine_game_hiphop_collect", .animation = "breath", .loop = true, .position = kEmblem});
    if (!emblem_) return false;
    // The check lets only the end of "win" lead back to the breathing; the end of a breath starts
    // nothing anew.
    emblem_->onComplete([this](int, int) {
        if (emblem_->currentAnimation() == "win") emblem_->setAnimation(0, "breath", true);
    });
    time_ = Label::createWithBitmapFont("slots_hippop_bar_smallbrown.fnt", "");
    time_->setScale(0.1f);
    hangOnBone(*emblem_, "time", *time_);
    symbol_ = Sprite::create();
    symbol_->setPosition(kSymbol);
    symbol_->setScale(kSymbolScale);
    addChild(symbol_);
    line_ = LoadingBar::create("spine_game_hiphop_collect_line.png", PictureSource::Frame);
    line_->setAnchor({0, 0.5f});
    line_->setPosition(kLine);
    addChild(line_);
    addText(*this, std::to_string(goal_), "slots_hippop_smallyellowred.fnt", kGoal, 0.3f);
    count_ = addText(*this, "", "slots_hippop_smallyellow.fnt", kCount, 0.2f);
    scheduleUpdate();
    return true;
}

Vec2 TimedBar::symbolPlace() const { return symbol_->worldPosition(); }

void TimedBar::setSymbol(const std::string& picture) { symbol_->setFrameName(picture); }

// With a goal of 50, a count of 20 fills 40 percent and reads "20/50". A goal of 0 would divide by
// zero, so the line stays empty then.
void TimedBar::setCount(int count) {
    line_->setPercent(goal_ > 0 ? 100.0f * static_cast<float>(count) / static_cast<float>(goal_) : 0);
    count_->setText(std::to_string(count) + "/" + std::to_string(goal_));
}

// Only the text drops the fraction; seconds_ keeps it, or the small steps of update() would be
// lost. 125.9 seconds read "02:05", and an hour reads "60:00", as minutes are not carried over.
void TimedBar::setTime(double seconds) {
    seconds_ = std::max(seconds, 0.0);
    char text[24];
    const long whole = static_cast<long>(seconds_);
    std::snprintf(text, sizeof text, "%02ld:%02ld", whole / 60, whole % 60);
    time_->setText(text);
}

void TimedBar::burst() {
    // The place is in the bar's own coordinates, since the frames play on the bar; symbolPlace()
    // gives the world's for those outside.
    UISpriteFrameAnimationMgr::getInstance().create(this, {.format = "hiphop_m_collectget01_%d.png",
                                                           .end = 25,
                                                           .name = "CollectCallBack",
                                                           .start = 1,
                                                           .position = symbol_->position(),
                                                           .z = 14});
}

void TimedBar::celebrate() { emblem_->setAnimation(0, "win", false); }

void TimedBar::update(float elapsed) {
    // The last step may pass zero, and setTime() raises it to 0. From then on the text is left
    // alone.
    if (seconds_ > 0) setTime(seconds_ - elapsed);
}
