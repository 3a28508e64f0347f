#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "common/Layout.h"
#include "common/UIWindow.h"

namespace Common {

// The widgets that were built from layouts, by node name. Names are shared by all windows on stage; the first
// window keeps a taken name. A registered widget stays alive until its window leaves.
class UIManger {
  public:
    static UIManger* getInstance();

    bool regWidget(engine::Node* widget, const std::string& name, const s_LayoutInfo* node = nullptr);
    engine::Node* getWidget(const std::string& name) const;  // null when there is none
    void unregWidget(const std::string& name);
    void unregWidget(engine::Node* widget);
    void unregWidgetByGourp(const std::string& group);
    void clear();

  private:
    struct Entry {
        engine::Ptr<engine::Node> widget;
        std::string group;
    };
    std::unordered_map<std::string, Entry> widgets_;
};

// A registered widget as what it is: widget<engine::Button>("ShopClose"); null when it is missing or
// something else.
template <class T = engine::Widget>
T* widget(const std::string& name) {
    return dynamic_cast<T*>(UIManger::getInstance()->getWidget(name));
}

}  // namespace Common
