/*
 * Shows the win of a finished game as points times bet on a panel that pops up over the dimmed
 * window. Texts and the button are looked up by name in whatever layout was given, so several
 * games can share the class. Closing is all the button does; the owner decides what follows.
 */
#include "bonus/BonusGameDialog.h"

#include "common/CommonHelper.h"
#include "engine/Actions.h"
#include "engine/LayoutFile.h"
#include "presentation/Modal.h"
#include "presentation/Pictures.h"

using namespace engine;

namespace {

constexpr const char* kPirateLayout = "piratebonusgame_resault.csb";
constexpr float kWinRoom = 520;

// Cut, not rounded; only small amounts show their cents.
std::string amount(double value, double wholeAbove) {
    using Common::CommonHelper;
    // The limit itself still shows cents: with a limit of 10, a value of 10 keeps two places,
    // while 10.5 is cut to 10.
    return CommonHelper::ClipFloatString(CommonHelper::Double2String(value), value > wholeAbove ? 0 : 2);
}

}  // namespace

BonusGameDialog::BonusGameDialog(std::string name, std::string layout, int total, double bet)
    : UIWindow(std::move(name)), layout_(std::move(layout)), total_(total), bet_(bet) {}

bool BonusGameDialog::initUI() {
    Node* panel = loadLayout(layout_);
    if (!panel) return false;
    swallowTouches(*this);
    dim(*this, 90);
    panel->setPosition(size().width / 2, size().height / 2);
    addChild(panel, 1);
    panel->runAction(act::sequence(
        {act::easeOut(act::scaleTo(0.2f, 1.1f), 0.2f), act::easeIn(act::scaleTo(0.05f, 1), 0.1f)}));
    if (auto* win = panel->findByName<BitmapText>("fenshu")) {
        win->setText(amount(total_ * bet_, 10));
        if (layout_ == kPirateLayout) {
            win->setFont("fonts/slots_white.fnt");
            win->setScale(0.4f);
        }
        // Comes last, because text, font and scale together decide how wide the number is.
        fitWidth(*win, kWinRoom);
    }
    writeText(*panel, "line", std::to_string(total_) + " x " + amount(bet_, 1));
    if (auto* button = panel->findByName<Widget>("button1"))
        onPressed(
            *button, [this] { close(); }, "sound/common/button_press_2.mp3");
    return true;
}
