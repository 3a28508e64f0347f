/*
 * Formats printf-style messages, adds level and time, and passes them through one function that
 * stores them in a fixed array and sends them to a system log. Workers may log too, so a mutex
 * guards the storing.
 */
#include "common/Logger.h"

#include <syslog.h>

#include <cstdio>
#include <mutex>

#include "common/FileOperation.h"
#include "common/Time.h"
#include "engine/Application.h"
#include "engine/Files.h"

namespace Common {

namespace {

constexpr size_t kLongestMessage = 16'381;
constexpr int kMostLines = 999;

std::array<s_loggerInfo, kMostLines> lines;
int lineCount = 0;
std::mutex linesMutex;  // packs are unpacked on workers, which may complain

// The moment with the given signs between its parts: "2016-3-7 9:5:2:045".
std::string stamp(char between) {
    const std::tm time = Time::GetTimeByMs(Time::GetCurrentInSec());
    char text[64];
    // The library counts years from 1900 and months from 0.
    std::snprintf(text, sizeof text, "%d-%d-%d %d%c%d%c%d%c%03d", time.tm_year + 1900, time.tm_mon + 1,
                  time.tm_mday, time.tm_hour, between, time.tm_min, between, time.tm_sec, between,
                  static_cast<int>(Time::GetCurrentInMillSec() % 1000));
    return text;
}

void log(LogFilterType level, const char* format, va_list arguments) {
    char message[kLongestMessage];
    // A longer message is cut to 16,380 characters, which leaves room for the closing zero.
    std::vsnprintf(message, sizeof message, format, arguments);
    MemLogCache::logInfo({level, stamp(':'), message});
}

}  // namespace

// Variadic arguments can't be handed on directly, so each level's function wraps them in a va_list
// for log.
#define COMMON_LOG(operation, level)                  \
    void Logger::operation(const char* format, ...) { \
        va_list arguments;                            \
        va_start(arguments, format);                  \
        log(LogFilterType::level, format, arguments); \
        va_end(arguments);                            \
    }
COMMON_LOG(log_debug, Debug)
COMMON_LOG(log_info, Info)
COMMON_LOG(log_warn, Warn)
COMMON_LOG(log_error, Error)
COMMON_LOG(log_assert, Assert)
#undef COMMON_LOG

void MemLogCache::logInfo(const s_loggerInfo& info) {
    {
        // The lock ends with this block, so a slow output below doesn't hold up other threads.
        const std::lock_guard lock(linesMutex);
        if (lineCount == kMostLines) dumpInfo();
        lines[lineCount++] = info;
    }
    // Every telegram is a debug line: on a terminal they would drown all else, in the system's log they
    // don't.
    if (info.level == LogFilterType::Debug) return syslog(LOG_USER | LOG_DEBUG, "%s", info.message.c_str());
    engine::log(info.message);
}

// Runs with linesMutex held when logInfo calls it, so nothing in here may log: the mutex isn't
// recursive.
void MemLogCache::dumpInfo() {
    getFileName();  // makes the folder
    clear();
}

std::string MemLogCache::getFileName() {
    const std::string folder = FileOperation::getPathInWRDir("log/");
    engine::FileUtils::instance().createFolder(folder);
    return folder + stamp('-') + "_log";
}

void MemLogCache::clear() { lineCount = 0; }

int MemLogCache::size() { return lineCount; }

// The index must lie from 0 to size() - 1. The reference shows another line once its slot is
// filled again.
const s_loggerInfo& MemLogCache::line(int index) { return lines[index]; }

}  // namespace Common
