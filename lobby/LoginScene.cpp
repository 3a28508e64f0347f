/*
 * Runs the login behind the title screen. update() fills the bar while pictures load and, at half,
 * starts the connection; from then on messages drive everything. connected() logs the device in or
 * goes straight to the version request, and kChain then leads from each answer to the next
 * request. The offer to connect with friends interrupts this path and joins it again at the wait
 * number request. Requests sent through ask() start a timer that reports a server error on
 * silence, and the last answer of the chain stops it.
 */
#include "lobby/LoginScene.h"

#include <algorithm>

#include "common/DataPool.h"
#include "common/ResourceCache.h"
#include "common/SystemFeature.h"
#include "common/UIManger.h"
#include "engine/Application.h"
#include "net/FacebookEventHandler.h"
#include "net/RoomRecords.h"
#include "net/SlotsNetCenter.h"
#include "presentation/Adverts.h"
#include "presentation/Modal.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"

using namespace engine;
using namespace Common;

namespace {

// An answer of the chain and what is asked after it.
struct Step {
    int answer;
    int next;  // 0 for nothing
    // Whether the answer adds to counted_, and so to isReady().
    bool counts;
};

// The rows stand in the order of the requests: each row's next is the request that the following
// row's answer belongs to. answered() takes the last row for the end of the login, so a new step
// goes before it, with the neighbour's next changed to match.
constexpr Step kChain[] = {
    {LOCAL_LOGIN_GET_VER_SUCCESS, LOCAL_LOGIN_GET_WAIT_NUM_BEGIN, false},
    {LOCAL_LOGIN_GET_WAIT_NUM_SUCCESS, LOCAL_LOGIN_GET_COMMON_PARAMS_BEGIN, false},
    {LOCAL_LOGIN_GET_COMMON_PARAMS_SUCCESS, LOCAL_LOGIN_GET_USER_INFO_BEGIN, true},
    {LOCAL_LOGIN_GET_USER_INFO_SUCCESS, LOCAL_LOGIN_GET_ROOM_INFO_BEGIN, true},
    {LOCAL_LOGIN_GET_ROOM_INFO_SUCCESS, LOCAL_LOGIN_GET_USER_ROOM_INFO_BEGIN, true},
    {LOCAL_LOGIN_GET_USER_ROOM_INFO_SUCCESS, LOCAL_LOBBY_GET_ACTIVITY_INFO_BEGIN, true},
    {LOCAL_LOBBY_GET_ACTIVITY_INFO_SUCCESS, LOCAL_LOBBY_GET_USER_ACTIVITY_INFO_BEGIN, true},
    {LOCAL_LOBBY_GET_USER_ACTIVITY_INFO_SUCCESS, 0, true},
};

constexpr const char* kOffer = "LoginSceneFBConnectBG";
constexpr LayoutRow kOfferRows[] = {
    {.node = kOffer, .layout = LAYOUT_FRACTION, .pos = {0.5f, 0.12f}, .z = 4, .size = {700, 180}},
    {.node = "LoginSceneFBConnectBtn",
     .parent = kOffer,
     .type = UI_BUTTON,
     .layout = LAYOUT_EDGE,
     .welt = WELT_LEFT,
     .pos = {0, 15},
     .z = 2,
     .params = {"single/game_homepage_facebook_coins_btn.png"},
     .callback = "loginScenefbconnect_btn_event"},
    {.node = "LoginSceneFBLaterBtn",
     .parent = kOffer,
     .type = UI_BUTTON,
     .layout = LAYOUT_EDGE,
     .welt = WELT_RIGHT,
     .z = 1,
     .params = {"single/game_homepage_later_coins_btn.png"},
     .callback = "loginscenefblater_btn_event"},
};

// Must equal the number of rows in kChain that count. Were it larger, isReady() would never turn
// true; were it smaller, the login would pass for finished while answers are still due.
constexpr int kCounted = 6;
// A key of the data pool, not the version itself. The version request carries this key as its
// payload.
constexpr const char* kVersion = "LocalPool/VersionCode";
constexpr const char* kPress = "sound/button_sys.mp3";
// The timer's name. awaitServer() starts it and unschedule() stops it by the same name, wherever
// the wait began.
constexpr const char* kSilence = "silence";

}  // namespace

Scene* LoginScene::createScene() {
    Scene* scene = Scene::create();
    scene->setName("LoginScene");
    return scene;
}

LoginScene::LoginScene() : UIWindow("LoginLayer") {}

bool LoginScene::initUI() {
    ImageView* background = ImageView::create(SpriteFactory::GenResName("single/game_homepage_new_bg.jpg"));
    addChild(background);
    background->setNormalizedPosition({0.5f, 0.5f});
    barFrame_ = ImageView::create(SpriteFactory::GenResName("single/game_homepage_new_bar2.png"));
    background->addChild(barFrame_, 2);
    barFrame_->setNormalizedPosition({0.5f, 0.22f});
    bar_ = LoadingBar::create(SpriteFactory::GenResName("single/game_homepage_new_bar1.png"));
    bar_->setPercent(0);
    barFrame_->addChild(bar_);
    bar_->setNormalizedPosition({0.5f, 0.5f});

    playSound("sound/vocie_welcome_01.mp3");
    const Size area = background->size();
    UISpineAnimationMgr::getInstance().createAnimationToParent(background,
                                                               {.skeleton = "spine_homepage_new",
                                                                .animation = "breath",
                                                                .loop = true,
                                                                .position = {area.width / 2, area.height / 2},
                                                                .z = 1});
    // Without the update calls the bar would stand still and the connection would never be
    // started.
    scheduleUpdate();
    return true;
}

bool LoginScene::initMsg() {
    hearOnce(LOCAL_CONNECT_SUCCESS, [this] { connected(); });
    hearOnce(LOCAL_LOGIN_WITH_UDID_SUCCESS, [this] { loggedIn(); });
    // Each handler keeps a copy of its row number, by which answered() finds the row again.
    for (size_t step = 0; step < std::size(kChain); ++step)
        hearOnce(kChain[step].answer, [this, step] { answered(step); });
    regMessage(LOCAL_LOGIN_OPEN_FACEBOOK_BEGIN, [this](const Telegram&) { offerFriends(); });
    regMessage(LOCAL_LOGIN_OPEN_FACEBOOK_SUCCESS, [this](const Telegram&) {
        endOffer();
        ask(LOCAL_LOGIN_WITH_FACEBOOK_BEGIN);
    });
    regMessage(LOCAL_LOGIN_OPEN_FACEBOOK_FAILED, [this](const Telegram&) { endOffer(); });
    regMessage(LOCAL_LOGIN_WITH_FACEBOOK_BEGIN, [this](const Telegram&) { awaitServer(); });
    // Whether the login with friends worked or not, the chain goes on from the wait number
    // request, whose answer is the second row of kChain.
    for (const int end : {LOCAL_LOGIN_WITH_FACEBOOK_SUCCESS, LOCAL_LOGIN_WITH_FACEBOOK_FAILED})
        regMessage(end, [this](const Telegram&) { ask(LOCAL_LOGIN_GET_WAIT_NUM_BEGIN); });
    // A timer still running would report a server error on top of the news that an update is
    // needed.
    regMessage(MSG_NEED_UPDATE, [this](const Telegram&) { unschedule(kSilence); });
    // The two accounts can't be joined here; the player goes on with the one of this device.
    regMessage(LOCAL_LOGIN_WITH_FACEBOOK_CHOOSE, [this](const Telegram&) {
        messageBox("用户数据冲突，该界面未完成！", "内部错误");
        ask(LOCAL_LOGIN_GET_WAIT_NUM_BEGIN);
    });
    // A refused login would leave the player before a bar that never moves again.
    for (const int refused : {int{MSG_FAILED}, LOCAL_LOGIN_GET_USER_INFO_BEGIN + 2})
        regMessage(refused, [this](const Telegram&) { sendMessage(MSG_SERVER_ERROR); });
    return true;
}

bool LoginScene::bindUICallback() {
    // These names must match the callbacks in kOfferRows. The handlers are bound even if the offer
    // is never built.
    onReleased("loginScenefbconnect_btn_event", [this] {
        playSound(kPress);
        // The bar comes back at once; how the login went arrives later as one of the messages
        // registered in initMsg().
        endOffer();
        FacebookEventHandler::login();
    });
    onReleased("loginscenefblater_btn_event", [this] { declineOffer(); });
    return true;
}

void LoginScene::onExit() {
    // A login that broke off is followed by another, and its server would refuse these.
    if (isReady()) {
        askForAdvert(ADVERT_LOGIN);
        // The message names only the pool's key, so the value has to be stored before it is sent.
        store(kCurrentRoom, 0);
        sendMessage(LOCAL_ENTER_ROOM, kCurrentRoom);
    }
    UIWindow::onExit();
}

// Once true it stays true: counted_ only grows, and hearOnce() keeps an answer from being counted
// twice.
bool LoginScene::isReady() const { return counted_ >= kCounted; }

// The first half of the bar is loading. Once the server talks the second runs by itself, and nothing waits
// for it.
void LoginScene::update(float elapsed) {
    const auto& cache = ResourceCache::getInstance();
    // A total of zero counts as loaded. That avoids a division by zero and lets the connection
    // start at once. With 30 of 120 pictures loaded the target is 12.5.
    const int total = cache.GetLoadTotalCount();
    float target =
        total == 0 ? 50 : 50.0f * static_cast<float>(cache.GetLoadedCount()) / static_cast<float>(total);
    // update() runs again and again, so the flag keeps the connection from being started more than
    // once.
    if (target >= 50 && !connectStarted_) {
        connectStarted_ = true;
        auto& network = SlotsNetCenter::getInstance();
        if (network.isConnected()) {
            // With a connection already there, the message is sent from here, so that connected()
            // runs as it would after a new one.
            sendMessage(LOCAL_CONNECT_SUCCESS);
        } else {
            network.connect();
            awaitServer();
        }
    }
    // The first counted answer is enough to send the bar to its end.
    if (connectStarted_ && counted_ > 0) target = 100;
    // The bar climbs by at most 60 points a second, so its second half takes about 0.8 seconds. It
    // never falls back: when the total grows and the target drops, it waits where it is.
    if (bar_->percent() < target) bar_->setPercent(std::min(bar_->percent() + elapsed * 60, target));
}

// A second answer would ask for everything behind it again.
void LoginScene::hearOnce(int message, std::function<void()> handler) {
    regMessage(message, [this, message, handler = std::move(handler)](const Telegram&) {
        // The message is noted before its handler runs, so a repeat that arrives during the
        // handler is dropped too.
        if (heard_.insert(message).second) handler();
    });
}

void LoginScene::ask(int request, const std::string& payload) {
    sendMessage(request, payload);
    awaitServer();
}

// Silence is a lost connection.
void LoginScene::awaitServer() {
    scheduleOnce(kSilence, kAnswerWithin, [this](float) { sendMessage(MSG_SERVER_ERROR); });
}

// An empty zone means that no login has happened on this connection, so the device logs in first.
// In the zone "slots" that is done, and the version is asked for directly.
void LoginScene::connected() {
    const std::string zone = SlotsNetCenter::getInstance().currentZone();
    if (zone.empty()) ask(LOCAL_LOGIN_WITH_UDID_BEGIN);
    if (zone == "slots") ask(LOCAL_LOGIN_GET_VER_BEGIN, kVersion);
}

void LoginScene::loggedIn() {
    // Stored first, because the request hands over only the key under which the version lies.
    store(kVersion, SystemFeature::getVerCode());
    ask(LOCAL_LOGIN_GET_VER_BEGIN, kVersion);
}

void LoginScene::offerFriends() {
    unschedule(kSilence);  // the player may take his time
    // Built at the first offer and only shown again at later ones, so the back key is bound once
    // and one press declines once.
    if (!widget(kOffer)) {
        buildLayout(kOfferRows);
        onBackKey(*widget(kOffer), [this] { declineOffer(); });
    }
    widget(kOffer)->setVisible(true);
    barFrame_->setVisible(false);
}

// Reached by the Later button and by the back key. ask() starts the timer again that
// offerFriends() had stopped.
void LoginScene::declineOffer() {
    playSound(kPress);
    endOffer();
    ask(LOCAL_LOGIN_GET_WAIT_NUM_BEGIN);
}

void LoginScene::endOffer() {
    // The offer may never have been built when this is called.
    if (Widget* offer = widget(kOffer)) offer->setVisible(false);
    barFrame_->setVisible(true);
}

void LoginScene::answered(size_t step) {
    // The flag adds 1 or 0.
    counted_ += kChain[step].counts;
    if (kChain[step].next != 0) ask(kChain[step].next);
    // Sent without ask(): no timer is started for it, and the chain doesn't depend on an answer.
    if (kChain[step].answer == LOCAL_LOGIN_GET_USER_INFO_SUCCESS) sendMessage(LOCAL_LOGIN_PUSH_TOKEN);
    // Only the last row gets past this: with eight rows that is step 7. It asks for nothing more,
    // so the timer must be stopped or it would report a lost connection after a finished login.
    if (step + 1 < std::size(kChain)) return;
    unschedule(kSilence);
    SystemFeature::getIpAddressFromCmyip();
    playSound("sound/game_open2.mp3");
}
