/*
 * Checks file lookup, saved settings, sprite sheets, textures and particles against real files in
 * a temporary folder. The fixture makes that folder the root for relative names and answers
 * picture loads through a hook, so no picture has to exist on disk. The engine objects used here
 * are shared instances that outlive a test, so paths and hooks are put back afterwards. Where time
 * matters, a test builds a Stage and runs it frame by frame, a tenth of a second each.
 */
#include "engine/Files.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <algorithm>

#include "Stage.h"
#include "engine/Particles.h"
#include "engine/SpriteFrame.h"

using namespace engine;

namespace {

// A resource folder of its own, in which every picture is 8 by 4 pixels.
class Files : public testing::Test {
  protected:
    Files() {
        files.setRoot(root);
        // An empty Image stands for a picture that can't be loaded. The others get 8 * 4 * 4 = 128
        // bytes, four to a pixel.
        setImageHook([](const std::string& path) {
            return path.ends_with("lost.png") ? Image{} : Image{8, 4, std::vector<uint8_t>(8 * 4 * 4)};
        });
    }
    ~Files() override {
        setImageHook(nullptr);
        files.setSearchPaths({});
        files.removeFolder(root);
    }
    // A failed assertion ends only this helper, not the test that called it.
    void write(const std::string& name, std::string_view text) {
        ASSERT_TRUE(files.write(root + name, text));
    }

    FileUtils& files = FileUtils::instance();
    // The process id keeps test programs that run side by side apart, and the closing slash lets
    // names be appended directly.
    const std::string root = testing::TempDir() + std::to_string(getpid()) + "-files/";
};

}  // namespace

TEST_F(Files, AreFoundByTheSearchPathsInTheirOrder) {
    write("common/a.txt", "common");
    write("pack/a.txt", "pack");
    write("json/sceneTo%.json", "percent");
    // No search path leads to the file yet, and a name that isn't found comes back unchanged.
    EXPECT_EQ(files.fullPath("a.txt"), "a.txt");
    files.setSearchPaths({"common", "json"});
    EXPECT_EQ(files.read("a.txt"), "common");
    // The path goes in front of the others, so the same name now gives pack's file instead of
    // common's.
    files.addSearchPath(root + "pack", true);
    EXPECT_EQ(files.read("a.txt"), "pack");
    EXPECT_EQ(files.read("sceneTo%.json"), "percent");
    // Asking before the file exists shows that a miss isn't remembered: the same name is found
    // once it is written.
    EXPECT_FALSE(files.exists("late#1.txt"));
    write("pack/late#1.txt", "");
    EXPECT_EQ(files.read("late#1.txt"), "");
    EXPECT_TRUE(files.folderExists("pack"));
    EXPECT_FALSE(files.exists("pack"));
}

TEST_F(Files, SettingsOutliveTheProgramOnceFlushed) {
    auto& settings = UserDefaults::instance();
    const std::string before = files.writablePath();
    // The length is given because the text holds a zero byte, at which a plain literal would end
    // after 14 characters. A backslash followed by n must also stay distinct from a real line
    // break.
    const std::string bytes("line\nand\ttab\\n\0end\r", 19);
    files.setWritablePath(root + "player");
    settings.setString("bytes\t", bytes);
    settings.setDouble("double", 0.1);
    settings.setInt("int", -7);
    settings.setBool("bool", true);
    settings.flush();
    settings.setInt("int", 8);  // lost with the crash

    // Changing the folder stands in for a restart: the values in memory are dropped, and the empty
    // folder yields the default 3.
    files.setWritablePath(root + "other");
    EXPECT_EQ(settings.getInt("int", 3), 3);
    files.setWritablePath(root + "player");
    EXPECT_EQ(settings.getString("bytes\t"), bytes);
    EXPECT_EQ(settings.getDouble("double"), 0.1);
    // The flushed -7 comes back, not the 8 that was set after the flush.
    EXPECT_EQ(settings.getInt("int"), -7);
    EXPECT_TRUE(settings.getBool("bool"));
    files.setWritablePath(before);
}

// The game tries again after every frame.
TEST_F(Files, AFullDiskIsToldOnce) {
    auto& settings = UserDefaults::instance();
    const std::string before = files.writablePath();
    // /dev/null is a device and not a folder, so no file can be created below it.
    files.setWritablePath("/dev/null/");
    settings.setInt("int", 1);
    testing::internal::CaptureStderr();
    for (int frame = 0; frame < 3; ++frame)
        settings.flush();
    EXPECT_EQ(testing::internal::GetCapturedStderr(),
              "the settings could not be written to /dev/null/settings.txt\n");
    files.setWritablePath(before);
}

TEST_F(Files, SheetsGiveTheirFramesAndTakeThemAway) {
    // The cut is 4 by 2 but the source size 10 by 6, so the reported size tells which was used.
    // Doubled it gives 20 by 12; the rotation must not swap the two.
    const auto sheet = [](const std::string& name) {
        return "<plist><dict><key>frames</key><dict><key>" + name +
               "</key><dict><key>frame</key><string>{{0,0},{4,2}}</string><key>offset</key><string>{1,0}</"
               "string>"
               "<key>rotated</key><true/><key>sourceSize</key><string>{10,6}</string></dict></dict>"
               "<key>metadata</key><dict><key>textureFileName</key><string>a.png</string></dict></dict></"
               "plist>";
    };
    write("coins_#0.plist", sheet("coin_%d.png"));
    write("more.plist", sheet("coin_%d.png"));
    auto& cache = FrameCache::instance();
    ASSERT_TRUE(cache.addSheet("coins_#0.plist"));
    ASSERT_TRUE(cache.find("coin_%d.png"));
    EXPECT_EQ(cache.find("coin_%d.png")->size(), (Size{20, 12}));  // untrimmed, two points a pixel
    // Both sheets use the same frame name, so removing the first must spare a frame that now
    // belongs to the second.
    ASSERT_TRUE(cache.addSheet("more.plist"));
    cache.removeSheet("coins_#0.plist");
    EXPECT_TRUE(cache.find("coin_%d.png"));  // the later sheet's
    cache.removeSheet("more.plist");
    EXPECT_FALSE(cache.find("coin_%d.png"));
    EXPECT_FALSE(cache.addSheet("none.plist"));
}

TEST_F(Files, APictureLoadedAsideAlwaysAnswersLater) {
    Stage stage;
    auto& cache = TextureCache::instance();
    const auto timesMissed = [] {
        const auto& names = TextureCache::missingNames();
        return std::count(names.begin(), names.end(), "lost.png");
    };
    std::string diary;
    for (const char* name : {"new.png", "lost.png", "new.png"}) {
        cache.loadAsync(name, [&diary](Texture2D* texture) { diary += texture ? "there " : "missing "; });
        // The callback never runs inside loadAsync, not even for a name that was asked for before.
        EXPECT_EQ(diary, "");
    }
    stage.run(2);
    EXPECT_EQ(diary, "there missing there ");
    // The name was missed again by no later load either: one entry stays one entry, so the list
    // doesn't grow with repeated tries.
    EXPECT_EQ(timesMissed(), 1);
    cache.load("lost.png");
    EXPECT_EQ(timesMissed(), 1);
    cache.removeUnused();
    EXPECT_FALSE(cache.find("new.png"));
}

TEST_F(Files, ParticlesEndAsTheirFileSays) {
    const auto spray = [](const char* duration) {
        return std::string(
                   "<plist><dict><key>maxParticles</key><integer>10</integer><key>duration</key><real>") +
               duration +
               "</real><key>particleLifespan</key><real>0.5</real><key>textureFileName</key>"
               "<string>a.png</string></dict></plist>";
    };
    write("once.plist", spray("1"));
    // A duration of -1 sprays until stop is called.
    write("endless.plist", spray("-1"));
    Stage stage;
    for (const char* name : {"once", "endless"}) {
        ParticleSystem* particles = ParticleSystem::create(std::string(name) + ".plist");
        ASSERT_TRUE(particles);
        particles->setRemoveWhenFinished(true);
        stage.scene->addChild(particles, 0, name);
    }
    // After 1.2 seconds the spraying, which lasts 1, is over, but particles born near its end live
    // until about 1.5. The next run reaches 2.0, when all are gone.
    stage.run(12);
    EXPECT_TRUE(stage.scene->childByName("once"));  // the last ones still fly
    stage.run(8);
    EXPECT_FALSE(stage.scene->childByName("once"));
    auto* endless = stage.scene->childByName<ParticleSystem>("endless");
    ASSERT_TRUE(endless);
    endless->stop();
    // stop ends only the spraying; 0.8 seconds outlast the 0.5 that the last particles live.
    stage.run(8);
    EXPECT_FALSE(stage.scene->childByName("endless"));
    EXPECT_FALSE(ParticleSystem::create("none.plist"));
}
