#include "bonus/ClassicalBonusGame.h"

#include <algorithm>

#include "bonus/Effects.h"
#include "engine/Actions.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Sound.h"

using namespace engine;

namespace {

constexpr int kHats = 3, kReels = 3;
constexpr const char* kCoins[] = {"game_scene_classic_bonusgame_twocoins.png",
                                  "game_scene_classic_bonusgame_threecoins.png",
                                  "game_scene_classic_bonusgame_fourcoins.png"};
constexpr BonusGame kGame = {"ClassicalBonusGameScene", "classicbonusgame_resault.csb", "classic_win_bgm.mp3",
                             "levelUp_box.mp3"};

}  // namespace

ClassicalBonusGame::ClassicalBonusGame() : BonusGameScene(kGame) {}

float ClassicalBonusGame::showBoard(const BonusAnswer& answer) {
    if (payTable_.empty()) payTable_ = answer.showVector;
    if (!isFirstStep()) {
        showMachine(answer);
        return 0;
    }
    newBoard("classicbonusgame_1.csb");
    for (int hat = 1; hat <= kHats; ++hat) {
        part("box_fenshu", hat).setOpacity(0);
        part("box_coins", hat).setVisible(false);
        offer(part<Widget>("box", hat), hat);
    }
    return 0;
}

void ClassicalBonusGame::showMachine(const BonusAnswer& answer) {
    newBoard("classicbonusgame_2.csb");
    int row = 0;
    for (const BonusThing& prize : payTable_) {
        setNumber("paytable_board_fenshu" + std::to_string(++row), prize.value);
        part("reward_frame", row).setOpacity(0);
    }
    if (answer.selected_btns.size() > 1) showSymbols(answer);
    setNumber("coinsnumber", answer.leftCount);
    setNumber("tatolwin_fenshu", answer.total);
    UISpriteFrameAnimationMgr::getInstance().create(&board(), {.format = "classic_b_light01_%d.png",
                                                               .end = 30,
                                                               .name = "machinelight",
                                                               .forever = true,
                                                               .position = part("effect1").position(),
                                                               .z = 100,
                                                               .scale = 2});
    offer(part<Widget>("machine_leverarm"), 1);
}

void ClassicalBonusGame::showSymbols(const BonusAnswer& answer) {
    answer.eachOther(kReels, 0, [this](int reel, const BonusThing& symbol) {
        part<ImageView>("machne_elements_", reel)
            .setPicture("game_scene_classic_bonusgame_elements_" + std::to_string(symbol.type) + ".png",
                        PictureSource::Frame);
    });
}

void ClassicalBonusGame::picked() {
    if (isFirstStep()) {
        playSound("classic_tap_cap.mp3");
        pulseForEver(part("box", pickedTag()), 0.5f);
    } else {
        turnReels();
    }
    after(0.6f, [this] { askServer(); });
}

void ClassicalBonusGame::turnReels() {
    playSound("classic_tap_bar.mp3");
    playSound("classic_mac_roll.mp3");
    Node& lever = part("machine_leverarm");
    lever.setVisible(false);
    board().addChild(CreateAnimation("leverarm%d.png", 1, 10, lever.position(), true), 50);
    for (int reel = 1; reel <= kReels; ++reel) {
        Node& symbol = part("machne_elements_", reel);
        symbol.setVisible(false);
        UISpriteFrameAnimationMgr::getInstance().create(&board(), {.format = "classic_b_zhuanpan01_%d.png",
                                                                   .end = 30,
                                                                   .name = "itemanimation",
                                                                   .forever = true,
                                                                   .delay = 1.0 / 60,
                                                                   .position = symbol.position(),
                                                                   .z = 40,
                                                                   .blend = kNormalBlend});
    }
}

void ClassicalBonusGame::reveal(const BonusAnswer& answer) {
    if (!isFirstStep()) return stopReels(answer);
    playSound("classic_get_coins.mp3");
    part("box", pickedTag()).stopAllActions();
    lift(pickedTag(), answer.selected_btns.back(), 0);
    answer.eachOther(kHats, pickedTag(), [this](int hat, const BonusThing& thing) {
        lift(hat, thing, 0.9f);
        part<ImageView>("box_coins", hat).setGrey(true);
    });
    rebuildAfter(3.9f, answer);
}

void ClassicalBonusGame::lift(int hat, const BonusThing& thing, float delay) {
    auto& coins = part<ImageView>("box_coins", hat);
    coins.setVisible(true);
    coins.setPicture(kCoins[std::clamp(thing.value, 2, 4) - 2], PictureSource::Frame);
    auto& count = part<BitmapText>("box_fenshu", hat);
    count.setText("+ " + std::to_string(thing.value));
    count.runAction(act::sequence({act::delay(delay + 0.5f), act::fadeIn(0.5f)}));
    Node& box = part("box", hat);
    box.runAction(act::sequence(
        {act::delay(delay), act::moveBy(0.5f, {0, 150}), act::fadeOut(0.2f), act::call([this, &box] {
             board().addChild(CreateAnimation("classic_b_flash01_%d.png", 1, 24, box.position()), 100);
         })}));
}

void ClassicalBonusGame::stopReels(const BonusAnswer& answer) {
    playSound("classic_game_get.mp3");
    UISpriteFrameAnimationMgr::getInstance().eraseAnimate("itemanimation");
    showSymbols(answer);
    for (int reel = 1; reel <= kReels; ++reel) {
        Node& symbol = part("machne_elements_", reel);
        symbol.setVisible(true);
        symbol.runAction(act::sequence({act::moveBy(0.1f, {0, -20}), act::moveBy(0.1f, {0, 20})}));
    }
    UISpriteFrameAnimationMgr::getInstance().create(&board(),
                                                    {.format = "classic_b_kuang01_%d.png",
                                                     .end = 20,
                                                     .name = "animation",
                                                     .forever = true,
                                                     .position = part("zhongjiang_texiao").position(),
                                                     .z = 100,
                                                     .scale = 2});
    part("reward_frame", answer.selected_btns.back().type)
        .runAction(act::sequence({act::delay(0.4f), act::fadeIn(0.5f), act::fadeOut(0.5f)}));
    rebuildAfter(1.4f, answer);
}
