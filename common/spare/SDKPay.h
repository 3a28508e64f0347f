#pragma once

#include <functional>

#include "common/Singleton.h"

namespace Common {

struct PayItemInfo {
    int itemType = 0;
    double money = 0;
};

// A payment that always succeeds, for trying out what follows one.
class SDKPay : public ISingleton<SDKPay> {
  public:
    std::function<void(int state)> payState;

    void Pay(const PayItemInfo& item) {
        constexpr int kPaid = 2;
        last_ = item;
        if (payState) payState(kPaid);
    }
    const PayItemInfo& last() const { return last_; }

  private:
    PayItemInfo last_;
};

}  // namespace Common
