/*
 * Tests the windows that sell something, and the rules for which offer is running, without a
 * server or real pictures. Each test stores shop and activity data in the pools, writes a small
 * layout if the window needs one, opens the window and reads its labels or taps its buttons. Time
 * is virtual and moves only through run, so countdowns can be tested exactly. A purchase goes
 * through IAPHelper as a message, which the fixture catches, notes in sold and answers.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "common/DataPool.h"
#include "common/IAPHelper.h"
#include "common/SystemFeature.h"
#include "common/Time.h"
#include "common/UIManger.h"
#include "device/DesktopActivity.h"
#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/SpriteFrame.h"
#include "engine/Touch.h"
#include "net/Promotions.h"
#include "shop/ActivityDialog.h"
#include "shop/CoinsShopDialog.h"
#include "shop/PigDialog.h"
#include "shop/PopUpShop.h"

using namespace engine;
using namespace Common;

namespace {

constexpr int kNow = 1'000'000;

// The texts land in bigpicturedataseq, whose entries mean something different for each activity,
// as the tests below show.
ST_ActivityInfo activityWith(int id, std::vector<std::string> texts = {}) {
    ST_ActivityInfo activity;
    activity.activityid = id;
    activity.bigpicturedataseq = std::move(texts);
    return activity;
}

// What setOwn stores belongs to the user, while setRunning stores the general list. The windows
// look in one or the other, so a test must fill the right one.
void setOwn(std::vector<ST_ActivityInfo> activities) {
    store(ST_UserActivityInfoList{std::move(activities)});
}
void setRunning(std::vector<ST_ActivityInfo> activities) {
    store(ST_ActivityInfoList{std::move(activities)});
}

// A window on stage; pictures and fonts are missing and not needed, layouts are written for the test.
struct Offers : testing::Test {
    // The folder is emptied first, as files left by an earlier test could make a missing pack look
    // present. The clock is set before anything asks for the time.
    Offers() {
        std::filesystem::remove_all(folder);
        FileUtils::instance().setRoot(folder);
        FileUtils::instance().setWritablePath(folder);
        // The clock counts microseconds. The cast comes before the multiplication, because
        // 1,000,000 * 1,000,000 does not fit into an int.
        Clock::useVirtualTime(int64_t{kNow} * 1'000'000);
        createDataPools();
        listenToActivity();
        store("NetPool/TimeStamp", 0L);
        setRunning({});
        // Plays the server's part: it notes the purchase as "billing id page" and tells the helper
        // that an answer has come.
        client.regMessage(LOCAL_IAP_BUY_COIN_BEGIN, [this](const Telegram& telegram) {
            const auto& sent = *telegram->extra.as<ST_IAPData>();
            sold = sent.billing + " " + std::to_string(sent.activity_id) + " " + sent.purchase_page;
            IAPHelper::getInstance().serverAnswered();
        });
        Director::instance().replaceScene(Scene::create());
        run(0.1f);
    }
    // The director and the desktop settings outlive the fixture, so a scene or price left there
    // would reach the next test.
    ~Offers() override {
        Director::instance().reset();
        device::desktopSettings() = {};
        std::filesystem::remove_all(folder);
    }

    // Labels "text1", "coins1" … and, beginning with a colon, buttons.
    void writeLayout(const std::string& file, const std::vector<std::string>& parts) const {
        std::string children;
        for (const std::string& part : parts) {
            const bool isButton = part[0] == ':';
            if (!children.empty()) children += ",";
            // Buttons are 90 wide and stand 100 apart by their index in the list, so they don't
            // overlap and a tap in the middle meets just one.
            children += isButton ? R"({"kind": "panel", "size": [90, 50], "position": [)" +
                                       std::to_string(100 * (&part - parts.data())) + ", 0], "
                                 : std::string(R"({"kind": "number", )");
            // isButton counts as 1 or 0 here, which cuts off the colon of a button and leaves a
            // label's name whole.
            children += R"("name": ")" + part.substr(isButton) + "\"}";
        }
        std::filesystem::create_directories(std::filesystem::path(folder + file).parent_path());
        // The parts lie two levels deep, in "bg" inside "root".
        FileUtils::instance().write(folder + file, R"({"kind": "node", "name": "root", "children": [)"
                                                   R"({"kind": "node", "name": "bg", "children": [)" +
                                                       children + "]}]}");
    }
    template <class Window>
    Window* show(const std::string& name) {
        // A window may refuse to open, and then make gives null. Nothing is put on stage and the
        // caller gets the null to check.
        auto* window = make<Window>(name);
        if (window) Director::instance().runningScene()->addChild(window);
        run(0.1f);
        return window;
    }
    // Moves on in steps of a tenth of a second, clock first, then messages, then the frame, so
    // that handlers and drawing see the new time.
    void run(float seconds) {
        for (float time = 0; time < seconds; time += 0.1f) {
            Clock::advance(0.1f);
            MessageCenter::getInstance().update(0.1f);
            Director::instance().frame(0.1f);
        }
    }
    // Touches the middle of the button in world coordinates, down and up at the same point, then
    // lets a second pass. The name must exist in the window, as the result of the search is
    // dereferenced at once.
    void tap(const Node& window, const char* name) {
        const Node& button = *window.findByName(name);
        const Vec2 middle = button.nodeToWorld({button.size().width / 2, button.size().height / 2});
        EventDispatcher::instance().touch(TouchEventType::BEGAN, middle);
        EventDispatcher::instance().touch(TouchEventType::ENDED, middle);
        run(1);
    }
    void buy(const Node& window, const char* button) {
        tap(window, button);
        // The purchase asks for confirmation in a dialog of its own, so its button is searched for
        // in the whole scene and not in the shop window.
        tap(*Director::instance().runningScene(), "SystemAccept");
    }
    static std::string text(const Node& window, const char* name) {
        return window.findByName<BitmapText>(name)->text();
    }

    // The slash at the end is needed, since paths are made by simply adding names. The process
    // number keeps parallel runs apart.
    const std::string folder = testing::TempDir() + "offers-" + std::to_string(getpid()) + "/";
    MessageClient client;
    std::string sold;
};

}  // namespace

TEST_F(Offers, TheSmallShopSellsWhatTheServerRecommends) {
    ST_StoreInfo shop;
    for (const int id : {1, 2, 3})
        shop.items.push_back(
            {.id = id, .billing_str = "coins_" + std::to_string(id), .total_amount = 1000.9 * id});
    // These are positions in the item list, counted from zero. 2 is the item with id 3, 9 does not
    // exist and is passed over, and 0 is the item with id 1.
    shop.small_shop_index = {2, 9, 0};
    store(shop);
    writeLayout("res/coinsshop_popup1/coinsshop_popup1.csb",
                {"coins1", "coins2", "price1", ":buy1", ":buy2", ":close", ":shop"});
    device::desktopSettings().products["coins_3"].price = "$3";
    const auto* window = show<PopUpShopOne>("PopUpShopOne");
    // Amounts are cut, not rounded: 3 * 1000.9 = 3002.7 shows as 3002, and 1000.9 as 1000.
    EXPECT_EQ(text(*window, "coins1") + " " + text(*window, "coins2"), "3002 1000");
    EXPECT_EQ(text(*window, "price1"), "$3");
    run(1);
    buy(*window, "buy2");
    // The second button sells the item at position 0, and its id travels in the activity_id field.
    EXPECT_EQ(sold, "coins_1 1 small_shop");
}

TEST_F(Offers, TheSpecialDealNeedsOneThatRuns) {
    setOwn({});
    writeLayout("res/coinsshop_popup2/coinsshop_popup2.csb",
                {"coins1", "coins2", "price1", ":buy1", ":buy2", ":close"});
    // Without such a deal among the user's own activities the window does not open at all.
    EXPECT_FALSE(show<PopUpShopTwo>("PopUpShoTwo"));
    ST_ActivityInfo deal = activityWith(1010000);
    // The three lists run side by side: the second button takes the second billing name, price and
    // amount of coins.
    deal.billing_str = "deal_1,deal_2";
    deal.pricesequence = {"0.99", "2.99"};
    deal.buycoin = {"100000", "250000"};
    setOwn({deal});
    const auto* window = show<PopUpShopTwo>("PopUpShoTwo");
    EXPECT_EQ(text(*window, "coins2") + " " + text(*window, "price1"), "250000 FOR $0.99");
    run(1);
    buy(*window, "buy2");
    EXPECT_EQ(sold, "deal_2 1010000 special_deal");
}

TEST_F(Offers, APromotionShowsItsPriceAndTimeAndGoesWhenItIsOver) {
    struct Case {
        const char* price;
        double rate;
        const char* before;
    };
    // The old price is the price divided by the rate, so the rate is the share still to pay: 4.99
    // / 0.5 = 9.98 and 1 / 0.3 = 3.33. The currency sign is kept if there is one, and a whole
    // result such as 10 gets no decimals.
    for (const auto& [price, rate, before] :
         {Case{"$4.99", 0.5, "$9.98"}, {"5", 0.5, "10"}, {"$1", 0.3, "$3.33"}}) {
        device::desktopSettings().products["coins_2"].price = price;
        // The entries belong to the labels by position. The blank one goes with text1, which shows
        // the old price, and the other two fill text2 with the price and text3 with the time left.
        ST_ActivityInfo deal = activityWith(ACTIVITY_DEAL, {" ", "pricesequence", "istimevisiable"});
        deal.activityname = "activity_deal_3";
        deal.activity_path = folder + "activity_deal_3";
        deal.is_time_enable = true;
        // Counted from the present virtual time and not from kNow, because every round of the loop
        // moves the clock on by several seconds.
        deal.end_time = static_cast<int>(Time::GetCurrentInSec()) + 3;
        deal.billing_str = "coins_2";
        deal.discount_rate = rate;
        setOwn({deal});
        writeLayout("activity_deal_3/activity_deal_3_big/activity_deal_3_big.csb",
                    {"text1", "text2", "text3"});
        // Frames from the round before would hide that the pictures are missing.
        FrameCache::instance().clear();
        EXPECT_FALSE(show<ActivityDialog>("activity_deal_3")) << "its pictures are missing";
        FileUtils::instance().write(deal.activity_path + "/activity_deal_3_big/activity_deal_3_big.plist",
                                    "<plist><dict/></plist>");
        // An empty sheet with a single clear pixel is enough for the window to open.
        FrameCache::instance().addSheet(deal.activity_path + "/activity_deal_3_big/activity_deal_3_big.plist",
                                        Texture2D::create({1, 1, {0, 0, 0, 0}}));
        // Holds a reference, since the window removes itself when the time is up and is still
        // asked for its parent afterwards.
        const Ptr<ActivityDialog> window = show<ActivityDialog>("activity_deal_3");
        EXPECT_EQ(text(*window, "text1") + " " + text(*window, "text2"), std::string(before) + " " + price);
        // Compares all but the last digit, as some tenths of a second have gone by already.
        EXPECT_EQ(text(*window, "text3").substr(0, 7), "00:00:0");
        run(2);
        EXPECT_TRUE(window->parent());
        run(3);
        EXPECT_FALSE(window->parent());
    }
    EXPECT_FALSE(show<ActivityDialog>("activity_unknown"));
}

TEST_F(Offers, ADealRunsOnceItsPackIsHereWhole) {
    ST_ActivityInfo deal = activityWith(ACTIVITY_DEAL);
    deal.activityname = "deal";
    deal.activity_path = folder + "deal";
    deal.end_time = kNow + 10;
    setOwn({activityWith(ACTIVITY_WHEEL), deal});
    // The deal is still in time, but neither its folder nor its mark is there. The wheel before it
    // in the list does not count as a deal.
    EXPECT_FALSE(liveDeal());
    std::filesystem::create_directories(deal.activity_path);
    // The folder alone is not enough; the entry under the activity's name in UserDefaults has to
    // be "1" too.
    EXPECT_FALSE(liveDeal());
    UserDefaults::instance().setString("deal", "1");
    EXPECT_TRUE(liveDeal());
    // Eleven seconds take the clock past the end at kNow + 10, and the deal is over although its
    // pack is still here.
    run(11);
    EXPECT_FALSE(liveDeal());
}

TEST_F(Offers, TheSeasonThatDoublesMoreGoesFirst) {
    EXPECT_FALSE(runningSeason());
    setRunning({activityWith(ACTIVITY_HOLIDAY)});
    EXPECT_EQ(runningSeason()->activity, ACTIVITY_HOLIDAY);
    // The argument sets a least value, which the holiday does not reach and Black Friday does.
    EXPECT_FALSE(runningSeason(2));
    // Black Friday stands second here, so the choice can't simply be the first in the list.
    setRunning({activityWith(ACTIVITY_HOLIDAY), activityWith(ACTIVITY_BLACK_FRIDAY)});
    EXPECT_EQ(runningSeason()->activity, ACTIVITY_BLACK_FRIDAY);
    EXPECT_TRUE(runningSeason(2));
}

TEST_F(Offers, ThePiggyBankShowsWhatADoublingAdds) {
    for (const bool isRunning : {false, true}) {
        setRunning(isRunning ? std::vector{activityWith(1300010)} : std::vector<ST_ActivityInfo>{});
        // The first text is the content of the bank and the third is what it is divided by for the
        // old amount: 1500.5 / 2 = 750.25, shown as 750.
        setOwn({activityWith(600000, {"1500.5", "x", "2"})});
        auto* window = show<PigDialog>("PigDialog");
        EXPECT_EQ(text(*window, "PigDialogMoney"), "1500.50");
        // The old amount is filled in either way but is only seen while the doubling runs.
        EXPECT_EQ(widget("PigDialogOldMoney")->visible(), isRunning);
        EXPECT_EQ(text(*window, "PigDialogOldMoney"), "750");
        // Otherwise the next round could find the widgets of this window instead of its own.
        window->removeFromParent();
    }
}

TEST_F(Offers, TheCoinShopCutsFractionsAndTellsWhenPlayIsFaster) {
    ST_StoreItem goods;
    goods.amount = 12000.9;
    goods.initialaddition = 0.255;
    goods.total_amount = 15061.1;
    ST_StoreInfo shop;
    shop.items = {goods, goods};
    // 0.29 * 100 comes out slightly below 29 as a double, and plain cutting would show 28%. 0.255
    // must still become 25%, so rounding to the nearest whole is no way out either.
    shop.items[1].initialaddition = 0.29;
    store(shop);
    auto* window = show<CoinsShopDialog>("CoinsShop");
    // Joins the labels that are direct children of the row, in their order. A space follows each,
    // hence the one at the end of the expected texts.
    const auto row = [window](const char* name) {
        std::string texts;
        for (const auto& label : window->findByName(name)->children()) {
            if (const auto* part = dynamic_cast<BitmapText*>(label.get())) texts += part->text() + " ";
        }
        return texts;
    };
    EXPECT_EQ(row("CoinsShopItem1"), "12000 25% 15061 $0.99 ");
    EXPECT_EQ(row("CoinsShopItem2"), "12000 29% 15061 $0.99 ");
    EXPECT_FALSE(widget("CoinsShopFaster")->visible());
    // The activity starts while the shop is already open, and the window has to show the hint
    // without being opened again.
    setRunning({activityWith(1300009, {"03"})});
    client.sendMessage(LOCAL_LOBBY_GET_ACTIVITY_INFO_SUCCESS);
    run(0.3f);
    EXPECT_TRUE(widget("CoinsShopFaster")->visible());
}
