#include "bonus/BonusOverRoom.h"

#include "common/DataPool.h"
#include "net/BonusRecords.h"
#include "net/RequestRecords.h"
#include "net/SpinRecords.h"
#include "presentation/Modal.h"
#include "presentation/SceneTransfer.h"

using namespace Common;

namespace {

constexpr const char* kStarted = "LocalPool/BonusGameStart";  // in that room

BonusAnswer readAnswer() {
    return praseJson(readOr<ST_BonusGameResultInfo>("NetPool/BonusGameResultInfo", {}).jsondata);
}

}  // namespace

bool BonusOverRoom::initUI() {
    setName(windowName());
    swallowTouches(*this);
    answer_ = readAnswer();
    if (!answer_.is_end) return creatBg();
    scheduleOnce("over", 0, [this](float) { settlement(); });  // once somebody waits for it
    return true;
}

bool BonusOverRoom::initMsg() {
    regMessage(LOCAL_BONUS_GAME_GET_BONUS_NEXT_SUCCESS, [this](const Telegram&) {
        unschedule("answer");
        answer_ = readAnswer();
        answered();
    });
    return true;
}

// Whoever leaves before the end was shown gets his coins all the same.
void BonusOverRoom::onExit() {
    if (answer_.is_end && !isFinished_) sendMessage(LOCAL_BONUS_GAME_DISPLAY_FINISHED, kStarted);
    UIWindow::onExit();
}

void BonusOverRoom::pick(int thing) { pick(thing, readOr("LocalPool/CurRoomID", 0)); }

void BonusOverRoom::pick(int thing, int room) {
    static constexpr char kPick[] = "LocalPool/BonusGameSelected";
    store(kPick, ST_BonusGameSelectInfo{room, std::to_string(thing)});
    sendMessage(LOCAL_BONUS_GAME_GET_BONUS_NEXT, kPick);
    scheduleOnce("answer", kAnswerWithin, [this](float) { sendMessage(MSG_SERVER_ERROR); });
}

void BonusOverRoom::finish() {
    isFinished_ = true;
    sendMessage(LOCAL_BONUS_GAME_DISPLAY_FINISHED, kStarted);
    store("LocalPool/IsReturnFromBonus", ST_IsReturnFromBonus{true});
    auto spin = readOr<ST_SpinResultInfo_V2>("NetPool/SpinResultInfo", {});
    spin.win_type = 0;
    spin.result_type = 0;
    store("NetPool/SpinResultInfo", spin);
}
