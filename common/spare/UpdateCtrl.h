#pragma once

#include <functional>
#include <memory>
#include <string>

#include "common/CommonHelper.h"
#include "common/Singleton.h"
#include "common/spare/AssetsUpdator.h"

namespace Common {

// Keeps the data files up to date, and knows their version.
class UpdateCtrl : public ISingleton<UpdateCtrl> {
  public:
    int getVersionCode() const { return CommonHelper::String2Int(version_); }

    void setSucessCallback(std::function<void()> callback) { succeeded_ = std::move(callback); }
    void setFailedCallback(std::function<void()> callback) { failed_ = std::move(callback); }
    // One of them follows, or neither when there was nothing to do. An update under way goes on.
    void beginUpdate();
    void stopUpdate();  // neither follows

  private:
    void downloadMsgHandler(const std::string& event);
    std::string version_ = "100";  // until a list was read
    std::unique_ptr<AssetsUpdator> updator_;
    std::function<void()> succeeded_, failed_;
};

}  // namespace Common
