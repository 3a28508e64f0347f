/*
 * Covers the screen while requests to the server are under way and ends in one of three ways: all
 * have succeeded, one has failed, or the time is up. waitFor() sets up such a layer for a single
 * request; init() starts the timer and sends, initMsg() listens, and answered() or myFunc() runs
 * the matching callback and takes the layer off.
 */
#include "presentation/LoadingLayer.h"

#include "common/ResourceCache.h"
#include "engine/Actions.h"
#include "engine/Director.h"
#include "presentation/Modal.h"
#include "presentation/Notices.h"

using engine::ImageView;

namespace {
constexpr float kShownAfter = 0.4f;  // seconds
}

LoadingLayer::LoadingLayer(std::string name, std::vector<Request> requests, std::function<void()> succeeded,
                           std::function<void()> failed, std::function<void()> timedOut, bool send,
                           float timeout)
    : UIWindow(std::move(name)),
      requests_(std::move(requests)),
      succeeded_(std::move(succeeded)),
      failed_(std::move(failed)),
      timedOut_(std::move(timedOut)),
      send_(send),
      timeout_(timeout) {}

bool LoadingLayer::init() {
    if (!UIWindow::init()) return false;
    // A timeout of 0.01 or less means none: the layer then waits for an answer however long it
    // takes.
    if (timeout_ > 0.01f) scheduleOnce("timeout", timeout_, [this](float) { myFunc(); });
    for (const Request& request : requests_) {
        // Without send_, requests_ only tells which answers to listen for.
        if (send_) sendMessage(request.id, request.path);
    }
    return true;
}

bool LoadingLayer::initUI() {
    // Touches are held off at once, although the shade stays unseen for the first 0.4 s.
    swallowTouches(*this);
    engine::ColorLayer* shade = dim(*this, 90);
    shade->setVisible(false);  // a quick answer doesn't make the screen flicker
    shade->runAction(engine::act::sequence({engine::act::delay(kShownAfter), engine::act::show()}));
    const auto picture = [](const char* name, engine::Node& parent) {
        ImageView* view = ImageView::create(Common::SpriteFactory::GenResName(name));
        parent.addChild(view);
        view->setNormalizedPosition({0.5f, 0.5f});
        return view;
    };
    ImageView* back = picture("single/game_lobby_loadingcircle_bg.png", *shade);
    ImageView* circle = picture("single/game_lobby_loadingcircle.png", *back);
    circle->runAction(engine::act::forever(engine::act::rotateBy(2, 360)));
    return true;
}

bool LoadingLayer::initMsg() {
    for (const Request& request : requests_) {
        // Request 100 is answered by 101 or 102, so ids waited for together must not be
        // neighbours: 102 would also be the success of 101.
        regMessage(request.id + 1, [this](const Common::Telegram&) { answered(true); });
        regMessage(request.id + 2, [this](const Common::Telegram&) { answered(false); });
    }
    // A lost connection has a notice of its own; a second one would open beneath it.
    regMessage(Common::MSG_SERVER_ERROR, [this](const Common::Telegram&) { unschedule("timeout"); });
    return true;
}

void LoadingLayer::answered(bool success) {
    // Successes are counted, not told apart: of three, the first two return here and the third
    // goes on. A failure goes on at once.
    if (success && ++successes_ < requests_.size()) return;
    const engine::Ptr<LoadingLayer> self = this;
    if (const auto& action = success ? succeeded_ : failed_) action();
    removeFromParent();
}

void LoadingLayer::myFunc() {
    const engine::Ptr<LoadingLayer> self = this;
    showOverScene(WarningDialog::create("warningdialog", WARNING_NO_DATA, {}, true));
    removeFromParent();
    // Runs when the layer is already off; self keeps timedOut_ alive until then.
    if (timedOut_) timedOut_();
}

LoadingLayer* waitFor(int request, std::function<void()> succeeded, std::function<void()> failed,
                      std::function<void()> timedOut, const WaitOptions& options) {
    auto* wait = engine::make<LoadingLayer>(
        "loadingLayer", std::vector<LoadingLayer::Request>{{request, options.path}}, std::move(succeeded),
        std::move(failed), std::move(timedOut), options.send, options.timeout);
    engine::Node* parent = options.parent ? options.parent : engine::Director::instance().runningScene();
    // With neither a parent nor a running scene the layer is returned without being shown.
    if (wait && parent) parent->addChild(wait, options.z, "loadingLayer");
    return wait;
}
