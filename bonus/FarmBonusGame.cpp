/*
 * Plays in two steps on two boards: three cans, of which the picked one sets the number of
 * waterings, then a field of fifteen plots. showBoard(), picked() and reveal() ask isFirstStep()
 * which of the two applies. On the field water() asks the server once the can has poured, and
 * grow() shows what came up before the board is rebuilt from the answer. levelOf() counts the
 * granary's level from the picks, and both the bar and the prize follow from it.
 */
#include "bonus/FarmBonusGame.h"

#include <algorithm>

#include "bonus/Effects.h"
#include "common/ResourceCache.h"
#include "engine/Actions.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"

using namespace engine;

namespace {

// Cans and plots are numbered from 1, in the layout's names as well as in the tags. Things of type
// kFirstGood and above raise the level.
constexpr int kCans = 3, kPlots = 15, kFirstGood = 3;
constexpr BonusGame kGame = {.window = "FarmBonusGameScene",
                             .resultLayout = "farmbonusgame_resault.csb",
                             .music = "sound/farm_win_bgm.mp3",
                             .endSound = "sound/farm_game_over.mp3",
                             .pickText = PickText::Tag,
                             .soundAtResult = true,
                             .answers = {.keepsAll = true}};

// The picture is the still that a rebuilt field shows, the skeleton is the growth that grow()
// plays. A null skeleton or sound is skipped.
struct Plant {
    const char* picture;
    const char* skeleton;
    const char* sounds[2];
};
// The row is the type of the thing, so the order matters: kGolden and kFirstGood refer to it as
// well.
constexpr Plant kPlants[] = {
    {"game_scene_farm_bonusgame_kettle.png", nullptr, {"sound/farm_plant_good.mp3", nullptr}},
    {"game_scene_farm_bonusgame_gold.png",
     "spine_game_farm_bonusgame_gold",
     {"sound/farm_more_water.mp3", "sound/more_water.mp3"}},
    {"game_scene_farm_bonusgame_bad.png",
     "spine_game_farm_bonusgame_bad",
     {"sound/farm_plant_bad.mp3", "sound/plant_bad.mp3"}},
    {"game_scene_farm_bonusgame_corn3.png",
     "spine_game_farm_bonusgame_corn",
     {"sound/farm_plant_good.mp3", "sound/plant_good.mp3"}},
    {"game_scene_farm_bonusgame_watermelon3.png",
     "spine_game_farm_bonusgame_watermelon",
     {"sound/farm_plant_good.mp3", "sound/plant_good.mp3"}},
    {"game_scene_farm_bonusgame_wheat3.png",
     "spine_game_farm_bonusgame_wheat",
     {"sound/farm_plant_good.mp3", "sound/plant_good.mp3"}},
};
constexpr int kGolden = 1;

const Plant& plantOf(const BonusThing& thing) {
    // A type past the end takes the last row, so 9 becomes 5. A negative one ends there too,
    // because the cast makes it huge before it is clamped.
    return kPlants[std::clamp<size_t>(static_cast<size_t>(thing.type), 0, std::size(kPlants) - 1)];
}

// The first pick was a can. An empty granary is its first level.
int levelOf(const BonusAnswer& answer) {
    const auto& picks = answer.selected_btns;
    if (picks.empty()) return 1;
    // The test above is needed because begin() + 1 is not valid in an empty list. A can followed
    // by types 3, 2 and 5 gives 1 + 2 = level 3.
    return 1 + static_cast<int>(std::count_if(picks.begin() + 1, picks.end(),
                                              [](const auto& pick) { return pick.type >= kFirstGood; }));
}

}  // namespace

FarmBonusGame::FarmBonusGame() : BonusGameScene(kGame) {}

bool FarmBonusGame::initUI() {
    // The scenery is a child of the window and not of a board, so it does not depend on which of
    // the two boards is up.
    ImageView* scenery =
        ImageView::create(Common::SpriteFactory::GenResName("single/game_scene_farm_bg.jpg"));
    scenery->setPosition(size().width / 2, size().height / 2);
    addChild(scenery, -1, "_bg");
    return BonusGameScene::initUI();
}

Node& FarmBonusGame::partOfPlot(const std::string& plot, const char* name) const {
    return partOf(part("earth" + plot), name);
}

float FarmBonusGame::barScale(int level) const {
    // The scale is the marker's height over the bar's: a marker at y 150 on a bar 300 high gives
    // 0.5. A bar without height gives 0 instead of a division by zero.
    const float height = part("jindutiao").size().height;
    return height > 0 ? part("numberbg", level).position().y / height : 0;
}

int FarmBonusGame::prize(int level) const {
    // Levels start at 1 and must not be lower, since 1 is subtracted after the minimum is taken.
    // With prizes 10, 20 and 50, level 2 gives 20 and level 5 stays at the last, 50.
    return prizes_.empty() ? 0 : prizes_[std::min(static_cast<size_t>(level), prizes_.size()) - 1];
}

// --- the board

float FarmBonusGame::showBoard(const BonusAnswer& answer) {
    // The first list that is not empty is kept, and later answers do not replace it. The waterings
    // are taken anew from the answer, which overrides what water() has counted down by itself.
    if (prizes_.empty()) prizes_ = answer.score_list;
    left_ = answer.leftCount;
    isFirstStep() ? showCans() : showField(answer);
    return 0;
}

void FarmBonusGame::showCans() {
    newBoard("farmbonusgame1.csb");
    part("kettlenumber_fnt").setOpacity(0);
    for (int n = 1; n <= kCans; ++n) {
        auto& can = part<Widget>("kettle", n);
        offer(can, n);
        partOf(can, "times").setOpacity(0);
        part("light", n).setOpacity(0);
    }
}

void FarmBonusGame::showField(const BonusAnswer& answer) {
    newBoard("farmbonusgame2.csb");
    for (int n = 1; n <= kPlots; ++n) {
        auto& plot = part<Widget>("earth", n);
        offer(plot, n);
        partOf(plot, "zhiwu").setOpacity(0);
        partOf(plot, "fenshu").setOpacity(0);
    }
    // Starts at 1 because the first pick was a can, not a plot. The plots picked since were
    // offered in the loop above, so their touch is switched off again.
    for (size_t i = 1; i < answer.selected_btns.size(); ++i) {
        const BonusThing& pick = answer.selected_btns[i];
        auto& plot = part<Widget>("earth" + pick.btn_name);
        plot.setTouchable(false);
        partOf(plot, "seed").setOpacity(0);
        auto& plant = partOf<ImageView>(plot, "zhiwu");
        plant.setPicture(plantOf(pick).picture, PictureSource::Frame);
        // showEnd() relies on this opacity: a plant that can be seen marks a plot as already
        // shown.
        plant.setOpacity(255);
    }
    const int level = levelOf(answer);
    // The bar is set without animation. After grow() it already stands at this scale, so the
    // rebuild causes no jump.
    part("jindutiao").setScale(1, barScale(level));
    for (int i = 1; i <= static_cast<int>(prizes_.size()); ++i) {
        partOf<BitmapText>(part("numberbg", i), "number").setText(std::to_string(prize(i)));
        part("light", i).setOpacity(0);
    }
    setNumber("kettlenumber_fnt", left_);
    setNumber("scorefenshu", prize(level));
}

// --- the cans

void FarmBonusGame::picked() {
    // water() sends its own request after its animation, so the field must not reach the
    // askServer() below.
    if (!isFirstStep()) return water();
    playSound("sound/farm_choose_kettle01.mp3");
    UISpriteFrameAnimationMgr::getInstance().create(&part("kettle", pickedTag()),
                                                    {.format = "effects_farm_bonusgame_shan_%d.png",
                                                     .end = 22,
                                                     .name = "WaterEffect",
                                                     .position = {100, 100},
                                                     .anchor = {0, 0},
                                                     .z = 200});
    askServer();
}

void FarmBonusGame::reveal(const BonusAnswer& answer) { isFirstStep() ? revealCans(answer) : grow(answer); }

void FarmBonusGame::revealCans(const BonusAnswer& answer) {
    const BonusThing& last = answer.selected_btns.back();
    openCan(pickedTag(), last, true);
    answer.eachOther(kCans, pickedTag(),
                     [this](int n, const BonusThing& thing) { openCan(n, thing, false); });
    auto& count = part<BitmapText>("kettlenumber_fnt");
    count.setText("X" + std::to_string(last.value));
    // The picked can sets off at 1.9 s and jumps for 1 s, so it lands just as the number begins to
    // fade in. The rebuild follows at 1.9 + 1 + 0.5 = 3.4 s. The answer is copied because it is
    // needed then.
    count.runAction(
        act::sequence({act::delay(1.9f), act::call([] { playSound("sound/farm_choose_kettle02.mp3"); }),
                       act::delay(1), act::fadeIn(0.5f), act::call([this, answer] { rebuild(answer); })}));
}

// The picked can flies to the counter, the others leave.
void FarmBonusGame::openCan(int number, const BonusThing& thing, bool isPicked) {
    constexpr float kUntilAway = 1.9f;
    // The picked can's label is up after 0.1 + 0.2 + 0.1 = 0.4 s and is held for 1.5 s, so it
    // begins to fade at 1.9 s, as the can leaves. The others start 0.4 s later but are held for 1
    // s, and fade from 1.8 s.
    const float begin = isPicked ? 0 : 0.4f, hold = isPicked ? 1.5f : 1;
    Node& can = part("kettle", number);
    auto& times = partOf<ImageView>(can, "times");
    times.setPicture("game_scene_farm_bonusgame_kettle_" + std::to_string(thing.value) + ".png",
                     PictureSource::Frame);
    times.runAction(
        act::sequence({act::delay(begin), act::fadeIn(0.1f), act::scaleTo(0.2f, 1, 1.25f),
                       act::scaleTo(0.1f, 1), act::delay(hold), act::fadeOut(0.25f), act::removeSelf()}));
    partOf(can, "text")
        .runAction(act::sequence({act::delay(begin), act::scaleTo(0.4f, 1), act::delay(hold),
                                  act::fadeOut(0.25f), act::removeSelf()}));
    if (!isPicked) {
        can.runAction(act::sequence({act::delay(kUntilAway), act::moveBy(0.5f, {0, 2000})}));
        return;
    }
    // Six flashes of 0.1 + 0.1 + 0.1 s take 1.8 s, so the light is gone just before the can
    // leaves.
    part("light", number)
        .runAction(act::sequence(
            {act::repeat(act::sequence({act::fadeTo(0.1f, 200), act::delay(0.1f), act::fadeTo(0.1f, 255)}),
                         6),
             act::removeSelf()}));
    // The jump takes 1 s, shrinking and fading 1.5 s. The can therefore vanishes on the counter at
    // 3.4 s, together with the rebuild in revealCans().
    can.runAction(
        act::sequence({act::delay(kUntilAway),
                       act::spawn({act::jumpTo(1, part("kettlenumber").position(), 500),
                                   act::rotateBy(1, 720), act::scaleTo(1.5f, 0), act::fadeOut(1.5f)})}));
}

// --- the field

void FarmBonusGame::water() {
    playSound("sound/farm_tap_land.mp3");
    // max() keeps the count from falling below zero: 5 becomes 4, and 0 stays 0.
    left_ = std::max(left_, 1) - 1;
    setNumber("kettlenumber_fnt", left_);
    const Node& plot = part("earth", pickedTag());
    // The seed pulses while the answer is awaited. The pulse does not end by itself, so grow() has
    // to stop it.
    const auto ask = [this] {
        pulseForEver(partOfPlot(std::to_string(pickedTag()), "seed"), 0.3f);
        askServer();
    };
    // The can hangs on the window, hence the plot's world position; half the plot's size is added
    // to reach its middle.
    const auto* can = UISpineAnimationMgr::getInstance().createAnimationToParent(
        this, {.skeleton = "spine_game_farm_bonusgame_kettle",
               .animation = "water",
               .position = plot.worldPosition() + Vec2{plot.size().width, plot.size().height} * 0.5f,
               .z = 119,
               .scale = 0.89,
               .removeOnEnd = true,
               .onComplete = [ask](auto*, int) { ask(); }});
    // Without an animation there is no onComplete, and the game would wait for an answer that was
    // never asked for.
    if (!can) ask();
}

void FarmBonusGame::grow(const BonusAnswer& answer) {
    constexpr float kUntilBlue = 1.6f, kUntilYellow = 2;
    const BonusThing& last = answer.selected_btns.back();
    const Plant& plant = plantOf(last);
    Node& plot = part("earth" + last.btn_name);
    Node& seed = partOf(plot, "seed");
    seed.stopAllActions();
    seed.setOpacity(0);
    for (const char* sound : plant.sounds) {
        if (sound) playSound(sound);
    }
    // The still plant remains hidden here. It lends its place to the skeleton and to the lights,
    // and appears when showField() draws the new board.
    Node& place = partOf(plot, "zhiwu");
    if (plant.skeleton) {
        UISpineAnimationMgr::getInstance().createAnimationToParent(&plot, {.skeleton = plant.skeleton,
                                                                           .name = "spine",
                                                                           .animation = "grow",
                                                                           .position = place.position(),
                                                                           .scale = 0.89});
    }
    // The new pick is already in the answer, so this is the level after it, and the light below is
    // that level's.
    const int level = levelOf(answer);
    float extra = 0;
    if (last.type == kGolden && last.value > 0) {
        // The label's 1 + 0.3 + 0.3 s end at 1.6 s, when the lights set off for the counter. They
        // fly for the default 1 s of a Flight and land at 2.6 s, which is extra + 1, as the bar's
        // action begins.
        extra = kUntilBlue;
        auto& more = partOf<BitmapText>(plot, "fenshu");
        more.setText("+" + std::to_string(last.value));
        more.setZOrder(100);
        more.runAction(act::sequence({act::delay(1), act::fadeIn(0.3f), act::fadeOut(0.3f)}));
        fly(*this, {"farm_par_blue01.plist", more.worldPosition(), part("kettlenumber").worldPosition(),
                    kUntilBlue, 50});
    } else if (last.type >= kFirstGood) {
        // The lights leave after 1 s and fly for 1 s, so they arrive at 2 s, when the level's
        // light flares up. The bar grows from 3 s on, after that light has gone out.
        extra = kUntilYellow;
        Node& light = part("light", level);
        fly(*this, {"farm_par_yellow01.plist", place.worldPosition(), light.worldPosition(), 1, 50});
        light.runAction(act::sequence({act::delay(kUntilYellow), act::fadeIn(0.3f), act::fadeOut(0.3f)}));
    }
    part("jindutiao")
        .runAction(act::sequence({act::delay(extra + 1), act::scaleTo(0.5f, 1, barScale(level))}));
    // The bar needs 0.5 s from extra + 1, so it is finished exactly now. A bad plant leaves extra
    // at 0 and the board is rebuilt after 1.5 s.
    rebuildAfter(extra + 1.5f, answer);
}

void FarmBonusGame::showEnd(const BonusAnswer& answer) {
    const auto isShown = [this](int n) { return partOf(part("earth", n), "zhiwu").opacity() > 0; };
    answer.eachLeft(kPlots, isShown, [this](int n, const BonusThing& thing) {
        auto& plant = partOf<ImageView>(part("earth", n), "zhiwu");
        plant.setPicture(plantOf(thing).picture, PictureSource::Frame);
        plant.setGrey(true);
        // The seed fades out during the first 0.5 s, then the grey plant fades in until 1.5 s.
        plant.runAction(act::sequence({act::delay(0.5f), act::fadeIn(1)}));
        partOf(part("earth", n), "seed").runAction(act::fadeOut(0.5f));
    });
    // With nothing left to uncover, the wait is 2 s instead of 4. The result shows the prize of
    // the level reached, not the answer's total.
    after(answer.tobeshow_btns.empty() ? 2 : 4,
          [this, answer] { showResult(prize(levelOf(answer)), answer.bets); });
}
