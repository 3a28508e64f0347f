/*
 * Answers the game's calls by name from a table of small functions, in place of a phone's
 * activity. A call is looked up by its name and signature; what has a result returns it at once,
 * while the store, the adverts and the address report later through the shared ActivityEvents.
 * Questions to the player go through ask(), and its reply is turned into the event's number. An
 * event that nobody has set is skipped. Prices, version and the replies for when no scene runs
 * come from the one DesktopSettings object.
 */
#include "device/DesktopActivity.h"

#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <random>

#include "engine/Application.h"
#include "engine/Files.h"
#include "engine/Scheduler.h"

namespace device {

namespace {

// Made at the first use, so it exists however early it is asked for. It owns the activity: use()
// destroys the one before, and references from instance() end with it.
std::unique_ptr<Activity>& current() {
    static std::unique_ptr<Activity> activity = std::make_unique<DesktopActivity>();
    return activity;
}

constexpr std::string_view kDigits = "0123456789abcdef";
constexpr size_t kIdLength = 16;

// Sixteen hexadecimal digits, thus 64 random bits. Orders get their numbers here too.
std::string randomId() {
    std::random_device random;
    std::string id;
    while (id.size() < kIdLength)
        id += kDigits[random() % kDigits.size()];
    return id;
}

// Upper-case digits don't count, since randomId() makes none; a file with a line break at its end
// is refused as well, by its length.
bool isId(const std::string& text) {
    return text.size() == kIdLength && text.find_first_not_of(kDigits) == std::string::npos;
}

// The server knows the player by it alone, so that a file of its own keeps it. The copy among the settings
// only helps when that is damaged: a server can change settings.
std::string deviceId() {
    auto& settings = engine::UserDefaults::instance();
    const auto& files = engine::FileUtils::instance();
    const std::string file = files.writablePath() + "device_id";
    const std::string kept = files.read(file).value_or("");
    // The file wins, then the settings, then a new id. If the file holds "12ab", it fails for its
    // length and the copy among the settings is taken.
    std::string id = isId(kept) ? kept : settings.getString("device_id");
    if (!isId(id)) id = randomId();
    // Written only when the file was missing, damaged or different, so an ordinary start leaves it
    // alone.
    if (id != kept) files.write(file, id, engine::Durable::Yes);
    // Brings the copy up to date on each call, so that it can replace the file later.
    settings.setString("device_id", id);
    settings.flush();
    return id;
}

// The caller must know from the signature that the argument is there and is a string: the index
// isn't checked, and std::get throws for another type.
const std::string& text(const std::vector<Value>& arguments, size_t index) {
    return std::get<std::string>(arguments[index]);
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

// An unlisted product is shown under its own id as the title.
DesktopSettings::Product productOf(const std::string& id) {
    const auto& products = desktopSettings().products;
    const auto found = products.find(id);
    return found == products.end() ? DesktopSettings::Product{id, "$0.99"} : found->second;
}

void purchase(const std::string& product) {
    const auto replied = [product](Reply reply) {
        const int result = reply == Reply::Accepts ? 2 : reply == Reply::Fails ? 1 : 0;
        // Looked up when the reply comes, so a handler set while the question is open still hears
        // of it.
        const auto& ended = Activity::events().purchaseEnded;
        // Each reply gets a record with a fresh order number, also a cancelled or failed one; the
        // result tells them apart.
        if (ended) ended(result, purchaseRecord(product), "desktop", product);
    };
    const auto [title, price] = productOf(product);
    const std::string text = title + "\n" + price + "\n\nThis is a practice store: you pay nothing.";
    ask({"Store", text, "Buy", replied, desktopSettings().purchase});
}

void showAdvert() {
    const auto replied = [](Reply reply) {
        const auto& ended = Activity::events().advertEnded;
        // Declining and failing both count as not watched.
        if (ended) ended(reply == Reply::Accepts ? 1 : 0);
    };
    ask({"Advert", "An advert would play now.", "Watch", replied, desktopSettings().advert});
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
    const Method advert = [](const auto&) {
        showAdvert();
        return Value();
    };
    // The key is the name followed directly by the signature, without a space, and has to match to
    // the letter. The signature also says which arguments a function may read.
    methods_ = {
        {"getOpenUDID()Ljava/lang/String;", [](const auto&) { return Value(deviceId()); }},
        {"getPackName()Ljava/lang/String;", [](const auto&) { return Value(std::string("slots.desktop")); }},
        {"getVerCode()Ljava/lang/String;", [](const auto&) { return Value(desktopSettings().version); }},
        {"getDeviceInfo()Ljava/lang/String;",
         [](const auto&) { return Value(std::string("Debian desktop")); }},
        {"getItemPrice(Ljava/lang/String;)Ljava/lang/String;",
         [](const auto& arguments) { return Value(productOf(text(arguments, 0)).price); }},
        {"getIpAddressFromCmyip()V",
         [](const auto&) {
             // Posted, so that the address arrives as an event of its own and not in the middle of
             // this call.
             engine::Scheduler::instance().post([] {
                 const auto& known = Activity::events().addressKnown;
                 if (known) known(desktopSettings().address);
             });
             return Value();
         }},
        {"canPlayVideo()I", [](const auto&) { return Value(desktopSettings().advertsAvailable ? 1 : 0); }},
        {"showVideoAD()V", advert},
        {"showFullScreenAD()V", advert},
        {"purchase(Ljava/lang/String;)V",
         [](const auto& arguments) {
             purchase(text(arguments, 0));
             return Value();
         }},
        {"showUpdateDialog(Ljava/lang/String;)V",
         [](const auto& arguments) {
             // The server lets this version in no more.
             ask({.title = "Update",
                  .text = text(arguments, 0),
                  .accept = "Leave the game",
                  .replied = [](Reply) { engine::quit(); },
                  .keys = 1});
             return Value();
         }},
        {"showExit()V",
         [](const auto&) {
             // Two keys, since there is nothing to fail. With no scene the default reply accepts,
             // so the game quits without asking.
             ask({.title = "Leave",
                  .text = "Do you want to leave the game?",
                  .accept = "Leave",
                  .replied =
                      [](Reply reply) {
                          if (reply == Reply::Accepts) engine::quit();
                      },
                  .keys = 2});
             return Value();
         }},
        {"gotoRatePage()V",
         [](const auto&) {
             ask({.title = "Store",
                  .text = "The page where players rate the game would open now.",
                  .accept = "OK",
                  .replied = [](Reply) {},
                  .keys = 1});
             return Value();
         }},
        // A desktop has nothing to show or to count for these.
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
    // No value means that the method is unknown. A known method without a result gives a Value
    // holding monostate instead, so the two can be told apart.
    if (found == methods_.end()) return std::nullopt;
    return found->second(arguments);
}

}  // namespace device
