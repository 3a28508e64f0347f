#include "device/DesktopActivity.h"

#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <random>

#include "engine/Application.h"
#include "engine/Files.h"
#include "engine/Scheduler.h"

namespace device {

namespace {

std::unique_ptr<Activity>& current() {
    static std::unique_ptr<Activity> activity = std::make_unique<DesktopActivity>();
    return activity;
}

std::string randomId() {
    std::random_device random;
    constexpr char kDigits[] = "0123456789abcdef";
    std::string id;
    for (int i = 0; i < 16; ++i)
        id += kDigits[random() % 16];
    return id;
}

std::string deviceId() {
    auto& settings = engine::UserDefaults::instance();
    std::string id = settings.getString("device_id");
    if (id.empty()) {
        id = randomId();
        settings.setString("device_id", id);
        settings.flush();
    }
    return id;
}

const std::string& text(const std::vector<Value>& arguments, size_t index) {
    return std::get<std::string>(arguments[index]);
}

// Answers come after the call, as they do on a phone.
void later(float seconds, std::function<void()> answer) {
    static int answers = 0;
    engine::Scheduler::instance().scheduleOnce(&answers, "answer " + std::to_string(++answers), seconds,
                                               [answer = std::move(answer)](float) { answer(); });
}

// The order's number lets the server book it only once.
std::string purchaseRecord(const std::string& product) {
    rapidjson::StringBuffer buffer;
    rapidjson::Writer<rapidjson::StringBuffer> json(buffer);
    json.StartObject();
    json.Key("productId");
    json.String(product.c_str());
    json.Key("orderId");
    json.String(randomId().c_str());
    json.EndObject();
    return buffer.GetString();
}

void purchase(const std::string& product) {
    const auto& settings = desktopSettings();
    const int result = settings.store == DesktopSettings::Store::Sells   ? 2
                       : settings.store == DesktopSettings::Store::Fails ? 1
                                                                         : 0;
    later(settings.storeSeconds, [result, product] {
        const auto& ended = Activity::events().purchaseEnded;
        if (ended) ended(result, purchaseRecord(product), "desktop", product);
    });
}

void showAdvert() {
    later(desktopSettings().storeSeconds, [] {
        const auto& ended = Activity::events().advertEnded;
        if (ended) ended(desktopSettings().advertWatched ? 1 : 0);
    });
}

Value nothing(const std::vector<Value>&) { return {}; }

}  // namespace

DesktopSettings& desktopSettings() {
    static DesktopSettings settings;
    return settings;
}

Activity& Activity::instance() { return *current(); }

void Activity::use(std::unique_ptr<Activity> activity) { current() = std::move(activity); }

ActivityEvents& Activity::events() {
    static ActivityEvents events;
    return events;
}

DesktopActivity::DesktopActivity() {
    methods_ = {
        {"getOpenUDID()Ljava/lang/String;", [](const auto&) { return Value(deviceId()); }},
        {"getPackName()Ljava/lang/String;", [](const auto&) { return Value(std::string("slots.desktop")); }},
        {"getVerCode()Ljava/lang/String;", [](const auto&) { return Value(desktopSettings().version); }},
        {"getDeviceInfo()Ljava/lang/String;",
         [](const auto&) { return Value(std::string("Debian desktop")); }},
        {"getItemPrice(Ljava/lang/String;)Ljava/lang/String;",
         [](const auto& arguments) {
             const auto& prices = desktopSettings().prices;
             const auto found = prices.find(text(arguments, 0));
             return Value(found == prices.end() ? std::string("$0.99") : found->second);
         }},
        {"getIpAddressFromCmyip()V",
         [](const auto&) {
             later(0, [] {
                 const auto& known = Activity::events().addressKnown;
                 if (known) known(desktopSettings().address);
             });
             return Value();
         }},
        {"canPlayVideo()I", [](const auto&) { return Value(desktopSettings().advertsAvailable ? 1 : 0); }},
        {"showVideoAD()V",
         [](const auto&) {
             showAdvert();
             return Value();
         }},
        {"purchase(Ljava/lang/String;)V",
         [](const auto& arguments) {
             purchase(text(arguments, 0));
             return Value();
         }},
        {"showUpdateDialog(Ljava/lang/String;)V",
         [](const auto& arguments) {
             engine::messageBox(text(arguments, 0), "Update");
             return Value();
         }},
        {"showExit()V",
         [](const auto&) {
             if (engine::ask("Do you want to leave the game?", "Leave")) engine::quit();
             return Value();
         }},
        // A desktop has nothing to show or to count for these.
        {"showFullScreenAD()V", nothing},
        {"gotoRatePage()V", nothing},
        {"payAndVerificationSuccessed()V", nothing},
        {"payAndVerificationFailed()V", nothing},
        {"setSurveryString(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/"
         "lang/String;I)V",
         nothing},
        {"vibrate()V", nothing},
        {"buttonEvent(Ljava/lang/String;Ljava/lang/String;)V", nothing},
    };
}

std::optional<Value> DesktopActivity::call(std::string_view method, std::string_view signature,
                                           const std::vector<Value>& arguments) {
    const auto found = methods_.find(std::string(method) + std::string(signature));
    if (found == methods_.end()) return std::nullopt;
    return found->second(arguments);
}

}  // namespace device
