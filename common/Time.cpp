/*
 * Derives seconds and milliseconds from the engine's microsecond clock and formats times as text.
 */
#include "common/Time.h"

#include <cstdio>

#include "engine/Clock.h"

namespace Common {

int64_t Time::GetCurrentInSec() { return GetCurrentInMicroSec() / 1'000'000; }

int64_t Time::GetCurrentInMillSec() { return GetCurrentInMicroSec() / 1'000; }

int64_t Time::GetCurrentInMicroSec() { return engine::Clock::nowMicroseconds(); }

// The argument is in seconds. localtime_r fills the caller's own structure instead of a shared
// one.
std::tm Time::GetTimeByMs(int64_t seconds) {
    const auto moment = static_cast<std::time_t>(seconds);
    std::tm result{};
    localtime_r(&moment, &result);
    return result;
}

std::string Time::NormalizeTimeString(int64_t seconds) {
    char text[48];
    // Hours don't wrap at a day: 90061 seconds give 25, 1 and 1, "25:01:01".
    std::snprintf(text, sizeof text, "%02d:%02d:%02d", static_cast<int>(seconds / 3600),
                  static_cast<int>(seconds % 3600 / 60), static_cast<int>(seconds % 60));
    return text;
}

std::string Time::Time2Date(int64_t seconds) {
    const std::tm time = GetTimeByMs(seconds);
    char text[16];
    std::strftime(text, sizeof text, "%Y-%m-%d", &time);
    return text;
}

}  // namespace Common
