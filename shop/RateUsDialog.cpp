/*
 * Shows the window that asks for a rating: two of its nodes just close it, two others go on to the
 * rating and the reward.
 */
#include "shop/RateUsDialog.h"

#include "common/SystemFeature.h"
#include "engine/Files.h"
#include "engine/LayoutFile.h"
#include "presentation/Modal.h"

using namespace engine;
using namespace Common;

bool RateUsDialog::initUI() {
    Node* panel = loadLayout("res/rateus/rateus.csb");
    if (!panel) return false;
    present(*this, *panel, {.jump = popIn});
    panel->findByName<BitmapText>("text1")->setText("$10000");
    for (const char* no : {"button1", "button3"})
        onPressed(*panel->findByName<Widget>(no), [this] { removeFromParent(); });
    for (const char* yes : {"button2", "bg"})
        onPressed(*panel->findByName<Widget>(yes), [this] { rate(); });
    return true;
}

void RateUsDialog::rate() {
    SystemFeature::showRateUs();
    // The cleared flag is flushed before the reward is asked for, so it is already stored when
    // that message goes out.
    UserDefaults::instance().setBool("rate_us_reward", false);
    UserDefaults::instance().flush();
    sendMessage(LOCAL_GET_COMMENT_MONEY);
    removeFromParent();
}
