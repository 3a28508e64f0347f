#pragma once

#include <string>

#include "common/Singleton.h"

namespace Common {

// "LocalPool/Shop_Buy_ID": a paid purchase for the server to verify.
struct ST_IAPData {
    std::string billing;
    std::string purchasedata;
    std::string signature;
    int activity_id = 0;
    std::string purchase_page;
};

// The way of every purchase with real money from the store to the server. What was paid is written down until
// the server has answered, so that neither a lost connection nor the end of the program loses it. The answers
// don't say which purchase they mean: one at a time is sent.
class IAPHelper : public ISingleton<IAPHelper> {
  public:
    // Opens the store; the outcome is message 402 or 403. `page` tells the server which window sold it.
    static void purchase(const std::string& product, int activityId, const std::string& page);

    // The store's outcome: 0 cancelled, 1 failed, 2 paid.
    void storeAnswered(int result, const std::string& data, const std::string& signature,
                       const std::string& product);
    // The server's answer to the purchase sent last. True when it was paid before this login, so that no
    // window waits for it any more.
    bool serverAnswered();
    // After a login: sends what the server has not answered yet.
    void resume();

  private:
    void sendFirst();
    int activityId_ = 0;  // of the purchase in progress
    std::string page_;
    bool isAsking_ = false;
    bool isLate_ = false;
};

}  // namespace Common
