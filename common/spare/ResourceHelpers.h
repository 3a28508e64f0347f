#pragma once

#include <string>

namespace engine {
class Sprite;
}

namespace Common {

// A picture by its name in the code: from a packed frame, else from a file. Null when there is neither.
// Without `resolve` a "single/…" is looked for as it stands.
engine::Sprite* CreateSprite(const std::string& name, bool resolve = true);

enum ResourceType {
    RES_NONE = -1,
    RES_PLIST_GROUP = 0,  // numbered sheets
    RES_PLIST = 1,
    RES_TEXTURE_GROUP = 2,  // numbered pictures
    RES_TEXTURE = 3
};
ResourceType GetResourceType(const std::string& name);
int GetResourceCount(const std::string& name);  // of numbered sheets; 0 for what has none

// What is in memory, for the log.
class CacheStatistics {
  public:
    static void LogCachedResource();
    static int GetResTryLoadTimes(const std::string& file);  // how often it was asked for again
};

}  // namespace Common
