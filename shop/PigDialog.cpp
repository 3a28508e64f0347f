/*
 * Shows what the player's piggy bank has saved, sells the hammer and plays the breaking of the
 * pig. initUI writes all texts and then hides the amount, the button and the multiple: enter()
 * brings in the first two one after the other, while the multiple waits for its own answer from
 * the server. A purchase leads to breakPig, whose animation calls showTreasure by an event, and
 * that ends the window. After a failed purchase the window stays and asks for other deals. pig_ is
 * the record all of this reads.
 */
#include "shop/PigDialog.h"

#include "common/CommonHelper.h"
#include "common/DataPool.h"
#include "common/SystemFeature.h"
#include "common/UIManger.h"
#include "engine/Actions.h"
#include "net/Promotions.h"
#include "presentation/DialogManager.h"
#include "presentation/Modal.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"
#include "shop/Offers.h"

using namespace engine;
using namespace Common;

namespace {

constexpr const char* kAmountFont = "slots_yellow_black.fnt";
constexpr float kAmountRoom = 420;
// Together 1.05 seconds from the start of one fade to the start of the next, 0.3 of them at rest.
constexpr float kFade = 0.75f, kPause = 0.3f;  // the amount and the hammer come and go one after the other

// The old amount and the slash share position and anchor, so the slash strikes the number out. The
// price is a child of the button and is hidden along with it.
constexpr LayoutRow kRows[] = {
    {.node = "PigDialog",
     .type = UI_IMAGE,
     .layout = LAYOUT_CENTER,
     .params = {"single/game_activity_breakpig.png"}},
    {.node = "PigDialogDoubled",
     .parent = "PigDialog",
     .type = UI_IMAGE,
     .layout = LAYOUT_FRACTION,
     .pos = {0.92f, 0.415f},
     .z = 1,
     .params = {"game_lobby_christmas_piggysavex2.png"},
     .res = RES_FRAME},
    {.node = "PigDialogOldMoney",
     .parent = "PigDialog",
     .type = UI_BITMAP_TEXT,
     .layout = LAYOUT_FRACTION,
     .pos = {0.75f, 0.56f},
     .anchor = {0, 0.5f},
     .scale = 0.5f,
     .z = 1,
     .params = {"", kAmountFont}},
    {.node = "PigDialogSlash",
     .parent = "PigDialog",
     .type = UI_IMAGE,
     .layout = LAYOUT_FRACTION,
     .pos = {0.75f, 0.56f},
     .anchor = {0, 0.5f},
     .z = 1,
     .params = {"game_activity_slash.png"},
     .res = RES_FRAME},
    {.node = "PigDialogMoney",
     .parent = "PigDialog",
     .type = UI_BITMAP_TEXT,
     .layout = LAYOUT_FRACTION,
     .pos = {0.43f, 0.475f},
     .anchor = {0, 0.5f},
     .scale = 1,
     .z = 1,
     .params = {"", kAmountFont}},
    {.node = "PigDialogClose",
     .parent = "PigDialog",
     .type = UI_BUTTON,
     .layout = LAYOUT_FRACTION,
     .pos = {0.925f, 0.75f},
     .z = 1,
     .params = {"game_btn_close1_up.png", "game_btn_close1_down.png", "game_btn_close1_down.png"},
     .res = RES_FRAME},
    {.node = "PigDialogBuy",
     .parent = "PigDialog",
     .type = UI_BUTTON,
     .layout = LAYOUT_FRACTION,
     .pos = {0.55f, 0.35f},
     .z = 1,
     .params = {"game_btn_breakfor_up.png", "game_btn_breakfor_down.png", "game_btn_breakfor_down.png"},
     .res = RES_FRAME},
    {.node = "PigDialogPrice",
     .parent = "PigDialogBuy",
     .type = UI_BITMAP_TEXT,
     .layout = LAYOUT_FRACTION,
     .pos = {0.5f, 0.415f},
     .scale = 0.55f,
     .params = {"", "slots_white_black.fnt"}},
    {.node = "PigDialogMultiple",
     .parent = "PigDialog",
     .type = UI_IMAGE,
     .layout = LAYOUT_FRACTION,
     .pos = {0.725f, 0.775f},
     .z = 1,
     .params = {"game_lobby_christmas_pigx2.png"},
     .res = RES_FRAME},
};

// The action itself takes no time: it starts a fade on the named part and the sequence goes on at
// once. Whoever wants to wait for the fade has to add a delay.
Action* appear(const char* name, float seconds = kFade) {
    return act::call([name, seconds] {
        Widget* part = widget(name);
        part->setVisible(true);
        part->setOpacity(0);
        part->runAction(act::fadeIn(seconds));
    });
}

}  // namespace

PigDialog::PigDialog(std::string name) : UIWindow(std::move(name)), pig_(playersOwn(ACTIVITY_PIGGY_BANK)) {}

std::string PigDialog::saved() const {
    // The amount is the record's first text; without a record's texts it is empty.
    return pig_.bigpicturedataseq.empty() ? "" : pig_.bigpicturedataseq[0];
}

bool PigDialog::initUI() {
    cover(*this);
    buildLayout(kRows)->setZOrder(2);
    const double money = CommonHelper::String2Double(saved());
    auto& amount = *widget<BitmapText>("PigDialogMoney");
    amount.setText(CommonHelper::DigitsText(money));
    // After the text is set, because the width depends on it.
    fitWidth(amount, kAmountRoom);
    widget<BitmapText>("PigDialogPrice")->setText(SystemFeature::getItemPrice(pig_.billing_str));
    const auto& texts = pig_.bigpicturedataseq;
    // Doubled needs all of it: exactly three texts, a 2 in the third, and a Black Friday promotion
    // with an id other than 0.
    const bool isDoubled = texts.size() == 3 && CommonHelper::String2Int(texts[2]) == 2 &&
                           promotion(ACTIVITY_BLACK_FRIDAY).activityid != 0;
    for (const char* part : {"PigDialogOldMoney", "PigDialogSlash", "PigDialogDoubled"})
        widget(part)->setVisible(isDoubled);
    // The saved amount already contains the doubling, so half of it is the old one: 2000000
    // strikes out 1000000. Written in any case, but hidden unless doubled.
    widget<BitmapText>("PigDialogOldMoney")->setText(CommonHelper::WholeDigitsText(money / 2));
    for (const char* part : {"PigDialogMoney", "PigDialogBuy", "PigDialogMultiple"})
        widget(part)->setVisible(false);
    enter();
    countActivity(Seen::Shown, pig_.activityid);
    // The answer arrives as a message and leads to showMultiple.
    sendMessage(LOCAL_TOPBAR_PIG_COE_BEGIN);
    return true;
}

void PigDialog::enter() {
    constexpr float kBelow = 2000;
    Widget* panel = widget("PigDialog");
    // Starts 2000 below the middle and moves up by the same distance, so it comes to rest centred.
    panel->setPosition(size().width / 2, size().height / 2 - kBelow);
    // The amount starts to appear after 0.5 seconds, when the panel has arrived, and the button
    // 1.05 seconds later, at 1.55.
    panel->runAction(act::sequence({act::elasticOut(act::moveBy(0.5f, {0, kBelow})), appear("PigDialogMoney"),
                                    act::delay(kFade + kPause), appear("PigDialogBuy")}));
}

bool PigDialog::initMsg() {
    regMessage(LOCAL_TOPBAR_PIG_COE_SUCCESS, [this](const Telegram&) { showMultiple(); });
    // After a purchase that failed there may be something cheaper.
    regMessage(LOCAL_LOBBY_GET_USER_REFRESH_DEAL_INFO_SUCCESS, [](const Telegram&) { offerDeal(); });
    return true;
}

bool PigDialog::bindUICallback() {
    onReleased("PigDialogClose_btn_Event", [this] {
        playSound("sound/button_close.mp3");
        removeFromParent();
    });
    onReleased("PigDialogBuy_btn_Event", [this] { buyHammer(); });
    return true;
}

void PigDialog::showMultiple() {
    // Without a value it counts as 1, which shows nothing; there are pictures for 2 and 3 alone.
    const int multiple = readOr("NetPool/getPigCoe", 1);
    if (multiple != 2 && multiple != 3) return widget("PigDialogMultiple")->setVisible(false);
    widget<ImageView>("PigDialogMultiple")
        ->setPicture(multiple == 2 ? "game_lobby_christmas_pigx2.png" : "game_lobby_thinksgiving_pigx3.png",
                     PictureSource::Frame);
    widget("PigDialogMultiple")->runAction(appear("PigDialogMultiple", 0.5f));
}

void PigDialog::buyHammer() {
    countActivity(Seen::Bought, pig_.activityid);
    const Ptr<PigDialog> self = this;
    const auto bought = [self] { self->breakPig(); };
    const auto failed = [self] { self->sendMessage(LOCAL_LOBBY_GET_USER_REFRESH_DEAL_INFO_BEGIN); };
    // The empty last field silences the sound that buy() plays when the store closes, as breakPig
    // begins with a sound of its own.
    buy({pig_.billing_str, pig_.activityid, "pig", ""}, bought, failed);
}

void PigDialog::breakPig() {
    playSound("sound/button_press_pig.mp3");
    // From here on the pig is paid for: neither closing nor a second purchase may cut into the
    // animation.
    widget("PigDialogClose")->setEnabled(false);
    widget("PigDialogBuy")->setEnabled(false);
    auto* show = UISpineAnimationMgr::getInstance().createAnimationToParent(
        this, {.skeleton = "spine_activity_breakpig",
               .animation = "start",
               .position = {size().width / 2, size().height / 2},
               .z = 11});
    // Without the animation no event would ever come, so the treasure follows directly and the
    // window still finds its end.
    if (!show) return showTreasure();
    // The parts leave in the order they came: the amount fades from 0 to 0.75 seconds, the button
    // from 1.05 to 1.8.
    widget("PigDialogMoney")->runAction(act::fadeOut(kFade));
    widget("PigDialogBuy")->runAction(act::sequence({act::delay(kFade + kPause), act::fadeOut(kFade)}));
    show->onEvent([this](int, const std::string& event) {
        if (event == "pigmiss") showTreasure();
    });
}

// The coins are the server's already; the top bar counts them when they arrive.
void PigDialog::showTreasure() {
    playSound("sound/pig_break.mp3");
    // Hidden, not removed, since the coins below still start from its button.
    widget("PigDialog")->setVisible(false);
    BitmapText* amount = BitmapText::create(saved(), kAmountFont);
    amount->setPosition(size().width / 2, size().height / 2);
    amount->setScale(0);
    const Ptr<PigDialog> self = this;
    // The amount lies over the scene and not in this window, so it must remove itself at the end.
    // It grows for a second and fades for half a second; then the window goes, kept by self until
    // that moment.
    amount->runAction(act::sequence({act::scaleTo(1, 1), act::fadeOut(0.5f), act::call([self] {
                                         playSound("sound/button_close.mp3");
                                         self->removeFromParent();
                                     }),
                                     act::removeSelf()}));
    constexpr int kBeforeCoins = 1001;
    showOverScene(amount, kBeforeCoins);
    flyPurchase(*widget("PigDialogBuy"));
}
