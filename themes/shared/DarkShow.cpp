/*
 * Dims the panel, plays a figure on the dark layer, and fades the layer out and removes it when
 * the time is up.
 */
#include "themes/shared/DarkShow.h"

#include "engine/Actions.h"
#include "presentation/Modal.h"
#include "presentation/SpineAnimations.h"

using namespace engine;

ColorLayer* showInTheDark(Node& panel, const DarkShow& show, std::function<void()> over) {
    constexpr float kFade = 0.2f;
    auto* layer = dim(panel, 0, 200);
    const Size screen = layer->size();
    UISpineAnimationMgr::getInstance().createAnimationToParent(
        layer, {.skeleton = show.skeleton,
                .animation = show.animation,
                .position = {screen.width * show.place.x, screen.height * show.place.y}});
    // With 3 seconds and a lift of 0.2, the dark holds for 2.6 between the fades. `seconds`
    // therefore has to cover both fades. `over` runs while the layer still exists.
    layer->runAction(act::sequence({act::fadeTo(kFade, 200), act::delay(show.seconds - kFade - show.lifts),
                                    act::fadeTo(show.lifts, 0), over ? act::call(std::move(over)) : nullptr,
                                    act::removeSelf()}));
    return layer;
}
