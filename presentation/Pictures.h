#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/Label.h"
#include "engine/Particles.h"
#include "engine/Sprite.h"
#include "engine/Widgets.h"

// A number drawn with one picture a character: "PREFIX0.png" … "PREFIXdollar.png".
class KivLabel : public engine::Node {
  public:
    explicit KivLabel(std::string prefix);
    static KivLabel* create(const std::string& prefix);
    void setNumber(int number);  // a negative one changes nothing
    void setString(std::string_view text);

  private:
    std::string prefix_;
};

// A sprite whose picture comes from an address; it shows when it has arrived.
class SpriteEx : public engine::Sprite {
  public:
    static SpriteEx* createWithUrl(const std::string& url, engine::Size size);
    void updateWithUrl(const std::string& url, engine::Size size);
};

// A player's photo cut to a circle, over a placeholder until it arrives.
engine::Node* roundPhoto(const std::string& url, float radius, const std::string& placeholder);

// A line in a bitmap font, put on a node.
engine::Label* addText(engine::Node& parent, std::string_view text, const std::string& font,
                       engine::Vec2 place, float scale, engine::Vec2 anchor = {0.5f, 0.5f}, int z = 1);
// The same, so high.
engine::Label* addHighText(engine::Node& parent, std::string_view text, const std::string& font,
                           engine::Vec2 place, float height, engine::Vec2 anchor = {0.5f, 0.5f});

// A name or words of the server: in any script, and within its room whatever it says.
engine::Label* addWords(engine::Node& parent, std::string_view words, float fontSize, engine::Vec2 place,
                        float room, engine::Vec2 anchor = {0, 0.5f});

// As large as `scale`, smaller where it would be longer than `room`.
void fitWidth(engine::Node& text, float scale, float room);
// The same from the size that it has: for a number that only grows.
void fitWidth(engine::Node& text, float room);

// The number on a label grows to that one from nothing. Where its field is narrow, write it in full first and
// fit that.
void countUp(engine::Label& label, double to, float seconds, std::function<std::string(double)> write);

// Writes into a loaded layout's number or text, when it has one of that name.
void writeText(engine::Node& layout, const std::string& name, std::string_view text);

// A packed picture, put on a node; null, with a log line, when it is missing.
engine::Sprite* addPicture(engine::Node& parent, const std::string& frame, engine::Vec2 place,
                           engine::Vec2 anchor = {0.5f, 0.5f}, int z = 0);

// The same as a widget: its parts fade with it, and its picture can change.
engine::ImageView* addView(engine::Node& parent, const std::string& frame, engine::Vec2 place, int z = 2);

// A spray of particles, put on a node, that goes when it has ended; null when its file is missing.
engine::ParticleSystem* addSpray(engine::Node& parent, const std::string& name, engine::Vec2 place = {},
                                 int z = 0);

namespace MyTools {
void setSpriteToGrey(engine::Node* node);
}
