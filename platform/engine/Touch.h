#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/Geometry.h"
#include "engine/Ref.h"

namespace engine {

class Node;

enum class TouchEventType { BEGAN = 0, MOVED = 1, ENDED = 2, CANCELED = 3 };

struct Touch {
    Vec2 position;  // in the window's design points
    Vec2 start;
    Vec2 previous;
};

// Listens to one finger (or the mouse) at a time. `began` says whether the touch is claimed; only then do the
// others follow. A claimed touch that is swallowed reaches nobody further down.
class TouchListener : public Ref {
  public:
    static TouchListener* create() { return make<TouchListener>(); }
    bool init() { return true; }

    std::function<bool(const Touch&)> began;
    std::function<void(const Touch&)> moved;
    std::function<void(const Touch&)> ended;
    std::function<void(const Touch&)> cancelled;
    bool swallow = false;
};

// Something that happened, by name, with what its sender hangs on it.
struct EventCustom {
    std::string name;
    void* data = nullptr;
};

// Codes of the keys that the game listens to.
enum class Key { Back = 6 };

// Hands touches and keys to whoever listens. Listeners of nodes are asked topmost first and only while the
// node is on stage and visible, its parents too; transparent nodes are asked. They end with their node.
class EventDispatcher {
  public:
    static EventDispatcher& instance();

    void addTouchListener(Node& node, TouchListener* listener);
    // By fixed priority instead of the scene graph: below 0 before all nodes, above 0 after them.
    void addTouchListener(int priority, TouchListener* listener);
    void removeTouchListener(TouchListener* listener);
    void removeTouchListeners(Node& node);
    // The topmost node is asked first; who answers true keeps the key from the others.
    void addKeyListener(Node& node, std::function<bool(Key)> released);
    void removeKeyListeners(Node& node);
    // Custom events by name; the listener is known by its address.
    void addCustomListener(const void* owner, std::string_view event,
                           std::function<void(EventCustom*)> heard);
    void removeCustomListeners(const void* owner);
    void dispatchCustom(std::string_view event, void* data = nullptr);

    // Drops everything that the node listens to; nodes do so when they end.
    void forget(Node& node);

    // The window and the driver feed these.
    void touch(TouchEventType type, Vec2 position);
    bool isPressed() const;  // somebody has claimed a touch that hasn't ended
    void keyReleased(Key key);

  private:
    EventDispatcher();
    ~EventDispatcher();
    struct Impl;
    std::unique_ptr<Impl> impl_;
};

}  // namespace engine
