#pragma once

#include <map>
#include <set>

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

// The owner of the player's coins: nobody else reckons with them. The server announces a change as it comes,
// often before the player has seen what it is for. Until then the change waits here under its reason, and
// what he is shown is his account less all that waits. ST_UserInfo holds what is shown.
class MoneyPool : public Common::ISingleton<MoneyPool> {
  public:
    struct Change {
        int reason = MONEY_UNKNOWN;
        double current = 0;  // the account with the change
        double added = 0;
    };

    // --- what the server says
    void begin(double balance);  // of a new login: nothing waits any more
    void putValue(MoenyChangeReasonType reason, double current, double added);
    // Its balance counts only when no change was announced since the stake left: those are newer.
    void spinAnswered(double current, double won);
    // The server has answered what was asked after the spin: it never took the stake.
    void spinIgnored();

    // --- what the player does and sees
    void stake(double amount);  // leaves at once, before the server answers; 0 for a free spin
    // The event of that reason is shown. Returns what waited for it, {-1, 0, 0} when nothing did.
    Change popValue(MoenyChangeReasonType reason);
    void showPart(MoenyChangeReasonType reason, double amount);  // the rest of it still waits
    // In a new scene no event of the last one can come any more, those aside that still wait to be told.
    void release(const std::set<int>& stillToCome);

    double latest() const { return announced_ - staked_; }  // his account
    double shown() const;

  private:
    void keepShown() const;
    std::map<int, Change> waiting_;
    double announced_ = 0;
    double staked_ = 0;  // since, as far as the server hasn't taken it
    std::set<int> announcedSinceStake_;
};

// Tells the top bar to show the change of that reason.
void postMoney(MoenyChangeReasonType reason, double delay = 0);
