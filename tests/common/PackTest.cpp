/*
 * Takes packs from a local server through download, check and unpacking, and looks at the files
 * that end up under "written/". The fixture answers requests with one prepared page, moves the
 * clock, the director and the message center by hand, and keeps the last finish or error message.
 * A test usually fills the server's body and calls fetch(), which runs frames until such a message
 * comes. The downloader, the frame cache and the clock are shared by the process, while the
 * folder, the server and the listener are new for each test.
 */
#include <gtest/gtest.h>

#include <atomic>
#include <thread>

#include "../engine/Site.h"
#include "Archive.h"
#include "common/AssetsDLMgr.h"
#include "common/MD5.h"
#include "common/MessageCenter.h"
#include "common/ZipHelper.h"
#include "common/spare/FileHelpers.h"
#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/SpriteFrame.h"

using namespace Common;

namespace {

// Answers every request with the same page.
struct Server {
    std::string address() const { return site.root + "/pack.zip"; }
    std::string status = "200 OK";
    std::string body;
    size_t missing = 0;  // bytes that are promised and never sent
    // Atomic, so that the handler may count on another thread than the one that reads it.
    std::atomic<int> asked = 0;
    // Declared last because the handler reads the members above: they exist before the first
    // request and outlive the site.
    Site site{[this](const std::string&) {
        ++asked;
        // With missing above 0 the header promises more than is sent, so the client sees a
        // transfer that breaks off.
        return status + "\r\nContent-Length: " + std::to_string(body.size() + missing) + "\r\n\r\n" + body;
    }};
};

struct PackTest : testing::Test {
    PackTest() {
        engine::Clock::useVirtualTime(0);
        // Both outcomes go to the same handler, so heard tells by its msgId which one came.
        for (const int id : {LOCAL_LOBBY_FINISH_DOWNLOAD_ASSETS, LOCAL_LOBBY_ERROR_DOWNLOAD_ASSETS})
            client.regMessage(id, [this](const Telegram& telegram) { heard = telegram; });
    }
    // One step of the game, 0.1 virtual seconds long. The real pause gives work outside the frame,
    // such as the transfer, a chance to go on.
    void frame() {
        engine::Clock::advance(0.1);
        engine::Director::instance().frame(0.1f);
        MessageCenter::getInstance().update(0.1f);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    // The message that tells how it went; 0 when none came.
    int fetch(const std::string& room, const std::string& md5 = {}) {
        // An old message would end the loop below at once. The request is kept in a member so that
        // a test can compare its address with the one the message carries.
        heard = nullptr;
        info = std::make_shared<ST_RoomAssetsInfo>(ST_RoomAssetsInfo{room, server.address(), "1", md5});
        AssetsDLMgr::getInstance().startDownload(info);
        // Gives up after 5000 frames, so a download that never reports yields 0 and doesn't hang
        // the test.
        for (int i = 0; i < 5000 && !heard; ++i)
            frame();
        return heard ? heard->msgId : 0;
    }
    // A file that isn't there reads as "none", which tells it from an empty one.
    std::string written(const std::string& name) const {
        return folder.files.read(folder.path + "written/" + name).value_or("none");
    }
    // Declared first and so destroyed last: the files go only after the server and the listener
    // are gone.
    Folder folder;
    Server server;
    MessageClient client;
    Telegram heard;
    std::shared_ptr<ST_RoomAssetsInfo> info;
};

}  // namespace

TEST_F(PackTest, ArchivesUnpackWithTheirFolders) {
    zipOf(folder, {{"pack/", ""}, {"pack/a.webp", "a"}, {"other/deep/b.txt", std::string(20'000, 'b')}});
    ASSERT_TRUE(ZipHelper::decompressZip(folder.path + "made.zip", folder.path + "written/"));
    EXPECT_EQ(written("pack/a.webp"), "a");
    EXPECT_EQ(written("other/deep/b.txt").size(), 20'000u);
    // The archive is there, but its name comes without a folder, and that is refused.
    EXPECT_FALSE(ZipHelper::decompressZip("made.zip", folder.path));  // no folder named
    EXPECT_EQ(ZipHelper::basename("a/b/c.txt"), "a/b");
    // A name without a slash comes back whole and not as an empty folder.
    EXPECT_EQ(ZipHelper::basename("c.txt"), "c.txt");
}

TEST_F(PackTest, ArchivesNeverWriteOutsideTheirFolder) {
    // The ways out that are tried: a parent folder at the start, one behind a real folder, an
    // absolute path, a backslash, and last a name of 600 characters.
    for (const std::string& name :
         {std::string("../outside"), std::string("in/../../outside"), folder.path + "outside",
          std::string("..\\outside"), std::string(600, 'x')}) {
        zipOf(folder, {{name, "bad"}});
        EXPECT_FALSE(ZipHelper::decompressZip(folder.path + "made.zip", folder.path + "written/")) << name;
        EXPECT_FALSE(folder.files.exists(folder.path + "outside")) << name;
    }
    // Refused archives may not leave half-written files inside the folder either.
    EXPECT_TRUE(getDirAllFiles(folder.path + "written").empty());
}

TEST_F(PackTest, APackReplacesTheOldOneAndIsAnnounced) {
    folder.add("written/assets/game_scene_Egypt/old.webp", "old");
    const std::string sheet = folder.path + "written/assets/game_scene_Egypt/a.plist";
    folder.add("written/assets/game_scene_Egypt/a.plist", "<plist><dict/></plist>");
    auto& frames = engine::FrameCache::instance();
    // Registers the old sheet under its full path, so that its frames are already in the cache
    // when the new pack brings a file of the same name.
    ASSERT_TRUE(frames.addSheet(sheet, engine::Texture2D::create({1, 1, {0, 0, 0, 0}})));
    server.body = zipOf(folder, {{"game_scene_Egypt/new.webp", "new"}, {"game_scene_Egypt/a.plist", "new"}});
    MD5 md5;
    // The digest is taken over the archive's bytes as they are served, not over the files in it.
    md5.ComputMd5(server.body);
    EXPECT_EQ(fetch("Egypt", md5.GetMd5()), LOCAL_LOBBY_FINISH_DOWNLOAD_ASSETS);
    EXPECT_EQ(heard->extra.as<ST_RoomAssetsInfo>(), info.get());
    EXPECT_EQ(written("assets/game_scene_Egypt/new.webp"), "new");
    EXPECT_FALSE(frames.hasSheet(sheet)) << "the old pictures would hide the new ones";
    EXPECT_EQ(written("assets/game_scene_Egypt/old.webp"), "none");
    // The new picture lies one folder deeper and isn't listed, so this looks at the files directly
    // in assets: nothing of the download may be left beside the packs.
    EXPECT_TRUE(getDirAllFiles(folder.path + "written/assets").empty());
    // Empty, not 100 or 0: a finished pack is no longer known as one on its way.
    EXPECT_FALSE(AssetsDLMgr::getInstance().progress("Egypt"));
}

// A promotion's new edition may bring only what has changed.
TEST_F(PackTest, WhatANewEditionLacksCanStay) {
    folder.add("written/assets/Activity/deal/same.webp", "old");
    folder.add("written/assets/Activity/deal/changed.webp", "old");
    server.body = zipOf(folder, {{"deal/changed.webp", "new"}});
    auto& packs = PackDownloader::getInstance();
    // Goes to the downloader directly, since keepsOld is set here: same.webp is missing in the new
    // archive and must survive, while changed.webp is replaced.
    packs.start({.id = "deal",
                 .url = server.address(),
                 .folder = "assets/Activity/",
                 .md5 = "",
                 .record = {},
                 .keepsOld = true});
    // The progress has a value as long as the pack is on its way, 0 included, and becomes empty at
    // the end.
    while (packs.progress("deal"))
        frame();
    EXPECT_EQ(written("assets/Activity/deal/changed.webp"), "new");
    EXPECT_EQ(written("assets/Activity/deal/same.webp"), "old");
}

TEST_F(PackTest, ABadPackHarmsNothing) {
    folder.add("written/assets/game_scene_Egypt/old.webp", "old");
    folder.add("written/precious", "precious");
    const std::string good = zipOf(folder, {{"game_scene_Egypt/new.webp", "fresh"}});
    // Every failure has to look the same from outside: the error message carries the very request
    // that was made, the old pack is still in place, and a file outside the pack is untouched.
    const auto expectFailure = [&](const std::string& what, const std::string& room = "Egypt",
                                   const std::string& md5 = {}) {
        EXPECT_EQ(fetch(room, md5), LOCAL_LOBBY_ERROR_DOWNLOAD_ASSETS) << what;
        ASSERT_TRUE(heard) << what;
        EXPECT_EQ(heard->extra.as<ST_RoomAssetsInfo>(), info.get()) << what;
        EXPECT_EQ(written("assets/game_scene_Egypt/old.webp"), "old") << what;
        EXPECT_EQ(written("precious"), "precious") << what;
    };
    server.body = good;
    expectFailure("another digest", "Egypt", std::string(32, '0'));
    expectFailure("a name that leads elsewhere", "x/../..");
    // Flips one bit inside the packed file and leaves the rest of the archive as it is. No digest
    // is passed, so the archive's own checksum has to notice. The search relies on the text
    // standing uncompressed in the archive.
    server.body[server.body.find("fresh")] ^= 1;
    expectFailure("damaged content");
    // The first entry is good, yet it must not be installed: one bad name spoils the whole pack.
    server.body = zipOf(folder, {{"game_scene_Egypt/new.webp", "new"}, {"../../precious", "gone"}});
    expectFailure("a hostile archive");
    // The archive is sound, but its folder belongs to Paris while Egypt is asked for.
    server.body = zipOf(folder, {{"game_scene_Paris/new.webp", "new"}});
    expectFailure("another room's pack");
    server.body = good;
    server.status = "404 Not Found";
    expectFailure("no such pack");
    server.status = "200 OK";
    // The status is good again, so the ten bytes that never come are the only reason to fail.
    server.missing = 10;
    expectFailure("an interrupted transfer");
}

// The lobby asks for all that is missing whenever the player comes back.
TEST_F(PackTest, APackOnItsWayIsNotBegunAnew) {
    server.body = zipOf(folder, {{"game_scene_Egypt/new.webp", "new"}});
    const auto pack =
        std::make_shared<ST_RoomAssetsInfo>(ST_RoomAssetsInfo{"Egypt", server.address(), "1", ""});
    // The first request is still under way when fetch() asks for the same room with another
    // object. One message must come and the server must be asked once.
    AssetsDLMgr::getInstance().startDownload(pack);
    EXPECT_EQ(fetch("Egypt"), LOCAL_LOBBY_FINISH_DOWNLOAD_ASSETS);
    EXPECT_EQ(server.asked, 1);
}

TEST_F(PackTest, AStoppedPackIsNeverHeardOfAgain) {
    server.body = zipOf(folder, {{"game_scene_Egypt/new.webp", "new"}});
    AssetsDLMgr::getInstance().startDownload(
        std::make_shared<ST_RoomAssetsInfo>(ST_RoomAssetsInfo{"Egypt", server.address(), "1", ""}));
    // This 0 is a value: the pack has begun and nothing has arrived. After the stop there is no
    // value at all.
    EXPECT_EQ(AssetsDLMgr::getInstance().progress("Egypt"), 0);
    AssetsDLMgr::getInstance().stopDownload("Egypt");
    EXPECT_FALSE(AssetsDLMgr::getInstance().progress("Egypt"));
    // The server still sends Egypt's pack, so Paris fails. The frames this takes would bring up a
    // late message or late files of the stopped download.
    EXPECT_EQ(fetch("Paris"), LOCAL_LOBBY_ERROR_DOWNLOAD_ASSETS);  // another one, to let the time pass
    EXPECT_EQ(heard->extra.as<ST_RoomAssetsInfo>(), info.get());
    EXPECT_EQ(written("assets/game_scene_Egypt/new.webp"), "none");
}
