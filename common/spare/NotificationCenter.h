#pragma once

#include <functional>
#include <map>
#include <string>

#include "common/Singleton.h"

namespace Common {

enum MsgType { NAMED_NOTIFICATION = 0, BROADCAST = 1 };

// Hears notifications of one name for as long as it lives.
class Observer {
  public:
    using Callback = std::function<void(MsgType, const std::string& name, const void* payload)>;
    Observer(std::string name, Callback callback);
    Observer(const Observer&) = delete;
    ~Observer();
    void hear(MsgType type, const std::string& name, const void* payload) const {
        callback_(type, name, payload);
    }

  private:
    std::string name_;
    Callback callback_;
};

// Tells observers at once. They may come and go while it does.
class NotificationCenter : public ISingleton<NotificationCenter> {
  public:
    int registerObserver(const std::string& name, Observer* observer);  // 0 when it is there already
    void unregisterObserver(const std::string& name, Observer* observer);
    void notify(const std::string& name, const void* payload = nullptr);
    void broadcast(const void* payload = nullptr);  // to the observers of every name

  private:
    using Observers = std::multimap<std::string, Observer*>;
    bool isRegistered(const std::string& name, const Observer* observer) const;
    void tell(const Observers& observers, MsgType type, const std::string& name, const void* payload) const;
    Observers observers_;
};

}  // namespace Common
