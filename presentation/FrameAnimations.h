#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "common/Singleton.h"
#include "engine/Actions.h"
#include "engine/Node.h"
#include "engine/Sprite.h"

// A flip-book effect: numbered frames of a sheet, "coins_animation_%d.png" with 1, 2, 3 …
struct FrameSpec {
    std::string format;
    int end = 1;            // the last number
    std::string name = {};  // registered under this name
    int start = 0;          // begins behind this number and goes on from 1 at the end
    bool forever = false;
    double delay = 1.0 / 30;  // a picture stays for twice this time
    engine::Vec2 position = {};
    engine::Vec2 anchor = {0.5f, 0.5f};
    int z = 0;
    double scale = 1;
    bool flip = false;
    bool appendFirst = false;  // a counted animation ends on its first picture
    engine::BlendMode blend = engine::kAdditiveBlend;
    bool removeWhenDone = true;
};

// The name with its one integer conversion ("%d", "%02d") replaced; names from data are never printf formats.
std::string numberedName(std::string_view format, int number);

// Frames first, first + 1 … last as a series; missing ones are left out.
engine::FrameSeries frameSeries(std::string_view format, int first, int last, float delay);

// Plays flip-book effects and remembers them by name. Names containing "effect" use every other picture.
class UISpriteFrameAnimationMgr : public Common::ISingleton<UISpriteFrameAnimationMgr> {
  public:
    // On the layer without a parent. Null, and nothing is registered, when frame 1 or both are missing.
    engine::Sprite* create(engine::Node* parent, const FrameSpec& spec);
    engine::Node* getLayer() const { return layer_; }
    void setLayer(engine::Node* layer) { layer_ = layer; }
    engine::AnimateAction* getFramesAni(const FrameSpec& spec, int repeat = 1) const;

    engine::Sprite* getAnimate(const std::string& name) const;
    bool isHaveAnimate(const std::string& name) const { return getAnimate(name) != nullptr; }
    void replay(const std::string& name);       // from its first picture
    void stopAnimate(const std::string& name);  // hides it; it stays registered
    bool eraseAnimate(const std::string& name);
    bool eraseAnimateWithPreStr(std::string_view part);  // every name that contains the part
    void normalAction();                                 // all play three times as fast
    void slowAction();                                   // and as before
    void clear();                                        // forgets all; the sprites stay where they are
    void update(float elapsed);                          // on the main tick: removes what has ended

  private:
    struct SpriteEffect {
        engine::Ptr<engine::Sprite> sprite;
        std::string name;
        bool removeWhenDone;
        engine::Ptr<engine::AnimateAction> action;
    };
    bool eraseIf(const std::function<bool(const SpriteEffect&)>& which);
    void changeDelays(float times);
    std::vector<SpriteEffect> effects_;
    engine::Ptr<engine::Node> layer_;
};
