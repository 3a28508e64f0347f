#include "common/spare/AssetsUpdator.h"

#include <filesystem>

#include "common/FileOperation.h"
#include "common/Logger.h"
#include "common/MD5.h"
#include "common/UpdateCtrl.h"
#include "common/ZipHelper.h"
#include "engine/Files.h"
#include "engine/Json.h"

namespace Common {

namespace {

constexpr const char* kManifest = "manifest/manifest.json";
constexpr const char* kFetched = ".fetched";  // behind the names of files until all have come

// The path leads to a place below the folder that it is added to.
bool staysBelow(const std::string& path) {
    for (const auto& part : std::filesystem::path(path)) {
        if (!isPlainName(part.string())) return false;
    }
    return !path.empty();
}

std::string textOf(const rapidjson::Value& object, const char* name, const std::string& fallback) {
    const auto member = object.FindMember(name);
    return member != object.MemberEnd() && member->value.IsString() ? member->value.GetString() : fallback;
}

std::string folderOf(const std::string& path) { return std::filesystem::path(path).parent_path().string(); }

bool takeOver(const Manifest::AssetDiff& change) {
    const auto& files = engine::FileUtils::instance();
    const std::string path = files.writablePath() + change.asset.path, fetched = path + kFetched;
    if (change.type == Manifest::Diff::Deleted) {
        files.removeFile(path);
        return true;
    }
    if (change.asset.compressed) {
        const bool isUnpacked = ZipHelper::decompressZip(fetched, folderOf(path) + "/");
        files.removeFile(fetched);
        return isUnpacked;
    }
    std::error_code error;
    std::filesystem::rename(fetched, path, error);
    return !error;
}

}  // namespace

Manifest::Manifest(const std::string& json) {
    const rapidjson::Document document = engine::parseJson(json);
    // An answer that isn't a list would delete every file.
    if (!document.IsObject() || !document.HasMember("url") || !document["url"].IsString() ||
        !document.HasMember("dataversion") || !document["dataversion"].IsInt() ||
        !document.HasMember("assets") || !document["assets"].IsObject())
        return;
    json_ = json;
    url_ = document["url"].GetString();
    if (!url_.ends_with('/')) url_ += '/';
    version_ = std::to_string(document["dataversion"].GetInt());
    for (const auto& entry : document["assets"].GetObject()) {
        if (!entry.value.IsObject()) continue;
        const std::string key = entry.name.GetString();
        Asset asset{textOf(entry.value, "md5", ""), textOf(entry.value, "path", key)};
        const auto compressed = entry.value.FindMember("compressed");
        asset.compressed = compressed != entry.value.MemberEnd() && compressed->value.IsTrue();
        if (staysBelow(asset.path)) assets_.emplace(key, asset);
    }
}

std::map<std::string, Manifest::AssetDiff> Manifest::genDiff(const Manifest& remote) const {
    std::map<std::string, AssetDiff> diff;
    for (const auto& [key, asset] : assets_) {
        const auto other = remote.assets_.find(key);
        if (other == remote.assets_.end()) {
            diff[key] = {asset, Diff::Deleted};
        } else if (other->second.md5 != asset.md5) {
            diff[key] = {other->second, Diff::Modified};
        }
    }
    for (const auto& [key, asset] : remote.assets_) {
        if (!assets_.contains(key)) diff[key] = {asset, Diff::Added};
    }
    return diff;
}

void AssetsUpdator::update(const std::string& manifestAddress) {
    engine::httpGet(manifestAddress, [this, alive = std::weak_ptr(alive_)](const engine::HttpAnswer& answer) {
        if (!alive.expired()) answer.status == 200 ? remoteLoaded(answer.body) : fail();
    });
}

void AssetsUpdator::remoteLoaded(const std::string& json) {
    remote_ = Manifest(json);
    if (!remote_.isLoaded()) return fail();
    const auto& files = engine::FileUtils::instance();
    const Manifest local(files.read(files.writablePath() + kManifest).value_or(""));
    changes_ = local.genDiff(remote_);
    std::vector<engine::Downloader::Unit> units;
    for (const auto& [key, change] : changes_) {
        if (change.type == Manifest::Diff::Deleted) continue;
        const std::string path = files.writablePath() + change.asset.path;
        files.createFolder(folderOf(path));
        units.push_back({.source = remote_.getPackageUrl() + change.asset.path,
                         .storagePath = path + kFetched,
                         .id = key});
    }
    total_ = remaining_ = units.size();
    if (units.empty()) return finish();
    downloader_ = std::make_unique<engine::Downloader>();
    downloader_->succeeded = [this](const std::string&, const std::string& path, const std::string& key) {
        fetched(key, path);
    };
    downloader_->failed = [this](const engine::Downloader::Error&) { fail(); };
    downloader_->downloadBatch(units);
}

void AssetsUpdator::fetched(const std::string& key, const std::string& path) {
    const auto& files = engine::FileUtils::instance();
    const auto& asset = remote_.getAssets().at(key);
    MD5 digest;
    digest.ComputMd5(files.read(path).value_or(""));
    if (digest.GetMd5() != asset.md5) {
        Logger::log_error("AssetsUpdator : wrong digest of %s", key.c_str());
        files.removeFile(path);
        return fail();
    }
    --remaining_;
    if (progressed) progressed(100 * static_cast<float>(total_ - remaining_) / static_cast<float>(total_));
    if (remaining_ == 0) finish();
}

void AssetsUpdator::finish() {
    const auto& files = engine::FileUtils::instance();
    for (const auto& [key, change] : changes_) {
        if (!takeOver(change)) return fail();
    }
    files.createFolder(files.writablePath() + folderOf(kManifest));
    if (!files.write(files.writablePath() + kManifest, remote_.json())) return fail();
    UpdateCtrl::getInstance().setVersion(remote_.getVersion());
    if (succeeded) succeeded(remote_.getVersion());
}

// Told once; what still comes is not waited for.
void AssetsUpdator::fail() {
    remaining_ = total_ + 1;
    if (const auto tell = std::exchange(failed, {})) tell();
}

}  // namespace Common
