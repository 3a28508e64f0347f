/*
 * Fills and runs the small windows that sell coins or another turn of the wheel. The base shop
 * loads its layout and writes into its numbered places whatever offers() of the subclass returns.
 * A press on a buy button starts buy(), which ends in the subclass's bought() or failed(). The two
 * wheel windows stand apart from that base: one sells the turn, the other gives it for an advert.
 * Callbacks that wait for a purchase or an advert hold a Ptr to their window, while plain button
 * handlers capture this.
 */
#include "shop/PopUpShop.h"

#include <algorithm>

#include "common/CommonHelper.h"
#include "common/DataPool.h"
#include "common/SystemFeature.h"
#include "engine/LayoutFile.h"
#include "net/NoticeRecords.h"
#include "net/Promotions.h"
#include "net/ShopRecords.h"
#include "presentation/Adverts.h"
#include "presentation/DialogManager.h"
#include "presentation/LoadingLayer.h"
#include "presentation/Modal.h"
#include "presentation/Pictures.h"

using namespace engine;
using namespace Common;

namespace {

constexpr const char* kPress = "sound/button_press_2.mp3";
constexpr const char* kClose = "sound/button_close.mp3";
constexpr const char* kBuy = "sound/store_button_buy.mp3";

void onButton(Node& panel, const std::string& name, std::function<void()> action,
              const char* sound = kPress) {
    // A name that the layout lacks is passed over, so a missing button is no error here.
    if (auto* button = panel.findByName<Widget>(name)) onPressed(*button, std::move(action), sound);
}

}  // namespace

// --- a few offers

bool PopUpShop::initUI() {
    panel_ = loadLayout(layout_);
    if (!panel_) return false;
    present(*this, *panel_, {.sound = sound_});
    // Closing goes through the virtual leave(), so a subclass can put its own step before the
    // base's.
    onButton(
        *panel_, "close", [this] { leave(); }, kClose);
    showOffers();
    // The room offers a video later when one is open.
    askForAdvert(ADVERT_SHOP_OPENS);
    return true;
}

void PopUpShop::leave() {
    offerDeal();
    leaveShop(*this);
}

// The panel has places for more offers than there may be.
void PopUpShop::showOffers() {
    const auto all = offers();
    // The layout decides how many offers fit, since the loop ends at the first number without a
    // buy node. With buy1 to buy3 and two offers, place 3 is hidden; a fourth offer would not be
    // shown.
    for (size_t i = 0; panel_->findByName("buy" + std::to_string(i + 1)); ++i) {
        const std::string number = std::to_string(i + 1), button = "buy" + number;
        for (const std::string part : {"card", "coins", "price", "buy"}) {
            // Visibility is set both ways because PopUpShopOne runs this again after a purchase,
            // when the list may have grown or shrunk.
            if (Node* node = panel_->findByName(part + number)) node->setVisible(i < all.size());
        }
        if (i >= all.size()) continue;
        writeText(*panel_, "coins" + number, CommonHelper::WholeDigitsText(all[i].coins));
        writeText(*panel_, "price" + number, all[i].price);
        // The sale is copied into the handler, because the list it comes from is gone when the
        // button is pressed.
        const auto sell = [this, button, sale = all[i].sale] {
            const Ptr<PopUpShop> self = this;
            const auto succeeded = [self, button] {
                flyPurchase(*self->panel_->findByName(button));
                self->bought();
            };
            buy(sale, succeeded, [self] { self->failed(); });
        };
        onButton(*panel_, button, sell, kBuy);
    }
}

PopUpShopOne::PopUpShopOne(std::string name)
    : PopUpShop(std::move(name), "res/coinsshop_popup1/coinsshop_popup1.csb", "sound/popup_buy.mp3") {}

bool PopUpShopOne::initUI() {
    // The base must succeed first: it loads panel_, in which the extra button is looked up.
    if (!PopUpShop::initUI()) return false;
    onButton(*panel_, "shop", [this] { openShopInstead(*this); });
    return true;
}

void PopUpShopOne::leave() {
    sendMessage(LOCAL_COINSSHPO_CLOSE);
    PopUpShop::leave();
}

std::vector<PopUpShop::Offer> PopUpShopOne::offers() const {
    const auto store = read<ST_StoreInfo>("PopUpShopOne::offers").value_or(ST_StoreInfo{});
    std::vector<Offer> offers;
    for (const int index : store.small_shop_index) {
        // An index outside items is skipped and the later offers move up. With ten items and the
        // indexes 4, 99, 2, place 1 shows item 4 and place 2 shows item 2.
        if (index < 0 || index >= static_cast<int>(store.items.size())) continue;
        const ST_StoreItem& item = store.items[index];
        offers.push_back({item.total_amount,
                          SystemFeature::getItemPrice(item.billing_str),
                          {item.billing_str, item.id, "small_shop"}});
    }
    return offers;
}

void PopUpShopOne::bought() {
    // The window stays open after a purchase and fills its places again from the store record once
    // this message comes.
    waitFor(LOCAL_TOPBAR_GET_STORE_INFO_BEGIN, [self = Ptr<PopUpShopOne>(this)] { self->showOffers(); });
}

PopUpShopTwo::PopUpShopTwo(std::string name)
    : PopUpShop(std::move(name), "res/coinsshop_popup2/coinsshop_popup2.csb", "sound/popup_all.mp3"),
      deal_(playersOwn(ACTIVITY_SPECIAL_DEAL)) {}

bool PopUpShopTwo::initUI() {
    // This comes before the count and the layout, so a deal without offers is neither counted as
    // shown nor opened.
    if (offers().empty()) return false;
    countActivity(Seen::Shown, deal_.activityid);
    return PopUpShop::initUI();
}

std::vector<PopUpShop::Offer> PopUpShopTwo::offers() const {
    const auto products = CommonHelper::StringSplit(deal_.billing_str, ",");
    std::vector<Offer> offers;
    // An offer needs an entry in all three lists, so the shortest sets the count: 3 prices, 3 coin
    // amounts and 2 products make 2 offers. Of pricesequence only the length matters; the price
    // shown is looked up by product.
    const size_t count = std::min({deal_.pricesequence.size(), deal_.buycoin.size(), products.size()});
    for (size_t i = 0; i < count; ++i) {
        offers.push_back({CommonHelper::String2Double(deal_.buycoin[i]),
                          "FOR " + SystemFeature::getItemPrice(products[i]),
                          {products[i], deal_.activityid, "special_deal"}});
    }
    return offers;
}

// Either outcome removes the window directly and not through leave(), so offerDeal() isn't called
// from here.
void PopUpShopTwo::bought() { removeFromParent(); }
void PopUpShopTwo::failed() { removeFromParent(); }

bool MoneyWarningDialog::initUI() {
    Node* panel = loadLayout("res/moneywarning/moneywarning.csb");
    if (!panel) return false;
    present(*this, *panel);
    onButton(*panel, "close", [this] { removeFromParent(); });
    onButton(*panel, "buy", [this] { openShopInstead(*this); });
    return true;
}

// --- one more turn of the wheel

bool PopUpShopThree::initUI() {
    Node* panel = loadLayout("res/coinsshop_popup3/coinsshop_popup3.csb");
    if (!panel) return false;
    present(*this, *panel);
    const ST_ActivityInfo wheel = playersOwn(ACTIVITY_WHEEL);
    writeText(*panel, "text1", std::to_string(wheel.spin_again_max_val));
    writeText(*panel, "text2", "$" + CommonHelper::FormatWithCommas(wheel.spin_again_price, 2));
    const auto go = [this] { removeFromParent(); };
    onButton(*panel, "button1", go);
    // The product is copied into the handler, as wheel lives only until initUI returns.
    onButton(*panel, "button2", [this, product = wheel.billing_str] {
        buy({product}, openWheel, [self = Ptr<PopUpShopThree>(this)] { self->removeFromParent(); });
    });
    return true;
}

bool PopUpShopFour::initUI() {
    Node* panel = loadLayout("res/coinsshop_popup4/coinsshop_popup4.csb");
    if (!panel) return false;
    present(*this, *panel);
    writeText(*panel, "text1", std::to_string(playersOwn(ACTIVITY_WHEEL).spin_again_max_val));
    onButton(*panel, "button1", [this] { removeFromParent(); });
    onButton(*panel, "button2", [this] {
        const Ptr<PopUpShopFour> self = this;
        const auto open = [self] {
            // When showAdvert returns false the turn is given at once, instead of being left to
            // the success message that initMsg listens for.
            if (!showAdvert()) self->giveTurn();
        };
        // With button2 disabled the player still has button1, which closes the window.
        const auto closed = [self] { self->findByName<Widget>("button2")->setEnabled(false); };
        askForAdvert(ADVERT_WHEEL, open, closed);
    });
    return true;
}

// The turn is asked for when the advert has been watched, not before.
bool PopUpShopFour::initMsg() {
    regMessage(LOCAL_AWARD_MESSAGE_VIDEO_SUCCESS, [this](const Telegram&) { giveTurn(); });
    regMessage(LOCAL_AWARD_MESSAGE_VIDEO_FAILED, [this](const Telegram&) { removeFromParent(); });
    return true;
}

// Reached from the success message, or straight from the button when showAdvert returns false. The
// removal comes last, after the claim and the wheel.
void PopUpShopFour::giveTurn() {
    sendMessage(LOCAL_GET_AD_MONEY, "NetPool/ReqAD");
    openWheel();
    removeFromParent();
}
