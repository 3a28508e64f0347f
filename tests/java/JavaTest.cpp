// The game as the library that a Java activity loads, in a real Java virtual machine.
#include <gtest/gtest.h>
#include <jni.h>

#include "common/DataPool.h"
#include "common/IAPHelper.h"
#include "common/MessageCenter.h"
#include "common/SystemFeature.h"
#include "device/Activity.h"
#include "engine/Clock.h"
#include "engine/Scheduler.h"

using namespace Common;

namespace {

// Holds one virtual machine for all its tests, since a process can't create a second one. The
// environment pointer belongs to the thread that created the machine, so the tests must call Java
// from that same thread.
class JavaTest : public testing::Test {
  protected:
    static void SetUpTestSuite() {
        static std::string classPath = "-Djava.class.path=" JAVA_CLASSES;
        // Makes the machine check the JNI calls, such as a call made while an exception is still
        // pending.
        static std::string checks = "-Xcheck:jni";
        JavaVMOption options[] = {{classPath.data(), nullptr}, {checks.data(), nullptr}};
        // The count must match the array above. The last value makes the start fail on an option
        // the machine doesn't know, instead of passing over it.
        JavaVMInitArgs arguments{JNI_VERSION_1_6, 2, options, JNI_FALSE};
        JavaVM* machine = nullptr;
        ASSERT_EQ(JNI_CreateJavaVM(&machine, reinterpret_cast<void**>(&env), &arguments), JNI_OK);
        activity = env->FindClass("org/gantrel/cpp/AppActivity");
        ASSERT_TRUE(activity);
        const jmethodID load = env->GetStaticMethodID(activity, "loadGame", "(Ljava/lang/String;)V");
        env->CallStaticVoidMethod(activity, load, env->NewStringUTF(GAME_LIBRARY));
        // The message is evaluated only on failure: the comma prints the Java stack trace first
        // and then streams an empty string.
        ASSERT_FALSE(env->ExceptionCheck()) << (env->ExceptionDescribe(), "");
    }
    static inline JNIEnv* env = nullptr;
    static inline jclass activity = nullptr;
};

}  // namespace

TEST_F(JavaTest, TheGameCallsTheActivity) {
    // The slot machine sign lies outside the 16-bit range. Java holds it as two surrogates and
    // JNI's own UTF-8 writes it in six bytes instead of four, so it shows whether strings are
    // converted properly both ways.
    EXPECT_EQ(SystemFeature::getVerCode(), "123 🎰 é");
    EXPECT_TRUE(SystemFeature::canShowVideoAD());
    EXPECT_EQ(SystemFeature::getItemPrice("🎰"), "🎰 costs $5");
    StatisticsIntegration::ButtonClickStatistics("ShopBG/Close", "100");
    // The statistics call returns nothing, so the activity is asked what reached it.
    const auto heard = device::Activity::instance().call("heard", "()Ljava/lang/String;", {});
    EXPECT_EQ(std::get<std::string>(*heard), "ShopBG/Close|100");
    EXPECT_EQ(SystemFeature::getPackageName(), "");  // no such method
    EXPECT_EQ(SystemFeature::getDeviceInfo(), "");   // it throws
    // Calls must go on working after the missing method and the exception before it; one left
    // pending would spoil this.
    EXPECT_EQ(SystemFeature::getItemPrice("still "), "still  costs $5");
}

TEST_F(JavaTest, TheActivityCallsTheGame) {
    engine::Clock::useVirtualTime(0);
    createDataPools();
    listenToActivity();
    std::string ids;
    MessageClient client;
    for (const int id : {LOCAL_TJ, LOCAL_TJ_MULTI_VAL, LOCAL_IAP_BUY_COIN_BEGIN,
                         LOCAL_AWARD_MESSAGE_VIDEO_FAILED, LOCAL_UPDATE_IP}) {
        client.regMessage(id, [&](const Telegram& heard) { ids += std::to_string(heard->msgId) + ' '; });
    }
    env->CallStaticVoidMethod(activity, env->GetStaticMethodID(activity, "tellEverything", "()V"));
    ASSERT_FALSE(env->ExceptionCheck()) << (env->ExceptionDescribe(), "");
    // The scheduler runs before the message center, so that what its work sends is delivered by
    // the update that follows.
    engine::Scheduler::instance().run(0.1f);
    engine::Clock::advance(0.1);
    MessageCenter::getInstance().update(0.1f);
    // Checks the order as well as the numbers: 9003 is heard twice, with 401 in between.
    EXPECT_EQ(ids, "9003 401 9003 9006 425 209 ");
    const auto purchase = read<ST_IAPData>("LocalPool/Shop_Buy_ID", "JavaTest");
    ASSERT_TRUE(purchase);
    // Joined so that one comparison covers the three fields, again with a sign outside the 16-bit
    // range.
    EXPECT_EQ(purchase->billing + purchase->purchasedata + purchase->signature, "coins_🎰datasignature");
    EXPECT_EQ(readOr("LocalPool/MyIP", std::string()), "10.0.0.1");
}

// Its own: the library has the game's.
int main(int count, char** arguments) {
    testing::InitGoogleTest(&count, arguments);
    return RUN_ALL_TESTS();
}
