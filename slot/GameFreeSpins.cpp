// The series of free spins: won, played one after the other, settled. The machine shows the beginning and the
// end, on a layer that darkens the room.
#include <memory>
#include <utility>

#include "common/DataPool.h"
#include "engine/Actions.h"
#include "engine/Files.h"
#include "presentation/Modal.h"
#include "presentation/News.h"
#include "slot/GameScene.h"
#include "slot/OptionBar.h"
#include "slot/SpinPanel.h"

using namespace engine;

namespace {

// The server names a room's last series until the next stake there. Whether the player has seen its total,
// only the game knows, also after a new start.
std::string toldSetting(int room) { return "FreeSpinsTold" + std::to_string(room); }

}  // namespace

void GameScene::forgetToldSeries(int id) {
    if (!UserDefaults::instance().getBool(toldSetting(id))) return;
    ST_RoomInfo* room = editRoom(id);
    if (room && room->free_spin_num == 0) room->freespin_num_all = 0;
}

void GameScene::onCurtain(FreeSpinShow show, std::function<void()> next) {
    auto* curtain = dim(*this, 0, 200);
    swallowTouches(*curtain);
    curtain->runAction(act::fadeTo(0.3f, 200));
    // What the machine puts on the curtain holds this: it must not hold the curtain.
    const auto isClosed = std::make_shared<bool>(false);
    (slotPanel_->*show)(*curtain, [curtain, isClosed, next = std::move(next)] {
        if (std::exchange(*isClosed, true)) return;
        const Ptr<Node> kept = curtain;
        curtain->removeFromParent();
        next();
    });
}

void GameScene::spinResultFreeSpinHandle() {
    const auto result = spinResult();
    if (result.freeSpin_cur > 0) {
        bar_->showFreeSpins(result.freespinnum);
        bar_->announceSeries();
        return onCurtain(isInFreeSpin_ ? &SpinPanel::freeSpinMoreUIHandle : &SpinPanel::freeSpinStartUIHandle,
                         [this] { freeSpin(); });
    }
    if (result.freespinnum > 0) return freeSpin();
    if (!isInFreeSpin_) return spinResultNormalHandle();
    isInFreeSpin_ = false;
    bar_->showFreeSpins(0);
    bar_->endSeries();
    onCurtain(&SpinPanel::freeSpinEndUIHandle, [this] {
        UserDefaults::instance().setBool(toldSetting(room_.room_id), true);
        spinResultNormalHandle();
    });
}

void GameScene::freeSpin() {
    if (News::getInstance().waits(Common::LOCAL_UPDATE_LEVEL_UP)) return popUpLevelUp([this] { freeSpin(); });
    UserDefaults::instance().setBool(toldSetting(room_.room_id), false);
    if (!std::exchange(isInFreeSpin_, true)) bar_->beginSeries(0);
    beginSpin({.isFree = true});
}
