/*
 * Checks when news are told and in which order, with windows that only add their amount to a text.
 * say() puts a record in the pool and sends its message; News takes it from there and has its
 * windows opened through DialogManager. run() updates these in that order, then closes what has
 * opened. The scene's name decides whether news may be told: they wait in FarmBonusGameScene and
 * come out in LobyScene or GameScene.
 */
#include "presentation/News.h"

#include <gtest/gtest.h>

#include "common/DataPool.h"
#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/Layer.h"
#include "net/MoneyPool.h"
#include "net/NoticeRecords.h"
#include "net/SocialRecords.h"
#include "net/TournamentRecords.h"
#include "presentation/DialogManager.h"
#include "presentation/WindowDirectory.h"

using namespace engine;
using namespace Common;

namespace {

// Windows that write down what they would tell.
struct Told : testing::Test {
    Told() {
        Clock::useVirtualTime(0);
        createDataPools();
        file("LevelUpDialog", &ST_LevelUp::level_up_reward);
        file("RankResultDialog", &ST_RankResult::reward);
        file("SlidingNofityBar", &ST_SlidignNotify::money);
        News::getInstance();
        DialogManager::getInstance().setIsCanShow(true);
    }
    ~Told() override { Director::instance().reset(); }

    template <class Record>
    void file(const char* window, double Record::*coins) {
        // The amount is read from the pool when the window is made, not when the message arrives.
        // News must therefore put each record back before it asks for the window.
        WindowDirectory::getInstance().file(window, [=, this](const std::string& name) {
            told += std::to_string(static_cast<int>(kept<Record>().*coins)) + ' ';
            return make<UIWindow>(name);
        });
    }
    // As the server's answers are announced: the pool holds the last one only.
    template <class Record>
    void say(int message, double Record::*coins, double amount) {
        const auto record = std::make_shared<Record>();
        (*record).*coins = amount;
        // A second record of the same type overwrites the first here. The message carries its own
        // copy, which is how 100 survives the arrival of 200.
        store(*record);
        MessageCenter::getInstance().sendMessage(message, 0, "NULL", record);
    }
    void prize(double amount) { say(LOCAL_UPDATE_RANK_RESULT, &ST_RankResult::reward, amount); }
    void level(double amount) { say(LOCAL_UPDATE_LEVEL_UP, &ST_LevelUp::level_up_reward, amount); }
    void notice(double amount) { say(LOCAL_SLIDING_NOTIFY, &ST_SlidignNotify::money, amount); }
    void enter(const char* name) {
        Scene* scene = Scene::create();
        scene->setName(name);
        Director::instance().replaceScene(scene);
        run(0.3f);
    }
    // The player closes whatever opens.
    void run(float seconds) {
        for (float time = 0; time < seconds; time += 0.1f) {
            Clock::advance(0.1f);
            MessageCenter::getInstance().update(0.1f);
            News::getInstance().update(0.1f);
            DialogManager::getInstance().update(0.1f);
            Director::instance().frame(0.1f);
            Scene* scene = Director::instance().runningScene();
            for (const char* window : {"DialogManager_dialog", "DialogManager_layer"})
                if (scene) scene->removeChildByName(window);
        }
    }
    std::string told;
};

}  // namespace

TEST_F(Told, NewsWaitForARoomAtRestEachWithItsRecord) {
    enter("FarmBonusGameScene");
    prize(100);
    prize(200);
    run(1);
    EXPECT_EQ(told, "");
    // A set, so two waiting prizes name their kind of money once.
    EXPECT_EQ(News::getInstance().coinsToCome(), std::set<int>{MONEY_TOURNAMENT});
    enter("LobyScene");
    run(1);
    EXPECT_EQ(told, "100 200 ");
}

TEST_F(Told, LevelsAreToldTogetherNoticesLastAndOldOnesNotAtAll) {
    enter("FarmBonusGameScene");
    level(100);
    level(200);
    notice(7);
    // Long enough for the notice of 7 to grow old and be dropped. The levels don't expire and are
    // added up, 100 + 200 = 300. The prize is sent after the notice of 8 but told before it.
    run(31);
    notice(8);
    prize(500);
    enter("GameScene");
    run(1);
    EXPECT_EQ(told, "300 500 8 ");
}

TEST_F(Told, NoticesWaitForADialogThatIsAboutToHideThem) {
    enter("GameScene");
    DialogManager::getInstance().push_Back(make<UIWindow>("Offer"));
    notice(8);
    // Updated by hand, without DialogManager: News learns of the notice while the offer is still
    // queued. run() then opens and closes the offer, and the notice follows.
    MessageCenter::getInstance().update(0.1f);
    News::getInstance().update(0.1f);
    EXPECT_EQ(told, "");
    run(1);
    EXPECT_EQ(told, "8 ");
}
