#pragma once

#include <functional>
#include <map>
#include <string>

#include "common/Singleton.h"
#include "engine/Layer.h"

namespace Common {

// Makes scenes by name. app/ files them.
class SceneFactory : public ISingleton<SceneFactory> {
  public:
    using Maker = std::function<engine::Scene*()>;

    void file(const std::string& name, Maker maker) { makers_[name] = std::move(maker); }
    bool has(const std::string& name) const { return makers_.count(name) > 0; }
    engine::Scene* NewScene(const std::string& name) const;  // null for an unknown name

  private:
    std::map<std::string, Maker> makers_;
};

}  // namespace Common
