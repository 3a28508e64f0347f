#include <gtest/gtest.h>

#include "Folder.h"
#include "common/LayoutConfigManager.h"
#include "common/UIManger.h"
#include "engine/Clock.h"
#include "engine/Director.h"

using namespace Common;

namespace {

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
    explicit TestWindow(int& closed) : UIWindow("TestWindow"), closed_(closed) {}
    bool initUI() override { return buildLayout(kRows) != nullptr; }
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
    ~WindowTest() override { engine::Director::instance().reset(); }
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
    EXPECT_EQ(widget("Box")->position(), (engine::Vec2{960, 540}));
    EXPECT_FLOAT_EQ(widget("Coins")->scale(), 0.5f);
    tap(button->nodeToWorld({25, 25}));
    EXPECT_EQ(closed, 1);

    window->removeFromParent();
    EXPECT_FALSE(widget("Close"));
    MessageCenter::getInstance().sendMessage(1);
    engine::Clock::advance(1);
    MessageCenter::getInstance().update(0);
    EXPECT_EQ(closed, 1);
}

// Two windows share names: what the first has stays its own when the second goes.
TEST_F(WindowTest, AWindowTakesOnlyItsOwnAlong) {
    int first = 0, second = 0;
    scene->addChild(engine::make<TestWindow>(first));
    auto* other = engine::make<TestWindow>(second);
    scene->addChild(other);
    const auto* button = widget<engine::Button>("Close");
    other->removeFromParent();
    EXPECT_EQ(widget("Close"), button);
    tap(button->nodeToWorld({25, 25}));
    EXPECT_EQ(first, 1);
    EXPECT_EQ(second, 0);
}

TEST_F(WindowTest, StatisticsNameTheButtonByItsPlace) {
    auto* shop = engine::Node::create();
    auto* inner = engine::Node::create();
    auto* button = engine::Node::create();
    shop->addChild(inner, 0, "ShopBG");
    inner->addChild(button, 0, "Close.png_up");
    EXPECT_EQ(statisticsPath(*button), "ShopBG/Close");
}

TEST_F(WindowTest, LayoutFilesComeBackAsTheyWereSaved) {
    folder.add("Layout.fbs",
               *engine::FileUtils::instance().read(std::string(SOURCE_FOLDER) + "/common/Layout.fbs"));
    const auto tree = layoutTree("TestWindow", kRows);
    folder.files.addSearchPath(folder.path + "written");
    for (const bool raw : {false, true}) {
        LayoutConfigManager::setConfigBinaryState(raw);
        ASSERT_TRUE(LayoutConfigManager::saveLayoutConfig("TestWindow", *tree));
        const auto read = LayoutConfigManager::loadLayoutConfig("TestWindow");
        ASSERT_TRUE(read);
        ASSERT_EQ(read->node_child.size(), 2u);
        const auto& close = *read->node_child[0];
        EXPECT_EQ(close.node_name, "Close");
        EXPECT_EQ(close.pos, (engine::Vec2{500, 0}));
        EXPECT_EQ(close.callback_name, "Close_btn_Event");
        EXPECT_EQ(close.scale, 1);
        EXPECT_TRUE(close.visible);
    }
    folder.add("written/UICfg/Broken.ui", "\xff\xff\xff\x7f nonsense");
    EXPECT_FALSE(LayoutConfigManager::loadLayoutConfig("Broken"));
    LayoutConfigManager::setConfigBinaryState(false);
    EXPECT_FALSE(LayoutConfigManager::loadLayoutConfig("Broken"));
    EXPECT_FALSE(LayoutConfigManager::loadLayoutConfig("None"));
}
