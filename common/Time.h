#pragma once

#include <cstdint>
#include <ctime>
#include <string>

namespace Common {

// The game's clock and the device's calendar.
class Time {
  public:
    static int64_t GetCurrentInSec();
    static int64_t GetCurrentInMillSec();
    static int64_t GetCurrentInMicroSec();
    static std::tm GetTimeByMs(int64_t seconds);  // the local calendar at that moment

    static std::string NormalizeTimeString(int64_t seconds);  // "25:01:01"
    static std::string Time2Date(int64_t seconds);            // "2016-03-07"
};

}  // namespace Common
