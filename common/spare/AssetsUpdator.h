#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "common/spare/Manifest.h"
#include "engine/Http.h"

namespace Common {

// What an updater tells on its way, as custom events of the engine. One of the first three ends each update.
namespace UpdateEvent {
inline constexpr const char* kFinished = "UPDATE_FINISHED";
inline constexpr const char* kFailed = "UPDATE_FAILED";
inline constexpr const char* kUpToDate = "ALREADY_UP_TO_DATE";
inline constexpr const char* kAssetUpdated = "ASSET_UPDATED";   // a file has come; its key, a std::string
inline constexpr const char* kProgress = "UPDATE_PROGRESSION";  // percent, a float
inline constexpr const char* kError = "ERROR_UPDATING";
inline constexpr const char* kUnpackError = "ERROR_DECOMPRESS";
}  // namespace UpdateEvent

// Brings the data files in the writable folder up to date with a server's list. What changed is fetched,
// checked by its digest and unpacked aside; then all files and the list change places at once. Whatever fails
// leaves all as it was. Only one may work at a time.
class AssetsUpdator {
  public:
    enum State { UpdateNeeded = 4, Updating = 5, UpToDate = 6, Failed = 7 };
    enum class Remote { Loaded, Unreachable, Unreadable };

    // The page with the list for this installation, on the server of the setting "UpdateServer".
    static std::string genURL(const std::string& packageName, const std::string& channel,
                              const std::string& versionCode, int dataVersion);

    AssetsUpdator();  // reads the list of what is installed; before the first update, the packaged one
    const Manifest& installed() const { return local_; }

    void update(const std::string& url);  // does all that follows
    // No answer comes while files are being fetched: that update goes on.
    void loadRemote(const std::string& url, std::function<void(Remote)> answered);
    State checkUpdate();
    void updateAsync();
    void updateSync();  // the caller waits until it has ended

  private:
    using Download = void (engine::Downloader::*)(const engine::Downloader::Unit&);
    void start(Download download);
    void fetched(const std::string& key, const std::string& path);
    void finish();
    bool unpack() const;
    bool takeOver() const;
    void fail(const char* event);

    Manifest local_, remote_;
    std::map<std::string, Manifest::AssetDiff> changes_;
    std::shared_ptr<engine::Downloader> downloader_;
    size_t total_ = 0, remaining_ = 0;
    State state_ = UpToDate;
    std::shared_ptr<bool> alive_ = std::make_shared<bool>();  // whoever hears an event may end the updater
};

}  // namespace Common
