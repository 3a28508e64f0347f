#pragma once

#include <functional>
#include <map>
#include <string>

#include "device/Activity.h"

namespace device {

// How the stand-ins for the store and the adverts answer.
struct DesktopSettings {
    enum class Store { Sells, Fails, Cancels };
    Store store = Store::Sells;
    float storeSeconds = 0.5f;  // until it answers
    bool advertsAvailable = true;
    bool advertWatched = true;
    std::string version = "100";
    std::string address = "127.0.0.1";
    std::map<std::string, std::string> prices = {};  // by product; "$0.99" for others
};

DesktopSettings& desktopSettings();

// The activity of a desktop: a device id kept across runs, a store that costs nothing, adverts that are over
// at once.
class DesktopActivity : public Activity {
  public:
    DesktopActivity();
    std::optional<Value> call(std::string_view method, std::string_view signature,
                              const std::vector<Value>& arguments) override;

  private:
    using Method = std::function<Value(const std::vector<Value>&)>;
    std::map<std::string, Method, std::less<>> methods_;  // by name and signature together
};

}  // namespace device
