#include "bonus/BonusGameScene.h"

#include "bonus/BonusGameDialog.h"
#include "common/DataPool.h"
#include "engine/Actions.h"
#include "engine/LayoutFile.h"
#include "net/BonusRecords.h"
#include "net/RequestRecords.h"
#include "net/RoomRecords.h"
#include "presentation/LoadingLayer.h"
#include "presentation/Modal.h"
#include "presentation/SceneTransfer.h"
#include "presentation/Sound.h"
#include "presentation/WindowDirectory.h"

using namespace engine;
using namespace Common;

namespace {

constexpr const char* kRoom = "LocalPool/CurRoomID";
constexpr const char* kPick = "LocalPool/BonusGameSelected";
constexpr const char* kGame = "LocalPool/BonusGameStart";
constexpr const char* kAnswer = "NetPool/BonusGameResultInfo";

}  // namespace

BonusGameScene::BonusGameScene(const BonusGame& game) : UIWindow(game.window), game_(game) {}

bool BonusGameScene::initUI() {
    if (!peek<int>(kRoom, "BonusGameScene::initUI")) return false;
    swallowTouches(*this);
    rebuild(praseJson(readOr<ST_BonusGameResultInfo>(kAnswer, {}).jsondata, game_.answers));
    if (auto* bar =
            WindowDirectory::getInstance().make(game_.isWheel ? "TopBarOfWheel" : "TopBar", "LobbyTopBar"))
        addChild(bar, 100);
    SoundMgr::getInstance().playMusic(game_.music);
    return true;
}

bool BonusGameScene::initMsg() {
    regMessage(LOCAL_BONUS_GAME_GET_BONUS_NEXT_SUCCESS, [this](const Telegram&) {
        unschedule("answer");
        const auto* record = peek<ST_BonusGameResultInfo>(kAnswer, "BonusGameScene::answered");
        if (!record) return;
        const BonusAnswer answer = praseJson(record->jsondata, game_.answers);
        owesEnd_ = answer.is_end;
        answer.selected_btns.empty() && !game_.isWheel ? rebuild(answer) : reveal(answer);
    });
    return true;
}

// Whoever leaves before the end was shown gets his coins all the same.
void BonusGameScene::onExit() {
    if (owesEnd_) sendMessage(LOCAL_BONUS_GAME_DISPLAY_FINISHED, kGame);
    UIWindow::onExit();
}

// --- the board

Node& BonusGameScene::newBoard(const std::string& layout) {
    if (board_) board_->removeFromParent();
    things_.clear();
    board_ = loadLayout(layout);
    if (!board_) board_ = Node::create();
    board_->setPosition(size().width / 2, size().height / 2);
    addChild(board_);
    return *board_;
}

void BonusGameScene::setNumber(const std::string& name, int number) const {
    part<BitmapText>(name).setText(std::to_string(number));
}

// --- picks

void BonusGameScene::offer(Widget& thing, int tag) {
    thing.setTouchable(true);
    thing.onClick([this, tag](Widget*) { pick(tag); });
    things_.emplace_back(&thing);
}

void BonusGameScene::lockThings() {
    for (const auto& thing : things_)
        thing->setTouchable(false);
}

void BonusGameScene::pick(int tag) {
    lockThings();
    pickedTag_ = tag;
    const std::string text = game_.pickText == PickText::WindowName
                                 ? windowName()
                                 : std::to_string(game_.pickText == PickText::Tag ? tag : tag + 1);
    store(kPick, ST_BonusGameSelectInfo{readOr(kRoom, 0), text});
    picked();
}

void BonusGameScene::askServer() {
    sendMessage(LOCAL_BONUS_GAME_GET_BONUS_NEXT, kPick);
    scheduleOnce("answer", kAnswerWithin, [this](float) { sendMessage(MSG_SERVER_ERROR); });
}

// --- the way on

void BonusGameScene::after(float seconds, std::function<void()> action) {
    runAction(act::sequence({act::delay(seconds), act::call(std::move(action))}));
}

void BonusGameScene::rebuildAfter(float seconds, const BonusAnswer& answer) {
    after(seconds, [this, answer] { rebuild(answer); });
}

void BonusGameScene::rebuild(const BonusAnswer& answer) {
    const float untilEnd = showBoard(answer);
    if (!answer.is_end) return;
    owesEnd_ = true;
    lockThings();
    after(untilEnd, [this, answer] { end(answer); });
}

void BonusGameScene::end(const BonusAnswer& answer) {
    if (!game_.soundAtResult) endSound();
    if (!game_.tellsAtLeave) tellEnd();
    showEnd(answer);
}

void BonusGameScene::tellEnd() {
    owesEnd_ = false;
    store(kGame, readOr(kRoom, 0));
    sendMessage(LOCAL_BONUS_GAME_DISPLAY_FINISHED, kGame);
}

void BonusGameScene::endSound() {
    SoundMgr::getInstance().stopMusic();
    playSound(game_.endSound);
}

void BonusGameScene::showResultAfter(float seconds, const BonusAnswer& answer) {
    after(seconds, [this, answer] { showResult(answer.total, answer.bets); });
}

void BonusGameScene::showResult(int total, double bets) {
    if (game_.soundAtResult) endSound();
    auto* dialog = make<BonusGameDialog>("BonusGameDialog", game_.resultLayout, total, bets);
    if (!dialog) return returnToRoom();
    dialog->onClosed([this] { returnToRoom(); });
    addChild(dialog, 1000);
}

// The room opens with fresh data of the player; without an answer it opens all the same.
void BonusGameScene::returnToRoom() {
    if (game_.tellsAtLeave) tellEnd();
    const auto leave = [] {
        const ST_RoomInfo* room = findRoom(readOr(kRoom, 0));
        returnToRoomFromBonus(room ? *room : ST_RoomInfo());
    };
    waitFor(LOCAL_GET_USER_ROOM_INFO_WITH_ID, leave, leave, leave, {.path = kRoom});
}
