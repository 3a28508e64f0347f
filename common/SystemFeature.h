#pragma once

#include <string>

#include "device/Activity.h"

namespace Common {

// What the game asks of the app's activity. A method that the activity lacks leaves a log line and a default.
class SystemFeature {
  public:
    static std::string getOpenUDID();  // the device's id; "NULL" before it is known
    static std::string getPackageName();
    static std::string getChannelCode();  // where the game was got from
    static std::string getVerCode();
    static std::string getDeviceInfo();
    static std::string getItemPrice(const std::string& product);
    static void getIpAddressFromCmyip();  // the address comes later, as message 209

    static bool canShowVideoAD();
    static void showVideoAD();  // the outcome comes later, as message 424 or 425
    static void showFullScreenAD();
    static void showRateUs();
    static void sendPayState(bool verified);
    static void setPopupSting(int popup, const std::string (&texts)[5]);
    static void showForceUpdateDialog(const std::string& text);
    static void showExitDialog();
    static void vibrate();
    static bool purchase(const std::string& product);  // false when there is no store
};

class StatisticsIntegration {
  public:
    static void ButtonClickStatistics(const std::string& button, const std::string& version);
};

// Any other method of the activity; empty, and a log line, when it lacks it.
std::optional<device::Value> callActivity(const std::string& method, const char* signature,
                                          const std::vector<device::Value>& arguments = {});

// An event for the statistics: its name is the key of its value.
struct ST_TJCommon {
    std::string name;
    std::string value;
    std::string second_value;
};

// Stores the event under `entry` in "LocalPool" and posts it; it travels with its telegram, so that the next
// one can't take its place.
void postStatistics(const std::string& entry, const ST_TJCommon& event, int message);

// Lets the activity's events reach the pool and the bus.
void listenToActivity();

}  // namespace Common
