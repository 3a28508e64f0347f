/*
 * Looks for, lists, writes and copies files, telling the shipped ones from those in the writable
 * folder.
 */
#include "common/spare/FileHelpers.h"

#include <filesystem>

#include "common/FileOperation.h"
#include "common/Logger.h"
#include "engine/Files.h"

namespace Common {

using engine::FileUtils;

void SaveFile(const std::string& path, const std::string& text) {
    if (!FileUtils::instance().write(path, text))
        Logger::log_error("FileOperation::SaveFile:fopen failed to open %s!", path.c_str());
}

bool isFileExistInWRDir(const std::string& name) {
    return FileUtils::instance().exists(FileOperation::getPathInWRDir(name));
}

bool isFileExist(const std::string& name, bool alsoWritable) {
    // The name is tried as it stands first; the writable folder counts only when asked for.
    return FileUtils::instance().exists(name) || (alsoWritable && isFileExistInWRDir(name));
}

bool isDirExist(const std::string& name, bool alsoWritable) {
    const auto& files = FileUtils::instance();
    return files.folderExists(name) ||
           (alsoWritable && files.folderExists(FileOperation::getPathInWRDir(name)));
}

std::vector<std::string> getDirAllFiles(const std::string& folder) {
    std::vector<std::string> names;
    std::error_code error;
    // The error code keeps a missing folder from throwing: the list is then empty. Folders inside
    // aren't entered, and the order of the names isn't fixed.
    for (const auto& entry : std::filesystem::directory_iterator(folder, error)) {
        if (entry.is_regular_file(error)) names.push_back(entry.path().filename());
    }
    return names;
}

void copyData(const std::string& file, const std::string& folder) {
    const std::string name = folder + "/" + file;
    // The file keeps its relative path in the writable folder. One that can't be read is passed
    // over without a message.
    if (const auto content = FileUtils::instance().read(name))
        SaveFile(FileOperation::getPathInWRDir(name), *content);
}

}  // namespace Common
