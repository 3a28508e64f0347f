/*
 * Lays out room pictures in a temporary folder and asks isRoomInstalled() about names and
 * versions. A room counts as installed if its background is found, among the game's files or the
 * player's, and its version is the one asked for.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/Files.h"
#include "net/RoomRecords.h"
#include "presentation/RoomPacks.h"

using engine::FileUtils;
using engine::UserDefaults;

TEST(RoomPack, IsInstalledInTheServersVersionWithItsPictures) {
    auto& files = FileUtils::instance();
    // The process number keeps test runs at the same time out of each other's files.
    const std::string root = testing::TempDir() + std::to_string(getpid()) + "-rooms/";
    files.setRoot(root + "game");
    files.setWritablePath(root + "player");
    files.write(root + "game/game_scene_shipped_bg.webp", "x");
    files.write(root + "game/game_scene_inside/game_scene_inside_bg.webp", "x");
    files.write(root + "player/assets/game_scene_fetched/game_scene_fetched_bg.webp", "x");
    files.write(root + "player/assets/game_scene_torn/game_scene_torn_1.webp", "x");
    // Fetched rooms have their version stored under their name. The shipped ones have no entry
    // here and count as version 100.
    for (const char* room : {"fetched", "torn"})
        UserDefaults::instance().setInt(room, 101);

    const auto isInstalled = [](const std::string& name, int version) {
        ST_RoomInfo room;
        room.room_name = name;
        room.room_version = version;
        return isRoomInstalled(room);
    };
    EXPECT_TRUE(isInstalled("shipped", 100));
    EXPECT_TRUE(isInstalled("inside", 100));
    EXPECT_TRUE(isInstalled("fetched", 101));
    EXPECT_FALSE(isInstalled("shipped", 101)) << "the server has a newer one";
    EXPECT_FALSE(isInstalled("fetched", 102));
    EXPECT_FALSE(isInstalled("torn", 101)) << "its background is missing";
    EXPECT_FALSE(isInstalled("never", 100));
    EXPECT_FALSE(isInstalled("x/../../game_scene_shipped", 100)) << "not a name but a path";
    files.removeFolder(root);
}
