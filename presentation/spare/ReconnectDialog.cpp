/*
 * Builds one popup for two occasions, which differ only in the Texts they pass: the beginning of
 * the widget names, the panel's picture and the name of the button's callback. initUI lays out
 * panel, button and label, each inside the one before, and starts their entrance; bindUICallback
 * ties the callback's name to the new login.
 */
#include "presentation/spare/ReconnectDialog.h"

#include "common/UIManger.h"
#include "engine/Actions.h"
#include "presentation/Modal.h"
#include "presentation/NetStatWatcher.h"
#include "presentation/Sound.h"

using namespace engine;

namespace {
// The dialogs keep a reference to these, not a copy, so they have to live as long as the program.
constexpr ReconnectDialog::Texts kConnectLost{"ConnectLostDialog", "single/game_popup_connectlost.png",
                                              "connectlost_tryagain_btn_event"};
constexpr ReconnectDialog::Texts kServerError{"ServerSideErrorDialog", "single/game_popup_severerror.png",
                                              "serversideerror_ok_btn_event"};
}  // namespace

ConnectLostDialog::ConnectLostDialog(std::string name) : ReconnectDialog(std::move(name), kConnectLost) {}
ServerSideErrorDialog::ServerSideErrorDialog(std::string name)
    : ReconnectDialog(std::move(name), kServerError) {}

bool ReconnectDialog::initUI() {
    const std::string node = texts_.node;
    // For the lost connection the button is called ConnectLostDialogTryAgainBtn. The rows below
    // point into these strings, so they must stay unchanged while the layout is built.
    const std::string panel = node + "BG", button = node + "TryAgainBtn", label = node + "TryAgainLabel";
    const Common::LayoutRow rows[] = {
        {.node = panel.c_str(),
         .type = Common::UI_IMAGE,
         .layout = Common::LAYOUT_CENTER,
         .z = 1,
         .params = {texts_.panel}},
        {.node = button.c_str(),
         .parent = panel.c_str(),
         .type = Common::UI_BUTTON,
         .layout = Common::LAYOUT_FRACTION,
         .pos = {0.5f, 0.2f},
         .z = 2,
         .params = {"game_btn_purplenormal_up.png", "game_btn_purplenormal_down.png",
                    "game_btn_purplenormal_down.png"},
         .res = Common::RES_FRAME,
         .callback = texts_.callback},
        {.node = label.c_str(),
         .parent = button.c_str(),
         .type = Common::UI_IMAGE,
         .layout = Common::LAYOUT_FRACTION,
         .pos = {0.5f, 0.5f},
         .z = 2,
         .params = {"single/game_btn_tryagain_text.png"}},
    };
    swallowTouches(*this);
    dim(*this, 150);
    Widget* root = buildLayout(rows);
    root->setScale(0.5f);
    // From half its size to 1.2 in 0.35 s, then back to 1, at rest after 0.5 s.
    root->runAction(act::sequence({act::scaleTo(0.35f, 1.2f), act::scaleTo(0.15f, 1)}));
    Widget *face = Common::widget(button), *text = Common::widget(label);
    if (face && text) {
        text->setVisible(false);
        face->setScale(0, 1);
        // The button opens sideways from no width between 0.3 and 0.8 s. Its label shows only
        // after that, or it would be seen squeezed along with it.
        face->runAction(act::sequence(
            {act::delay(0.3f), act::scaleTo(0.5f, 1, 1), act::call([text] { text->setVisible(true); })}));
    }
    playSound("sound/popup_all.mp3");
    return true;
}

bool ReconnectDialog::bindUICallback() {
    // Has to be the same name that the button's row carries as its callback.
    onReleased(texts_.callback, reconnect);
    return true;
}
