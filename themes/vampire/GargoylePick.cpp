/*
 * Runs the pick from the drop to the last flight. dropGargoyles darkens the panel, has drop build
 * five falling buttons and hands them to letChoose. The touch then fades the masks over the
 * numbers, sends all five out downwards and calls picked. The callback keeps its own copies of
 * pick, the pointers and the height, because it runs after dropGargoyles has returned.
 */
#include "themes/vampire/GargoylePick.h"

#include <array>

#include "common/RandomEngine.h"
#include "engine/Actions.h"
#include "engine/Director.h"
#include "engine/Layer.h"
#include "engine/Widgets.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Modal.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"

using namespace engine;
using Common::RandomEngine;

namespace {

constexpr size_t kGargoyles = 5;
constexpr float kApart = 279;
constexpr const char* kPicture = "game_scene_vampire_chess_choosefreespins_";

struct Gargoyle {
    Button* button;
    ImageView* mask;
    KivLabel* factor;
};

void smoke(Node& panel, Vec2 place) {
    UISpriteFrameAnimationMgr::getInstance().create(&panel, {.format = "vampire_m_shixiangguismoke01_%d.png",
                                                             .end = 23,
                                                             .position = place,
                                                             .z = 110,
                                                             .scale = 1.208});
    playSound("sound/game_scene_vampire_gargoyle_down.mp3");
}

Gargoyle drop(Node& panel, size_t index, float height) {
    const std::string picture = kPicture;
    // Index 2 stands in the middle, so the five land at -558, -279, 0, 279 and 558. The 2 has to
    // follow kGargoyles if that changes.
    const float x = (static_cast<float>(index) - 2) * kApart;
    auto* button = Button::create(picture + "board.png", {}, picture + "board.png", PictureSource::Frame);
    button->setPosition(x, height / 2);
    panel.addChild(button, 100, "gargoyle" + std::to_string(index));
    auto* mask = ImageView::create(picture + "btn.png", PictureSource::Frame);
    mask->setAnchor({0, 0});
    // The mask lies at 2, above the x and the number at 1, which come to light when it fades.
    button->addChild(mask, 2);
    if (auto* light = addPicture(*mask, "game_scene_vampire_chess_m_shixiangguikuang01.png",
                                 {mask->size().width / 2 - 8, mask->size().height * 0.475f})) {
        light->setName("blink");
        light->runAction(act::forever(act::blink(2, 8)));
    }
    addPicture(*button, picture + "num1_x.png", {90, 500}, {0.5f, 0.5f}, 1);
    auto* factor = KivLabel::create(picture + "num1_");
    factor->setPosition(105, 450);
    button->addChild(factor, 1);
    // Falls from half a screen above the panel's origin to half a screen below it. The random time
    // keeps the five from landing together. The panel is held by reference, so it has to outlive
    // the fall.
    button->runAction(act::sequence(
        {act::moveBy(RandomEngine::RandSmallFloat(0.5f, 0.75f), {0, -height}), act::call([&panel, x, height] {
             smoke(panel, {x, -0.7f * height});
         })}));
    return {button, mask, factor};
}

Action* flyAway(float after, float height) {
    return act::sequence(
        {act::delay(after), act::backIn(act::moveBy(0.75f, {0, -height})), act::removeSelf()});
}

}  // namespace

void dropGargoyles(Node& panel, const GargoylePick& pick, std::function<void()> picked) {
    const Size screen = Director::instance().windowSize();
    auto* shade = dim(panel, 200, 99);
    std::array<Gargoyle, kGargoyles> gargoyles;
    std::vector<Widget*> buttons;
    for (size_t i = 0; i < kGargoyles; ++i) {
        gargoyles[i] = drop(panel, i, screen.height);
        buttons.push_back(gargoyles[i].button);
    }
    letChoose(
        buttons, "sound/game_scene_vampire_gargoyle_choose.mp3",
        [gargoyles, shade, pick, picked = std::move(picked), height = screen.height](size_t chosen) {
            // The shade rises from 99 to 101, over the gargoyles at 100; the chosen one goes to
            // 102 and stays bright.
            shade->setZOrder(101);
            // Outlasts the flights: the chosen gargoyle needs at most 0.25 + 0.25 + 1.3 + 0.75 =
            // 2.55 seconds, the others 1.8 + 0.75 = 2.55.
            shade->runAction(act::sequence({act::delay(2.6f), act::removeSelf()}));
            // An index past the end of the list gives 1, so a short or empty list still puts a
            // number on each gargoyle.
            const auto factorAt = [&pick](size_t i) { return i < pick.factors.size() ? pick.factors[i] : 1; };
            for (size_t i = 0; i < kGargoyles; ++i) {
                const Gargoyle& one = gargoyles[i];
                one.mask->removeChildByName("blink");
                one.mask->runAction(act::fadeOut(0.5f));
                // The touched gargoyle shows the server's factor wherever it stands: with factors
                // {2, 3, 5, 8, 10} and won = 3, it shows 8 even if it is the first.
                one.factor->setNumber(factorAt(i == chosen ? pick.won : i));
                if (i != chosen)
                    one.button->runAction(flyAway(RandomEngine::RandSmallFloat(1.5f, 1.8f), height));
            }
            Button& button = *gargoyles[chosen].button;
            button.setZOrder(102);
            button.runAction(
                act::sequence({act::backOut(act::scaleTo(0.25f, 1.5f)), act::backOut(act::scaleTo(0.25f, 1)),
                               flyAway(RandomEngine::RandSmallFloat(1, 1.3f), height)}));
            // Called while the gargoyles are still on the panel; they need up to 2.55 seconds more
            // to leave.
            picked();
        });
}
