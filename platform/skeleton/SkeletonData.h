#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Ref.h"
#include "engine/Texture2D.h"

// What a skeleton's files say, read once and shared by all its animations.
namespace skeleton {

struct BonePose {
    engine::Vec2 position;
    float rotation = 0;  // degrees, against the clock
    engine::Vec2 scale{1, 1};
};

struct Bone {
    std::string name;
    int parent = -1;  // always an earlier bone
    BonePose setup;
};

// A picture on a slot: its corners in the bone's space and in the texture, from the lower left against the
// clock.
struct Region {
    engine::Texture2D* texture = nullptr;
    engine::Vec2 corners[4];
    engine::Vec2 cut[4];
};

struct Slot {
    std::string name;
    int bone = 0;
    std::string attachment;
    engine::Color4 color;
    bool additive = false;
};

// How a value goes from a key to the next: evenly, not at all, or along a curve.
struct Curve {
    enum class Kind { Linear, Stepped, Bezier } kind = Kind::Linear;
    float x1 = 0, y1 = 0, x2 = 1, y2 = 1;
    float share(float time) const;
};

struct Key {
    float time = 0;
    float x = 0, y = 0;  // a rotation is in x
    Curve curve;
};

struct ColorKey {
    float time = 0;
    engine::Color4 color;
    Curve curve;
};

struct NameKey {
    float time = 0;
    std::string name;
};

struct OrderKey {
    float time = 0;
    std::vector<int> slots;  // from the bottom
};

struct Animation {
    struct BoneMotion {
        int bone = 0;
        std::vector<Key> rotate, translate, scale;
    };
    struct SlotMotion {
        int slot = 0;
        std::vector<NameKey> attachment;
        std::vector<ColorKey> color;
    };
    float duration = 0;
    std::vector<BoneMotion> bones;
    std::vector<SlotMotion> slots;
    std::vector<OrderKey> order;
    std::vector<NameKey> events;
};

class SkeletonData {
  public:
    // Null when a file can't be read. Regions that the atlas lacks are drawn as nothing.
    static std::shared_ptr<const SkeletonData> read(const std::string& jsonFile, const std::string& atlasFile,
                                                    float scale);

    int findBone(std::string_view name) const;  // -1 when there is none
    int findSlot(std::string_view name) const;
    const Animation* findAnimation(std::string_view name) const;
    // The skin's picture, or the default skin's; null when neither has it.
    const Region* findRegion(const std::string& skin, int slot, const std::string& attachment) const;

    std::vector<Bone> bones;
    std::vector<Slot> slots;
    std::map<std::string, Animation, std::less<>> animations;
    std::map<std::string, std::map<std::pair<int, std::string>, Region>> skins;
    std::vector<engine::Ptr<engine::Texture2D>> pages;
};

}  // namespace skeleton
