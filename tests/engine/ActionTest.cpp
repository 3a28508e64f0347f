/*
 * Runs actions on nodes of a small stage, frame by frame, and compares where the nodes stand with
 * numbers worked out by hand. A table covers single actions at a chosen moment, and the later
 * tests cover overlapping moves, stopping, and loops without length.
 */
#include "engine/Actions.h"

#include <gtest/gtest.h>

#include "Stage.h"

using namespace engine;

namespace {

// The defaults are the state in which the node starts, so a row names just what its action
// changes. As make is a plain function pointer, its lambdas can't capture anything.
struct Case {
    const char* what;
    Action* (*make)();
    float share;  // of one second
    Vec2 position;
    float scale = 1;
    float rotation = 0;
    int opacity = 100;
};

}  // namespace

// Each runs for one second on a node at (100, 100) with opacity 100.
TEST(Actions, StandWhereTheyShould) {
    const Case cases[] = {
        {"move by",
         [] {
             return act::moveBy(1, {50, 0});
         },
         0.5f,
         {125, 100}},
        {"move to",
         [] {
             return act::moveTo(1, {0, 0});
         },
         1,
         {0, 0}},
        {"scale", [] { return act::scaleTo(1, 3); }, 0.5f, {100, 100}, 2},
        {"rotate by", [] { return act::rotateBy(1, 360); }, 0.5f, {100, 100}, 1, 180},
        {"fade out", [] { return act::fadeOut(1); }, 0.5f, {100, 100}, 1, 0, 50},
        {"fade in", [] { return act::fadeIn(1); }, 1, {100, 100}, 1, 0, 255},
        {"jump",
         [] {
             // Halfway through, the node is at the top of the jump: 100 + 80 = 180.
             return act::jumpTo(1, {200, 100}, 80);
         },
         0.5f,
         {150, 180}},
        {"jump ends",
         [] {
             return act::jumpTo(1, {200, 100}, 80, 3);
         },
         1,
         {200, 100}},
        {"bezier",
         [] {
             // The control points are absolute. At one half the weights are 1, 3, 3 and 1 eighths,
             // so y is (100 + 600 + 600 + 100) / 8 = 175.
             return act::bezierTo(1, {100, 200}, {200, 200}, {200, 100});
         },
         0.5f,
         {150, 175}},
        {"ease in",
         [] {
             // Half the time squared is 0.25, so 25 of the 100 units are done.
             return act::easeIn(act::moveBy(1, {100, 0}), 2);
         },
         0.5f,
         {125, 100}},
        {"ease out",
         [] {
             // The opposite curve: the square root of 0.25 is 0.5, so 50 units are done after a
             // quarter of the time.
             return act::easeOut(act::moveBy(1, {100, 0}), 2);
         },
         0.25f,
         {150, 100}},
        {"back out",
         [] {
             return act::backOut(act::moveBy(1, {100, 0}));
         },
         1,
         {200, 100}},
        {"exponential",
         [] {
             return act::exponentialInOut(act::moveBy(1, {100, 0}));
         },
         0.5f,
         {150, 100}},
        {"elastic",
         [] {
             return act::elasticOut(act::moveBy(1, {100, 0}));
         },
         1,
         {200, 100}},
        {"repeat",
         [] {
             // The three rounds end after 0.75 seconds, and the node then stays at 130.
             return act::repeat(act::moveBy(0.25f, {10, 0}), 3);
         },
         1,
         {130, 100}},
        {"repeat no time",
         [] {
             return act::repeat(act::moveBy(0.25f, {10, 0}), 0);
         },
         1,
         {100, 100}},
        {"together",
         [] {
             return act::spawn({act::moveBy(1, {10, 0}), act::fadeTo(1, 0)});
         },
         1,
         {110, 100},
         1,
         0,
         0},
        {"in turn",
         [] {
             // At 0.75 the first move is complete and the second is half done, which gives 10
             // across and 5 up.
             return act::sequence({act::moveBy(0.5f, {10, 0}), act::moveBy(0.5f, {0, 10})});
         },
         0.75f,
         {110, 105}},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(test.what);
        Stage stage;
        Node* node = Node::create();
        node->setPosition(100, 100);
        node->setOpacity(100);
        stage.scene->addChild(node);
        // A clone is run, so the table also checks that copies keep their settings.
        node->runAction(test.make()->clone());
        // Adding 0.5 rounds to the nearest whole frame: a share of 0.25 becomes 25 frames of 0.01
        // seconds.
        stage.run(static_cast<int>(test.share * 100 + 0.5f), 0.01f);
        EXPECT_NEAR(node->position().x, test.position.x, 0.6f);
        EXPECT_NEAR(node->position().y, test.position.y, 0.6f);
        EXPECT_NEAR(node->scale(), test.scale, 0.02f);
        EXPECT_NEAR(node->rotation(), test.rotation, 1);
        EXPECT_NEAR(node->opacity(), test.opacity, 2);
    }
}

TEST(Actions, TwoRelativeMovesAddUp) {
    Stage stage;
    Node* node = Node::create();
    stage.scene->addChild(node);
    node->runAction(act::moveBy(0.5f, {0, 100}));
    stage.run(2);
    // The first move is still under way here. Both have to add their own steps to the position,
    // +100 and -100, to end at 0; an action that set the position from its own start would wipe
    // out the other.
    node->runAction(act::easeOut(act::moveBy(0.5f, {0, -100}), 10));
    stage.run(10);
    EXPECT_NEAR(node->position().y, 0, 0.01f);
}

TEST(Actions, StopByTagAndLeaveTheRest) {
    Stage stage;
    int calls = 0;
    Node* node = Node::create();
    Node* child = Node::create();
    stage.scene->addChild(node);
    node->addChild(child);
    // Makes a new action for each call, since three of them run independently below.
    const auto later = [&] { return act::sequence({act::delay(0.2f), act::call([&] { ++calls; })}); };
    node->runAction(later(), 999);
    node->runAction(later());
    EXPECT_EQ(node->runningActions(), 2u);
    node->stopActionsByTag(999);
    EXPECT_EQ(node->runningActions(), 1u);
    child->runAction(later());
    node->schedule("tick", 0.3f, [&](float) { calls += 10; });
    // Stops the node's remaining action but neither the child's nor the schedule. The child then
    // adds 1 and the tick adds 10, hence 11.
    node->stopAllActions();
    stage.run(4);
    EXPECT_EQ(calls, 11);
}

TEST(Actions, AnEndlessRoundWithoutLengthLetsTheFrameEnd) {
    Stage stage;
    int rounds = 0;
    // A round takes no time, so the loop must give up after one round per frame; otherwise the
    // first frame would not end.
    stage.scene->runAction(act::forever(act::call([&] { ++rounds; })));
    stage.run(5);
    EXPECT_EQ(rounds, 5);
}
