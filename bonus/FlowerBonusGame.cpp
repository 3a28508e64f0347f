/*
 * Shows eight flowers and a fairy, and lets the server say what a picked flower holds. Unlike a
 * board that is built anew, the garden is planted once, and showBoard() later only resets its
 * figures and numbers. picked() plays the fairy's gesture before it asks, reveal() opens or wilts
 * the flower, and the rebuild after that returns the figures to their standing loops. The
 * skeletons are kept in flowers_ and fairy_, and play() is the way to animate a flower.
 */
#include "bonus/FlowerBonusGame.h"

#include "common/CommonHelper.h"
#include "engine/Actions.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"

using namespace engine;

namespace {

// There must be one entry for each of the kFlowers flowers. The number chooses the skeleton: 3
// stands for "spine_bonus_flower3".
constexpr int kKinds[] = {1, 3, 2, 1, 2, 1, 3, 2};  // of the flowers, from left to right
constexpr BonusGame kGame = {.window = "FlowerBonusGameScene",
                             .resultLayout = "flowerbonusgame_resault.csb",
                             .music = "sound/flower_win_bgm.mp3",
                             .endSound = "sound/flower_game_over.mp3",
                             .pickText = PickText::Tag,
                             .soundAtResult = true,
                             .tellsAtLeave = true,
                             .answers = {.keepsAll = true}};

// Flowers count from 0 in the code and from 1 in the layout: piece(0, "_num") is "flower_1_num".
std::string piece(int flower, const char* end) { return "flower_" + std::to_string(flower + 1) + end; }

int flowerOf(const BonusThing& pick) { return Common::CommonHelper::String2Int(pick.btn_name); }

}  // namespace

FlowerBonusGame::FlowerBonusGame() : BonusGameScene(kGame) {}

// The garden stays; only what was picked changes.
float FlowerBonusGame::showBoard(const BonusAnswer& answer) {
    // plant() sets fairy_, so an empty one tells that the garden has not been planted yet.
    const bool isNew = !fairy_;
    if (isNew) plant();
    // All flowers are first made touchable and set standing; the loop over the picks then takes
    // that back where needed, so the order of the two loops matters.
    for (int flower = 0; flower < kFlowers; ++flower) {
        part<Widget>(piece(flower, "_touch")).setTouchable(true);
        play(flower, "stand1", true);
    }
    for (const BonusThing& pick : answer.selected_btns) {
        const int flower = flowerOf(pick);
        part<Widget>(piece(flower, "_touch")).setTouchable(false);
        setNumber(piece(flower, "_num"), pick.value);
        part(piece(flower, "_num")).setOpacity(255);
        if (pick.type != 0) {
            play(flower, "stand2", true);
        } else if (isNew) {
            // In a garden just planted a wilted flower is shown wilting. In one that stayed it
            // keeps the "stand1" from the loop above.
            play(flower, "die", true);
        }
    }
    if (fairy_) fairy_->setAnimation(0, "stand", true);
    setNumber("score_win_num", answer.total);
    return 0;
}

void FlowerBonusGame::plant() {
    newBoard("flower_bonusgame.csb");
    const auto stand = [this](const std::string& skeleton, Vec2 place) {
        return UISpineAnimationMgr::getInstance().createAnimationToParent(
            &board(), {.skeleton = skeleton, .position = place, .z = 10, .scale = 0.89});
    };
    for (int flower = 0; flower < kFlowers; ++flower) {
        part(piece(flower, "_num")).setOpacity(0);
        // The figure is added with z 10, so the number lies in front of it.
        part(piece(flower, "_num")).setZOrder(20);
        flowers_[static_cast<size_t>(flower)] = stand("spine_bonus_flower" + std::to_string(kKinds[flower]),
                                                      part(piece(flower, "_pic")).position());
        // Offered once, when the garden is planted; after that showBoard() merely switches touch
        // on and off.
        offer(part<Widget>(piece(flower, "_touch")), flower);
    }
    fairy_ = stand("spine_bonus_flower_fairy", {700, 0});
}

void FlowerBonusGame::play(int flower, const char* animation, bool loop) {
    // The number may come from a btn_name of the answer, so one outside 0 to 7 is passed over, as
    // is a flower without a figure.
    if (flower < 0 || flower >= kFlowers) return;
    const auto& figure = flowers_[static_cast<size_t>(flower)];
    if (!figure) return;
    figure->setToSetupPose();  // a wilted one stands upright again
    figure->setAnimation(0, animation, loop);
}

// What the flowers held that were never picked.
void FlowerBonusGame::showEnd(const BonusAnswer& answer) {
    // eachLeft() is given numbers from 1, hence the - 1. A number that can be seen marks a flower
    // as already shown.
    const auto isShown = [this](int number) { return part(piece(number - 1, "_num")).opacity() > 0; };
    answer.eachLeft(kFlowers, isShown, [this](int number, const BonusThing& thing) {
        const int flower = number - 1;
        setNumber(piece(flower, "_num"), thing.value);
        part(piece(flower, "_num")).runAction(act::fadeIn(1));
        play(flower, thing.type != 0 ? "open" : "die", false);
    });
    showResultAfter(answer.tobeshow_btns.empty() ? 1 : 4, answer);
}

void FlowerBonusGame::picked() {
    playSound("sound/flower_click_on.mp3");
    if (fairy_) fairy_->setAnimation(0, "finish", false);
    // The gesture gets 1.5 s before the burst and the request. The burst hangs on the window,
    // hence the world position.
    after(1.5f, [this] {
        UISpriteFrameAnimationMgr::getInstance().create(
            this, {.format = "flower_b_get01_%d.png",
                   .end = 74,
                   .start = 1,
                   .position = part(piece(pickedTag(), "_touch")).worldPosition(),
                   .z = 100});
        askServer();
    });
}

void FlowerBonusGame::reveal(const BonusAnswer& answer) {
    const BonusThing& last = answer.selected_btns.back();
    playSound(last.type != 0 ? "sound/flower_flo_open.mp3" : "sound/flower_flo_die.mp3");
    // The flower is taken from the answer, not from pickedTag(). Its animation runs once and has 2
    // s before showBoard() starts a standing loop.
    play(flowerOf(last), last.type != 0 ? "open" : "die", false);
    rebuildAfter(2, answer);
}
