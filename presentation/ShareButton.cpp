/*
 * Runs a timed chain of fades on a button, changing its picture while it is faded out.
 */
#include "presentation/ShareButton.h"

#include "engine/Actions.h"

using namespace engine;

void thankForSharing(Button& button, const char* thanks, const char* face, const char* pressed) {
    constexpr float kSeconds = 0.5f;
    const auto turnTo = [&button](const char* picture, const char* down, bool isKey) {
        return act::call([&button, picture, down, isKey] {
            button.setPictures(picture, down, {}, PictureSource::Frame);
            button.setTouchable(isKey);
        });
    };
    // Drops a chain still running, so that its later picture changes cannot break into the new
    // one.
    button.stopAllActions();
    // Takes 5 seconds in all. The button ignores touches from the first change of picture at 0.5
    // seconds to the second at 4.5.
    button.runAction(act::sequence({act::fadeOut(kSeconds), turnTo(thanks, "", false), act::fadeIn(kSeconds),
                                    act::delay(3), act::fadeOut(kSeconds), turnTo(face, pressed, true),
                                    act::fadeIn(kSeconds)}));
}
