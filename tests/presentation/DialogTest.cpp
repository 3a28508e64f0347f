/*
 * Drives the dialog queue step by step in virtual time and checks what the running scene ends up
 * holding. The Shown fixture keeps that scene and borrows the one DialogManager, so a test that
 * leaves windows queued depends on the destructor to drop them. Tests push windows, call
 * dialogs.update() by hand and read back the window's name from the scene. Waits, notices and the
 * older windows are tried in the same fixture, while the frame names need no scene at all.
 */
#include <gtest/gtest.h>

#include "common/DataPool.h"
#include "common/GlobalSchedule.h"
#include "common/UIManger.h"
#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/Layer.h"
#include "net/NoticeRecords.h"
#include "presentation/DialogManager.h"
#include "presentation/FrameAnimations.h"
#include "presentation/LoadingLayer.h"
#include "presentation/Notices.h"
#include "presentation/WindowDirectory.h"
#include "presentation/spare/NoticeRuns.h"
#include "presentation/spare/ReconnectDialog.h"

using namespace engine;

namespace {

// A running scene in its own time; the main tick is the test's.
struct Shown : testing::Test {
    // Virtual time has to start before the scene is made. The single step at the end lets the
    // director take the scene over, so that a test begins with it running.
    Shown() {
        Clock::useVirtualTime(0);
        scene = Scene::create();
        scene->setName("SomeScene");
        Director::instance().replaceScene(scene);
        run(0.1f);
    }
    // The queue and the message centre outlive a test. Without this, a window left waiting here
    // would open in the next test's scene.
    ~Shown() override {
        dialogs.clean();
        // A change of scene may be under way, which holds them back.
        dialogs.setIsCanShow(true);
        Common::GlobalSchedule::resumeMessage();
        Director::instance().reset();
    }
    // Goes in steps of 0.1 s, so run(0.2f) makes two. The clock moves first, so that messages and
    // frame both see the new time. The dialog queue isn't updated here: a queued window opens only
    // where a test calls dialogs.update() itself.
    void run(float seconds) {
        for (float time = 0; time < seconds; time += 0.1f) {
            Clock::advance(0.1f);
            Common::MessageCenter::getInstance().update(0.1f);
            Director::instance().frame(0.1f);
        }
    }
    static Common::UIWindow* window(const char* name) { return make<Common::UIWindow>(name); }
    // The scene knows an open window by the manager's node name, whichever window it is;
    // windowName() tells which one. Empty text means that none is open.
    std::string shown() const {
        const auto* dialog = scene->childByName<Common::UIWindow>("DialogManager_dialog");
        return dialog ? dialog->windowName() : "";
    }
    Ptr<Scene> scene;
    DialogManager& dialogs = DialogManager::getInstance();
};

}  // namespace

TEST_F(Shown, PopUpsWaitForEachOtherByRank) {
    dialogs.push_Back(window("first"));
    dialogs.push_Back(window("second"));
    // Pushed last but with rank 2, so it must come first. The other two share the default rank and
    // keep the order in which they were pushed.
    dialogs.push_Back(window("shop"), GROUP_SHOP, 2);
    dialogs.setIsCanShow(false);
    dialogs.update(0);
    EXPECT_EQ(shown(), "");
    dialogs.setIsCanShow(true);
    for (const char* next : {"shop", "first", "second"}) {
        dialogs.update(0);
        // The second update finds a window still open and must not bring the next one. That takes
        // the removal at the end of each round.
        dialogs.update(0);
        EXPECT_EQ(shown(), next);
        scene->childByName("DialogManager_dialog")->removeFromParent();
    }
    // An empty scene name holds back both windows, even the forced one. Once the scene has a name,
    // a single update adds two children, because a forced window doesn't wait for the ordinary one
    // to close.
    scene->setName("");  // while scenes change
    dialogs.push_Back(window("late"));
    dialogs.push_Back(window("forced"), GROUP_FORCED);
    const size_t before = scene->children().size();
    dialogs.update(0);
    EXPECT_EQ(scene->children().size(), before);
    scene->setName("NextScene");
    dialogs.update(0);
    EXPECT_EQ(scene->children().size(), before + 2);
}

TEST_F(Shown, APopUpWaitsForATapAndItsAnswerAndForCountedCoins) {
    Common::UIWindow* answer = make<UnlockRoomWithLVDialog>("ReqLVDialog", 5);
    scene->addChild(answer, 1000);
    // The finger stays down while the answer is removed, which separates the two reasons to wait:
    // first the open window, then the unfinished touch.
    EventDispatcher::instance().touch(TouchEventType::BEGAN, {});
    dialogs.push_Back(window("offer"));
    dialogs.update(0);
    EXPECT_EQ(shown(), "");
    answer->removeFromParent();
    EXPECT_FALSE(dialogs.isFree(GROUP_DIALOG)) << "what is pressed may lead elsewhere";
    EventDispatcher::instance().touch(TouchEventType::ENDED, {});
    EXPECT_TRUE(dialogs.isFree(GROUP_DIALOG));
    EXPECT_FALSE(dialogs.isFree(GROUP_NOTICE)) << "one question may lead to the next";
    // The longer rest counts: 1 s less 0.5 s leaves 0.5 s after the first update, so the offer
    // opens with the second. Had 0.1 s replaced it, the first update would already show the offer.
    dialogs.rest(1);
    dialogs.rest(0.1f);  // doesn't cut the other short
    dialogs.update(0.5f);
    EXPECT_EQ(shown(), "");
    dialogs.update(0.5f);
    EXPECT_EQ(shown(), "offer");
    scene->childByName("DialogManager_dialog")->removeFromParent();
    EXPECT_TRUE(dialogs.isFree(GROUP_NOTICE));
    dialogs.rest(1);
    // Ends the rest at once, with no update in between.
    dialogs.goOn();
    EXPECT_TRUE(dialogs.isFree(GROUP_DIALOG)) << "the player asks for a window";
}

TEST_F(Shown, OneGroupCanBeDropped) {
    dialogs.push_Back(window("offer"));
    dialogs.push_Back(window("shop"), GROUP_SHOP);
    dialogs.push_Back(window("notice"), GROUP_NOTICE);
    dialogs.push_Back(window("forced"), GROUP_FORCED);
    // The forced group is named here on purpose: erase() must leave it alone. Of the four windows
    // only the shop and the forced one remain, hence the two new children below.
    for (const auto group : {GROUP_DIALOG, GROUP_NOTICE, GROUP_FORCED})
        dialogs.erase(group);
    const size_t before = scene->children().size();
    dialogs.update(0);
    EXPECT_EQ(shown(), "shop");
    EXPECT_EQ(scene->children().size(), before + 2) << "the forced one, too";
}

// A window with a widget that it finds by name.
struct Named : Common::UIWindow {
    using UIWindow::UIWindow;
    // Keeps the node that the layout built, so that a test can compare it with the one found by
    // name.
    bool initUI() override {
        const Common::LayoutRow rows[] = {{.node = "NamedWidget"}};
        own = buildLayout(rows);
        return true;
    }
    Node* own = nullptr;
};

TEST_F(Shown, AWindowWaitsOnceAndFindsItsWidgets) {
    WindowDirectory::getInstance().file("Named", [](const std::string& name) { return make<Named>(name); });
    // If clean() left the name marked as waiting, the calls below would be turned away and no
    // window would open.
    queueWindow("Named", "Named");  // dropped before it was shown
    dialogs.clean();
    run(0.1f);
    for (int i = 0; i < 2; ++i)
        queueWindow("Named", "Named");
    dialogs.update(0);
    auto* shownOne = scene->childByName<Named>("DialogManager_dialog");
    ASSERT_NE(shownOne, nullptr);
    EXPECT_EQ(Common::widget("NamedWidget"), shownOne->own);
    // Asked for again while it is open, which must not queue a second one. After the removal the
    // queue is therefore empty, and this also proves that the loop above queued one window, not
    // two.
    queueWindow("Named", "Named");
    shownOne->removeFromParent();
    dialogs.update(0);
    EXPECT_EQ(shown(), "");
}

TEST_F(Shown, AWaitEndsWithItsAnswerOrItsTime) {
    std::string ended;
    const auto wait = [&] {
        // The answers are counted from the first number: 7000 + 1 calls the first function, 7000 +
        // 2 the second. The third is called when the time runs out.
        waitFor(
            7000, [&] { ended += "yes "; }, [&] { ended += "no "; }, [&] { ended += "late "; });
    };
    for (const int answer : {7001, 7002}) {
        wait();
        Common::MessageCenter::getInstance().sendMessage(answer);
        run(0.2f);
    }
    wait();
    // Longer than a wait lasts, so "late" is added here. The answer that follows must add nothing.
    run(31);
    Common::MessageCenter::getInstance().sendMessage(7001);  // nobody waits any more
    run(0.2f);
    wait();
    // A server error ends the wait without calling any of the three functions. Even after another
    // 31 s no fourth word is added.
    Common::MessageCenter::getInstance().sendMessage(Common::MSG_SERVER_ERROR);  // tells the player itself
    run(31);
    EXPECT_EQ(ended, "yes no late ");
}

TEST_F(Shown, NoNoticeWithoutAButton) {
    EXPECT_EQ(WarningDialog::create("notice", static_cast<WARNING_DIALOG_TYPE>(6)), nullptr);
    Common::createDataPools();
    // The record is stored with its default values, so the pushed notice finds one but gets no
    // button from it. create() then returns null, as it does for the type above.
    Common::store(ST_PushAwardData{});
    EXPECT_EQ(WarningDialog::create("notice", WARNING_PUSHED_NOTICE), nullptr);
}

TEST_F(Shown, ANoticeRunsOutWithoutItsAction) {
    bool pressed = false;
    // The Ptr keeps the notice alive after runOut() has taken it from the scene; otherwise its
    // parent couldn't be asked for below.
    const Ptr<WarningDialog> notice =
        WarningDialog::create("notice", WARNING_NO_DATA, [&] { pressed = true; });
    scene->addChild(notice);
    runIn(*notice);
    run(0.5f);
    const Node* button = notice->findByName("NoticeButton");
    EXPECT_TRUE(button->visibleOnStage());
    EXPECT_FLOAT_EQ(button->scaleX(), 1);
    EXPECT_EQ(button->parent()->opacity(), 255);
    // Running out removes the notice by itself. The function given to create() belongs to the
    // button and must stay uncalled.
    runOut(*notice);
    run(0.5f);
    EXPECT_EQ(notice->parent(), nullptr);
    EXPECT_FALSE(pressed);
}

TEST_F(Shown, OlderWindowsLeadBackToTheLogin) {
    const std::pair<Ptr<Common::UIWindow>, const char*> windows[] = {
        {make<ConnectLostDialog>("lost"), "ConnectLostDialogTryAgainBtn"},
        {make<ServerSideErrorDialog>("error"), "ServerSideErrorDialogTryAgainBtn"}};
    for (const auto& [window, button] : windows) {
        scene->addChild(window);
        run(1);
        auto* face = Common::widget<Button>(button);
        ASSERT_NE(face, nullptr) << button;
        // A fixed size makes the touch point certain: {170, 60} is the middle of 340 by 120. It
        // takes both BEGAN and ENDED to make a tap.
        face->setSize({340, 120});
        for (const auto type : {TouchEventType::BEGAN, TouchEventType::ENDED})
            EventDispatcher::instance().touch(type, face->nodeToWorld({170, 60}));
        EXPECT_TRUE(Director::instance().isReplacing()) << button;
        run(0.1f);  // the way to the login
        // The tap has led away from the old scene. The fixture's pointer must follow, or the next
        // window would be added to a scene that no longer runs.
        scene = Scene::create();
        Director::instance().replaceScene(scene);
        run(0.1f);
    }
}

// The format is not simply handed to printf, where %s and %n would reach for arguments that nobody
// passed. The first %d is filled in, with its width if it has one, and the rest stays as text:
// "%d_%d" with 7 gives "7_%d".
TEST(FrameNames, OnlyOneNumberIsFilledIn) {
    const std::pair<const char*, const char*> cases[] = {{"coins_%d.png", "coins_7.png"},
                                                         {"a%02d", "a07"},
                                                         {"%s%n", "%s%n"},
                                                         {"100%", "100%"},
                                                         {"%d_%d", "7_%d"}};
    for (const auto& [format, name] : cases)
        EXPECT_EQ(numberedName(format, 7), name);
}
