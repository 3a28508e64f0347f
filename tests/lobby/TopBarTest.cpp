/*
 * Checks that the bar shows money when its event comes and not when the server's answer does. A
 * test puts changes into the shared MoneyPool, posts their events as messages and lets frames run,
 * then reads the text of the bar. Clock, message center and director must move on together, since
 * messages are delivered and numbers counted up only as time passes. The last tests turn to
 * locking the bar and to what is noted beside it.
 */
#include <gtest/gtest.h>

#include "common/DataPool.h"
#include "common/UIManger.h"
#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/Layer.h"
#include "lobby/TopBar.h"
#include "lobby/spare/TopBarNotes.h"
#include "net/AccountRecords.h"
#include "net/MoneyPool.h"
#include "presentation/Modal.h"

using namespace engine;

namespace {

// A bar on stage; pictures and fonts are missing and not needed.
struct Coins : testing::Test {
    // The order matters: the pools must be there before the record is stored, and the pool must
    // have its 1000 before the bar is made and shows it.
    Coins() {
        Clock::useVirtualTime(0);
        Common::createDataPools();
        Common::store(ST_UserInfo{});
        pool.begin(1000);
        enterScene();
    }
    ~Coins() override { Director::instance().reset(); }

    void enterScene() {
        // An empty scene takes over first, so that the old bar is off the stage before a new one
        // with the same names is made.
        Director::instance().replaceScene(Scene::create());
        run(0.1f);
        Scene* scene = Scene::create();
        scene->addChild(make<TopBar>("LobbyTopBar", TopBar::Place::Room));
        Director::instance().replaceScene(scene);
        run(0.1f);
    }
    void run(float seconds) {
        for (float time = 0; time < seconds; time += 0.1f) {
            Clock::advance(0.1f);
            Common::MessageCenter::getInstance().update(0.1f);
            Director::instance().frame(0.1f);
        }
    }
    static std::string shown() { return Common::widget<BitmapText>("TopBarTradeRecodeBar")->text(); }
    // Two seconds are enough for the message to arrive and the number to count up to its end.
    std::string after(MoenyChangeReasonType event) {
        postMoney(event);
        run(2);
        return shown();
    }
    MoneyPool& pool = MoneyPool::getInstance();
};

}  // namespace

TEST_F(Coins, ChangesCountWhenTheirEventIsShownAndOnlyOnce) {
    // The arguments are the reason, the server's new balance and the amount added: 1000 and 400
    // make 1400. Until the event is posted the bar keeps to 1,000.
    pool.putValue(MONEY_3_HOURS_GIFT, 1400, 400);
    run(2);
    EXPECT_EQ(shown(), "1,000");
    postMoney(MONEY_3_HOURS_GIFT);
    run(0.5f);
    EXPECT_NE(shown(), "1,400") << "it counts up";
    run(1);
    EXPECT_EQ(shown(), "1,400");
    // The change was used up by the first event, so the same event again adds nothing.
    EXPECT_EQ(after(MONEY_3_HOURS_GIFT), "1,400");
}

TEST_F(Coins, EachEventCountsItsOwnChange) {
    pool.putValue(MONEY_LEVEL_UP, 1100, 100);
    pool.putValue(MONEY_SPIN_WIN, 1150.5, 50.5);
    // The win counts without the level-up that came before it: 1000 and 50.5, not the server's
    // balance of 1150.5.
    EXPECT_EQ(after(MONEY_SPIN_WIN), "1,050.50");
    // Takes 1050.5 down to 900; the 100 for the level-up then make 1,000.
    pool.stake(150.5);
    EXPECT_EQ(after(MONEY_LEVEL_UP), "1,000");
}

TEST_F(Coins, TheNextSceneKnowsWhatWasNeverShown) {
    pool.putValue(MONEY_24_HOURS_GIFT, 5000, 4000);
    enterScene();
    EXPECT_EQ(shown(), "5,000");
    // The new scene has already counted the change, so its late event must not make 9,000 of it.
    EXPECT_EQ(after(MONEY_24_HOURS_GIFT), "5,000");
    pool.putValue(MONEY_24_HOURS_GIFT, 9000, 4000);
    // A new balance drops the change that still waits.
    pool.begin(70);
    enterScene();
    EXPECT_EQ(shown(), "70") << "what a new login brings is newer than any change";
}

// Windows lock it while they stand; what only shades it has its own shade.
TEST_F(Coins, IsLockedUntilTheLastWindowHasGone) {
    Scene* scene = Director::instance().runningScene();
    // Half a second passes before the look, so that messages arrive and nodes that leave are gone.
    const auto state = [&] {
        run(0.5f);
        return std::string(scene->findByName("Lock") ? "locked " : "") +
               (scene->findByName("Shade") ? "shaded" : "");
    };
    const auto shade = [&](int message) {
        Common::MessageCenter::getInstance().sendMessage(message, 0, "", std::make_shared<int>(0));
        return state();
    };
    EXPECT_EQ(shade(Common::LOCAL_UI_ACTIVATE_OFF), "shaded");
    // These hold the windows, which have no parent before they are added and after they are
    // removed.
    const Ptr<Node> windows[] = {Node::create(), Node::create()};
    for (const auto& window : windows)
        lockTopBar(*window);
    EXPECT_EQ(state(), "shaded") << "they aren't shown yet";
    for (const auto& window : windows)
        scene->addChild(window);
    EXPECT_EQ(state(), "locked shaded");
    windows[0]->removeFromParent();
    // One window still stands, so the first to go must not open the lock.
    EXPECT_EQ(state(), "locked shaded");
    windows[1]->removeFromParent();
    EXPECT_EQ(state(), "shaded");
    EXPECT_EQ(shade(Common::LOCAL_UI_ACTIVATE_ON), "");
}

TEST_F(Coins, NotesKeepWhatTheBarDoesNotShow) {
    // Must exist before the messages are sent, as it learns of them only by listening.
    TopBarNotes notes;
    Common::MessageCenter::getInstance().sendMessage(Common::LOCAL_TOPBAR_GET_DEAL_INFO_SUCCESS, 0,
                                                     "NetPool/Deal");
    Common::MessageCenter::getInstance().sendMessage(Common::LOCAL_GAME_TOPBARLIGHT_ON);
    run(0.2f);
    EXPECT_EQ(notes.dataName(Common::LOCAL_TOPBAR_GET_DEAL_INFO_SUCCESS), "NetPool/Deal");
    EXPECT_TRUE(notes.isLight());
}
