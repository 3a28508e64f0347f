/*
 * Keeps the latest answer for a bonus window over the slot room and chooses how it opens: on the
 * running game, or straight on the settlement if the game had ended. Picks are stored and asked in
 * one go, and each answer replaces answer_ before answered() is called.
 */
#include "bonus/BonusOverRoom.h"

#include "common/DataPool.h"
#include "net/RoomRecords.h"
#include "net/SpinRecords.h"
#include "presentation/Modal.h"
#include "presentation/SceneTransfer.h"

using namespace Common;

BonusOverRoom::BonusOverRoom(std::string name)
    : UIWindow(std::move(name)), talk_(*this, [this](const BonusAnswer& answer) {
          answer_ = answer;
          answered();
      }) {}

bool BonusOverRoom::initUI() {
    setName(windowName());
    swallowTouches(*this);
    answer_ = talk_.opening();
    return answer_.is_end ? showEnded() : creatBg();
}

bool BonusOverRoom::showEnded() {
    scheduleOnce("over", 0, [this](float) { settlement(); });  // once somebody waits for it
    return true;
}

void BonusOverRoom::onExit() {
    talk_.leave();
    UIWindow::onExit();
}

void BonusOverRoom::pick(int thing) { pick(thing, currentRoom()); }

void BonusOverRoom::pick(int thing, int room) {
    talk_.pick({room, std::to_string(thing), thing});
    talk_.ask();
}

void BonusOverRoom::finish() {
    // Told before the window closes, so the leave() in onExit() finds nothing owed and doesn't
    // tell it twice.
    talk_.tellEnd();
    store(ST_IsReturnFromBonus{true});
    auto spin = kept<ST_SpinResultInfo_V2>();
    spin.win_type = 0;
    spin.result_type = 0;
    store(spin);
}
