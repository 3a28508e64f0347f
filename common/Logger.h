#pragma once

#include <array>
#include <cstdarg>
#include <string>

namespace Common {

enum class LogFilterType { None = 0, Verbose = 1, Debug = 2, Info = 3, Warn = 4, Error = 5, Assert = 6 };

// The game's log: every line goes to the system's log and stays, with its level and time, in memory.
class Logger {
  public:
    static void log_debug(const char* format, ...) __attribute__((format(printf, 1, 2)));
    static void log_info(const char* format, ...) __attribute__((format(printf, 1, 2)));
    static void log_warn(const char* format, ...) __attribute__((format(printf, 1, 2)));
    static void log_error(const char* format, ...) __attribute__((format(printf, 1, 2)));
    static void log_assert(const char* format, ...) __attribute__((format(printf, 1, 2)));
};

struct s_loggerInfo {
    LogFilterType level = LogFilterType::None;
    std::string time;
    std::string message;
};

// The last lines in memory, at most 999; a full store is emptied.
class MemLogCache {
  public:
    static void logInfo(const s_loggerInfo& info);
    static std::string getFileName();
    static void clear();
    static void dumpInfo();  // what happens to a full store
    static int size();
    static const s_loggerInfo& line(int index);
};

}  // namespace Common
