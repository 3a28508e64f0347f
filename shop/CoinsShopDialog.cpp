/*
 * Lists the store's packages as rows, keeps one of them chosen and sells it. initUI builds the
 * fixed layout, the list and the light before it calls showGoods, which empties the list and fills
 * it from the catalogue in the data pool, and which runs again when the catalogue has been fetched
 * anew after a purchase. rows_ and store_.items run in step, and selected_ is an index into both.
 * The wheel and the mark for faster levels stand apart from this: messages refresh them, and the
 * wheel also has a timer of one second.
 */
#include "shop/CoinsShopDialog.h"

#include <algorithm>

#include "common/CommonHelper.h"
#include "common/DataPool.h"
#include "common/SystemFeature.h"
#include "common/Time.h"
#include "common/UIManger.h"
#include "engine/LayoutFile.h"
#include "net/Promotions.h"
#include "presentation/DialogManager.h"
#include "presentation/FrameAnimations.h"
#include "presentation/LoadingLayer.h"
#include "presentation/Modal.h"
#include "presentation/Notices.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"
#include "shop/Offers.h"

using namespace engine;
using namespace Common;

namespace {

// The node names serve as keys too: widget() finds the parts by them, and bindUICallback listens
// for the name with "_btn_Event" behind it. Renaming a node means changing those places as well.
constexpr LayoutRow kRows[] = {
    {.node = "CoinsShop", .type = UI_IMAGE, .params = {"single/game_coinsshop_bg.png"}},
    {.node = "CoinsShopBuy",
     .parent = "CoinsShop",
     .type = UI_BUTTON,
     .layout = LAYOUT_FRACTION,
     .pos = {0.85f, 0.0675f},
     .z = 3,
     .params = {"game_btn_coinshopbuy_up.png", "game_btn_coinshopbuy_down.png",
                "game_btn_coinshopbuy_down.png"},
     .res = RES_FRAME},
    {.node = "CoinsShopSafe",
     .parent = "CoinsShop",
     .type = UI_IMAGE,
     .layout = LAYOUT_FRACTION,
     .pos = {0.2f, 0.125f},
     .params = {"game_coinsshop_securepayment.png"},
     .res = RES_FRAME},
    {.node = "CoinsShopFirst",
     .parent = "CoinsShop",
     .type = UI_IMAGE,
     .layout = LAYOUT_FRACTION,
     .pos = {0.15f, 0.835f},
     .params = {"game_coinsshop_firstpurchase.png"},
     .res = RES_FRAME},
    {.node = "CoinsShopClose",
     .parent = "CoinsShop",
     .type = UI_BUTTON,
     .layout = LAYOUT_FRACTION,
     .pos = {0.95f, 0.925f},
     .params = {"game_btn_close1_up.png", "game_btn_close1_down.png", "game_btn_close1_down.png"},
     .res = RES_FRAME},
    {.node = "CoinsShopFaster",
     .parent = "CoinsShop",
     .type = UI_IMAGE,
     .layout = LAYOUT_FRACTION,
     .pos = {0.625f, 0.115f},
     .params = {"game_coinsshop_thanksgiving_x3faster.png"},
     .res = RES_FRAME},
};

// By ST_StoreItem::recommendtype.
constexpr const char* kBoards[] = {"game_coinsshop_normal_board.png", "game_coinsshop_bestvalue_board.png",
                                   "game_coinsshop_mostpop_board.png"};
// A value of recommendtype, and so also the index of its picture in kBoards.
constexpr int kMostPopular = 2;

constexpr Size kListSize{1500, 600};
// Six rows fill the list's height of 600; from the seventh on it scrolls.
constexpr float kRowHeight = 100;
constexpr float kColumn = 196;  // for the widest numbers
constexpr long kHeaps = 6;      // of coins, each larger than the one before

constexpr const char* kWhite = "slots_coinsshop_white.fnt";
constexpr const char* kYellow = "slots_coinsshop_yellow.fnt";
// The running animation is found again by this name, so that select can erase it before it starts
// the next.
constexpr const char* kSelectedFrame = "SelectedFrame";

}  // namespace

bool CoinsShopDialog::initUI() {
    Widget* panel = buildLayout(kRows);
    if (!panel) return false;
    present(*this, *panel, {.sound = "sound/popup_buy.mp3"});

    list_ = ScrollView::create();
    list_->setSize(kListSize);
    panel->addChild(list_, 2);
    list_->setNormalizedPosition({0.5f, 0.5f});
    list_->setBarVisible(false);
    // Held by a Ptr because it moves from row to row and has no parent in between, while the rows
    // themselves are thrown away and rebuilt.
    light_ = ImageView::create("game_coinsshop_select_greenlight.png", PictureSource::Frame);
    light_->setPosition(40, 45);
    showGoods();
    if (store_.is_first_purchase) {
        // Scheduled, not shown at once, so that the window is complete before the notice comes
        // over it.
        scheduleOnce("gift", 0, [](float) {
            showOverScene(WarningDialog::create("FISRT_PURCHASE_REWARD", WARNING_FIRST_PURCHASE));
        });
    }
    addWheel();
    showFaster();
    // The answer comes as a message, on which initMsg brings the wheel up to date.
    sendMessage(LOCAL_LOBBY_GET_USER_REFRESH_DEAL_INFO_BEGIN);
    return true;
}

bool CoinsShopDialog::initMsg() {
    for (const int answer :
         {LOCAL_LOBBY_GET_USER_REFRESH_DEAL_INFO_SUCCESS, LOCAL_LOBBY_GET_SPINWHELL_ACTIVITY_INFO_SUCCESS})
        regMessage(answer, [this](const Telegram&) { showWheel(); });
    regMessage(LOCAL_LOBBY_GET_ACTIVITY_INFO_SUCCESS, [this](const Telegram&) { showFaster(); });
    // A turn of the wheel can be the first purchase too.
    regMessage(LOCAL_IAP_BUY_COIN_SUCCESS,
               [](const Telegram&) { widget("CoinsShopFirst")->setVisible(false); });
    return true;
}

bool CoinsShopDialog::bindUICallback() {
    onReleased("CoinsShopBuy_btn_Event", [this] { buySelected(); });
    onReleased("CoinsShopClose_btn_Event", [this] {
        playSound("sound/button_press_2.mp3");
        sendMessage(LOCAL_COINSSHPO_CLOSE);
        // Comes before leaveShop, which removes the window once the question about the advert is
        // answered.
        if (isInLobby()) offerDeal();
        leaveShop(*this);
    });
    return true;
}

// --- the packages

void CoinsShopDialog::showGoods() {
    // Has to be read before store_ is replaced: an empty list means that this is the first
    // filling.
    const bool isNew = store_.items.empty();
    // If the pool has no catalogue, the one shown so far stays.
    store_ = read<ST_StoreInfo>("CoinsShopDialog::showGoods").value_or(store_);
    widget("CoinsShopFirst")->setVisible(store_.is_first_purchase);
    // Taken off its row first, or it would be removed together with the list's children.
    light_->removeFromParent(false);
    list_->inner()->removeAllChildren();
    rows_.clear();
    const auto count = static_cast<float>(store_.items.size());
    // Never lower than the list itself: eight packages give 800, four still give 600. addRow
    // measures from this height, so it must be set before the rows are added.
    list_->setInnerSize({kListSize.width, std::max(kListSize.height, count * kRowHeight)});
    for (size_t i = 0; i < store_.items.size(); ++i) {
        addRow(i);
        // Later the player's own choice stays: who buys again means the same.
        if (isNew && store_.items[i].recommendtype == kMostPopular) selected_ = i;
    }
    // A new catalogue may be shorter: with index 5 chosen and four rows left, the last row, index
    // 3, is taken. An empty catalogue selects nothing.
    if (!rows_.empty()) select(std::min(selected_, rows_.size() - 1));
}

void CoinsShopDialog::addRow(size_t item) {
    const ST_StoreItem& goods = store_.items[item];
    // A negative type turns into a huge number here, so the one comparison below sends everything
    // out of range to the normal board.
    const auto kind = static_cast<size_t>(goods.recommendtype);
    Button* row = Button::create(kBoards[kind < std::size(kBoards) ? kind : 0], {}, {}, PictureSource::Frame);
    row->setZoom(0);
    row->setName("CoinsShopItem" + std::to_string(item + 1));
    row->setAnchor({0, 1});
    // Rows hang by their upper left corner and count down from the top: in a list 800 high, item 2
    // lies at 600.
    row->setPosition(100, list_->inner()->size().height - kRowHeight * static_cast<float>(item));
    const auto write = [row](float x, const std::string& text, const char* font, float scale) {
        BitmapText* label = BitmapText::create(text, font);
        fitWidth(*label, scale, kColumn);
        label->setPosition(x, 40);
        row->addChild(label, 10);
    };
    write(175, CommonHelper::WholeDigitsText(goods.amount), kWhite, 0.55f);
    // The addition is a share, so 0.25 reads "25%".
    write(400, CommonHelper::WholeDigitsText(100 * goods.initialaddition) + "%", kWhite, 0.55f);
    write(700, CommonHelper::WholeDigitsText(goods.total_amount), kWhite, 0.65f);
    write(925, SystemFeature::getItemPrice(goods.billing_str), kYellow, 0.55f);
    // The rank by total amount picks the heap: the smallest package gets heap 1, one with three
    // smaller ones gets heap 4, and from the sixth rank on it stays at heap 6. Equal totals share
    // a heap. The list needn't be sorted, but store_ must be complete before the first row is
    // added.
    const auto smaller = std::ranges::count_if(
        store_.items, [&](const ST_StoreItem& other) { return other.total_amount < goods.total_amount; });
    addPicture(*row, "game_coinsshop_heap_" + std::to_string(std::min(smaller + 1, kHeaps)) + ".png",
               {1212, 42});
    row->onClick([this, item](Widget*) {
        playSound("sound/store_bar_press.mp3");
        select(item);
    });
    list_->inner()->addChild(row, 1);
    rows_.push_back(row);
}

void CoinsShopDialog::select(size_t item) {
    // Lowers the row chosen before, so that the new one lies above its neighbours. After a rebuild
    // selected_ may still point past the last row, hence the limit.
    rows_[std::min(selected_, rows_.size() - 1)]->setZOrder(1);
    selected_ = item;
    Button* row = rows_[item];
    row->setZOrder(2);
    // A node has one parent at a time, so the light must leave the old row before it joins the new
    // one.
    light_->removeFromParent(false);
    row->addChild(light_);
    auto& effects = UISpriteFrameAnimationMgr::getInstance();
    effects.eraseAnimate(kSelectedFrame);
    effects.create(row, {.format = "coinsshop_%d.png",
                         .end = 20,
                         .name = kSelectedFrame,
                         .start = 1,
                         .forever = true,
                         .position = {row->size().width / 2, row->size().height / 2},
                         .z = 1});
}

void CoinsShopDialog::buySelected() {
    // With an empty catalogue selected_ is 0 and equals the size, so there is nothing to buy.
    if (selected_ >= store_.items.size()) return;
    playSound("sound/store_button_buy.mp3");
    const ST_StoreItem& goods = store_.items[selected_];
    // No callback for failure: the shop simply stays open with its choice, and buy() shows the
    // notice.
    buy({goods.billing_str, goods.id, "shop"}, [self = Ptr<CoinsShopDialog>(this)] {
        flyPurchase(*widget("CoinsShopBuy"));
        // A purchase can change the catalogue and the mark of the first purchase, so both are
        // fetched again before the rows are rebuilt.
        waitFor(LOCAL_TOPBAR_GET_STORE_INFO_BEGIN, [self] { self->showGoods(); });
    });
}

// --- beside them

void CoinsShopDialog::showFaster() {
    const auto texts = promotion(ACTIVITY_FASTER_LEVELS).bigpicturedataseq;
    // The picture says x3, so any other factor, or no promotion at all, hides it.
    widget("CoinsShopFaster")->setVisible(!texts.empty() && CommonHelper::String2Int(texts[0]) == 3);
}

void CoinsShopDialog::addWheel() {
    wheel_ = loadLayout("res/dailybonussmall/dailybonussmall.csb");
    Widget* panel = widget("CoinsShop");
    // wheel_ stays null when the layout can't be loaded; showWheel checks for that, as messages
    // call it regardless.
    if (!wheel_) return;
    wheel_->setPosition(panel->size().width * 0.75f + 105, panel->size().height - 50);
    panel->addChild(wheel_);
    auto* round = wheel_->findByName<Widget>("round");
    round->runAction(act::forever(act::exponentialInOut(act::rotateBy(2, 360))));
    // Needs no check of the time, since showWheel makes the round part touchable just when no
    // seconds are left.
    round->onClick([](Widget*) { openWheel(); });
    showWheel();
    schedule("wheel", 1, [this](float) { showWheel(); });
}

void CoinsShopDialog::showWheel() {
    if (!wheel_) return;
    const long left = secondsToWheel();
    wheel_->findByName<Widget>("round")->setTouchable(left == 0);
    wheel_->findByName<BitmapText>("text1")->setText(left == 0 ? "Get Now" : Time::NormalizeTimeString(left));
}
