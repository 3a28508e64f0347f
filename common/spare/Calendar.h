#pragma once

#include "common/Time.h"

namespace Common {

// Today's parts on the device's calendar, and moments.
class Calendar {
  public:
    static int GetCurrentSecond() { return now().tm_sec; }
    static int GetCurrentMinute() { return now().tm_min; }
    static int GetCurrentHour() { return now().tm_hour; }
    static int GetCurrentDay() { return now().tm_mday; }
    static int GetCurrentMonth() { return now().tm_mon + 1; }
    static int GetCurrentYear() { return now().tm_year + 1900; }
    static int GetCurrentWeek() { return now().tm_wday; }  // 0 is Sunday
    static int GetCurrentDaysInYear() { return now().tm_yday; }

    static double GetTimeDiff(int64_t start) { return static_cast<double>(Time::GetCurrentInSec() - start); }
    // In seconds, whatever its name says.
    static int64_t GetMsByTime(std::tm time) { return std::mktime(&time); }

  private:
    static std::tm now() { return Time::GetTimeByMs(Time::GetCurrentInSec()); }
};

}  // namespace Common
