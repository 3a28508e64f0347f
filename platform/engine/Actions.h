#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Ref.h"

namespace engine {

class Node;
class SpriteFrame;

// Something that changes a node over time. Run it with Node::runAction; one object runs on one node at a
// time, clone() gives another for a second node. Actions are made by the functions of `act` below.
class Action : public Ref {
  public:
    virtual bool init() { return true; }
    virtual void start(Node& node) { node_ = &node; }  // once, on the first frame that the action runs
    // Moves on by `elapsed` seconds and returns what is left of it once the action is done, else a negative
    // value.
    virtual float step(float elapsed) = 0;
    virtual void stop() { node_ = nullptr; }  // nothing of it may happen any more
    virtual Action* clone() const = 0;
    virtual float duration() const { return 0; }

    int tag() const { return tag_; }
    void setTag(int tag) { tag_ = tag; }

  protected:
    Node* node() const { return node_; }

  private:
    Node* node_ = nullptr;
    int tag_ = -1;
};

// Pictures shown one after the other, each for `delay` seconds.
struct FrameSeries {
    std::vector<Ptr<SpriteFrame>> frames;
    float delay = 0;
    int loops = 1;              // -1 for ever
    bool restoreFirst = false;  // ends on the picture that the sprite had before
};

// A frame animation, whose pace can be changed while it runs.
class AnimateAction : public Action {
  public:
    virtual const FrameSeries& series() const = 0;
    virtual void setDelay(float delay) = 0;
};

namespace act {

// Relative moves of one node add up when they overlap.
Action* moveBy(float seconds, Vec2 distance);
Action* moveTo(float seconds, Vec2 position);
Action* scaleTo(float seconds, float scale);
Action* scaleTo(float seconds, float x, float y);
Action* rotateBy(float seconds, float clockwiseDegrees);
Action* fadeIn(float seconds);   // to 255
Action* fadeOut(float seconds);  // to 0
Action* fadeTo(float seconds, int opacity);
Action* tintTo(float seconds, Color3 color);
Action* jumpTo(float seconds, Vec2 position, float height, int jumps = 1);
Action* bezierTo(float seconds, Vec2 control1, Vec2 control2, Vec2 end);  // absolute points
Action* blink(float seconds, int times);
Action* delay(float seconds);
Action* call(std::function<void()> function);
Action* show();
Action* hide();
Action* removeSelf();
AnimateAction* animate(FrameSeries series);
// Runs `update` with 0…1 over the given time.
Action* progress(float seconds, std::function<void(Node&, float)> update);

Action* sequence(std::vector<Action*> actions);  // null entries are left out
Action* spawn(std::vector<Action*> actions);
Action* repeat(Action* action, int times);
Action* forever(Action* action);

// Easings change the pace of a timed action: `in` is t^rate, `out` is t^(1/rate).
Action* easeIn(Action* action, float rate);
Action* easeOut(Action* action, float rate);
Action* easeInOut(Action* action, float rate);
Action* exponentialIn(Action* action);
Action* exponentialOut(Action* action);
Action* exponentialInOut(Action* action);
Action* backIn(Action* action);
Action* backOut(Action* action);
Action* elasticOut(Action* action, float period = 0.3f);

}  // namespace act
}  // namespace engine
