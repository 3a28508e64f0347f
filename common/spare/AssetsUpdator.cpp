/*
 * Brings the data files up to the server's list. loadRemote() fetches the list, checkUpdate()
 * compares it with the installed one, and start() loads what differs into a folder aside. When the
 * last file has arrived, finish() unpacks the archives and swaps everything in; until then the
 * installed files are untouched. state_ guards the order of these steps, and alive_ tells
 * callbacks whether the object still exists.
 */
#include "common/spare/AssetsUpdator.h"

#include <filesystem>
#include <set>

#include "common/FileOperation.h"
#include "common/Logger.h"
#include "common/MD5.h"
#include "common/ZipHelper.h"
#include "common/spare/Conversions.h"
#include "common/spare/FileHelpers.h"
#include "engine/Files.h"
#include "engine/Touch.h"

namespace Common {

namespace {

namespace fs = std::filesystem;

constexpr const char* kManifest = "manifest/manifest.json";
constexpr const char* kAside = "update/";
constexpr const char* kNew = "update/new/";
constexpr const char* kOld = "update/old/";

std::string written(const std::string& path) { return FileOperation::getPathInWRDir(path); }

// `data` points to a local of the sender, so a listener has to copy what it wants to keep.
void tell(const char* event, void* data = nullptr) {
    engine::EventDispatcher::instance().dispatchCustom(event, data);
}

struct Move {
    fs::path from, to;
};

// The result is that of the rename alone, which overwrites the earlier error. If the folder could
// not be made, the rename fails as well.
bool carryOut(const Move& move) {
    std::error_code error;
    fs::create_directories(move.to.parent_path(), error);
    fs::rename(move.from, move.to, error);
    return !error;
}

}  // namespace

std::string AssetsUpdator::genURL(const std::string& packageName, const std::string& channel,
                                  const std::string& versionCode, int dataVersion) {
    return engine::UserDefaults::instance().getString("UpdateServer") +
           "/request.php?name=Vantoril&packagename=" + packageName + "&chanal=" + channel +
           "&versioncode=" + versionCode + "&dataversion=" + std::to_string(dataVersion);
}

AssetsUpdator::AssetsUpdator() {
    // The first start has no list in the writable folder yet, so the one that came with the app is
    // copied there to compare with.
    if (!isFileExistInWRDir(kManifest)) copyData("manifest.json", "manifest");
    local_.loadManifestWithPath(written(kManifest));
}

void AssetsUpdator::update(const std::string& url) {
    // The kind of answer isn't needed here: checkUpdate() sees for itself whether a list was
    // loaded.
    loadRemote(url, [this](Remote) {
        const State state = checkUpdate();
        if (state == UpdateNeeded) return updateAsync();
        tell(state == UpToDate ? UpdateEvent::kUpToDate : UpdateEvent::kFailed);
    });
}

void AssetsUpdator::loadRemote(const std::string& url, std::function<void(Remote)> answered) {
    // The answer may come after the object is gone, so a weak pointer is tested before any member
    // is touched.
    engine::httpGet(url, [this, alive = std::weak_ptr(alive_), answered](const engine::HttpAnswer& answer) {
        // The files under way belong to the list that began the update.
        if (alive.expired() || state_ == Updating) return;
        const bool isThere = answer.status == 200 && answer.error.empty();
        const bool isList = remote_.loadManifestWithContent(isThere ? answer.body : "");
        // Unreadable means that the server answered properly but with something that isn't a list.
        answered(isList ? Remote::Loaded : isThere ? Remote::Unreadable : Remote::Unreachable);
    });
}

AssetsUpdator::State AssetsUpdator::checkUpdate() {
    changes_ = local_.genDiff(remote_);
    // A list that isn't loaded counts as a failure whatever the comparison gave, so it can't pass
    // for up to date.
    state_ = !remote_.isLoaded() ? Failed : changes_.empty() ? UpToDate : UpdateNeeded;
    return state_;
}

void AssetsUpdator::updateAsync() { start(&engine::Downloader::download); }
void AssetsUpdator::updateSync() { start(&engine::Downloader::downloadNow); }

void AssetsUpdator::start(Download download) {
    // Only a fresh checkUpdate() leads here, so a second call during or after an update does
    // nothing.
    if (state_ != UpdateNeeded) return;
    state_ = Updating;
    // Leftovers of a broken attempt would otherwise be installed with the new files, as takeOver()
    // takes all it finds there.
    engine::FileUtils::instance().removeFolder(written(kAside));
    std::vector<engine::Downloader::Unit> units;
    for (const auto& [key, change] : changes_) {
        const std::string& path = change.asset.path;
        if (change.type != Manifest::Diff::Deleted)
            units.push_back({remote_.getPackageUrl() + path, written(kNew + path), key});
    }
    total_ = remaining_ = units.size();
    // Only deletions: no download will ever report back, so the end is called from here.
    if (units.empty()) return finish();
    downloader_ = std::make_shared<engine::Downloader>();
    downloader_->succeeded = [this](const auto&, const auto& path, const auto& key) { fetched(key, path); };
    downloader_->failed = [this](const auto&) { fail(UpdateEvent::kError); };
    // A callback may run inside the call below and reset downloader_, or even destroy this object.
    // The loop therefore uses locals only, and the lock keeps the downloader alive until its call
    // returns.
    const std::weak_ptr running(downloader_);  // until one fails
    for (const auto& unit : units) {
        if (const auto downloader = running.lock()) (*downloader.*download)(unit);
    }
}

void AssetsUpdator::fetched(const std::string& key, const std::string& path) {
    const std::string& told = remote_.getAssets().at(key).md5;
    MD5 digest;
    digest.ComputMd5(FileOperation::GetStringFromFile(path));
    if (!told.empty() && !MD5StringVerify(digest.GetMd5(), told)) {
        Logger::log_error("AssetsUpdator : wrong digest of %s", key.c_str());
        return fail(UpdateEvent::kError);
    }
    remote_.setAssetDownloadState(key, Manifest::Downloaded);
    --remaining_;
    const std::weak_ptr alive(alive_);
    std::string name = key;
    // Worked out before the first event, since a listener may destroy the object. With 3 of 4
    // files done it is 75.
    float percent = 100 * static_cast<float>(total_ - remaining_) / static_cast<float>(total_);
    tell(UpdateEvent::kAssetUpdated, &name);
    tell(UpdateEvent::kProgress, &percent);
    // The order of the tests matters: remaining_ may be read only if the object survived both
    // events.
    if (!alive.expired() && remaining_ == 0) finish();
}

void AssetsUpdator::finish() {
    if (!unpack()) return fail(UpdateEvent::kUnpackError);
    if (!takeOver()) return fail(UpdateEvent::kError);
    engine::FileUtils::instance().removeFolder(written(kAside));
    // Read again from the file just installed, so that the next comparison starts from the new
    // state.
    local_.loadManifestWithPath(written(kManifest));
    downloader_.reset();
    state_ = UpToDate;
    // Comes last, because a listener may destroy the object.
    tell(UpdateEvent::kFinished);
}

bool AssetsUpdator::unpack() const {
    for (const auto& [key, change] : changes_) {
        if (change.type == Manifest::Diff::Deleted || !change.asset.compressed) continue;
        const std::string zip = written(kNew + change.asset.path);
        // The archive unpacks beside itself, so "update/new/res/a.zip" fills "update/new/res/".
        // The slash is added because decompressZip joins folder and name directly.
        if (!ZipHelper::decompressZip(zip, ZipHelper::basename(zip) + "/")) return false;
        // Otherwise takeOver() would install the archive along with its contents.
        engine::FileUtils::instance().removeFile(zip);
    }
    return true;
}

// Plans all moves first and then carries them out, so that a failure halfway can be undone. An old
// file is always put away before the new one takes its place.
bool AssetsUpdator::takeOver() const {
    std::vector<Move> moves;
    std::set<std::string> away;  // what an archive brings may have stood alone in the list before
    const auto putAway = [&](const std::string& path) {
        // A path is put away once only; a second move would find its source gone and fail the
        // whole update.
        if (isFileExistInWRDir(path) && away.insert(path).second)
            moves.push_back({written(path), written(kOld + path)});
    };
    const auto replace = [&](const std::string& path) {
        putAway(path);
        moves.push_back({written(kNew + path), written(path)});
    };
    std::set<std::string> stay;
    for (const auto& [key, asset] : remote_.getAssets())
        stay.insert(asset.path);
    for (const auto& [key, asset] : local_.getAssets()) {
        if (!stay.contains(asset.path)) putAway(asset.path);
    }
    std::error_code ignored;
    // If there were only deletions the folder may not exist; the error code then makes this an
    // empty walk instead of an exception.
    for (const auto& entry : fs::recursive_directory_iterator(written(kNew), ignored)) {
        if (entry.is_regular_file()) replace(entry.path().lexically_relative(written(kNew)).string());
    }
    if (!remote_.saveToFile(written(std::string(kNew) + kManifest))) return false;
    // The list is the last move, so it never names files that aren't in place yet.
    replace(kManifest);
    for (size_t i = 0; i < moves.size(); ++i) {
        if (carryOut(moves[i])) continue;
        // Undone from the last finished move to the first: if move 3 fails, 2, 1 and 0 are
        // reversed. This has to happen here, since fail() deletes the folder that holds the old
        // files.
        while (i-- > 0)
            carryOut({moves[i].to, moves[i].from});
        return false;
    }
    return true;
}

void AssetsUpdator::fail(const char* event) {
    engine::FileUtils::instance().removeFolder(written(kAside));
    downloader_.reset();  // what still comes isn't waited for
    state_ = Failed;
    // Listeners hear the particular event first and then the general one, unless the first made
    // them drop this object.
    const std::weak_ptr alive(alive_);
    tell(event);
    if (!alive.expired()) tell(UpdateEvent::kFailed);
}

}  // namespace Common
