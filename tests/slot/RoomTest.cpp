/*
 * Checks what a room's data makes of the stake, the prizes, the unlock banner and the way into the
 * game. These parts talk through the shared data pools: a test stores rooms, a result or the
 * current room's id and then makes the object that reads them. SetUp() therefore creates the pools
 * and stores an empty spin and the three rooms before each test.
 */
#include <gtest/gtest.h>

#include "common/DataPool.h"
#include "common/UIManger.h"
#include "net/NoticeRecords.h"
#include "slot/Banners.h"
#include "slot/BigBonusBar.h"
#include "slot/GameScene.h"
#include "slot/Stake.h"

namespace {

// Every room starts with a bet of 5 on 10 lines, whether or not these are among its choices.
ST_RoomInfo roomOf(int id, std::vector<double> bets, std::vector<int> lines, int base = 0) {
    ST_RoomInfo room;
    room.room_id = id;
    room.betsequence = std::move(bets);
    room.linesequence = std::move(lines);
    room.betbaseamount = base;
    room.cur_bet_num = 5;
    room.cur_line_num = 10;
    return room;
}

class Room : public testing::Test {
  protected:
    void SetUp() override {
        Common::createDataPools();
        Common::store(ST_SpinInfo{});
        Common::store(kRooms, rooms);
    }
    const std::vector<ST_RoomInfo> rooms{roomOf(1, {0.50001, 5, 20}, {1, 10, 50}),
                                         roomOf(2, {1, 2}, {25}, 5000), roomOf(3, {}, {})};
};

// Starts at 5 x 10 = 50. From 5 the bet goes up to 20, round to the lowest and back to 5; the
// lines go down from 10 to 1 and round to 50. Only the highest bet and the most lines together are
// the most.
TEST_F(Room, StakesGoRoundAboutWithinItsChoices) {
    Stake stake(rooms[0]);
    EXPECT_EQ(stake.total(), 50);
    for (const double bet : {20.0, 0.50001, 5.0}) {
        stake.stepBet(1);
        EXPECT_EQ(stake.bet(), bet);
    }
    stake.stepLines(-1);
    stake.stepLines(-1);
    EXPECT_EQ(stake.lines(), 50);
    EXPECT_FALSE(stake.isMost());
    stake.stepBet(1);
    EXPECT_TRUE(stake.isMost());
}

// The first stake is gone when the second is made, so the choice of 20 x 50 lives on outside it.
// It is lost once another room has had a stake: the first room is then back at 5 x 10.
TEST_F(Room, StakesAreKeptForTheRoomThatTheyBelongTo) {
    Stake(rooms[0]).setMost();
    EXPECT_EQ(Stake(rooms[0]).total(), 1000);
    const Stake other(rooms[1]);
    EXPECT_EQ(other.total(), 5000);  // the bet that the server knew isn't among the choices
    EXPECT_EQ(other.least(), 5000);
    EXPECT_EQ(Stake(rooms[0]).total(), 50);
}

TEST_F(Room, CostsWhatItsChoicesSay) {
    ST_RoomInfo room = roomOf(4, {0.1, 5}, {50});
    // As a double, 0.1f is slightly more than 0.1, and 50 lines of it would be just over 5. The
    // exact total shows that the bet is taken from the choices.
    room.cur_bet_num = 0.1f;
    EXPECT_EQ(Stake(room).total(), 5);
}

// With nothing to choose from, the steps and setMost() leave the 5 x 10 as it was.
TEST_F(Room, WithoutChoicesKeepsItsStake) {
    Stake stake(rooms[2]);
    stake.stepBet(1);
    stake.stepLines(-1);
    stake.setMost();
    EXPECT_EQ(stake.total(), 50);
    EXPECT_FALSE(stake.isMost());
}

TEST_F(Room, CutsItsPrizesToWholeCoins) {
    ST_RoomInfo room = rooms[0];
    room.bonus_goods_bet = {5, 20, 100};
    Common::store(kRooms, std::vector{room});
    // The bar is given no room, so both the room and its id have to be stored before it is made.
    Common::store("LocalPool/CurRoomID", room.room_id);
    const engine::Ptr bar = engine::make<BigBonusBar>(engine::Vec2{});
    bar->showPrizes(2.5);
    const auto shown = [](const char* name) { return Common::widget<engine::BitmapText>(name)->text(); };
    EXPECT_EQ(shown("MinorText"), "30");
    EXPECT_EQ(shown("MajorText"), "120");
    EXPECT_EQ(shown("SuperText"), "600");
}

TEST_F(Room, OpenedByALevelNeedsNoPictureHere) {
    Common::store(ST_UnlockRoom{{rooms[0].room_id}});
    const engine::Ptr banner = engine::make<UnlockedRoomBanner>("UnlockedRoomBanner");
    EXPECT_TRUE(banner);
}

TEST_F(Room, WithoutAMachineIsLeft) {
    Common::store("LocalPool/CurRoomID", 1);  // a room without a theme
    EXPECT_EQ(GameScene::createScene(), nullptr);
    // The id has been set back to 0, not removed: a missing one would read as -1.
    EXPECT_EQ(Common::readOr("LocalPool/CurRoomID", -1), 0);
}

}  // namespace
