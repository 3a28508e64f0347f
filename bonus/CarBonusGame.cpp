/*
 * Plays a game of five boxes whose finds fill up to four places on a car. A pick runs through
 * reveal(), mountPart() and openOthers(), each starting the next once its animation is over, until
 * rebuildAfter() puts up a fresh row. Boxes and slots are numbered from 1 as in the layout, while
 * the tags of the picks start at 0. Type 0 is the bad find that skips the mounting.
 */
#include "bonus/CarBonusGame.h"

#include <algorithm>

#include "bonus/Effects.h"
#include "engine/Actions.h"
#include "presentation/Sound.h"

using namespace engine;

namespace {

// partOfCar() also uses kSlots as the highest index into kParts, so the pictures have to be one
// more than the slots.
constexpr int kBoxes = 5, kSlots = 4;
constexpr const char* kParts[] = {
    "game_scene_cars_bonusgame_gameover_text.png", "game_scene_cars_bonusgame_box_mirror.png",
    "game_scene_cars_bonusgame_box_wheel.png", "game_scene_cars_bonusgame_box_spoiler.png",
    "game_scene_cars_bonusgame_box_thefront.png"};
constexpr BonusGame kGame = {"CarBonusGameScene", "carsbonusgame_resault.csb", "sound/cars_win_bgm.mp3",
                             "sound/levelUp_box.mp3"};

// Types outside the table take the nearest entry: -1 gives picture 0, and 7 gives picture 4.
const char* partOfCar(const BonusThing& thing) { return kParts[std::clamp(thing.type, 0, kSlots)]; }

}  // namespace

CarBonusGame::CarBonusGame() : BonusGameScene(kGame) {}

float CarBonusGame::showBoard(const BonusAnswer& answer) {
    constexpr float kRise = 200, kSeconds = 0.8f;
    newBoard("carsbonusgame.csb");
    setNumber("tatolwin_text", answer.total);
    for (int k = 1; k <= kBoxes; ++k) {
        part("boxopen_", k).setVisible(false);
        part("boxitem_", k).setOpacity(0);
        part("fenshu_", k).setOpacity(0);
        auto& box = part<Widget>("boxclose_", k);
        offer(box, k - 1);
        box.setOpacity(0);
        // Each box starts 200 lower and unseen, then rises to its place in the layout. In a
        // finished game it stays unseen.
        box.setPosition(box.position() - Vec2{0, kRise});
        if (!answer.is_end)
            box.runAction(act::spawn({act::moveBy(kSeconds, {0, kRise}), act::fadeIn(kSeconds)}));
    }
    for (int slot = 1; slot <= kSlots; ++slot) {
        auto& item = part<ImageView>("caritem_", slot);
        partOf(item, "light").setOpacity(0);
        // After three good picks slots 1 to 3 keep their items and slot 4 is made transparent,
        // ready for mountPart() to fade it in.
        if (slot > answer.found()) {
            item.setOpacity(0);
            continue;
        }
        const BonusThing& found = answer.selected_btns[static_cast<size_t>(slot - 1)];
        // found() counts a bad first pick too, so type 0 can get here; the slot then keeps the
        // picture of the layout.
        if (found.type != 0) item.setPicture(partOfCar(found), PictureSource::Frame);
    }
    return kSeconds;
}

void CarBonusGame::reveal(const BonusAnswer& answer) {
    const BonusThing& last = answer.selected_btns.back();
    const int k = pickedTag() + 1;
    playSound(last.type != 0 ? "sound/cars_tap01.mp3" : "sound/cars_tap02.mp3");
    open(k, last, 0.5f, 0.5f);
    const Node& item = part("boxitem_", k);
    addChild(CreateAnimation("cars_bonusgame_effect_boxopen01_%d.png", 1, 24,
                             item.worldPosition() + Vec2{0, item.size().height / 2}));
    // By now the box has finished: its item fades in from 0.5 to 1 second, its points from 1 to
    // 1.5.
    after(1.5f, [this, answer] { mountPart(answer); });
}

void CarBonusGame::open(int box, const BonusThing& thing, float delay, float seconds) {
    part("boxopen_", box).setVisible(true);
    part("boxclose_", box).setVisible(false);
    auto& item = part<ImageView>("boxitem_", box);
    item.setPicture(partOfCar(thing), PictureSource::Frame);
    item.runAction(act::sequence({act::delay(delay), act::fadeIn(seconds)}));
    setNumber("fenshu_" + std::to_string(box), thing.value);
    Node& points = part("fenshu_", box);
    // A bad find has no points to show, so the number is hidden whatever its opacity.
    points.setVisible(thing.type != 0);
    points.runAction(act::sequence({act::delay(2 * delay), act::fadeIn(seconds)}));
}

void CarBonusGame::mountPart(const BonusAnswer& answer) {
    const int slot = static_cast<int>(answer.selected_btns.size());
    // The number of picks is also the slot of the newest part. A bad find, or a fifth pick with no
    // slot left, goes on to the other boxes at once.
    if (answer.selected_btns.back().type == 0 || slot > kSlots) return openOthers(answer);
    auto& item = part<ImageView>("caritem_", slot);
    item.setPicture(partOfCar(answer.selected_btns.back()), PictureSource::Frame);
    item.runAction(act::fadeIn(0.5f));
    // The light waits for the part to appear, and the other boxes open after 0.5 + 0.7 + 0.7 = 1.9
    // seconds.
    partOf(item, "light")
        .runAction(
            act::sequence({act::delay(0.5f), act::fadeIn(0.7f), act::fadeOut(0.7f), act::call([this, answer] {
                               playSound("sound/cars_done.mp3");
                               openOthers(answer);
                           })}));
}

void CarBonusGame::openOthers(const BonusAnswer& answer) {
    // The tag is raised by one because eachOther() counts from 1. A delay of 0 lets items and
    // points fade in together, unlike in the picked box.
    answer.eachOther(kBoxes, pickedTag() + 1, [this](int k, const BonusThing& thing) {
        open(k, thing, 0, 1);
        part<ImageView>("boxitem_", k).setGrey(true);
    });
    for (int k = 1; k <= kBoxes; ++k) {
        for (const char* name : {"boxopen_", "boxitem_", "fenshu_"})
            part(name, k).runAction(act::sequence({act::delay(2), act::fadeOut(0.5f)}));
    }
    // Matches the fading above, 2 + 0.5 seconds; an earlier rebuild would cut it off, since it
    // replaces the board.
    rebuildAfter(2.5f, answer);
}

void CarBonusGame::showEnd(const BonusAnswer& answer) {
    for (const char* lights : {"Car_b_game_par01.plist", "Car_b_game_par02.plist"})
        sparkle(*this, lights, part("car").worldPosition(), 0, 1);
    showResultAfter(1, answer);
}
