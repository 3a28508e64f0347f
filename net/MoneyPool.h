#pragma once

#include <algorithm>
#include <unordered_map>

#include "common/Singleton.h"

// Why the player's coins changed, by the server's numbers.
enum MoenyChangeReasonType : int {
    MONEY_UNKNOWN = -1,
    MONEY_LEVEL_UP = 0,
    MONEY_FACEBOOK_AWARD = 1,
    MONEY_PURCHASE = 2,  // and the award of a pushed notice
    MONEY_FRIENDS_GIFT = 3,
    MONEY_3_HOURS_GIFT = 4,
    MONEY_24_HOURS_GIFT = 5,
    MONEY_COLLECT = 6,
    MONEY_PUSHED = 7,  // shown at once
    MONEY_TOURNAMENT = 9,
    MONEY_WELCOME_AWARD = 10,
    MONEY_SPIN_WIN = 11,
    MONEY_PUSHED_OTHER = 13,  // shown at once
    MONEY_WHEEL = 14,
    MONEY_JACKPOT = 15,
    MONEY_COMMENT = 16,
    MONEY_COLLECT_FLIGHT = 17,
};

// Coin changes that the server has announced and the top bar has not shown yet: the latest of each reason.
class MoneyPool : public Common::ISingleton<MoneyPool> {
  public:
    struct Change {
        int reason = MONEY_UNKNOWN;
        double current = 0;  // the balance with the change
        double added = 0;
    };

    void putValue(MoenyChangeReasonType reason, double current, double added);
    Change popValue(MoenyChangeReasonType reason);  // {-1, 0, 0} when there is none

    // The balance announced last, less what was staked since; 0 when none was announced since forget().
    double latest() const { return latest_; }
    void charge(double stake) { latest_ = std::max(latest_ - stake, 0.0); }
    // A fresh balance makes what was announced before it worthless.
    void forget();

  private:
    std::unordered_map<int, Change> changes_;
    double latest_ = 0;
};

// Tells the top bar to show the change of that reason.
void postMoney(MoenyChangeReasonType reason, double delay = 0);
