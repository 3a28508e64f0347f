#pragma once

#include <string>

namespace Common {

// Unpacks zip archives. Every name in one is checked: an archive that would write outside the folder is
// refused, and so is one that grows beyond all packs.
class ZipHelper {
  public:
    // False, and a log line, at the first thing that goes wrong; what was written until then stays.
    static bool decompressZip(const std::string& zipPath, const std::string& folder,
                              const std::string& password = {});
    static std::string basename(const std::string& path);  // its folder, whatever the name says
};

}  // namespace Common
