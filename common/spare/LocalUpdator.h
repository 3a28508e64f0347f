#pragma once

#include <functional>
#include <memory>
#include <string>

#include "common/spare/AssetsUpdator.h"

namespace Common {

// For developers: fetches the data files from the test server in the house, and says in a box how it went.
class LocalUpdator {
  public:
    LocalUpdator() = default;
    ~LocalUpdator();
    LocalUpdator(const LocalUpdator&) = delete;

    void setSucessCallback(std::function<void()> callback) { succeeded_ = std::move(callback); }
    void update(const std::string& url);

  private:
    void finished();
    void failed();
    std::unique_ptr<AssetsUpdator> updator_;
    std::function<void()> succeeded_;
    int tries_ = 0;
};

}  // namespace Common
