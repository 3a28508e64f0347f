/*
 * Tests the bonus games from the server's JSON to the dialog with the result. The Picks tests play
 * a small scene with two things to pick: a tap makes the scene ask over the message center, and
 * the test plays the server by storing an answer and announcing it. Time is virtual and moves only
 * in run(), so long waits cost nothing. The BonusAnswers tests need no scene and look only at how
 * the answer's text is read.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include <cstdio>
#include <fstream>

#include "bonus/BonusGameDialog.h"
#include "bonus/BonusGameScene.h"
#include "common/DataPool.h"
#include "engine/Clock.h"
#include "engine/Director.h"
#include "net/BonusRecords.h"
#include "net/RoomRecords.h"

using namespace engine;

namespace {

// Text that can't be read gives an answer with its defaults, so a test that cares about the
// failure itself calls praseJson.
BonusAnswer read(const char* json, AnswerRules rules = {}) {
    return praseJson(json, rules).value_or(BonusAnswer{});
}

// Two things to pick, at their tags times a hundred.
class TwoThings : public BonusGameScene {
  public:
    // With TagPlusOne the button's name is sent as its tag plus one, so tag 1 goes out as "2".
    static constexpr BonusGame kGame = {"TwoThings", "", "", "", PickText::TagPlusOne};
    TwoThings() : BonusGameScene(kGame) {}

  protected:
    float showBoard(const BonusAnswer&) override {
        newBoard("");
        for (int tag = 1; tag <= 2; ++tag) {
            auto& thing = part<Widget>("thing", tag);
            thing.setSize({50, 50});
            thing.setPosition(100.0f * static_cast<float>(tag), 0);
            offer(thing, tag);
        }
        return 5;
    }
    void reveal(const BonusAnswer& answer) override { rebuild(answer); }
};

// Room 7 and the other records are stored before the scene is made, so that it finds them from its
// first frame on. The counters grow through the observer, which sees the telegrams of the whole
// message center.
struct Picks : testing::Test {
    Picks() {
        Clock::useVirtualTime(0);
        Common::createDataPools();
        Common::store(kCurrentRoom, 7);
        Common::store(kRooms, std::vector<ST_RoomInfo>());
        Common::store(ST_BonusGameResultInfo{});
        Common::MessageCenter::getInstance().observer = [this](const auto& telegram) {
            asked += telegram.msgId == Common::LOCAL_BONUS_GAME_GET_BONUS_NEXT;
            lost += telegram.msgId == Common::MSG_SERVER_ERROR;
            ended += telegram.msgId == Common::LOCAL_BONUS_GAME_DISPLAY_FINISHED;
        };
        Scene* scene = Scene::create();
        scene->addChild(make<TwoThings>());
        Director::instance().replaceScene(scene);
        run(1);
    }
    ~Picks() override {
        // The message center outlives the test and the observer writes to this object's counters,
        // so it has to go first.
        Common::MessageCenter::getInstance().observer = {};
        Director::instance().reset();
    }
    void run(int seconds) {
        // Ten steps of 0.1 make a second. In each one the clock moves first, then messages are
        // delivered, then the scene gets its frame, so that a frame already sees what arrived in
        // its step.
        for (int frame = 0; frame < 10 * seconds; ++frame) {
            Clock::advance(0.1f);
            Common::MessageCenter::getInstance().update(0.1f);
            Director::instance().frame(0.1f);
        }
    }
    void tap(int tag) {
        const Size window = Director::instance().windowSize();
        // The things stand 100 and 200 to the right of the middle of the window, so the tag alone
        // gives the place to touch.
        const Vec2 place{window.width / 2 + 100.0f * static_cast<float>(tag), window.height / 2};
        EventDispatcher::instance().touch(TouchEventType::BEGAN, place);
        EventDispatcher::instance().touch(TouchEventType::ENDED, place);
        run(1);
    }
    void answer(const char* json) {
        // The message carries no text of its own; the answer has to be in the pool before it is
        // announced.
        Common::store(ST_BonusGameResultInfo{"bonus", json});
        Common::MessageCenter::getInstance().sendMessage(Common::LOCAL_BONUS_GAME_GET_BONUS_NEXT_SUCCESS);
        run(1);
    }
    bool showsCircle() const { return Director::instance().runningScene()->findByName("loadingLayer"); }
    int asked = 0, lost = 0, ended = 0;
};

}  // namespace

TEST_F(Picks, WaitForTheServer) {
    // If this early answer were taken, its is_end would finish the game and the taps below would
    // ask for nothing.
    answer(R"({"is_end":true})");  // nobody has asked
    tap(1);
    // The first pick is still waiting for its answer, so this one must not be sent: asked stays at
    // 1.
    tap(2);
    EXPECT_EQ(asked, 1);
    const auto pick = Common::kept<ST_BonusGameSelectInfo>();
    EXPECT_EQ(pick.room_id, 7);
    EXPECT_EQ(pick.selected_btn, "2");
    EXPECT_EQ(pick.selected_index, 1);

    answer("{}");
    // Longer than the wait that ends in a lost connection further down, which shows that the
    // answer has stopped that countdown.
    run(40);
    EXPECT_EQ(lost, 0);
    EXPECT_FALSE(showsCircle());
    tap(2);
    EXPECT_EQ(asked, 2);
    EXPECT_TRUE(showsCircle());
    // The wait simply goes on after this, until it runs out within the next 30 seconds.
    answer("NULL");
    run(30);
    EXPECT_EQ(lost, 1) << "what can't be read is no answer, and no answer is a lost connection";
    EXPECT_FALSE(showsCircle());
}

TEST_F(Picks, CountAlsoForWhoLeavesBeforeTheEnd) {
    tap(1);
    answer(R"({"is_end":true,"selected_btns":[{"value":30,"type":1}]})");
    EXPECT_EQ(ended, 0);
    // The end was known but not yet announced. Leaving the scene has to announce it, exactly once.
    Director::instance().replaceScene(Scene::create());
    run(1);
    EXPECT_EQ(ended, 1);
}

TEST(BonusAnswers, KeepWhatCanBeRead) {
    // One of the three things is dropped, and found() counts one of the two that stay. The 1 in
    // is_end is a number and not a boolean, so it doesn't end the game.
    const BonusAnswer answer = read(
        R"({"selected_btns":[{"value":30,"type":1,"btn_name":"4"},{"value":5},{"value":0,"type":0}],
            "is_end":1,"bets":50,"total":30,"score_list":"10;40"})");
    ASSERT_EQ(answer.selected_btns.size(), 2u);
    EXPECT_EQ(answer.selected_btns[0].btn_name, "4");
    EXPECT_EQ(answer.found(), 1);
    EXPECT_FALSE(answer.is_end);
    EXPECT_EQ(answer.bets, 50);
    EXPECT_EQ(answer.score_list, (std::vector<int>{10, 40}));
    EXPECT_TRUE(read(R"({"is_end":true})").is_end);
    // Values of the wrong kind leave the defaults in place and don't spoil the whole answer.
    EXPECT_EQ(read(R"({"selected_btns":3,"total":"x","bets":[]})").total, 0);
    for (const char* broken : {"NULL", "", "{", "[]"})
        EXPECT_FALSE(praseJson(broken)) << broken;
}

TEST(BonusAnswers, KnowLevelsStepsAndWheels) {
    const BonusAnswer levels =
        read(R"({"tobeshow_btns":[[{"value":1,"type":1}],[{"value":2,"type":0},{"value":3,"type":1}]]})");
    // A list of lists is read as levels, here with one thing in the first and two in the second.
    ASSERT_EQ(levels.tobeshow_levels.size(), 2u);
    EXPECT_EQ(levels.tobeshow_levels[1].size(), 2u);
    // With stepEnds the step alone decides: 0 goes on even against is_end, and 1 ends. Without
    // that rule a step of 1 means nothing for the end.
    EXPECT_FALSE(read(R"({"is_end":true,"step":0})", {.stepEnds = true}).is_end);
    EXPECT_TRUE(read(R"({"step":1})", {.stepEnds = true}).is_end);
    EXPECT_FALSE(read(R"({"step":1})").is_end);
    EXPECT_EQ(read(R"({"selected_btns":[{"btn_name":"4"}]})", {.keepsAll = true}).selected_btns.size(), 1u);
    const BonusAnswer wheel = read(R"({"coin_list":"100,200,500","bet_list":"1,2","coin_index":2})");
    EXPECT_EQ(wheel.coin_list, (std::vector<int>{100, 200, 500}));
    EXPECT_EQ(wheel.coin_index, 2);
    // An index that the answer doesn't name is -1, which can't be mistaken for the first place, 0.
    EXPECT_EQ(wheel.bet_index, -1);
}

TEST(BonusAnswers, SayWhatIsLeftInOrder) {
    const BonusAnswer answer =
        read(R"({"tobeshow_btns":[{"value":5,"type":1},{"value":6,"type":1},{"value":7,"type":1}]})");
    std::string seen;
    // Of the numbers 1 to 4, 1 and 3 are taken. The things left go to the free numbers in order: 5
    // to number 2 gives 25, 6 to number 4 gives 46, and 7 finds no place.
    answer.eachLeft(
        4, [](int number) { return number == 1 || number == 3; },
        [&](int number, const BonusThing& thing) {
            seen += std::to_string(10 * number + thing.value) + " ";
        });
    EXPECT_EQ(seen, "25 46 ");
}

TEST(BonusResult, CutsItsAmounts) {
    // The process number keeps tests that run at the same time from writing over each other's
    // layout.
    const std::string layout = testing::TempDir() + std::to_string(getpid()) + "-result.csb";
    // The stream is a temporary, closed at the end of this statement, so the dialog below reads a
    // complete file.
    std::ofstream(layout)
        << R"({"children":[{"kind":"number","name":"fenshu"},{"kind":"number","name":"line"}]})";
    struct Case {
        int total;
        double bet;
        const char *win, *line;
    };
    // The win and the bet are shortened separately. In the second case the win of 7.5 keeps its
    // cents while the bet of 2.5 is shown as 2; in the third the win of 12.5 loses them too. A bet
    // of 0.5 keeps them, or it would read as 0.
    for (const Case& one : {Case{120, 50, "6000", "120 x 50"},
                            {3, 2.5, "7.50", "3 x 2"},
                            {5, 2.5, "12", "5 x 2"},
                            {0, 0.5, "0.00", "0 x 0.50"}}) {
        auto* dialog = make<BonusGameDialog>("BonusGameDialog", layout, one.total, one.bet);
        ASSERT_TRUE(dialog);
        EXPECT_EQ(dialog->findByName<BitmapText>("fenshu")->text(), one.win);
        EXPECT_EQ(dialog->findByName<BitmapText>("line")->text(), one.line);
    }
    std::remove(layout.c_str());
}
