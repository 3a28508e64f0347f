/*
 * Checks where nodes end up in the world and in which order children stand. Positions follow from
 * anchor, scale, rotation and the parent's size, and are compared with a small tolerance for
 * rounding; the order follows from z and arrival.
 */
#include <gtest/gtest.h>

#include "Stage.h"
#include "engine/Widgets.h"

using namespace engine;

namespace {
void expectNear(Vec2 a, Vec2 b) {
    EXPECT_NEAR(a.x, b.x, 0.01f);
    EXPECT_NEAR(a.y, b.y, 0.01f);
}
}  // namespace

TEST(Place, WidgetsAreShiftedByTheirAnchorAndLayersAreNot) {
    Stage stage;
    Panel* panel = Panel::create({200, 100});
    panel->setPosition(500, 500);
    stage.scene->addChild(panel);
    // The anchor is the middle: 500 - 200 / 2 = 400 and 500 - 100 / 2 = 450.
    expectNear(panel->nodeToWorld({}), {400, 450});

    Layer* layer = Layer::create();
    layer->setPosition(960, 1080);
    layer->setAnchor({0.5f, 1});
    stage.scene->addChild(layer);
    expectNear(layer->nodeToWorld({}), {960, 1080});
    layer->setScale(0.5f);  // about the anchor, the middle of its upper edge
    // The anchor point 960, 1080 lands at position plus anchor, 1920, 2160, whatever the scale.
    // The corner lies half as far from it as before: 1920 - 480 = 1440 and 2160 - 540 = 1620.
    expectNear(layer->nodeToWorld({960, 1080}), {1920, 2160});
    expectNear(layer->nodeToWorld({}), {1440, 1620});
}

TEST(Place, FractionsFollowTheParentsSizeAndLetActionsMoveTheNode) {
    Stage stage;
    Node* child = Node::create();
    // The fraction is kept until a parent gives it a size: 0.5 * 400 = 200 and 0.25 * 200 = 50.
    child->setNormalizedPosition({0.5f, 0.25f});  // before there is a parent
    const Ptr<Panel> parent = Panel::create({400, 200});
    parent->addChild(child);
    expectNear(child->position(), {200, 50});
    child->setPosition(7, 7);
    stage.run(1);
    expectNear(child->position(), {7, 7});
    // A new size applies the fraction again and overrides the 7, 7, which frames alone leave
    // untouched.
    parent->setSize({800, 200});
    expectNear(child->position(), {400, 50});
}

TEST(Place, RotationIsClockwise) {
    Node* node = Node::create();
    node->setSize({100, 0});
    node->setRotation(90);
    // The y axis points up, so a clockwise quarter turn sends a point on the right downwards.
    expectNear(node->toParent().apply({100, 0}), {0, -100});
}

TEST(Order, ByZThenByArrivalAndItMayChange) {
    Stage stage;
    Node* parent = Node::create();
    const auto add = [&](const char* name, int z) { parent->addChild(Node::create(), z, name); };
    const auto order = [&] {
        std::string names;
        for (const auto& child : parent->children())
            names += child->name();
        return names;
    };
    add("b", 5);
    add("c", 5);
    add("a", -1);
    // A very large z must still sort last and not overflow.
    add("d", 99'999'999);
    EXPECT_EQ(order(), "abcd");
    parent->childByName("b")->setZOrder(6);
    EXPECT_EQ(order(), "acbd");
    add("a", 7);
    EXPECT_EQ(parent->childByName("a")->zOrder(), -1);  // the first match

    Node* kept = Node::create();
    // Adding without a z keeps the one the node already has.
    kept->setZOrder(3);
    parent->addChild(kept);
    EXPECT_EQ(kept->zOrder(), 3);
}
