/*
 * Checks that a layout file becomes a tree of nodes with the kinds, places and looks it names.
 * Each JSON text goes through a real temporary file, because loadLayout takes a path. Wrong single
 * values leave defaults behind, whereas a file that can't be read as a whole gives no tree.
 */
#include "engine/LayoutFile.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include "Stage.h"
#include "engine/Files.h"
#include "engine/Widgets.h"

using namespace engine;

namespace {

// The returned Ptr keeps the tree alive, since it has no parent. The file is gone before the tree
// is looked at, so nothing may be read from it later.
Ptr<Node> load(const std::string& json) {
    const std::string file = testing::TempDir() + std::to_string(getpid()) + "-layout.csb";
    FileUtils::instance().write(file, json);
    const Ptr<Node> root = loadLayout(file);
    FileUtils::instance().removeFile(file);
    return root;
}

}  // namespace

TEST(Layout, BuildsWhatTheFileSays) {
    Stage stage;
    const Ptr<Node> root = load(R"({"name": "root", "size": [800, 600], "children": [
        {"name": "box", "kind": "panel", "size": [200, 100], "position": [400, 300], "anchor": [0, 1],
         "clip": true, "scale": [2, 3], "rotation": 90, "z": -1, "opacity": 100, "color": "ff8000", "children": [
            {"name": "title", "kind": "text", "text": "Hello"},
            {"name": "close", "kind": "button", "title": "OK", "visible": false}]},
        {"name": "list", "kind": "scroll", "size": [100, 100], "inner": [100, 500], "children": [{"name": "item"}]},
        {"name": "bar", "kind": "bar", "percent": 30},
        {"name": "odd", "kind": "nobody knows", "position": "far", "scale": [1], "opacity": "full"}]})");
    ASSERT_TRUE(root);
    EXPECT_EQ(root->size(), (Size{800, 600}));
    const auto* box = root->findByName<Panel>("box");
    ASSERT_TRUE(box);
    EXPECT_EQ(box->position(), (Vec2{400, 300}));
    EXPECT_EQ(box->anchor(), (Vec2{0, 1}));
    EXPECT_EQ((Vec2{box->scaleX(), box->scaleY()}), (Vec2{2, 3}));
    EXPECT_EQ(box->rotation(), 90);
    EXPECT_EQ(box->zOrder(), -1);
    EXPECT_EQ(box->opacity(), 100);
    // The color is written in hex as red, green, blue: the middle pair 80 is 128.
    EXPECT_EQ(box->color().g, 128);
    EXPECT_TRUE(box->clips());
    EXPECT_EQ(root->findByName<Text>("title")->text(), "Hello");
    EXPECT_EQ(root->findByName<Button>("close")->title(), "OK");
    EXPECT_FALSE(root->findByName("close")->visible());
    // Children of a scroll view hang in its inner node, not in the view itself.
    EXPECT_EQ(root->findByName("item")->parent(), root->findByName<ScrollView>("list")->inner());
    EXPECT_EQ(root->findByName<LoadingBar>("bar")->percent(), 30);
    // An unknown kind still gives a node, and values of the wrong type are passed over: the place
    // stays 0, 0 and the opacity 255.
    const Node* odd = root->findByName("odd");
    ASSERT_TRUE(odd);
    EXPECT_EQ(odd->position(), (Vec2{0, 0}));
    EXPECT_EQ(odd->opacity(), 255);
}

TEST(Layout, ABrokenFileBuildsNothing) {
    // In turn an empty file, a list, an object without its closing brace and a bare number.
    for (const char* json : {"", "[]", R"({"name": "root")", "1"})
        EXPECT_FALSE(load(json)) << json;
    EXPECT_FALSE(loadLayout("none.csb"));
}
