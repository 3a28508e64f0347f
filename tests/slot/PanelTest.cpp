/*
 * Checks that a panel starts its reels by the result that was stored when the spin began. The
 * message comes a quarter of a second late, and before the panel's first update the stored result
 * is changed to the opposite kind.
 */
#include <gtest/gtest.h>

#include "common/DataPool.h"
#include "engine/Clock.h"
#include "slot/SpinPanel.h"

namespace {

constexpr Theme kTheme = {.name = "", .board = {.cell = {280, 270}, .left = -695, .top = 180}};

// Keeps what the panel asked for; the field is mutable because stripsFor() is const.
struct Panel : SpinPanel {
    using SpinPanel::SpinPanel;
    size_t stripsFor(bool isFreeSpin) const override {
        startedFree = isFreeSpin;
        return 0;
    }
    mutable bool startedFree = false;
};

}  // namespace

// In a series the result is there before the reels start.
TEST(Panel, StartsItsReelsForTheSpinThatBegan) {
    engine::Clock::useVirtualTime(0);
    Common::createDataPools();
    auto& messages = Common::MessageCenter::getInstance();
    const engine::Ptr panel = engine::make<Panel>(kTheme, ST_RoomInfo{});
    // The free spin comes first, so the second round also shows that the flag goes back to false.
    for (const int left : {1, 0}) {
        ST_SpinResultInfo_V2 result;
        result.freespinnum = left;
        Common::store(result);
        messages.sendMessage(Common::LOCAL_GAME_SPIN_BEGIN, 0.25);
        engine::Clock::advance(0.25);
        messages.update(0.25f);
        result.freespinnum = 1 - left;
        Common::store(result);
        for (int frame = 0; frame < 20; ++frame)
            panel->update(1.0f / 60);
        EXPECT_EQ(panel->startedFree, left > 0);
    }
    engine::Clock::useWallTime();
}
