/*
 * Plays a round in which a picked box shows the lower half of a doll. showBoard builds the board
 * and offers the boxes, reveal opens the picked one, joinDoll brings the half to the head, and
 * openOthers shows what the rest held before the board is built anew. The steps follow each other
 * by timed actions, and each one carries its own copy of the answer.
 */
#include "bonus/RussiaBonusGame.h"

#include "engine/Actions.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"

using namespace engine;

namespace {

constexpr int kBoxes = 5;
constexpr float kRise = 135;
// The order matters: halfOf uses the test for a good thing as the index, so 0 is the broken half
// and 1 the good one.
constexpr const char* kHalves[] = {"game_scene_russia_bonusgame_error.png",
                                   "game_scene_russia_bonusgame_good.png"};
constexpr BonusGame kGame = {"RussiaBonusGameScene", "russiabonusgame_resault.csb",
                             "sound/russia_win_bgm.mp3", "sound/levelUp_box.mp3"};

constexpr const char* kOpenBox = "game_scene_russia_bonusgame_open.png";

const char* halfOf(const BonusThing& thing) { return kHalves[thing.type != 0]; }

}  // namespace

RussiaBonusGame::RussiaBonusGame() : BonusGameScene(kGame) {}

float RussiaBonusGame::showBoard(const BonusAnswer& answer) {
    newBoard("russianbonusgame.csb");
    constexpr float kDrop = 200;
    Node& head = part("child_head");
    // The head is lifted by the same distance that it then falls, so it lands where the layout has
    // it. The fall takes the one second that is returned below.
    head.setPosition(head.position() + Vec2{0, kDrop});
    head.setOpacity(0);
    head.runAction(act::spawn({act::moveBy(1, {0, -kDrop}), act::fadeIn(1)}));
    part("childbody").setOpacity(0);
    setNumber("totalwin", answer.total);
    for (int k = 1; k <= kBoxes; ++k) {
        part("fenshu", k).setOpacity(0);
        // Tags count from 0 and boxes from 1, which is why the other methods add 1 to pickedTag.
        offer(part<Widget>("box", k), k - 1);
    }
    // Dolls still to be found are grey: with two found, numbers 3 to 5.
    for (int n = answer.found() + 1; n <= kBoxes; ++n)
        MyTools::setSpriteToGrey(&part("times", n));
    return 1;
}

// Reads the last selected thing, so the answer must hold at least one. The half rises, rests and
// fades for half a second each, and joinDoll follows after 1.5 seconds.
void RussiaBonusGame::reveal(const BonusAnswer& answer) {
    const BonusThing& last = answer.selected_btns.back();
    const int k = pickedTag() + 1;
    playSound(last.type != 0 ? "sound/russia_tap01.mp3" : "sound/russia_tap02.mp3");
    part<ImageView>("childbody").setPicture(halfOf(last), PictureSource::Frame);
    part<ImageView>("box", k).setPicture(kOpenBox, PictureSource::Frame);
    setNumber("fenshu" + std::to_string(k), last.value);
    part("fenshu", k).runAction(act::fadeIn(0.5f));
    auto& half = part<ImageView>("boxbody", k);
    half.setPicture(halfOf(last), PictureSource::Frame);
    half.runAction(act::sequence({act::moveBy(0.5f, {0, kRise}), act::delay(0.5f), act::fadeOut(0.5f),
                                  act::call([this, answer] { joinDoll(answer); })}));
}

void RussiaBonusGame::joinDoll(const BonusAnswer& answer) {
    Node& body = part("childbody");
    body.runAction(act::sequence({act::delay(0.5f), act::fadeIn(0.5f)}));
    const bool isGood = answer.selected_btns.back().type != 0;
    // A good half needs the longer wait: the doll stands for a second, shrinks and moves until
    // second 2, and is then seen in its place for 1.2 more. A broken one has just faded in at
    // second 1.
    after(isGood ? 3.2f : 1.5f, [this, answer] { openOthers(answer); });
    if (!isGood) return;
    // The number of picks so far names the place, so the third good half goes to "times" 3.
    const Vec2 place = part("times", static_cast<int>(answer.selected_btns.size())).position() + Vec2{0, 5};
    for (Node* half : {&body, &part("child_head")}) {
        half->setZOrder(100);
        half->runAction(act::sequence(
            {act::delay(1), act::scaleTo(0.5f, 0.5f), act::easeIn(act::moveTo(0.5f, place), 0.7f)}));
    }
}

void RussiaBonusGame::openOthers(const BonusAnswer& answer) {
    answer.eachOther(kBoxes, pickedTag() + 1, [this](int k, const BonusThing& thing) {
        auto& half = part<ImageView>("boxbody", k);
        half.setPicture(halfOf(thing), PictureSource::Frame);
        // Unlike the picked half, these stay in sight until the board is rebuilt.
        half.runAction(act::moveBy(0.5f, {0, kRise}));
        part<ImageView>("box", k).setPicture(kOpenBox, PictureSource::Frame);
        setNumber("fenshu" + std::to_string(k), thing.value);
        part("fenshu", k).runAction(act::fadeIn(0.5f));
    });
    rebuildAfter(1, answer);
}
