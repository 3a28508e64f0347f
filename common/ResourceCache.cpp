#include "common/ResourceCache.h"

#include <rapidjson/document.h>

#include <algorithm>
#include <sstream>

#include "common/FileOperation.h"
#include "common/Logger.h"
#include "engine/Files.h"
#include "engine/Sprite.h"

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

std::string withEnding(const std::string& name, const std::string& newEnding) {
    return name.substr(0, name.rfind('.')) + newEnding;
}

// Member i of a group: the number replaces "%d", or stands before the ending.
std::string member(const std::string& name, int i) {
    const size_t place = name.find("%d");
    if (place != std::string::npos) return name.substr(0, place) + std::to_string(i) + name.substr(place + 2);
    return withEnding(name, std::to_string(i) + ".plist");
}

rapidjson::Document readJson(const std::string& file) {
    rapidjson::Document document;
    document.Parse(FileOperation::GetStringFromFile(file).c_str());
    if (document.HasParseError()) Logger::log_error("get json data err! error code = %d", 1);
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

std::vector<std::string> resourceFiles(const std::string& name) {
    const auto& files = FileUtils::instance();
    const auto& stored = MD5Pic::getInstance();
    if (name.empty()) return {};
    if (files.exists(stored.getName(name))) return {stored.getName(name)};
    std::vector<std::string> result;
    for (int i = 0; files.exists(stored.getName(member(name, i))); ++i)
        result.push_back(stored.getName(member(name, i)));
    return result;
}

// --- ResourceCache

void ResourceCache::ClearResCount() {
    total_ = loaded_ = 0;
    for (auto& [file, info] : resources_)
        info.awaited = 0;
}

bool ResourceCache::AddResource(const std::string& name, const std::string& sceneName) {
    const auto files = resourceFiles(name);
    if (files.empty()) {
        Logger::log_warn("no res type fit to %d,resName = %s", -1, name.c_str());
        engine::TextureCache::reportMissing(name);
        return false;
    }
    for (const auto& file : files)
        load(file, sceneName);
    return true;
}

void ResourceCache::load(const std::string& file, const std::string& sceneName) {
    ++total_;
    const auto [place, isNew] = resources_.try_emplace(file, CacheResourceInfo{0, sceneName, false, 1});
    if (!isNew) {
        ++place->second.tryCacheTime;
        // What an earlier scene still loads is waited for, too.
        ++(place->second.ready ? loaded_ : place->second.awaited);
        return;
    }
    const std::string picture =
        isSheet(file) ? MD5Pic::getInstance().getName(withEnding(file, ".webp")) : file;
    engine::TextureCache::instance().loadAsync(picture, [this, file](engine::Texture2D* texture) {
        const auto found = resources_.find(file);
        if (found == resources_.end() || found->second.ready) return;
        if (texture && isSheet(file)) FrameCache::instance().addSheet(file, texture);
        found->second.ready = true;
        loaded_ += found->second.awaited;
    });
}

void ResourceCache::RemoveResource(const std::string& name) {
    for (const auto& file : resourceFiles(name)) {
        if (resources_.erase(file) == 0) continue;
        if (isSheet(file)) FrameCache::instance().removeSheet(file);
        engine::TextureCache::instance().remove(isSheet(file) ? withEnding(file, ".webp") : file);
    }
}

std::string ResourceCache::description() const {
    std::ostringstream out;
    for (const auto& [file, info] : resources_) {
        out << "resName = " << file << ", tryCacheTime = " << info.tryCacheTime
            << " , firstCacheNode = " << info.firstCacheNode << '\n';
    }
    return out.str();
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

const std::string& MD5Pic::getName(const std::string& name) const {
    const auto found = names_.find(name);
    return found == names_.end() ? name : found->second;
}

// --- AutoResourceLoader

AutoResourceLoader::AutoResourceLoader() {
    common_ = texts(readJson("json/common.json"));
    const auto lasting = readJson("json/sceneTo%.json");
    if (lasting.IsObject() && lasting.HasMember("AutoCommon")) lasting_ = texts(lasting["AutoCommon"]);
}

void AutoResourceLoader::beginSceneLoad(const std::string& nextScene) {
    auto& cache = ResourceCache::getInstance();
    cache.ClearResCount();

    // First the new, so that what both scenes need isn't loaded twice.
    std::vector<std::string> wanted;
    const auto add = [&](const std::string& name) {
        if (cache.AddResource(name, nextScene)) wanted.push_back(name);
    };
    if (!resourceFiles(nextScene + ".plist").empty()) add(nextScene + ".plist");
    for (const auto& name : extra_)
        add(name);
    if (!lastingLoaded_) {
        for (const auto& name : lasting_)
            cache.AddResource(name, nextScene);
        lastingLoaded_ = true;
    }
    // The slot room brings all its sheets along.
    std::vector<std::string> wantedCommon;
    for (const auto& name : common_) {
        if (nextScene == "GameScene" || name.find(nextScene) == std::string::npos) continue;
        if (cache.AddResource(name + ".plist", nextScene)) wantedCommon.push_back(name);
    }

    const auto keeps = [&](const std::string& name) {
        const auto needed = resourceFiles(name);
        for (const auto& other : wanted) {
            for (const auto& file : resourceFiles(other)) {
                if (std::find(needed.begin(), needed.end(), file) != needed.end()) return true;
            }
        }
        return false;
    };
    for (const auto& name : loaded_) {
        if (!keeps(name)) cache.RemoveResource(name);
    }
    for (const auto& name : loadedCommon_) {
        if (name.find(nextScene) == std::string::npos) cache.RemoveResource(name + ".plist");
    }
    loaded_ = std::move(wanted);
    loadedCommon_ = std::move(wantedCommon);
}

// --- SpriteFactory

bool SpriteFactory::isSingle(const std::string& name) {
    return name.find("single/") != std::string::npos || name.find("singlepot/") != std::string::npos;
}

std::string SpriteFactory::GenResName(const std::string& name) {
    const std::string flat = name.substr(name.rfind('/') + 1);
    return flat.find('.') == std::string::npos ? flat : withEnding(flat, ".webp");
}

engine::Sprite* SpriteFactory::CreateAuto(const std::string& name) {
    if (isSingle(name)) return engine::Sprite::createWithFile(GenResName(name));
    if (engine::SpriteFrame* frame = FrameCache::instance().find(name))
        return engine::Sprite::createWithFrame(frame);
    return engine::Sprite::createWithFile(name);
}

}  // namespace Common
