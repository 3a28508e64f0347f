/*
 * Shows the least and the greatest amount that wild_range gives for the stake in the data pool,
 * and takes the tip away again. The tip hangs on the panel under a fixed name, so hideWildRange
 * finds it without a pointer being kept. It also removes itself by an action, which a touch
 * replaces with a shorter one.
 */
#include "themes/shared/WildRange.h"

#include "common/CommonHelper.h"
#include "common/DataPool.h"
#include "common/ResourceCache.h"
#include "engine/Actions.h"
#include "engine/Director.h"
#include "engine/Widgets.h"
#include "net/RequestRecords.h"

using namespace engine;

namespace {

constexpr const char* kName = "WildRange";

void goAfter(Node& tip, float seconds) {
    // Drops the countdown that is already running, so a touch cuts the two seconds to 0.1.
    tip.stopAllActions();
    tip.runAction(act::sequence({act::delay(seconds), act::removeSelf()}));
}

}  // namespace

void showWildRange(Node& panel, const ST_RoomInfo& room) {
    if (room.wild_range.size() < 2) return;
    hideWildRange(panel);
    auto* tip = ImageView::create(
        Common::SpriteFactory::GenResName("single/game_scene_" + room.room_name + "_getmorecoins.png"));
    tip->setPosition(0, -Director::instance().windowSize().height / 2);
    tip->setTouchable(true);
    tip->onClick([](Widget* touched) { goAfter(*touched, 0.1f); });
    panel.addChild(tip, 1003, kName);
    const auto spin = Common::kept<ST_SpinInfo>();
    for (const bool isMost : {false, true}) {
        // The flag is the index too: 20 lines at a bet of 100 with a range of {2, 50} give 4000,
        // then 100000.
        const double amount = spin.lines * spin.bet * room.wild_range[isMost];
        auto* text =
            BitmapText::create(Common::CommonHelper::DigitsText(amount), "slots_sword_morecoins.fnt");
        text->setScale(0.5f);
        tip->addChild(text, 1, isMost ? "To" : "From");
        text->setNormalizedPosition({isMost ? 0.75f : 0.25f, 0.2f});
    }
    goAfter(*tip, 2);
}

void hideWildRange(Node& panel) {
    if (Node* tip = panel.childByName(kName)) tip->removeFromParent();
}
