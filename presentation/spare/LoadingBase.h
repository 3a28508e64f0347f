/*
 * Base for scenes that wait for their resources: SetNextSceneResName has to come before init,
 * which hands that name to the loader, and the subclass acts in onLoadingFinished.
 */
#pragma once

#include <string>
#include <vector>

#include "common/ResourceCache.h"
#include "engine/Layer.h"

// A scene that loads its resources first and then acts.
class LoadingBase : public engine::Layer {
  public:
    void SetNextScene(const std::string& name) { nextScene_ = name; }
    void SetNextSceneResName(const std::string& name) { resource_ = name; }
    // Goes straight to the shared loader; this object keeps nothing of it.
    void setCustomRes(std::vector<std::string> sheets) {
        Common::AutoResourceLoader::getInstance().SetCustomRes(std::move(sheets));
    }
    bool init() override;
    void update(float elapsed) override;
    virtual void onLoadingFinished() = 0;

  protected:
    std::string nextScene_;  // for onLoadingFinished

  private:
    std::string resource_;
    bool finished_ = false;
};
