#pragma once

#include <string>

#include "common/Singleton.h"

// Keeps one room's folder, and only one, at the end of the search paths.
class SceneTransSetter : public Common::ISingleton<SceneTransSetter> {
  public:
    void setSearchPath(const std::string& folder);

  private:
    std::string folder_;
};
