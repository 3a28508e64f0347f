/*
 * Turns a SpineSpec into a playing skeletal figure and keeps a list of the figures on stage.
 * Skeleton data comes from SpineCache, which falls back on the table of shared atlases when no
 * atlas is named; makeFigure sets the figure up, and UISpineAnimationMgr adds the callbacks, hangs
 * it on its parent and registers it. A figure counts as on stage while it has a parent: find
 * passes over the others, and forgetGone drops them whenever one is made or cleared.
 */
#include "presentation/SpineAnimations.h"

#include <algorithm>
#include <array>

#include "engine/Actions.h"

using skeleton::SkeletonAnimation;

namespace {

// Skeletons whose pictures lie in an atlas of another name.
constexpr std::array<std::pair<std::string_view, std::string_view>, 26> kSharedAtlases{{
    {"spine_game_jewelry_wild1", "spine_game_jewelry_wild"},
    {"spine_game_jewelry_wild2", "spine_game_jewelry_wild"},
    {"spine_game_jewelry_wild4", "spine_game_jewelry_wild"},
    {"spine_game_egypt_wild_x1", "spine_game_egypt_wild"},
    {"spine_game_egypt_wild_x2", "spine_game_egypt_wild"},
    {"spine_game_egypt_wild_x3", "spine_game_egypt_wild"},
    {"spine_game_egypt_wild_x4", "spine_game_egypt_wild"},
    {"spine_game_sword_collect_minor", "spine_game_sword_collect"},
    {"spine_game_sword_collect_major", "spine_game_sword_collect"},
    {"spine_game_sword_collect_super", "spine_game_sword_collect"},
    {"spine_game_science_collect_minor", "spine_game_science_collect"},
    {"spine_game_science_collect_major", "spine_game_science_collect"},
    {"spine_game_science_collect_super", "spine_game_science_collect"},
    {"spine_game_circus_collect_grand", "spine_game_circus_collect"},
    {"spine_game_circus_collect_major", "spine_game_circus_collect"},
    {"spine_game_circus_collect_mega", "spine_game_circus_collect"},
    {"spine_game_circus_collect_megaready_mega", "spine_game_circus_collect_megaready"},
    {"spine_game_circus_multiple_balloon", "spine_game_circus_multiple"},
    {"spine_game_circus_multiple_t", "spine_game_circus_multiple"},
    {"spine_game_halloween_collect_settlement", "spine_game_halloween_collect"},
    {"spine_game_diamond777_settlement_4", "spine_game_diamond777_settlement"},
    {"spine_game_diamond777_settlement_5", "spine_game_diamond777_settlement"},
    {"spine_game_diamond777_settlement_6", "spine_game_diamond777_settlement"},
    {"spine_game_diamond777_settlement_7", "spine_game_diamond777_settlement"},
    {"spine_game_diamond777_settlement_8", "spine_game_diamond777_settlement"},
    {"spine_game_diamond777_settlement_9", "spine_game_diamond777_settlement"},
}};

}  // namespace

// A row turns spine_game_jewelry_wild2 into spine_game_jewelry_wild; a name without a row comes
// back itself. In that case the view points into the caller's string and must not outlive it.
std::string_view spineAtlas(std::string_view skeleton) {
    const auto shared = std::find_if(kSharedAtlases.begin(), kSharedAtlases.end(),
                                     [&](const auto& row) { return row.first == skeleton; });
    return shared == kSharedAtlases.end() ? skeleton : shared->second;
}

// --- SpineCache

void SpineCache::preload(const std::string& skeleton, std::string atlas) {
    // Kept by the skeleton's name alone: a second preload with another atlas changes nothing.
    if (!skeletons_.count(skeleton)) skeletons_[skeleton] = load(skeleton, std::move(atlas));
}

std::shared_ptr<const skeleton::SkeletonData> SpineCache::load(const std::string& skeleton,
                                                               std::string atlas) {
    if (atlas.empty()) atlas = spineAtlas(skeleton);
    // With no atlas given, spine_game_egypt_wild_x3 reads spine_game_egypt_wild_x3.json and
    // spine_game_egypt_wild#0.atlas.
    return skeleton::SkeletonCache::instance().load(skeleton + ".json", atlas + "#0.atlas");
}

SkeletonAnimation* SpineCache::getSkeletonAnimation(const std::string& skeleton, std::string atlas) {
    const auto ready = skeletons_.find(skeleton);
    // What was preloaded wins, and the atlas asked for is then ignored. Data loaded only here
    // isn't put into skeletons_.
    auto data = ready == skeletons_.end() ? load(skeleton, std::move(atlas)) : ready->second;
    return data ? SkeletonAnimation::create(std::move(data)) : nullptr;
}

void SpineCache::clearAll() {
    // Both have to go: the pointers in this map would keep the data alive after the other cache
    // has let go of it.
    skeletons_.clear();
    skeleton::SkeletonCache::instance().clear();
}

// --- UISpineAnimationMgr

SkeletonAnimation* makeFigure(const SpineSpec& spec) {
    SkeletonAnimation* figure = SpineCache::getInstance().getSkeletonAnimation(spec.skeleton, spec.atlas);
    if (!figure) return nullptr;
    if (!spec.skin.empty()) figure->setSkin(spec.skin);
    figure->setTimeScale(static_cast<float>(spec.timeScale));
    // One that plays nothing would never leave, and whoever waits for its end would wait forever.
    const std::string& animation = spec.animation;
    // An empty name skips the test, and the figure comes back with nothing started.
    if (!animation.empty() && !figure->setAnimation(spec.track, animation, spec.loop)) return nullptr;
    figure->setScale(static_cast<float>(spec.scale));
    figure->setPosition(spec.position);
    figure->setZOrder(spec.z);
    return figure;
}

SkeletonAnimation* UISpineAnimationMgr::createAnimationToParent(engine::Node* parent, const SpineSpec& spec) {
    SkeletonAnimation* animation = parent ? makeFigure(spec) : nullptr;
    if (!animation) return nullptr;
    if (spec.onComplete || !spec.then.empty()) {
        animation->onComplete(
            [animation, first = spec.animation, then = spec.then, heard = spec.onComplete](int track, int) {
                // Asked before the listener runs, since that may start something else. With "win"
                // and then "breath", the end of win starts breath in a loop; when breath
                // completes, the current animation is no longer win, so it isn't started anew,
                // though the listener still hears of it.
                const bool goesOn = !then.empty() && animation->currentAnimation() == first;
                if (heard) heard(animation, track);
                if (goesOn) animation->setAnimation(track, then, true);
            });
    }
    // removeParentOnEnd is enough by itself and outweighs removeOnEnd.
    if (spec.removeOnEnd || spec.removeParentOnEnd)
        animation->onEnd(
            [this, animation, withParent = spec.removeParentOnEnd](int) { goLater(animation, withParent); });
    parent->addChild(animation, spec.z, spec.skeleton);
    forgetGone();
    effects_.push_back({animation, spec.name.empty() ? spec.skeleton : spec.name});
    return animation;
}

void hangOnBone(SkeletonAnimation& figure, const std::string& bone, engine::Node& thing, engine::Vec2 shift,
                int z) {
    // The bone is read once, now. An unknown bone counts as (0, 0), so the thing lands at shift.
    thing.setPosition(figure.bonePosition(bone).value_or(engine::Vec2{}) + shift);
    figure.addChild(&thing, z);
}

// Runs from the figure's end callback, so the removal waits in an action instead of pulling the
// figure away while it is still reporting.
void UISpineAnimationMgr::goLater(SkeletonAnimation* animation, bool withParent) {
    if (!withParent) {
        animation->runAction(engine::act::sequence(
            {engine::act::delay(0.01f), engine::act::call([this, animation] { clearSpine(animation); })}));
        return;
    }
    engine::Node* parent = animation->parent();
    if (!parent) return;
    parent->runAction(
        engine::act::sequence({engine::act::delay(0.1f), engine::act::call([this, animation, parent] {
                                   // The figure goes first: then it has no parent, and its entry
                                   // is dropped at once. The parent was taken before the wait,
                                   // because the figure can't name it any more after this.
                                   clearSpine(animation);
                                   parent->removeFromParent();
                               })}));
}

void UISpineAnimationMgr::forgetGone() {
    std::erase_if(effects_, [](const SpineEffect& effect) { return !effect.animation->parent(); });
}

SkeletonAnimation* UISpineAnimationMgr::find(const std::string& name) const {
    for (const auto& effect : effects_) {
        if (effect.name == name && effect.animation->parent()) return effect.animation;
    }
    return nullptr;
}

bool UISpineAnimationMgr::clearSpine(const std::string& name) {
    SkeletonAnimation* animation = find(name);
    if (animation) clearSpine(animation);
    return animation != nullptr;
}

void UISpineAnimationMgr::clearSpine(SkeletonAnimation* animation) {
    animation->removeFromParent();
    // This may drop the last hold on the figure, so the pointer must not be used afterwards.
    forgetGone();
}

void UISpineAnimationMgr::clearRunningSpine() { clearRunningSpineExcept({}); }

void UISpineAnimationMgr::clearRunningSpineExcept(const std::vector<std::string>& names) {
    for (const auto& effect : effects_) {
        // Only taken off the stage here; erasing inside the loop would upset the walk over
        // effects_.
        if (std::find(names.begin(), names.end(), effect.name) == names.end())
            effect.animation->removeFromParent();
    }
    forgetGone();
}

bool UISpineAnimationMgr::moidfySpineName(const std::string& name, const std::string& newName) {
    const SkeletonAnimation* animation = find(name);
    for (auto& effect : effects_) {
        // Compared by figure and not by name, so that of several with one name just the oldest is
        // renamed. It keeps its place in the list.
        if (animation && effect.animation == animation) effect.name = newName;
    }
    return animation != nullptr;
}
