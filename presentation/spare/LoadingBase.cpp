/*
 * Starts loading the scene's resources, then asks at each update whether they are there and calls
 * onLoadingFinished just once.
 */
#include "presentation/spare/LoadingBase.h"

#include "common/ResourceCache.h"

bool LoadingBase::init() {
    Common::AutoResourceLoader::getInstance().beginSceneLoad(resource_);
    scheduleUpdate();
    return true;
}

void LoadingBase::update(float) {
    if (finished_ || !Common::ResourceCache::getInstance().IsLoadingComplete()) return;
    finished_ = true;
    onLoadingFinished();
}
