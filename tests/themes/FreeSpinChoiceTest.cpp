/*
 * Checks the choice of free spins from offer to acceptance. offeredFreeSpins() pairs two lists of
 * the result, and takeFreeSpins() writes the player's pick into the stored result and the stored
 * spin.
 */
#include "themes/shared/FreeSpinChoice.h"

#include <gtest/gtest.h>

#include "common/DataPool.h"

namespace {

TEST(FreeSpinChoice, IsOfferedWithTheResult) {
    // The numbers are paired by their place, so an empty list leaves nothing to offer, and a
    // fourth pair is dropped.
    struct {
        const char *spins, *factors;
        size_t offers;
    } const cases[] = {{"8,12,20", "1,2,3", 3},
                       {"8,12,20", "", 0},
                       {"", "1,2,3", 0},
                       {"8,12", "1,2,3", 2},
                       {"8,12,20,30", "1,2,3,4", 3}};
    for (const auto& it : cases) {
        ST_SpinResultInfo_V2 result;
        result.freespin_times_val = it.spins;
        result.freespin_mutipl_val = it.factors;
        const auto offers = offeredFreeSpins(result);
        ASSERT_EQ(offers.size(), it.offers) << it.spins << ' ' << it.factors;
        if (offers.empty()) continue;
        EXPECT_EQ(offers[1].spins, 12);
        EXPECT_EQ(offers[1].factor, 2);
    }
}

TEST(FreeSpinChoice, CountsWithThoseThatAreLeft) {
    Common::createDataPools();
    // The spins just won are exchanged for those taken: 13 - 8 + 20 = 25. With none left, the 8
    // are not taken off below zero, and 14 stay 14.
    for (const auto& [left, won, taken, all] : {std::tuple{8, 8, 20, 20}, {13, 8, 20, 25}, {0, 8, 14, 14}}) {
        ST_SpinResultInfo_V2 result;
        result.freespinnum = left;
        result.freeSpin_cur = won;
        Common::store(result);
        Common::store(ST_SpinInfo{});
        takeFreeSpins(taken, &ST_SpinInfo::free_spin_type, 2);
        result = Common::kept<ST_SpinResultInfo_V2>();
        EXPECT_EQ(result.freespinnum, all);
        EXPECT_EQ(result.freeSpin_cur, taken);
        EXPECT_EQ(Common::kept<ST_SpinInfo>().free_spin_type, 2);
    }
}

}  // namespace
