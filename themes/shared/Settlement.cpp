/*
 * Opens a window made of an animated figure with numbers and a button as its children, and takes
 * it down after the button is pressed. The children start hidden; events of the figure reveal them
 * by name, and when the opening time is over the rest appear and the button comes alive. A press
 * goes through the optional question to the closing animation, then the figure is removed, and
 * only then does `collected` run.
 */
#include "themes/shared/Settlement.h"

#include "common/CommonHelper.h"
#include "engine/Actions.h"
#include "engine/Layer.h"
#include "engine/Widgets.h"
#include "presentation/Modal.h"
#include "presentation/Pictures.h"
#include "presentation/SpineAnimations.h"

using namespace engine;
using skeleton::SkeletonAnimation;

namespace {

constexpr float kCountUp = 2, kFadeIn = 0.5f;  // seconds
constexpr float kEmpties = 0.6f;  // of the time in which the window closes: then its numbers have gone

void addNumber(SkeletonAnimation& figure, const Settlement::Number& number, const char* font) {
    // A bone that the figure lacks puts the number at the figure's origin, moved by the shift.
    const Vec2 place = figure.bonePosition(number.bone).value_or(Vec2{}) + number.shift;
    const std::string first = number.hasCents ? Common::CommonHelper::DigitsText(number.value)
                                              : Common::CommonHelper::WholeDigitsText(number.value);
    Label* label = addText(figure, first, font, place, number.scale, {0.5f, 0.5f}, 100);
    // The name lets an event of the figure find this label.
    label->setName(number.bone);
    if (number.room > 0) fitWidth(*label, number.room);
    if (number.countsUp) countUp(*label, number.value, kCountUp, Common::CommonHelper::WholeDigitsText);
    if (number.fadesIn) label->setOpacity(0);
}

void appear(Node& part) {
    part.setVisible(true);
    // Only a part that is fully transparent fades in. One that an event has called already isn't
    // started again when the window has opened.
    if (part.opacity() == 0) part.runAction(act::fadeIn(kFadeIn));
}

}  // namespace

SkeletonAnimation* showSettlement(Node& parent, const Settlement& settlement,
                                  std::function<void()> collected) {
    auto* figure = UISpineAnimationMgr::getInstance().createAnimationToParent(
        &parent, {.skeleton = settlement.skeleton,
                  .animation = settlement.animations[0],
                  .position = settlement.place,
                  .z = settlement.z});
    // The caller's show must go on even without a figure.
    if (!figure) {
        collected();
        return nullptr;
    }
    for (const auto& number : settlement.numbers)
        addNumber(*figure, number, settlement.font);
    auto* button = Button::create(settlement.picture[0], settlement.picture[1], {}, PictureSource::Frame);
    button->setName("Collect");
    button->setPosition(figure->bonePosition(settlement.button).value_or(Vec2{}) + settlement.shift);
    button->setTouchable(false);
    figure->addChild(button, 100);
    for (const Ptr<Node>& child : figure->children())
        child->setVisible(false);
    // The figure may call its parts one by one; what it hasn't called comes when it has opened.
    figure->onEvent([figure, button, last = std::string(settlement.button), heard = settlement.onEvent](
                        int, const std::string& event) {
        if (heard) heard(*figure, event);
        // The button is named "Collect", not after its bone, so the event of its bone needs a
        // check of its own.
        if (event == last) button->setVisible(true);
        // The end of a name is enough: the event "win" shows a child called "minor_win".
        for (const Ptr<Node>& child : figure->children())
            if (child->name().ends_with(event)) appear(*child);
    });
    // The press comes long after this function has returned, so whatever closing needs from the
    // settlement is copied.
    const auto close = [=, over = settlement.animations[2], closes = settlement.closes,
                        collected = std::move(collected)] {
        // A second press during the closing would run `collected` twice.
        button->setTouchable(false);
        // When closing takes 0.4 seconds, the parts have faded after 0.24.
        fadeParts(*figure, kEmpties * closes);
        figure->setAnimation(0, over, false);
        // The darkness around it lifts meanwhile.
        if (auto* dark = dynamic_cast<ColorLayer*>(figure->parent())) lighten(*dark, closes);
        // The figure's own action takes it off its parent; the Ptr holds it until `collected` has
        // been called.
        figure->runAction(act::sequence({act::delay(closes), act::call([kept = Ptr<Node>(figure), collected] {
                                             kept->removeFromParent();
                                             collected();
                                         })}));
    };
    onPressed(*button, [button, close, ask = settlement.ask] { ask ? ask(*button, close) : close(); });
    const float opens =
        settlement.opens > 0 ? settlement.opens : figure->animationSeconds(settlement.animations[0]);
    // The button is made touchable last, when the waiting animation runs and all parts that no
    // event has called are visible.
    figure->runAction(
        act::sequence({act::delay(opens), act::call([button, figure, breath = settlement.animations[1]] {
                           figure->setAnimation(0, breath, true);
                           for (const Ptr<Node>& child : figure->children())
                               appear(*child);
                           button->setTouchable(true);
                       })}));
    return figure;
}
