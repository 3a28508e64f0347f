#include "shop/Offers.h"

#include "common/DataPool.h"
#include "common/IAPHelper.h"
#include "common/SystemFeature.h"
#include "engine/Actions.h"
#include "engine/Director.h"
#include "net/MoneyPool.h"
#include "net/NoticeRecords.h"
#include "net/ServerTime.h"
#include "presentation/DialogManager.h"
#include "presentation/FlyAnimationLayer.h"
#include "presentation/LoadingLayer.h"
#include "presentation/Modal.h"
#include "presentation/Notices.h"
#include "presentation/Sound.h"
#include "presentation/WindowDirectory.h"

using namespace engine;
using namespace Common;

void present(UIWindow& window, Node& panel, const std::string& sound) {
    swallowTouches(window);
    dim(window, 0)->runAction(act::fadeTo(0.3f, 200));
    if (!panel.parent()) window.addChild(&panel);
    panel.setZOrder(2);
    panel.setNormalizedPosition({0.5f, 0.5f});
    panel.setScale(0);
    panel.runAction(act::backOut(act::scaleTo(0.25f, 1)));
    SoundMgr::getInstance().playEffect(sound);
}

void buy(const Sale& sale, std::function<void()> bought, std::function<void()> failed) {
    SoundMgr::getInstance().playEffect("sound/store_button_buy.mp3");
    IAPHelper::purchase(sale.product, sale.activityId, sale.page);
    const auto refused = [failed = std::move(failed)] {
        showOverScene(WarningDialog::create("PURCHASE_FAILED", WARNING_PURCHASE_FAILED));
        if (failed) failed();
    };
    // The store takes as long as the player needs.
    waitFor(LOCAL_IAP_BUY_COIN_BEGIN, std::move(bought), refused, {}, {.send = false, .timeout = 0});
}

void flyPurchase(const Node& from) {
    flyCoinsToTopBar(from, 25, 50, [] { postMoney(MONEY_PURCHASE); });
}

void askForAdvert(int place, std::function<void()> open, std::function<void()> closed) {
    store("LocalPool/ReqAD", ST_ReqAD{.ad_pos = place});
    waitFor(LOCAL_AD_MESSAGE_BEGIN, std::move(open), std::move(closed), {}, {.path = "LocalPool/ReqAD"});
}

void leaveShop(UIWindow& window, bool offersDeal) {
    constexpr int kPlace = 5;
    SoundMgr::getInstance().playEffect("sound/button_press_2.mp3");
    window.sendMessage(LOCAL_COINSSHPO_CLOSE);
    const auto offer = [](const std::string& dialog, const std::string& name) {
        DialogManager::getInstance().push_Back(WindowDirectory::getInstance().make(dialog, name));
    };
    if (offersDeal) {
        const auto list = readOr<ST_UserActivityInfoList>("NetPool/UserActivityInfoList", {});
        if (const ST_ActivityInfo* deal = liveDeal(list.activities))
            offer("ActivityDialog", deal->activityname);
    }
    const auto go = [self = Ptr<UIWindow>(&window)] { self->removeFromParent(); };
    const auto open = [go, offer] {
        const auto advert = readOr<ST_ReqAD>("NetPool/ReqAD", {});
        if (advert.ad_pos == kPlace && advert.ad_type != 0 && SystemFeature::canShowVideoAD())
            offer("WatchVideoDialog", "WatchVideoDialog");
        go();
    };
    askForAdvert(kPlace, open, go);
}

bool isInRoom() {
    const Scene* scene = Director::instance().runningScene();
    return scene && scene->name() == "GameScene";
}
