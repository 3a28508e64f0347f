/*
 * Carries a purchase from the store to the server and keeps it in the user defaults until it is
 * answered. storeAnswered appends a paid purchase to the kept text, sendFirst sends the oldest
 * one, and serverAnswered removes that one and sends the next. isAsking_ says that one is on its
 * way, and resume starts the queue again after a login.
 */
#include "common/IAPHelper.h"

#include "common/CommonHelper.h"
#include "common/DataPool.h"
#include "common/MessageCenter.h"
#include "common/SystemFeature.h"
#include "engine/Application.h"
#include "engine/Files.h"
#include "engine/Scheduler.h"

using engine::Scheduler;
using engine::UserDefaults;

namespace Common {

namespace {

constexpr const char* kPurchase = "LocalPool/Shop_Buy_ID";
constexpr const char* kUnanswered = "unanswered_purchases";
// Control characters, which no receipt holds.
constexpr const char* kFieldEnd = "\x1f";
constexpr const char* kRecordEnd = "\x1e";
constexpr const char* kTimer = "answer";

void postFailure() { MessageCenter::getInstance().sendMessage(LOCAL_IAP_BUY_COIN_FAILED, 0, kPurchase); }

void keep(const std::string& purchases) {
    UserDefaults::instance().setString(kUnanswered, purchases);
    // Flushed at once, so that the purchase is written before anything is sent.
    UserDefaults::instance().flush();
}

}  // namespace

void IAPHelper::purchase(const std::string& product, int activityId, const std::string& page) {
    postStatistics("TJCommonStart", {"paystart_client", product, ""}, LOCAL_TJ);
    // The store's outcome doesn't carry these two, so they are set before the store opens and
    // storeAnswered adds them to the record.
    getInstance().activityId_ = activityId;
    getInstance().page_ = page;
    if (SystemFeature::purchase(product)) return;
    engine::messageBox("AppActivity/purchase error", "data");
    postFailure();
}

void IAPHelper::storeAnswered(int result, const std::string& data, const std::string& signature,
                              const std::string& product) {
    if (result < 0 || result > 2) return;
    if (result != 2) {
        const bool failed = result == 1;
        postStatistics(failed ? "TJCommonFail" : "TJCommonCancel",
                       {failed ? "payfail_client" : "paycancel_client", product, ""}, LOCAL_TJ);
        return postFailure();
    }
    std::string purchases = UserDefaults::instance().getString(kUnanswered);
    // sendFirst reads the fields back by position, so both orders must change together.
    for (const std::string& field : {product, data, signature, std::to_string(activityId_), page_})
        purchases += field + kFieldEnd;
    keep(purchases + kRecordEnd);
    postStatistics("TJCommonSuc", {"paysuc_client", product, ""}, LOCAL_TJ);
    // When another purchase is on its way, this one waits in the text until serverAnswered gets to
    // it.
    if (!isAsking_) sendFirst();
    // The player waits: silence is a lost connection. The next login asks again, and then he needn't wait.
    Scheduler::instance().scheduleOnce(this, kTimer, kAnswerWithin, [](float) {
        MessageCenter::getInstance().sendMessage(MSG_SERVER_ERROR);
    });
}

void IAPHelper::sendFirst() {
    const std::string purchases = UserDefaults::instance().getString(kUnanswered);
    const auto fields = CommonHelper::StringSplit(purchases.substr(0, purchases.find(kRecordEnd)), kFieldEnd);
    // Each of the five fields is ended by a separator, so a whole record splits into six parts,
    // the last one empty. An empty text gives one part and ends the asking.
    isAsking_ = fields.size() > 5;
    if (!isAsking_) return;
    const ST_IAPData first{fields[0], fields[1], fields[2], CommonHelper::String2Int(fields[3]), fields[4]};
    store(kPurchase, first);
    MessageCenter::getInstance().sendMessage(LOCAL_IAP_BUY_COIN_BEGIN, 0, kPurchase,
                                             std::make_shared<ST_IAPData>(first));
}

bool IAPHelper::serverAnswered() {
    if (!isAsking_) return false;
    const std::string purchases = UserDefaults::instance().getString(kUnanswered);
    // The answer belongs to the first record, since only that one was sent; new ones are appended
    // behind it.
    keep(purchases.substr(purchases.find(kRecordEnd) + 1));
    // Taken before sendFirst, because isLate_ falls as soon as the queue is empty.
    const bool wasLate = isLate_;
    sendFirst();
    if (!isAsking_) Scheduler::instance().unschedule(this, kTimer);
    isLate_ = isLate_ && isAsking_;
    return wasLate;
}

void IAPHelper::resume() {
    Scheduler::instance().unschedule(this, kTimer);
    // Sends the first record again even if it was sent before the login, as its answer never came.
    sendFirst();
    isLate_ = isAsking_;
}

}  // namespace Common
