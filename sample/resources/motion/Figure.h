#pragma once

#include <algorithm>
#include <filesystem>
#include <map>
#include <string>
#include <vector>

// A skeleton in the making: bones, pictures on them and animations, written as the game's skeleton files.
namespace sample {

// How a value comes to the next key.
enum class Ease { Even, Soft, In, Out, Over, Jump };

struct Key {
    double time;
    double x, y;
    Ease ease = Ease::Soft;
};

struct Place {
    double x = 0, y = 0;
};

class Animation {
  public:
    void turn(const std::string& bone, double time, double degrees, Ease ease = Ease::Soft);
    void move(const std::string& bone, double time, Place by, Ease ease = Ease::Soft);
    void scale(const std::string& bone, double time, double x, double y, Ease ease = Ease::Soft);
    void fade(const std::string& slot, double time, double opacity, Ease ease = Ease::Even);
    void event(double time, const std::string& name);
    // The animation lasts at least so long.
    void last(double seconds) { seconds_ = std::max(seconds_, seconds); }

  private:
    friend class Figure;
    struct Keys {
        std::vector<Key> turn, move, scale;
    };
    std::map<std::string, Keys> bones_;
    std::map<std::string, std::vector<Key>> fades_;
    std::vector<std::pair<double, std::string>> events_;
    double seconds_ = 0;
};

// A picture of the atlas as it hangs on a bone; sizes are points.
struct Attachment {
    std::string region;
    double width, height;
    Place offset = {};
    double turn = 0;
};

class Figure {
  public:
    Figure();

    void bone(const std::string& name, Place place, const std::string& parent = "root");
    void tilt(double degrees) { bones_.front().turned = degrees; }  // the whole figure
    // Later pictures cover earlier ones. `opacity` holds until an animation fades the slot.
    void picture(const std::string& slot, const std::string& bone, const Attachment& attachment,
                 double opacity = 1, bool additive = false);
    // What the slot shows in a skin instead.
    void skin(const std::string& name, const std::string& slot, const Attachment& attachment);
    Animation& animation(const std::string& name) { return animations_[name]; }

    void write(const std::filesystem::path& file) const;

  private:
    class Writing;
    struct Bone {
        std::string name, parent;
        Place place;
        double turned = 0;  // degrees
    };
    struct Slot {
        std::string name, bone;
        double opacity;
        bool additive;
    };
    std::vector<Bone> bones_;
    std::vector<Slot> slots_;
    std::map<std::string, std::map<std::string, Attachment>> skins_;
    std::map<std::string, Animation> animations_;
};

}  // namespace sample
