#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/Node.h"

namespace skeleton {

class SkeletonData;

// A figure of bones and pictures that plays named animations on tracks.
//
// `complete` fires when an animation reaches its last frame, at every loop, and the track's current animation
// is then still the one that completed; the callback may set the next one. `end` fires after it, once, and
// only when an animation that doesn't loop ran out and nothing followed it: never for one that was replaced.
// With time scale 0 the first frame shows and nothing completes.
class SkeletonAnimation : public engine::Node {
  public:
    // Null when a file can't be read. Files are parsed once and shared.
    static SkeletonAnimation* create(const std::string& jsonFile, const std::string& atlasFile,
                                     float scale = 1);
    static SkeletonAnimation* create(std::shared_ptr<const SkeletonData> data);

    // False, and the pose stays, when there is no animation of that name.
    bool setAnimation(int track, std::string_view animation, bool loop);
    std::string currentAnimation(int track = 0) const;  // empty when none was set
    bool hasAnimation(std::string_view animation) const;
    float animationSeconds(std::string_view animation) const;  // 0 when there is none
    void setTimeScale(float scale);

    void setSkin(std::string_view skin);
    // What plays goes on from where it is; what played before leaves nothing behind.
    void setToSetupPose();
    void setBonesToSetupPose();
    void setSlotsToSetupPose();

    // A bone's place in this node's coordinates, the skeleton's own scale included.
    std::optional<engine::Vec2> bonePosition(std::string_view bone) const;

    void onEvent(std::function<void(int track, const std::string& event)> heard);
    void onComplete(std::function<void(int track, int loops)> heard);
    void onEnd(std::function<void(int track)> heard);

    void update(float frameTime) override;
    void draw(engine::Renderer& renderer) override;
    std::string description() const override;

  private:
    template <class T, class... Args>
    friend T* engine::make(Args&&...);
    explicit SkeletonAnimation(std::shared_ptr<const SkeletonData> data);
    ~SkeletonAnimation() override;
    void advance(int track, uint64_t run, float elapsed);
    struct Impl;
    std::unique_ptr<Impl> impl_;
};

// Skeletons by file names, parsed once. What is still on stage stays alive after clear().
class SkeletonCache {
  public:
    static SkeletonCache& instance();
    std::shared_ptr<const SkeletonData> load(const std::string& jsonFile, const std::string& atlasFile,
                                             float scale = 1);
    void clear();

  private:
    SkeletonCache();
    ~SkeletonCache();
    struct Impl;
    std::unique_ptr<Impl> impl_;
};

}  // namespace skeleton
