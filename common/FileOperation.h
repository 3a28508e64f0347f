#pragma once

#include <string>

namespace Common {

// Whole files, and places in the writable folder.
class FileOperation {
  public:
    static std::string GetStringFromFile(const std::string& path);  // empty when it can't be read
    static std::string getPathInWRDir(std::string name);
};

// Whether a name from outside can be a part of a path: no separator, no way up, not empty.
bool isPlainName(const std::string& name);

}  // namespace Common
