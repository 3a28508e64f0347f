/*
 * Builds the actions that move, fade, animate or hide a node, and combines them into chains,
 * groups and repeats. An action gets start() with its node, then step() with the elapsed seconds,
 * and time that it doesn't use goes back to the caller, so the next action in a chain begins
 * without a gap. Timed actions turn the time into a share from 0 to 1, which an easing may bend
 * before an effect writes it to the node. Containers look at node() after a child's step, because
 * a callback can stop the whole tree.
 */
#include "engine/Actions.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/Sprite.h"

namespace engine {

namespace {

// An action that knows, for every share of its time, what the node looks like. Easings bend that share.
class Timed : public Action {
  public:
    explicit Timed(float seconds) : seconds_(std::max(seconds, 0.0f)) {}

    // With a duration of 0.5 and two frames of 0.3 seconds, the shares are 0.6 and 1, and the
    // second call returns the 0.1 that is left over. Ending exactly on time returns 0, which
    // callers take as done.
    float step(float elapsed) override {
        time_ += elapsed;
        // A duration of 0 goes straight to the end state, which also avoids dividing by zero.
        apply(seconds_ > 0 ? std::min(time_ / seconds_, 1.0f) : 1.0f);
        return time_ >= seconds_ ? time_ - seconds_ : -1;
    }
    void start(Node& node) override {
        Action::start(node);
        time_ = 0;
    }
    float duration() const override { return seconds_; }
    virtual void apply(float share) = 0;

  private:
    float seconds_;
    float time_ = 0;
};

// Most actions: `Effect` remembers where the node was and says what it is at a share of the time.
template <class Effect>
class Tween : public Timed {
  public:
    Tween(float seconds, Effect effect) : Timed(seconds), effect_(std::move(effect)) {}

    void start(Node& node) override {
        Timed::start(node);
        // Each start works on a fresh copy, so a second round measures the node anew and carries
        // nothing over from the last one.
        running_ = effect_;
        running_.start(node);
    }
    void apply(float share) override { running_.apply(*node(), share); }
    // Clones from effect_, which start() leaves alone, so the copy holds the arguments but no
    // remembered node state.
    Action* clone() const override { return make<Tween>(duration(), effect_); }

  private:
    Effect effect_;
    Effect running_ = effect_;
};

template <class Effect>
Action* tween(float seconds, Effect effect) {
    return make<Tween<Effect>>(seconds, std::move(effect));
}

// A way that leaves room for others: what somebody else moved meanwhile stays.
class Way {
  public:
    void start(Node& node) { origin_ = last_ = node.position(); }
    // Whatever the node moved since the last call is added to the origin. With origin 10 and
    // offset 50 the node stands at 60; if another action pushes it to 65, the origin becomes 15,
    // and an offset of 60 next puts it at 75.
    void place(Node& node, Vec2 offset) {
        origin_ += node.position() - last_;
        last_ = origin_ + offset;
        node.setPosition(last_);
    }
    Vec2 origin() const { return origin_; }

  private:
    Vec2 origin_;
    Vec2 last_;
};

// A relative move takes `goal` as the distance itself; an absolute one measures the distance at
// start. If something else shifts the node meanwhile, moveTo therefore ends beside its goal by
// that shift.
struct Move {
    Vec2 goal;
    bool relative;
    Way way = {};
    Vec2 distance = {};

    void start(Node& node) {
        way.start(node);
        distance = relative ? goal : goal - node.position();
    }
    void apply(Node& node, float t) { way.place(node, distance * t); }
};

struct Jump {
    Vec2 goal;
    float height;
    int jumps;
    Way way = {};
    Vec2 distance = {};

    void start(Node& node) {
        way.start(node);
        distance = goal - node.position();
    }
    void apply(Node& node, float t) {
        // Each hop is the parabola 4s(1-s), 0 at both ends and 1 in the middle. With 2 jumps and
        // height 10, t = 0.25 gives s = 0.5 and the full 10 above the straight line.
        const float share = t < 1 ? std::fmod(t * static_cast<float>(jumps), 1.0f) : 0;
        way.place(node, {distance.x * t, distance.y * t + height * 4 * share * (1 - share)});
    }
};

struct Bezier {
    Vec2 control1, control2, end;
    Way way = {};
    Vec2 begin = {};

    void start(Node& node) {
        way.start(node);
        begin = node.position();
    }
    void apply(Node& node, float t) {
        const float u = 1 - t;
        // The four weights add up to 1; at t = 0.5 they are 1/8, 3/8, 3/8 and 1/8. Subtracting
        // `begin` turns the absolute point into the offset that Way expects.
        const Vec2 point =
            begin * (u * u * u) + control1 * (3 * u * u * t) + control2 * (3 * u * t * t) + end * (t * t * t);
        way.place(node, point - begin);
    }
};

// Writes values counted from the start, so unlike with Way, a scale set by others meanwhile is
// overwritten on the next step.
struct Scale {
    Vec2 goal;
    Vec2 from = {};

    void start(Node& node) { from = {node.scaleX(), node.scaleY()}; }
    void apply(Node& node, float t) {
        node.setScale(from.x + (goal.x - from.x) * t, from.y + (goal.y - from.y) * t);
    }
};

struct Rotate {
    float way;
    float from = 0;

    void start(Node& node) { from = node.rotation(); }
    void apply(Node& node, float t) { node.setRotation(from + way * t); }
};

struct Fade {
    int goal;
    int from = 0;

    void start(Node& node) { from = node.opacity(); }
    void apply(Node& node, float t) {
        node.setOpacity(
            static_cast<int>(std::lround(static_cast<float>(from) + static_cast<float>(goal - from) * t)));
    }
};

struct Tint {
    Color3 goal;
    Color3 from = {};

    void start(Node& node) { from = node.color(); }
    void apply(Node& node, float t) {
        // The difference b - a is computed as int, so a darker goal gives a negative step instead
        // of wrapping: 200 to 100 at t = 0.25 makes 175.
        const auto mix = [t](uint8_t a, uint8_t b) {
            return static_cast<uint8_t>(std::lround(static_cast<float>(a) + static_cast<float>(b - a) * t));
        };
        node.setColor({mix(from.r, goal.r), mix(from.g, goal.g), mix(from.b, goal.b)});
    }
};

struct Blink {
    int times;
    bool before = true;

    void start(Node& node) { before = node.visible(); }
    // Each blink hides the node for its first half and shows it for the second. The visibility
    // from start() comes back at the end, so a node that was hidden ends hidden.
    void apply(Node& node, float t) {
        const float share = std::fmod(t * static_cast<float>(times), 1.0f);
        node.setVisible(t >= 1 ? before : share > 0.5f);
    }
};

struct Nothing {
    void start(Node&) {}
    void apply(Node&, float) {}
};

struct Progress {
    std::function<void(Node&, float)> update;
    void start(Node&) {}
    void apply(Node& node, float t) { update(node, t); }
};

// Done in the moment that its turn comes.
class Instant : public Action {
  public:
    explicit Instant(std::function<void(Node&)> act) : act_(std::move(act)) {}
    // Takes no time itself, so the whole of `elapsed` goes back to the caller.
    float step(float elapsed) override {
        act_(*node());
        return elapsed;
    }
    Action* clone() const override { return make<Instant>(act_); }

  private:
    std::function<void(Node&)> act_;
};

// Drives the inner action by apply() alone: the inner step() isn't called and its clock stays at
// 0, so the time comes from this object and only the bent share reaches the effect.
class Eased : public Timed {
  public:
    Eased(Timed* inner, std::function<float(float)> curve)
        : Timed(inner->duration()), inner_(inner), curve_(std::move(curve)) {}

    void start(Node& node) override {
        Timed::start(node);
        inner_->start(node);
    }
    void apply(float share) override { inner_->apply(curve_(share)); }
    void stop() override {
        Timed::stop();
        inner_->stop();
    }
    Action* clone() const override { return make<Eased>(static_cast<Timed*>(inner_->clone()), curve_); }

  private:
    Ptr<Timed> inner_;
    std::function<float(float)> curve_;
};

// An action that isn't Timed comes back unchanged, for instance one from animate() or repeat(),
// and so does null.
Action* ease(Action* action, std::function<float(float)> curve) {
    // Only what knows its share of time can be bent; a chain of actions runs as it is.
    auto* timed = dynamic_cast<Timed*>(action);
    return timed ? make<Eased>(timed, std::move(curve)) : action;
}

std::vector<Ptr<Action>> clones(const std::vector<Ptr<Action>>& actions) {
    std::vector<Ptr<Action>> result;
    for (const auto& action : actions)
        result.emplace_back(action->clone());
    return result;
}

class Group : public Action {
  public:
    explicit Group(std::vector<Ptr<Action>> actions) : actions_(std::move(actions)) {}
    void stop() override {
        Action::stop();
        for (const auto& action : actions_)
            action->stop();
    }

  protected:
    std::vector<Ptr<Action>> actions_;
};

class Sequence : public Group {
  public:
    using Group::Group;

    void start(Node& node) override {
        Group::start(node);
        current_ = 0;
        started_ = false;
    }
    // A child starts only when its turn comes, so a moveTo measures from where the previous child
    // left the node. With delay(0.1) before a call() and a frame of 0.15, the delay returns 0.05
    // and the call runs in the same frame, leaving 0.05 for the caller.
    float step(float elapsed) override {
        while (current_ < actions_.size()) {
            if (!started_) actions_[current_]->start(*node());
            started_ = true;
            const float left = actions_[current_]->step(elapsed);
            if (left < 0) return -1;
            // A step may have stopped this very sequence.
            if (!node()) return 0;
            elapsed = left;
            ++current_;
            started_ = false;
        }
        return elapsed;
    }
    float duration() const override {
        float sum = 0;
        for (const auto& action : actions_)
            sum += action->duration();
        return sum;
    }
    Action* clone() const override { return make<Sequence>(clones(actions_)); }

  private:
    size_t current_ = 0;
    bool started_ = false;
};

class Spawn : public Group {
  public:
    using Group::Group;

    void start(Node& node) override {
        Group::start(node);
        done_.assign(actions_.size(), false);
        for (const auto& action : actions_)
            action->start(node);
    }
    // The group ends with its slowest child, and the smallest remainder goes back to the caller.
    // With children of 0.1 and 0.3 seconds and frames of 0.25, the first child finishes in frame
    // one; in frame two the other returns 0.2, and so does the group.
    float step(float elapsed) override {
        bool running = false;
        float least = elapsed;
        for (size_t i = 0; i < actions_.size(); ++i) {
            // A finished child must not be stepped again: an Instant would act twice.
            if (done_[i]) continue;
            const float left = actions_[i]->step(elapsed);
            if (!node()) return 0;
            done_[i] = left >= 0;
            running = running || left < 0;
            if (left >= 0) least = std::min(least, left);
        }
        return running ? -1 : least;
    }
    float duration() const override {
        float longest = 0;
        for (const auto& action : actions_)
            longest = std::max(longest, action->duration());
        return longest;
    }
    Action* clone() const override { return make<Spawn>(clones(actions_)); }

  private:
    std::vector<bool> done_;
};

class Repeat : public Action {
  public:
    Repeat(Action* action, int times) : action_(action), times_(times) {}  // -1 for ever

    void start(Node& node) override {
        Action::start(node);
        done_ = 0;
        action_->start(node);
    }
    // With a child of 0.25 seconds, a frame of 0.6 finishes two rounds and gives the third the
    // remaining 0.1. A child that uses no time gets one round per frame, so three rounds of a
    // call() take three frames.
    float step(float elapsed) override {
        for (;;) {
            const float left = action_->step(elapsed);
            if (left < 0) return -1;
            if (!node()) return 0;
            // The count is at least 1 here, so a `times_` of -1 isn't met and the rounds go on.
            if (++done_ == times_) return left;
            action_->start(*node());
            // A round that took no time waits for the next frame, or it would never end.
            if (left >= elapsed) return -1;
            elapsed = left;
        }
    }
    void stop() override {
        Action::stop();
        action_->stop();
    }
    float duration() const override { return action_->duration() * static_cast<float>(std::max(times_, 0)); }
    Action* clone() const override { return make<Repeat>(action_->clone(), times_); }

  private:
    Ptr<Action> action_;
    int times_;
    int done_ = 0;
};

class Animate : public AnimateAction {
  public:
    explicit Animate(FrameSeries series) : series_(std::move(series)) {}

    void start(Node& node) override {
        Action::start(node);
        auto* sprite = dynamic_cast<Sprite*>(&node);
        before_ = sprite ? sprite->frame() : nullptr;
        shown_ = 0;
        time_ = 0;
        show(series_.frames.empty() ? nullptr : series_.frames.front().get());
    }
    float step(float elapsed) override {
        const auto count = static_cast<int>(series_.frames.size());
        // With a delay of 0 the loop below could not end, and without pictures the modulo would
        // divide by zero, so both cases finish at once.
        if (count == 0 || series_.delay <= 0) return elapsed;
        time_ += elapsed;
        while (time_ >= series_.delay) {
            time_ -= series_.delay;
            // shown_ counts across the loops: 3 pictures and 2 loops end at 6, once the last
            // picture has had its full delay, while 4 maps to the second picture. With loops at -1
            // the product is negative, so the count doesn't meet it.
            if (++shown_ == count * series_.loops) {
                if (series_.restoreFirst) show(before_);
                return time_;
            }
            show(series_.frames[shown_ % count]);
        }
        return -1;
    }
    float duration() const override {
        return series_.delay * static_cast<float>(series_.frames.size()) * static_cast<float>(series_.loops);
    }
    Action* clone() const override { return make<Animate>(series_); }
    const FrameSeries& series() const override { return series_; }
    // Takes effect on the next step; time already gathered for the current picture counts against
    // the new delay.
    void setDelay(float delay) override { series_.delay = delay; }

  private:
    // Ignores a null frame, so restoreFirst leaves the last picture standing if the sprite had
    // none before.
    void show(SpriteFrame* frame) {
        if (auto* sprite = dynamic_cast<Sprite*>(node()); sprite && frame) sprite->setFrame(frame);
    }

    FrameSeries series_;
    Ptr<SpriteFrame> before_;
    float time_ = 0;
    int shown_ = 0;
};

std::vector<Ptr<Action>> held(const std::vector<Action*>& actions) {
    std::vector<Ptr<Action>> result;
    for (Action* action : actions) {
        if (action) result.emplace_back(action);
    }
    return result;
}

}  // namespace

namespace act {

Action* moveBy(float seconds, Vec2 distance) { return tween(seconds, Move{distance, true}); }
Action* moveTo(float seconds, Vec2 position) { return tween(seconds, Move{position, false}); }
Action* scaleTo(float seconds, float scale) { return tween(seconds, Scale{{scale, scale}}); }
Action* scaleTo(float seconds, float x, float y) { return tween(seconds, Scale{{x, y}}); }
Action* rotateBy(float seconds, float clockwiseDegrees) { return tween(seconds, Rotate{clockwiseDegrees}); }
Action* fadeIn(float seconds) { return fadeTo(seconds, 255); }
Action* fadeOut(float seconds) { return fadeTo(seconds, 0); }
Action* fadeTo(float seconds, int opacity) { return tween(seconds, Fade{opacity}); }
Action* tintTo(float seconds, Color3 color) { return tween(seconds, Tint{color}); }
Action* jumpTo(float seconds, Vec2 position, float height, int jumps) {
    return tween(seconds, Jump{position, height, jumps});
}
Action* bezierTo(float seconds, Vec2 control1, Vec2 control2, Vec2 end) {
    return tween(seconds, Bezier{control1, control2, end});
}
Action* blink(float seconds, int times) { return tween(seconds, Blink{times}); }
Action* delay(float seconds) { return tween(seconds, Nothing{}); }
Action* progress(float seconds, std::function<void(Node&, float)> update) {
    return tween(seconds, Progress{std::move(update)});
}

Action* call(std::function<void()> function) {
    return make<Instant>([function = std::move(function)](Node&) {
        if (function) function();
    });
}
Action* show() {
    return make<Instant>([](Node& node) { node.setVisible(true); });
}
Action* hide() {
    return make<Instant>([](Node& node) { node.setVisible(false); });
}
Action* removeSelf() {
    return make<Instant>([](Node& node) { node.removeFromParent(); });
}

AnimateAction* animate(FrameSeries series) { return make<Animate>(std::move(series)); }

Action* sequence(std::vector<Action*> actions) { return make<Sequence>(held(actions)); }
Action* spawn(std::vector<Action*> actions) { return make<Spawn>(held(actions)); }
// Zero or fewer rounds give an empty sequence, which does nothing. Repeat runs its child before it
// counts, so it could not do zero rounds itself.
Action* repeat(Action* action, int times) {
    return times > 0 ? static_cast<Action*>(make<Repeat>(action, times)) : sequence({});
}
Action* forever(Action* action) { return make<Repeat>(action, -1); }

Action* easeIn(Action* action, float rate) {
    return ease(action, [rate](float t) { return std::pow(t, rate); });
}
Action* easeOut(Action* action, float rate) {
    return ease(action, [rate](float t) { return std::pow(t, 1 / rate); });
}
// Two mirrored halves that meet at 0.5: at rate 2, t = 0.25 gives 0.125 and t = 0.75 gives 0.875.
Action* easeInOut(Action* action, float rate) {
    return ease(action, [rate](float t) {
        return t < 0.5f ? std::pow(2 * t, rate) / 2 : 1 - std::pow(2 - 2 * t, rate) / 2;
    });
}
Action* exponentialIn(Action* action) {
    return ease(action, [](float t) { return t <= 0 ? 0 : std::pow(2.0f, 10 * (t - 1)); });
}
// Without the case for t = 1 the node would stop about 0.001 of the way short of its goal.
Action* exponentialOut(Action* action) {
    return ease(action, [](float t) { return t >= 1 ? 1 : 1 - std::pow(2.0f, -10 * t); });
}
Action* exponentialInOut(Action* action) {
    return ease(action, [](float t) {
        if (t <= 0 || t >= 1) return t <= 0 ? 0.0f : 1.0f;
        return t < 0.5f ? std::pow(2.0f, 20 * t - 10) / 2 : 1 - std::pow(2.0f, 10 - 20 * t) / 2;
    });
}

// Sets how far the back easings swing past the ends: at half time backIn is at about -0.09 and
// backOut at about 1.09.
constexpr float kOvershoot = 1.70158f;

Action* backIn(Action* action) {
    return ease(action, [](float t) { return t * t * ((kOvershoot + 1) * t - kOvershoot); });
}
Action* backOut(Action* action) {
    return ease(action, [](float t) {
        const float u = t - 1;
        return u * u * ((kOvershoot + 1) * u + kOvershoot) + 1;
    });
}
// Swings around the goal with a shrinking width. With a period of 0.3 it first reaches the goal at
// t = 0.075 and is about 0.35 beyond it at t = 0.15; the exact 1 at the end removes the last
// remainder.
Action* elasticOut(Action* action, float period) {
    return ease(action, [period](float t) {
        if (t <= 0 || t >= 1) return t <= 0 ? 0.0f : 1.0f;
        const float angle = (t - period / 4) * 2 * std::numbers::pi_v<float> / period;
        return std::pow(2.0f, -10 * t) * std::sin(angle) + 1;
    });
}

}  // namespace act
}  // namespace engine
