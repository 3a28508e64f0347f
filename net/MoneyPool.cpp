#include "net/MoneyPool.h"

#include "common/MessageCenter.h"

void MoneyPool::putValue(MoenyChangeReasonType reason, double current, double added) {
    changes_[reason] = {reason, current, added};
    latest_ = current;
}

MoneyPool::Change MoneyPool::popValue(MoenyChangeReasonType reason) {
    const auto taken = changes_.extract(reason);
    return taken ? taken.mapped() : Change{};
}

void MoneyPool::forget() {
    changes_.clear();
    latest_ = 0;
}

void postMoney(MoenyChangeReasonType reason, double delay) {
    Common::MessageCenter::getInstance().sendMessage(Common::LOCAL_TOPBAR_UPDATE_MONEY, delay, "NULL",
                                                     std::make_shared<MoenyChangeReasonType>(reason));
}
