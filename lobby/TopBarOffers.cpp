/*
 * Drives the shop, piggy bank, deal and wheel widgets from two one-second timers and a set of
 * messages. The deal button follows isDealShown_: refreshDeal looks for a live deal, slideDeal
 * moves the button when the flag changes, and lock heeds the flag when a spin ends. The methods
 * that open something give waitFor a message and do their work in its callback. Widgets are looked
 * up by name, so the bar has to be built before init runs.
 */
#include "lobby/TopBarOffers.h"

#include "common/DataPool.h"
#include "common/Time.h"
#include "common/UIManger.h"
#include "engine/Actions.h"
#include "net/MoneyPool.h"
#include "net/Promotions.h"
#include "net/ServerTime.h"
#include "presentation/DialogManager.h"
#include "presentation/LoadingLayer.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"

using namespace engine;
using namespace Common;

namespace {

constexpr const char* kDealButton = "TopBarDealButton";
constexpr const char* kPigButton = "TopBarPigButton";
constexpr float kDealWay = 0.08f;  // of the bar, from its hidden place to its own

}  // namespace

bool TopBarOffers::init() {
    // Invisible and disabled matches isDealShown_ being false; the refreshDeal below slides the
    // button in at once if a deal is live.
    widget(kDealButton)->setOpacity(0);
    widget(kDealButton)->setEnabled(false);
    addPig();
    refreshDeal();
    schedule("deal", 1, [this](float) { refreshDeal(); });
    schedule("wheel", 1, [this](float) { showWheel(); });

    regMessage(LOCAL_GAME_SPIN_BEGIN, [this](const Telegram&) { lock(true); });
    regMessage(LOCAL_GAME_SPIN_ANIM_FINISHED, [this](const Telegram&) { lock(false); });
    regMessage(LOCAL_TOPBAR_SHOW_COINSSHOP, [this](const Telegram&) { openCoinShop(); });
    regMessage(LOCAL_TOPBAR_PIG_COE_SUCCESS, [this](const Telegram&) { showPigMultiplier(); });
    // A deal that has just begun introduces itself.
    regMessage(LOCAL_LOBBY_GET_USER_ACTIVITY_INFO_SUCCESS, [this](const Telegram&) {
        // While a deal is shown the first test fails, so further answers don't offer it again.
        // Refreshing here spares the button the wait for the next tick.
        if (!isDealShown_ && offerDeal()) refreshDeal();
    });
    regMessage(LOCAL_GET_COMMENT_MONEY_SUCCESS, [](const Telegram&) { postMoney(MONEY_COMMENT); });
    // Goes out last, when the handler for its success is already registered.
    sendMessage(LOCAL_TOPBAR_PIG_COE_BEGIN);
    return true;
}

void TopBarOffers::lock(bool locked) {
    for (const char* button : {"TopBarBuyCoinButton", "TopBarWheel", kPigButton})
        widget(button)->setEnabled(!locked);
    // Unlocking must not wake the deal button while it is faded out, or an unseen button would
    // take taps.
    widget(kDealButton)->setEnabled(!locked && isDealShown_);
}

void TopBarOffers::openCoinShop() {
    waitFor(LOCAL_TOPBAR_GET_STORE_INFO_BEGIN, [] {
        playSound("sound/buy_coins.mp3");
        DialogManager::getInstance().goOn();
        queueWindow("CoinsShopDialog", "CoinsShop", GROUP_SHOP, 2);
    });
}

void TopBarOffers::openPiggyBank() {
    waitFor(LOCAL_LOBBY_GET_USER_ACTIVITY_INFO_BEGIN, [] {
        playSound("sound/button_press_pig.mp3");
        DialogManager::getInstance().goOn();
        queueWindow("PigDialog", "PigDialog");
    });
}

void TopBarOffers::openDeal() {
    playSound("sound/buy_coins.mp3");
    const auto check = [self = Ptr<TopBarOffers>(this)] {
        playSound("sound/buy_coins.mp3");
        DialogManager::getInstance().goOn();
        // With nothing left to offer, the button leaves at once instead of at the next tick.
        if (!offerDeal()) self->slideDeal(false);
    };
    waitFor(LOCAL_LOBBY_GET_USER_ACTIVITY_INFO_BEGIN, check, check);
}

void TopBarOffers::refreshDeal() {
    const auto deal = liveDeal();
    // Has to be read before slideDeal overwrites the flag. On the next tick the flag is false, so
    // the end of a deal is reported once and not every second.
    const bool isOver = isDealShown_ && !deal;
    slideDeal(deal.has_value());
    if (isOver) sendMessage(LOCAL_LOBBY_GET_USER_ACTIVITY_INFO_BEGIN);  // there may be another
    if (deal)
        widget<BitmapText>("TopBarDealTiming")
            ->setText(Time::NormalizeTimeString(secondsLeft(deal->end_time)));
}

void TopBarOffers::slideDeal(bool shows) {
    // refreshDeal calls this every second, and moveBy is relative: without this return the button
    // would wander further with each call.
    if (shows == isDealShown_) return;
    isDealShown_ = shows;
    constexpr float kSeconds = 0.5f;
    // On a bar 1000 wide the way is 80: the button moves 80 to the left to appear and 80 to the
    // right to leave.
    const float way = kDealWay * widget("TopBar")->size().width;
    Widget* button = widget(kDealButton);
    button->setEnabled(shows);
    button->runAction(act::spawn({shows ? act::fadeIn(kSeconds) : act::fadeOut(kSeconds),
                                  act::moveBy(kSeconds, {shows ? -way : way, 0})}));
}

void TopBarOffers::showWheel() {
    const long left = secondsToWheel();
    widget<BitmapText>("TopBarWheelTimeText")
        ->setText(left == 0 ? "Get Now" : Time::NormalizeTimeString(left));
}

void TopBarOffers::addPig() {
    UISpineAnimationMgr::getInstance().createAnimationToParent(widget(kPigButton),
                                                               {.skeleton = "spine_lobby_top_bar_pig",
                                                                .animation = "breath",
                                                                .loop = true,
                                                                .position = {60, 48},
                                                                .z = 20});
}

void TopBarOffers::showPigMultiplier() {
    // Without a stored value the multiplier is 1, which shows no badge.
    const int times = readOr("NetPool/getPigCoe", 1);
    auto* badge = widget<ImageView>("TopBarPigButtonCoeDouble");
    // Hidden first, so that a multiplier other than 2 or 3 removes an earlier badge, and a valid
    // one fades in from nothing.
    badge->setOpacity(0);
    if (times != 2 && times != 3) return;
    badge->setPicture("game_lobby_thinksgiving_lobbypigx" + std::to_string(times) + ".png",
                      PictureSource::Frame);
    badge->runAction(act::fadeIn(0.5f));
}
