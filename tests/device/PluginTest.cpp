/*
 * Drives the Facebook and OneSignal plugins with desktop answers and writes down what their
 * listeners hear, one scheduler run at a time. A test sets the wanted reply on the shared
 * desktopFacebook() account, calls a plugin and asks the diary for the next frame. Answers have to
 * arrive in that frame and not inside the call itself. The fixture clears login, listeners and
 * account afterwards, because these outlive a single test.
 */
#include <gtest/gtest.h>
#include <rapidjson/document.h>
#include <unistd.h>

#include "device/Plugins.h"
#include "engine/Files.h"
#include "engine/Scheduler.h"

using namespace sdkbox;

namespace {

class Diary : public FacebookListener, public OneSignalListener {
  public:
    // The message counts for a login that worked; a refusal is noted as one fixed word, whatever
    // its message says.
    void onLogin(bool isLogin, const std::string& message) override { add(isLogin ? message : "refused"); }
    void onSharedSuccess(const std::string&) override { add("shared"); }
    void onSharedFailed(const std::string&) override { add("failed"); }
    void onSharedCancel() override { add("cancelled"); }
    // The parsed reply stays in answer until another one replaces it, so tests read it right after
    // the frame.
    void onAPI(const std::string& tag, const std::string& json) override {
        add(tag);
        answer.Parse(json.c_str());
    }
    void onPermission(bool, const std::string&) override {}
    void onFetchFriends(bool, const std::string&) override {}
    void onRequestInvitableFriends(const FBInvitableFriendsInfo&) override {}
    void onInviteFriendsWithInviteIdsResult(bool, const std::string&) override { add("invited"); }
    void onInviteFriendsResult(bool, const std::string&) override {}
    void onGetUserInfo(const FBGraphUser&) override {}
    void onSendTag(bool, const std::string&, const std::string&) override {}
    void onGetTags(const std::string&) override {}
    void onIdsAvailable(const std::string& userId, const std::string&) override { add(userId); }
    void onPostNotification(bool, const std::string&) override {}
    void onNotification(bool, const std::string&, const std::string&) override {}

    // What was heard in one frame, and nothing before it.
    std::string nextFrame() {
        // Whatever was noted before the scheduler ran is set aside first. If there was something,
        // the result starts with "too early: " and matches no expected word, which exposes a
        // plugin that calls its listener at once.
        std::string early;
        early.swap(text_);
        engine::Scheduler::instance().run(0.1f);
        return early.empty() ? std::exchange(text_, "") : "too early: " + early;
    }
    rapidjson::Document answer;

  private:
    // Several events in one frame are joined by spaces, so an extra call changes the text and
    // fails the comparison.
    void add(const std::string& line) { text_ += text_.empty() ? line : ' ' + line; }
    std::string text_;
};

class PluginTest : public testing::Test {
  protected:
    PluginTest() {
        // The process id in the folder name keeps test processes running side by side out of each
        // other's files.
        engine::FileUtils::instance().setWritablePath(folder_);
        PluginFacebook::setListener(&diary);
        PluginOneSignal::setListener(&diary);
    }
    ~PluginTest() override {
        // The plugins hold a plain pointer to diary, so the listeners are taken off here, before
        // the members are destroyed. The logout keeps a remembered login from reaching the next
        // test.
        PluginFacebook::logout();
        PluginFacebook::setListener(nullptr);
        PluginOneSignal::setListener(nullptr);
        desktopFacebook() = {};
        engine::FileUtils::instance().removeFolder(folder_);
    }
    // Needs a login and a path whose reply has an array under "data"; it returns the length of
    // that array.
    size_t ask(const char* path) {
        PluginFacebook::api(path, "GET", {}, "tag");
        EXPECT_EQ(diary.nextFrame(), "tag");
        return diary.answer["data"].Size();
    }
    Diary diary;

  private:
    const std::string folder_ = testing::TempDir() + std::to_string(getpid()) + "-plugins/";
};

}  // namespace

TEST_F(PluginTest, ALoginIsRememberedByTheNextStart) {
    desktopFacebook().reply = device::Reply::Declines;
    PluginFacebook::login({"email"});
    EXPECT_EQ(diary.nextFrame(), "refused");
    EXPECT_FALSE(PluginFacebook::isLoggedIn());

    desktopFacebook().reply = device::Reply::Accepts;
    PluginFacebook::login({"email"});
    EXPECT_FALSE(PluginFacebook::isLoggedIn());  // not before the answer
    EXPECT_EQ(diary.nextFrame(), "login");
    EXPECT_EQ(PluginFacebook::getUserID(), "1000");
    // A second init stands for the next start: it reports the remembered login by itself, as
    // "autologin".
    PluginFacebook::init();
    EXPECT_EQ(diary.nextFrame(), "autologin");

    PluginFacebook::logout();
    PluginFacebook::init();
    // Joined into one string, both have to be empty: no login is reported and no user id is left.
    EXPECT_EQ(diary.nextFrame() + PluginFacebook::getUserID(), "");
}

TEST_F(PluginTest, TheAccountAnswersLikeTheNetwork) {
    auto& account = desktopFacebook();
    // The quotes in the name must be escaped in the JSON reply, or it would not parse back to the
    // same text.
    account.user.name = "Robin \"Ace\" Player";
    account.invitations = {{"r1", "2020-01-01", "Come!", {"1001", "Alex", "", ""}, "game"},
                           {"r2", "2020-01-02", "Come!", {"1002", "Kim", "", ""}, "game"}};
    PluginFacebook::api("me", "GET", {}, "tag");
    EXPECT_EQ(diary.nextFrame(), "");  // nobody is logged in
    PluginFacebook::login({});
    // Takes the login's own entry out of the diary, so that the next frame holds the tag alone.
    diary.nextFrame();

    PluginFacebook::api("me", "GET", {}, "tag");
    EXPECT_EQ(diary.nextFrame(), "tag");
    EXPECT_STREQ(diary.answer["name"].GetString(), "Robin \"Ace\" Player");
    EXPECT_EQ(ask("me/friends"), account.playingFriends.size());
    EXPECT_EQ(ask("me/invitable_friends"), account.otherFriends.size());
    EXPECT_EQ(ask("me/apprequests"), 2u);
    EXPECT_STREQ(diary.answer["data"][0]["from"]["id"].GetString(), "1001");
    // The request's id is the path here; deleting r1 takes the list from 2 to 1.
    PluginFacebook::api("r1", "DELETE", {}, "delete");
    EXPECT_EQ(diary.nextFrame(), "delete");
    EXPECT_EQ(ask("me/apprequests"), 1u);
}

TEST_F(PluginTest, SharesEndAsTheSettingSays) {
    using device::Reply;
    for (const auto& [reply, heard] :
         {std::pair{Reply::Accepts, "shared"}, {Reply::Fails, "failed"}, {Reply::Declines, "cancelled"}}) {
        desktopFacebook().reply = reply;
        // The title repeats the expected outcome, so the posts show which share got through: the
        // accepted one.
        PluginFacebook::dialog({.title = heard, .text = "", .link = "", .image = ""});
        EXPECT_EQ(diary.nextFrame(), heard);
    }
    ASSERT_EQ(desktopFacebook().posts.size(), 1u);
    EXPECT_EQ(desktopFacebook().posts[0].title, "shared");
}

TEST_F(PluginTest, PushIdsComeLater) {
    PluginOneSignal::requestIdsAvailable();
    EXPECT_EQ(diary.nextFrame(), "desktop");
}
