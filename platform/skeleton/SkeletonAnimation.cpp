/*
 * Plays keyed animations on the bones and slots of a skeleton and draws the result as textured
 * quads. An update moves the unfinished tracks forward in ascending index, each writing over the
 * pose left by those before it, and tells the listeners of events, completions and ends. Drawing
 * turns the bones' local poses into world transforms and batches the visible slots. A reset to the
 * setup pose takes effect on the tracks only when the pose is next looked at, and a dirty flag
 * spares the transforms from being worked out again without need.
 */
#include "skeleton/SkeletonAnimation.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numbers>
#include <tuple>

#include "engine/Renderer.h"
#include "skeleton/SkeletonData.h"

namespace skeleton {

using engine::Color4;
using engine::Transform;
using engine::Vec2;

namespace {

// The keys around a moment and how far it is between them.
template <class KeyType>
struct Between {
    // Null before the first key. From the last key on, both pointers lead to that key and share is
    // 0.
    const KeyType* from = nullptr;
    const KeyType* to = nullptr;
    float share = 0;
};

// Finds the last key at or before time, or null when there is none; the keys must be sorted. With
// keys at 0, 1 and 2, a time of 1 gives the key at 1, since upper_bound stops at 2.
template <class KeyType>
const KeyType* keyAt(const std::vector<KeyType>& keys, float time) {
    const auto after = std::upper_bound(keys.begin(), keys.end(), time,
                                        [](float moment, const KeyType& key) { return moment < key.time; });
    return after == keys.begin() ? nullptr : &*(after - 1);
}

template <class KeyType>
Between<KeyType> between(const std::vector<KeyType>& keys, float time) {
    const KeyType* from = keyAt(keys, time);
    if (!from) return {};
    // The last key holds its value from then on, and from + 1 would lie outside the vector.
    if (from == &keys.back()) return {from, from, 0};
    const KeyType* to = from + 1;
    // For keys at 1 and 3 and a time of 1.5 the curve is given 0.25. The divisor is above zero,
    // because keyAt leaves to later than time and from not later.
    return {from, to, from->curve.share((time - from->time) / (to->time - from->time))};
}

float mixed(float a, float b, float share) { return a + (b - a) * share; }

// The region is kept beside the name so that drawing needs no look-up; whatever changes the
// attachment or the skin must find it again.
struct SlotPose {
    std::string attachment;
    const Region* region = nullptr;  // the attachment in the current skin
    Color4 color;
};

struct Track {
    std::string name;
    const Animation* animation = nullptr;
    bool loop = false;
    bool finished = false;
    float time = 0;
    int loops = 0;
    uint64_t run = 0;  // tells a replaced animation from its successor
};

}  // namespace

struct SkeletonAnimation::Impl {
    void bonesToSetup() {
        bones.clear();
        for (const Bone& bone : data->bones)
            bones.push_back(bone.setup);
        dirty = true;
    }
    void slotsToSetup() {
        slots.clear();
        // Until an order key says otherwise, slots are drawn in the order of the data.
        order.clear();
        for (const Slot& slot : data->slots) {
            const int index = static_cast<int>(slots.size());
            order.push_back(index);
            slots.push_back({slot.attachment, data->findRegion(skin, index, slot.attachment), slot.color});
        }
        dirty = true;
    }
    void attach(int index, const std::string& attachment) {
        SlotPose& slot = slots[index];
        // apply comes here on every frame with the key in force, so the look-up is spared while
        // the name stays the same.
        if (slot.attachment == attachment) return;
        slot.attachment = attachment;
        slot.region = data->findRegion(skin, index, attachment);
    }

    // Writes the track's state at its present time over the current pose. Parts without a key in
    // force keep what they had. Bone values build on the setup pose, not on the last result, so
    // applying a track twice changes nothing.
    void apply(const Track& track) {
        const float time = track.time;
        for (const auto& motion : track.animation->bones) {
            BonePose& pose = bones[motion.bone];
            const BonePose& setup = data->bones[motion.bone].setup;
            if (const auto k = between(motion.rotate, time); k.from) {
                // The shorter way round.
                const float turn = std::remainder(k.to->x - k.from->x, 360.0f);
                // From 350 to 10 degrees turn is 20, not -340, so halfway gives 360 rather than
                // 180, on top of the setup rotation.
                pose.rotation = setup.rotation + k.from->x + turn * k.share;
            }
            if (const auto k = between(motion.translate, time); k.from) {
                pose.position = setup.position +
                                Vec2{mixed(k.from->x, k.to->x, k.share), mixed(k.from->y, k.to->y, k.share)};
            }
            if (const auto k = between(motion.scale, time); k.from) {
                // Scale multiplies the setup value where rotation and translation add to it, so a
                // key of 1 leaves it unchanged.
                pose.scale = {setup.scale.x * mixed(k.from->x, k.to->x, k.share),
                              setup.scale.y * mixed(k.from->y, k.to->y, k.share)};
            }
        }
        for (const auto& motion : track.animation->slots) {
            SlotPose& pose = slots[motion.slot];
            if (const NameKey* key = keyAt(motion.attachment, time)) attach(motion.slot, key->name);
            if (const auto k = between(motion.color, time); k.from) {
                const auto channel = [&](uint8_t a, uint8_t b) {
                    // Rounded, since a cast alone cuts off: from 10 to 13 at a share of 0.9 is
                    // 12.7 and gives 13.
                    return static_cast<uint8_t>(std::lround(mixed(a, b, k.share)));
                };
                const Color4 a = k.from->color, b = k.to->color;
                pose.color = {channel(a.r, b.r), channel(a.g, b.g), channel(a.b, b.b), channel(a.a, b.a)};
            }
        }
        if (const OrderKey* key = keyAt(track.animation->order, time)) order = key->slots;
        dirty = true;
    }

    // After a reset only the next look at the pose decides what plays: the reset is often followed by another
    // animation, for which the one before must leave nothing behind.
    void applyAfterReset() {
        if (!wasReset) return;
        wasReset = false;
        for (const auto& [index, track] : tracks) {
            // Finished tracks are left out, so a reset also wipes the last pose of an animation
            // that has ended.
            if (!track.finished) apply(track);
        }
    }

    const std::vector<Transform>& worldBones() {
        // Comes before the test of dirty, since it may change the pose.
        applyAfterReset();
        if (!dirty) return world;
        world.resize(bones.size());
        for (size_t i = 0; i < bones.size(); ++i) {
            const BonePose& pose = bones[i];
            const float angle = pose.rotation * std::numbers::pi_v<float> / 180;
            const float cosine = std::cos(angle), sine = std::sin(angle);
            // The first two numbers are the turned and scaled x axis, the next two the y axis. At
            // 90 degrees with scales 2 and 1 they are 0, 2, -1, 0.
            const Transform local{cosine * pose.scale.x, sine * pose.scale.x, -sine * pose.scale.y,
                                  cosine * pose.scale.y, pose.position.x,     pose.position.y};
            const int parent = data->bones[i].parent;
            // A negative parent marks a root. Other parents must stand before their children in
            // the data, as their transform has to be ready in this same pass.
            world[i] = parent < 0 ? local : world[parent] * local;
        }
        dirty = false;
        return world;
    }

    std::shared_ptr<const SkeletonData> data;
    std::vector<BonePose> bones;
    std::vector<SlotPose> slots;
    std::vector<int> order;
    std::vector<Transform> world;
    bool dirty = true;
    bool wasReset = false;

    // The ordered map decides which track writes last: the one with the highest index.
    std::map<int, Track> tracks;
    // Only ever counted up, so that no two animations set on this skeleton share a run.
    uint64_t runs = 0;
    float timeScale = 1;
    std::string skin = "default";
    std::function<void(int, const std::string&)> happened;
    std::function<void(int, int)> completed;
    std::function<void(int)> ended;
    // Members rather than locals, so that their memory is reused from one draw to the next.
    std::vector<engine::Vertex> vertices;
    std::vector<uint16_t> indices;
};

SkeletonAnimation* SkeletonAnimation::create(const std::string& jsonFile, const std::string& atlasFile,
                                             float scale) {
    return create(SkeletonCache::instance().load(jsonFile, atlasFile, scale));
}

SkeletonAnimation* SkeletonAnimation::create(std::shared_ptr<const SkeletonData> data) {
    // Data that could not be loaded comes through as a null node.
    return data ? engine::make<SkeletonAnimation>(std::move(data)) : nullptr;
}

SkeletonAnimation::SkeletonAnimation(std::shared_ptr<const SkeletonData> data)
    : impl_(std::make_unique<Impl>()) {
    impl_->data = std::move(data);
    // Reads impl_->data, which must therefore be set first.
    setToSetupPose();
    scheduleUpdate();
}

SkeletonAnimation::~SkeletonAnimation() = default;

bool SkeletonAnimation::setAnimation(int track, std::string_view animation, bool loop) {
    const Animation* found = impl_->data->findAnimation(animation);
    // An unknown name leaves the track playing what it played.
    if (!found) return false;
    // Time and loops start from 0, and the new run tells advance that the animation it was playing
    // has been replaced.
    Track& running = impl_->tracks[track] = {std::string(animation), found, loop, false, 0, 0, ++impl_->runs};
    // Shows the first moment at once instead of waiting for the next update.
    impl_->apply(running);
    return true;
}

std::string SkeletonAnimation::currentAnimation(int track) const {
    const auto found = impl_->tracks.find(track);
    // A track that has played to its end still gives its name, because finishing does not remove
    // it.
    return found == impl_->tracks.end() ? "" : found->second.name;
}

bool SkeletonAnimation::hasAnimation(std::string_view animation) const {
    return impl_->data->findAnimation(animation) != nullptr;
}

float SkeletonAnimation::animationSeconds(std::string_view animation) const {
    const Animation* found = impl_->data->findAnimation(animation);
    return found ? found->duration : 0;
}

void SkeletonAnimation::setTimeScale(float scale) { impl_->timeScale = scale; }

void SkeletonAnimation::setSkin(std::string_view skin) {
    impl_->skin = skin;
    for (size_t i = 0; i < impl_->slots.size(); ++i) {
        SlotPose& slot = impl_->slots[i];
        // The attachment names stay; only the regions they stand for depend on the skin.
        slot.region = impl_->data->findRegion(impl_->skin, static_cast<int>(i), slot.attachment);
    }
}

void SkeletonAnimation::setToSetupPose() {
    setBonesToSetupPose();
    setSlotsToSetupPose();
}

void SkeletonAnimation::setBonesToSetupPose() {
    impl_->bonesToSetup();
    // Resetting the bones alone still makes all unfinished tracks apply again in full, slots
    // included.
    impl_->wasReset = true;
}

void SkeletonAnimation::setSlotsToSetupPose() {
    impl_->slotsToSetup();
    impl_->wasReset = true;
}

// Asking counts as a look at the pose, so a pending reset is settled here. The position is in the
// skeleton's own space, and an unknown bone gives nothing.
std::optional<Vec2> SkeletonAnimation::bonePosition(std::string_view bone) const {
    const int index = impl_->data->findBone(bone);
    if (index < 0) return std::nullopt;
    const Transform& place = impl_->worldBones()[index];
    return Vec2{place.tx, place.ty};
}

void SkeletonAnimation::onEvent(std::function<void(int, const std::string&)> heard) {
    impl_->happened = std::move(heard);
}
void SkeletonAnimation::onComplete(std::function<void(int, int)> heard) {
    impl_->completed = std::move(heard);
}
void SkeletonAnimation::onEnd(std::function<void(int)> heard) { impl_->ended = std::move(heard); }

void SkeletonAnimation::update(float frameTime) {
    const float elapsed = frameTime * impl_->timeScale;
    // A time scale of zero holds everything still, and so does a negative one: nothing plays
    // backwards.
    if (elapsed <= 0) return;
    std::vector<std::pair<int, uint64_t>> playing;  // what a listener sets acts from the next frame on
    for (const auto& [index, track] : impl_->tracks) {
        if (!track.finished) playing.emplace_back(index, track.run);
    }
    // Works from the copied list, since listeners may change tracks while it is walked.
    for (const auto& [index, run] : playing)
        advance(index, run, elapsed);
}

// Any listener may set another animation on the track, clear it or remove the node: the rest of this one is
// then dropped.
void SkeletonAnimation::advance(int index, uint64_t run, float elapsed) {
    // Looks the track up anew after each call to a listener, because an earlier pointer may by
    // then lead to another animation or to nothing.
    const auto current = [&]() -> Track* {
        if (!onStage()) return nullptr;
        const auto found = impl_->tracks.find(index);
        return found != impl_->tracks.end() && found->second.run == run ? &found->second : nullptr;
    };

    float left = elapsed;
    // Each pass plays to the end of the animation at most, and a loop spends the rest in further
    // passes. With a duration of 1, a time of 0.8 and 0.5 to play, the first pass takes 0.2,
    // completes a loop and leaves 0.3 for the next.
    while (Track* track = current()) {
        const float before = track->time;
        const float duration = track->animation->duration;
        const bool reachesEnd = before + left >= duration;
        // Stopping exactly at the duration shows the final keys and lets events at the very end
        // fire before the loop starts over.
        track->time = reachesEnd ? duration : before + left;
        left -= track->time - before;
        impl_->apply(*track);

        const float now = track->time;
        for (const NameKey& event : track->animation->events) {
            // An event fires when time moves past or onto it, so none fires twice in a pass. The
            // second case is for events at 0, which would otherwise never count as later than
            // before.
            const bool isNew = event.time > before || (before == 0 && event.time == 0);
            if (!isNew || event.time > now || !current()) continue;
            // A copy, as the listener may install another one while it runs.
            const auto heard = impl_->happened;
            if (heard) heard(index, event.name);
        }
        if (!reachesEnd) return;
        if ((track = current()) == nullptr) return;
        const auto completed = impl_->completed;
        // The first completion is number 1. Without a listener the count is not raised.
        if (completed) completed(index, ++track->loops);
        if ((track = current()) == nullptr) return;
        if (!track->loop) {
            // Set before the call, so that the track already counts as finished when the listener
            // runs.
            track->finished = true;
            const auto ended = impl_->ended;
            if (ended) ended(index);
            return;
        }
        track->time = 0;
        // An animation without length uses up no time, so looping it on would never end; it
        // completes once per update instead.
        if (duration <= 0 || left <= 0) return;
    }
}

void SkeletonAnimation::draw(engine::Renderer& renderer) {
    const auto& bones = impl_->worldBones();
    auto& vertices = impl_->vertices;
    auto& indices = impl_->indices;
    engine::Texture2D* texture = nullptr;
    engine::BlendMode blend;
    // Sends the slots gathered so far in one call. Batches keep the slots' order, since later ones
    // are drawn over earlier ones.
    const auto flush = [&] {
        if (!indices.empty()) renderer.drawTriangles(texture, blend, vertices, indices);
        vertices.clear();
        indices.clear();
    };
    for (const int index : impl_->order) {
        const SlotPose& pose = impl_->slots[index];
        const Region* region = pose.region;
        // Skipped before the texture is compared, so a hidden slot does not split a batch.
        if (!region || pose.color.a == 0) continue;
        const Slot& slot = impl_->data->slots[index];
        const engine::BlendMode wanted = slot.additive ? engine::kAdditiveBlend : engine::kNormalBlend;
        if (region->texture != texture || wanted != blend) {
            flush();
            texture = region->texture;
            blend = wanted;
        }
        // Indices count from the start of the batch, as flush empties the vertices.
        const auto first = static_cast<uint16_t>(vertices.size());
        for (int i = 0; i < 4; ++i) {
            vertices.push_back({bones[slot.bone].apply(region->corners[i]), region->cut[i], pose.color});
        }
        // Two triangles that share the diagonal from corner 0 to corner 2. The second quad of a
        // batch starts at 4 and gets 4, 5, 6, 4, 6, 7.
        for (const int i : {0, 1, 2, 0, 2, 3})
            indices.push_back(static_cast<uint16_t>(first + i));
    }
    // No change of texture follows the last batch, so it is sent here.
    flush();
}

std::string SkeletonAnimation::description() const {
    std::string text = "skeleton";
    for (const auto& [index, track] : impl_->tracks)
        text += " playing " + track.name;
    return text;
}

// --- SkeletonCache

struct SkeletonCache::Impl {
    using Source = std::tuple<std::string, std::string, float>;  // both files and the scale
    // The scale is part of the key, so the same files at two scales are kept as two skeletons.
    std::map<Source, std::shared_ptr<const SkeletonData>> skeletons;
};

SkeletonCache& SkeletonCache::instance() {
    // Never deleted, so that objects destroyed at the end of the program can still reach it.
    static auto* cache = new SkeletonCache;
    return *cache;
}

SkeletonCache::SkeletonCache() : impl_(std::make_unique<Impl>()) {}
SkeletonCache::~SkeletonCache() = default;

std::shared_ptr<const SkeletonData> SkeletonCache::load(const std::string& jsonFile,
                                                        const std::string& atlasFile, float scale) {
    const Impl::Source source{jsonFile, atlasFile, scale};
    const auto found = impl_->skeletons.find(source);
    if (found != impl_->skeletons.end()) return found->second;
    auto data = SkeletonData::read(jsonFile, atlasFile, scale);
    // A failed read is not remembered, so the next call tries the files again.
    if (data) impl_->skeletons[source] = data;
    return data;
}

// Animations on screen keep their data through their own shared pointers; only later loads read
// the files anew.
void SkeletonCache::clear() { impl_->skeletons.clear(); }

}  // namespace skeleton
