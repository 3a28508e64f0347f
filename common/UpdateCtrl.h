#pragma once

#include <string>

#include "common/CommonHelper.h"
#include "common/Singleton.h"

namespace Common {

// Knows the version of the installed data files.
class UpdateCtrl : public ISingleton<UpdateCtrl> {
  public:
    int getVersionCode() const { return CommonHelper::String2Int(version_); }
    void setVersion(std::string version) { version_ = std::move(version); }

  private:
    std::string version_ = "100";
};

}  // namespace Common
