/*
 * Decides whether a room's pictures are present and which folder holds them, and builds the names
 * and records used to show or fetch them. The installed check and the search path both rest on the
 * same folder lookup, so they agree on where a room lies.
 */
#include "presentation/RoomPacks.h"

#include <optional>

#include "common/FileOperation.h"
#include "engine/Files.h"
#include "presentation/SearchPath.h"

using namespace engine;
using namespace Common;

namespace {

// Where the room's pictures lie: a folder for the search paths, empty when they are on them already.
std::optional<std::string> packFolder(const std::string& room) {
    // The name becomes part of a path, so one that is not plain counts as having no pack.
    if (!isPlainName(room)) return std::nullopt;
    const std::string folder = "game_scene_" + room + "/", background = "game_scene_" + room + "_bg.webp";
    const std::string downloaded = FileOperation::getPathInWRDir("assets/" + folder);
    const auto& files = FileUtils::instance();
    // The background picture stands for the whole pack. A downloaded copy is preferred to one on
    // the search paths, and that to a shipped folder.
    if (files.exists(downloaded + background)) return downloaded;
    if (files.exists(background)) return "";
    if (files.exists(folder + background)) return folder;
    return std::nullopt;
}

}  // namespace

std::string roomIcon(const ST_RoomInfo& room) {
    const std::string id = std::to_string(room.room_id);
    // Room 203 gets the suffix "_2"; room 7, with one digit, and room 45, starting with 4, get
    // none.
    const bool hasVariant = id.size() > 1 && id[0] >= '1' && id[0] <= '3';
    return "game_lobby_icons_" + room.room_name + (hasVariant ? std::string("_") + id[0] : "") + ".png";
}

bool isRoomInstalled(const ST_RoomInfo& room) {
    return AssetsDLMgr::installedVersion(room.room_name) == room.room_version &&
           packFolder(room.room_name).has_value();
}

std::shared_ptr<ST_RoomAssetsInfo> roomPack(const ST_RoomInfo& room) {
    return std::make_shared<ST_RoomAssetsInfo>(
        ST_RoomAssetsInfo{room.room_name, room.res_addr, std::to_string(room.room_version), room.res_md5});
}

void useRoomPack(const ST_RoomInfo& room) {
    const auto folder = packFolder(room.room_name);
    // An empty folder means the pictures are already found, so the search paths stay untouched.
    if (folder && !folder->empty()) SceneTransSetter::getInstance().setSearchPath(*folder);
}
