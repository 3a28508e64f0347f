#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <unordered_map>

#include "common/MessageCenter.h"
#include "common/Singleton.h"
#include "engine/Http.h"

namespace Common {

// Fetches resource packs: downloads a zip, checks its digest, unpacks it beside the old pack and puts it in
// its place when it is whole. Then a message says how it went, with the order's record as its extra payload.
class PackDownloader : public ISingleton<PackDownloader> {
  public:
    struct Order {
        std::string id;  // the zip's name without its ending; also the pack's folder
        std::string url;
        std::string folder;  // in the writable folder, ends in "/"
        std::string md5;     // empty: not checked
        Extra record;
        int readyMessage = 0;
        double readyDelay = 0;
        int failedMessage = 0;
        bool keepsOld = false;  // what the new pack lacks stays from the one before
        std::function<void()> unpacked = {};
    };

    void start(const Order& order);                               // nothing when it is on its way
    void stop(const std::string& id);                             // no message follows
    std::optional<double> progress(const std::string& id) const;  // 0…1; empty when it isn't being fetched

  private:
    struct Running {
        Order order;
        std::unique_ptr<engine::Downloader> downloader;
        double progress = 0;
    };
    void downloaded(const std::string& id);
    void unpacked(const std::string& id, bool isWhole);
    void failed(const std::string& id);
    std::unordered_map<std::string, Running> running_;
};

// A room's pack: "game_scene_" and the room's name.
struct ST_RoomAssetsInfo {
    static constexpr const char* kPath = "LocalPool/FinishedPack";  // the latest that has come
    std::string name;
    std::string url;
    std::string version;
    std::string md5;
};

class AssetsDLMgr : public ISingleton<AssetsDLMgr> {
  public:
    void startDownload(std::shared_ptr<ST_RoomAssetsInfo> info);  // answered by 52 or 53
    static int installedVersion(const std::string& roomName);     // the shipped one until a pack has come
    void stopDownload(const std::string& roomName);
    std::optional<double> progress(const std::string& roomName) const;
};

}  // namespace Common
