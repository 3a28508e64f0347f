/*
 * Runs the handler of the Facebook plug-in against a desktop account whose replies each test sets.
 * A request is answered after a while, so a test calls the handler, lets run pass some frames and
 * compares the set of messages heard with the whole set expected, which also shows any message too
 * many. Handler, account, data pools and message center are shared by the process; the fixture
 * clears what it put there.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include <set>

#include "common/DataPool.h"
#include "engine/Clock.h"
#include "engine/Files.h"
#include "engine/Scheduler.h"
#include "net/AccountRecords.h"
#include "net/FacebookEventHandler.h"
#include "net/RequestRecords.h"
#include "net/SocialRecords.h"

using namespace Common;
using namespace sdkbox;
using device::Reply;

namespace {

// The game's side of the social plug-in, with the stand-in's account behind it.
struct Friends : testing::Test {
    Friends() {
        engine::Clock::useVirtualTime(1'483'228'800'000'000);
        createDataPools();
        engine::FileUtils::instance().setWritablePath(folder);
        // The handler outlives the tests, so it must register for its messages once only; a second
        // time could double what it does. The comma turns the call into a value for the static.
        static const bool listens = (handler.initMsg(), true);
        EXPECT_TRUE(listens);
        PluginFacebook::setListener(&handler);
        // The observer holds this fixture by pointer, so the destructor must take it away again.
        MessageCenter::getInstance().observer = [this](const ST_Telegram& telegram) {
            heard.insert(telegram.msgId);
        };
    }
    ~Friends() override {
        PluginFacebook::logout();
        PluginFacebook::setListener(nullptr);
        MessageCenter::getInstance().observer = nullptr;
        // The account is a reference to the shared one, and this gives the next test a fresh one.
        account = {};
        engine::FileUtils::instance().removeFolder(folder);
    }
    // What is heard in the next moments.
    std::multiset<int> run() {
        // Each call starts from nothing, so its result holds only what these five frames bring and
        // not what earlier steps left.
        heard.clear();
        for (int frame = 0; frame < 5; ++frame) {
            engine::Clock::advance(0.1);
            // The scheduler comes before the message center, so that messages sent by its work can
            // be delivered in the same frame.
            engine::Scheduler::instance().run(0.1f);
            MessageCenter::getInstance().update(0.1f);
        }
        return heard;
    }
    void login() {
        FacebookEventHandler::login();
        run();
    }
    FacebookEventHandler& handler = FacebookEventHandler::getInstance();
    DesktopFacebook& account = desktopFacebook();
    std::multiset<int> heard;
    // The process number keeps test runs at the same time out of each other's folder.
    const std::string folder = testing::TempDir() + std::to_string(getpid()) + "-friends/";
};

}  // namespace

TEST_F(Friends, OnlyALoginOfThePlayerConnectsTheAccount) {
    account.reply = Reply::Declines;
    FacebookEventHandler::login();
    EXPECT_EQ(run(), std::multiset<int>{LOCAL_LOGIN_WITH_FACEBOOK_FAILED});

    account.reply = Reply::Accepts;
    FacebookEventHandler::login();
    EXPECT_EQ(run(), std::multiset<int>{LOCAL_LOGIN_WITH_FACEBOOK_BEGIN});
    EXPECT_EQ(account.permissions, (std::vector<std::string>{"public_profile", "user_friends", "email"}));
    EXPECT_EQ(desktopOneSignal().email, account.user.email);

    account.user.name = "Another Name";
    account.user.email = "";
    // Starting the plug-in while logged in brings the profile anew but is no login of the player,
    // so no message may follow.
    PluginFacebook::init();
    EXPECT_TRUE(run().empty());
    const auto profile = kept<ST_FaceBookInfo>();
    EXPECT_EQ(profile.name, "Another Name");
    // An empty address doesn't overwrite the known one, while the new name is taken over.
    EXPECT_EQ(profile.email, "robin@example.org");  // as it was known before
}

TEST_F(Friends, AnInvitationIsTakenOnceAndWhenTheServerCanHearOfIt) {
    const FBGraphUser alex{"1001", "Alex", "", ""};
    // The second belongs to another application and must be left alone; the other two carry this
    // game's own id.
    account.invitations = {{"r1", "monday", "Come!", alex, PluginFacebook::getApplicationID()},
                           {"r2", "tuesday", "Come!", alex, "another game"},
                           {"r3", "sunday", "Now!", alex, PluginFacebook::getApplicationID()}};
    login();
    // The login alone takes none of them. They wait for the message that the user's info has come.
    EXPECT_EQ(account.invitations.size(), 3u);

    handler.sendMessage(LOCAL_LOGIN_GET_USER_INFO_SUCCESS);
    EXPECT_EQ(run().count(LOCAL_FACEBOOK_SUCCESS_INVITE), 1u);
    const auto taken = kept<ST_InvitorInfoList>().invitors;
    ASSERT_EQ(taken.size(), 2u);
    // The third invitation stands second in the list, as the one for the other game was passed
    // over. Sender, time and message are joined for one comparison.
    EXPECT_EQ(taken[1].invite_user_id + taken[1].invite_time + taken[1].invite_message, "1001sundayNow!");
    ASSERT_EQ(account.invitations.size(), 1u);
    // The two that were taken are gone from the account, so they can't be taken again.
    EXPECT_EQ(account.invitations[0].id, "r2");
}

TEST_F(Friends, AnswersWithoutAListOrThatAreBroken) {
    // One friend is stored beforehand to show whether an answer replaces the list or leaves it.
    store(ST_FriendsInfoList{{ST_FriendsInfo{}}});
    handler.onAPI("friends", "{\"data\":[");
    handler.onAPI("invitablefriends", "{}");
    handler.onAPI("delete", "{}");
    // The broken answer must not touch the list, and those without data bring no message.
    EXPECT_TRUE(run().empty());
    EXPECT_EQ(kept<ST_FriendsInfoList>().friends.size(), 1u);

    // The same empty object counts as an answer here: it empties the list and is told to the game.
    handler.onAPI("friends", "{}");
    EXPECT_EQ(run(), std::multiset<int>{LOCAL_GET_FRIENDS_INFO});
    EXPECT_TRUE(kept<ST_FriendsInfoList>().friends.empty());

    // The first entry has no name, and the second has no id and a number for a name. Both are
    // kept, and what is missing reads as an empty string, hence "7u".
    handler.onAPI("invitablefriends", R"({"data":[{"id":"7","picture":{"data":{"url":"u"}}},{"name":5}]})");
    EXPECT_EQ(run(), std::multiset<int>{LOCAL_FACEBOOK_INVITE_FRIENDS_GET_SKD_DATA_SUCCESS});
    const auto others = kept<ST_InviteFriendsList>().friends;
    ASSERT_EQ(others.size(), 2u);
    EXPECT_EQ(others[0].id + others[0].name + others[0].icon, "7u");
}

TEST_F(Friends, AShareWaitsForTheLogin) {
    account.reply = Reply::Declines;
    // Nobody is logged in, so this starts a login, which is declined. The share isn't lost: the
    // next login that succeeds posts it, with no second call.
    FacebookEventHandler::shareMsg(FB_SHARE_INVITE);
    EXPECT_EQ(run(), std::multiset<int>{LOCAL_LOGIN_WITH_FACEBOOK_FAILED});
    account.reply = Reply::Accepts;
    FacebookEventHandler::login();
    EXPECT_EQ(run().count(LOCAL_FB_SHARE_SUCCESS), 1u);

    for (const auto kind : {FB_SHARE_LEVEL_UP, FB_SHARE_FIVE_KIND})
        FacebookEventHandler::shareMsg(kind);
    // Both go out at once now that the player is logged in, which makes three posts with the one
    // that waited.
    EXPECT_EQ(run().count(LOCAL_FB_SHARE_SUCCESS), 2u);
    ASSERT_EQ(account.posts.size(), 3u);
    EXPECT_EQ(account.posts[0].title, "Let's Play!");
    EXPECT_TRUE(account.posts[0].text.starts_with("Robin Player invites you"));
    EXPECT_EQ(account.posts[1].title, "Level Up!");
    EXPECT_EQ(account.posts[2].title, "I hit 5-of-a-kind!");
}

TEST_F(Friends, OnlySentInvitationsAreConfirmed) {
    int confirmed = 0;
    for (const auto reply : {Reply::Declines, Reply::Accepts, Reply::Fails}) {
        account.reply = reply;
        // The callback must run only when the invitation was accepted, so the three replies
        // together count one.
        FacebookEventHandler::inviteFriends({"2000"}, [&confirmed] { ++confirmed; });
        run();
    }
    EXPECT_EQ(confirmed, 1);
}
