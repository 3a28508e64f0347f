// The series of free spins: won, played one after the other, settled.
#include "common/DataPool.h"
#include "engine/Layer.h"
#include "slot/GameBars.h"
#include "slot/GameScene.h"
#include "slot/SpinPanel.h"

using namespace engine;
using namespace Common;

// Removes the layer with which the room was darkened for a show of the machine, and goes on.
std::function<void()> GameScene::behind(ColorLayer* layer, std::function<void()> next) {
    return [layer = Ptr<Node>(layer), next = std::move(next)] {
        if (!layer->parent()) return;  // the machine says it twice
        layer->removeFromParent();
        next();
    };
}

void GameScene::spinResultFreeSpinHandle() {
    const auto result = spinResult();
    if (result.freeSpin_cur > 0) {
        showFreeSpinButton(result.freespinnum);
        ColorLayer* layer = makeCurtain();
        const auto next = behind(layer, [this] { freeSpin(); });
        if (isInFreeSpin_) return slotPanel_->freeSpinMoreUIHandle(*layer, next);
        isInFreeSpin_ = true;
        winFrom_ = winTo_ = 0;
        return slotPanel_->freeSpinStartUIHandle(*layer, next);
    }
    if (!isInFreeSpin_ || result.freespinnum > 0) return spinResultNormalHandle();
    isInFreeSpin_ = false;
    ColorLayer* layer = makeCurtain();
    slotPanel_->freeSpinEndUIHandle(*layer, behind(layer, [this] {
        if (auto* settled = edit<ST_SpinResultInfo_V2>(kSpinResult, "GameScene::freeSpinSettlement"))
            settled->freespin_num_all = 0;
        spinResultNormalHandle();
    }));
}

void GameScene::freeSpin() {
    isSpining_ = false;
    if (isLeveUpThisTime_) return levelUp();
    isInFreeSpin_ = true;
    showFreeSpinButton(spinResult().freespinnum);
    beginSpin({.charge = false, .delay = kNextSpinDelay});
}

void GameScene::showFreeSpinButton(int left) {
    lockControls(true);
    showSpinButton("FreeSpinButton");
    enable("FreeSpinButton", false);
    setText("FreeSpinButtonText", std::to_string(left));
}
