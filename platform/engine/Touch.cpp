/*
 * Keeps who listens to touches, keys and named events and decides who is told. A press goes
 * through the ranked listeners, and those that claim it are noted; moves and the end of the touch
 * go to these alone. Callbacks may add or remove listeners and change the scene, so the loops run
 * over copies and test again before a call whether the listener still counts. Touch and key
 * listeners of a node are dropped by forget, while those with a fixed priority stay until they are
 * removed.
 */
#include "engine/Touch.h"

#include <algorithm>
#include <unordered_map>
#include <vector>

#include "engine/Director.h"
#include "engine/Layer.h"

namespace engine {

struct EventDispatcher::Impl {
    struct Listening {
        Ptr<TouchListener> listener;
        Node* node;  // null for a fixed priority
        int priority;
    };

    bool isRegistered(const TouchListener* listener) const {
        return std::any_of(touch.begin(), touch.end(),
                           [&](const auto& entry) { return entry.listener.get() == listener; });
    }

    // Looks for owner and name, not for a certain function.
    bool hears(const void* owner, std::string_view event) const {
        return std::any_of(custom.begin(), custom.end(), [&](const auto& entry) {
            return std::get<0>(entry) == owner && std::get<1>(entry) == event;
        });
    }

    // The listeners in the order in which they are asked.
    std::vector<Listening> ranked() const {
        // Holds pointers into touch, which must not change while the ranking is made.
        std::unordered_map<const Node*, std::vector<const Listening*>> byNode;
        std::vector<Listening> result;
        for (const auto& entry : touch) {
            if (entry.node) byNode[entry.node].push_back(&entry);
            if (!entry.node && entry.priority < 0) result.push_back(entry);
        }
        if (const Node* scene = Director::instance().runningScene()) {
            collect(*scene, [&](const Node& node) {
                const auto found = byNode.find(&node);
                if (found == byNode.end()) return;
                // Of one node's listeners the newest is asked first.
                for (auto entry = found->second.rbegin(); entry != found->second.rend(); ++entry) {
                    // A copy, whose Ptr keeps the listener alive if a callback removes it.
                    result.push_back(**entry);
                }
            });
        }
        for (const auto& entry : touch) {
            if (!entry.node && entry.priority >= 0) result.push_back(entry);
        }
        const auto byPriority = [](const auto& a, const auto& b) { return a.priority < b.priority; };
        // The sort is stable, so the order built above decides between equals. Fixed priorities 5,
        // -1 and 0 and one node are gathered as -1, node, 5, 0 and end as -1, node, 0, 5.
        std::stable_sort(result.begin(), result.end(), byPriority);  // nodes have 0
        return result;
    }

    // Visible nodes, the topmost drawn first.
    template <class Visit>
    static void collect(const Node& node, const Visit& visit) {
        // A hidden node takes everything below it along.
        if (!node.visible()) return;
        const auto& children = node.children();
        // Goes backwards through children that must be sorted by zOrder. Those from 0 up lie over
        // their parent, the negative ones under it: with -1, 0 and 2 the order is 2, 0, the node,
        // -1.
        size_t i = children.size();
        for (; i > 0 && children[i - 1]->zOrder() >= 0; --i)
            collect(*children[i - 1], visit);
        visit(node);
        for (; i > 0; --i)
            collect(*children[i - 1], visit);
    }

    void began(const Touch& now) {
        // A touch that never got its end may have left claims.
        claimed.clear();
        for (const auto& entry : ranked()) {
            // The registration is tested first: a node that has ended has dropped its listeners,
            // and its pointer must not be followed. An earlier callback may also have hidden the
            // node.
            if (!isRegistered(entry.listener) || (entry.node && !entry.node->visibleOnStage())) continue;
            // A listener without began can't claim, so its other functions are never called.
            if (!entry.listener->began || !entry.listener->began(now)) continue;
            claimed.push_back(entry.listener);
            // Swallowing counts only together with a claim. Without it several listeners can share
            // a touch.
            if (entry.listener->swallow) return;
        }
    }

    void tellClaimed(std::function<void(const Touch&)> TouchListener::*phase, const Touch& now) {
        // Copied, because a callback may start or end a touch and so change claimed.
        const auto listeners = claimed;
        for (const auto& listener : listeners) {
            // A copy of the function, which stays whole if the callback replaces it in its
            // listener. A listener removed since the press isn't told, not even of the end.
            const auto heard = (*listener).*phase;
            if (heard && isRegistered(listener)) heard(now);
        }
    }

    std::vector<Listening> touch;
    std::vector<Ptr<TouchListener>> claimed;
    // Lives on between calls, so that start and previous can be told with each phase.
    Touch current;
    std::vector<std::pair<Node*, std::function<bool(Key)>>> keys;
    std::vector<std::tuple<const void*, std::string, std::function<void(EventCustom*)>>> custom;
};

EventDispatcher& EventDispatcher::instance() {
    // Nodes that live to the very end of the program still take their leave here.
    static auto* dispatcher = new EventDispatcher;
    return *dispatcher;
}

EventDispatcher::EventDispatcher() : impl_(std::make_unique<Impl>()) {}
EventDispatcher::~EventDispatcher() = default;

void EventDispatcher::addTouchListener(Node& node, TouchListener* listener) {
    // Without this mark forget would return at once and leave an entry that points to a dead node.
    node.listens_ = true;
    impl_->touch.push_back({listener, &node, 0});
}

void EventDispatcher::addTouchListener(int priority, TouchListener* listener) {
    impl_->touch.push_back({listener, nullptr, priority});
}

void EventDispatcher::removeTouchListener(TouchListener* listener) {
    std::erase_if(impl_->touch, [&](const auto& entry) { return entry.listener.get() == listener; });
}

void EventDispatcher::removeTouchListeners(Node& node) {
    std::erase_if(impl_->touch, [&](const auto& entry) { return entry.node == &node; });
}

void EventDispatcher::addKeyListener(Node& node, std::function<bool(Key)> released) {
    node.listens_ = true;
    impl_->keys.emplace_back(&node, std::move(released));
}

void EventDispatcher::removeKeyListeners(Node& node) {
    std::erase_if(impl_->keys, [&](const auto& entry) { return entry.first == &node; });
}

void EventDispatcher::addCustomListener(const void* owner, std::string_view event,
                                        std::function<void(EventCustom*)> heard) {
    impl_->custom.emplace_back(owner, event, std::move(heard));
}

void EventDispatcher::removeCustomListeners(const void* owner) {
    std::erase_if(impl_->custom, [&](const auto& entry) { return std::get<0>(entry) == owner; });
}

void EventDispatcher::dispatchCustom(std::string_view event, void* data) {
    EventCustom happened{std::string(event), data};
    // Listeners added by a callback miss this event, and removed ones aren't called any more. They
    // are told in the order in which they were added and share one EventCustom.
    const auto listeners = impl_->custom;
    for (const auto& [owner, name, heard] : listeners) {
        if (name == event && impl_->hears(owner, event)) heard(&happened);
    }
}

void EventDispatcher::forget(Node& node) {
    if (!node.listens_) return;
    removeTouchListeners(node);
    removeKeyListeners(node);
    removeCustomListeners(&node);
}

void EventDispatcher::touch(TouchEventType type, Vec2 position) {
    Touch& now = impl_->current;
    // Has to come before position is overwritten. A press at x 10 with moves to 14 and 20 gives a
    // previous of 10, 10 and 14, while start stays at 10.
    now.previous = type == TouchEventType::BEGAN ? position : now.position;
    now.position = position;
    switch (type) {
        case TouchEventType::BEGAN:
            now.start = position;
            impl_->began(now);
            break;
        case TouchEventType::MOVED:
            impl_->tellClaimed(&TouchListener::moved, now);
            break;
        case TouchEventType::ENDED:
            impl_->tellClaimed(&TouchListener::ended, now);
            break;
        case TouchEventType::CANCELED:
            impl_->tellClaimed(&TouchListener::cancelled, now);
            break;
    }
    // Cleared after the callbacks, so isPressed is still true while they hear of the end.
    if (type == TouchEventType::ENDED || type == TouchEventType::CANCELED) impl_->claimed.clear();
}

bool EventDispatcher::isPressed() const { return !impl_->claimed.empty(); }

void EventDispatcher::keyReleased(Key key) {
    // Gathered before anyone is called, since a callback may rebuild the scene. The Ptr keeps the
    // nodes alive until the loop is over.
    std::vector<std::pair<Ptr<Node>, std::function<bool(Key)>>> listeners;
    if (const Node* scene = Director::instance().runningScene()) {
        Impl::collect(*scene, [&](const Node& node) {
            for (auto entry = impl_->keys.rbegin(); entry != impl_->keys.rend(); ++entry) {
                if (entry->first == &node) listeners.emplace_back(*entry);
            }
        });
    }
    for (const auto& [node, released] : listeners) {
        // Nodes that an earlier callback took off the stage are passed over.
        if (node->onStage() && released(key)) return;
    }
}

}  // namespace engine
