/*
 * Sends the game's requests to the app's activity by Java method name and signature and turns the
 * answers into plain C++ values. Text queries run through callText(), which puts a default in
 * place of a missing answer, and callText() itself runs through callActivity(), which logs the
 * failure. What the activity reports later comes back through the handlers that listenToActivity()
 * sets: they put statistics and the address into the pool and send a message, so a request and its
 * outcome are tied only by that message.
 */
#include "common/SystemFeature.h"

#include "common/DataPool.h"
#include "common/IAPHelper.h"
#include "common/Logger.h"
#include "common/MessageCenter.h"
#include "device/Activity.h"

namespace Common {

using device::Activity;
using device::Value;

std::optional<Value> callActivity(const std::string& method, const char* signature,
                                  const std::vector<Value>& arguments) {
    auto answer = Activity::instance().call(method, signature, arguments);
    // Empty means that the call failed, not that the method returns nothing: purchase() tells
    // success from failure in the same way for a void method.
    if (!answer) Logger::log_error("%s error", method.c_str());
    return answer;
}

namespace {

// Java method signatures: no arguments and a String as the result, then no arguments and no
// result.
constexpr char kText[] = "()Ljava/lang/String;";
constexpr char kNothing[] = "()V";

// The fallback covers a failed call and an answer of another type. An empty text from the activity
// is an answer and is returned as it is.
std::string callText(const std::string& method, const std::string& fallback, const char* signature = kText,
                     const std::vector<Value>& arguments = {}) {
    const auto answer = callActivity(method, signature, arguments);
    const std::string* text = answer ? std::get_if<std::string>(&*answer) : nullptr;
    return text ? *text : fallback;
}

}  // namespace

std::string SystemFeature::getOpenUDID() {
    // The last id that was got is the fallback for the next call: after "abc" a failed call still
    // gives "abc", and "NULL" appears only until the first success.
    static std::string last = "NULL";
    return last = callText("getOpenUDID", last);
}

std::string SystemFeature::getPackageName() { return callText("getPackName", ""); }
std::string SystemFeature::getChannelCode() { return callText("getChannel", ""); }
std::string SystemFeature::getVerCode() { return callText("getVerCode", "100"); }
std::string SystemFeature::getDeviceInfo() { return callText("getDeviceInfo", ""); }

std::string SystemFeature::getItemPrice(const std::string& product) {
    return callText("getItemPrice", "", "(Ljava/lang/String;)Ljava/lang/String;", {product});
}

void SystemFeature::getIpAddressFromCmyip() { callActivity("getIpAddressFromCmyip", kNothing); }

bool SystemFeature::canShowVideoAD() {
    // Asked without callActivity(), so a failure adds no log line here and counts as "no". The
    // method answers with a number, of which all but 0 mean yes.
    const auto answer = Activity::instance().call("canPlayVideo", "()I", {});
    const int* can = answer ? std::get_if<int>(&*answer) : nullptr;
    return can && *can != 0;
}

void SystemFeature::showVideoAD() { callActivity("showVideoAD", kNothing); }
void SystemFeature::showFullScreenAD() { callActivity("showFullScreenAD", kNothing); }
void SystemFeature::showRateUs() { callActivity("gotoRatePage", kNothing); }

void SystemFeature::sendPayState(bool verified) {
    callActivity(verified ? "payAndVerificationSuccessed" : "payAndVerificationFailed", kNothing);
}

void SystemFeature::setPopupSting(int popup, const std::string (&texts)[5]) {
    // The order must match the signature: five texts first, the number last.
    callActivity(
        "setSurveryString",
        "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;I)V",
        {texts[0], texts[1], texts[2], texts[3], texts[4], popup});
}

void SystemFeature::showForceUpdateDialog(const std::string& text) {
    callActivity("showUpdateDialog", "(Ljava/lang/String;)V", {text});
}

void SystemFeature::showExitDialog() { callActivity("showExit", kNothing); }

void SystemFeature::vibrate() { Activity::instance().call("vibrate", kNothing, {}); }

bool SystemFeature::purchase(const std::string& product) {
    // True says only that the call went through. The result of the purchase arrives later in the
    // purchaseEnded handler.
    return Activity::instance().call("purchase", "(Ljava/lang/String;)V", {product}).has_value();
}

void StatisticsIntegration::ButtonClickStatistics(const std::string& button, const std::string& version) {
    callActivity("buttonEvent", "(Ljava/lang/String;Ljava/lang/String;)V", {button, version});
}

void postStatistics(const std::string& entry, const ST_TJCommon& event, int message) {
    const std::string path = "LocalPool/" + entry;
    // Stored before the message goes out, so that a listener that reads the pool at this path
    // finds the event.
    store(path, event);
    MessageCenter::getInstance().sendMessage(message, 0, path, std::make_shared<ST_TJCommon>(event));
}

void listenToActivity() {
    // The handlers capture nothing, so they depend on no object that could be gone when an event
    // arrives.
    auto& events = Activity::events();
    events.purchaseEnded = [](int result, const auto& data, const auto& signature, const auto& product) {
        IAPHelper::getInstance().storeAnswered(result, data, signature, product);
    };
    events.statistics = [](const std::string& name, const std::string& value) {
        postStatistics("TJCommon", {name, value, ""}, LOCAL_TJ);
    };
    // Both answers travel in one event under a fixed name, and the message of its own tells
    // listeners that the second value counts.
    events.surveyAnswered = [](const std::string& first, const std::string& second) {
        postStatistics("TJCommon", {"paysurvery", first, second}, LOCAL_TJ_MULTI_VAL);
    };
    events.advertEnded = [](int result) {
        MessageCenter::getInstance().sendMessage(result >= 1 ? LOCAL_AWARD_MESSAGE_VIDEO_SUCCESS
                                                             : LOCAL_AWARD_MESSAGE_VIDEO_FAILED);
    };
    // The message carries only the path, so the address has to be in the pool before it is sent.
    events.addressKnown = [](const std::string& address) {
        store("LocalPool/MyIP", address);
        MessageCenter::getInstance().sendMessage(LOCAL_UPDATE_IP, 0, "LocalPool/MyIP");
    };
}

}  // namespace Common
