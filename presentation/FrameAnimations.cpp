/*
 * Turns numbered picture names into frame series and plays them on sprites that effects_ keeps by
 * name. create() sets up a sprite, lets getFramesAni() order its pictures and registers sprite and
 * action together; the other methods find the effect there. Names may repeat: getAnimate() gives
 * the oldest, while replaying, stopping and erasing reach every match. update() has to run
 * regularly, as it clears away what has ended.
 */
#include "presentation/FrameAnimations.h"

#include <algorithm>

#include "engine/SpriteFrame.h"

using engine::Sprite;

// "a%02d.png" with 7 gives "a07.png", with 123 "a123.png". Only the first % counts; without one,
// or with another conversion behind it, the format comes back unchanged.
std::string numberedName(std::string_view format, int number) {
    const size_t start = format.find('%');
    if (start == std::string_view::npos) return std::string(format);
    size_t end = start + 1;
    size_t width = 0;
    // The cast is needed: isdigit with a negative char is undefined behaviour.
    while (end < format.size() && std::isdigit(static_cast<unsigned char>(format[end])))
        width = width * 10 + static_cast<size_t>(format[end++] - '0');
    if (end == format.size() || format[end] != 'd') return std::string(format);
    std::string digits = std::to_string(number);
    if (digits.size() < std::min<size_t>(width, 9)) digits.insert(0, width - digits.size(), '0');
    return std::string(format.substr(0, start)) + digits + std::string(format.substr(end + 1));
}

engine::FrameSeries frameSeries(std::string_view format, int first, int last, float delay) {
    engine::FrameSeries series;
    series.delay = delay;
    for (int i = first; i <= last; ++i) {
        if (engine::SpriteFrame* frame = engine::FrameCache::instance().find(numberedName(format, i)))
            series.frames.emplace_back(frame);
    }
    return series;
}

engine::AnimateAction* UISpriteFrameAnimationMgr::getFramesAni(const FrameSpec& spec, int repeat) const {
    // Tests the picture format, not the registered name. With start 3 and end 8 the order is 4 to
    // 8, then 1 to 3; halved, 5, 7, 1, 3 remain and take half the time, as the delay stays the
    // same.
    const bool halved = spec.end > 4 && spec.format.find("effect") != std::string::npos;
    engine::FrameSeries series;
    const auto add = [&](int first, int last) {
        for (int i = first; i <= last; ++i) {
            if (halved && i % 2 == 0) continue;
            const auto one = frameSeries(spec.format, i, i, 0);
            series.frames.insert(series.frames.end(), one.frames.begin(), one.frames.end());
        }
    };
    add(spec.start + 1, spec.end);
    add(1, spec.start);
    if (spec.appendFirst && !spec.forever) add(1, 1);
    series.delay = static_cast<float>(2 * spec.delay);
    series.loops = spec.forever ? -1 : repeat;
    return engine::act::animate(std::move(series));
}

Sprite* UISpriteFrameAnimationMgr::create(engine::Node* parent, const FrameSpec& spec) {
    if (!parent) parent = layer_;
    Sprite* sprite = parent ? Sprite::createWithFrameName(numberedName(spec.format, 1)) : nullptr;
    if (!sprite) return nullptr;
    sprite->setFlipX(spec.flip);
    sprite->setBlend(spec.blend);
    sprite->setPosition(spec.position);
    sprite->setScale(static_cast<float>(spec.scale));
    sprite->setAnchor(spec.anchor);
    parent->addChild(sprite, spec.z, spec.name);

    engine::AnimateAction* action = getFramesAni(spec);
    sprite->runAction(action);
    effects_.push_back({sprite, spec.name, spec.removeWhenDone, action});
    return sprite;
}

Sprite* UISpriteFrameAnimationMgr::getAnimate(const std::string& name) const {
    const auto found = std::find_if(effects_.begin(), effects_.end(),
                                    [&](const SpriteEffect& effect) { return effect.name == name; });
    return found == effects_.end() ? nullptr : found->sprite.get();
}

void UISpriteFrameAnimationMgr::replay(const std::string& name) {
    for (const auto& effect : effects_) {
        if (effect.name != name) continue;
        // Otherwise the old run would go on beside the new one. The registered action is used
        // again, so changed delays still apply.
        effect.sprite->stopAllActions();
        effect.sprite->setVisible(true);
        effect.sprite->runAction(effect.action);
    }
}

void UISpriteFrameAnimationMgr::stopAnimate(const std::string& name) {
    for (const auto& effect : effects_) {
        if (effect.name != name) continue;
        // With no action left, the next update() erases the effect if removeWhenDone is set; only
        // the others can be replayed later.
        effect.sprite->stopAllActions();
        effect.sprite->setVisible(false);
    }
}

bool UISpriteFrameAnimationMgr::eraseIf(const std::function<bool(const SpriteEffect&)>& which) {
    // Stable, so the kept effects stay in order of age, on which getAnimate() relies.
    const auto gone =
        std::stable_partition(effects_.begin(), effects_.end(), [&](const auto& e) { return !which(e); });
    for (auto effect = gone; effect != effects_.end(); ++effect)
        effect->sprite->removeFromParent();
    const bool found = gone != effects_.end();
    effects_.erase(gone, effects_.end());
    return found;
}

bool UISpriteFrameAnimationMgr::eraseAnimate(const std::string& name) {
    return eraseIf([&](const SpriteEffect& effect) { return effect.name == name; });
}

bool UISpriteFrameAnimationMgr::eraseAnimateWithPreStr(std::string_view part) {
    return eraseIf([&](const SpriteEffect& effect) { return effect.name.find(part) != std::string::npos; });
}

// Factors multiply: normalAction() twice turns 1/15 s into 1/135 s, so each call needs its own
// slowAction(). Effects created in between start with the delay of their spec.
void UISpriteFrameAnimationMgr::changeDelays(float times) {
    for (const auto& effect : effects_)
        effect.action->setDelay(effect.action->series().delay * times);
}

void UISpriteFrameAnimationMgr::normalAction() { changeDelays(1.0f / 3); }

void UISpriteFrameAnimationMgr::slowAction() { changeDelays(3); }

void UISpriteFrameAnimationMgr::clear() {
    // Takes off only what hangs on the sprites. Once forgotten, an effect is no longer cleared
    // away by update().
    for (const auto& effect : effects_)
        effect.sprite->removeAllChildren();
    effects_.clear();
}

void UISpriteFrameAnimationMgr::update(float) {
    eraseIf([](const SpriteEffect& effect) {
        // Sprites taken off their parent elsewhere are let go here too.
        return !effect.sprite->parent() || (effect.removeWhenDone && effect.sprite->runningActions() == 0);
    });
}
