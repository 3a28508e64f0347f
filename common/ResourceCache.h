#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "common/Singleton.h"

namespace Common {

// A file by its stored name and the picture that has to be loaded for it: a sheet's, or the file itself.
struct StoredResource {
    std::string file;
    std::string picture;
    bool isSheet() const { return picture != file; }
};

// What a name stands for; empty when it is nothing.
std::vector<StoredResource> storedResources(const std::string& name);

// Resources by the names that the code uses: one sheet or picture, a group of numbered ones
// ("coins_animation_#.plist" stands for coins_animation_#0.plist, coins_animation_#1.plist …, "a_%d.webp" for
// a_0.webp …). It counts what a loading screen waits for: loads begun since ClearResCount(), a failed one
// being a finished one.
class ResourceCache : public ISingleton<ResourceCache> {
  public:
    void ClearResCount();
    // False, and a log line, when the name resolves to nothing.
    bool AddResource(const std::string& name, const std::string& sceneName);
    void RemoveResource(const std::string& name);
    // All but these, also what lies in the pack of a room that the player has left.
    void RemoveOthers(const std::set<std::string>& keptFiles);
    bool IsCached(const std::string& file) const { return resources_.count(file) > 0; }

    int GetLoadTotalCount() const { return total_; }
    int GetLoadedCount() const { return loaded_; }
    bool IsLoadingComplete() const { return loaded_ >= total_; }

    struct CacheResourceInfo {
        int tryCacheTime = 0;        // how often it was asked for again
        std::string firstCacheNode;  // the scene that asked first
        std::string picture;         // its place on disk
        bool ready = false;
        int awaited = 0;  // how often the running load waits for it
    };
    // By stored file name.
    const std::map<std::string, CacheResourceInfo>& resources() const { return resources_; }

  private:
    void load(const StoredResource& resource, const std::string& sceneName);
    void removeFile(const std::string& file);
    std::map<std::string, CacheResourceInfo> resources_;
    int total_ = 0;
    int loaded_ = 0;
};

// The names under which files are stored, from "resname.json"; most are stored under their own.
class MD5Pic : public ISingleton<MD5Pic> {
  public:
    const std::string& getName(const std::string& name) const;
    bool isMD5() const { return !names_.empty(); }

  private:
    friend class ISingleton<MD5Pic>;
    MD5Pic();
    std::map<std::string, std::string> names_;
};

// Chooses what a scene needs: the groups of "json/common.json" that name it, the sheets that stay for the
// whole run and those that the change of scene brings along.
class AutoResourceLoader : public ISingleton<AutoResourceLoader> {
  public:
    void SetCustomRes(std::vector<std::string> names) { extra_ = std::move(names); }
    // Lets go of what only the scene before needed and begins to load for the next.
    void beginSceneLoad(const std::string& nextScene);

  private:
    friend class ISingleton<AutoResourceLoader>;
    AutoResourceLoader();
    std::vector<std::string> common_;  // groups, named after the scenes that share them
    std::vector<std::string> lasting_;
    std::vector<std::string> extra_;
    bool lastingLoaded_ = false;
};

// Turns the picture names of the code into stored ones: "single/game_logo.png" lies flat, as
// "game_logo.webp".
class SpriteFactory {
  public:
    static std::string GenResName(const std::string& name);
    static bool isSingle(const std::string& name);
};

// The player's setting "ResCache": decoded pictures are kept on disk, so that later starts need not decode
// them.
class CacheMgr : public ISingleton<CacheMgr> {
  public:
    bool getCachable() const { return cachable_; }
    void setCachable(bool cachable);

  private:
    friend class ISingleton<CacheMgr>;
    CacheMgr();
    bool cachable_ = true;
};

}  // namespace Common
