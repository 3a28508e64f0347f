/*
 * Tests what the program asks of its device: purchases, the address, video ads and the device's
 * id. Requests go through SystemFeature or IAPHelper to the current device::Activity, here the
 * desktop one, and the outcomes come back as messages that the fixture collects in heard. pass()
 * gives them a second of virtual time to arrive. The activity and its settings are global, so a
 * test that changes them has to leave them as they were.
 */
#include <gtest/gtest.h>

#include "Folder.h"
#include "common/DataPool.h"
#include "common/IAPHelper.h"
#include "common/MessageCenter.h"
#include "common/SystemFeature.h"
#include "device/DesktopActivity.h"
#include "engine/Clock.h"
#include "engine/Director.h"

using namespace Common;

namespace {

struct DeviceTest : testing::Test {
    DeviceTest() {
        engine::Clock::useVirtualTime(0);
        createDataPools();
        listenToActivity();
        for (const int id : {LOCAL_TJ, LOCAL_IAP_BUY_COIN_BEGIN, LOCAL_IAP_BUY_COIN_FAILED, LOCAL_UPDATE_IP,
                             LOCAL_AWARD_MESSAGE_VIDEO_SUCCESS}) {
            // The telegrams are kept whole, since some tests also look at the data they carry.
            client.regMessage(id, [this](const Telegram& telegram) { heard.push_back(telegram); });
        }
    }
    // One test makes the store refuse; the next one must start with the defaults again.
    ~DeviceTest() override { device::desktopSettings() = {}; }
    void pass() {
        for (int i = 0; i < 10; ++i) {
            engine::Clock::advance(0.1);
            engine::Director::instance().frame(0.1f);
            MessageCenter::getInstance().update(0.1f);
        }
    }
    std::string ids() const {
        std::string text;
        for (const auto& telegram : heard)
            text += std::to_string(telegram->msgId) + ' ';
        return text;
    }
    std::string takeSentPurchases() {
        std::string products;
        // Empties the list while reading it, so each call reports only what was sent since the
        // last one.
        for (const auto& telegram : std::exchange(heard, {})) {
            if (telegram->msgId == LOCAL_IAP_BUY_COIN_BEGIN)
                products += telegram->extra.as<ST_IAPData>()->billing + ' ';
        }
        return products;
    }
    Folder folder;
    MessageClient client;
    std::vector<Telegram> heard;
};

}  // namespace

TEST_F(DeviceTest, TwoPurchasesInOneTickAreBothVerified) {
    auto& purchases = IAPHelper::getInstance();
    IAPHelper::purchase("coins_1", 7, "shop");
    SystemFeature::purchase("coins_2");
    // Both purchases are made by now, but only the first is sent. The second is held back until
    // the first has its answer, and goes out in the pass after that.
    pass();
    EXPECT_EQ(takeSentPurchases(), "coins_1 ");  // the answers don't say which they mean
    EXPECT_FALSE(purchases.serverAnswered());
    pass();
    EXPECT_EQ(takeSentPurchases(), "coins_2 ");
    purchases.serverAnswered();
    pass();
    EXPECT_EQ(takeSentPurchases(), "");
}

TEST_F(DeviceTest, APaidPurchaseIsSentAgainAfterEveryLoginUntilItIsAnswered) {
    auto& purchases = IAPHelper::getInstance();
    IAPHelper::purchase("coins_1", 0, "");
    pass();
    EXPECT_EQ(takeSentPurchases(), "coins_1 ");
    // Read from the file itself and not through UserDefaults, which could also answer from memory.
    const auto settings = folder.files.read(engine::UserDefaults::instance().path());
    EXPECT_NE(settings->find("coins_1"), std::string::npos);  // it outlives the program
    // Stands for the next login: the purchase had no answer yet, so it has to be sent once more.
    purchases.resume();
    pass();
    EXPECT_EQ(takeSentPurchases(), "coins_1 ");
    EXPECT_TRUE(purchases.serverAnswered());
    EXPECT_FALSE(purchases.serverAnswered());
    // Once answered, the purchase is forgotten, and a further login sends nothing.
    purchases.resume();
    pass();
    EXPECT_EQ(takeSentPurchases(), "");
}

TEST_F(DeviceTest, TheStoreMayRefuse) {
    using device::Reply;
    for (const auto& [answer, event] :
         {std::pair{Reply::Declines, "paycancel_client"}, {Reply::Fails, "payfail_client"}}) {
        // Both refusals run in the same fixture. Without this, heard[0] would still be the event
        // of the first one.
        heard.clear();
        device::desktopSettings().purchase = answer;
        SystemFeature::purchase("coins_1");
        pass();
        EXPECT_EQ(ids(), "9003 403 ");
        EXPECT_EQ(heard[0]->extra.as<ST_TJCommon>()->name, event);
    }
}

TEST_F(DeviceTest, AnswersComeAsMessages) {
    SystemFeature::getIpAddressFromCmyip();
    SystemFeature::showVideoAD();
    pass();
    // One message for each of the two requests, in the order in which they were made.
    EXPECT_EQ(ids(), "209 424 ");
    EXPECT_EQ(readOr("LocalPool/MyIP", std::string()), "127.0.0.1");
    const std::string id = SystemFeature::getOpenUDID();
    EXPECT_EQ(id.size(), 16u);
    EXPECT_EQ(SystemFeature::getOpenUDID(), id);
    engine::UserDefaults::instance().setString("device_id", "0123456789abcdef");  // as a server could
    // The id stays the same on every call, even after another value was written over the saved
    // one.
    EXPECT_EQ(SystemFeature::getOpenUDID(), id);
}

// An activity without any method.
TEST_F(DeviceTest, MissingMethodsHaveDefaults) {
    struct Empty : device::Activity {
        std::optional<device::Value> call(std::string_view, std::string_view,
                                          const std::vector<device::Value>&) override {
            // No value means that the activity doesn't know the method, so the caller has to fall
            // back on its default.
            return std::nullopt;
        }
    };
    // Asked while the desktop activity is still in place, so that there is a last known id to fall
    // back on.
    const std::string id = SystemFeature::getOpenUDID();
    device::Activity::use(std::make_unique<Empty>());
    EXPECT_EQ(SystemFeature::getVerCode(), "100");
    EXPECT_EQ(SystemFeature::getOpenUDID(), id);  // the last one known
    EXPECT_FALSE(SystemFeature::canShowVideoAD());
    EXPECT_FALSE(SystemFeature::purchase("coins_1"));
    // The fixture's destructor resets only the settings, so the activity has to be put back here.
    device::Activity::use(std::make_unique<device::DesktopActivity>());
}
