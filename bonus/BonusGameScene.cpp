/*
 * Turns a touch into a request, the answer into a show and the show into a new board. How far the
 * game has come is read from each answer, which is copied into the delayed actions on its way. A
 * board must have been put up before parts or numbers of it are used. A finished game passes
 * through rebuild(), end(), showEnd() and showResult(), and closing the dialog leads back to the
 * room.
 */
#include "bonus/BonusGameScene.h"

#include "bonus/BonusGameDialog.h"
#include "common/DataPool.h"
#include "engine/Actions.h"
#include "engine/LayoutFile.h"
#include "net/RoomRecords.h"
#include "presentation/Modal.h"
#include "presentation/Sound.h"
#include "presentation/WindowDirectory.h"

using namespace engine;

BonusGameScene::BonusGameScene(const BonusGame& game)
    : UIWindow(game.window),
      game_(game),
      talk_(
          *this,
          [this](const BonusAnswer& answer) {
              // The split lets reveal() take the last of selected_btns without checking for an
              // empty list.
              answer.selected_btns.empty() ? rebuild(answer) : reveal(answer);
          },
          game.answers) {}

bool BonusGameScene::initUI() {
    if (!BonusTalk::knowsRoom("BonusGameBase::initData")) return false;
    swallowTouches(*this);
    rebuild(talk_.opening());
    if (auto* bar = WindowDirectory::getInstance().make("TopBar", "LobbyTopBar")) addChild(bar, 100);
    SoundMgr::getInstance().playMusic(game_.music);
    return true;
}

void BonusGameScene::onExit() {
    talk_.leave();
    UIWindow::onExit();
}

// --- the board

Node& BonusGameScene::newBoard(const std::string& layout) {
    // The old things are let go together with their board, so lockThings() only reaches those
    // offered since.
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
    // With TagPlusOne a thing of tag 0 is sent as "1", while the tag itself stays 0 for
    // pickedTag().
    const std::string text = game_.pickText == PickText::WindowName
                                 ? windowName()
                                 : std::to_string(game_.pickText == PickText::Tag ? tag : tag + 1);
    talk_.pick({currentRoom(), text, tag});
    picked();
}

// --- the way on

void BonusGameScene::after(float seconds, std::function<void()> action) {
    runAction(act::sequence({act::delay(seconds), act::call(std::move(action))}));
}

void BonusGameScene::rebuildAfter(float seconds, const BonusAnswer& answer) {
    // The answer is captured by value, as the caller's reference may be gone when the delay has
    // passed.
    after(seconds, [this, answer] { rebuild(answer); });
}

void BonusGameScene::rebuild(const BonusAnswer& answer) {
    isFirstStep_ = answer.selected_btns.empty();
    const float untilEnd = showBoard(answer);
    if (!answer.is_end) return;
    // The board of a finished game may have offered its things again, and a touch during the wait
    // would ask for another pick.
    lockThings();
    after(untilEnd, [this, answer] { end(answer); });
}

void BonusGameScene::end(const BonusAnswer& answer) {
    if (!game_.soundAtResult) endSound();
    if (!game_.tellsAtLeave) talk_.tellEnd();
    showEnd(answer);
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
    // Without a dialog nobody could close it, so the way back is taken at once.
    if (!dialog) return talk_.returnToRoom();
    dialog->onClosed([this] { talk_.returnToRoom(); });
    addChild(dialog, 1000);
}
