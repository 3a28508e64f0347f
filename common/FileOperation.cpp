/*
 * Reads whole files, builds paths in the writable folder and checks single path parts.
 */
#include "common/FileOperation.h"

#include "engine/Files.h"

namespace Common {

using engine::FileUtils;

std::string FileOperation::GetStringFromFile(const std::string& path) {
    return FileUtils::instance().read(path).value_or("");
}

std::string FileOperation::getPathInWRDir(std::string name) {
    // Makes "/webp/" and "webp/" the same place; only one leading slash is dropped.
    if (!name.empty() && name.front() == '/') name.erase(0, 1);
    return FileUtils::instance().writablePath() + name;
}

bool isPlainName(const std::string& name) {
    // A zero byte would end the path early in C calls.
    return !name.empty() && name.find_first_of("/\\") == std::string::npos && name != "." && name != ".." &&
           name.find('\0') == std::string::npos;
}

}  // namespace Common
