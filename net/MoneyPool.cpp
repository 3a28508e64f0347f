/*
 * Keeps the announced balance, the stake not yet taken by the server and the changes the player
 * has yet to see. Whatever alters one of these ends in keepShown, which writes the resulting
 * balance to the user's record.
 */
#include "net/MoneyPool.h"

#include <algorithm>

#include "common/DataPool.h"
#include "common/MessageCenter.h"
#include "net/AccountRecords.h"

void MoneyPool::begin(double balance) {
    waiting_.clear();
    announced_ = balance;
    staked_ = 0;
    announcedSinceStake_.clear();
    keepShown();
}

void MoneyPool::putValue(MoenyChangeReasonType reason, double current, double added) {
    constexpr double kLessThanACoin = 0.005;
    // The balance before the change tells whether the stake is already off. With 1000 announced
    // and 100 staked, a win of 50 that leads to 950 started from 900, so the stake is taken; a
    // gift of 200 that leads to 1200 started from 1000, so it isn't.
    const bool isStakeTaken = current - added < announced_ - kLessThanACoin;
    if (isStakeTaken) staked_ = 0;
    announced_ = current;
    announcedSinceStake_.insert(reason);
    // What still waits under the same reason is shown with it.
    Change& change = waiting_[reason];
    change = {reason, current, change.added + added};
    keepShown();
}

void MoneyPool::spinAnswered(double current, double won) {
    const auto& since = announcedSinceStake_;
    // A win already announced isn't added twice. After that gift, a win of 50 is reckoned from
    // latest(), 1200 - 100, and gives 1150.
    if (since.count(MONEY_SPIN_WIN) == 0)
        putValue(MONEY_SPIN_WIN, since.empty() ? current : latest() + won, won);
    staked_ = 0;
    keepShown();
}

void MoneyPool::spinIgnored() {
    staked_ = 0;
    keepShown();
}

void MoneyPool::stake(double amount) {
    if (amount > shown()) waiting_.clear();  // he stakes coins that he has yet to see
    staked_ += amount;
    announcedSinceStake_.clear();
    keepShown();
}

MoneyPool::Change MoneyPool::popValue(MoenyChangeReasonType reason) {
    const auto taken = waiting_.extract(reason);
    keepShown();
    return taken ? taken.mapped() : Change{};
}

void MoneyPool::showPart(MoenyChangeReasonType reason, double amount) {
    const auto change = waiting_.find(reason);
    if (change == waiting_.end()) return;
    change->second.added = std::max(0.0, change->second.added - amount);
    keepShown();
}

void MoneyPool::release(const std::set<int>& stillToCome) {
    std::erase_if(waiting_, [&](const auto& change) { return stillToCome.count(change.first) == 0; });
    keepShown();
}

double MoneyPool::shown() const {
    double balance = latest();
    for (const auto& [reason, change] : waiting_)
        balance -= change.added;
    return std::max(balance, 0.0);
}

void MoneyPool::keepShown() const {
    // Without a user record there is nothing to update.
    if (auto* user = Common::edit<ST_UserInfo>("MoneyPool::keepShown")) user->money = shown();
}

void postMoney(MoenyChangeReasonType reason, double delay) {
    Common::MessageCenter::getInstance().sendMessage(Common::LOCAL_TOPBAR_UPDATE_MONEY, delay, "NULL",
                                                     std::make_shared<MoenyChangeReasonType>(reason));
}
