/*
 * Tests the message center and the schedule that drives it. Clients register handlers that write
 * into a shared diary, and the diary's text then shows who was called and in what order. Sending
 * only queues a message; it is delivered by a later update, which pass() makes after moving the
 * virtual clock.
 */
#include <gtest/gtest.h>

#include "common/GlobalSchedule.h"
#include "common/MessageCenter.h"
#include "engine/Clock.h"
#include "engine/Director.h"

using namespace Common;

namespace {

struct BusTest : testing::Test {
    BusTest() { engine::Clock::useVirtualTime(1'000'000); }
    // One update however long the time: whether a delayed message is due depends on the clock, not
    // on the 0.1 given here.
    void pass(double seconds) {
        engine::Clock::advance(seconds);
        center.update(0.1f);
    }
    Handler says(const std::string& what) {
        return [this, what](const Telegram&) { diary += what + ' '; };
    }
    MessageCenter& center = MessageCenter::getInstance();
    std::string diary;
};

}  // namespace

TEST_F(BusTest, DeliversInOrderOfTimeThenOfPosting) {
    MessageClient client;
    for (int id = 1; id <= 3; ++id)
        client.regMessage(id, says(std::to_string(id)));
    // Posted first but due after 2 seconds, so it is still missing at 1.9 and comes at 2.1.
    center.sendMessage(3, 2);
    center.sendMessage(1);
    center.sendMessage(2);
    pass(1.9);
    EXPECT_EQ(diary, "1 2 ");
    pass(0.2);
    EXPECT_EQ(diary, "1 2 3 ");
}

TEST_F(BusTest, AHandlerNeverRunsInsideThePost) {
    MessageClient client;
    client.regMessage(1, [&](const Telegram&) {
        // Sent before the diary gets its "1", yet "2" comes after it, since the new message waits
        // for a later update.
        client.sendMessage(2);
        diary += "1 ";
    });
    client.regMessage(2, says("2"));
    client.sendMessage(1);
    EXPECT_EQ(diary, "");
    pass(0.1);
    pass(0.1);
    EXPECT_EQ(diary, "1 2 ");
}

// Whoever goes during a delivery hears nothing more of it; whoever comes hears the next one.
TEST_F(BusTest, ClientsComeAndGoDuringADelivery) {
    auto first = std::make_unique<MessageClient>();
    auto second = std::make_unique<MessageClient>();
    std::unique_ptr<MessageClient> late;
    first->regMessage(1, [&](const Telegram&) {
        diary += "first ";
        second.reset();
        late = std::make_unique<MessageClient>();
        late->regMessage(1, says("late"));
        // This destroys the client whose handler is running. Its second handler, "first again",
        // must not be called any more.
        first.reset();  // its own
    });
    first->regMessage(1, says("first again"));
    second->regMessage(1, says("second"));
    center.sendMessage(1);
    pass(0.1);
    EXPECT_EQ(diary, "first ");
    center.sendMessage(1);
    pass(0.1);
    EXPECT_EQ(diary, "first late ");
}

TEST_F(BusTest, HandlersCanBeTakenBackAndReceiversNamed) {
    MessageClient one, two;
    int next = 0;
    // Takes back the handler registered after it, whose number is in next by the time a message
    // comes. That handler is thus gone before its turn in the same delivery.
    one.regMessage(1, [&](const Telegram&) { one.unregMessage(1, next); });
    next = one.regMessage(1, says("gone"));
    two.regMessage(1, says("two"));
    // A negative message number is refused, and 0 stands for no handler.
    EXPECT_EQ(one.regMessage(-1, says("never")), 0);
    // Addressed to one client, so the other stays silent although it has a handler for this
    // message.
    center.sendMessage(1, 0, "NULL", {}, one.clientId());
    pass(0.1);
    EXPECT_EQ(diary, "");
    two.unregClient();
    center.sendMessage(1);
    pass(0.1);
    EXPECT_EQ(diary, "");
    // Signing on again is enough: the handlers registered earlier are still there.
    two.regClient();
    center.sendMessage(1);
    pass(0.1);
    EXPECT_EQ(diary, "two ");
}

TEST_F(BusTest, TheMainTickDeliversUnlessScenesChange) {
    MessageClient client;
    client.regMessage(1, says("1"));
    // The diary shows the order within a frame: first "n", then the messages, then "a".
    GlobalSchedule::setTicks({[this](float) { diary += "n "; }}, {[this](float) { diary += "a "; }},
                             [] { return true; });
    GlobalSchedule::start(0.1f);
    const auto frame = [] {
        engine::Clock::advance(0.1);
        engine::Director::instance().frame(0.1f);
    };
    // The pause comes in the middle of a delivery. Message 1, next in the queue, has to wait until
    // messages are resumed.
    client.regMessage(2, [](const Telegram&) { GlobalSchedule::pauseMessage(); });
    client.sendMessage(2);
    client.sendMessage(1);
    frame();
    EXPECT_EQ(diary, "n a ");
    GlobalSchedule::resumeMessage();
    frame();
    EXPECT_EQ(diary, "n a n 1 a ");
    GlobalSchedule::pause();
    frame();
    EXPECT_EQ(diary, "n a n 1 a ");
    GlobalSchedule::resume();

    int kept = 0;
    client.regMessage(LOCAL_HELLO_SERVER, [&](const Telegram&) { ++kept; });
    // These frames make 241 seconds, in which the message must come exactly once.
    for (int i = 0; i < 2410; ++i)
        frame();
    EXPECT_EQ(kept, 1);
    GlobalSchedule::stop();
    // The ticks write into this test's diary and must not outlive it.
    GlobalSchedule::setTicks({}, {}, {});
}
