/*
 * Tests the editor that moves the widgets of a running window. The fixture opens a window built
 * from kRows and works it with touches, just as a user would, including the editor's own buttons
 * such as commom_ui_save. Opening the window again builds it anew from its rows and whatever was
 * saved, which shows whether a change lasted. The counter pressed tells whether a touch reached
 * the window itself and not the editor.
 */
#include <gtest/gtest.h>

#include "Folder.h"
#include "common/editor/DebugWindow.h"
#include "engine/Clock.h"
#include "engine/Director.h"

using namespace Common;
using engine::Vec2;

namespace {

// All parts share one size, parent and callback, so they differ only in how their place is worked
// out.
constexpr LayoutRow part(const char* name, LAYOUT_TYPE layout, Vec2 place, WELT_TYPE edge = WELT_NONE) {
    return {.node = name,
            .parent = "Box",
            .type = UI_IMAGE,
            .layout = layout,
            .welt = edge,
            .pos = place,
            .callback = "Part_btn_Event",
            .size = {60, 40}};
}
// Box comes first, as the parent of all the others, and one test relies on this to leave it out.
// The parts cover the absolute, fractional and centred layouts and each of the four edges.
constexpr LayoutRow kRows[] = {
    {.node = "Box", .type = UI_LAYOUT, .layout = LAYOUT_CENTER, .size = {1000, 600}},
    part("Free", LAYOUT_ABSOLUTE, {300, 300}),
    part("Share", LAYOUT_FRACTION, {0.7f, 0.5f}),
    part("Middle", LAYOUT_CENTER, {}),
    part("Left", LAYOUT_EDGE, {50, 0}, WELT_LEFT),
    part("Right", LAYOUT_EDGE, {50, 0}, WELT_RIGHT),
    part("Top", LAYOUT_EDGE, {500, 90}, WELT_TOP),
    part("Foot", LAYOUT_EDGE, {0, 90}, WELT_BOTTOM),
};

struct EditedWindow : UIWindow {
    explicit EditedWindow(int& pressed) : UIWindow("EditedWindow"), pressed_(pressed) {}
    bool initUI() override { return buildLayout(kRows) != nullptr; }
    bool bindUICallback() override {
        onReleased("Part_btn_Event", [this] { ++pressed_; });
        return true;
    }
    // Refers to the fixture's counter, so the count goes on when the window is built again.
    int& pressed_;
};

struct EditorTest : testing::Test {
    EditorTest() {
        engine::Clock::useVirtualTime(0);
        folder.addSchema();
        scene = engine::Scene::create();
        engine::Director::instance().replaceScene(scene);
        engine::Director::instance().frame(0);
        open();
    }
    ~EditorTest() override { engine::Director::instance().reset(); }

    void open() {
        // The old window has to leave first, because widgets are looked up by name and both
        // windows use the same names.
        if (window) window->removeFromParent();
        window = engine::make<EditedWindow>(pressed);
        scene->addChild(window);
    }
    void drag(const char* name, Vec2 way) {
        const engine::Size size = widget(name)->size();
        // Touches are given in world coordinates, so the middle of the widget is converted from
        // its own.
        const Vec2 from = widget(name)->nodeToWorld({size.width / 2, size.height / 2});
        auto& dispatcher = engine::EventDispatcher::instance();
        dispatcher.touch(engine::TouchEventType::BEGAN, from);
        // Two moves, halfway and all the way: for (30, -20) these are (15, -10) and (30, -20). A
        // tap has no way to go and so sends no move at all.
        for (const float part : {0.5f, 1.0f})
            if (way != Vec2{}) dispatcher.touch(engine::TouchEventType::MOVED, from + way * part);
        dispatcher.touch(engine::TouchEventType::ENDED, from + way);
    }
    void tap(const char* name) { drag(name, {}); }

    Folder folder;
    engine::Ptr<engine::Scene> scene;
    engine::Ptr<UIWindow> window;
    int pressed = 0;
};

}  // namespace

TEST_F(EditorTest, WhatWasMovedAndSavedIsBuiltThere) {
    const Vec2 way{30, -20};
    DebugManager::enterUIDebug();
    for (const LayoutRow& row : std::span(kRows).subspan(1)) {
        const Vec2 before = widget(row.node)->position();
        // The second drag has to start from where the first one ended, which makes (60, -40) in
        // all.
        for (int i = 0; i < 2; ++i)
            drag(row.node, way);
        EXPECT_EQ(widget(row.node)->position(), before + way * 2) << row.node;
    }
    tap("commom_ui_save");
    std::map<std::string, Vec2> places;
    // Noted before open(), which replaces these widgets. Box is included, since it must stay where
    // it was.
    for (const LayoutRow& row : kRows)
        places[row.node] = widget(row.node)->position();
    open();
    for (const LayoutRow& row : kRows) {
        // Unlike the drag above, this allows a small rounding error, as the place was saved and
        // worked out again.
        EXPECT_NEAR(widget(row.node)->position().x, places[row.node].x, 0.01f) << row.node;
        EXPECT_NEAR(widget(row.node)->position().y, places[row.node].y, 0.01f) << row.node;
    }
    // While the editor is on, drags and taps must not press the window's own widgets.
    EXPECT_EQ(pressed, 0);
}

TEST_F(EditorTest, ATapMarksAndTheWayOutLeavesAllAsItWas) {
    const Vec2 place = widget("Free")->position();
    const engine::Color3 red{255, 0, 0}, own = widget("Free")->color();
    DebugManager::enterUIDebug();
    tap("Free");
    EXPECT_EQ(widget("Free")->color(), red);
    tap("Free");
    EXPECT_EQ(widget("Free")->color(), own);
    // Marked a third time, so that the centring below has a widget to work on.
    tap("Free");
    tap("commom_ui_layout");
    tap("commom_ui_ch");
    // Half of the box's width of 1000; the height isn't touched by this button.
    EXPECT_EQ(widget("Free")->position(), (Vec2{500, place.y}));
    tap("commom_ui_reset");
    EXPECT_EQ(widget("Free")->position(), place);
    EXPECT_EQ(pressed, 0);

    tap("commom_ui_exit");
    EXPECT_FALSE(DebugManager::getDebugMode());
    // The mark from the third tap was still there, and leaving the editor has to take it off.
    EXPECT_EQ(widget("Free")->color(), own);
    tap("Free");
    EXPECT_EQ(pressed, 1);
}

TEST_F(EditorTest, AWindowMayCloseUnderTheFinger) {
    DebugManager::enterUIDebug();
    const Vec2 place = widget("Free")->worldPosition();
    auto& dispatcher = engine::EventDispatcher::instance();
    dispatcher.touch(engine::TouchEventType::BEGAN, place);
    window->removeFromParent();
    // The scene has let go of the window already; this drops the fixture's own hold on it. The
    // rest of the touch then arrives for a widget that is no longer on the screen.
    window = nullptr;
    engine::Director::instance().frame(0);
    dispatcher.touch(engine::TouchEventType::MOVED, place + Vec2{9, 9});
    dispatcher.touch(engine::TouchEventType::ENDED, place + Vec2{9, 9});
    // Saving with no window open must not throw the user out of the editor either.
    tap("commom_ui_save");
    EXPECT_TRUE(DebugManager::getDebugMode());
}
