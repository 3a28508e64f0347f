#pragma once

#include <string>

#include "device/Plugins.h"

namespace Common {

// Keeps the id under which the push service knows this device, for request 46.
class PushEventHandler : public sdkbox::OneSignalListener {
  public:
    static inline std::string UserID;

    void onIdsAvailable(const std::string& userId, const std::string&) override { UserID = userId; }
    void onSendTag(bool, const std::string&, const std::string&) override {}
    void onGetTags(const std::string&) override {}
    void onPostNotification(bool, const std::string&) override {}
    void onNotification(bool, const std::string&, const std::string&) override {}
};

}  // namespace Common
