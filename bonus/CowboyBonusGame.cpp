/*
 * Runs a bonus game in two stages: the player uncovers one of three bullets to learn how many
 * shots he has, then shoots at eleven targets. picked() reacts at once and asks the server,
 * reveal() shows what the answer holds, and rebuildAfter() leads to the next board. The gallery is
 * built anew from the answer each time, so earlier hits are restored from its list of picks. The
 * opacity of a target's text doubles as the mark that it was hit, which showEnd() relies on.
 */
#include "bonus/CowboyBonusGame.h"

#include <algorithm>

#include "bonus/Effects.h"
#include "common/CommonHelper.h"
#include "engine/Actions.h"
#include "presentation/Sound.h"

using namespace engine;

namespace {

// kCoins is the type of a prize in coins; showPrize() writes other types as bullets.
constexpr int kBullets = 3, kTargets = 11, kCoins = 1;
constexpr BonusGame kGame = {.window = "CowboyBonusGameScene",
                             .resultLayout = "cowboybonusgame_resault.csb",
                             .music = "sound/cowboy_level_bgm.mp3",
                             .endSound = "sound/cowboy_game_over.mp3",
                             .pickText = PickText::Tag,
                             .soundAtResult = true,
                             .answers = {.keepsAll = true}};

// Makes widget names: item(3) is "item3", item(3, "_light") is "item3_light".
std::string item(int target, const char* piece = "") { return "item" + std::to_string(target) + piece; }

}  // namespace

CowboyBonusGame::CowboyBonusGame() : BonusGameScene(kGame) {}

float CowboyBonusGame::showBoard(const BonusAnswer& answer) {
    if (!isFirstStep()) {
        showTargets(answer);
        return 0;
    }
    newBoard("cowboybonusgame1.csb");
    for (int n = 1; n <= kBullets; ++n) {
        part("bullet", n).setOpacity(0);
        part("text", n).setOpacity(0);
        offer(part<Widget>("bullet" + std::to_string(n) + "_close"), n);
    }
    setNumber("text_bullet", 0);
    return 0;
}

void CowboyBonusGame::showTargets(const BonusAnswer& answer) {
    newBoard("cowboybonusgame2.csb");
    for (int target = 1; target <= kTargets; ++target) {
        offer(part<Widget>(item(target)), target);
        blinkForEver(part(item(target, "_light")));
        part("text_", target).setOpacity(0);
    }
    // Starts at 1 because entry 0 is the bullet uncovered in the first stage; the rest are shots.
    for (size_t shot = 1; shot < answer.selected_btns.size(); ++shot) {
        // The name of a pick is the target's number as text.
        const int hit = Common::CommonHelper::String2Int(answer.selected_btns[shot].btn_name);
        part<Widget>(item(hit)).setTouchable(false);
        part(item(hit, "_light")).setVisible(false);
        showPrize(hit, answer.selected_btns[shot]);
        // Full opacity without a fade, as this hit was shown before. It also tells showEnd() to
        // leave the target out.
        part("text_", hit).setOpacity(255);
    }
    left_ = answer.leftCount;
    setNumber("text_bullet", answer.leftCount);
    setNumber("text_totalwin", answer.total);
}

void CowboyBonusGame::showPrize(int target, const BonusThing& thing) {
    const std::string value = std::to_string(thing.value);
    // A coin prize of 500 reads "500", a prize of 2 shots "+2Bullets".
    part<BitmapText>("text_", target).setText(thing.type == kCoins ? value : "+" + value + "Bullets");
}

void CowboyBonusGame::picked() {
    if (isFirstStep()) {
        playSound("sound/cowboy_tap01.mp3");
        pulseForEver(part("bullet" + std::to_string(pickedTag()) + "_close"), 0.3f, 0.02f);
    } else {
        playSound("sound/cowboy_tap02.mp3");
        // Counts the shot before the answer comes: 3 becomes 2, and 0 stays 0 instead of going to
        // -1. left_ itself is untouched; showTargets() sets it from the server's count.
        setNumber("text_bullet", std::max(left_, 1) - 1);
        const Vec2 place = part(item(pickedTag())).position();
        board().addChild(CreateAnimation("b_flash01_%d.png", 0, 13, place), 100);
    }
    askServer();
}

void CowboyBonusGame::reveal(const BonusAnswer& answer) {
    const BonusThing& last = answer.selected_btns.back();
    if (!isFirstStep()) {
        playSound(last.type == kCoins ? "sound/cowboy_coin.mp3" : "sound/cowboy_gain.mp3");
        // Stops the blinking begun in showTargets().
        part(item(pickedTag(), "_light")).stopAllActions();
        showPrize(pickedTag(), last);
        part("text_", pickedTag()).runAction(act::fadeIn(0.5f));
        return rebuildAfter(1, answer);
    }
    playSound("sound/cowboy_coin.mp3");
    uncover(pickedTag(), last);
    // The lights are added to the window and not to the board, so they need the bullet's world
    // position.
    for (const char* lights : {"cowboy_b_games_par01.plist", "cowboy_b_games_par02.plist"})
        sparkle(*this, lights, part("bullet", pickedTag()).worldPosition(), 0, 2.5f);
    answer.eachOther(kBullets, pickedTag(), [this](int bullet, const BonusThing& thing) {
        // The other bullets open at 1.5 s and their texts are in full view at 2 s. Then the number
        // of shots fades in, done at 2.5 s, just when the board is rebuilt.
        after(1.5f, [this, bullet, thing] { uncover(bullet, thing); });
    });
    auto& shots = part<BitmapText>("text_bullet");
    shots.setText(std::to_string(answer.leftCount));
    shots.setOpacity(0);
    shots.runAction(act::sequence({act::delay(2), act::fadeIn(0.5f)}));
    rebuildAfter(2.5f, answer);
}

void CowboyBonusGame::uncover(int bullet, const BonusThing& thing) {
    Node& cover = part("bullet" + std::to_string(bullet) + "_close");
    // The picked cover still pulses from picked(); the others have nothing to stop.
    cover.stopAllActions();
    cover.setVisible(false);
    part("bullet", bullet).setOpacity(255);
    auto& text = part<BitmapText>("text", bullet);
    text.setText("+" + std::to_string(thing.value));
    text.runAction(act::fadeIn(0.5f));
}

// What the targets held that were never hit.
void CowboyBonusGame::showEnd(const BonusAnswer& answer) {
    // A target that was never hit still has the opacity 0 from showTargets().
    const auto isHit = [this](int target) { return part("text_", target).opacity() > 0; };
    answer.eachLeft(kTargets, isHit, [this](int target, const BonusThing& thing) {
        showPrize(target, thing);
        part("text_", target).runAction(act::fadeIn(0.5f));
        part<ImageView>(item(target)).setGrey(true);
    });
    // With nothing left to reveal 1 s is enough; otherwise the prizes get 2 s, of which 0.5 s is
    // their fade.
    showResultAfter(answer.tobeshow_btns.empty() ? 1 : 2, answer);
}
