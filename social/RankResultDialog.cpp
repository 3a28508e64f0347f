#include "common/CommonHelper.h"
#include "common/DataPool.h"
#include "common/ResourceCache.h"
#include "engine/Actions.h"
#include "net/MoneyPool.h"
#include "presentation/FlyAnimationLayer.h"
#include "presentation/LoadingLayer.h"
#include "presentation/Modal.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"
#include "social/TournamentsDialog.h"

using namespace engine;
using namespace Common;

namespace {

constexpr const char* kWhite = "slots_white_black.fnt";

}  // namespace

bool RankResultDialog::initUI() {
    swallowTouches(*this);
    dim(*this);
    const auto result = readOr<ST_RankResult>("NetPool/RankResult", {});
    ImageView* panel = ImageView::create(SpriteFactory::GenResName("single/game_popup_youwon_bg.png"));
    panel->setPosition(size().width / 2, size().height / 2 - 40);
    addChild(panel, 1);
    popIn(*panel);
    onBackKey(*this, [this, panel] { collect(*panel); });
    const float width = panel->size().width, height = panel->size().height;
    addText(*panel, "YOU PLACED " + std::to_string(result.place), kWhite, {width / 2, 0.5f * height}, 0.42f);
    addText(*panel, "Tournament \"" + result.tour_name + "\" has ended", kWhite, {width / 2, 0.4f * height},
            0.28f);
    addText(*panel, "YOU WON " + CommonHelper::DigitsText(result.reward) + " COINS", "slots_yellow_black.fnt",
            {width / 2, 0.3f * height}, 0.36f);
    addCup(*panel);
    addButton(*panel, "RankResultOK", "green", "OK", {width / 2, 0.14f * height}, 1,
              [this, panel] { collect(*panel); });
    addButton(*panel, "RankResultHistory", "purple", "HISTORY", {0.87f * width, 0.1f * height}, 0.6f,
              [this] { showHistory(); });
    return true;
}

void RankResultDialog::addCup(Node& panel) {
    auto* cup = UISpineAnimationMgr::getInstance().createAnimationToParent(
        &panel, {.skeleton = "spine_cup",
                 .animation = "start",
                 .position = {0.5f * panel.size().width, 0.52f * panel.size().height},
                 .z = 2});
    if (!cup) return;
    cup->onComplete([cup](int, int) { cup->setAnimation(0, "breath", true); });
    cup->onEvent([cup](int, const std::string& event) {
        if (event == "par01") addSpray(*cup, "cup_par01_once", {0, 300});
    });
}

void RankResultDialog::addButton(Node& panel, const char* name, const char* color, const char* text,
                                 Vec2 place, float scale, std::function<void()> action) {
    const std::string picture = std::string("game_btn_") + color + "normal_";
    Button* button = Button::create(picture + "up.png", picture + "down.png", {}, PictureSource::Frame);
    button->setName(name);
    button->setPosition(place);
    button->setScale(scale);
    addText(*button, text, kWhite, {button->size().width / 2, button->size().height / 2}, 0.36f);
    onPressed(*button, std::move(action));
    panel.addChild(button, 3);
}

void RankResultDialog::onEnter() {
    UIWindow::onEnter();
    playSound("sound/tom_get_coin.mp3");
    playSound("sound/vocie_tournament_over.mp3");
}

void RankResultDialog::collect(const Node& button) {
    flyCoinsToTopBar(button, 10, 50, [] { postMoney(MONEY_TOURNAMENT); });
    removeFromParent();
}

void RankResultDialog::showHistory() {
    waitFor(LOCAL_GET_TOUR_HISTORY, [this] {
        auto* history = make<TournamentsDialog>("TournamentsDialog");
        if (showOverScene(history)) removeFromParent();
    });
}
