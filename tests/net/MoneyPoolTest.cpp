/*
 * Plays random evenings against the money pool and checks after each step that what is shown falls
 * only by stakes and agrees with the stored user record. The server's side is a plain sum of
 * coins, and two queues carry requests to it and answers back, so that pool and server know
 * different balances in between. At the end both queues are emptied and the balances must meet.
 * Single cases with fixed numbers follow.
 */
#include <gtest/gtest.h>

#include <deque>
#include <functional>
#include <random>

#include "common/DataPool.h"
#include "net/AccountRecords.h"
#include "net/MoneyPool.h"

namespace {

// A player and a server that hear of each other late: requests and answers travel in order, everything else
// happens at any moment.
class Evening {
  public:
    // The seed decides everything, so a failing evening can be played again. With every third seed
    // the server doesn't announce the wins of spins.
    explicit Evening(unsigned seed) : random_(seed), announcesSpins_(seed % 3 != 0) { pool_.begin(coins_); }

    void play(int steps) {
        for (int step = 0; step < steps; ++step) {
            const double before = pool_.shown();
            const double stake = act();
            // Only the stake of this very step may lower the sum. The margin covers rounding, as
            // stakes and wins are tenths that a double can't hold exactly.
            ASSERT_GE(pool_.shown(), before - stake - 0.001) << "step " << step;
            ASSERT_DOUBLE_EQ(Common::kept<ST_UserInfo>().money, pool_.shown());
        }
        // A request can bring new answers, so the loop goes on until both queues are empty.
        while (!requests_.empty() || !answers_.empty()) {
            take(requests_);
            take(answers_);
        }
        // The pool must know the right balance even before the waiting changes are shown; the
        // release then brings the shown sum up to it.
        EXPECT_NEAR(pool_.latest(), coins_, 0.001);
        pool_.release({});
        EXPECT_NEAR(pool_.shown(), coins_, 0.001);
    }

  private:
    using Talk = std::deque<std::function<void()>>;

    int below(int limit) { return static_cast<int>(random_() % static_cast<unsigned>(limit)); }

    // Returns what the player staked.
    double act() {
        // Taking a request or an answer is twice as likely as a spin, and a lost connection comes
        // once in 32 steps on average.
        switch (below(8)) {
            case 0:
                return spin();
            case 1:
            case 2:
                take(requests_);
                break;
            case 3:
            case 4:
                take(answers_);
                break;
            case 5:
                credit(below(2) ? MONEY_TOURNAMENT : MONEY_PUSHED, 1000 * (1 + below(9)));
                break;
            case 6:
                // Any reason from 0 to 11, also one for which nothing waits.
                pool_.popValue(static_cast<MoenyChangeReasonType>(below(12)));
                break;
            default:
                below(4) > 0 ? pool_.release({MONEY_LEVEL_UP}) : loseConnection();
        }
        return 0;
    }

    double spin() {
        // One in three is free; the others run from 0.3 to 150 in steps of 0.3.
        const double stake = below(3) == 0 ? 0 : 0.3 * (1 + below(500));
        // One spin at a time, and none beyond the latest balance. That may be more than what is
        // shown, as waiting coins can be staked too.
        if (isSpinning_ || stake > pool_.latest()) return 0;
        isSpinning_ = true;
        // The pool takes the stake at once, the server only when the request gets there.
        pool_.stake(stake);
        requests_.emplace_back([this, stake] { decide(stake); });
        return stake;
    }

    void decide(double stake) {
        coins_ -= stake;
        // Queued before the answer to the spin, so the pool hears of the level-up first.
        if (below(4) == 0) credit(MONEY_LEVEL_UP, 20'000);
        const double win = below(2) * 0.1 * below(9999);
        // When wins aren't announced, the pool learns of this one from the answer to the spin
        // alone.
        announcesSpins_ ? credit(MONEY_SPIN_WIN, win) : void(coins_ += win);
        // The balance is copied as it is now; credits that follow don't change an answer already
        // on its way.
        answers_.emplace_back([this, win, balance = coins_] {
            pool_.spinAnswered(balance, win);
            isSpinning_ = false;
        });
    }

    void credit(MoenyChangeReasonType reason, double amount) {
        coins_ += amount;
        answers_.emplace_back(
            [this, reason, amount, balance = coins_] { pool_.putValue(reason, balance, amount); });
    }

    // Stakes in dropped requests were never taken from the server's coins, and dropped answers are
    // already counted in them, so its balance is the right one to begin with.
    void loseConnection() {
        requests_.clear();
        answers_.clear();
        isSpinning_ = false;
        pool_.begin(coins_);
    }

    static void take(Talk& talk) {
        if (talk.empty()) return;
        const auto next = talk.front();
        // Taken off the queue before it runs, so the queue is in order whatever the call does.
        talk.pop_front();
        next();
    }

    MoneyPool& pool_ = MoneyPool::getInstance();
    std::mt19937 random_;
    bool announcesSpins_;
    double coins_ = 2000;
    Talk requests_, answers_;
    bool isSpinning_ = false;
};

struct Account : testing::Test {
    Account() {
        Common::createDataPools();
        Common::store(ST_UserInfo{});
        pool.begin(1000);
    }
    MoneyPool& pool = MoneyPool::getInstance();
};

}  // namespace

TEST_F(Account, WhatIsShownFallsOnlyByStakesAndEndsAtTheServersBalance) {
    for (unsigned seed = 0; seed < 300; ++seed) {
        SCOPED_TRACE(seed);
        Evening(seed).play(200);
        // Stops at the first seed that fails, which the trace names, instead of repeating the
        // failure for the rest.
        if (HasFailure()) return;
    }
}

TEST_F(Account, ChangesWaitForTheirEventAndCountOnce) {
    pool.putValue(MONEY_LEVEL_UP, 1300, 300);
    pool.putValue(MONEY_LEVEL_UP, 1750, 450);
    EXPECT_EQ(pool.shown(), 1000);
    pool.showPart(MONEY_LEVEL_UP, 100);
    EXPECT_EQ(pool.shown(), 1100);
    // Both changes add up to 750. 100 of them were shown already, so 650 are left, and a second
    // call finds nothing.
    EXPECT_EQ(pool.popValue(MONEY_LEVEL_UP).added, 650);
    EXPECT_EQ(pool.popValue(MONEY_LEVEL_UP).reason, MONEY_UNKNOWN);
    EXPECT_EQ(pool.shown(), 1750);
}

// He sees them first.
TEST_F(Account, CoinsThatWaitCanBeStaked) {
    pool.putValue(MONEY_TOURNAMENT, 6000, 5000);
    // More than the 1000 shown: the 5000 that wait are counted in first, and 6000 less 2000 leave
    // 4000.
    pool.stake(2000);
    EXPECT_EQ(pool.shown(), 4000);
}
