#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "common/Singleton.h"
#include "skeleton/SkeletonAnimation.h"

// What to play and how. Only the skeleton's name is needed.
struct SpineSpec {
    std::string skeleton;    // "spine_game_farm_1"
    std::string name = {};   // registered under this name, the skeleton's when empty
    std::string atlas = {};  // the resource table's when empty
    std::string animation = {};
    bool loop = false;
    std::string then = {};  // loops when the animation has played: "breath"
    engine::Vec2 position = {};
    int z = 0;
    double scale = 1;
    double timeScale = 1;
    int track = 0;
    std::string skin = {};
    bool removeOnEnd = false;        // goes 0.01 s after its end
    bool removeParentOnEnd = false;  // takes the parent along, 0.1 s after its end
    std::function<void(skeleton::SkeletonAnimation*, int track)> onComplete = {};
};

// The figure as it is told, not on stage yet and without its callbacks; null when it can't be made or doesn't
// know the animation.
skeleton::SkeletonAnimation* makeFigure(const SpineSpec& spec);

// Puts something on a figure at a bone; it doesn't move with it.
void hangOnBone(skeleton::SkeletonAnimation& figure, const std::string& bone, engine::Node& thing,
                engine::Vec2 shift = {}, int z = 100);

// The atlas that a skeleton's pictures lie in: the skeleton's own name but for a few that share one.
std::string_view spineAtlas(std::string_view skeleton);

// Skeletons read ahead of their use, so that animations are made quickly.
class SpineCache : public Common::ISingleton<SpineCache> {
  public:
    void preload(const std::string& skeleton, std::string atlas = {});
    // Null when the files can't be read.
    skeleton::SkeletonAnimation* getSkeletonAnimation(const std::string& skeleton, std::string atlas = {});
    void clearAll();

  private:
    std::shared_ptr<const skeleton::SkeletonData> load(const std::string& skeleton, std::string atlas);
    std::map<std::string, std::shared_ptr<const skeleton::SkeletonData>> skeletons_;
};

// Makes skeletal animations, puts them on stage and remembers them by name. Several may share a name; the
// oldest is meant then.
class UISpineAnimationMgr : public Common::ISingleton<UISpineAnimationMgr> {
  public:
    // Null, and nothing is registered, without a parent or when the skeleton can't be made.
    skeleton::SkeletonAnimation* createAnimationToParent(engine::Node* parent, const SpineSpec& spec);

    skeleton::SkeletonAnimation* find(const std::string& name) const;
    bool clearSpine(const std::string& name);
    void clearSpine(skeleton::SkeletonAnimation* animation);
    void clearRunningSpine();
    void clearRunningSpineExcept(const std::vector<std::string>& names);
    bool moidfySpineName(const std::string& name, const std::string& newName);

  private:
    struct SpineEffect {
        engine::Ptr<skeleton::SkeletonAnimation> animation;
        std::string name;
    };
    void goLater(skeleton::SkeletonAnimation* animation, bool withParent);
    void forgetGone();  // those that left the stage with a parent or by themselves
    std::vector<SpineEffect> effects_;
};
