/*
 * Collects bones, slots, skins and timed keys in memory and writes them as one JSON skeleton. The
 * methods of Animation append keys in whatever order they are called, and each call also stretches
 * the animation to its latest time. Sorting and merging wait until Figure::write, which hands the
 * figure to Writing; that emits bones, slots, skins, events and animations into a buffer, and the
 * buffer goes to disk at the end. Slot names tie the parts together: slots, skins and fades all
 * refer to them.
 */
#include "Figure.h"

#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <algorithm>
#include <cmath>
#include <fstream>
#include <set>

namespace sample {

namespace {

using Writer = rapidjson::Writer<rapidjson::StringBuffer>;

void text(Writer& json, const char* key, const std::string& value) {
    json.Key(key);
    json.String(value.c_str());
}

// Rounds to three decimals first, because the writer's own limit of decimal places cuts digits
// off: 0.9996 would come out as 0.999, but is written as 1.0 here.
void number(Writer& json, const char* key, double value) {
    json.Key(key);
    json.Double(std::round(value * 1000) / 1000);
}

// Eight hex digits, white with the opacity as its last two, and the closing null fill the nine
// characters. An opacity of 0.5 gives 127.5, rounded to 128, so ffffff80. The clamp keeps the last
// part at two digits.
std::string white(double opacity) {
    char color[9];
    std::snprintf(color, sizeof color, "ffffff%02x",
                  static_cast<unsigned>(std::lround(std::clamp(opacity, 0.0, 1.0) * 255)));
    return color;
}

// The curve belongs to the key it is written into and shapes the way to the next one. Ease::Even
// has no entry in the table, so nothing is written and the change stays linear. The 1.7 and 1.1 of
// Ease::Over lie above 1, which carries the value past its goal before it settles.
void curve(Writer& json, Ease ease) {
    static const std::map<Ease, std::vector<double>> curves = {{Ease::Soft, {0.35, 0, 0.65, 1}},
                                                               {Ease::In, {0.5, 0, 1, 0.6}},
                                                               {Ease::Out, {0, 0.6, 0.4, 1}},
                                                               {Ease::Over, {0.3, 1.7, 0.55, 1.1}}};
    if (ease == Ease::Jump) return text(json, "curve", "stepped");
    const auto found = curves.find(ease);
    if (found == curves.end()) return;
    json.Key("curve");
    json.StartArray();
    for (const double value : found->second)
        json.Double(value);
    json.EndArray();
}

// Motions that follow each other may meet at one time: the later one's key counts from there on.
std::vector<Key> ordered(std::vector<Key> keys) {
    // Has to be stable: among keys of equal time the one added last must stay last, since it is
    // the one that survives the merge below.
    std::stable_sort(keys.begin(), keys.end(), [](const Key& a, const Key& b) { return a.time < b.time; });
    std::vector<Key> result;
    for (const Key& key : keys) {
        // Drops the earlier key together with its ease. If one motion ends at 1.0 and the next
        // starts at 1.0, only the starting key remains, and its ease leads onwards.
        if (!result.empty() && key.time - result.back().time < 1e-4) result.pop_back();
        result.push_back(key);
    }
    return result;
}

// A null y leaves out the second value, as rotation has only an angle. Without keys the timeline
// is left out altogether instead of being written as an empty array.
void timeline(Writer& json, const char* name, const std::vector<Key>& keys, const char* x, const char* y) {
    if (keys.empty()) return;
    json.Key(name);
    json.StartArray();
    for (const Key& key : ordered(keys)) {
        json.StartObject();
        number(json, "time", key.time);
        number(json, x, key.x);
        if (y) number(json, y, key.y);
        curve(json, key.ease);
        json.EndObject();
    }
    json.EndArray();
}

}  // namespace

// The angle travels in the key's x, and y stays unused; timeline later writes x under the name
// "angle".
void Animation::turn(const std::string& bone, double time, double degrees, Ease ease) {
    bones_[bone].turn.push_back({time, degrees, 0, ease});
    last(time);
}

void Animation::move(const std::string& bone, double time, Place by, Ease ease) {
    bones_[bone].move.push_back({time, by.x, by.y, ease});
    last(time);
}

void Animation::scale(const std::string& bone, double time, double x, double y, Ease ease) {
    bones_[bone].scale.push_back({time, x, y, ease});
    last(time);
}

// Fades are kept by slot and not by bone, with the opacity in the key's x.
void Animation::fade(const std::string& slot, double time, double opacity, Ease ease) {
    fades_[slot].push_back({time, opacity, 0, ease});
    last(time);
}

void Animation::event(double time, const std::string& name) {
    events_.emplace_back(time, name);
    last(time);
}

// The root has to be the first bone: tilt turns bones_.front(), and the empty parent is what makes
// the writer omit the "parent" entry.
Figure::Figure() : bones_{{"root", "", {}}} {}

// Bones are written in the order of these calls, so add a parent before its children.
void Figure::bone(const std::string& name, Place place, const std::string& parent) {
    bones_.push_back({name, parent, place});
}

// Adds the slot and also its picture in the "default" skin. The order of calls is the drawing
// order. A second call with the same slot name would list the slot twice but keep just the later
// attachment.
void Figure::picture(const std::string& slot, const std::string& bone, const Attachment& attachment,
                     double opacity, bool additive) {
    slots_.push_back({slot, bone, opacity, additive});
    skins_["default"][slot] = attachment;
}

// Adds no slot of its own, so the slot must come from a call to picture. A second attachment for
// the same skin and slot replaces the first.
void Figure::skin(const std::string& name, const std::string& slot, const Attachment& attachment) {
    skins_[name][slot] = attachment;
}

// The parts of the file, in their order.
class Figure::Writing {
  public:
    Writing(const Figure& figure, Writer& json) : figure_(figure), json_(json) {}

    void bones() {
        json_.Key("bones");
        json_.StartArray();
        for (const Bone& bone : figure_.bones_) {
            json_.StartObject();
            text(json_, "name", bone.name);
            if (!bone.parent.empty()) text(json_, "parent", bone.parent);
            number(json_, "x", bone.place.x);
            number(json_, "y", bone.place.y);
            if (bone.turned != 0) number(json_, "rotation", bone.turned);
            json_.EndObject();
        }
        json_.EndArray();
    }

    void slots() {
        json_.Key("slots");
        json_.StartArray();
        for (const Slot& slot : figure_.slots_) {
            json_.StartObject();
            text(json_, "name", slot.name);
            text(json_, "bone", slot.bone);
            // The attachment goes by the slot's name and not by its region. That lets another skin
            // swap the picture without any change to the slot.
            text(json_, "attachment", slot.name);
            text(json_, "color", white(slot.opacity));
            if (slot.additive) text(json_, "blend", "additive");
            json_.EndObject();
        }
        json_.EndArray();
    }

    // Nests skin, slot and attachment, where the last two share one name. A slot "coin" in the
    // default skin ends up at skins.default.coin.coin, and the region it draws is the "name"
    // inside.
    void skins() {
        object("skins", [this] {
            for (const auto& [skin, attachments] : figure_.skins_) {
                // The captures give the structured bindings new names, since C++17 does not let a
                // lambda capture a binding directly.
                object(skin, [this, &slots = attachments] {
                    for (const auto& [slot, attachment] : slots) {
                        object(slot, [this, &name = slot, &one = attachment] {
                            object(name, [&] { write(one); });
                        });
                    }
                });
            }
        });
    }

    void events() {
        // The set lists an event once, however many animations fire it.
        std::set<std::string> events;
        for (const auto& [name, animation] : figure_.animations_) {
            for (const auto& event : animation.events_)
                events.insert(event.second);
        }
        object("events", [&] {
            for (const std::string& event : events)
                object(event, [] {});
        });
    }

    void animations() {
        object("animations", [this] {
            for (const auto& [name, animation] : figure_.animations_)
                object(name, [this, &one = animation] { write(one); });
        });
    }

  private:
    template <class Content>
    void object(const std::string& name, const Content& content) {
        json_.Key(name.c_str());
        json_.StartObject();
        content();
        json_.EndObject();
    }

    void write(const Attachment& attachment) {
        text(json_, "name", attachment.region);
        number(json_, "x", attachment.offset.x);
        number(json_, "y", attachment.offset.y);
        number(json_, "rotation", attachment.turn);
        number(json_, "width", attachment.width);
        number(json_, "height", attachment.height);
    }

    void write(const Animation& animation) {
        // The root's key at the end keeps the length of an animation whose parts come to rest earlier.
        auto bones = animation.bones_;
        // Goes into a copy, as the animation is const. Should the root have its own turn at that
        // same time, this key replaces it and the root ends at 0.
        bones["root"].turn.push_back({animation.seconds_, 0, 0, Ease::Even});
        object("bones", [&] {
            for (const auto& [bone, keys] : bones) {
                object(bone, [this, &motion = keys] {
                    timeline(json_, "rotate", motion.turn, "angle", nullptr);
                    timeline(json_, "translate", motion.move, "x", "y");
                    timeline(json_, "scale", motion.scale, "x", "y");
                });
            }
        });
        object("slots", [&] {
            for (const auto& [slot, keys] : animation.fades_)
                object(slot, [this, &fades = keys] { writeFades(fades); });
        });
        writeEvents(animation.events_);
    }

    void writeFades(const std::vector<Key>& keys) {
        json_.Key("color");
        json_.StartArray();
        for (const Key& key : ordered(keys)) {
            json_.StartObject();
            number(json_, "time", key.time);
            text(json_, "color", white(key.x));
            curve(json_, key.ease);
            json_.EndObject();
        }
        json_.EndArray();
    }

    // Takes the events by value so that it can sort them. Those of equal time keep the order in
    // which they were added.
    template <class Events>
    void writeEvents(Events events) {
        std::stable_sort(events.begin(), events.end(),
                         [](const auto& a, const auto& b) { return a.first < b.first; });
        json_.Key("events");
        json_.StartArray();
        for (const auto& [time, event] : events) {
            json_.StartObject();
            number(json_, "time", time);
            text(json_, "name", event);
            json_.EndObject();
        }
        json_.EndArray();
    }

    const Figure& figure_;
    Writer& json_;
};

void Figure::write(const std::filesystem::path& file) const {
    rapidjson::StringBuffer buffer;
    Writer json(buffer);
    json.SetMaxDecimalPlaces(3);
    json.StartObject();
    Writing writing(*this, json);
    writing.bones();
    writing.slots();
    writing.skins();
    writing.events();
    writing.animations();
    json.EndObject();

    std::ofstream stream(file, std::ios::binary);
    // Throws at once if the file could not be opened, and later if writing fails.
    stream.exceptions(std::ios::failbit | std::ios::badbit);
    stream << buffer.GetString();
}

}  // namespace sample
