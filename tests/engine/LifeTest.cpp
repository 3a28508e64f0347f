/*
 * Checks how long nodes live and in which order they enter, leave and fire their timers and
 * actions. References that nobody holds are dropped at the end of a frame, so objects removed
 * inside a callback stay usable until it returns. Witness nodes note their steps in a diary, which
 * the tests compare as a whole. Frames last a tenth of a second unless a test passes another step.
 */
#include <gtest/gtest.h>

#include "Stage.h"
#include "engine/Actions.h"
#include "engine/Scheduler.h"
#include "engine/Widgets.h"

using namespace engine;

namespace {

// Notes each step after the base class has done its part. As Node::onExit takes the children out
// first, a child's leaving stands before its parent's.
struct Witness : Node {
    explicit Witness(std::vector<std::string>& diary, std::string name)
        : diary_(diary), label(std::move(name)) {}
    ~Witness() override { diary_.push_back(label + " freed"); }
    void onEnter() override {
        Node::onEnter();
        diary_.push_back(label + " enters");
    }
    void onExit() override {
        Node::onExit();
        diary_.push_back(label + " leaves");
    }
    // Freed nodes still write here, so the diary must be declared before the Stage, which is
    // destroyed first.
    std::vector<std::string>& diary_;
    std::string label;
};

using Diary = std::vector<std::string>;

}  // namespace

TEST(Life, UnheldObjectsEndWithTheFrameAndOthersStay) {
    Diary diary;
    Stage stage;
    make<Witness>(diary, "loose");
    stage.scene->addChild(make<Witness>(diary, "kept"));
    stage.run(1);
    // Entering happens at once inside addChild, freeing only as the frame ends, although loose was
    // made first.
    EXPECT_EQ(diary, (Diary{"kept enters", "loose freed"}));
}

TEST(Life, ANodeSurvivesItsOwnCallback) {
    Diary diary;
    Stage stage;
    auto* parent = make<Witness>(diary, "parent");
    auto* child = make<Witness>(diary, "child");
    stage.scene->addChild(parent);
    parent->addChild(child);
    // Removing the parent and replacing the scene takes both nodes off the stage while the child's
    // own timer runs. The name read afterwards proves that the child is still there.
    child->scheduleOnce("go", 0, [&](float) {
        parent->removeFromParent();
        child->setName("still here");
        Director::instance().replaceScene(Scene::create());
        diary.push_back(child->name());
    });
    stage.run(2);
    // The parent goes first: its destructor writes its line before the base class lets go of the
    // child.
    EXPECT_EQ(diary, (Diary{"parent enters", "child enters", "child leaves", "parent leaves", "still here",
                            "parent freed", "child freed"}));
}

TEST(Life, ASceneLeavesCompletelyBeforeTheNextEnters) {
    Diary diary;
    Stage stage;
    stage.scene->addChild(make<Witness>(diary, "old"));
    Scene* next = Scene::create();
    next->addChild(make<Witness>(diary, "new"));
    Director::instance().replaceScene(next);
    // replaceScene only notes the wish; the change comes with the next frame.
    EXPECT_EQ(Director::instance().runningScene(), stage.scene.get());
    stage.run(1);
    // No line tells of old being freed, because stage.scene still holds its scene.
    EXPECT_EQ(diary, (Diary{"old enters", "old leaves", "new enters"}));
}

// What a removal stops: actions, timers and updates of the node and its children, in the same frame too.
TEST(Life, NothingOfARemovedNodeFires) {
    Stage stage;
    int fired = 0;
    Node* node = Node::create();
    Node* inner = Node::create();
    stage.scene->addChild(node);
    node->addChild(inner);
    // The first step removes the node, so the second step, the node's other action and all that
    // belongs to its child must stay silent in this very frame.
    node->runAction(
        act::sequence({act::call([&] { node->removeFromParent(); }), act::call([&] { ++fired; })}));
    node->runAction(act::call([&] { ++fired; }));
    inner->runAction(act::call([&] { ++fired; }));
    inner->schedule("tick", 0, [&](float) { ++fired; });
    stage.run(3);
    EXPECT_EQ(fired, 0);
}

TEST(Life, AnActionMayHoldTheLastReferenceToAnotherNode) {
    Stage stage;
    int calls = 0;
    for (int i = 0; i < 3; ++i) {
        Node* waiting = Node::create();  // never comes on stage
        const Ptr<Node> held = waiting;
        // The callback's copy of held becomes the last reference. When the sequence ends, the
        // waiting node and its own actions are destroyed while actions are being run.
        stage.scene->runAction(act::sequence({act::delay(0.2f), act::call([&calls, held] { ++calls; })}));
        // A node off stage runs no actions; a single slip would add 100 to the expected 3.
        waiting->runAction(act::call([&calls] { calls += 100; }));
        waiting->runAction(act::delay(1));
    }
    stage.run(4);
    EXPECT_EQ(calls, 3);
}

TEST(Life, WhoLeavesWhileEnteringTakesTheChildrenAlong) {
    struct Leaver : Node {
        void onEnter() override {
            Node::onEnter();
            parent()->removeFromParent();
        }
    };
    Stage stage;
    const Ptr<Node> parent = Node::create();
    Node* second = Node::create();
    // Enters before its sibling and removes the parent while the parent is still bringing its
    // children on stage.
    parent->addChild(make<Leaver>());
    parent->addChild(second);
    stage.scene->addChild(parent);
    EXPECT_FALSE(second->onStage());
}

TEST(Time, TimersWaitForTheStageAndForAFullInterval) {
    Stage stage;
    std::vector<float> heard;
    Node* node = Node::create();
    Ptr<Node> keep = node;
    node->schedule("tick", 0.25f, [&](float elapsed) { heard.push_back(elapsed); });
    stage.run(5);
    EXPECT_TRUE(heard.empty());
    stage.scene->addChild(node);
    stage.run(5);
    // Frames end at 0.1, 0.2 and so on, so an interval of 0.25 fires at 0.3 and 0.5. Counting anew
    // from 0.3 would put the second tick at 0.6, outside the five frames.
    ASSERT_EQ(heard.size(), 2u);
    EXPECT_NEAR(heard[0], 0.3f, 1e-4);
    node->schedule("tick", 10, [&](float) { heard.push_back(-1); });  // replaces the first
    stage.run(5);
    EXPECT_EQ(heard.size(), 2u);
}

TEST(Time, TenthsOfASecondFireTenTimesASecond) {
    Stage stage;
    int ticks = 0;
    stage.scene->schedule("tick", 0.1f, [&](float) { ++ticks; });
    // Ten seconds in steps of a sixtieth. Six steps may add up to slightly less than 0.1; if the
    // remainder were dropped, each tick would take seven frames and only about 85 would fire.
    stage.run(600, 1.0f / 60);
    EXPECT_NEAR(ticks, 100, 1);
}

TEST(Time, ATimerTellsNoMoreTimeThanHasPassed) {
    Stage stage;
    float sum = 0;
    stage.scene->schedule("tick", 0.25f, [&](float elapsed) { sum += elapsed; });
    stage.run(100);
    // The first tick tells 0.3 seconds, so the one at 0.5 may tell only 0.2. Telling 0.3 for all
    // forty would make 12. The tolerance is the time since the last tick.
    EXPECT_NEAR(sum, 10, 0.25f);
}

TEST(Time, ACallbackMayEndItsTarget) {
    Stage stage;
    auto& scheduler = Scheduler::instance();
    int calls = 0;
    // Only its address matters: the scheduler takes it as the key for the timers.
    int target = 0;
    scheduler.schedule(&target, "a", 0, [&](float) {
        ++calls;
        scheduler.unscheduleAll(&target);
    });
    scheduler.schedule(&target, "b", 0, [&](float) { ++calls; });
    stage.run(3);
    // The second timer was due in the same frame, but was cancelled before its turn.
    EXPECT_EQ(calls, 1);
    scheduler.schedule(&target, "c", 0, [&](float) { ++calls; });
    scheduler.pause(&target);
    stage.run(2);
    scheduler.resume(&target);
    stage.run(1);
    // The scheduler outlives this test, and its callbacks refer to local variables.
    scheduler.unscheduleAll(&target);
    EXPECT_EQ(calls, 2);
}

TEST(Time, ADelayOfNothingActsOnTheNextFrame) {
    Stage stage;
    bool done = false;
    stage.scene->scheduleOnce("start", 0, [&](float) {
        stage.scene->runAction(act::sequence({act::delay(0), act::call([&] { done = true; })}));
    });
    stage.run(1);
    // An action started by a timer waits for the next frame, and the empty delay then costs no
    // frame of its own.
    EXPECT_FALSE(done);
    stage.run(1);
    EXPECT_TRUE(done);
}
