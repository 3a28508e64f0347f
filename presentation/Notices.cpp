/*
 * Builds the one-button notice and the dialog that names the level for a room. WarningDialog picks
 * its pictures from a table by type, or fills a layout with the words of a pushed notice, and
 * fails to initialise when it can't offer a button. Its presses and the back key end in close(),
 * which runs the caller's action only for the main button or for a back key without a cross. The
 * level dialog is described as layout rows instead, with its button bound by callback name.
 */
#include "presentation/Notices.h"

#include "common/DataPool.h"
#include "common/ResourceCache.h"
#include "engine/LayoutFile.h"
#include "net/NoticeRecords.h"
#include "presentation/Modal.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"

using namespace engine;
using Common::SpriteFactory;

namespace {

// A null `text` leaves the button without a picture of its own writing.
struct NoticePictures {
    WARNING_DIALOG_TYPE type;
    const char* panel;
    const char* button = "single/game_btn_yellownormal_up.png";
    const char* text = "single/game_btn_ok_text.png";
    float lower = 0;  // how far the button hangs below its usual place
};

// A row names only what differs from the yellow button with OK. A new type needs a row here, or
// buildPanel() fails and there is no dialog; WARNING_PUSHED_NOTICE has none because it is built
// from a layout.
constexpr NoticePictures kNotices[] = {
    {WARNING_SERVER_ERROR, "single/game_popup_severerror.png"},
    {WARNING_COINS_SENT, "single/game_popup_youwon_coinssend.png"},
    {WARNING_NO_DATA, "single/game_popup_failedtogetdata.png"},
    {WARNING_CONNECT_LOST, "single/game_popup_connectlost.png", "single/game_btn_yellownormal_up.png",
     "single/game_btn_tryagain_text.png"},
    {WARNING_CONTINUE_BONUS, "single/game_popup_continuebonusgame.png", "single/game_btn_yellownormal_up.png",
     "single/game_btn_play_text.png"},
    {WARNING_CONNECT_FACEBOOK, "single/game_popup_enjoyconnectfb.png",
     "single/game_popup_welcometo_playnow_btn.png", nullptr, 70},
    {WARNING_WELCOME, "single/game_popup_welcometo_playnow.png",
     "single/game_popup_welcometo_playnow_btn.png", nullptr},
    {WARNING_PURCHASE_SUCCESS, "single/game_popup_buysuccessful.png"},
    {WARNING_PURCHASE_FAILED, "single/game_popup_purchasefailed.png"},
    {WARNING_FIRST_PURCHASE, "single/game_coinsshop_firstpurchase_popup_bg.png",
     "single/game_coinsshop_firstpurchase_popup_btn.png", nullptr},
};

// The pointer leads into the constant table, so it may be kept; null means that the type has no
// row.
const NoticePictures* findPictures(WARNING_DIALOG_TYPE type) {
    for (const auto& row : kNotices) {
        if (row.type == type) return &row;
    }
    return nullptr;
}

}  // namespace

WarningDialog::WarningDialog(std::string name, WARNING_DIALOG_TYPE type, std::function<void()> pressed,
                             bool showClose)
    : UIWindow(std::move(name)), type_(type), pressed_(std::move(pressed)), showClose_(showClose) {}

WarningDialog* WarningDialog::create(const std::string& name, WARNING_DIALOG_TYPE type,
                                     std::function<void()> pressed, bool showClose) {
    return make<WarningDialog>(name, type, std::move(pressed), showClose);
}

bool WarningDialog::init() {
    if (!UIWindow::init()) return false;
    // NetStatWatcher looks for a notice by this node name before it adds another.
    setName(windowName());
    swallowTouches(*this);
    dim(*this);
    // Without a cross the back key counts as a press of the button and runs the action. With one,
    // this listener is left out, and swallowTouches() taps the cross, which closes without the
    // action.
    if (!showClose_) onBackKey(*this, [this] { close(true); });
    // The sound comes after the build, so a notice that fails to build stays silent.
    if (!(type_ == WARNING_PUSHED_NOTICE ? buildPushedNotice() : buildPanel())) return false;
    playSound("sound/popup_all.mp3");
    return true;
}

bool WarningDialog::buildPanel() {
    const NoticePictures* pictures = findPictures(type_);
    if (!pictures) return false;
    ImageView* panel = ImageView::create(SpriteFactory::GenResName(pictures->panel));
    addChild(panel);
    panel->setNormalizedPosition({0.5f, 0.5f});

    const std::string face = SpriteFactory::GenResName(pictures->button);
    Button* button = Button::create(face, face);
    button->setName("NoticeButton");
    // `lower` is taken off the button's height: with 70, a button 100 high is placed at y 30
    // instead of 100.
    button->setPosition(panel->size().width / 2, button->size().height - pictures->lower);
    onPressed(*button, [this] { close(true); });
    panel->addChild(button);
    if (pictures->text) {
        ImageView* text = ImageView::create(SpriteFactory::GenResName(pictures->text));
        button->addChild(text);
        text->setNormalizedPosition({0.5f, 0.5f});
    }
    if (showClose_) {
        // The cross has to come from the frame cache with this picture, since the back key finds
        // it by its frame. With another picture the key would be swallowed without effect.
        Button* cross =
            Button::create("game_btn_close1_up.png", "game_btn_close1_down.png", {}, PictureSource::Frame);
        cross->setName("NoticeClose");
        cross->setAnchor({0.5f, 1});
        // On a panel of 600 by 400 a cross of 60 by 60 gets x 580 and y 360, measured to the
        // middle of its top edge.
        cross->setPosition(panel->size().width - cross->size().width / 3,
                           panel->size().height - cross->size().height * 2 / 3);
        onPressed(*cross, [this] { close(false); });
        panel->addChild(cross);
    }
    popIn(*panel);
    return true;
}

bool WarningDialog::buildPushedNotice() {
    // Reads the stored record, so whoever opens the notice must store the title and text first.
    // One of the two is enough.
    const auto notice = Common::kept<ST_PushAwardData>();
    const bool isEmpty = notice.title.empty() && notice.text.empty();
    Node* panel = isEmpty ? nullptr : loadLayout("res/pushDialog/pushDialog.csb");
    auto* button = panel ? panel->findByName<Button>("Button1") : nullptr;
    // Covers three cases at once: no words, no layout, and a layout without the button. Nothing
    // has been added to the window yet.
    if (!button) return false;
    addChild(panel, 1000);
    panel->setNormalizedPosition({0.5f, 0.5f});
    writeText(*panel, "title", notice.title);
    // The ribbon is the backing of the title and would look empty without one.
    if (Node* ribbon = panel->findByName("ribbon")) ribbon->setVisible(!notice.title.empty());
    writeText(*panel, "content", notice.text);
    onPressed(*button, [this] { close(true); });
    return true;
}

// `self` keeps the window alive, because the action may take it off the stage, and both the
// running `pressed_` and the removal below still need it. The action runs while the notice is
// still in place.
void WarningDialog::close(bool runCallback) {
    const Ptr<WarningDialog> self = this;
    if (runCallback && pressed_) pressed_();
    removeFromParent();
}

// --- UnlockRoomWithLVDialog

UnlockRoomWithLVDialog::UnlockRoomWithLVDialog(std::string name, int level)
    : UIWindow(std::move(name)), level_(level) {}

bool UnlockRoomWithLVDialog::initUI() {
    // The rows hold only a pointer to these characters, so the string must live until
    // buildLayout() is done.
    const std::string level = std::to_string(level_);
    const Common::LayoutRow rows[] = {
        {.node = "UnlockRoomWithLVDialogBG",
         .type = Common::UI_IMAGE,
         .layout = Common::LAYOUT_CENTER,
         .z = 1,
         .params = {"single/game_popup_unlocktolevel.png"}},
        {.node = "UnlockRoomWithLVDialogBGCloseBtn",
         .parent = "UnlockRoomWithLVDialogBG",
         .type = Common::UI_BUTTON,
         .layout = Common::LAYOUT_FRACTION,
         .pos = {0.5f, 0.2f},
         .z = 3,
         .params = {"game_btn_purplenormal_up.png", "game_btn_purplenormal_down.png",
                    "game_btn_purplenormal_down.png"},
         .res = Common::RES_FRAME,
         .callback = "asset_finish_close_btn_event"},
        {.node = "UnlockRoomWithLVDialogBGoOKLabel",
         .parent = "UnlockRoomWithLVDialogBGCloseBtn",
         .type = Common::UI_IMAGE,
         .layout = Common::LAYOUT_FRACTION,
         .pos = {0.5f, 0.5f},
         .z = 3,
         .params = {"game_btn_ok_text.png"},
         .res = Common::RES_FRAME},
        {.node = "UnlockRoomWithLVDialogBGLV",
         .parent = "UnlockRoomWithLVDialogBG",
         .type = Common::UI_BITMAP_TEXT,
         .layout = Common::LAYOUT_FRACTION,
         .pos = {0.55f, 0.53f},
         .scale = 0.5f,
         .z = 2,
         .params = {level.c_str(), "slots_white.fnt"}},
    };
    setName(windowName());
    playSound("sound/popup_all.mp3");
    swallowTouches(*this);
    // The purple button isn't one of the pictures that the back key looks for, so the key needs a
    // handler of its own. It is added after swallowTouches(), as onBackKey() asks.
    onBackKey(*this, [this] { removeFromParent(); });
    buildLayout(rows);
    lockTopBar(*this);
    return true;
}

bool UnlockRoomWithLVDialog::bindUICallback() {
    // The name must match the `callback` of the button's row in initUI(), or the press reaches
    // nothing.
    onReleased("asset_finish_close_btn_event", [this] { removeFromParent(); });
    return true;
}
