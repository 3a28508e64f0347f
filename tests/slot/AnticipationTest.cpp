/*
 * Checks on which reels a spin glows in the hope of three scatters. For each case it builds a
 * result with the scatters laid out by reel, hands it to begin(), and lets the reels land and stop
 * from left to right. hasGlowed() is asked between the two, when the reel has landed.
 */
#include <gtest/gtest.h>

#include "slot/Anticipation.h"

namespace {
constexpr Theme kTheme = {.name = "", .board = {.cell = {280, 270}, .left = -695, .top = 180}};
}

// A reel glows when it brings a scatter and the reels after it can still make it three.
TEST(Anticipation, GlowsWhileThreeAreInReach) {
    ST_RoomInfo room;
    room.axisy = 3;
    room.cards[1] = {};
    room.cards[2].symboltype = CARD_SCATTER;
    struct Case {
        std::vector<int> scatters;  // on each reel
        std::vector<bool> glows;
    };
    // A lone scatter on the third reel glows, as two reels are still to come: 1 + 2 = 3. On the
    // fourth it doesn't: 1 + 1 = 2. With one before it, the fourth glows again: 2 + 1 = 3.
    const Case cases[] = {
        {{0, 0, 0, 0, 0}, {false, false, false, false, false}},
        {{1, 0, 0, 0, 0}, {true, false, false, false, false}},
        {{0, 0, 1, 0, 0}, {false, false, true, false, false}},
        {{0, 0, 0, 1, 0}, {false, false, false, false, false}},
        {{1, 1, 0, 1, 0}, {true, true, false, true, false}},
        {{1, 0, 0, 1, 1}, {true, false, false, true, true}},
    };
    for (const Case& spin : cases) {
        ST_SpinResultInfo_V2 result;
        for (const int count : spin.scatters) {
            auto& cells = result.map_info.roll_info.emplace_back().card_info;
            for (int row = 0; row < 3; ++row)
                cells.emplace_back().card_id = row < count ? 2 : 1;
        }
        auto* panel = engine::make<engine::Node>();
        Stage stage(*panel, kTheme.board);
        Anticipation anticipation(stage, kTheme, room);
        anticipation.begin(result);
        for (size_t reel = 0; reel < spin.scatters.size(); ++reel) {
            anticipation.reelLands(reel);
            EXPECT_EQ(anticipation.hasGlowed(reel), spin.glows[reel])
                << testing::PrintToString(spin.scatters) << " reel " << reel;
            anticipation.reelStops(reel);
        }
        anticipation.end();
    }
    engine::drainAutoreleasePool();
}
