#pragma once

#include <string>

#include "common/Logger.h"

namespace Common {

// Writes the log that is in memory, or its lines of one level, to a file: MemLogCache::getFileName() names
// one.
void printToFile(const std::string& fileName, LogFilterType filter);

}  // namespace Common
