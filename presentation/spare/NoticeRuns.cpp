/*
 * Plays the coming and going of a notice with timed actions on its button and on the panel around
 * it; without a button runIn does nothing and runOut closes at once.
 */
#include "presentation/spare/NoticeRuns.h"

#include "engine/Actions.h"
#include "presentation/Notices.h"

using namespace engine;

namespace {

// The button widens for a moment, and is seen only then or from then on.
void buttonRun(Node& button, bool show) {
    button.setVisible(true);
    button.runAction(act::sequence(
        {act::scaleTo(1.0f / 12, 1.05f, 1), act::scaleTo(0.05f, 1, 1), show ? nullptr : act::hide()}));
}

Action* bounce() { return act::sequence({act::scaleTo(0.05f, 1.02f), act::scaleTo(1.0f / 12, 0.95f)}); }

}  // namespace

void runIn(WarningDialog& notice) {
    Node* button = notice.findByName("NoticeButton");
    if (!button) return;
    Node* panel = button->parent();
    // A run still going would fight with the new one over scale and opacity.
    panel->stopAllActions();
    panel->setScale(1);
    panel->setOpacity(0);
    button->setScale(0.65f, 1);
    button->setVisible(false);
    panel->runAction(act::fadeIn(0.05f));
    // The button waits for the bounce: 0.05 + 1/12, about 0.13 s.
    panel->runAction(act::sequence({bounce(), act::call([button] { buttonRun(*button, true); })}));
}

void runOut(WarningDialog& notice) {
    Node* button = notice.findByName("NoticeButton");
    if (!button) return notice.removeFromParent();
    buttonRun(*button, false);
    Node* panel = button->parent();
    panel->runAction(act::sequence({act::delay(1.0f / 15), bounce()}));
    // Gone after 7/60 + 11/60 = 0.3 s; the bounce beside it has ended by then, at 0.2 s.
    panel->runAction(act::sequence({act::delay(7.0f / 60), act::fadeOut(11.0f / 60),
                                    act::call([&notice] { notice.removeFromParent(); })}));
}
