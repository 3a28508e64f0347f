/*
 * Shows the title picture with the login layout on it and takes the login forward by messages. A
 * connection asks for the login; its success stores the version code and asks for the version.
 */
#include "lobby/spare/ReconnectScene.h"

#include "common/DataPool.h"
#include "common/ResourceCache.h"
#include "common/SystemFeature.h"
#include "common/UIFactory.h"
#include "engine/Director.h"

using namespace engine;
using namespace Common;

namespace {
constexpr const char* kVersion = "LocalPool/VersionCode";
}  // namespace

Scene* ReconnectScene::createScene(bool) {
    Scene* scene = Scene::create();
    scene->setName("ReconnectScene");
    return scene;
}

bool ReconnectScene::initUI() {
    const Size area = Director::instance().windowSize();
    const Vec2 middle{area.width / 2, area.height / 2};
    ImageView* background = ImageView::create(SpriteFactory::GenResName("single/game_homepage_bg.jpg"));
    background->setPosition(middle);
    addChild(background);

    const LayoutRow rows[] = {{.node = "LoginSceneBG", .pos = middle, .z = 1, .size = area}};
    Widget* front = produceUI(*layoutTree(windowName(), rows), nullptr, this);
    // The layout becomes a child of the background, so its middle is reckoned in the background's
    // own size and not in the window's.
    front->setPosition(background->size().width / 2, background->size().height / 2);
    background->addChild(front);
    return true;
}

bool ReconnectScene::initMsg() {
    regMessage(LOCAL_CONNECT_SUCCESS, [this](const Telegram&) { sendMessage(LOCAL_LOGIN_WITH_UDID_BEGIN); });
    regMessage(LOCAL_LOGIN_WITH_UDID_SUCCESS, [this](const Telegram&) {
        // Has to be stored before the message goes out, because the message carries only the path
        // and not the code.
        store(kVersion, SystemFeature::getVerCode());
        sendMessage(LOCAL_LOGIN_GET_VER_BEGIN, kVersion);
    });
    return true;
}
