/*
 * Carries picks to the server and answers back through records in the data pool, with messages as
 * the signal that something is there. isAsking_ lets one answer through for each request, and
 * owesEnd_ remembers a finished game until its end has been told. A pick has to be stored before
 * ask(), which sends only the path of the record.
 */
#include "bonus/BonusTalk.h"

#include "common/DataPool.h"
#include "common/Logger.h"
#include "common/Messages.h"
#include "net/BonusRecords.h"
#include "net/RoomRecords.h"
#include "presentation/LoadingLayer.h"
#include "presentation/SceneTransfer.h"

using namespace Common;

namespace {

constexpr const char* kGame = "LocalPool/BonusGameStart";

}  // namespace

BonusTalk::BonusTalk(engine::Node& window, Heard heard, AnswerRules rules) : wait_(window), rules_(rules) {
    regMessage(LOCAL_BONUS_GAME_GET_BONUS_NEXT_SUCCESS, [this, heard = std::move(heard)](const Telegram&) {
        if (!isAsking_) return;
        const auto* record = peek<ST_BonusGameResultInfo>("BonusTalk::answered");
        const auto answer = record ? praseJson(record->jsondata, rules_) : std::nullopt;
        // An unreadable answer leaves isAsking_ set and the wait running, so a later readable one
        // is still accepted.
        if (!answer) return;
        isAsking_ = false;
        wait_.end();
        // The state is settled before the game hears the answer, since the game may ask again or
        // tell the end from within that call.
        owesEnd_ = answer->is_end;
        heard(*answer);
    });
}

bool BonusTalk::knowsRoom(const std::string& operation) {
    const auto room = DataPathFinder().getDataByPath(kCurrentRoom);
    if (!room) {
        Logger::log_error("%s data error :roomIDSource  null", operation.c_str());
    } else if (!room->value<int>()) {
        // A room number of 0 is logged but doesn't make the result false; only a missing entry
        // does.
        logDataError(operation, kCurrentRoom, false);
    }
    return room && DataPathFinder().getDataByPath(kRooms);
}

BonusAnswer BonusTalk::opening() {
    const auto record = kept<ST_BonusGameResultInfo>();
    const BonusAnswer answer = praseJson(record.jsondata, rules_).value_or(BonusAnswer{});
    owesEnd_ = answer.is_end;
    store(kGame, currentRoom());
    return answer;
}

void BonusTalk::pick(const ST_BonusGameSelectInfo& pick) { store(pick); }

void BonusTalk::ask() {
    sendMessage(LOCAL_BONUS_GAME_GET_BONUS_NEXT, ST_BonusGameSelectInfo::kPath);
    wait_.begin(LOCAL_BONUS_GAME_GET_BONUS_NEXT);
    isAsking_ = true;
}

int BonusTalk::pickedIndex() const { return kept<ST_BonusGameSelectInfo>().selected_index; }

void BonusTalk::tellEnd() {
    owesEnd_ = false;
    sendMessage(LOCAL_BONUS_GAME_DISPLAY_FINISHED, kGame);
}

void BonusTalk::leave() {
    // Does nothing when tellEnd() has already cleared the debt.
    if (owesEnd_) tellEnd();
    unregClient();
}

void BonusTalk::returnToRoom(const std::function<void()>& without) {
    const auto open = [this] {
        if (owesEnd_) tellEnd();
        openRoom();
    };
    waitFor(LOCAL_GET_USER_ROOM_INFO_WITH_ID, open, without, without, {.path = kCurrentRoom});
}

void BonusTalk::openRoom() {
    const ST_RoomInfo* room = findRoom(currentRoom());
    // A room that isn't in the list is opened with an empty record instead of a null pointer.
    returnToRoomFromBonus(room ? *room : ST_RoomInfo());
}
