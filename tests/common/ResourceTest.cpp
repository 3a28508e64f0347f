/*
 * Checks how sheets and pictures are loaded, counted, shared between scenes and released. The
 * fixture writes small sheets that use one real picture, together with the lists that name them,
 * and loads() runs frames until the cache reports that everything has arrived. Cache, loader and
 * texture store are shared by the process, so a test resets the counts and removes what it loaded.
 * Whether a sheet is there is seen by its frame, which bears the sheet's name with ".png".
 */
#include <gtest/gtest.h>

#include <thread>

#include "Folder.h"
#include "common/ResourceCache.h"
#include "common/spare/ResourceHelpers.h"
#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/SpriteFrame.h"
#include "engine/Texture2D.h"

using namespace Common;

namespace {

// 4 by 2 red pixels
constexpr unsigned char kPicture[] = {137, 80,  78,  71, 13, 10, 26,  10, 0,  0,  0,  13,  73,  72,  68,
                                      82,  0,   0,   0,  4,  0,  0,   0,  2,  8,  6,  0,   0,   0,   127,
                                      168, 125, 99,  0,  0,  0,  18,  73, 68, 65, 84, 120, 218, 99,  248,
                                      207, 192, 240, 31, 25, 51, 160, 11, 0,  0,  15, 33,  15,  241, 254,
                                      69,  20,  99,  0,  0,  0,  0,   73, 69, 78, 68, 174, 66,  96,  130};

// The size is given because the data contains zero bytes, which would end a C string early.
std::string picture() { return {reinterpret_cast<const char*>(kPicture), sizeof kPicture}; }

// The lists are read once in a run, so every test finds the same ones.
struct ResourceTest : testing::Test {
    // Writes the same files before each test. What the lists say must not differ between tests,
    // because only the first reading counts.
    ResourceTest() {
        engine::Clock::useVirtualTime(0);
        // Maps asked names to stored ones. Sheet and picture get different names, x1 and x2, so a
        // mix-up of the two would show.
        folder.add(
            "resname.json",
            R"([{"key": "mapped0.plist", "value": "x1.plist"}, {"key": "mapped0.webp", "value": "x2.webp"}])");
        folder.add("json/common.json", R"(["LobyScene_LoginScene_", "LobyScene_GameScene_"])");
        // The second sheet has no file: a listed name that can't be found must not stop a scene
        // from loading.
        folder.add("json/sceneTo%.json", R"({"AutoCommon": ["always.plist", "nowhere.plist"]})");
        addSheet("x1", "x2");
        for (const char* name : {"LobyScene", "LobyScene_LoginScene_0", "LobyScene_LoginScene_1",
                                 "LobyScene_GameScene_0", "always", "theme0", "theme1", "theme2", "both"}) {
            addSheet(name, name);
        }
    }
    // Writes a sheet with a single frame that covers the whole picture of 4 by 2 pixels. The
    // picture's name is separate because the mapped sheet needs another one.
    void addSheet(const std::string& name, const std::string& pictureName) const {
        folder.add(name + ".plist",
                   "<plist><dict><key>frames</key><dict><key>" + name +
                       ".png</key><dict><key>frame</key><string>{{0,0},{4,2}}</string><key>offset</key>"
                       "<string>{0,0}</string><key>sourceSize</key><string>{4,2}</string></dict></dict></"
                       "dict></plist>");
        folder.add(pictureName + ".webp", picture());
    }
    // Whether the loading screen ends.
    bool loads() const {
        // The pause gives loading outside the frame some real time. After 5000 rounds it gives up
        // and returns false.
        for (int i = 0; i < 5000 && !cache.IsLoadingComplete(); ++i) {
            engine::Director::instance().frame(0.1f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return cache.IsLoadingComplete();
    }
    static bool has(const char* frame) { return engine::FrameCache::instance().find(frame); }

    Folder folder;
    ResourceCache& cache = ResourceCache::getInstance();
};

}  // namespace

TEST_F(ResourceTest, OnlyLoadsThatBeganAreWaitedFor) {
    cache.ClearResCount();
    EXPECT_TRUE(cache.IsLoadingComplete());
    // A name without a file is refused at once and isn't counted, otherwise the loading screen
    // would wait for it forever.
    EXPECT_FALSE(cache.AddResource("nowhere.plist", "Test"));
    EXPECT_EQ(cache.GetLoadTotalCount(), 0);

    folder.add("broken.webp", "no picture");
    EXPECT_TRUE(cache.AddResource("theme.plist", "Test"));  // a group of three
    EXPECT_TRUE(cache.AddResource("broken.webp", "Test"));
    EXPECT_TRUE(cache.AddResource("theme1.plist", "Test"));  // one of them again
    // Three sheets of the group, the broken picture and the repeated sheet: 3 + 1 + 1. A repeat
    // counts again although it is the same sheet.
    EXPECT_EQ(cache.GetLoadTotalCount(), 5);
    EXPECT_FALSE(cache.IsLoadingComplete());
    EXPECT_TRUE(loads());
    // The broken picture counts as done too, since a failed load must not keep the screen open.
    EXPECT_EQ(cache.GetLoadedCount(), 5);
    EXPECT_TRUE(has("theme2.png"));

    // The group was added as "theme.plist" and is removed as "theme%d.plist": both names stand for
    // the same three sheets.
    for (const char* name : {"theme%d.plist", "broken.webp"})
        cache.RemoveResource(name);
    EXPECT_FALSE(has("theme2.png"));
    EXPECT_FALSE(cache.IsCached("theme2.plist"));
}

TEST_F(ResourceTest, LoadsOfAnEarlierSceneDontCount) {
    cache.ClearResCount();
    cache.AddResource("theme0.plist", "Old");
    cache.AddResource("theme1.plist", "Old");
    // Begins a new count while the two old loads may still be under way. When they arrive, they
    // must not raise the new count, which stays at 2 although three different sheets were asked
    // for.
    cache.ClearResCount();
    cache.AddResource("theme1.plist", "New");
    cache.AddResource("theme2.plist", "New");
    EXPECT_TRUE(loads());
    EXPECT_EQ(cache.GetLoadedCount(), 2);
    EXPECT_TRUE(has("theme1.png") && has("theme2.png"));
    // Lets go of the whole group, theme0 from the earlier scene included.
    cache.RemoveResource("theme.plist");
}

TEST_F(ResourceTest, StoredNamesAreUsedForSheetAndPicture) {
    cache.ClearResCount();
    // The name becomes mapped0.plist as a group of one, and the list turns that into x1.plist with
    // the picture x2.webp.
    EXPECT_TRUE(cache.AddResource("mapped.plist", "Test"));
    EXPECT_TRUE(loads());
    EXPECT_TRUE(has("x1.png"));
    EXPECT_TRUE(engine::TextureCache::instance().find("x2.webp"));
    cache.RemoveResource("mapped.plist");
    EXPECT_FALSE(engine::TextureCache::instance().find("x2.webp"));
}

TEST_F(ResourceTest, AChangeOfSceneKeepsWhatTheNextNeeds) {
    auto& loader = AutoResourceLoader::getInstance();
    // Changes to the next scene, waits for it and returns the frames that are there, in the fixed
    // order of the list below and each followed by a blank.
    const auto change = [&](const std::string& next, std::vector<std::string> extra) {
        loader.SetCustomRes(std::move(extra));
        loader.beginSceneLoad(next);
        EXPECT_TRUE(loads()) << next;
        std::string there;
        for (const char* name :
             {"LobyScene", "LobyScene_LoginScene_1", "LobyScene_GameScene_0", "always", "theme2", "both"}) {
            if (has((std::string(name) + ".png").c_str())) there += std::string(name) + ' ';
        }
        return there;
    };
    // The lobby brings its own sheet and those of both listed groups, besides the common one and
    // the extra one.
    EXPECT_EQ(change("LobyScene", {"both.plist"}),
              "LobyScene LobyScene_LoginScene_1 LobyScene_GameScene_0 always both ");
    // What the lobby alone needed is gone. "both" is asked for by both scenes and stays, and
    // theme2 comes with its group.
    EXPECT_EQ(change("GameScene", {"both.plist", "theme.plist"}),
              "LobyScene_GameScene_0 always theme2 both ");
    // Without extra sheets, "both" and the theme group are released as well.
    EXPECT_EQ(change("LoginScene", {}), "LobyScene_LoginScene_1 always ");
}

// Who goes from one room straight to another has left the first one's pack already.
TEST_F(ResourceTest, WhatCanNoLongerBeFoundIsLetGoToo) {
    // The sheet lies in a subfolder, so its short name "own.plist" is found only while that folder
    // is a search path.
    addSheet("pack/own", "pack/own");
    const auto paths = folder.files.searchPaths();
    auto& loader = AutoResourceLoader::getInstance();
    loader.SetCustomRes({"own.plist"});
    folder.files.addSearchPath("pack");
    loader.beginSceneLoad("GameScene");
    EXPECT_TRUE(loads() && has("pack/own.png"));

    // The sheet is no longer wanted, and the search path goes before the change of scene. Its name
    // now leads to no file, so it can be released only by what was noted when it was loaded.
    loader.SetCustomRes({});
    folder.files.setSearchPaths(paths);
    loader.beginSceneLoad("GameScene");
    EXPECT_FALSE(has("pack/own.png"));
    EXPECT_FALSE(cache.IsCached("own.plist"));
    // The picture was stored under its full path, so it has to be looked for under that one.
    EXPECT_FALSE(engine::TextureCache::instance().find(folder.path + "pack/own.webp"));
}

TEST_F(ResourceTest, NamesStandForOneFileOrAGroup) {
    // The count is that of a sheet group: 3 for theme0 to theme2. Single files, the picture group
    // and unknown names give 0.
    for (const auto& [name, type, count] : {std::tuple{"theme1.plist", RES_PLIST, 0},
                                            {"theme.plist", RES_PLIST_GROUP, 3},
                                            {"theme%d.webp", RES_TEXTURE_GROUP, 0},
                                            {"both.webp", RES_TEXTURE, 0},
                                            {"nowhere.webp", RES_NONE, 0}}) {
        EXPECT_EQ(GetResourceType(name), type) << name;
        EXPECT_EQ(GetResourceCount(name), count) << name;
    }
}

TEST_F(ResourceTest, PictureNamesLoseTheirFolder) {
    // The folders go and the ending becomes ".webp". A name without an ending stays as it is.
    EXPECT_EQ(SpriteFactory::GenResName("single/x/y.png"), "y.webp");
    EXPECT_EQ(SpriteFactory::GenResName("abc"), "abc");
}

// A kept picture is told from a decoded one by its measures: the test keeps another.
TEST_F(ResourceTest, DecodedPicturesAreUsedOnlyWhenTheyFit) {
    auto& setting = CacheMgr::getInstance();
    // From here on decoded pixels are kept in the writable folder, with a second file beside them
    // that says what they belong to.
    setting.setCachable(true);
    auto& textures = engine::TextureCache::instance();
    const std::string source = folder.path + "theme0.webp";
    // The full path of the source is appended to "written/webp", so equal names from different
    // folders don't meet.
    const std::string kept = folder.path + "written/webp" + source;
    // Drops the picture from memory first, otherwise load() would return it without looking at the
    // kept files.
    const auto width = [&] {
        textures.remove("theme0.webp");
        return textures.load("theme0.webp")->pixelWidth();
    };
    EXPECT_EQ(width(), 4);
    // Raw pixels of four bytes each: 4 * 2 * 4 = 32.
    EXPECT_EQ(folder.files.read(kept + ".decode")->size(), 4u * 2 * 4);

    // The check line holds the size of the source file, then width and height. The planted picture
    // is 1 by 1, so a width of 1 proves that the kept pixels were used, and 4 that the source was
    // decoded again.
    const std::string length = std::to_string(picture().size());
    const std::string pixels(1 * 1 * 4, '\x7f');
    // Only the first row fits. The others have four bytes too many, a wrong source size, and no
    // check line.
    for (const auto& [check, data, expected] : {std::tuple{length + " 1 1\n", pixels, 1},
                                                {length + " 1 1\n", pixels + "more", 4},
                                                {"12 1 1\n", pixels, 4},
                                                {"", pixels, 4}}) {
        // Both files are written anew for each row, so whatever the previous load left there
        // doesn't matter.
        folder.files.write(kept + ".check.decode", check);
        folder.files.write(kept + ".decode", data);
        EXPECT_EQ(width(), expected) << check;
    }
    // Turning it off also deletes what was kept, and the picture comes from its source again.
    setting.setCachable(false);
    EXPECT_FALSE(folder.files.folderExists(folder.path + "written/webp"));
    EXPECT_EQ(width(), 4);
    textures.remove("theme0.webp");
}
