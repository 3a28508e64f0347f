/*
 * Runs updates against a local server, from comparing two lists of files to the finished
 * installation. The site answers "request.php" with the current list and every other path with a
 * prepared page, and notes each request. Installed files and their list lie under "written/". A
 * test prepares both sides, starts an updater and moves the stage on until an event or callback
 * has been noted. The main rule checked is that an update takes place completely or changes
 * nothing.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "../engine/Site.h"
#include "../engine/Stage.h"
#include "Archive.h"
#include "common/MD5.h"
#include "common/spare/LocalUpdator.h"
#include "common/spare/UpdateCtrl.h"
#include "device/DesktopActivity.h"

using namespace Common;

namespace {

std::string digestOf(const std::string& content) {
    MD5 digest;
    digest.ComputMd5(content);
    return digest.GetMd5();
}

// A server with one list for all who ask, and the files that the list names.
struct UpdaterTest : testing::Test {
    // Puts the assets into the list as raw JSON, so a test can also write entries that are
    // incomplete or lead elsewhere.
    std::string listOf(int version, const std::string& assets) const {
        return R"({"url": ")" + site.root + R"(", "dataversion": )" + std::to_string(version) +
               R"(, "assets": {)" + assets + "}}";
    }
    void write(const std::string& name, const std::string& content) const {
        folder.add("written/" + name, content);
    }
    std::string written(const std::string& name) const {
        return folder.files.read(folder.path + "written/" + name).value_or("none");
    }
    // Takes a reference, because the text is filled by callbacks while the stage runs. After 200
    // steps it returns anyway, and the caller's comparison fails on the empty text.
    void await(const std::string& told) {
        for (int i = 0; i < 200 && told.empty(); ++i)
            stage.run(1);
    }

    Folder folder;
    Stage stage;
    std::string list;
    std::map<std::string, std::string> pages;
    std::vector<std::string> asked;
    // Stands last because its handler uses the members above, which must exist before the first
    // request and outlive the site.
    Site site{[this](const std::string& request) -> std::string {
        // Skips the five characters of "GET /" and reads up to the next blank: "GET /a HTTP/1.1"
        // gives "a". A query stays attached, which is why the list is recognized by its beginning.
        const std::string path = request.substr(5, request.find(' ', 5) - 5);
        asked.push_back(path);
        // An unknown path gets an empty page with status 200, so a file nobody prepared arrives
        // without content and not as an error.
        const std::string& page = path.starts_with("request.php") ? list : pages[path];
        return "200 OK\r\nContent-Length: " + std::to_string(page.size()) + "\r\n\r\n" + page;
    }};
};

}  // namespace

TEST_F(UpdaterTest, ManifestsTellWhatToFetch) {
    Manifest local, remote;
    EXPECT_TRUE(local.loadManifestWithContent(listOf(100, R"("a": {"md5": "1"}, "b": {"md5": "2"},
        "c": {"md5": "3"})")));
    EXPECT_TRUE(remote.loadManifestWithContent(listOf(101, R"("a": {"md5": "1"}, "d": {"md5": "4"},
        "b": {"md5": "9", "path": "maps/b"}, "evil": {"path": "../../home"})")));
    // The list gives the address without a slash at the end. It is added here, so that file names
    // can be appended directly.
    EXPECT_EQ(remote.getPackageUrl(), site.root + "/");
    EXPECT_EQ(remote.versionDiff(local), 1);
    const auto diff = local.genDiff(remote);
    // Left are b, c and d: "a" has the same digest in both lists, and "evil" is dropped because
    // its path leads out of the folder.
    ASSERT_EQ(diff.size(), 3u);
    EXPECT_EQ(diff.at("b").type, Manifest::Diff::Modified);
    // For a changed file the entry comes from the new list, with the new path.
    EXPECT_EQ(diff.at("b").asset.path, "maps/b");
    EXPECT_EQ(diff.at("c").type, Manifest::Diff::Deleted);
    EXPECT_EQ(diff.at("d").type, Manifest::Diff::Added);

    // The state of each file is saved along with the list, so another run can see what has already
    // been fetched.
    remote.setAssetDownloadState("d", Manifest::Downloaded);
    EXPECT_TRUE(remote.saveToFile(folder.path + "saved"));
    EXPECT_TRUE(local.loadManifestWithPath(folder.path + "saved"));
    EXPECT_TRUE(local.versionEquals(remote));
    EXPECT_EQ(local.getAssets().at("d").state, Manifest::Downloaded);
    // Valid JSON isn't enough: an error answer has no list in it and is refused.
    for (const char* no : {"", "damaged", R"({"error": "maintenance"})"})
        EXPECT_FALSE(local.loadManifestWithContent(no)) << no;
}

TEST_F(UpdaterTest, AScenesFilesHaveAFolderOfTheirOwn) {
    AssetsManifest scene("pictures");
    const auto load = [&](const std::string& name) {
        return scene.loadManifestWithContent(R"({"head": {"version": "3"}, "scene": {"name": ")" + name +
                                             R"(", "resUrlPrefix": "http://x/"}, "assets": {
            "a": {"path": "maps/a", "downloadState": 1}, "b": {"path": "b", "downloadState": 2}}})");
    };
    // The scene's name becomes a folder name, so one that leads upwards is refused.
    EXPECT_FALSE(load("../farm"));
    ASSERT_TRUE(load("farm"));
    const auto units = scene.genResumeAssetsList();
    // State 1 is a file that was begun and is to be resumed. State 2 needs nothing more, so "b"
    // isn't listed.
    ASSERT_EQ(units.size(), 1u);
    // Made of the prefix from the list, the name given to the constructor, and the file's path.
    EXPECT_EQ(units[0].source, "http://x/pictures/maps/a");
    EXPECT_TRUE(units[0].resume);
    write("ds/farm/maps/a", "found");
    scene.prependSearchPaths();
    // Found without its folder "maps", since the folders of the scene's files become search paths
    // too.
    EXPECT_EQ(folder.files.read("a"), "found");
}

TEST_F(UpdaterTest, AnUpdateIsWholeOrNothing) {
    const std::string zip = zipOf(folder, {{"c", "unpacked"}});
    // Makes one entry of a list with the digest of the given content. Further fields go in as raw
    // JSON and have to begin with a comma.
    const auto asset = [](const std::string& key, const std::string& content, const std::string& more = "") {
        return '"' + key + R"(": {"md5": ")" + digestOf(content) + '"' + more + '}';
    };
    const std::string hello = asset("a", "hello");
    // The digest "0" fits no content, so each file that a new list names counts as changed.
    const std::string installed = listOf(1, R"("a": {"md5": "0"}, "b": {"md5": "0"},
        "c": {"md5": "0", "path": "maps/c"})");
    const std::string archive = R"(, "path": "maps/c.zip", "compressed": true)";
    const std::string bare = R"(, "bare": {}, )";  // without a digest
    // Each row gives the server's list, the content served for "a", and the events expected in
    // their order.
    const struct {
        std::string what, list, a, events;
    } cases[] = {
        {"no list", R"({"error": "maintenance"})", "hello", "UPDATE_FAILED "},
        {"a wrong digest", listOf(2, hello), "wrong", "ERROR_UPDATING UPDATE_FAILED "},
        {"a broken archive", listOf(2, hello + ", " + asset("c", "hello", archive)), "hello",
         "ERROR_DECOMPRESS UPDATE_FAILED "},
        {"a folder in the way", listOf(2, hello + ", " + asset("full", "hello")), "hello",
         "ERROR_UPDATING UPDATE_FAILED "},
        {"nothing new", installed, "", "ALREADY_UP_TO_DATE "},
        {"all well", listOf(2, hello + bare + asset("c", zip, archive)), "hello", "UPDATE_FINISHED "}};
    auto& events = engine::EventDispatcher::instance();
    std::string told;
    // The names are collected in one text, so a missing, doubled or misplaced event shows up in
    // the comparison.
    for (const char* event : {UpdateEvent::kFinished, UpdateEvent::kFailed, UpdateEvent::kUpToDate,
                              UpdateEvent::kError, UpdateEvent::kUnpackError})
        events.addCustomListener(this, event, [&](engine::EventCustom* it) { told += it->name + ' '; });
    for (const auto& row : cases) {
        const bool isDone = row.events == "UPDATE_FINISHED ";
        // Each row runs twice: with update(), which does all by itself, and with the list loaded
        // first and the decision taken in its callback. Both have to end alike.
        for (const bool waits : {false, true}) {
            // Restores the old state before each run, since a successful one replaces the list and
            // removes files.
            write("manifest/manifest.json", installed);
            // "full/x" makes "full" a folder, so the new file of that name can't be put in its
            // place.
            for (const char* name : {"a", "b", "full/x", "maps/c"})
                write(name, "old");
            list = row.list;
            // For the broken archive "hello" is served with its correct digest, so it passes that
            // check and fails only when it is unpacked.
            pages = {
                {"a", row.a}, {"maps/c.zip", isDone ? zip : "hello"}, {"full", "hello"}, {"bare", "new"}};
            told.clear();
            AssetsUpdator updator;
            if (waits) {
                // On this way the test notes the result itself when nothing is to be updated.
                // Otherwise the events of updateSync() tell it.
                updator.loadRemote(site.root + "/request.php", [&](AssetsUpdator::Remote) {
                    const auto state = updator.checkUpdate();
                    if (state == AssetsUpdator::UpdateNeeded) return updator.updateSync();
                    told = state == AssetsUpdator::UpToDate ? "ALREADY_UP_TO_DATE " : "UPDATE_FAILED ";
                });
            } else {
                updator.update(site.root + "/request.php");
            }
            await(told);
            EXPECT_EQ(told, row.events) << row.what;
            EXPECT_EQ(written("a"), isDone ? "hello" : "old") << row.what;
            // The new lists no longer name "b", so it is deleted, but only if the update succeeds.
            EXPECT_EQ(written("b"), isDone ? "none" : "old") << row.what;
            EXPECT_EQ(written("maps/c"), isDone ? "unpacked" : "old") << row.what;
            EXPECT_EQ(written("full/x"), "old");
            EXPECT_EQ(written("bare"), isDone ? "new" : "none") << row.what;
            // The version changes together with the files. After a failure the old one stays, so
            // the next attempt starts from a true state.
            EXPECT_EQ(updator.installed().getVersion(), isDone ? "2" : "1") << row.what;
            // The folder in which the new files are gathered must be gone however the update
            // ended.
            EXPECT_FALSE(folder.files.folderExists(folder.path + "written/update")) << row.what;
        }
    }
    // The listeners refer to the local text, so they have to go before it does.
    events.removeCustomListeners(this);
}

// Only its place in the list has changed. A list that comes while the file is fetched has to wait.
TEST_F(UpdaterTest, AFileThatMovesLeavesNothingBehind) {
    // The digest stays the same from list to list, so only the path can show that there is
    // something to do.
    const auto listAt = [&](int version, const std::string& path) {
        return listOf(version, R"("a": {"md5": ")" + digestOf("hello") + R"(", "path": ")" + path + "\"}");
    };
    write("manifest/manifest.json", listAt(1, "old/a"));
    write("old/a", "hello");
    pages["new/a"] = "hello";
    AssetsUpdator updator;
    list = listAt(2, "new/a");
    updator.update(site.root + "/request.php");
    // A newer list without files. Taken up during the first update, it would install version 3 and
    // remove the file that is being fetched.
    list = listOf(3, "");
    updator.update(site.root + "/request.php");
    stage.run(10);
    EXPECT_EQ(updator.installed().getVersion(), "2");
    EXPECT_EQ(written("new/a"), "hello");
    EXPECT_EQ(written("old/a"), "none");
}

// The first list comes with the game; how an update went is reported to the activity.
TEST_F(UpdaterTest, TheGameAsksForItsOwnVersion) {
    // Catches the one call that reports an update and notes its second argument, a number. Other
    // calls go on to the normal activity.
    struct Reported : device::DesktopActivity {
        std::optional<device::Value> call(std::string_view method, std::string_view signature,
                                          const std::vector<device::Value>& arguments) override {
            if (method != "appUpdate") return DesktopActivity::call(method, signature, arguments);
            *text += std::to_string(std::get<int>(arguments[1])) + ' ';
            return device::Value();
        }
        std::string* text = nullptr;
    };
    std::string reported;
    auto activity = std::make_unique<Reported>();
    // Set before the activity is handed over, since the pointer is used without a check at the
    // first report.
    activity->text = &reported;
    device::Activity::use(std::move(activity));
    engine::UserDefaults::instance().setString("UpdateServer", site.root);
    // Lies in the resource folder and not under "written/", as the list does that comes with the
    // game.
    folder.add("manifest/manifest.json", listOf(101, ""));
    list = listOf(102, R"("a": {"md5": ")" + digestOf("new") + "\"}");

    auto& control = UpdateCtrl::getInstance();
    // Still 100 although the list with the game says 101. The request further down does carry 101.
    EXPECT_EQ(control.getVersionCode(), 100);
    std::string told;
    control.setSucessCallback([&] { told = "done"; });
    control.setFailedCallback([&] { told = "failed"; });
    control.beginUpdate();
    // Stopped right after its start, so neither callback may come in the steps that follow.
    control.stopUpdate();
    stage.run(5);
    EXPECT_EQ(told, "");
    // The failed round comes first: it has to leave the control ready for another attempt.
    for (const std::string content : {"damaged", "new"}) {
        pages["a"] = content;
        told.clear();
        control.beginUpdate();
        // A second call while the first is under way must not start another update. That is why
        // "a" is asked for twice in all, once in each round.
        control.beginUpdate();
        await(told);
        EXPECT_EQ(told, content == "new" ? "done" : "failed");
    }
    EXPECT_EQ(control.getVersionCode(), 102);
    // The failure is reported as 0 and the success with the new version. The stopped update
    // reports nothing.
    EXPECT_EQ(reported, "0 102 ");
    // The file was fetched last, and right before it the list, with the installed version in the
    // request.
    EXPECT_TRUE(asked.back() == "a" && asked[asked.size() - 2].ends_with("&dataversion=101"));
    EXPECT_EQ(std::ranges::count(asked, "a"), 2);
    // Puts the normal activity back, because the other one points to a text that ends with this
    // test.
    device::Activity::use(std::make_unique<device::DesktopActivity>());
}

TEST_F(UpdaterTest, ATestServersFilesAreTriedThreeTimes) {
    write("manifest/manifest.json", listOf(1, ""));
    // No digest is the single character "0", so each try fails and the next one begins.
    list = listOf(2, R"("a": {"md5": "0"})");
    LocalUpdator updator;
    updator.update(site.root + "/request.php");
    // More steps than three tries need, so a fourth one would be seen.
    stage.run(50);
    EXPECT_EQ(std::ranges::count(asked, "a"), 3);
}
