#include "common/FileOperation.h"

#include <filesystem>
#include <fstream>

#include "common/Logger.h"
#include "engine/Files.h"

namespace Common {

namespace fs = std::filesystem;
using engine::FileUtils;

void FileOperation::SaveFile(const std::string& path, const std::string& text) {
    if (!FileUtils::instance().write(path, text)) {
        Logger::log_error("FileOperation::SaveFile:fopen failed to open %s!", path.c_str());
    }
}

std::string FileOperation::GetStringFromFile(const std::string& path) {
    return FileUtils::instance().read(path).value_or("");
}

std::string FileOperation::getPathInWRDir(std::string name) {
    if (!name.empty() && name.front() == '/') name.erase(0, 1);
    return FileUtils::instance().writablePath() + name;
}

bool FileOperation::isFileExistInWRDir(const char* name) {
    return name && FileUtils::instance().exists(getPathInWRDir(name));
}

bool FileOperation::isFileExist(const std::string& name, bool alsoWritable) {
    const auto& files = FileUtils::instance();
    return files.exists(name) || (alsoWritable && files.exists(getPathInWRDir(name)));
}

void FileOperation::copyData(const std::string& file, const std::string& folder) {
    const std::string name = folder + "/" + file;
    if (const auto content = FileUtils::instance().read(name)) SaveFile(getPathInWRDir(name), *content);
}

bool FileOperation::isDirExist(const std::string& name, bool alsoWritable) {
    const auto& files = FileUtils::instance();
    return files.folderExists(name) || (alsoWritable && files.folderExists(getPathInWRDir(name)));
}

std::vector<std::string> FileOperation::getDirAllFiles(const std::string& folder) {
    std::vector<std::string> names;
    std::error_code error;
    for (const auto& entry : fs::directory_iterator(folder, error)) {
        if (entry.is_regular_file(error)) names.push_back(entry.path().filename());
    }
    return names;
}

bool isPlainName(const std::string& name) {
    return !name.empty() && name.find_first_of("/\\") == std::string::npos && name != "." && name != ".." &&
           name.find('\0') == std::string::npos;
}

}  // namespace Common
