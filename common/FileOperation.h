#pragma once

#include <string>
#include <vector>

namespace Common {

// Whole files, and places in the writable folder.
class FileOperation {
  public:
    static void SaveFile(const std::string& path, const std::string& text);
    static std::string GetStringFromFile(const std::string& path);  // empty when it can't be read
    static std::string getPathInWRDir(std::string name);
    static bool isFileExistInWRDir(const char* name);
    static bool isFileExist(const std::string& name, bool alsoWritable);
    static bool isDirExist(const std::string& name, bool alsoWritable);
    // A shipped one, to the writable folder.
    static void copyData(const std::string& file, const std::string& folder);
    static std::vector<std::string> getDirAllFiles(const std::string& folder);  // names of its plain files
};

// Whether a name from outside can be a part of a path: no separator, no way up, not empty.
bool isPlainName(const std::string& name);

}  // namespace Common
