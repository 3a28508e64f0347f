/*
 * Stands between two scenes while resources load and, on the way to the lobby, while the player
 * logs in. createScene builds the scene with this node and perhaps a login layer beside it; init
 * starts the load, and update checks each frame until both are done and then replaces the scene.
 * Windows are barred from init until that replacement, and messages are paused unless the login
 * layer needs them.
 */
#include "presentation/CommonTransferScene.h"

#include "common/GlobalSchedule.h"
#include "common/Logger.h"
#include "common/ResourceCache.h"
#include "engine/Actions.h"
#include "engine/Director.h"
#include "engine/Label.h"
#include "engine/Widgets.h"
#include "net/SlotsNetCenter.h"
#include "presentation/DialogManager.h"
#include "presentation/NetStatWatcher.h"
#include "presentation/SceneFactory.h"
#include "presentation/SceneTransfer.h"

using namespace engine;

namespace {

constexpr const char* kLobby = "LobyScene";
constexpr const char* kLoginLayer = "LoginLayer";
constexpr Color4 kNight{38, 18, 73, 255};  // the lobby's: a short load doesn't flash

std::function<Node*()>& loginLayerMaker() {
    static std::function<Node*()> make;
    return make;
}

}  // namespace

namespace Common {

void CommonTransferScene::setLoginLayer(std::function<Node*()> make) { loginLayerMaker() = std::move(make); }

Scene* CommonTransferScene::createScene(const std::string& nextScene, const std::string& resource,
                                        bool needLoading, bool needNet) {
    Scene* scene = Scene::create();
    NetStatWatcher::addTo(*scene);
    scene->addChild(
        make<CommonTransferScene>(nextScene, resource.empty() ? nextScene : resource, needLoading, needNet));
    // The login layer comes only with all three: the lobby ahead, a need for the net and a maker
    // set beforehand. Otherwise messages rest until update resumes them.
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
    // With needNet nothing is drawn by this node.
    if (needLoading_ && !needNet_) initUI();
    AutoResourceLoader::getInstance().beginSceneLoad(resource_);
    scheduleUpdate();
    return true;
}

void CommonTransferScene::initUI() {
    const Size window = Director::instance().windowSize();
    addChild(ColorLayer::create(kNight));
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
    // The layer is a child of the same scene, found by the name createScene gave it. Without one,
    // or if it doesn't report progress, only the resources are waited for.
    const auto* login = needNet_ ? dynamic_cast<LoginProgress*>(parent()->childByName(kLoginLayer)) : nullptr;
    if (login && !login->isReady()) return;

    // Done before the scene is made, so a failure isn't tried again every frame.
    unscheduleUpdate();
    Scene* next = SceneFactory::getInstance().NewScene(nextScene_);
    if (!next) {
        Logger::log_error("there is no scene %s", nextScene_.c_str());
        // The lobby is the way out for other scenes; if it is what failed, going there would only
        // repeat the failure.
        if (nextScene_ != kLobby) changeToLobby(false);
        return;
    }
    Director::instance().replaceScene(next);
    DialogManager::getInstance().setIsCanShow(true);
    GlobalSchedule::resumeMessage();
}

}  // namespace Common
