/*
 * Plays a bonus game in two stages: a chest yields shells, which are then fired at a fleet of
 * eleven ships. The first pick of an answer is the chest and the later ones are ships, so
 * showFleet() can redraw the wrecks from the list. A press goes through picked() to the server,
 * and its answer through reveal() to the chests or the shot, each ending in a rebuild. left_ holds
 * the shells: showBoard() takes it from the answer, and fire() lowers it before the next answer
 * arrives.
 */
#include "bonus/PirateBonusGame.h"

#include <algorithm>

#include "bonus/Effects.h"
#include "engine/Actions.h"
#include "engine/LayoutFile.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"

using namespace engine;

namespace {

constexpr int kChests = 3, kShips = 11, kMoreShells = 1, kAbove = 100;
constexpr BonusGame kGame = {.window = "PirateBonusGameScene",
                             .resultLayout = "piratebonusgame_resault.csb",
                             .music = "sound/pirate_level_bgm.mp3",
                             .endSound = "sound/pirate_game_over.mp3",
                             .pickText = PickText::Tag,
                             .soundAtResult = true,
                             .answers = {.keepsAll = true}};

std::string shells(int count) { return "+" + std::to_string(count) + "Shells"; }
// A prize of type 1 with value 3 reads "+3Shells"; other types show the bare number.
std::string prizeOf(const BonusThing& thing) {
    return thing.type == kMoreShells ? shells(thing.value) : std::to_string(thing.value);
}

}  // namespace

PirateBonusGame::PirateBonusGame() : BonusGameScene(kGame) {}

float PirateBonusGame::showBoard(const BonusAnswer& answer) {
    // Set before the board is drawn, because showFleet() writes it as the number of shells.
    left_ = answer.leftCount;
    isFirstStep() ? showChests() : showFleet(answer);
    return 0;
}

void PirateBonusGame::picked() {
    if (isFirstStep()) {
        playSound("sound/pirate_tap01.mp3");
        // The chest pulses while the answer is awaited; the rebuild or openChest() takes it out of
        // sight.
        pulseForEver(part("box_0" + std::to_string(pickedTag()) + "_close"), 0.7f);
    } else {
        // The gun fires on the press itself, so the player needn't wait for the server to see it;
        // the ball follows with the answer.
        fire();
    }
    askServer();
}

void PirateBonusGame::reveal(const BonusAnswer& answer) {
    isFirstStep() ? revealChests(answer) : shoot(answer);
}

// --- the chests

void PirateBonusGame::showChests() {
    newBoard("pirate_bonusgame1.csb");
    for (int n = 1; n <= kChests; ++n) {
        const std::string chest = "box_0" + std::to_string(n);
        auto& closed = part<Widget>(chest + "_close");
        offer(closed, n);
        closed.setPosition(closed.position() - Vec2{0, 150});
        part(chest + "_open").setOpacity(0);
        // Hidden by opacity, not by visibility, because openChest() fades the number in.
        part(chest + "_num").setOpacity(0);
    }
}

// Used for the picked chest and the others alike, so both show their content as shells whatever
// the type.
void PirateBonusGame::openChest(int number, const BonusThing& thing) {
    const std::string chest = "box_0" + std::to_string(number);
    part(chest + "_close").setVisible(false);
    part(chest + "_open").setOpacity(255);
    auto& count = part<BitmapText>(chest + "_num");
    count.setText(shells(thing.value));
    count.runAction(act::fadeIn(1));
}

void PirateBonusGame::revealChests(const BonusAnswer& answer) {
    constexpr float kSeconds = 2.5f;
    openChest(pickedTag(), answer.selected_btns.back());
    sparkle(*this, "pirates_b_bosopen01.plist",
            part("box_0" + std::to_string(pickedTag()) + "_open").worldPosition(), 0, kSeconds);
    // The other chests open a second after the picked one, and their numbers are in sight after 2
    // seconds, before the rebuild at 2.5. The answer is copied since the callback outlives this
    // call.
    after(1, [this, answer] {
        answer.eachOther(kChests, pickedTag(),
                         [this](int n, const BonusThing& thing) { openChest(n, thing); });
    });
    rebuildAfter(kSeconds, answer);
}

// --- the fleet

void PirateBonusGame::showFleet(const BonusAnswer& answer) {
    newBoard("pirate_bonusgame2.csb");
    // The scenery is optional: without its layout the fleet can still be played.
    if (Node* land = loadLayout("pirate_ui.csb")) {
        board().addChild(land, 1);
        const Node& ground = part("bg_land");
        // Shifts the land by half of what the ground exceeds the screen, less the ground's own x:
        // a ground 1600 wide at x 800 on a screen of 1200 gives 200 - 800 = -600.
        land->setPosition((ground.size().width - size().width) / 2 - ground.position().x, 0);
    }
    for (int n = 1; n <= kShips; ++n) {
        const std::string number = std::to_string(n);
        offer(ship<Widget>(number, "_good"), n);
        ship(number, "_bad").setVisible(false);
        ship(number, "_num").setOpacity(0);
    }
    // Starts at 1 to pass over the chest. The name of a pick must be the number of its ship, as it
    // is used to find the parts.
    for (size_t i = 1; i < answer.selected_btns.size(); ++i) {
        const BonusThing& pick = answer.selected_btns[i];
        ship(pick.btn_name, "_good").setVisible(false);
        ship(pick.btn_name, "_bad").setVisible(true);
        auto& prize = ship<BitmapText>(pick.btn_name, "_num");
        prize.setText(prizeOf(pick));
        prize.setOpacity(255);
    }
    setNumber("sheels_num", left_);
    setNumber("score_num", answer.total);
}

void PirateBonusGame::fire() {
    playSound("sound/pirate_fire.mp3");
    // Counts down but not below zero: 3 becomes 2, and 0 stays 0. The next showBoard() replaces
    // this with the server's count.
    left_ = std::max(left_, 1) - 1;
    setNumber("sheels_num", left_);
    Node& gun = part("bg_gun");
    const Size size = gun.size();
    // Added to the parent of the gun, since gun.position() is measured there and not inside the
    // gun.
    gun.parent()->addChild(
        CreateAnimation("pirates_b_flash01_%d.png", 1, 26,
                        gun.position() + Vec2{size.width / 2, size.height / 2} + Vec2{20, -20}),
        kAbove);
}

void PirateBonusGame::shoot(const BonusAnswer& answer) {
    playSound("sound/pirate_fly.mp3");
    const Node& target = ship(std::to_string(pickedTag()), "_bad");
    // Somewhat above the middle of the wreck: with a height of 100 it lies 50 + 20 = 70 above the
    // wreck's position. The wreck is still invisible, but its position and size can be read.
    const Vec2 place = target.position() + Vec2{0, target.size().height / 2 + 20};
    // The ball starts one screen height above the ship and drops on it within half a second.
    Sprite* ball = CreateAnimation("pirates_b_bullet01_%d.png", 1, 30,
                                   target.position() + Vec2{0, size().height}, Afterwards::BackToFirst);
    board().addChild(ball, kAbove, "bulletEffect");
    // The answer and the place are copied, because the hit comes after this call has returned. The
    // ball removes itself last, once the explosion covers it.
    ball->runAction(act::sequence(
        {act::moveTo(0.5f, place), act::call([this, answer, place] {
             playSound("sound/pirate_boom.mp3");
             board().addChild(CreateAnimation("pirates_b_hit01_%d.png", 1, 33, place), kAbove, "hitEffect");
             hit(answer);
         }),
         act::removeSelf()}));
}

void PirateBonusGame::hit(const BonusAnswer& answer) {
    // A copy, because the sound below is chosen from it a second later.
    const BonusThing last = answer.selected_btns.back();
    const std::string number = std::to_string(pickedTag());
    ship(number, "_good").setVisible(false);
    ship(number, "_bad").setVisible(true);
    auto& prize = ship<BitmapText>(number, "_num");
    prize.setText(prizeOf(last));
    // The prize is in full sight after 1.5 seconds, so the rebuild at 2 doesn't interrupt it.
    prize.runAction(act::sequence({act::delay(1), act::call([last] {
                                       playSound(last.type == kMoreShells ? "sound/pirate_add.mp3"
                                                                          : "sound/pirate_score.mp3");
                                   }),
                                   act::fadeIn(0.5f)}));
    rebuildAfter(2, answer);
}

void PirateBonusGame::showEnd(const BonusAnswer& answer) {
    // A visible wreck means a ship that was hit, whether hit() or showFleet() drew it, so this
    // also works on a rebuilt board.
    const auto isSunk = [this](int n) { return ship(std::to_string(n), "_bad").visible(); };
    answer.eachLeft(kShips, isSunk, [this](int n, const BonusThing& thing) {
        const std::string number = std::to_string(n);
        Node& wreck = ship(number, "_bad");
        MyTools::setSpriteToGrey(&wreck);
        // Greyed while still hidden, the wreck appears just as the intact ship has faded out.
        wreck.runAction(act::sequence({act::delay(0.5f), act::show()}));
        ship(number, "_good").runAction(act::fadeOut(0.5f));
        auto& prize = ship<BitmapText>(number, "_num");
        prize.setText(prizeOf(thing));
        prize.runAction(act::sequence({act::delay(1), act::fadeIn(0.5f)}));
    });
    // Uncovering the remaining ships takes 1.5 seconds, so the result waits for 3; with none to
    // uncover 1 is enough.
    showResultAfter(answer.tobeshow_btns.empty() ? 1 : 3, answer);
}
