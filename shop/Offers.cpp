/*
 * Gathers what the shop's windows have in common: buying, counting promotions, and moving on to
 * the wheel, the coin shop or an advert. The waits take callbacks that run long after the function
 * has returned, so these hold a Ptr to the window or own what they were given, and it is they that
 * close the window.
 */
#include "shop/Offers.h"

#include "common/DataPool.h"
#include "common/IAPHelper.h"
#include "net/MoneyPool.h"
#include "net/RequestRecords.h"
#include "presentation/Adverts.h"
#include "presentation/DialogManager.h"
#include "presentation/FlyAnimationLayer.h"
#include "presentation/LoadingLayer.h"
#include "presentation/Modal.h"
#include "presentation/Notices.h"
#include "presentation/Sound.h"

using namespace engine;
using namespace Common;

namespace {

// The next offer waits until the player has read this.
void showRefusal() { showOverScene(WarningDialog::create("PURCHASE_FAILED", WARNING_PURCHASE_FAILED)); }

}  // namespace

void buy(const Sale& sale, std::function<void()> bought, std::function<void()> failed) {
    // This call sets the purchase going, so the wait at the end is told not to send its message
    // itself.
    IAPHelper::purchase(sale.product, sale.activityId, sale.page);
    // Keeps the bare pointer, not the sale, which may be gone by the time the store answers. The
    // sound must therefore be a lasting string such as a literal; an empty one means silence, null
    // isn't allowed.
    const auto close = [sound = sale.closed] {
        if (*sound) playSound(sound);
    };
    const auto succeeded = [close, bought = std::move(bought)] {
        close();
        bought();
    };
    const auto refused = [close, failed = std::move(failed)] {
        close();
        // May be left empty, unlike bought, which is called unchecked. It runs before the notice,
        // which lies over the scene and so doesn't depend on the window that failed may remove.
        if (failed) failed();
        showRefusal();
    };
    // The store takes as long as the player needs.
    waitFor(LOCAL_IAP_BUY_COIN_BEGIN, succeeded, refused, {}, {.send = false, .timeout = 0});
}

void flyPurchase(const Node& from) {
    flyCoinsToTopBar(from, 25, 50, [] { postMoney(MONEY_PURCHASE); });
}

void countActivity(Seen seen, int activityId) {
    const ST_ActivityTJ event{static_cast<int>(seen), activityId};
    store(event);
    MessageCenter::getInstance().sendMessage(LOCAL_ACTIVITY_TJ, 0, ST_ActivityTJ::kPath,
                                             std::make_shared<ST_ActivityTJ>(event));
}

void openWheel() {
    waitFor(LOCAL_LOBBY_GET_USER_ACTIVITY_INFO_BEGIN,
            [] { queueWindow("TurntableDialog", "TurntableDialog", GROUP_FORCED); });
}

void openShopInstead(UIWindow& window, const char* closed) {
    const auto go = [self = Ptr<UIWindow>(&window), closed] {
        if (*closed) playSound(closed);
        self->removeFromParent();
    };
    const auto open = [go] {
        DialogManager::getInstance().goOn();
        queueWindow("CoinsShopDialog", "CoinsShop", GROUP_SHOP, 2);
        go();
    };
    waitFor(LOCAL_TOPBAR_GET_STORE_INFO_BEGIN, open, go);
}

void leaveShop(UIWindow& window) {
    const auto go = [self = Ptr<UIWindow>(&window)] { self->removeFromParent(); };
    const auto offer = [go] {
        offerVideo();
        go();
    };
    // The window goes with either answer; the video is offered just with the first.
    askForAdvert(ADVERT_SHOP_CLOSES, offer, go);
}
