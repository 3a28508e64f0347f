/*
 * Queues news as its messages arrive and shows it piece by piece when the scene and the dialog
 * queue allow. The table of kinds drives everything: the constructor listens for its messages,
 * keep() files or joins the telegrams, and update() picks the first that fits and opens its
 * window. Before a window is made its record goes back into the store, because the window reads it
 * from there. A scene can take a piece out itself through waits() and open(), and update() will
 * then not show it again.
 */
#include "presentation/News.h"

#include <algorithm>

#include "common/AssetsDLMgr.h"
#include "common/DataPool.h"
#include "common/Time.h"
#include "engine/Director.h"
#include "engine/Layer.h"
#include "net/MoneyPool.h"
#include "net/NoticeRecords.h"
#include "net/SocialRecords.h"
#include "net/TournamentRecords.h"
#include "presentation/DialogManager.h"
#include "presentation/Modal.h"
#include "presentation/WindowDirectory.h"

using namespace Common;

namespace {

// The window reads its record where it is stored: there it goes back before the window is made.
template <class Record>
void putBack(const ST_Telegram& news) {
    if (const auto* record = news.extra.as<Record>()) store(*record);
}

// One row ties a message to its window and to the rules for showing it. A kind without `putBack`
// has no record to restore.
struct Kind {
    int message;
    const char* window;
    void (*putBack)(const ST_Telegram& news) = nullptr;
    MoenyChangeReasonType coins = MONEY_UNKNOWN;  // that it tells of
    bool isOfRooms = false;                       // the lobby doesn't show it
    bool isAlwaysTold = false;                    // also to who has switched pop-ups off
    DIALOG_SHOW_GROUP group = GROUP_DIALOG;
};

const Kind kKinds[] = {
    {LOCAL_UPDATE_LEVEL_UP, "LevelUpDialog", putBack<ST_LevelUp>, MONEY_LEVEL_UP},
    {LOCAL_UPDATE_RANK_RESULT, "RankResultDialog", putBack<ST_RankResult>, MONEY_TOURNAMENT},
    {LOCAL_PUSH_NOTIFY, "PushedAward", putBack<ST_PushAwardData>},
    {LOCAL_LOBBY_FINISH_DOWNLOAD_ASSETS, "FinshDownloadDialog", putBack<ST_RoomAssetsInfo>},
    {.message = LOCAL_RATEUS_NOTIFY, .window = "RateUsDialog", .isOfRooms = true},
    {.message = LOCAL_UNLOCK_ROOM_MESSAGE,
     .window = "UnlockedRoomBanner",
     .putBack = putBack<ST_UnlockRoom>,
     .isOfRooms = true,
     .isAlwaysTold = true,
     .group = GROUP_NOTICE},
    {.message = LOCAL_SLIDING_NOTIFY,
     .window = "SlidingNofityBar",
     .putBack = putBack<ST_SlidignNotify>,
     .group = GROUP_NOTICE},
};

constexpr int kBeforeOffers = 100;
// On banners at the edge, which have a key each that nothing may cover.
constexpr const char* kBanners[] = {"FiveOfKind", "UnlockedPlayNow"};
constexpr int64_t kOldNotice = 30'000'000;  // microseconds after which another player's win is no news

// The result is used without a check for the end. That holds because the constructor registers
// only messages from this table, so whatever waits has a row.
const Kind& kindOf(const Telegram& news) {
    return *std::find_if(std::begin(kKinds), std::end(kKinds),
                         [&](const Kind& kind) { return kind.message == news->msgId; });
}

bool isOthers(const Telegram& news) { return news->msgId == LOCAL_SLIDING_NOTIFY; }

// Only another player's win grows old: one sent at second 10 is dropped once second 40 has passed.
// The player's own news waits as long as it must.
bool isOld(const Telegram& news) {
    return isOthers(news) && Time::GetCurrentInMicroSec() - news->dispatchTime > kOldNotice;
}

// Several levels at once are one piece of news, and so are the rooms that they open.
Telegram joined(const Telegram& before, const Telegram& now) {
    // For two level-ups with rewards of 500 and 700 the result is the later record with 1200. News
    // without this record, such as an opened room, is simply replaced by the later telegram.
    const auto *first = before->extra.as<ST_LevelUp>(), *last = now->extra.as<ST_LevelUp>();
    if (!first || !last) return now;
    // The sum goes into a copy, so the records in both telegrams stay as they were for whoever
    // else holds them.
    const auto both = std::make_shared<ST_LevelUp>(*last);
    both->level_up_reward += first->level_up_reward;
    return std::make_shared<ST_Telegram>(0, now->msgId, now->dataName, both, now->receiver);
}

}  // namespace

News::News() {
    for (const Kind& kind : kKinds)
        regMessage(kind.message, [this](const Telegram& news) { keep(news); });
}

// A level-up or opened room joins one that already waits and takes over its place in the queue.
// Other news goes in front of the first win of another player: with a prize and a win waiting, a
// present lands between them.
void News::keep(const Telegram& news) {
    const auto same = std::find_if(waiting_.begin(), waiting_.end(),
                                   [&](const Telegram& other) { return other->msgId == news->msgId; });
    const bool isJoined = news->msgId == LOCAL_UPDATE_LEVEL_UP || news->msgId == LOCAL_UNLOCK_ROOM_MESSAGE;
    if (isJoined && same != waiting_.end()) {
        *same = joined(*same, news);
        return;
    }
    // A window would lie on another player's win, which therefore comes after it.
    waiting_.insert(isOthers(news) ? waiting_.end() : std::ranges::find_if(waiting_, isOthers), news);
}

void News::update(float) {
    auto& dialogs = DialogManager::getInstance();
    const engine::Scene* scene = engine::Director::instance().runningScene();
    const bool isRoom = scene && scene->name() == "GameScene";
    if (!scene || !(isRoom || scene->name() == "LobyScene")) return;
    // Old wins are dropped even while a banner is out, but not in other scenes, where the return
    // above comes first.
    std::erase_if(waiting_, isOld);
    const auto isOut = [scene](const char* banner) { return scene->findByName(banner) != nullptr; };
    if (waiting_.empty() || std::ranges::any_of(kBanners, isOut)) return;
    // Takes the first piece that can be shown now, not simply the front one, so news for slot
    // rooms or for a busy group doesn't hold up the rest. At most one opens per tick.
    const auto next = std::find_if(waiting_.begin(), waiting_.end(), [&](const Telegram& news) {
        const Kind& kind = kindOf(news);
        return (isRoom || !kind.isOfRooms) && dialogs.isFree(kind.group);
    });
    if (next == waiting_.end()) return;
    // Stays valid after open() erases the telegram, because it refers to the table and not to the
    // queue.
    const Kind& kind = kindOf(*next);
    // Goes straight onto the scene instead of through the dialog queue, whose answer would
    // otherwise decide whether it is seen.
    if (kind.isAlwaysTold) return void(showOverScene(open(next), kBannerZ));
    // If the queue turns the window down, nothing will tell of the coins later, so their change is
    // posted at once.
    if (!dialogs.push_Back(open(next), kind.group, kBeforeOffers) && kind.coins != MONEY_UNKNOWN)
        postMoney(kind.coins);
}

bool News::waits(int message) const {
    return std::any_of(waiting_.begin(), waiting_.end(),
                       [message](const Telegram& news) { return news->msgId == message; });
}

UIWindow* News::open(int message) {
    const auto news = std::find_if(waiting_.begin(), waiting_.end(),
                                   [message](const Telegram& one) { return one->msgId == message; });
    return news == waiting_.end() ? nullptr : open(news);
}

// The order matters: the record is stored while the telegram still exists, and before the window
// is made that reads it. The iterator is no longer valid afterwards.
UIWindow* News::open(std::deque<Telegram>::iterator news) {
    const Kind& kind = kindOf(*news);
    if (kind.putBack) kind.putBack(**news);
    waiting_.erase(news);
    return WindowDirectory::getInstance().make(kind.window, kind.window);
}

// Kinds without coins add MONEY_UNKNOWN to the set, so a result that isn't empty doesn't by itself
// mean that coins are waiting.
std::set<int> News::coinsToCome() const {
    std::set<int> reasons;
    for (const Telegram& news : waiting_)
        reasons.insert(kindOf(news).coins);
    return reasons;
}
