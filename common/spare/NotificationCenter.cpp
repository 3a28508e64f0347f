#include "common/spare/NotificationCenter.h"

#include <algorithm>

namespace Common {

Observer::Observer(std::string name, Callback callback)
    : name_(std::move(name)), callback_(std::move(callback)) {
    NotificationCenter::getInstance().registerObserver(name_, this);
}

Observer::~Observer() { NotificationCenter::getInstance().unregisterObserver(name_, this); }

bool NotificationCenter::isRegistered(const std::string& name, const Observer* observer) const {
    const auto [first, last] = observers_.equal_range(name);
    return std::any_of(first, last, [&](const auto& entry) { return entry.second == observer; });
}

int NotificationCenter::registerObserver(const std::string& name, Observer* observer) {
    if (name.empty() || !observer || isRegistered(name, observer)) return 0;
    observers_.emplace(name, observer);
    return 1;
}

void NotificationCenter::unregisterObserver(const std::string& name, Observer* observer) {
    const auto [first, last] = observers_.equal_range(name);
    const auto found = std::find_if(first, last, [&](const auto& entry) { return entry.second == observer; });
    if (found != last) observers_.erase(found);
}

void NotificationCenter::notify(const std::string& name, const void* payload) {
    const auto [first, last] = observers_.equal_range(name);
    tell(Observers(first, last), NAMED_NOTIFICATION, name, payload);
}

void NotificationCenter::broadcast(const void* payload) {
    tell(Observers(observers_), BROADCAST, "", payload);
}

void NotificationCenter::tell(const Observers& observers, MsgType type, const std::string& name,
                              const void* payload) const {
    for (const auto& [heard, observer] : observers) {
        if (isRegistered(heard, observer)) observer->hear(type, name, payload);
    }
}

}  // namespace Common
