#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "engine/Http.h"

namespace Common {

// A list of data files with their digests.
class Manifest {
  public:
    struct Asset {
        std::string md5;
        std::string path;         // below the list's address and below the writable folder
        bool compressed = false;  // a zip archive, unpacked where it lies
    };
    enum class Diff { Added, Deleted, Modified };
    struct AssetDiff {
        Asset asset;
        Diff type;
    };

    Manifest() = default;
    explicit Manifest(const std::string& json);  // names that would leave the folder are left out
    bool isLoaded() const { return !json_.empty(); }
    const std::string& getPackageUrl() const { return url_; }  // ends in "/"
    const std::string& getVersion() const { return version_; }
    const std::map<std::string, Asset>& getAssets() const { return assets_; }
    const std::string& json() const { return json_; }

    // What has to be done so that this list's files become those of the other.
    std::map<std::string, AssetDiff> genDiff(const Manifest& remote) const;

  private:
    std::string json_, url_, version_;
    std::map<std::string, Asset> assets_;
};

// Brings the data files in the writable folder up to date with a server's list: fetches what changed, checks
// each digest, and only then replaces, unpacks, deletes and keeps the new list. What fails before that leaves
// all as it was.
class AssetsUpdator {
  public:
    std::function<void(float percent)> progressed;
    std::function<void(const std::string& version)> succeeded;  // also when there was nothing to do
    std::function<void()> failed;

    void update(const std::string& manifestAddress);

  private:
    void remoteLoaded(const std::string& json);
    void fetched(const std::string& key, const std::string& path);
    void finish();
    void fail();

    Manifest remote_;
    std::map<std::string, Manifest::AssetDiff> changes_;
    std::unique_ptr<engine::Downloader> downloader_;
    size_t total_ = 0, remaining_ = 0;
    std::shared_ptr<bool> alive_ = std::make_shared<bool>();
};

}  // namespace Common
