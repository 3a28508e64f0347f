#include "common/spare/Manifest.h"

#include <rapidjson/prettywriter.h>

#include <algorithm>
#include <filesystem>
#include <set>

#include "common/CommonHelper.h"
#include "common/FileOperation.h"
#include "common/Logger.h"
#include "engine/Files.h"

namespace Common {

namespace {

using rapidjson::Value;

constexpr const char* kState = "downloadState";

// The path leads to a place below the folder that it is added to.
bool staysBelow(const std::string& path) {
    for (const auto& part : std::filesystem::path(path)) {
        if (!isPlainName(part.string())) return false;
    }
    return !path.empty();
}

// Null when there is none.
const Value& memberOf(const Value& object, const char* name) {
    static const Value none;
    if (!object.IsObject()) return none;
    const auto member = object.FindMember(name);
    return member == object.MemberEnd() ? none : member->value;
}

std::string textOf(const Value& object, const char* name, const std::string& fallback) {
    const Value& value = memberOf(object, name);
    return value.IsString() ? value.GetString() : fallback;
}

ManifestBase::Asset readAsset(const std::string& key, const Value& value) {
    const Value& state = memberOf(value, kState);
    return {textOf(value, "md5", ""), textOf(value, "path", key), memberOf(value, "compressed").IsTrue(),
            static_cast<ManifestBase::DownloadState>(state.IsInt() ? std::clamp(state.GetInt(), 0, 2) : 0)};
}

}  // namespace

bool ManifestBase::loadManifestWithPath(const std::string& path) {
    return loadManifestWithContent(FileOperation::GetStringFromFile(path));
}

bool ManifestBase::loadManifestWithContent(const std::string& content) {
    assets_.clear();
    version_.clear();
    document_ = engine::parseJson(content);
    if (content.empty()) {
        Logger::log_error(
            "ManifestBase::loadManifestWithContent:Fail to retrieve local file content size = 0");
    } else if (document_.HasParseError()) {
        const size_t end = std::min(document_.GetErrorOffset(), content.size());
        const size_t start = end - std::min<size_t>(end, 10);
        Logger::log_error("AssetsManifest::doParse:File parse error %d at <%s>\n", document_.GetParseError(),
                          content.substr(start, end - start).c_str());
    }
    const Value& assets = memberOf(document_, "assets");
    if (!assets.IsObject() || !doParse(document_)) {
        document_.SetNull();
        return false;
    }
    for (const auto& entry : assets.GetObject()) {
        const std::string key(entry.name.GetString(), entry.name.GetStringLength());
        const Asset asset = readAsset(key, entry.value);
        if (entry.value.IsObject() && staysBelow(asset.path)) assets_.emplace(key, asset);
    }
    return true;
}

int ManifestBase::versionDiff(const ManifestBase& other) const {
    const int mine = CommonHelper::String2Int(version_), theirs = CommonHelper::String2Int(other.version_);
    return (mine > theirs) - (mine < theirs);
}

std::map<std::string, ManifestBase::AssetDiff> ManifestBase::genDiff(const ManifestBase& remote) const {
    std::map<std::string, AssetDiff> diff;
    for (const auto& [key, asset] : assets_) {
        const auto other = remote.assets_.find(key);
        if (other == remote.assets_.end()) {
            diff[key] = {asset, Diff::Deleted};
        } else if (other->second.md5 != asset.md5 || other->second.path != asset.path) {
            diff[key] = {other->second, Diff::Modified};
        }
    }
    for (const auto& [key, asset] : remote.assets_) {
        if (!assets_.contains(key)) diff[key] = {asset, Diff::Added};
    }
    return diff;
}

void ManifestBase::setAssetDownloadState(const std::string& key, DownloadState state) {
    const auto asset = assets_.find(key);
    if (asset == assets_.end()) return;
    asset->second.state = state;
    const Value name(rapidjson::StringRef(key.data(), static_cast<rapidjson::SizeType>(key.size())));
    Value& entry = document_["assets"][name];
    entry.RemoveMember(kState);
    entry.AddMember(rapidjson::StringRef(kState), int{state}, document_.GetAllocator());
}

bool ManifestBase::saveToFile(const std::string& path) const {
    rapidjson::StringBuffer text;
    rapidjson::PrettyWriter writer(text);  // indents by four
    document_.Accept(writer);
    return engine::FileUtils::instance().write(path, {text.GetString(), text.GetSize()});
}

// An answer that isn't a list, taken for an empty one, would delete every file.
bool Manifest::doParse(const Value& list) {
    const Value &url = memberOf(list, "url"), &version = memberOf(list, "dataversion");
    if (!url.IsString() || !version.IsInt()) return false;
    url_ = url.GetString();
    if (!url_.ends_with('/')) url_ += '/';
    version_ = std::to_string(version.GetInt());
    return true;
}

bool AssetsManifest::doParse(const Value& list) {
    const Value &head = memberOf(list, "head"), &scene = memberOf(list, "scene");
    version_ = textOf(head, "version", "0");
    protocol_ = textOf(head, "protocol", "0");
    app_ = textOf(head, "app", "NULL");
    scene_ = {textOf(scene, "name", ""), textOf(scene, "version", ""),
              textOf(scene, "remoteManifestUrlPrefix", ""), textOf(scene, "remoteManifestUrlPostfix", ""),
              textOf(scene, "resUrlPrefix", "")};
    return isPlainName(scene_.name);
}

std::string AssetsManifest::localFolder() const {
    return FileOperation::getPathInWRDir("ds/" + scene_.name + "/");
}

std::vector<engine::Downloader::Unit> AssetsManifest::genResumeAssetsList() const {
    std::vector<engine::Downloader::Unit> units;
    for (const auto& [key, asset] : getAssets()) {
        if (asset.state == Downloaded) continue;
        units.push_back({.source = scene_.resUrlPrefix + storagePath_ + "/" + asset.path,
                         .storagePath = localFolder() + asset.path,
                         .id = key,
                         .resume = asset.state == Downloading});
    }
    return units;
}

std::vector<std::string> AssetsManifest::getSearchPaths() const {
    std::set<std::string> folders = {localFolder()};
    for (const auto& [key, asset] : getAssets())
        folders.insert((std::filesystem::path(localFolder() + asset.path).parent_path() / "").string());
    return {folders.begin(), folders.end()};
}

void AssetsManifest::prependSearchPaths() const {
    for (const std::string& folder : getSearchPaths())
        engine::FileUtils::instance().addSearchPath(folder, true);
}

}  // namespace Common
