/*
 * Finds the stored files behind a resource name, loads their pictures in the background and frees
 * what the next scene doesn't need. The cache keeps one entry for each stored file, while total_
 * and loaded_ count requests and so tell how far a scene's loading has come. A scene change resets
 * these counters, requests the new resources and only then removes the others.
 */
#include "common/ResourceCache.h"

#include <algorithm>

#include "common/FileOperation.h"
#include "common/Logger.h"
#include "engine/Files.h"
#include "engine/Json.h"
#include "engine/SpriteFrame.h"
#include "engine/Texture2D.h"

namespace Common {

using engine::FileUtils;
using engine::FrameCache;

namespace {

std::string ending(const std::string& name) {
    const size_t point = name.rfind('.');
    std::string result = point == std::string::npos ? "" : name.substr(point);
    std::transform(result.begin(), result.end(), result.begin(),
                   [](unsigned char c) { return std::tolower(c); });
    return result;
}

bool isSheet(const std::string& name) { return ending(name) == ".plist"; }

bool isPicture(const std::string& name) {
    const std::string kind = ending(name);
    return kind == ".webp" || kind == ".png" || kind == ".pvr";
}

// A name without an ending is kept whole and the new one appended, because rfind then gives npos.
std::string withEnding(const std::string& name, const std::string& newEnding) {
    return name.substr(0, name.rfind('.')) + newEnding;
}

// Member i of a group: the number replaces "%d", or stands before the ending.
std::string member(const std::string& name, int i) {
    // With i = 2, "reel%d.plist" becomes "reel2.plist" and "Top.plist" becomes "Top2.plist".
    const size_t place = name.find("%d");
    if (place != std::string::npos) return name.substr(0, place) + std::to_string(i) + name.substr(place + 2);
    return withEnding(name, std::to_string(i) + ".plist");
}

// Gives a null document when the text can't be parsed, so callers test the type before they read
// from it.
rapidjson::Document readJson(const std::string& file) {
    rapidjson::Document document = engine::parseJson(FileOperation::GetStringFromFile(file));
    if (document.IsNull()) Logger::log_error("get json data err! error code = %d", 1);
    return document;
}

std::vector<std::string> texts(const rapidjson::Value& array) {
    std::vector<std::string> result;
    if (!array.IsArray()) return result;
    for (const auto& item : array.GetArray()) {
        if (item.IsString()) result.emplace_back(item.GetString());
    }
    return result;
}

}  // namespace

// A name that exists by itself gives one entry. Otherwise its numbered members are taken from 0 up
// to the first gap: with Top0, Top1 and Top3 in place, "Top.plist" gives two. The result is empty
// when nothing is found.
std::vector<StoredResource> storedResources(const std::string& name) {
    const auto& files = FileUtils::instance();
    const auto& stored = MD5Pic::getInstance();
    std::vector<StoredResource> result;
    const auto add = [&](const std::string& one) {
        // The kind is judged by the name asked for, the existence by the stored one. A sheet's
        // picture is looked up under its own .webp name, as it is mapped separately.
        const std::string file = stored.getName(one);
        if (!(isSheet(one) || isPicture(one)) || !files.exists(file)) return false;
        result.push_back({file, isSheet(one) ? stored.getName(withEnding(one, ".webp")) : file});
        return true;
    };
    if (name.empty() || add(name)) return result;
    int number = 0;
    while (add(member(name, number)))
        ++number;
    return result;
}

// --- ResourceCache

void ResourceCache::ClearResCount() {
    total_ = loaded_ = 0;
    for (auto& [file, info] : resources_)
        info.awaited = 0;
}

bool ResourceCache::AddResource(const std::string& name, const std::string& sceneName) {
    const auto resources = storedResources(name);
    if (resources.empty()) {
        Logger::log_warn("no res type fit to %d,resName = %s", -1, name.c_str());
        engine::TextureCache::reportMissing(name);
        return false;
    }
    for (const auto& resource : resources)
        load(resource, sceneName);
    return true;
}

void ResourceCache::load(const StoredResource& resource, const std::string& sceneName) {
    ++total_;
    const std::string picture = FileUtils::instance().fullPath(resource.picture);
    // Entered before the load starts, because the callback looks for the entry. A file requested
    // twice while it loads makes total_ 2 and awaited 2, and its one callback then adds 2 to
    // loaded_.
    const auto [place, isNew] =
        resources_.try_emplace(resource.file, CacheResourceInfo{0, sceneName, picture, false, 1});
    if (!isNew) {
        ++place->second.tryCacheTime;
        // What an earlier scene still loads is waited for, too.
        ++(place->second.ready ? loaded_ : place->second.awaited);
        return;
    }
    engine::TextureCache::instance().loadAsync(
        resource.picture, [this, resource](engine::Texture2D* texture) {
            // The entry may have been removed meanwhile, or removed, requested again and already
            // finished by the other load.
            const auto found = resources_.find(resource.file);
            if (found == resources_.end() || found->second.ready) return;
            if (texture && resource.isSheet()) FrameCache::instance().addSheet(resource.file, texture);
            if (!resource.isSheet()) Logger::log_info("comlete single load:%s", resource.file.c_str());
            // Reached without a texture as well, so a picture that fails doesn't keep loaded_
            // below total_.
            found->second.ready = true;
            loaded_ += found->second.awaited;
        });
}

void ResourceCache::RemoveResource(const std::string& name) {
    for (const auto& resource : storedResources(name))
        removeFile(resource.file);
}

void ResourceCache::RemoveOthers(const std::set<std::string>& keptFiles) {
    // A copy, because removeFile takes entries out of resources_ during the walk, and the name
    // passed to it must outlive its entry.
    const auto resources = resources_;
    for (const auto& [file, info] : resources) {
        if (!keptFiles.contains(file)) removeFile(file);
    }
}

void ResourceCache::removeFile(const std::string& file) {
    // A file that has no entry is left alone. The extracted node still holds the picture's path
    // for the last step.
    const auto resource = resources_.extract(file);
    if (resource.empty()) return;
    FrameCache::instance().removeSheet(file);
    engine::TextureCache::instance().remove(resource.mapped().picture);
}

// --- MD5Pic

MD5Pic::MD5Pic() {
    const auto document = readJson("resname.json");
    if (!document.IsArray()) return;
    for (const auto& entry : document.GetArray()) {
        if (!entry.IsObject()) continue;
        const auto key = entry.FindMember("key"), value = entry.FindMember("value");
        if (key == entry.MemberEnd() || value == entry.MemberEnd()) continue;
        if (key->value.IsString() && value->value.IsString())
            names_[key->value.GetString()] = value->value.GetString();
    }
}

// An unmapped name comes back as the very argument, so a reference kept from a temporary would
// dangle; copy the result.
const std::string& MD5Pic::getName(const std::string& name) const {
    const auto found = names_.find(name);
    return found == names_.end() ? name : found->second;
}

// --- AutoResourceLoader

constexpr const char* kLasting = "AutoCommon.plist";  // the top bar's pictures, whatever the data file says

AutoResourceLoader::AutoResourceLoader() {
    common_ = texts(readJson("json/common.json"));
    const auto lasting = readJson("json/sceneTo%.json");
    if (lasting.IsObject() && lasting.HasMember("AutoCommon")) lasting_ = texts(lasting["AutoCommon"]);
    if (std::ranges::find(lasting_, kLasting) == lasting_.end()) lasting_.emplace_back(kLasting);
}

void AutoResourceLoader::beginSceneLoad(const std::string& nextScene) {
    auto& cache = ResourceCache::getInstance();
    cache.ClearResCount();

    std::vector<std::string> wanted;
    const std::string own = nextScene + ".plist";
    // A scene need not have a sheet of its own. Asking first avoids the warning and the report of
    // a missing resource from AddResource.
    if (!storedResources(own).empty()) wanted.push_back(own);
    wanted.insert(wanted.end(), extra_.begin(), extra_.end());
    for (const auto& name : common_) {
        if (name.find(nextScene) == std::string::npos) continue;
        // The slot room brings its sheets along: it only keeps what is there.
        const auto group = storedResources(name + ".plist");
        // The first file stands for the whole group.
        const bool isLoaded = !group.empty() && cache.IsCached(group.front().file);
        if (isLoaded || nextScene != "GameScene") wanted.push_back(name + ".plist");
    }

    // First the new, so that what both scenes need isn't loaded twice.
    std::set<std::string> needed;
    for (const auto* names : {&wanted, &lasting_}) {
        for (const auto& name : *names) {
            // The lasting resources are requested in the first scene change only; later they are
            // just listed as needed, which keeps RemoveOthers from freeing them.
            if (names == &wanted || !lastingLoaded_) cache.AddResource(name, nextScene);
            for (const auto& resource : storedResources(name))
                needed.insert(resource.file);
        }
    }
    lastingLoaded_ = true;
    cache.RemoveOthers(needed);
}

// --- SpriteFactory

bool SpriteFactory::isSingle(const std::string& name) {
    return name.find("single/") != std::string::npos || name.find("singlepot/") != std::string::npos;
}

// Drops the folders and changes the ending: "single/shop_bg.png" becomes "shop_bg.webp". Without a
// slash, npos + 1 wraps to 0 and the name stays whole; one without an ending gets none.
std::string SpriteFactory::GenResName(const std::string& name) {
    const std::string flat = name.substr(name.rfind('/') + 1);
    return flat.find('.') == std::string::npos ? flat : withEnding(flat, ".webp");
}

}  // namespace Common
