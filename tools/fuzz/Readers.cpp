/*
 * Feeds arbitrary bytes to the program's file and data readers. The first byte of an input picks
 * an entry of a table, and the rest becomes the content, which most entries write to a file with a
 * fixed name before they load it. As those names come back with the next input, what was cached
 * under them is cleared between runs. The folder name holds the process id, so processes that run
 * side by side don't overwrite each other's files.
 */
#include <unistd.h>

#include <filesystem>
#include <string>

#include "bonus/BonusAnswer.h"
#include "common/LayoutConfigManager.h"
#include "common/ZipHelper.h"
#include "engine/Files.h"
#include "engine/Label.h"
#include "engine/LayoutFile.h"
#include "engine/Particles.h"
#include "engine/SpriteFrame.h"
#include "engine/Texture2D.h"
#include "skeleton/SkeletonAnimation.h"
#include "slot/ConfigDataLoader.h"

using namespace engine;

namespace {

// In memory: every input becomes a file.
const std::string kFolder = "/dev/shm/readers" + std::to_string(getpid()) + "/";
// The smallest figure that draws something: one bone, one slot and one attachment, all called "b"
// like the region in kAtlas, and an empty animation "a" for play to start. When one half of a
// figure is the input, the other half comes from these constants.
const std::string kBones = R"({"bones":[{"name":"b"}],"slots":[{"name":"b","bone":"b","attachment":"b"}],)"
                           R"("skins":{"default":{"b":{"b":{}}}},"animations":{"a":{}}})";
const std::string kAtlas = "\npage.png\nb\n  size: 8, 8\n  orig: 8, 8\n";

// Returns the full path, so that a call can stand right where a loader expects a file name.
std::string put(const std::string& name, const std::string& content) {
    FileUtils::instance().write(kFolder + name, content);
    return kFolder + name;
}

void play(const std::string& bones, const std::string& atlas) {
    const Ptr figure = skeleton::SkeletonAnimation::create(put("it.json", bones), put("it.atlas", atlas));
    if (!figure) return;
    figure->setAnimation(0, "a", true);
    // Three steps of half a second go past the mere loading, into the code that applies an
    // animation.
    for (int i = 0; i < 3; ++i)
        figure->update(0.5f);
}

// The first byte of an input chooses one; tools/fuzz/run names them by their place here.
constexpr void (*kReaders[])(const std::string&) = {
    [](const std::string& bytes) { decodeImage(bytes); },
    [](const std::string& bytes) { const Ptr layout = loadLayout(put("it.csb", bytes)); },
    [](const std::string& bytes) { play(bytes, kAtlas); },
    [](const std::string& bytes) { play(kBones, bytes); },
    [](const std::string& bytes) {
        const Ptr spray = ParticleSystem::create(put("it.plist", bytes));
        for (int i = 0; spray && i < 3; ++i)
            spray->update(0.5f);
    },
    [](const std::string& bytes) {
        FrameCache::instance().addSheet(put("sheet.plist", bytes));
        FrameCache::instance().clear();
    },
    [](const std::string& bytes) {
        const Ptr label = Label::createWithBitmapFont(put("it.fnt", bytes), "12,345 COINS\n$6");
    },
    [](const std::string& bytes) { praseJson(bytes, {}); },
    [](const std::string& bytes) {
        // Whatever was unpacked is removed again, so files of one archive can't be met by the
        // next.
        Common::ZipHelper::decompressZip(put("it.zip", bytes), kFolder + "zip/");
        std::filesystem::remove_all(kFolder + "zip");
    },
    [](const std::string& bytes) { Common::LayoutConfigManager::loadLayoutConfig(put("it.ui", bytes)); },
    [](const std::string& bytes) {
        // One input serves as all four files, so each of the loader's parsers sees the same bytes.
        for (const char* name : {"3x5.txt", "3x5_points.txt", "3x5_lineindexall.txt", "3x5_color.txt"})
            put(name, bytes);
        ConfigDataLoader loader;
        loader.addMatrixConfigFile(kFolder + "3x5.txt");
        loader.addMatrixPointsConfigFile(kFolder + "3x5_points.txt");
        loader.addLineMapConfigFile(kFolder + "3x5_lineindexall.txt");
        loader.addLineColorConfigFile(kFolder + "3x5_color.txt");
        loader.loadConfig();
    },
    [](const std::string& bytes) {
        // Settings are read anew when their folder changes.
        static bool isOther = false;
        // The flag flips with every call, so the folder always differs from the one of the call
        // before: a, b, a and so on.
        isOther = !isOther;
        FileUtils::instance().setWritablePath(kFolder + (isOther ? "a" : "b"));
        put(isOther ? "a/settings.txt" : "b/settings.txt", bytes);
        UserDefaults::instance().getInt("ResCache");
    },
};

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* bytes, size_t count) {
    if (count == 0) return 0;
    // The remainder keeps the index inside the table of twelve: a first byte of 14 gives 2, the
    // figure's bones. Adding or moving an entry changes what existing inputs reach.
    kReaders[bytes[0] % std::size(kReaders)]({bytes + 1, bytes + count});
    TextureCache::instance().clear();
    return 0;
}
