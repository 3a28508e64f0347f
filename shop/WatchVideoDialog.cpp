/*
 * Offers coins for an advert in a window built from a table of rows. A panel laid over the picture
 * takes the taps and starts the advert. The outcome comes back as a message: success flies the
 * coins, then claims them and closes the window, while failure only closes it.
 */
#include "shop/WatchVideoDialog.h"

#include "common/CommonHelper.h"
#include "common/DataPool.h"
#include "common/UIManger.h"
#include "net/NoticeRecords.h"
#include "presentation/Adverts.h"
#include "presentation/FlyAnimationLayer.h"
#include "presentation/Modal.h"
#include "presentation/Sound.h"

using namespace engine;
using namespace Common;

namespace {

// The node names are used again below, in the widget lookups and in the name of the close button's
// event, so they have to change together.
constexpr LayoutRow kRows[] = {
    {.node = "WatchVideoDialog", .type = UI_IMAGE, .params = {"single/game_popup_watchvideo_bg.png"}},
    {.node = "WatchVideoDialogClose",
     .parent = "WatchVideoDialog",
     .type = UI_BUTTON,
     .layout = LAYOUT_FRACTION,
     .pos = {0.9625f, 0.925f},
     .z = 3,
     .params = {"game_btn_close1_up.png", "game_btn_close1_down.png", "game_btn_close1_down.png"},
     .res = RES_FRAME},
    {.node = "VideoCoin",
     .parent = "WatchVideoDialog",
     .type = UI_BUTTON,
     .layout = LAYOUT_FRACTION,
     .pos = {0.7f, 0.175f},
     .z = 1,
     .params = {"game_popup_watchvideo_btn.png"},
     .res = RES_FRAME},
    {.node = "WatchVideoDialogCoins",
     .parent = "WatchVideoDialog",
     .type = UI_BITMAP_TEXT,
     .layout = LAYOUT_FRACTION,
     .pos = {0.7f, 0.5f},
     .z = 7,
     .params = {"", "slots_yellow_black.fnt"}},
};

}  // namespace

bool WatchVideoDialog::initUI() {
    Widget* panel = buildLayout(kRows);
    present(*this, *panel, {.shade = 210});
    // Without a stored record a default ST_ReqAD supplies the amount, so the window opens all the
    // same.
    const double coins = readOr<ST_ReqAD>("NetPool/ReqAD", {}).gain_money;
    widget<BitmapText>("WatchVideoDialogCoins")->setText(CommonHelper::WholeDigitsText(coins));
    Panel* everywhere = Panel::create(size());
    everywhere->setAnchor({0.5f, 0.5f});
    // At height 2 the panel covers VideoCoin, at 1, so a tap there starts the advert too, but it
    // stays below the close button, at 3.
    panel->addChild(everywhere, 2);
    everywhere->setNormalizedPosition({0.5f, 0.5f});
    onPressed(*everywhere, showAdvert);
    return true;
}

bool WatchVideoDialog::initMsg() {
    regMessage(LOCAL_AWARD_MESSAGE_VIDEO_SUCCESS, [this](const Telegram&) {
        // The server's change is shown as soon as it comes.
        flyCoinsToTopBar(*widget("VideoCoin"), 25, 50, [self = Ptr<WatchVideoDialog>(this)] {
            self->sendMessage(LOCAL_GET_AD_MONEY, "NetPool/ReqAD");
            self->removeFromParent();
        });
    });
    regMessage(LOCAL_AWARD_MESSAGE_VIDEO_FAILED, [this](const Telegram&) { removeFromParent(); });
    return true;
}

bool WatchVideoDialog::bindUICallback() {
    onReleased("WatchVideoDialogClose_btn_Event", [this] {
        playSound("sound/button_press_2.mp3");
        removeFromParent();
    });
    return true;
}
