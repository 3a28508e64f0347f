/*
 * Fetches packs as zip files and puts them in place of the installed ones. AssetsDLMgr turns a
 * room into an order for PackDownloader, which keeps one entry per pack in running_ from start
 * until success, failure or stop. A finished download is checked and unpacked in the background,
 * then unpacked or failed takes the entry out and sends the order's message. Callbacks carry the
 * id and look the entry up again, since a stop may have removed it in the meantime.
 */
#include "common/AssetsDLMgr.h"

#include <filesystem>

#include "common/CommonHelper.h"
#include "common/FileOperation.h"
#include "common/Logger.h"
#include "common/MD5.h"
#include "common/MessageCenter.h"
#include "common/ZipHelper.h"
#include "engine/Files.h"
#include "engine/Scheduler.h"
#include "engine/SpriteFrame.h"

namespace Common {

namespace fs = std::filesystem;
using engine::Downloader;
using engine::FileUtils;
using engine::UserDefaults;

namespace {

constexpr int kUnpackAttempts = 3;
// The version assumed for a room that has no download recorded.
constexpr int kShippedVersion = 100;

bool hasDigest(const std::string& file, const std::string& digest) {
    if (digest.empty()) return true;
    MD5 md5;
    md5.ComputMd5(FileOperation::GetStringFromFile(file));
    return md5.GetMd5() == digest;
}

// The old pack stays until the new one is whole.
bool unpack(const std::string& zip, const std::string& folder, const std::string& pack, bool keepsOld) {
    const auto& files = FileUtils::instance();
    // Lies in the same folder as the pack, so that the rename at the end is a move within one
    // place. For the pack "a" in "assets/" it is "assets/.new-a/".
    const std::string fresh = folder + ".new-" + pack + "/";
    bool whole = false;
    for (int i = 0; i < kUnpackAttempts && !whole; ++i) {
        // Each attempt starts with an empty folder, so nothing is left over from one that broke
        // off.
        files.removeFolder(fresh);
        files.createFolder(fresh);
        whole = ZipHelper::decompressZip(zip, fresh);
    }
    // The zip must hold a folder with the pack's own name, as that folder is what gets moved.
    whole = whole && files.folderExists(fresh + pack);
    std::error_code error;
    if (whole && keepsOld && files.folderExists(folder + pack)) {
        // Files of the new edition win, and the old pack fills in those it doesn't bring.
        constexpr auto kMissing = fs::copy_options::recursive | fs::copy_options::skip_existing;
        fs::copy(folder + pack, fresh + pack, kMissing, error);
        whole = !error;
    }
    if (whole) {
        // A rename can't replace a folder that has files in it, so the old one goes first. Any
        // failure before this point leaves it untouched.
        files.removeFolder(folder + pack);
        fs::rename(fresh + pack, folder + pack, error);
        whole = !error;
    }
    files.removeFolder(fresh);
    return whole;
}

// What was read from an old edition would hide the new one.
void forgetPictures(const std::string& pack) {
    std::error_code error;
    for (const auto& file : fs::recursive_directory_iterator(pack, error)) {
        engine::FrameCache::instance().removeSheet(file.path());
        engine::TextureCache::instance().remove(file.path());
    }
}

// Start, stop and progress must all form the id here, or they would miss each other's entry. The
// installed version is kept under the bare room name instead.
std::string roomPack(const std::string& roomName) { return "game_scene_" + roomName; }

}  // namespace

void PackDownloader::start(const Order& order) {
    // The id becomes part of file and folder names, so it has to be a plain name. A refused order
    // gets its failure message at once.
    if (!isPlainName(order.id)) {
        Logger::log_error("PackDownloader::start refused the name %s", order.id.c_str());
        MessageCenter::getInstance().sendMessage(order.failedMessage, 0, "NULL", order.record);
        return;
    }
    // A second download would write into the file of the first.
    if (running_.contains(order.id)) return;
    const std::string folder = FileOperation::getPathInWRDir(order.folder);
    FileUtils::instance().createFolder(folder);
    Running& running = running_[order.id] = {order, std::make_unique<Downloader>()};
    running.downloader->progressed = [this](double total, double now, const std::string&,
                                            const std::string& id) {
        const auto found = running_.find(id);
        // The total may be 0, which counts as no progress and avoids a division by zero.
        if (found != running_.end()) found->second.progress = total > 0 ? now / total : 0;
    };
    running.downloader->succeeded = [this](const std::string&, const std::string&, const std::string& id) {
        downloaded(id);
    };
    running.downloader->failed = [this](const Downloader::Error& error) {
        Logger::log_error("PackDownloader: %s: %s", error.url.c_str(), error.message.c_str());
        failed(error.id);
    };
    running.downloader->download({order.url, folder + order.id + ".zip", order.id, true});
}

// Unpacking that has already begun goes on, but its end finds no entry and sends no message.
void PackDownloader::stop(const std::string& id) { running_.erase(id); }

// Nothing when the pack isn't on order. While it is being unpacked the entry remains, with the
// last share that was reported.
std::optional<double> PackDownloader::progress(const std::string& id) const {
    const auto found = running_.find(id);
    return found == running_.end() ? std::nullopt : std::optional(found->second.progress);
}

void PackDownloader::downloaded(const std::string& id) {
    const auto found = running_.find(id);
    if (found == running_.end()) return;
    const Order& order = found->second.order;
    const std::string folder = FileOperation::getPathInWRDir(order.folder);
    // Shared by the background work, which writes it, and the step after it, which reads it. The
    // rest is copied, because a stop may erase the order while the work runs.
    auto isWhole = std::make_shared<bool>();
    engine::Scheduler::instance().background(
        [isWhole, folder, id, md5 = order.md5, keepsOld = order.keepsOld] {
            const std::string zip = folder + id + ".zip";
            *isWhole = hasDigest(zip, md5) && unpack(zip, folder, id, keepsOld);
            // The zip goes whether or not the pack was whole, so a new start doesn't meet the old
            // file.
            FileUtils::instance().removeFile(zip);
        },
        [this, isWhole, id] { unpacked(id, *isWhole); });
}

void PackDownloader::unpacked(const std::string& id, bool isWhole) {
    if (!isWhole) {
        Logger::log_error("PackDownloader: the pack %s is damaged", id.c_str());
        return failed(id);
    }
    // Taken out before the message is sent, so a receiver can order the same pack again. The
    // extracted entry keeps the order alive until the end of the method.
    const auto running = running_.extract(id);
    if (running.empty()) return;
    const Order& order = running.mapped().order;
    // The order counts: first the old pictures are dropped, then the order's own step runs, and
    // last the message goes out. A receiver thus loads new pictures and, for a room, reads the new
    // version.
    forgetPictures(FileOperation::getPathInWRDir(order.folder) + id);
    if (order.unpacked) order.unpacked();
    MessageCenter::getInstance().sendMessage(order.readyMessage, order.readyDelay, "NULL", order.record);
}

void PackDownloader::failed(const std::string& id) {
    const auto running = running_.extract(id);
    if (running.empty()) return;
    const Order& order = running.mapped().order;
    MessageCenter::getInstance().sendMessage(order.failedMessage, 0, "NULL", order.record);
}

void AssetsDLMgr::startDownload(std::shared_ptr<ST_RoomAssetsInfo> info) {
    PackDownloader::getInstance().start({.id = roomPack(info->name),
                                         .url = info->url,
                                         .folder = "assets/",
                                         .md5 = info->md5,
                                         .record = info,
                                         .readyMessage = LOCAL_LOBBY_FINISH_DOWNLOAD_ASSETS,
                                         .failedMessage = LOCAL_LOBBY_ERROR_DOWNLOAD_ASSETS,
                                         .unpacked = [info] {
                                             // Recorded after the pack is in place, so a failed
                                             // download leaves the old number standing.
                                             const int version = CommonHelper::String2Int(info->version);
                                             UserDefaults::instance().setInt(info->name, version);
                                         }});
}

int AssetsDLMgr::installedVersion(const std::string& roomName) {
    return UserDefaults::instance().getInt(roomName, kShippedVersion);
}

void AssetsDLMgr::stopDownload(const std::string& roomName) {
    PackDownloader::getInstance().stop(roomPack(roomName));
}

std::optional<double> AssetsDLMgr::progress(const std::string& roomName) const {
    return PackDownloader::getInstance().progress(roomPack(roomName));
}

}  // namespace Common
