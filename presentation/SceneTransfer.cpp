/*
 * Moves the game between lobby, rooms and bonus games through one shared routine, changeScene.
 * Each way in describes its target in a HandOver: the next scene, its extra sheets and, for rooms,
 * skeletons to preload. The routine clears running animations, queues the cache work for later,
 * hands the sheets to the loader and replaces the scene with a transfer scene that knows the next
 * one's name. Machine-specific names come from a finder that is set from outside and may be
 * absent.
 */
#include "presentation/SceneTransfer.h"

#include "common/CommonHelper.h"
#include "common/DataPool.h"
#include "common/ResourceCache.h"
#include "engine/Audio.h"
#include "engine/Director.h"
#include "engine/Scheduler.h"
#include "engine/Texture2D.h"
#include "net/RoomRecords.h"
#include "presentation/CommonTransferScene.h"
#include "presentation/DialogManager.h"
#include "presentation/FrameAnimations.h"
#include "presentation/RoomPacks.h"
#include "presentation/SceneFactory.h"
#include "presentation/SpineAnimations.h"

using namespace engine;

namespace {

constexpr const char* kLobbySheets =
    "coins_animation_#.plist game_lobby_icons_#.plist coins_collect02_#.plist lobby_start01_#.plist "
    "lobby_spinhit01_#.plist lobby_win01_#.plist lobby_winkuang01_#.plist effcets_expdouble_#.plist "
    "TurntableScene0.plist";

// Sheets and skeletons that every slot room needs beside its theme's own.
constexpr const char* kRoomSheets =
    "kind5_02_#0.plist kind5_01_#0.plist hold_win01_#0.plist done_win01_#0.plist autospin01_#.plist "
    "maxbet01_#0.plist double2_#.plist getspin01_#.plist coins_animation_#.plist coins_collect02_#0.plist "
    "game_lobby_icons_#.plist rankingdown_#0.plist rankingup_#0.plist effcets_expdouble_#.plist "
    "lobby_start01_#.plist lobby_spinhit01_#.plist lobby_win01_#.plist lobby_winkuang01_#.plist "
    "TurntableScene0.plist";
constexpr const char* kRoomSkeletons[] = {
    "spine_bigwin_megawin",     "spine_superwin", "spine_freespins",        "spine_great", "spine_cup",
    "spine_game_popup_levelup", "spine_game_win", "spine_activity_breakpig"};

// The same for the bonus games.
constexpr const char* kBonusSheets =
    "effcets_expdouble_#.plist TurntableScene0.plist lobby_start01_#.plist lobby_spinhit01_#.plist "
    "lobby_win01_#.plist lobby_winkuang01_#.plist coins_collect02_#.plist coins_animation_#.plist";

// Large, with pictures for every scene, such as the pig of the top bar.
constexpr const char* kSharedPictures = "spine_shows.webp";

// A static inside a function exists from its first use, so the finder can be set during start-up
// whatever the order in which globals are built.
std::function<MachineResources(int)>& machineResources() {
    static std::function<MachineResources(int)> find;
    return find;
}

// Without a finder the result holds three empty strings, and a room then loads just what is common
// to all.
MachineResources resourcesOf(const ST_RoomInfo& room) {
    return machineResources() ? machineResources()(room.room_id) : MachineResources{};
}

std::vector<std::string> namesIn(const std::string& text) {
    auto names = Common::CommonHelper::StringSplit(text, " ");
    // Empty names must go: a common list joined by a blank to a machine's empty list ends in a
    // blank, which could otherwise yield a name of no letters.
    std::erase(names, "");
    return names;
}

// Loads the common skeletons, then the machine's, then one for each card marked as having one. In
// a room named "abc", a card with suffix "7" asks for "spine_game_abc_7".
void preloadSkeletons(const ST_RoomInfo& room) {
    auto& cache = SpineCache::getInstance();
    for (const char* name : kRoomSkeletons)
        cache.preload(name);
    for (const std::string& name : namesIn(resourcesOf(room).skeletons))
        cache.preload(name);
    for (const auto& [symbol, card] : room.cards) {
        if (card.spine) cache.preload("spine_game_" + room.room_name + "_" + card.game_pic_suf);
    }
}

// What one change of scene needs. `preload` runs later than the call that creates it, so it must
// own whatever it uses.
struct HandOver {
    std::string nextScene;
    std::string sheets;  // to load beside the scene's own
    std::function<void()> preload = {};
    bool needLogin = false;
};

// Starts the change and returns; the posted cleaning and preloading come afterwards.
void changeScene(const HandOver& handOver) {
    // A second request during a replacement must stop before any clearing, or it would disturb the
    // change under way and queue its own preload.
    if (Director::instance().isReplacing()) return;
    UISpineAnimationMgr::getInstance().clearRunningSpine();
    UISpriteFrameAnimationMgr::getInstance().clear();
    // In the next frame, when the old scene has let go of its pictures and sounds.
    Scheduler::instance().post([preload = handOver.preload] {
        // Old skeletons are cleared before unused textures are removed, so that they no longer
        // hold theirs, and preloading comes last so that its results are not swept away.
        Audio::instance().unloadSilentEffects();
        SpineCache::getInstance().clearAll();
        // Unused by name, yet needed: this reference keeps the shared picture in use while
        // removeUnused runs, and is released when the block ends.
        const Ptr<Texture2D> kept = TextureCache::instance().find(kSharedPictures);
        TextureCache::instance().removeUnused();
        if (preload) preload();
    });
    // The list is set before the transfer scene is created below, so that the loader already has
    // it then.
    Common::AutoResourceLoader::getInstance().SetCustomRes(namesIn(handOver.sheets));
    DialogManager::getInstance().clean();
    Director::instance().replaceScene(
        Common::CommonTransferScene::createScene(handOver.nextScene, "", true, handOver.needLogin));
}

}  // namespace

void setMachineResources(std::function<MachineResources(int)> find) { machineResources() = std::move(find); }

void changeToLobby(bool needLogin) {
    changeScene({.nextScene = "LobyScene", .sheets = kLobbySheets, .needLogin = needLogin});
}

// The search path is set first, because the sheets and skeletons loaded afterwards may lie in the
// room's own folder.
void changeToRoom(const ST_RoomInfo& room) {
    useRoomPack(room);
    // The room is captured by value: the preload runs after this call has returned, when the
    // caller's reference may no longer hold.
    changeScene({.nextScene = "GameScene",
                 .sheets = std::string(kRoomSheets) + " " + resourcesOf(room).sheets,
                 .preload = [room] { preloadSkeletons(room); }});
}

bool changeToBonusGame(const ST_RoomInfo& room) {
    // A room named "abc" needs a scene filed as "abcBonusGameScene". Asking the factory first
    // means that nothing is cleared when there is none.
    const std::string scene = room.room_name + "BonusGameScene";
    if (!Common::SceneFactory::getInstance().has(scene)) return false;
    changeScene(
        {.nextScene = scene, .sheets = std::string(kBonusSheets) + " " + resourcesOf(room).bonusSheets});
    return true;
}

void returnToRoomFromBonus(const ST_RoomInfo& room) {
    // Stored before the change begins, so the flag is there when the room's scene is built.
    Common::store(ST_IsReturnFromBonus{true});
    changeToRoom(room);
}
