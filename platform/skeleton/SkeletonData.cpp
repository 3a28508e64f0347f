/*
 * Turns a skeleton's JSON and its atlas text into one SkeletonData, which is handed out as const.
 * The order in read() matters: bones come first, then slots, which look up bones, then the atlas,
 * the skins and the animations, which turn slot and bone names into indexes. Those indexes are
 * positions in the vectors, so neither vector may be reordered afterwards. Key lists are taken in
 * the order of the file and must run forward in time. Unknown names and pictures that can't be
 * found are left out rather than failing the whole read.
 */
#include "skeleton/SkeletonData.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <numbers>
#include <sstream>
#include <unordered_map>

#include "engine/Files.h"
#include "engine/Json.h"

namespace skeleton {

using engine::Color4;
using engine::TextureCache;
using engine::Vec2;
using Json = rapidjson::Value;

namespace {

struct AtlasRegion {
    engine::Texture2D* texture = nullptr;
    float x = 0, y = 0, width = 0, height = 0;  // as it lies in the page, but for its turn
    // The size before trimming, and what was trimmed at the left and the bottom: whole width 100,
    // offset 10 and width 80 leave 10 trimmed at the right.
    float wholeWidth = 0, wholeHeight = 0, offsetX = 0, offsetY = 0;
    bool rotated = false;
};

using Atlas = std::unordered_map<std::string, AtlasRegion>;

std::string folderOf(const std::string& file) {
    const size_t slash = file.rfind('/');
    return slash == std::string::npos ? "" : file.substr(0, slash + 1);
}

// Unindented lines name a page, after an empty line, or a region; what describes them holds a colon.
Atlas readAtlas(const std::string& file, std::vector<engine::Ptr<engine::Texture2D>>& pages) {
    Atlas atlas;
    std::istringstream lines(engine::FileUtils::instance().read(file).value_or(""));
    engine::Texture2D* page = nullptr;
    AtlasRegion* region = nullptr;
    // True from the start, so the first name is a page's even without an empty line before it.
    bool pageComes = true;
    for (std::string line; std::getline(lines, line);) {
        while (!line.empty() && (line.back() == '\r' || line.back() == ' '))
            line.pop_back();
        if (line.empty()) {
            pageComes = true;
            continue;
        }
        // The line isn't empty and doesn't end in a space, so there is a character to find.
        const char* text = line.c_str() + line.find_first_not_of(' ');
        if (line.find(':') == std::string::npos) {
            if (pageComes) {
                page = TextureCache::instance().load(folderOf(file) + line);
                // Regions keep plain pointers, so the page is held here. When it didn't load, its
                // regions get a null texture and readSkins passes over them.
                if (page) pages.emplace_back(page);
                // Without this the new page's own "size:" line would overwrite that of the region
                // read last.
                region = nullptr;
            } else {
                // A name that comes twice starts afresh and the later one counts. The pointer
                // stays good while the map grows, since an unordered_map doesn't move its
                // elements.
                region = &(atlas[line] = {});
                region->texture = page;
            }
            pageComes = false;
        } else if (region) {
            AtlasRegion& r = *region;
            // A pattern that doesn't fit stops at its first differing letter and writes nothing,
            // so the next can be tried on the same line.
            if (std::sscanf(text, "xy: %f, %f", &r.x, &r.y) == 2) continue;
            if (std::sscanf(text, "size: %f, %f", &r.width, &r.height) == 2) continue;
            if (std::sscanf(text, "orig: %f, %f", &r.wholeWidth, &r.wholeHeight) == 2) continue;
            if (std::sscanf(text, "offset: %f, %f", &r.offsetX, &r.offsetY) == 2) continue;
            if (std::string_view(text) == "rotate: true") r.rotated = true;
        }
    }
    return atlas;
}

// The entry must be an object, as FindMember demands; eachItem passes on nothing else. A value of
// another type counts as absent. The same holds for text().
float number(const Json& entry, const char* key, float fallback = 0) {
    const auto found = entry.FindMember(key);
    return found != entry.MemberEnd() && found->value.IsNumber() ? found->value.GetFloat() : fallback;
}

const char* text(const Json& entry, const char* key, const char* fallback = "") {
    const auto found = entry.FindMember(key);
    return found != entry.MemberEnd() && found->value.IsString() ? found->value.GetString() : fallback;
}

// Never fails: what is absent comes back as a shared null value, so calls can be nested and
// eachItem or eachMember then visit nothing. The reference is into the document and mustn't
// outlive it.
const Json& member(const Json& entry, const char* key) {
    static const Json none(rapidjson::kNullType);
    if (!entry.IsObject()) return none;
    const auto found = entry.FindMember(key);
    return found != entry.MemberEnd() ? found->value : none;
}

template <class Visit>
void eachItem(const Json& array, const Visit& visit) {
    if (!array.IsArray()) return;
    for (const Json& item : array.GetArray()) {
        if (item.IsObject()) visit(item);
    }
}

template <class Visit>
void eachMember(const Json& object, const Visit& visit) {
    if (!object.IsObject()) return;
    for (const auto& entry : object.GetObject())
        visit(std::string(entry.name.GetString()), entry.value);
}

// Reading stops at the first pair that is absent, and the rest stay 255: "ff8000" gives 255, 128,
// 0 and full alpha, an empty text opaque white.
Color4 color(const char* hex) {
    unsigned r = 255, g = 255, b = 255, a = 255;
    std::sscanf(hex, "%2x%2x%2x%2x", &r, &g, &b, &a);
    return {static_cast<uint8_t>(r), static_cast<uint8_t>(g), static_cast<uint8_t>(b),
            static_cast<uint8_t>(a)};
}

// Any string means stepped, four numbers are the two control points of a Bezier curve, and
// everything else, an absent curve included, is linear.
Curve curve(const Json& key) {
    const Json& value = member(key, "curve");
    if (value.IsString()) return {.kind = Curve::Kind::Stepped};
    const auto isNumber = [](const Json& part) { return part.IsNumber(); };
    if (!value.IsArray() || value.Size() != 4 || !std::all_of(value.Begin(), value.End(), isNumber))
        return {};
    return {Curve::Kind::Bezier, value[0].GetFloat(), value[1].GetFloat(), value[2].GetFloat(),
            value[3].GetFloat()};
}

// Before its first key a value is the set-up's, in every round of a loop.
template <class KeyType>
void startFrom(std::vector<KeyType>& keys, KeyType setup) {
    // A list without keys stays empty, so a value that isn't animated gets no track. With a first
    // key at 0.5 the set-up goes in at 0; with one at 0 nothing is added.
    if (!keys.empty() && keys.front().time > 0) keys.insert(keys.begin(), std::move(setup));
}

// For the keys that startFrom puts in: the set-up holds until the first real key instead of
// gliding towards it.
constexpr Curve kStepped{.kind = Curve::Kind::Stepped};

// The factor applies to the values read, and to the fallback only where a key lacks a value. The
// key put in front takes the fallback as it is, so a factor other than 1 needs a fallback of 0, as
// with translate.
std::vector<Key> keys(const Json& list, const char* x, const char* y, float factor, float fallback) {
    std::vector<Key> result;
    eachItem(list, [&](const Json& key) {
        result.push_back({number(key, "time"), number(key, x, fallback) * factor,
                          number(key, y, fallback) * factor, curve(key)});
    });
    startFrom(result, {0, fallback, fallback, kStepped});
    return result;
}

// The cut must have a texture and a whole width above 0, which readSkins checks before it calls.
// The result is in the bone's space, already scaled.
Region makeRegion(const Json& entry, const AtlasRegion& cut, float scale) {
    Region region;
    region.texture = cut.texture;
    const float width = number(entry, "width", cut.wholeWidth) * scale;
    const float height = number(entry, "height", cut.wholeHeight) * scale;
    const float angle = number(entry, "rotation") * std::numbers::pi_v<float> / 180;
    const Vec2 size{width * number(entry, "scaleX", 1), height * number(entry, "scaleY", 1)};
    const Vec2 place{number(entry, "x") * scale, number(entry, "y") * scale};
    // Trimmed borders show nothing: the corners are those of what is left.
    const float left = cut.offsetX / cut.wholeWidth - 0.5f;
    const float bottom = cut.offsetY / cut.wholeHeight - 0.5f;
    // Shares are of the whole picture, from -0.5 to 0.5 around its middle. With whole width 100,
    // offset 10 and width 80, left is -0.4 and right 0.4.
    const float right = left + cut.width / cut.wholeWidth;
    const float top = bottom + cut.height / cut.wholeHeight;
    const Vec2 shares[] = {{left, bottom}, {right, bottom}, {right, top}, {left, top}};
    for (int i = 0; i < 4; ++i) {
        // Stretched first, then turned, then moved: in another order the stretch would skew a
        // turned picture.
        const Vec2 p{shares[i].x * size.x, shares[i].y * size.y};
        region.corners[i] = place + Vec2{p.x * std::cos(angle) - p.y * std::sin(angle),
                                         p.x * std::sin(angle) + p.y * std::cos(angle)};
    }
    const auto pageWidth = static_cast<float>(cut.texture->pixelWidth());
    const auto pageHeight = static_cast<float>(cut.texture->pixelHeight());
    const float u0 = cut.x / pageWidth, v0 = cut.y / pageHeight;
    // A turned picture takes its height across the page and its width down: one of 30 by 50 covers
    // 50 by 30.
    const float u1 = (cut.x + (cut.rotated ? cut.height : cut.width)) / pageWidth;
    const float v1 = (cut.y + (cut.rotated ? cut.width : cut.height)) / pageHeight;
    // The page's v grows downwards, so the lower corners take v1. A turned picture shifts the list
    // by one: its lower left corner, i = 0, reads index 3, the upper left in the page.
    const Vec2 upright[] = {{u0, v1}, {u1, v1}, {u1, v0}, {u0, v0}};
    // In the page a turned picture stands on its right side.
    for (int i = 0; i < 4; ++i)
        region.cut[i] = upright[cut.rotated ? (i + 3) % 4 : i];
    return region;
}

void readSkins(const Json& skins, const Atlas& atlas, float scale, const std::string& file,
               SkeletonData& data) {
    eachMember(skins, [&](const std::string& skin, const Json& slots) {
        auto& regions = data.skins[skin];
        eachMember(slots, [&](const std::string& slotName, const Json& attachments) {
            const int slot = data.findSlot(slotName);
            eachMember(attachments, [&](const std::string& name, const Json& entry) {
                if (!entry.IsObject()) return;
                // The entry may name another region than its own key; the picture is still filed
                // under the key, by which findRegion looks for it.
                const auto cut = atlas.find(text(entry, "name", name.c_str()));
                // The texture and the whole width are needed by makeRegion, which divides by the
                // latter. A picture left out here makes findRegion go on to the default skin or
                // return null.
                if (slot < 0 || cut == atlas.end() || !cut->second.texture || cut->second.wholeWidth <= 0) {
                    TextureCache::reportMissing(file + ": " + slotName + "/" + name);
                    return;
                }
                regions[{slot, name}] = makeRegion(entry, cut->second, scale);
            });
        });
    });
}

// Slots that a key moves by an offset; the others keep their order in what is left.
std::vector<int> drawOrder(const Json& key, const SkeletonData& data) {
    const int count = static_cast<int>(data.slots.size());
    std::vector<int> order(count, -1);
    std::vector<bool> moved(count, false);
    eachItem(member(key, "offsets"), [&](const Json& offset) {
        const int slot = data.findSlot(text(offset, "slot"));
        // With slots A, B, C, D and an offset of -2 for D, D goes to place 1 and the others fill
        // up around it: A, D, B, C.
        const int place = slot + static_cast<int>(number(offset, "offset"));
        // A place outside the list or already taken is refused; the slot then counts as unmoved
        // and is placed with the others below.
        if (slot < 0 || place < 0 || place >= count || order[place] >= 0) return;
        order[place] = slot;
        moved[slot] = true;
    });
    int next = 0;
    for (int& place : order) {
        if (place >= 0) continue;
        while (next < count && moved[next])
            ++next;
        place = next++;
    }
    return order;
}

Animation readAnimation(const Json& source, float scale, const SkeletonData& data) {
    Animation animation;
    eachMember(member(source, "bones"), [&](const std::string& name, const Json& motions) {
        const int bone = data.findBone(name);
        if (bone < 0) return;
        animation.bones.push_back({bone, keys(member(motions, "rotate"), "angle", "angle", 1, 0),
                                   keys(member(motions, "translate"), "x", "y", scale, 0),
                                   keys(member(motions, "scale"), "x", "y", 1, 1)});
    });
    eachMember(member(source, "slots"), [&](const std::string& name, const Json& motions) {
        Animation::SlotMotion motion{data.findSlot(name), {}, {}};
        if (motion.slot < 0) return;
        eachItem(member(motions, "attachment"), [&](const Json& key) {
            motion.attachment.push_back({number(key, "time"), text(key, "name")});
        });
        eachItem(member(motions, "color"), [&](const Json& key) {
            motion.color.push_back({number(key, "time"), color(text(key, "color")), curve(key)});
        });
        // The set-up comes from the slot itself, so the slots must be complete before any
        // animation is read.
        const Slot& slot = data.slots[motion.slot];
        startFrom(motion.attachment, {0, slot.attachment});
        startFrom(motion.color, {0, slot.color, kStepped});
        animation.slots.push_back(std::move(motion));
    });
    eachItem(member(source, "drawOrder"), [&](const Json& key) {
        animation.order.push_back({number(key, "time"), drawOrder(key, data)});
    });
    // A null key has no offsets, so this is the plain order of the slots.
    startFrom(animation.order, {0, drawOrder({}, data)});
    // Events get no key at 0: they are moments, not values that hold until the next key.
    eachItem(member(source, "events"), [&](const Json& key) {
        animation.events.push_back({number(key, "time"), text(key, "name")});
    });

    // Looks at the last key alone, which is the latest because the keys run forward in time.
    const auto last = [&](const auto& list) {
        if (!list.empty()) animation.duration = std::max(animation.duration, list.back().time);
    };
    for (const auto& motion : animation.bones) {
        last(motion.rotate);
        last(motion.translate);
        last(motion.scale);
    }
    for (const auto& motion : animation.slots) {
        last(motion.attachment);
        last(motion.color);
    }
    last(animation.order);
    last(animation.events);
    constexpr float kShortest = 0.001f;  // a loop of less would never come to the end of a frame
    // A still pose with all its keys at 0 has duration 0 as well.
    if (!(animation.duration >= kShortest)) animation.duration = 0;
    return animation;
}

}  // namespace

// Takes the time between two keys as 0 to 1 and gives how far the value has come. The Bezier curve
// runs from (0, 0) to (1, 1); halving finds the parameter where its x is the time, and its y there
// is the answer. With control points (0.5, 0) and (0.5, 0), time 0.5 gives about 0.125.
float Curve::share(float time) const {
    if (kind == Kind::Linear) return time;
    if (kind == Kind::Stepped) return 0;
    const auto at = [](float a, float b, float t) {
        const float u = 1 - t;
        return 3 * u * u * t * a + 3 * u * t * t * b + t * t * t;
    };
    float low = 0, high = 1;
    // Twelve halvings narrow the parameter to 1/4096. This needs x to grow along the curve, as it
    // does with x1 and x2 from 0 to 1.
    for (int i = 0; i < 12; ++i) {
        const float middle = (low + high) / 2;
        (at(x1, x2, middle) < time ? low : high) = middle;
    }
    return at(y1, y2, (low + high) / 2);
}

std::shared_ptr<const SkeletonData> SkeletonData::read(const std::string& jsonFile,
                                                       const std::string& atlasFile, float scale) {
    const auto source = engine::FileUtils::instance().read(jsonFile);
    if (!source || !engine::FileUtils::instance().exists(atlasFile)) {
        TextureCache::reportMissing(source ? atlasFile : jsonFile);
        return nullptr;
    }
    const rapidjson::Document document = engine::parseJson(*source);
    // Null too when the text isn't a JSON object or, below, when it has no bones.
    if (!document.IsObject()) return nullptr;

    auto data = std::make_shared<SkeletonData>();
    eachItem(member(document, "bones"), [&](const Json& bone) {
        const Vec2 place{number(bone, "x") * scale, number(bone, "y") * scale};
        const BonePose pose{
            place, number(bone, "rotation"), {number(bone, "scaleX", 1), number(bone, "scaleY", 1)}};
        // Looked up before the bone itself is added, so a parent is always an earlier bone, and -1
        // stands for none or one not yet read.
        const int parent = data->findBone(text(bone, "parent"));
        data->bones.push_back({text(bone, "name"), parent, pose});
    });
    if (data->bones.empty()) return nullptr;
    eachItem(member(document, "slots"), [&](const Json& slot) {
        // A slot whose bone isn't found hangs on bone 0, which exists because a skeleton without
        // bones was turned away above.
        data->slots.push_back({text(slot, "name"), std::max(data->findBone(text(slot, "bone")), 0),
                               text(slot, "attachment"), color(text(slot, "color")),
                               std::string_view(text(slot, "blend")) == "additive"});
    });
    const Atlas atlas = readAtlas(atlasFile, data->pages);
    readSkins(member(document, "skins"), atlas, scale, jsonFile, *data);
    eachMember(member(document, "animations"), [&](const std::string& name, const Json& animation) {
        data->animations[name] = readAnimation(animation, scale, *data);
    });
    return data;
}

// Goes through the list, so of two bones with one name the first is found. findSlot does the same.
int SkeletonData::findBone(std::string_view name) const {
    for (size_t i = 0; i < bones.size(); ++i) {
        if (bones[i].name == name) return static_cast<int>(i);
    }
    return -1;
}

int SkeletonData::findSlot(std::string_view name) const {
    for (size_t i = 0; i < slots.size(); ++i) {
        if (slots[i].name == name) return static_cast<int>(i);
    }
    return -1;
}

const Animation* SkeletonData::findAnimation(std::string_view name) const {
    const auto found = animations.find(name);
    return found == animations.end() ? nullptr : &found->second;
}

// The pointer is into this data and is good only as long as the data lives. An unknown skin is no
// error: the default one is tried next.
const Region* SkeletonData::findRegion(const std::string& skin, int slot,
                                       const std::string& attachment) const {
    for (const std::string& name : {skin, std::string("default")}) {
        const auto regions = skins.find(name);
        if (regions == skins.end()) continue;
        const auto found = regions->second.find({slot, attachment});
        if (found != regions->second.end()) return &found->second;
    }
    return nullptr;
}

}  // namespace skeleton
