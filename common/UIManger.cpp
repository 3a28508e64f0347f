/*
 * Keeps two tables by name, one of widgets and one of touch callbacks. Each entry remembers its
 * owner, so that a window can withdraw what is its own without disturbing others. A touch enters
 * through onBtnUniCallback(), is counted if it is a click and then goes to the callback bound to
 * the name.
 */
#include "common/UIManger.h"

#include "common/Logger.h"
#include "common/SystemFeature.h"

namespace Common {

UIManger* UIManger::getInstance() {
    static auto* manager = new UIManger;
    return manager;
}

bool UIManger::regWidget(engine::Node* widget, const std::string& name, const void* owner) {
    // try_emplace leaves an existing entry as it is and reports that nothing was inserted.
    if (name.empty() || !widgets_.try_emplace(name, Entry{widget, owner}).second) {
        Logger::log_error("Common::UIManger::regWidget: try reg widget failed name = %s", name.c_str());
        return false;
    }
    return true;
}

engine::Node* UIManger::getWidget(const std::string& name) const {
    const auto found = widgets_.find(name);
    return found == widgets_.end() ? nullptr : found->second.widget.get();
}

void UIManger::unregWidgetByGourp(const void* owner) {
    // The owner is only compared, not accessed, so this also works from a window's destructor.
    std::erase_if(widgets_, [owner](const auto& entry) { return entry.second.owner == owner; });
}

void UIManger::clear() { widgets_.clear(); }

CallbackManger* CallbackManger::getInstance() {
    static auto* manager = new CallbackManger;
    return manager;
}

void CallbackManger::bindCallback(const std::string& name, const void* owner, TouchCallback callback) {
    // A second binding is dropped without a log line, even from the same owner: to replace a
    // callback, unbind it first.
    callbacks_.try_emplace(name, Bound{owner, std::move(callback)});
}

void CallbackManger::unbindCallback(const std::string& name, const void* owner) {
    const auto found = callbacks_.find(name);
    // A window whose binding was refused must not remove that of another.
    if (found != callbacks_.end() && found->second.owner == owner) callbacks_.erase(found);
}

void CallbackManger::unbindAll(const void* owner) {
    std::erase_if(callbacks_, [owner](const auto& entry) { return entry.second.owner == owner; });
}

void CallbackManger::invokeEventCallback(const std::string& name, engine::Widget* sender,
                                         engine::TouchEventType type) {
    const auto found = callbacks_.find(name);
    if (found == callbacks_.end()) return;
    const TouchCallback callback = found->second.callback;  // it may unbind itself
    callback(sender, type);
}

void CallbackManger::onBtnUniCallback(engine::Widget* sender, engine::TouchEventType type,
                                      const std::string& name) {
    // Counted before the callback runs, since that may take the sender off the stage and so change
    // its path.
    if (type == engine::TouchEventType::ENDED) {
        StatisticsIntegration::ButtonClickStatistics(statisticsPath(*sender), SystemFeature::getVerCode());
    }
    invokeEventCallback(name, sender, type);
}

std::string statisticsPath(const engine::Node& node) {
    std::string path = node.name();
    std::string last = path;
    for (const engine::Node* above = node.parent(); above; above = above->parent()) {
        // Nameless nodes and a name equal to the one just below are left out: "ok" inside "ok"
        // inside "Shop" gives "Shop/ok".
        if (above->name().empty() || above->name() == last) continue;
        last = above->name();
        path = last + "/" + path;
    }
    for (const char* ending : {".png", ".webp", ".pvr", ".jpg", ".jpeg"}) {
        const size_t place = path.find(ending);
        // Cuts from the file ending on: "Shop/Close.png" becomes "Shop/Close".
        if (place != std::string::npos) return path.substr(0, place);
    }
    return path;
}

}  // namespace Common
