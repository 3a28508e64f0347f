#pragma once

#include <string>
#include <vector>

namespace Common {

void SaveFile(const std::string& path, const std::string& text);
bool isFileExistInWRDir(const std::string& name);
bool isFileExist(const std::string& name, bool alsoWritable);
bool isDirExist(const std::string& name, bool alsoWritable);
std::vector<std::string> getDirAllFiles(const std::string& folder);  // names of its plain files
void copyData(const std::string& file, const std::string& folder);   // a shipped one, to the writable folder

}  // namespace Common
