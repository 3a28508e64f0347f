#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace device {

using Value = std::variant<std::monostate, int, std::string>;

// What the activity tells the game, always on the engine's thread.
struct ActivityEvents {
    std::function<void(int result, const std::string& data, const std::string& signature,
                       const std::string& product)>
        purchaseEnded;  // 0 cancelled, 1 failed, 2 paid
    std::function<void(const std::string& name, const std::string& value)> statistics;
    std::function<void(const std::string& first, const std::string& second)> surveyAnswered;
    std::function<void(int result)> advertEnded;  // 1 or more: watched
    std::function<void(const std::string& address)> addressKnown;
};

// The app's activity: the device, the store, adverts and a few dialogs, reached through methods by name and
// signature ("getVerCode", "()Ljava/lang/String;"), any of which may be missing.
class Activity {
  public:
    virtual ~Activity() = default;
    // Empty when there is no such method.
    virtual std::optional<Value> call(std::string_view method, std::string_view signature,
                                      const std::vector<Value>& arguments) = 0;

    // The activity in use: the desktop's until another is handed in.
    static Activity& instance();
    static void use(std::unique_ptr<Activity> activity);
    static ActivityEvents& events();
};

}  // namespace device
