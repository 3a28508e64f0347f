#pragma once

#include <functional>
#include <string>
#include <unordered_map>

#include "engine/Widgets.h"

namespace Common {

// The widgets that were built from layouts, by node name. Names are shared by all windows on stage; the first
// window keeps a taken name. A registered widget stays alive until its window, its owner, leaves.
class UIManger {
  public:
    static UIManger* getInstance();

    bool regWidget(engine::Node* widget, const std::string& name, const void* owner);
    engine::Node* getWidget(const std::string& name) const;  // null when there is none
    void unregWidget(const std::string& name) { widgets_.erase(name); }
    void unregWidgetByGourp(const void* owner);
    void clear();

  private:
    struct Entry {
        engine::Ptr<engine::Node> widget;
        const void* owner;
    };
    std::unordered_map<std::string, Entry> widgets_;
};

// A registered widget as what it is: widget<engine::Button>("ShopClose"); null when it is missing or
// something else.
template <class T = engine::Widget>
T* widget(const std::string& name) {
    return dynamic_cast<T*>(UIManger::getInstance()->getWidget(name));
}

using TouchCallback = std::function<void(engine::Widget* sender, engine::TouchEventType type)>;

// What happens when a widget is touched, by the callback name of its layout node. Names are shared by all
// windows; the first binding of a name stays in force until its owner takes it back.
class CallbackManger {
  public:
    static CallbackManger* getInstance();

    void bindCallback(const std::string& name, const void* owner, TouchCallback callback);
    void unbindCallback(const std::string& name, const void* owner);
    void unbindAll(const void* owner);
    void invokeEventCallback(const std::string& name, engine::Widget* sender, engine::TouchEventType type);
    // The same for a finger: a click is counted for the statistics.
    void onBtnUniCallback(engine::Widget* sender, engine::TouchEventType type, const std::string& name);

  private:
    struct Bound {
        const void* owner;
        TouchCallback callback;
    };
    std::unordered_map<std::string, Bound> callbacks_;
};

// Where a node stands for the statistics: the names from the outermost to its own, "ShopBG/Close_btn".
std::string statisticsPath(const engine::Node& node);

}  // namespace Common
