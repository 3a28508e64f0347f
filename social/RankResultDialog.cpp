/*
 * Shows the kept tournament result and hands over the winnings. initUI builds the panel and its
 * two ways out: OK or the back key through collect, and the history button through showHistory.
 * Both ways post MONEY_TOURNAMENT and then remove the dialog, so a new way out has to do the same.
 */
#include "social/RankResultDialog.h"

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
constexpr const char* kYellow = "slots_yellow_black.fnt";

}  // namespace

bool RankResultDialog::initUI() {
    const auto result = kept<ST_RankResult>();
    ImageView* panel = ImageView::create(SpriteFactory::GenResName("single/game_popup_youwon_bg.png"));
    present(*this, *panel, {.sound = "sound/tom_get_coin.mp3"});
    runAction(act::call([] { playSound("sound/vocie_tournament_over.mp3"); }));
    const float width = panel->size().width, height = panel->size().height;
    addText(*panel, "YOU PLACED " + std::to_string(result.place), kWhite, {width / 2, 0.55f * height}, 0.25f);
    addWords(*panel, "Tournament \"" + result.tour_name + "\" has ended", 40, {width / 2, 0.45f * height},
             0.8f * width, {0.5f, 0.5f});
    // The line is set from three pieces around the amount: "YOU WON " ends at 0.45 of the width
    // and "COINS" begins at 0.65. The amount, held to 0.18 around 0.55, reaches from 0.46 to 0.64
    // at most and touches neither.
    const float y = 0.35f * height, scale = 0.225f;
    addText(*panel, "YOU WON ", kWhite, {0.45f * width, y}, scale, {1, 0.5f});
    fitWidth(*addText(*panel, CommonHelper::DigitsText(result.reward), kYellow, {0.55f * width, y}, scale),
             0.18f * width);
    addText(*panel, "COINS", kWhite, {0.65f * width, y}, scale, {0, 0.5f});
    if (result.reward > 0)
        // Once the panel has grown.
        runAction(act::sequence({act::delay(0.25f), act::call([this, panel] { addCup(*panel); })}));
    else
        addPicture(*panel, "game_tournament_stand.png", {width / 2, 0.71f * height});
    Button* ok = addButton(*panel, "RankResultOK", "green", "OK", {width / 2, 0.175f * height});
    // The reward is captured by value because result ends with this method, long before a press.
    const auto leave = [this, ok, reward = result.reward] { collect(reward, *ok); };
    onPressed(*ok, leave);
    onBackKey(*this, leave);
    Button* history =
        addButton(*panel, "RankResultHistory", "purple", "HISTORY", {0.9f * width, 0.1f * height});
    history->setScale(0.5f);
    onPressed(*history, [this] { showHistory(); });
    return true;
}

void RankResultDialog::addCup(Node& panel) {
    auto* cup = UISpineAnimationMgr::getInstance().createAnimationToParent(
        &panel, {.skeleton = "spine_cup",
                 .animation = "start",
                 .position = {0.5f * panel.size().width, 0.55f * panel.size().height},
                 .z = 2});
    // Without the animation the dialog simply has no cup.
    if (!cup) return;
    // After the opening animation the cup goes over to "breath", which loops.
    cup->onComplete([cup](int, int) { cup->setAnimation(0, "breath", true); });
    cup->onEvent([cup](int, const std::string& event) {
        if (event == "par01") addSpray(*cup, "cup_par01_once", {0, 300});
    });
}

// The colour is part of the picture's name: "green" gives "game_btn_greennormal_up.png" and
// "game_btn_greennormal_down.png".
Button* RankResultDialog::addButton(Node& panel, const char* name, const char* color, const char* text,
                                    Vec2 place) {
    const std::string picture = std::string("game_btn_") + color + "normal_";
    Button* button = Button::create(picture + "up.png", picture + "down.png", {}, PictureSource::Frame);
    button->setName(name);
    button->setPosition(place);
    addText(*button, text, kWhite, {button->size().width / 2, button->size().height / 2}, 0.2f);
    panel.addChild(button, 3);
    return button;
}

// Who won nothing sees no coins.
void RankResultDialog::collect(double reward, const Node& button) {
    // Captures nothing of the dialog, so it can still run when the coins land after the dialog has
    // been removed.
    const auto landed = [] { postMoney(MONEY_TOURNAMENT); };
    reward > 0 ? flyCoinsToTopBar(button, 10, 50, landed) : landed();
    removeFromParent();
}

// The history is fetched first because TournamentsDialog shows that page as soon as it is built.
// If it can't be shown, this dialog stays and the money isn't posted yet, so OK still works.
void RankResultDialog::showHistory() {
    waitFor(LOCAL_GET_TOUR_HISTORY, [this] {
        auto* history = make<TournamentsDialog>("TournamentsDialog");
        if (!showOverScene(history)) return;
        postMoney(MONEY_TOURNAMENT);  // nothing flies this way
        removeFromParent();
    });
}
