#include "presentation/SceneTransfer.h"

#include <algorithm>
#include <span>

#include "common/CommonHelper.h"
#include "common/DataPool.h"
#include "common/GlobalSchedule.h"
#include "common/Logger.h"
#include "common/ResourceCache.h"
#include "engine/Actions.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/Label.h"
#include "engine/Texture2D.h"
#include "engine/Widgets.h"
#include "net/RoomRecords.h"
#include "net/SlotsNetCenter.h"
#include "presentation/DialogManager.h"
#include "presentation/FrameAnimations.h"
#include "presentation/NetStatWatcher.h"
#include "presentation/RoomDoor.h"
#include "presentation/SpineAnimations.h"

using namespace engine;

namespace {

constexpr const char* kLobby = "LobyScene";
constexpr const char* kLoginLayer = "LoginLayer";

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

struct ThemeSheets {
    std::string_view theme;
    const char* sheets;
};

constexpr ThemeSheets kThemeSheets[] = {
    {"farm", "farm_kuang01_#0.plist farm_holdwin01_0_#0.plist game_scene_farm_chess_#0.plist"},
    {"classic",
     "wild_shine01_#.plist classicwin_#.plist classic_holdwin01_#0.plist classic_wild_coins01_#.plist "
     "classic_wild_flash01_#.plist classic_wild_kuang01_#.plist game_scene_classic_chess_#0.plist"},
    {"jewelry", "win_kuang_#0.plist hold_win_#0.plist game_scene_jewelry_chess_#0.plist"},
    {"russia",
     "effect_russia_win_#0.plist wild_shine01_#.plist hold_win_#0.plist game_scene_russia_chess_#0.plist"},
    {"cars", "car_holdwin01_#0.plist car_kuang01_#0.plist hold_win_#0.plist game_scene_cars_chess_#0.plist"},
    {"africa",
     "africa_holdwin_effect01_#0.plist africa_kuang_effect01_#0.plist game_scene_africa_chess_#0.plist "
     "AfricaGameScene0.plist"},
    {"cowboy",
     "cowboy_m_kuang01_#0.plist game_scene_cowboy_chess_#0.plist spine_game_cowboy_freespin#.plist "
     "m_all_getcoins01_#0.plist"},
    {"sea", "sea_m_kuang01_#0.plist game_scene_sea_chess_#0.plist"},
    {"egypt",
     "egypt_m_wild_border01_#0.plist egypt_m_wild_flash01_#0.plist egypt_m_wild_loop01_#0.plist "
     "egypt_m_winkuang01_#0.plist game_scene_egypt_chess_#0.plist"},
    {"pirate",
     "pirates_m_winkuang01_#0.plist pirates_wild_flash01_#0.plist pirates_wild_kuang01_#0.plist "
     "game_scene_pirate_chess_#0.plist"},
    {"exploration",
     "exploration_m_winkuang01_#0.plist ExplorationGameScene0.plist game_scene_exploration_chess_#0.plist"},
    {"sword",
     "sword_m_winkuang02_#0.plist sword_m_winkuang01_#0.plist game_scene_sword_chess_#0.plist "
     "sword_m_green01_#.plist sword_m_red01_#.plist sword_m_blue01_#.plist sword_m_line01_#.plist"},
    {"science",
     "game_scene_science_chess_#0.plist science_m_winkuang01_#0.plist spine_game_science_collect#.plist "
     "science_m_holdwin01_#0.plist"},
    {"wolf",
     "wolf_m_winkuang01_#0.plist wolf_m_winkuang02_#0.plist game_scene_wolf_chess_#0.plist "
     "wolf_m_holdwin01_#0.plist wolf_m_changewild01_#0.plist wolf_m_changewild02_#0.plist "
     "WolfGameScene0.plist common_AfricaGameScene_AfricaBonusGameScene0.plist"},
    {"flower",
     "flower_m_winkuang01_#0.plist game_scene_flower_chess_#0.plist flower_m_holdwin01_#0.plist "
     "flower_m_changwild01_#0.plist flower_m_collect01_#0.plist"},
    {"circus",
     "circus_m_winkuang01_#0.plist game_scene_circus_chess_#0.plist circus_m_collect01_#0.plist "
     "circus_m_collect01cions_#0.plist circus_m_collect02_#0.plist circus_m_collect02cions_#0.plist "
     "circus_m_collect03_#0.plist circus_m_collect03cions_#0.plist circus_m_collectcoins01_#.plist"},
    {"dog",
     "dog_m_winkuang01_#0.plist game_scene_dog_chess_#0.plist spine_game_dog_freespin#.plist "
     "spine_game_dog_great#.plist dog_b_winget01_#.plist dog_b_winkuang02_#.plist dog_b_winget02_#.plist"},
    {"vampire",
     "spine_game_vampire_freespins#.plist spine_game_vampire_specialspins#.plist "
     "game_scene_vampire_chess_#0.plist vampire_m_changewild01_#0.plist vampire_m_exp01_#0.plist "
     "vampire_m_exp02_#0.plist vampire_m_kuang01_#0.plist vampire_m_cyfs_blue01_#0.plist "
     "vampire_m_cyfs_green01_#0.plist vampire_m_cyfs_red01_#0.plist vampire_m_shixiangguismoke01_#0.plist "
     "vampire_m_holdwin01_#0.plist"},
    {"tandry",
     "tandry_m_winkuang01_#0.plist game_scene_tandry_chess_#0.plist tandry_m_holdwin01_#0.plist "
     "tandry_m_wildchange01_#0.plist game_scene_tandry_chess_scatter_#0.plist "
     "game_scene_tandry_chess_wild_#0.plist"},
    {"japan",
     "game_scene_japan_chess_#0.plist japan_m_winkuang_1_#.plist japan_m_holdwin_1_#.plist "
     "japan_m_turn_win_1_#.plist japan_m_turn_winplist_1_#.plist japan_m_chang_#.plist"},
    {"polar",
     "game_scene_polar_chess_#.plist polar_m_collect1_#.plist polar_m_collect2_#.plist "
     "polar_m_holdwin_1_#.plist polar_m_mirror_breath_#.plist polar_m_mirror_change1_#.plist "
     "polar_m_mirror_change2_#.plist polar_m_mirror_win_#.plist polar_m_snow1_#.plist polar_m_snow2_#.plist "
     "polar_m_winkuang_1_#.plist polar_m_liangkuang_#.plist polar_m_dianji1_1_#.plist "
     "polar_m_dianji2_1_#.plist polar_m_dianji3_1_#.plist"},
    {"halloween",
     "halloween_m_winkuang01_#0.plist game_scene_halloween_chess_#0.plist halloween_m_holdwin01_#0.plist "
     "HalloweenGameScene0.plist"},
    {"hiphop",
     "hiphop_m_winkuang01_#0.plist game_scene_hiphop_chess_#0.plist hiphop_m_holdwin01_#.plist "
     "HiphopGameScene0.plist hiphop_m_winkuang01_#.plist hiphop_m_collectget01_#.plist "
     "spine_game_hiphop_settlement_collect#0.plist"},
    {"magic",
     "magic_m_winkuang01_#0.plist game_scene_magic_chess_#0.plist magic_m_holdwin01_#.plist "
     "MagicGameScene0.plist"},
    {"diamond777", "game_scene_diamond777_chess_#0.plist Diamond777GameScene0.plist"},
    {"firandice", "game_scene_fireandice_chess_#0.plist FireandiceGameScene0.plist"},
};

// The same for the bonus games.
constexpr const char* kBonusSheets =
    "effcets_expdouble_#.plist TurntableScene0.plist lobby_start01_#.plist lobby_spinhit01_#.plist "
    "lobby_win01_#.plist lobby_winkuang01_#.plist coins_collect02_#.plist coins_animation_#.plist";
constexpr ThemeSheets kThemeBonusSheets[] = {
    {"farm", "effects_farm_bonusgame_shan_#0.plist FarmBonusGameScene0.plist"},
    {"classic",
     "leverarm#0.plist classic_b_zhuanpan01_#0.plist classic_b_light01_#0.plist classic_b_flash01_#0.plist "
     "ClassicalBonusGameScene0.plist classic_b_kuang01_#0.plist"},
    {"jewelry", "JewelryBonusGameScene0.plist"},
    {"russia", "RussiaBonusGameScene0.plist"},
    {"cars", "cars_bonusgame_effect_boxopen01_#.plist CarBonusGameScene0.plist"},
    {"africa",
     "AfricaBonusGameScene0.plist AfricaGameScene0.plist game_scene_africa_chess_#0.plist "
     "common_AfricaGameScene_AfricaBonusGameScene0.plist"},
    {"cowboy", "CowboyBonusGameScene0.plist b_flash01_#.plist"},
    {"sea", "SeaBonusGameScene0.plist"},
    {"egypt", "EgyptBonusGameScene0.plist"},
    {"pirate",
     "PirateBonusGameScene0.plist pirates_b_flash01_#.plist pirates_b_bullet01_#.plist "
     "pirates_b_hit01_#.plist"},
    {"exploration",
     "ExplorationBonusGameScene0.plist exploration_b_box1_#.plist exploration_b_box2_#.plist "
     "exploration_b_box3_#.plist"},
    {"flower", "FlowerBonusGameScene0.plist flower_b_get01_#.plist flower_m_changwild01_#.plist"},
    {"hiphop",
     "HiphopBonusGameScene0.plist hiphop_b_winkuang01_#.plist game_scene_hiphop_chess_#0.plist "
     "spine_game_hiphop_settlement_roulette#0.plist"},
};

std::vector<std::string> sheetsOf(std::string_view theme, std::span<const ThemeSheets> themes,
                                  const char* common) {
    auto sheets = Common::CommonHelper::StringSplit(common, " ");
    for (const auto& row : themes) {
        if (row.theme != theme) continue;
        const auto own = Common::CommonHelper::StringSplit(row.sheets, " ");
        sheets.insert(sheets.end(), own.begin(), own.end());
    }
    return sheets;
}

void preloadSkeletons(const ST_RoomInfo& room) {
    auto& cache = SpineCache::getInstance();
    for (const char* name : kRoomSkeletons)
        cache.preload(name);
    for (const auto& [symbol, card] : room.cards) {
        if (card.spine) cache.preload("spine_game_" + room.room_name + "_" + card.game_pic_suf);
    }
}

SceneHandOver roomHandOver(const ST_RoomInfo& room) {
    useRoomPack(room);
    return {.sheets = sheetsOf(room.room_name, kThemeSheets, kRoomSheets),
            .preload = [&room] { preloadSkeletons(room); },
            .nextScene = "GameScene"};
}

std::function<Node*()>& loginLayerMaker() {
    static std::function<Node*()> make;
    return make;
}

}  // namespace

namespace Common {

Scene* SceneFactory::NewScene(const std::string& name) const {
    const auto maker = makers_.find(name);
    return maker == makers_.end() ? nullptr : maker->second();
}

void CommonTransferScene::setLoginLayer(std::function<Node*()> make) { loginLayerMaker() = std::move(make); }

Scene* CommonTransferScene::createScene(const std::string& nextScene, const std::string& resource,
                                        bool needLoading, bool needNet) {
    Scene* scene = Scene::create();
    NetStatWatcher::addTo(*scene);
    scene->addChild(
        make<CommonTransferScene>(nextScene, resource.empty() ? nextScene : resource, needLoading, needNet));
    if (nextScene == kLobby && needNet && loginLayerMaker()) {
        scene->addChild(loginLayerMaker()(), 0, kLoginLayer);
        GlobalSchedule::resumeMessage();
        GlobalSchedule::start(0.1f);
        SlotsNetCenter::getInstance().regMessage();
    } else {
        GlobalSchedule::pauseMessage();
    }
    return scene;
}

CommonTransferScene::CommonTransferScene(std::string nextScene, std::string resource, bool needLoading,
                                         bool needNet)
    : nextScene_(std::move(nextScene)),
      resource_(std::move(resource)),
      needLoading_(needLoading),
      needNet_(needNet) {}

bool CommonTransferScene::init() {
    DialogManager::getInstance().setIsCanShow(false);
    if (needLoading_ && !needNet_) initUI();
    AutoResourceLoader::getInstance().beginSceneLoad(resource_);
    scheduleUpdate();
    return true;
}

void CommonTransferScene::initUI() {
    const Size window = Director::instance().windowSize();
    ImageView* logo = ImageView::create(SpriteFactory::GenResName("single/game_logo.png"));
    logo->setPosition(window.width / 2, window.height / 2);
    addChild(logo, 1);
    Label* label = Label::create("Loading...", "Arial", 50);
    label->setPosition(window.width / 2, window.height * 0.2f);
    label->runAction(act::forever(act::sequence({act::fadeOut(0.5f), act::fadeIn(0.75f)})));
    addChild(label, 2);
}

void CommonTransferScene::update(float) {
    if (!ResourceCache::getInstance().IsLoadingComplete()) return;
    const auto* login = needNet_ ? dynamic_cast<LoginProgress*>(parent()->childByName(kLoginLayer)) : nullptr;
    if (login && !login->isReady()) return;

    unscheduleUpdate();
    Scene* next = SceneFactory::getInstance().NewScene(nextScene_);
    if (!next) {
        Logger::log_error("there is no scene %s", nextScene_.c_str());
        next = SceneFactory::getInstance().NewScene(kLobby);
    }
    if (!next) return;
    Director::instance().replaceScene(next);
    DialogManager::getInstance().setIsCanShow(true);
    GlobalSchedule::resumeMessage();
}

}  // namespace Common

const std::vector<std::string>& lobbySheets() {
    static const std::vector<std::string> sheets{
        "coins_animation_#.plist",  "game_lobby_icons_#.plist",  "coins_collect02_#.plist",
        "lobby_start01_#.plist",    "lobby_spinhit01_#.plist",   "lobby_win01_#.plist",
        "lobby_winkuang01_#.plist", "effcets_expdouble_#.plist", "TurntableScene0.plist"};
    return sheets;
}

Scene* makeTransfer(const SceneHandOver& handOver) {
    UISpineAnimationMgr::getInstance().clearRunningSpine();
    UISpriteFrameAnimationMgr::getInstance().clear();
    SpineCache::getInstance().clearAll();
    TextureCache::instance().removeUnused();
    if (handOver.preload) handOver.preload();
    Common::AutoResourceLoader::getInstance().SetCustomRes(handOver.sheets);
    DialogManager::getInstance().clean();
    return Common::CommonTransferScene::createScene(handOver.nextScene, "", true, handOver.needLogin);
}

void changeScene(const SceneHandOver& handOver) {
    if (!Director::instance().isReplacing()) Director::instance().replaceScene(makeTransfer(handOver));
}

void changeToLobby(bool needLogin) { changeScene({.sheets = lobbySheets(), .needLogin = needLogin}); }

void changeToRoom(const ST_RoomInfo& room) { changeScene(roomHandOver(room)); }

bool changeToBonusGame(const ST_RoomInfo& room) {
    const std::string scene = room.room_name + "BonusGameScene";
    if (!Common::SceneFactory::getInstance().has(scene)) return false;
    changeScene({.sheets = sheetsOf(room.room_name, kThemeBonusSheets, kBonusSheets), .nextScene = scene});
    return true;
}

void returnToRoomFromBonus(const ST_RoomInfo& room) {
    Common::store("LocalPool/IsReturnFromBonus", ST_IsReturnFromBonus{true});
    changeToRoom(room);
}

void SceneTransSetter::setSearchPath(const std::string& folder) {
    auto paths = FileUtils::instance().searchPaths();
    const auto before = std::find(paths.begin(), paths.end(), folder_);
    if (!folder_.empty() && before != paths.end()) paths.erase(before);
    paths.push_back(folder);
    FileUtils::instance().setSearchPaths(std::move(paths));
    folder_ = folder;
}

bool LoadingBase::init() {
    Common::AutoResourceLoader::getInstance().beginSceneLoad(resource_);
    scheduleUpdate();
    return true;
}

void LoadingBase::update(float) {
    if (finished_ || !Common::ResourceCache::getInstance().IsLoadingComplete()) return;
    onLoadingFinished();
    finished_ = true;
}
