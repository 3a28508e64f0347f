/*
 * Drives the reels of the machines step by step, without a window, and checks where they rest and
 * what passes on the way. A reel first shows a column, is started, and then gets its result
 * through stopWith() or stopAtOnce(). From there it is stepped until it rests, and cardAt() tells
 * what stands in the window. Reels take their cards from a CardPool made from the room, so the
 * room's strips have to be filled in before the pool. The last test looks up machines by room.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <map>

#include "common/RandomEngine.h"
#include "themes/Machines.h"

namespace {

// Symbol 1 is three cells tall and the others one, which the tall columns below rely on.
ST_RoomInfo someRoom() {
    ST_RoomInfo room;
    for (int symbol = 1; symbol <= 9; ++symbol)
        room.cards[symbol].length = symbol == 1 ? 3 : 1;
    return room;
}

// Every row of the window shows what the server dealt, on its exact place.
void expectColumn(const SpinRoller& reel, const Theme& theme, const std::vector<int>& column) {
    const int rows = static_cast<int>(column.size());
    for (int row = 0; row < rows; ++row) {
        const auto* card = reel.cardAt(row);
        ASSERT_NE(card, nullptr) << theme.name << " row " << row;
        EXPECT_EQ(card->symbol, column[static_cast<size_t>(row)]) << theme.name << " row " << row;
        // A card's y is its centre, half a cell above the row's edge, so what is left has to be a
        // whole number.
        const double rowsUp = card->y / theme.board.cell.height - 0.5;
        EXPECT_NEAR(rowsUp, std::round(rowsUp), 1e-6) << theme.name;
    }
}

// The farthest that a picture in the window falls in one step until the reel rests.
double farthestFall(SpinRoller& reel, int rows) {
    // Places are kept by sprite and not by row, because in one step a picture may pass into
    // another row. A sprite that is in the window only before or only after the step isn't
    // counted, and a move upwards never raises the result. It also returns after 300 steps without
    // rest, so the caller has to ask isStopped() itself.
    double farthest = 0;
    for (int steps = 0; !reel.isStopped() && steps < 300; ++steps) {
        std::map<const engine::Sprite*, float> before;
        const auto eachRow = [&](const auto& look) {
            for (int row = 0; row < rows; ++row) {
                if (const auto* card = reel.cardAt(row)) look(card->sprite.get());
            }
        };
        eachRow([&](const engine::Sprite* sprite) { before[sprite] = sprite->position().y; });
        reel.step(steps % 2 ? 0.025 : 1.0 / 30);
        eachRow([&](const engine::Sprite* sprite) {
            const auto was = before.find(sprite);
            if (was != before.end())
                farthest = std::max(farthest, static_cast<double>(was->second - sprite->position().y));
        });
    }
    return farthest;
}

}  // namespace

TEST(Reel, RestsOnWhatTheServerDealt) {
    Common::RandomEngine::seed(1);
    const ST_RoomInfo room = someRoom();
    CardPool pool(room);
    // Plain symbols; a tall one whole, without its head, without its foot, and twice.
    const std::vector<int> columns[] = {{4, 5, 6},    {1, 1, 1},    {1, 1, 6},    {5, 1, 1},   {1, 5, 1},
                                        {4, 5, 6, 7}, {2, 1, 1, 1}, {1, 1, 1, 1}, {1, 4, 4, 1}};
    for (const Machine* machine : allMachines()) {
        const Theme& theme = machine->theme;
        for (const auto& column : columns) {
            // A machine is only given columns as tall as its own window.
            if (column.size() != static_cast<size_t>(theme.board.rows)) continue;
            auto* reel = engine::make<SpinRoller>(theme, room, pool);
            reel->show(column);
            expectColumn(*reel, theme, column);
            // The same reel runs twice, so the free spin starts from where the normal one came to
            // rest.
            for (const bool isFree : {false, true}) {
                reel->start(isFree);
                for (int i = 0; i < 40; ++i)
                    reel->step(1.0 / 30);
                EXPECT_TRUE(reel->isRunning());
                reel->stopWith(column, 0.5);
                // Speeds are negative, as reels fall, so the smaller one is the faster. The
                // longest step is a thirtieth of a second: speeds of -2400 and -3000 would allow
                // 100 units, and one more for rounding.
                const double fastest = -std::min(theme.motion.speed, theme.motion.freeSpeed) / 30.0;
                EXPECT_LE(farthestFall(*reel, static_cast<int>(column.size())), fastest + 1)
                    << theme.name << (isFree ? " jumps in a free spin" : " jumps");
                ASSERT_TRUE(reel->isStopped()) << theme.name;
                expectColumn(*reel, theme, column);
            }
        }
    }
    engine::drainAutoreleasePool();
}

TEST(Reel, StopsAtOnceBesideTheOthers) {
    Common::RandomEngine::seed(1);
    ST_RoomInfo room = someRoom();
    // Tall symbols leave the reels with strips of different heights.
    room.spinshowsequence_all.push_back({0, 0, {{1, 1, 4}, {5, 1}}});
    CardPool pool(room);
    for (const Machine* machine : allMachines()) {
        const Theme& theme = machine->theme;
        std::vector<std::vector<int>> columns = {{4, 5, 6}, {6, 5, 1}, {5, 1, 1}, {1, 1, 1}};
        // Fills the columns up to the window's height with symbol 7 at the front: with four rows
        // {4, 5, 6} becomes {7, 4, 5, 6}. The board needs at least three rows, as the difference
        // is unsigned.
        for (auto& column : columns)
            column.insert(column.begin(), static_cast<size_t>(theme.board.rows) - column.size(), 7);
        std::vector<SpinRoller*> reels;
        for (const auto& column : columns) {
            reels.push_back(engine::make<SpinRoller>(theme, room, pool));
            reels.back()->show(column);
            reels.back()->start(false);
        }
        // The reels are to land side by side, so the greatest landing height has to be known
        // before the first of them is stopped. That is why measuring and stopping are two loops.
        double height = 0;
        for (size_t i = 0; i < reels.size(); ++i) {
            for (int step = 0; step < 25; ++step)
                reels[i]->step(1.0 / 30);
            height = std::max(height, reels[i]->landingHeight(columns[i]));
        }
        for (size_t i = 0; i < reels.size(); ++i)
            reels[i]->stopAtOnce(columns[i], height);
        // Only the first reel is waited for. The others must have stopped by then too, which shows
        // that they land together.
        for (int steps = 0; !reels[0]->isStopped() && steps < 300; ++steps) {
            for (SpinRoller* reel : reels)
                reel->step(1.0 / 30);
        }
        for (size_t i = 0; i < reels.size(); ++i) {
            EXPECT_TRUE(reels[i]->isStopped()) << theme.name << " reel " << i;
            expectColumn(*reels[i], theme, columns[i]);
        }
    }
    engine::drainAutoreleasePool();
}

// Symbols that flew onto the board leave while the next ones already land.
TEST(Reel, HangsThingsOnWhatComes) {
    const ST_RoomInfo room = someRoom();
    CardPool pool(room);
    auto* reel = engine::make<SpinRoller>(kSword.theme, room, pool);
    reel->show({4, 5, 6, 7});
    // Puts an 8 over the 7 in the last row, which then has to leave with the old column.
    reel->addFlyToCard(3, 8);
    reel->start(false);
    reel->stopAtOnce({4, 5, 6, 7}, 0);
    reel->step(1.0 / 30);
    auto* gem = engine::Node::create();
    // The reel is still moving here. The gem has to go to the card that will rest in row 3, not to
    // the one that is leaving it.
    reel->hang(*gem, 3, {});
    for (int steps = 0; !reel->isStopped() && steps < 300; ++steps)
        reel->step(1.0 / 30);
    EXPECT_EQ(gem->parent(), reel->cardAt(3)->sprite.get());
    engine::drainAutoreleasePool();
}

TEST(Reel, RunsTheServersStrips) {
    Common::RandomEngine::seed(1);
    ST_RoomInfo room = someRoom();
    room.spinshowsequence_all.push_back({0, 0, {{4, 5, 99}}});  // 99 is no symbol of the room
    room.spinshowsequence_all.push_back({1, 0, {{6, 7}}});
    CardPool pool(room);
    // Collects what passes through row 0 in three seconds. Strips above zero start a free spin on
    // that set, zero a normal one on the first.
    const auto seen = [&](const Machine& machine, size_t strips) {
        auto* reel = engine::make<SpinRoller>(machine.theme, room, pool);
        reel->show({2, 2, 2});
        reel->start(strips > 0, strips);
        std::vector<int> symbols;
        for (int i = 0; i < 90; ++i) {
            reel->step(1.0 / 30);
            const auto* card = reel->cardAt(0);
            // The first second is left out, so that the 2s shown at the start are gone. A symbol
            // that stays for several steps is noted once, and a row without a card is passed over.
            if (i > 30 && card && (symbols.empty() || symbols.back() != card->symbol))
                symbols.push_back(card->symbol);
        }
        return symbols;
    };
    using testing::Contains;
    EXPECT_THAT(seen(kFarm, 0), testing::AllOf(Contains(4), Contains(5), testing::Not(Contains(99))));
    EXPECT_THAT(seen(kFarm, 1), testing::Each(testing::AnyOf(6, 7)));
    // A blank stands between any two symbols of this one.
    const auto blanks = seen(kDiamond777, 0);
    // The strip has only 4, 5 and 99, so a 7 can only come from the machine itself.
    EXPECT_THAT(blanks, Contains(7));
    engine::drainAutoreleasePool();
}

TEST(Reel, TellsHowATallSymbolStands) {
    const ST_RoomInfo room = someRoom();
    CardPool pool(room);
    const auto* reel = engine::make<SpinRoller>(kFarm.theme, room, pool);
    // The shape is the number of a tall symbol's cells seen from its start down to the given row,
    // three at most: {5, 1, 1} has two at row 2, and {1, 1, 1, 1} has three at row 3. Equal plain
    // symbols don't join, so {4, 4, 4} gives 1.
    struct {
        std::vector<int> column;
        int row, shape;
    } const cases[] = {{{4, 5, 6}, 2, 1}, {{1, 1, 1}, 2, 3},    {{1, 1, 1}, 1, 2},
                       {{5, 1, 1}, 2, 2}, {{1, 1, 1, 1}, 3, 3}, {{4, 4, 4}, 2, 1}};
    for (const auto& it : cases)
        EXPECT_EQ(reel->shapeAt(it.column, it.row), it.shape) << testing::PrintToString(it.column) << it.row;
    // The row of the lowest cell, less the shape, plus one: 3 - 3 + 1 = 1 and 3 - 1 + 1 = 3.
    EXPECT_EQ(SpinRoller::firstRowShown(3, 3), 1);
    EXPECT_EQ(SpinRoller::firstRowShown(3, 1), 3);
    engine::drainAutoreleasePool();
}

// The same machine stands in several rooms; some ids have none.
TEST(Machines, AreFoundByTheRoom) {
    auto& factory = SlotRoomFactory::getInstance();
    // The factory is shared and has to be given the machines before it is asked.
    factory.setMachines(allMachines());
    // Addresses are compared, so the factory must return the machine's own theme and not a copy.
    for (const auto& [room, machine] :
         {std::pair{1, &kFarm}, {3, &kAfrica}, {10014, &kClassic}, {300014, &kClassic}, {30020, &kJapan}})
        EXPECT_EQ(factory.themeOf(room), &machine->theme) << room;
    // 30014 has none although 10014 and 300014 do: a room isn't found by the last digits of its
    // id.
    for (const int room : {0, 23, 30014})
        EXPECT_EQ(factory.themeOf(room), nullptr) << room;
}
