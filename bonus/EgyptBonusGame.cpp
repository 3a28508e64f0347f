/*
 * Shows five doors and, after a find, a chest whose prize is counted into the score. showBoard()
 * either offers the doors at once or first lets openTreasure() show what the last pick won. A pick
 * goes to the server through picked(). reveal() then opens that door and after it the others, and
 * either ends the game or zooms through the door and has the board rebuilt from the same answer.
 * total_ carries the score to the moment when the flying lights land.
 */
#include "bonus/EgyptBonusGame.h"

#include "bonus/Effects.h"
#include "engine/Actions.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"

using namespace engine;

namespace {

constexpr int kDoors = 5, kChests = 3;
constexpr const char* kDoor = "spine_game_egypt_bonusgame_door";
constexpr BonusGame kGame = {"EgyptBonusGameScene", "egyptbonusgame_resault.csb", "sound/egypt_level_bgm.mp3",
                             "sound/egypt_game_over.mp3", PickText::TagPlusOne};

// Door numbers count from 1, so door(2, "_win") is "door_02_win". The tags given to offer() count
// from 0, and reveal() adds the 1 again.
std::string door(int number, const char* part = "") { return "door_0" + std::to_string(number) + part; }

// The chest that is found after so many picks.
int chestAfter(size_t picks) { return static_cast<int>(picks) / 2 + 1; }

}  // namespace

// The doors' pictures are large: read when the first one opens, they would hold it up.
EgyptBonusGame::EgyptBonusGame() : BonusGameScene(kGame) { SpineCache::getInstance().preload(kDoor); }

float EgyptBonusGame::showBoard(const BonusAnswer& answer) {
    newBoard("egypt_bonusgame.csb");
    const size_t picks = answer.selected_btns.size();
    total_ = answer.total;
    for (int d = 1; d <= kDoors; ++d) {
        for (const char* inside : {"_win", "_lose", "_lose_icon", "_text"})
            part(door(d, inside)).setOpacity(0);
        // The lights start to blink while hidden; offerDoors() makes them visible when the doors
        // can be opened.
        Node& light = part(door(d, "_light"));
        light.setVisible(false);
        blinkForEver(light);
        part("tip_0", d).setVisible(d <= static_cast<int>(picks));
    }
    for (int chest = 1; chest <= kChests; ++chest) {
        for (const char* piece : {"_box", "_lid", "_win"}) {
            // Without picks chestAfter() would still name chest 1, hence the test for zero. One
            // pick gives 1 / 2 + 1 = 1, two or three give chest 2, four or five chest 3.
            const bool isFound = picks > 0 && chest == chestAfter(picks);
            part("treasure_0" + std::to_string(chest) + piece).setVisible(isFound);
        }
    }
    picks == 0 ? offerDoors() : openTreasure(answer);
    return 2.5f;
}

void EgyptBonusGame::offerDoors() {
    for (int d = 1; d <= kDoors; ++d) {
        offer(part<Widget>(door(d)), d - 1);
        part(door(d, "_light")).setVisible(true);
    }
}

// What the last door hid flies to the score; then the next doors can be opened.
void EgyptBonusGame::openTreasure(const BonusAnswer& answer) {
    const int prize = answer.selected_btns.back().value;
    const std::string chest = "treasure_0" + std::to_string(chestAfter(answer.selected_btns.size()));
    // The score starts without the new prize: with a total of 500 and a prize of 200 it reads 300
    // until the lights land.
    setNumber("score_text", answer.total - prize);
    setNumber(chest + "_win", prize);
    part(chest + "_lid").runAction(act::spawn({act::moveBy(1, {0, 150}), act::fadeOut(1)}));
    part(chest + "_box").runAction(act::sequence({act::delay(2), act::fadeOut(0.5f)}));
    Node& points = part(chest + "_win");
    points.setOpacity(0);
    // 1 + 0.5 + 0.5 + 0.5 = 2.5 s pass before the last call, and the box has faded by then too.
    // The doors are offered before the lights set off, so one may be picked while they fly.
    points.runAction(act::sequence({act::delay(1), act::call([] { playSound("sound/egypt_open_box.mp3"); }),
                                    act::fadeIn(0.5f), act::delay(0.5f), act::fadeOut(0.5f),
                                    act::call([this, answer, &points] {
                                        if (!answer.is_end) offerDoors();
                                        // total_ is read on landing, not copied now. If reveal()
                                        // has ended the game meanwhile, the lights write its newer
                                        // total and not the old one.
                                        fly(*this,
                                            {.particles = "africa_bonusgame_effect_par01.plist",
                                             .from = points.worldPosition(),
                                             .to = part("score_text").worldPosition()},
                                            [this] { setNumber("score_text", total_); });
                                    })}));
}

void EgyptBonusGame::picked() {
    playSound("sound/egypt_tap01.mp3");
    askServer();
}

void EgyptBonusGame::reveal(const BonusAnswer& answer) {
    const int picked = pickedTag() + 1;
    const bool isFound = answer.selected_btns.back().type != 0;
    playSound(isFound ? "sound/egypt_right.mp3" : "sound/egypt_over.mp3");
    part(door(picked, isFound ? "_win" : "_lose")).setOpacity(255);
    openDoor(picked);
    // The pictures behind the other doors become opaque at once, but those doors open after 1.5 s.
    // Number or icon follows 0.5 s later.
    answer.eachOther(kDoors, picked, [this](int d, const BonusThing& thing) {
        const bool isFull = thing.type != 0;
        part(door(d, "_light")).setVisible(false);
        part(door(d, isFull ? "_win" : "_lose")).setOpacity(255);
        setNumber(door(d, "_text"), thing.value);
        part(door(d, isFull ? "_text" : "_lose_icon"))
            .runAction(act::sequence({act::delay(2), act::fadeIn(0.5f)}));
        after(1.5f, [this, d] { openDoor(d); });
    });
    if (answer.is_end) {
        total_ = answer.total;
        setNumber("score_text", total_);
        return end(answer);
    }

    // Through the door to the next chamber.
    const float aside = part(door(picked)).position().x;
    // 3.5 s of waiting and 1 s of moving fill the 4.5 s until the rebuild. Tripling the board
    // takes a door at x 100 to 300, so the board moves by -300 to keep that door central.
    board().runAction(act::sequence({act::delay(3.5f), act::call([] { playSound("sound/egypt_move.mp3"); }),
                                     act::spawn({act::scaleTo(1, 3), act::moveBy(1, {-3 * aside, 0})})}));
    rebuildAfter(4.5f, answer);
}

// The opening skeleton hangs on the board, not on the window, so it grows and moves along when
// reveal() zooms in.
void EgyptBonusGame::openDoor(int number) {
    Node& closed = part(door(number));
    closed.setVisible(false);
    part(door(number, "_light")).setVisible(false);
    UISpineAnimationMgr::getInstance().createAnimationToParent(&board(),
                                                               {.skeleton = kDoor,
                                                                .animation = "open",
                                                                .position = closed.position() - Vec2{0, 30},
                                                                .z = 1000,
                                                                .scale = 0.89});
}

void EgyptBonusGame::showEnd(const BonusAnswer& answer) { showResultAfter(3, answer); }
