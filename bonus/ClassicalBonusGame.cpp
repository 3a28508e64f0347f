/*
 * Plays a bonus game on two boards: three hats to choose from, then a slot machine with a lever.
 * Each round takes the same path: showBoard() builds the board and offers its widgets, picked()
 * starts the motion and asks the server, and reveal() plays the answer and orders the next board
 * with rebuildAfter(). isFirstStep() decides in all three which of the two boards is meant.
 * Animations started in picked() run on until reveal() stops or removes them, so the two must
 * agree on node names.
 */
#include "bonus/ClassicalBonusGame.h"

#include <algorithm>

#include "bonus/Effects.h"
#include "engine/Actions.h"
#include "engine/Layer.h"
#include "presentation/Sound.h"

using namespace engine;

namespace {

constexpr int kHats = 3, kReels = 3, kAbove = 1000;
// The length of lift(): 0.5 s of rising and 0.2 s of fading. Change them together, or reveal()
// lifts the other hats too early or too late.
constexpr float kLifted = 0.7f;  // seconds until a hat is away
constexpr const char* kCoins[] = {"game_scene_classic_bonusgame_twocoins.png",
                                  "game_scene_classic_bonusgame_threecoins.png",
                                  "game_scene_classic_bonusgame_fourcoins.png"};
constexpr BonusGame kGame = {"ClassicalBonusGameScene", "classicbonusgame_resault.csb",
                             "sound/classic_win_bgm.mp3", "sound/levelUp_box.mp3"};

// The name turnReels() gives a reel's animation and stopReels() removes it by.
std::string turning(int reel) { return "itemanimation" + std::to_string(reel); }

}  // namespace

ClassicalBonusGame::ClassicalBonusGame() : BonusGameScene(kGame) {}

float ClassicalBonusGame::showBoard(const BonusAnswer& answer) {
    // Kept from the first answer that has a table; later answers don't replace it, and
    // showMachine() reads it each time it builds the machine.
    if (payTable_.empty()) payTable_ = answer.showVector;
    if (!isFirstStep()) {
        showMachine(answer);
        return 0;
    }
    newBoard("classicbonusgame_1.csb");
    for (int hat = 1; hat <= kHats; ++hat) {
        // Number and coins stay hidden until reveal() and lift() bring them out.
        part("box_fenshu", hat).setOpacity(0);
        part("box_coins", hat).setVisible(false);
        offer(part<Widget>("box", hat), hat);
    }
    return 0;
}

void ClassicalBonusGame::showMachine(const BonusAnswer& answer) {
    newBoard("classicbonusgame_2.csb");
    Node& back = part("bg");  // a little darker than what turns before it
    back.addChild(ColorLayer::create({0, 0, 0, 50}, back.size()));
    // Rows count from 1: the first prize goes to paytable_board_fenshu1 and reward_frame1.
    int row = 0;
    for (const BonusThing& prize : payTable_) {
        setNumber("paytable_board_fenshu" + std::to_string(++row), prize.value);
        // The frames stay transparent until stopReels() lights the row that was hit.
        part("reward_frame", row).setOpacity(0);
    }
    // The first entry is the chosen hat, so symbols are there to show from the second entry on,
    // after a pull.
    if (answer.selected_btns.size() > 1) showSymbols(answer);
    setNumber("coinsnumber", answer.leftCount);
    setNumber("tatolwin_fenshu", answer.total);
    shine("classic_b_light01_%d.png", 39, 62, "effect1")->setBlend(kAdditiveBlend);
    offer(part<Widget>("machine_leverarm"), 1);
}

// Lights that run for ever around a part of the machine.
Sprite* ClassicalBonusGame::shine(const char* pictures, int first, int last, const char* around) {
    Sprite* lights = CreateAnimation(pictures, first, last, part(around).position(), Afterwards::Again);
    lights->setScale(2);  // they are drawn at half the size
    board().addChild(lights, 100);
    return lights;
}

void ClassicalBonusGame::showSymbols(const BonusAnswer& answer) {
    // Reels count from 1, so 0 leaves none of them out; reveal() passes the picked hat in this
    // place.
    answer.eachOther(kReels, 0, [this](int reel, const BonusThing& symbol) {
        part<ImageView>("machne_elements_", reel)
            .setPicture("game_scene_classic_bonusgame_elements_" + std::to_string(symbol.type) + ".png",
                        PictureSource::Frame);
    });
}

void ClassicalBonusGame::picked() {
    if (isFirstStep()) {
        playSound("sound/classic_tap_cap.mp3");
        pulseForEver(part("box", pickedTag()), 0.5f);
    } else {
        turnReels();
    }
    // The pulse or the turning reels are seen for 0.6 s before the request goes out, however fast
    // the answer is.
    after(0.6f, [this] { askServer(); });
}

void ClassicalBonusGame::turnReels() {
    playSound("sound/classic_tap_bar.mp3");
    playSound("sound/classic_mac_roll.mp3");
    Node& lever = part("machine_leverarm");
    lever.setVisible(false);
    // Stands in for the hidden lever at its place: ten pictures at 30 a second, a third of a
    // second. The real lever comes back with the next board.
    board().addChild(CreateAnimation("leverarm%d.png", 1, 10, lever.position(), Afterwards::BackToFirst), 50);
    for (int reel = 1; reel <= kReels; ++reel) {
        Node& symbol = part("machne_elements_", reel);
        // The still symbol hides while its reel turns; stopReels() shows it again.
        symbol.setVisible(false);
        board().addChild(CreateAnimation("classic_b_zhuanpan01_%d.png", 0, 29, symbol.position() + Vec2{0, 5},
                                         Afterwards::Again),
                         kAbove, turning(reel));
    }
}

void ClassicalBonusGame::reveal(const BonusAnswer& answer) {
    if (!isFirstStep()) return stopReels(answer);
    playSound("sound/classic_get_coins.mp3");
    const int picked = pickedTag();
    // Writes the number while it is still transparent and fades it in after 0.5 s, when the hat
    // above it has finished rising.
    const auto tell = [this](int hat, const BonusThing& thing) {
        auto& count = part<BitmapText>("box_fenshu", hat);
        count.setText("+ " + std::to_string(thing.value));
        count.runAction(act::sequence({act::delay(0.5f), act::fadeIn(0.5f)}));
    };
    tell(picked, answer.selected_btns.back());
    answer.eachOther(kHats, picked, tell);
    // Ends the endless pulse from picked(). It must come before lift(), whose own action would be
    // stopped as well.
    part("box", picked).stopAllActions();
    lift(picked, answer.selected_btns.back());
    // The answer is captured by value, since the reference is not sure to be valid 0.7 s later.
    after(kLifted, [this, answer, picked] {
        const Vec2 place = part("box", picked).position();
        board().addChild(CreateAnimation("classic_b_flash01_%d.png", 19, 24, place), kAbove);
        answer.eachOther(kHats, picked, [this](int hat, const BonusThing& thing) {
            lift(hat, thing);
            // Grey sets apart the coins the player did not choose.
            part<ImageView>("box_coins", hat).setGrey(true);
        });
    });
    // The other hats start at 0.7 s and are away at 1.4 s, which leaves 2.3 s of the 3.7 to look
    // at them.
    rebuildAfter(kLifted + 3, answer);
}

void ClassicalBonusGame::lift(int hat, const BonusThing& thing) {
    auto& coins = part<ImageView>("box_coins", hat);
    coins.setVisible(true);
    // There are pictures for 2, 3 and 4 coins, at index 0 to 2. A value of 3 takes index 1; 7 is
    // held at 4 and takes index 2, so the index stays inside the array.
    coins.setPicture(kCoins[std::clamp(thing.value, 2, 4) - 2], PictureSource::Frame);
    part("box", hat).runAction(act::sequence({act::moveBy(0.5f, {0, 150}), act::fadeOut(0.2f)}));
}

void ClassicalBonusGame::stopReels(const BonusAnswer& answer) {
    playSound("sound/classic_game_get.mp3");
    // Sets the new pictures while the symbols are still hidden behind the turning reels.
    showSymbols(answer);
    for (int reel = 1; reel <= kReels; ++reel) {
        board().removeChildByName(turning(reel));
        Node& symbol = part("machne_elements_", reel);
        symbol.setVisible(true);
        // Down 20 and up 20 again: the symbol ends where it began.
        symbol.runAction(act::sequence({act::moveBy(0.1f, {0, -20}), act::moveBy(0.1f, {0, 20})}));
    }
    shine("classic_b_kuang01_%d.png", 1, 20, "zhongjiang_texiao");
    // The last entry is this pull, and its type is the number of its row in the pay table. Waiting
    // 0.4 s and fading in and out for 0.5 s each makes the 1.4 s after which the board is rebuilt.
    part("reward_frame", answer.selected_btns.back().type)
        .runAction(act::sequence({act::delay(0.4f), act::fadeIn(0.5f), act::fadeOut(0.5f)}));
    rebuildAfter(1.4f, answer);
}
