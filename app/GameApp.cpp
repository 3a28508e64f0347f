/*
 * Prepares the game at launch: search paths and screen sizes, then data and pay tables, then the
 * things that other code asks for by name or by room number. Scenes and windows are filed as
 * functions that build them, so none of them is built until it is asked for. The steps depend on
 * their order, since the change to the lobby comes last in finishInit and needs what was filed
 * before it. Facebook and push messages are connected after that. Going to the background and
 * coming back stop and restart the loop, the schedule and the sound together.
 */
#include "app/GameApp.h"

#include "bonus/AfricaBonusGame.h"
#include "bonus/CarBonusGame.h"
#include "bonus/ClassicalBonusGame.h"
#include "bonus/CowboyBonusGame.h"
#include "bonus/DoubleGameLayer.h"
#include "bonus/DoubleTurntableDialog.h"
#include "bonus/EgyptBonusGame.h"
#include "bonus/ExplorationBonusGame.h"
#include "bonus/FarmBonusGame.h"
#include "bonus/FlowerBonusGame.h"
#include "bonus/HiphopBonusGame.h"
#include "bonus/JapanTurnTable.h"
#include "bonus/JewelryBonusGame.h"
#include "bonus/PirateBonusGame.h"
#include "bonus/PolarBonusGame.h"
#include "bonus/RussiaBonusGame.h"
#include "bonus/SeaBonusGame.h"
#include "common/DataPool.h"
#include "common/GlobalSchedule.h"
#include "common/PushEventHandler.h"
#include "common/ResourceCache.h"
#include "common/SystemFeature.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "lobby/Awards.h"
#include "lobby/LobyScene.h"
#include "lobby/LoginScene.h"
#include "lobby/PayTable.h"
#include "lobby/SlidingNofityBar.h"
#include "lobby/TestBar.h"
#include "lobby/TopBar.h"
#include "net/FacebookEventHandler.h"
#include "net/SlotsNetCenter.h"
#include "presentation/CommonTransferScene.h"
#include "presentation/DialogManager.h"
#include "presentation/FrameAnimations.h"
#include "presentation/NetStatWatcher.h"
#include "presentation/News.h"
#include "presentation/PackDialogs.h"
#include "presentation/SceneFactory.h"
#include "presentation/SceneTransfer.h"
#include "presentation/SearchPath.h"
#include "presentation/Sound.h"
#include "presentation/WindowDirectory.h"
#include "shop/ActivityDialog.h"
#include "shop/CoinsShopDialog.h"
#include "shop/PigDialog.h"
#include "shop/PopUpShop.h"
#include "shop/RateUsDialog.h"
#include "shop/TurntableDialog.h"
#include "shop/WatchVideoDialog.h"
#include "slot/Banners.h"
#include "slot/ConfigDataLoader.h"
#include "slot/GameScene.h"
#include "slot/LevelUpDialog.h"
#include "slot/SlotRoomFactory.h"
#include "social/FacebookFriendSendgiftsDialog.h"
#include "social/FacebookFriendShowDialog.h"
#include "social/RankBar.h"
#include "social/RankResultDialog.h"
#include "social/TournamentsDialog.h"
#include "themes/Machines.h"

using engine::Director;

namespace {

constexpr const char* kSearchPaths[] = {"autores",
                                        "autores/single",
                                        "autores/singlepot",
                                        "pay_table",
                                        "fonts",
                                        "autospine",
                                        "sound",
                                        "particlesystem",
                                        "Default",
                                        "res",
                                        "res/coinsshop_popup1",
                                        "res/coinsshop_popup2"};
constexpr const char* kRoomPath = "game_scene_dog";

// Each bonus game gets a plain function of its own from this template, with the signature that
// SceneRow needs, so the table can hold it next to the createScene functions.
template <class Game>
engine::Scene* bonusGame() {
    return sceneOf(engine::make<Game>());
}

// One scene that can be asked for by name. create takes no arguments, so a scene has to fetch what
// it shows by itself.
struct SceneRow {
    const char* name;
    engine::Scene* (*create)();
};
// finishInit files every row, so a new scene only needs a line here. The names are lookup keys and
// must match, letter for letter, what the callers ask for.
constexpr SceneRow kScenes[] = {
    {"LoginScene", LoginScene::createScene},
    {"LobyScene", LobyScene::createScene},
    {"GameScene", GameScene::createScene},
    {"russiaBonusGameScene", bonusGame<RussiaBonusGame>},
    {"carsBonusGameScene", bonusGame<CarBonusGame>},
    {"africaBonusGameScene", bonusGame<AfricaBonusGame>},
    {"farmBonusGameScene", bonusGame<FarmBonusGame>},
    {"pirateBonusGameScene", bonusGame<PirateBonusGame>},
    {"seaBonusGameScene", bonusGame<SeaBonusGame>},
    {"classicBonusGameScene", bonusGame<ClassicalBonusGame>},
    {"cowboyBonusGameScene", bonusGame<CowboyBonusGame>},
    {"egyptBonusGameScene", bonusGame<EgyptBonusGame>},
    {"explorationBonusGameScene", bonusGame<ExplorationBonusGame>},
    {"flowerBonusGameScene", bonusGame<FlowerBonusGame>},
    {"jewelryBonusGameScene", bonusGame<JewelryBonusGame>},
    {"hiphopBonusGameScene", bonusGame<HiphopBonusGame>},
};

// A window that takes nothing but its name.
template <class Window>
void fileWindow(const char* name) {
    // The lambda captures nothing; the name it passes to the window comes from the directory when
    // the window is made.
    WindowDirectory::getInstance().file(
        name, [](const std::string& windowName) { return engine::make<Window>(windowName); });
}

// Files one maker for each window name. A window that needs more than its name, may be replaced by
// another or has a maker function of its own is filed by hand; the others go through fileWindow.
void fileWindows() {
    WindowDirectory::getInstance().file(
        "TopBar", [](const std::string& name) { return engine::make<TopBar>(name, TopBar::Place::Room); });
    // The same class as TopBar, filed under a second name because its place is fixed when it is
    // built.
    WindowDirectory::getInstance().file("TopBarOfWheel", [](const std::string& name) {
        return engine::make<TopBar>(name, TopBar::Place::BonusWheel);
    });
    fileWindow<PayTable>("PayTable");
    fileWindow<RankBar>("RankBar");
    fileWindow<DoubleGameLayer>("DoubleGameLayer");
    fileWindow<CoinsShopDialog>("CoinsShopDialog");
    fileWindow<RankResultDialog>("RankResultDialog");
    fileWindow<TournamentsDialog>("TournamentsDialog");
    fileWindow<FacebookFriendShowDialog>("FacebookFriendShowDialog");
    fileWindow<FacebookFriendSendgiftsDialog>("FacebookFriendSendgiftsDialog");
    fileWindow<DoubleTurntableDialog>("DoubleTurntableDialog");
    fileWindow<JapanTurnTable>("JapanTurnTable");
    fileWindow<PolarBonusGame>("PolarBonusGame");
    fileWindow<PopUpShopOne>("PopUpShopOne");
    // The return type is written out because the two branches give pointers to different classes,
    // from which a lambda cannot deduce one type.
    WindowDirectory::getInstance().file("PopUpShopTwo", [](const std::string& name) -> Common::UIWindow* {
        // When this deal cannot be made the pointer is null, and the warning takes its place under
        // its own name, not under the one that was asked for.
        if (auto* deal = engine::make<PopUpShopTwo>(name)) return deal;
        return engine::make<MoneyWarningDialog>("MoneyWarningDialog");
    });
    fileWindow<MoneyWarningDialog>("MoneyWarningDialog");
    fileWindow<PopUpShopThree>("PopUpShopThree");
    fileWindow<PopUpShopFour>("PopUpShopFour");
    fileWindow<ActivityDialog>("ActivityDialog");
    fileWindow<PigDialog>("PigDialog");
    fileWindow<TurntableDialog>("TurntableDialog");
    fileWindow<WatchVideoDialog>("WatchVideoDialog");
    fileWindow<RateUsDialog>("RateUsDialog");
    fileWindow<LevelUpDialog>("LevelUpDialog");
    fileWindow<UnlockedRoomBanner>("UnlockedRoomBanner");
    fileWindow<SlidingNofityBar>("SlidingNofityBar");
    // These two are built by functions of their own, which get the name from the directory just as
    // the lambdas do.
    WindowDirectory::getInstance().file("PushedAward", makePushedAward);
    WindowDirectory::getInstance().file("FinshDownloadDialog", FinshDownloadDialog::ofPack);
}

}  // namespace

// The order matters: initData reads its pay tables by relative paths, for which initRes has added
// the folders, and finishInit enters the lobby, which needs both. The answer is always true.
bool GameApp::launched() {
    initRes();
    initData();
    finishInit();
    auto& friends = FacebookEventHandler::getInstance();
    friends.initMsg();
    // For both plug-ins the listener is set before init, so that nothing reported during the start
    // is missed.
    sdkbox::PluginFacebook::setListener(&friends);
    sdkbox::PluginFacebook::init();
    // Static, because the plug-in is given its address and may report long after this function has
    // returned.
    static Common::PushEventHandler pushEvents;
    sdkbox::PluginOneSignal::setListener(&pushEvents);
    sdkbox::PluginOneSignal::init();
    sdkbox::PluginOneSignal::registerForPushNotifications();
    sdkbox::PluginOneSignal::requestIdsAvailable();
    return true;
}

void GameApp::initRes() {
    for (const char* path : kSearchPaths)
        engine::FileUtils::instance().addSearchPath(path);
    // Until another room is entered, or this one with pictures that were downloaded.
    SceneTransSetter::getInstance().setSearchPath(kRoomPath);
    Director::instance().setDesignSize({1920, 1080});
    Director::instance().setContentScale(0.5f);
    Director::instance().setFrameInterval(1.0f / 60);
}

void GameApp::initData() {
    Common::createDataPools();
    auto& payTables = ConfigDataLoader::getInstance();
    // Each grid stands for four files. For 3x5 they are 3x5.txt, 3x5_points.txt,
    // 3x5_lineindexall.txt and 3x5_color.txt, all in pay_table. The loop variable is a std::string
    // so that the names can be joined with +.
    for (const std::string grid : {"3x5", "4x5", "3x3", "4x6"}) {
        payTables.addMatrixConfigFile("pay_table/" + grid + ".txt");
        payTables.addMatrixPointsConfigFile("pay_table/" + grid + "_points.txt");
        payTables.addLineMapConfigFile("pay_table/" + grid + "_lineindexall.txt");
        payTables.addLineColorConfigFile("pay_table/" + grid + "_color.txt");
    }
    // Comes after the loop, when the files of all four grids have been named.
    payTables.loadConfig();
    // The result is not used: the call is there to bring the single instance into being during the
    // launch.
    Common::CacheMgr::getInstance();
    Common::listenToActivity();
}

void GameApp::finishInit() {
    // The network tick stands in a list of its own, apart from the ticks for animations, news and
    // dialogs. The last argument lets the schedule ask whether there is a connection, without
    // knowing the network code itself.
    Common::GlobalSchedule::setTicks(
        {[](float elapsed) { SlotsNetCenter::getInstance().processNetwork(elapsed); }},
        {[](float elapsed) { UISpriteFrameAnimationMgr::getInstance().update(elapsed); },
         [](float elapsed) { News::getInstance().update(elapsed); },
         [](float elapsed) { DialogManager::getInstance().update(elapsed); }},
        [] { return SlotsNetCenter::getInstance().isConnected(); });
    for (const SceneRow& scene : kScenes)
        Common::SceneFactory::getInstance().file(scene.name, scene.create);
    // Passed as a function, so the transfer scene can put up a login layer without depending on
    // LoginScene.
    Common::CommonTransferScene::setLoginLayer([]() -> engine::Node* { return engine::make<LoginScene>(); });
    SlotRoomFactory::getInstance().setMachines(allMachines());
    // Looks the theme up at each call, so it relies on the machines set just above. A room without
    // a theme gets empty lists instead of a null access.
    setMachineResources([](int room) -> MachineResources {
        const Theme* theme = SlotRoomFactory::getInstance().themeOf(room);
        if (!theme) return {};
        return {theme->sheets, theme->bonusSheets, theme->skeletons};
    });
    fileWindows();
    // The flag is read only here, so addTestBar has no effect once the launch is over. Without it
    // the name stays unknown to the directory.
    if (hasTestBar_) fileWindow<TestBar>("TestBar");
    // Last, because from here on scenes and windows may be asked for by name, and all of them must
    // be filed by then.
    changeToLobby(true);
}

// Must stay the counterpart of enteredForeground: whatever is stopped here has to be resumed
// there, or it would stand still after the first return to the game.
void GameApp::enteredBackground() {
    Director::instance().pauseLoop();
    Common::GlobalSchedule::pause();
    SoundMgr::getInstance().enteredBackground();
}

void GameApp::enteredForeground() {
    Director::instance().resumeLoop();
    Common::GlobalSchedule::resume();
    SoundMgr::getInstance().enteredForeground();
}
