/*
 * Spins one reel in each of the listed themes and checks that it rests on the column it was given.
 * A column is shown at once, then the reel runs without a result, gets the same column through
 * stopWith() and is stepped until it stops. The window is compared both before the spin and after
 * it.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "common/RandomEngine.h"
#include "slot/SpinRoller.h"

namespace {

constexpr const char* kThemes[] = {
    "farm",    "classic", "africa",      "cars",    "jewelry", "russia", "sea",       "cowboy", "pirate",
    "egypt",   "sword",   "exploration", "science", "wolf",    "flower", "circus",    "dog",    "tandry",
    "vampire", "japan",   "halloween",   "polar",   "hiphop",  "magic",  "diamond777"};

// Symbol 1 is three cells tall and the others one, which the columns of the test rely on.
ST_RoomInfo roomOf(int rows) {
    ST_RoomInfo room;
    room.axisx = 5;
    room.axisy = static_cast<float>(rows);
    for (int symbol = 1; symbol <= 9; ++symbol)
        room.cards[symbol].length = symbol == 1 ? 3 : 1;
    return room;
}

// Every row of the window shows what the server dealt, on its exact place.
void expectColumn(const SpinRoller& reel, const ThemeSpec& theme, const std::vector<int>& column) {
    const int rows = static_cast<int>(column.size());
    for (int row = 0; row < rows; ++row) {
        const auto* card = reel.cardAt(row);
        ASSERT_NE(card, nullptr) << theme.room << " row " << row;
        EXPECT_EQ(card->symbol, column[static_cast<size_t>(row)]) << theme.room << " row " << row;
        // A card's y is its centre, so half a cell is taken off first: with cells of 270, a y of
        // 405 is exactly one row up.
        const double rowsUp = (card->y - theme.cellHeight / 2.0) / theme.cellHeight;
        EXPECT_NEAR(rowsUp, std::round(rowsUp), 1e-6) << theme.room;
    }
}

}  // namespace

TEST(Reel, RestsOnWhatTheServerDealt) {
    Common::RandomEngine::seed(1);
    const ST_RoomInfo three = roomOf(3), four = roomOf(4);
    // Plain symbols; a tall one whole, without its head, without its foot, and twice.
    const std::vector<int> columns[] = {{4, 5, 6}, {1, 1, 1},    {1, 1, 6},   {5, 1, 1},
                                        {1, 5, 1}, {2, 1, 1, 1}, {1, 1, 1, 1}};
    for (const char* name : kThemes) {
        const ThemeSpec* theme = findTheme(name);
        ASSERT_NE(theme, nullptr) << name;
        for (const auto& column : columns) {
            auto* reel = engine::make<SpinRoller>(*theme, column.size() == 3 ? three : four);
            reel->show(column);
            expectColumn(*reel, *theme, column);
            reel->start(false);
            // The reel runs for 1.3 s and must not stop by itself, as it has no result yet.
            for (int i = 0; i < 40; ++i)
                reel->step(1.0 / 30);
            EXPECT_FALSE(reel->isStopped());
            reel->stopWith(column, 0.5);
            int steps = 0;
            // The limit turns a reel that never rests into a failed test instead of an endless
            // one. Steps of two lengths take turns, so the exact place can't depend on even
            // frames.
            while (!reel->isStopped() && ++steps < 300)
                reel->step(steps % 2 ? 0.025 : 1.0 / 30);
            ASSERT_TRUE(reel->isStopped()) << name;
            expectColumn(*reel, *theme, column);
        }
    }
    engine::drainAutoreleasePool();
}
