/*
 * Builds a small window from a constant table of rows, taps it through the event dispatcher, and
 * checks which widgets, messages and callbacks remain once it is gone. The fixture switches to
 * virtual time and puts up a fresh scene, to which the tapping tests add their windows first. The
 * same table also becomes a layout tree that is saved and loaded again; those tests call addSchema
 * before they save.
 */
#include <gtest/gtest.h>

#include "Folder.h"
#include "common/LayoutConfigManager.h"
#include "common/UIWindow.h"
#include "common/spare/Orders.h"
#include "engine/Clock.h"
#include "engine/Director.h"

using namespace Common;

namespace {

// Close asks for x 500 in a Box 400 wide, and the first test expects that to end as 0.
constexpr LayoutRow kRows[] = {
    {.node = "Box", .type = UI_LAYOUT, .layout = LAYOUT_CENTER, .size = {400, 200}},
    {.node = "Close",
     .parent = "Box",
     .type = UI_BUTTON,
     .layout = LAYOUT_EDGE,
     .welt = WELT_RIGHT,
     .pos = {500, 0},
     .callback = "Close_btn_Event",
     .size = {50, 50}},
    {.node = "Coins", .parent = "Box", .type = UI_BITMAP_TEXT, .params = {"12", "none.fnt"}},
};

struct TestWindow : UIWindow {
    // The counter belongs to the test and is held by reference, so neither message 1 nor a tap may
    // reach the window after the test body has returned.
    explicit TestWindow(int& closed) : UIWindow("TestWindow"), closed_(closed) {}
    bool initUI() override { return buildLayout(kRows) != nullptr; }
    // The message and the button raise the same counter, so one number shows whether either
    // handler outlived the window.
    bool initMsg() override {
        regMessage(1, [this](const Telegram&) { ++closed_; });
        return true;
    }
    bool bindUICallback() override {
        onReleased("Close_btn_Event", [this] { ++closed_; });
        return true;
    }
    int& closed_;
};

struct WindowTest : testing::Test {
    WindowTest() {
        engine::Clock::useVirtualTime(0);
        scene = engine::Scene::create();
        engine::Director::instance().replaceScene(scene);
        engine::Director::instance().frame(0);
    }
    // The director lets go first, while the scene and the folder still exist; the members follow
    // in reverse order, the folder last.
    ~WindowTest() override { engine::Director::instance().reset(); }
    // Both touches fall on the same point, in world coordinates, with no move between them.
    void tap(engine::Vec2 place) {
        auto& dispatcher = engine::EventDispatcher::instance();
        dispatcher.touch(engine::TouchEventType::BEGAN, place);
        dispatcher.touch(engine::TouchEventType::ENDED, place);
    }
    Folder folder;
    engine::Ptr<engine::Scene> scene;
};

}  // namespace

TEST_F(WindowTest, ShowsItsTableAndLeavesNothingBehind) {
    int closed = 0;
    auto* window = engine::make<TestWindow>(closed);
    scene->addChild(window);
    const auto* button = widget<engine::Button>("Close");
    ASSERT_TRUE(button);
    EXPECT_EQ(button->position().x, 0);  // beyond the edge is at the edge
    // The middle of a stage of 1920 by 1080.
    EXPECT_EQ(widget("Box")->position(), (engine::Vec2{960, 540}));
    EXPECT_FLOAT_EQ(widget("Coins")->scale(), 0.5f);
    // The button is 50 by 50, so {25, 25} is its middle.
    tap(button->nodeToWorld({25, 25}));
    EXPECT_EQ(closed, 1);

    window->removeFromParent();
    EXPECT_FALSE(widget("Close"));
    // A handler left behind could run at once or when the centre is updated later; either would
    // make the count 2.
    MessageCenter::getInstance().sendMessage(1);
    engine::Clock::advance(1);
    MessageCenter::getInstance().update(0);
    EXPECT_EQ(closed, 1);
}

// Two windows share names: what the first has stays its own when the second goes.
TEST_F(WindowTest, AWindowTakesOnlyItsOwnAlong) {
    int first = 0, second = 0;
    auto* window = engine::make<TestWindow>(first);
    scene->addChild(window);
    // Held by a Ptr because the loop below still needs it as an owner after it has left the scene.
    const engine::Ptr<TestWindow> other = engine::make<TestWindow>(second);
    scene->addChild(other);
    const auto* button = widget<engine::Button>("Close");
    other->removeFromParent();
    EXPECT_EQ(widget("Close"), button);
    tap(button->nodeToWorld({25, 25}));
    EXPECT_EQ(first, 1);
    EXPECT_EQ(second, 0);

    // Unbinding for the second window must leave the first one's callback alone, so the tap takes
    // first from 1 to 2. Unbinding for the first window then silences the button, and the second
    // tap leaves it at 2.
    for (const UIWindow* owner : {other.get(), window}) {
        CallbackManger::getInstance()->unbindCallback("Close_btn_Event", owner);
        tap(button->nodeToWorld({25, 25}));
        EXPECT_EQ(first, 2);
    }
}

TEST_F(WindowTest, AStoredLayoutThatHidesWidgetsFromTheWindowIsNotUsed) {
    folder.addSchema();
    const auto stored = layoutTree("TestWindow", kRows);
    // With auto_reg off, a window built from this stored tree would not offer Close to the lookup.
    // Finding it shows that the rows were used instead.
    stored->node_child[0]->auto_reg = false;
    ASSERT_TRUE(LayoutConfigManager::saveLayoutConfig("TestWindow", *stored));
    int closed = 0;
    const engine::Ptr<TestWindow> window = engine::make<TestWindow>(closed);
    EXPECT_TRUE(widget("Close"));
}

TEST_F(WindowTest, MakesWidgetsWithoutALayoutToo) {
    const s_Order text = produceUI(UI_TEXT, {"Hello", "Arial", "30"}, "Greeting",
                                   [](engine::Widget& widget) { widget.setPosition(7, 8); });
    ASSERT_TRUE(text.widget);
    EXPECT_EQ(dynamic_cast<engine::Text*>(text.widget)->text(), "Hello");
    EXPECT_EQ(text.widget->position(), (engine::Vec2{7, 8}));
    // A type without a widget gives an empty order, yet it still uses up the next id.
    const s_Order none = produceUI(static_cast<UI_WIDGET_TYPE>(15), {}, "None");
    EXPECT_FALSE(none.widget);
    EXPECT_EQ(none.id, text.id + 1);
}

TEST_F(WindowTest, StatisticsNameTheButtonByItsPlace) {
    auto* shop = engine::Node::create();
    auto* inner = engine::Node::create();
    auto* button = engine::Node::create();
    shop->addChild(inner, 0, "ShopBG");
    inner->addChild(button, 0, "Close.png_up");
    // The unnamed top node adds nothing to the path, and "Close.png_up" is cut down to "Close".
    EXPECT_EQ(statisticsPath(*button), "ShopBG/Close");
}

namespace {

// Children are compared by number alone, so a caller has to go down the tree itself. A field
// missing here is not covered by the round trip.
auto fieldsOf(const s_LayoutInfo& node) {
    return std::tuple(
        std::tuple(node.group_name, node.node_name, node.callback_name, node.params, node.param_count),
        std::tuple(node.node_type, node.welt_type, node.layout_type, node.res_type, node.zorder),
        std::tuple(node.pos, node.rotation, node.size, node.scale, node.anchor),
        std::tuple(node.flip_x, node.flip_y, node.visible, node.auto_reg, node.editable),
        std::tuple(node.layout_value, node.content_strategy, node.content_size, node.node_child.size()));
}

}  // namespace

TEST_F(WindowTest, LayoutFilesComeBackAsTheyWereSaved) {
    folder.addSchema();
    const auto tree = layoutTree("TestWindow", kRows);
    s_LayoutInfo odd;  // nothing is as in a new node
    odd.group_name = "Odd \"group\"";
    odd.node_name = "按钮";
    odd.callback_name = "Odd_btn_Event";
    odd.params = {"a", "b\nc", "", "d", "e"};
    odd.node_type = UI_SLIDER, odd.welt_type = WELT_TOP, odd.layout_type = LAYOUT_EDGE;
    odd.res_type = RES_FRAME, odd.zorder = -3, odd.param_count = 5;
    odd.pos = {-0.125f, 1234.5f}, odd.size = {1, 2}, odd.anchor = {0, 1}, odd.content_size = {3, 4};
    odd.rotation = -90, odd.scale = 0.35f, odd.layout_value = 5, odd.content_strategy = 6;
    odd.flip_x = odd.flip_y = true;
    odd.visible = odd.auto_reg = odd.editable = false;
    // The tree gets a copy, which leaves odd itself to compare with what is read back.
    tree->node_child[0]->add_node_child(std::make_shared<s_LayoutInfo>(odd));
    // The state is set before saving, so a file is written and read in the same one.
    for (const bool raw : {false, true}) {
        LayoutConfigManager::setConfigBinaryState(raw);
        ASSERT_TRUE(LayoutConfigManager::saveLayoutConfig("TestWindow", *tree));
        const auto read = LayoutConfigManager::loadLayoutConfig("TestWindow");
        ASSERT_TRUE(read);
        EXPECT_EQ(fieldsOf(*read), fieldsOf(*tree));
        EXPECT_EQ(fieldsOf(*read->node_child[0]), fieldsOf(*tree->node_child[0]));
        EXPECT_EQ(fieldsOf(*read->node_child[0]->node_child[0]), fieldsOf(odd));
    }
    EXPECT_FALSE(LayoutConfigManager::saveLayoutConfig("../Outside", *tree));
    // The loop leaves the binary state on, so the broken file is tried that way first and then
    // with it off.
    folder.add("written/UICfg/Broken.ui", "\xff\xff\xff\x7f nonsense");
    EXPECT_FALSE(LayoutConfigManager::loadLayoutConfig("Broken"));
    LayoutConfigManager::setConfigBinaryState(false);
    EXPECT_FALSE(LayoutConfigManager::loadLayoutConfig("Broken"));
    EXPECT_FALSE(LayoutConfigManager::loadLayoutConfig("None"));
}
