#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/Http.h"
#include "engine/Json.h"

namespace Common {

// A list of data files with their digests, as a JSON text.
class ManifestBase {
  public:
    enum DownloadState { NotDownloaded = 0, Downloading = 1, Downloaded = 2 };
    struct Asset {
        std::string md5;          // empty: not checked
        std::string path;         // below the list's address and below the writable folder
        bool compressed = false;  // a zip archive, unpacked where it lies
        DownloadState state = NotDownloaded;
    };
    enum class Diff { Added = 0, Deleted = 1, Modified = 2 };
    struct AssetDiff {
        Asset asset;
        Diff type;
    };

    virtual ~ManifestBase() = default;

    // False, and the list is empty, when the text is something else.
    bool loadManifestWithPath(const std::string& path);
    bool loadManifestWithContent(const std::string& content);
    bool isLoaded() const { return document_.IsObject(); }

    const std::string& getVersion() const { return version_; }
    bool versionEquals(const ManifestBase& other) const { return version_ == other.version_; }
    int versionDiff(const ManifestBase& other) const;  // 1 when this one is newer, -1 when it is older
    const std::map<std::string, Asset>& getAssets() const { return assets_; }

    // What has to be done so that this list's files become those of the other.
    std::map<std::string, AssetDiff> genDiff(const ManifestBase& remote) const;
    void setAssetDownloadState(const std::string& key, DownloadState state);
    bool saveToFile(const std::string& path) const;

  protected:
    virtual bool doParse(const rapidjson::Value& list) = 0;  // what a kind of list has beside its files
    std::string version_;

  private:
    rapidjson::Document document_;
    std::map<std::string, Asset> assets_;  // those whose paths stay below the folder
};

// The files of the whole game.
class Manifest : public ManifestBase {
  public:
    const std::string& getPackageUrl() const { return url_; }  // ends in "/"

  private:
    bool doParse(const rapidjson::Value& list) override;
    std::string url_;
};

// The files of one scene, in a folder of their own.
class AssetsManifest : public ManifestBase {
  public:
    struct Scene {
        std::string name, version, remoteManifestUrlPrefix, remoteManifestUrlPostfix, resUrlPrefix;
    };
    // `storagePath` leads from the scene's address to its files.
    explicit AssetsManifest(std::string storagePath) : storagePath_(std::move(storagePath)) {}

    const std::string& getProtocol() const { return protocol_; }
    const std::string& getApp() const { return app_; }
    const Scene& getScene() const { return scene_; }

    std::vector<engine::Downloader::Unit> genResumeAssetsList() const;  // what hasn't come yet
    std::vector<std::string> getSearchPaths() const;                    // the folders of its files
    void prependSearchPaths() const;

  private:
    bool doParse(const rapidjson::Value& list) override;
    std::string localFolder() const;
    std::string storagePath_, protocol_, app_;
    Scene scene_;
};

}  // namespace Common
