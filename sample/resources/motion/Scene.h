#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "Atlas.h"
#include "Figure.h"

namespace sample {

// A show put together from a line of text and set in motion by the names of its animations.
//
// `parts`, with blanks between them, the hindmost first. Places are points from the skeleton's middle, sizes
// points; "_" stands for a blank in words and "/" begins a new line:
//   rays@0,0*600          light that turns             panel@0,0*900x500   a window
//   glow@0,0*400          light that swells            coins@0,0*300       coins that spring so high
//   ring@0,0*300x800      a shining frame              sky@0,0*2600x1500   a dark sky
//   marquee@0,0*900x300   a sign with bulbs            gala@0,0*900x300    the same in red
//   ~GREAT!@0,80*160      gold letters of that height  🏆@0,90*200         a sign of that size
//   ^GREAT!@0,80*160      the same letters on a bow    !🏰@0,90*200         the same, but upright
//   ~run:GO!@0,0*160      only in the animation "run"  ~#blue:HI@0,0*160   only in the skin "blue"
//   gala:run@0,0*900x300  the same for any sign        coin@0,0*60        a single one that lies still
//   =num@0,-60            a bone for the game's own labels and buttons, which never moves
//   =num:COINS@0,0*300x90 the same with a sunken field behind it
//
// `animations`, with commas between them: name, what it does, seconds, events with their times:
//   start in 1 btn@0.6, breath idle 2, over out 0.4
// What it can do: come "in", stand "idle", go "out", the "whole" of these, "act" once where it stands, "run"
// on the spot, "wilt", "open" as the wings of a gate, "burst" into coins as an upright sign strikes, take
// part in a "stage" of a show of several titles; and for the sky "day", "night" and the ways between them,
// "dusk" and "dawn". "idle" and "run" may be repeated without a jump.
class Scene {
  public:
    using DrawPanel = std::function<Picture(int width, int height)>;

    Scene(Atlas& atlas, Ink color, DrawPanel drawPanel)
        : atlas_(atlas), color_(color), drawPanel_(std::move(drawPanel)) {}

    void build(std::string_view parts, std::string_view animations);
    const Figure& figure() const { return figure_; }

  private:
    enum class Beat { Still, Turn, Shine, Swell, Sway, Twinkle, Toss };
    struct Part {
        std::string name;  // of the bone that comes and goes, and of its slot
        std::string beat;  // of the bone that moves all the time
        Beat kind;
        std::string only;  // the one animation that shows it
        Place place;
        Place way = {};
    };

    void addPart(std::string_view text);
    void addPicture(const Attachment& picture, Place place, Beat kind, const std::string& only = "");
    void addSparkles();
    void animate(std::string_view text);
    void playSpecial(Animation& animation, const std::string& role, double seconds) const;
    void enter(Animation& animation, const Part& part, size_t index, bool sceneComes, double seconds) const;
    void beat(Animation& animation, const Part& part, size_t index, double from, double to) const;

    Atlas& atlas_;
    Ink color_;
    DrawPanel drawPanel_;
    Figure figure_;
    std::vector<Part> parts_;
    std::string titleSlot_;  // the one whose words differ from skin to skin
    Place focus_;            // the middle of the hindmost picture, where the sparkles come from
    double reach_ = 100;     // how far the pictures extend
    bool entered_ = false;
};

}  // namespace sample
