/*
 * Picks the widget under the finger, drags it along and logs where it is let go. One touch
 * listener drives this: its start calls select(), its moves shift the selected part and its end
 * calls drop(). The selected part is shown half transparent until another one, or none, takes its
 * place.
 */
#include "lobby/LayoutEditor.h"

#include "common/Logger.h"
#include "common/UIManger.h"
#include "presentation/Modal.h"
#include "presentation/Pictures.h"

using namespace engine;

namespace {
constexpr int kChosen = 150;  // how much shines through
}

bool LayoutEditor::initUI() {
    TouchListener* listener = TouchListener::create();
    listener->swallow = true;
    listener->began = [this](const Touch& touch) {
        select(Common::UIManger::getInstance()->widgetAt(touch.position));
        return true;
    };
    listener->moved = [this](const Touch& touch) {
        if (selected_) selected_->setPosition(selected_->position() + touch.position - touch.previous);
    };
    listener->ended = [this](const Touch&) { drop(); };
    EventDispatcher::instance().addTouchListener(*this, listener);

    Button* exit =
        Button::create("game_btn_close1_up.png", "game_btn_close1_down.png", {}, PictureSource::Frame);
    exit->setName("LayoutEditorExit");
    exit->setPosition(60, size().height / 2);
    // The part gets its full opacity back before the editor goes, since nothing would restore it
    // afterwards.
    onPressed(*exit, [this] {
        select(nullptr);
        removeFromParent();
    });
    addChild(exit);
    return true;
}

// Null clears the selection. The old part is restored before the new one is dimmed, so touching
// the same part twice leaves it dimmed.
void LayoutEditor::select(Node* part) {
    if (selected_) selected_->setOpacity(255);
    selected_ = part;
    if (selected_) selected_->setOpacity(kChosen);
}

// The selected part may have left its parent meanwhile, and without a parent there is no size to
// divide by. A part at x 480 in a parent 1920 wide logs 480 and 0.250.
void LayoutEditor::drop() const {
    if (!selected_ || !selected_->parent()) return;
    const Vec2 place = selected_->position();
    const Size parent = selected_->parent()->size();
    Common::Logger::log_info("%s: .pos = {%.0f, %.0f}, or {%.3ff, %.3ff} as a fraction",
                             selected_->name().c_str(), place.x, place.y, place.x / parent.width,
                             place.y / parent.height);
}
