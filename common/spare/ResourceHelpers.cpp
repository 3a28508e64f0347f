#include "common/spare/ResourceHelpers.h"

#include "common/Logger.h"
#include "common/ResourceCache.h"
#include "engine/Files.h"
#include "engine/Sprite.h"
#include "engine/Texture2D.h"

namespace Common {

engine::Sprite* CreateSprite(const std::string& name, bool resolve) {
    using engine::Sprite;
    if (SpriteFactory::isSingle(name)) {
        const std::string file =
            engine::FileUtils::instance().fullPath(resolve ? SpriteFactory::GenResName(name) : name);
        Logger::log_info("single load :%s", file.c_str());
        return Sprite::createWithFile(file);
    }
    engine::SpriteFrame* frame = engine::FrameCache::instance().find(name);
    return frame ? Sprite::createWithFrame(frame) : Sprite::createWithFile(name);
}

ResourceType GetResourceType(const std::string& name) {
    const auto files = storedResources(name);
    if (files.empty()) return RES_NONE;
    const bool isOne = engine::FileUtils::instance().exists(MD5Pic::getInstance().getName(name));
    if (files[0].isSheet()) return isOne ? RES_PLIST : RES_PLIST_GROUP;
    return isOne ? RES_TEXTURE : RES_TEXTURE_GROUP;
}

int GetResourceCount(const std::string& name) {
    return static_cast<int>(storedResources(name.substr(0, name.rfind('.')) + "%d.plist").size());
}

void CacheStatistics::LogCachedResource() {
    Logger::log_info("--------Begin-LogCachedResource-Begin--------");
    Logger::log_info("-------Begin-Gantrel CacheInfo-Begin------");
    Logger::log_info("%s", engine::TextureCache::instance().description().c_str());
    Logger::log_info("-------End-Gantrel CacheInfo-End-------");
    for (const auto& [file, info] : ResourceCache::getInstance().resources()) {
        Logger::log_info("resName = %s, tryCacheTime = %d , firstCacheNode = %s", file.c_str(),
                         info.tryCacheTime, info.firstCacheNode.c_str());
    }
    Logger::log_info("--------End-LogCachedResource-End--------");
}

int CacheStatistics::GetResTryLoadTimes(const std::string& file) {
    const auto& resources = ResourceCache::getInstance().resources();
    const auto found = resources.find(file);
    return found == resources.end() ? 0 : found->second.tryCacheTime;
}

}  // namespace Common
