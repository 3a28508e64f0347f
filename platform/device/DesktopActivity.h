#pragma once

#include <functional>
#include <map>
#include <string>

#include "device/Activity.h"
#include "device/DesktopDialog.h"

namespace device {

struct DesktopSettings {
    struct Product {
        std::string title;
        std::string price;
    };
    std::map<std::string, Product> products = {};  // what the store sells; others cost "$0.99"
    // What the store and the adverts are answered when no scene runs in which they could ask.
    Reply purchase = Reply::Accepts;
    Reply advert = Reply::Accepts;
    bool advertsAvailable = true;
    std::string version = "100";
    std::string address = "127.0.0.1";
};

DesktopSettings& desktopSettings();

// The activity of a desktop: a device id kept across runs, a store that costs nothing and adverts that show
// nothing. Both ask the player what would have come of it.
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
