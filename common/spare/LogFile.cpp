#include "common/spare/LogFile.h"

#include "common/spare/FileHelpers.h"

namespace Common {

namespace {

const char* tag(LogFilterType level) {
    constexpr const char* kTags[] = {"|null|", "|verbose|", "|debug|", "|info|",
                                     "|warn|", "|error|",   "|assert|"};
    const auto index = static_cast<size_t>(level);
    return index < std::size(kTags) ? kTags[index] : kTags[0];
}

}  // namespace

void printToFile(const std::string& fileName, LogFilterType filter) {
    std::string text;
    for (int i = 0; i < MemLogCache::size(); ++i) {
        const s_loggerInfo& info = MemLogCache::line(i);
        if (filter != LogFilterType::None && info.level != filter) continue;
        text += tag(info.level) + info.time + " " + info.message + " \n";
    }
    SaveFile(fileName, text);
}

}  // namespace Common
