/*
 * Listens for connection errors and update demands in whichever scene it stands, and turns them
 * into dialogs over that scene. sceneOf() builds a scene around a window and adds a watcher to it.
 * A lost connection stops further dialogs and shows one notice, whose button runs reconnect() and
 * so leads back through the lobby change.
 */
#include "presentation/NetStatWatcher.h"

#include "common/SystemFeature.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "net/SlotsNetCenter.h"
#include "presentation/DialogManager.h"
#include "presentation/Modal.h"
#include "presentation/Notices.h"
#include "presentation/SceneTransfer.h"
#include "presentation/Sound.h"

namespace {
// WarningDialog sets its window name as its node name, which is how the search for a notice
// already on show finds it.
constexpr const char* kNoticeName = "ConnectLostNotice";
constexpr int kAboveEverything = 9999;
}  // namespace

NetStatWatcher::NetStatWatcher(std::string name) : UIWindow(std::move(name)) {}

void NetStatWatcher::addTo(engine::Node& scene) {
    scene.addChild(engine::make<NetStatWatcher>(), 2, "NetStatWatcher");
}

bool NetStatWatcher::initMsg() {
    for (const int error : {Common::MSG_SERVER_ERROR, Common::MSG_SERVER_FAULT})
        regMessage(error, &NetStatWatcher::onMessage_MSG_SERVER_ERROR);
    regMessage(Common::MSG_NEED_UPDATE, &NetStatWatcher::onMessage_MSG_NEED_UPDATE);
    return true;
}

void NetStatWatcher::onMessage_MSG_SERVER_ERROR(const Common::Telegram&) {
    // Comes before the checks, so that dialogs are held back even when no notice can be added.
    DialogManager::getInstance().setIsCanShow(false);
    const engine::Scene* scene = engine::Director::instance().runningScene();
    // Both error messages lead here and may follow each other; the second finds the notice by name
    // and adds nothing.
    if (!scene || scene->childByName(kNoticeName)) return;
    showOverScene(WarningDialog::create(kNoticeName, WARNING_CONNECT_LOST, reconnect), kAboveEverything);
}

void NetStatWatcher::onMessage_MSG_NEED_UPDATE(const Common::Telegram&) {
    const std::string text = engine::UserDefaults::instance().getString("update_text");
    Common::SystemFeature::showForceUpdateDialog(
        text.empty() ? "Please update to the latest version to experience our Slots" : text);
}

engine::Scene* sceneOf(Common::UIWindow* window) {
    if (!window) return nullptr;
    auto* scene = engine::Scene::create();
    // Other code tells scenes apart by this name: isInLobby() compares it with "LobyScene", so
    // renaming a window can change what its scene is taken for.
    scene->setName(window->windowName());
    scene->addChild(window, 1, window->windowName());
    NetStatWatcher::addTo(*scene);
    return scene;
}

void reconnect() {
    engine::UserDefaults::instance().setString("serverIPAddr", "null");
    SlotsNetCenter::getInstance().disconnect();
    SoundMgr::getInstance().stopMusic();  // the title screen has none
    changeToLobby(true);
}
