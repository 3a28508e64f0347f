#include "presentation/ShareButton.h"

#include "engine/Actions.h"

using namespace engine;

void thankForSharing(Button& button, const char* thanks, const char* face) {
    constexpr float kSeconds = 0.5f;
    const auto turnTo = [&button](const char* picture, bool isKey) {
        return act::call([&button, picture, isKey] {
            button.setPictures(picture, picture, {}, PictureSource::Frame);
            button.setTouchable(isKey);
        });
    };
    button.stopAllActions();
    button.runAction(
        act::sequence({act::fadeOut(kSeconds), turnTo(thanks, false), act::fadeIn(kSeconds), act::delay(3),
                       act::fadeOut(kSeconds), turnTo(face, true), act::fadeIn(kSeconds)}));
}
