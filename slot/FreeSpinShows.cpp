// How most machines tell of free spins that were won and how many coins they brought.

#include "common/CommonHelper.h"
#include "common/DataPool.h"
#include "engine/Actions.h"
#include "presentation/Modal.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"
#include "slot/SpinPanel.h"

using namespace engine;
using Common::CommonHelper;
using skeleton::SkeletonAnimation;

namespace {

constexpr const char* kFont = "slots_yellow_black.fnt";
constexpr float kWordsFade = 0.3f;  // seconds
constexpr float kButtonAfter = 2;   // seconds, so that nobody taps the total away unseen

// The figure that opens a screen. Its events "par01" and "par02" throw stars.
SkeletonAnimation* addFigure(Node& layer, const std::string& name, const std::string& stars, Vec2 place,
                             std::function<void(SkeletonAnimation*)> played) {
    // played runs whenever an animation of the figure completes, so it has to ask which one that
    // was.
    auto* figure = UISpineAnimationMgr::getInstance().createAnimationToParent(
        &layer, {.skeleton = name,
                 .animation = "start",
                 .position = place,
                 .z = 20,
                 .onComplete = [played = std::move(played)](SkeletonAnimation* it, int) { played(it); }});
    // Callers take null as a sign to go on without the show.
    if (!figure) return nullptr;
    // With "freespin_" as stars, the event "par01" throws "freespin_par01_once".
    figure->onEvent(
        [figure, stars](int, const std::string& event) { addSpray(*figure, stars + event + "_once"); });
    return figure;
}

// The words come and go with the figure.
void fadeWords(Node& parent, bool come) {
    // Reaches only the children that are there at the call, so the words have to be added before
    // they are faded in. The figure is left out, since it has animations of its own for coming and
    // going.
    for (const Ptr<Node>& word : parent.children()) {
        if (dynamic_cast<const SkeletonAnimation*>(word.get())) continue;
        if (come) word->setOpacity(0);
        word->runAction(come ? act::fadeIn(kWordsFade) : act::fadeOut(kWordsFade));
    }
}

// Plays the figure's "end" while the words and then the whole layer fade, and calls next last. The
// layer starts 0.1 s late: with an "end" of 1 s, next comes after 1.1 s.
void leave(Node& layer, SkeletonAnimation* figure, SpinPanel::Next next) {
    figure->setAnimation(0, "end", false);
    fadeWords(layer, false);
    const float seconds = figure->animationSeconds("end");
    // It is dark until the figure has almost gone.
    layer.runAction(act::sequence({act::delay(0.1f), act::fadeOut(seconds), act::call(std::move(next))}));
}

// Shows the number of spins just won and closes by itself, without a touch: "start", then "breath"
// once, then leave.
void showWon(Node& layer, SpinPanel::Next next) {
    const auto result = Common::kept<ST_SpinResultInfo_V2>();
    const Size screen = layer.size();
    const auto played = [&layer, next](SkeletonAnimation* figure) {
        // Read once, before the animation is changed. Asked again after the first branch, it would
        // be "breath" already and the screen would leave at once. The "end" that leave plays
        // matches neither branch.
        const std::string done = figure->currentAnimation();
        if (done == "start") figure->setAnimation(0, "breath", false);
        if (done == "breath") leave(layer, figure, next);
    };
    // Here next is still needed, which is why played holds a copy. Without a figure no words are
    // put up and the game goes on at once.
    if (!addFigure(layer, "spine_freespins", "freespin_", {screen.width / 2, screen.height * 0.65f}, played))
        return next();
    const Vec2 place{screen.width / 2, screen.height * 0.35f};
    addPicture(layer, "game_congrats_freespins_youwinfreespins_text.png", place, {0.5f, 0.5f}, 100);
    // At the same place as the picture and one step above it, so that the number isn't covered.
    addText(layer, std::to_string(result.freeSpin_cur), kFont, place, 0.5f, {0.5f, 0.5f}, 101);
    fadeWords(layer, true);
}

}  // namespace

// Plays one animation in the middle of the layer and calls over when it completes. If it returns
// null, over has not been called and the caller must go on by itself.
SkeletonAnimation* SpinPanel::playOnDark(Node& layer, const std::string& skeleton,
                                         const std::string& animation, Next over) {
    auto* figure = UISpineAnimationMgr::getInstance().createAnimationToParent(
        &layer, {.skeleton = skeleton,
                 .animation = animation,
                 .position = {layer.size().width / 2, layer.size().height / 2},
                 .z = 20,
                 .onComplete = [over = std::move(over)](SkeletonAnimation*, int) { over(); }});
    if (!figure) return nullptr;
    // Starts the fade so that it ends with the animation: one of 2 s begins to fade at 1.7 s. It
    // is the children of the figure that fade here, not those of the layer.
    layer.runAction(act::sequence(
        {act::delay(figure->animationSeconds(animation) - kWordsFade), act::call([&layer, figure] {
             fadeWords(*figure, false);
             lighten(layer, kWordsFade);
         })}));
    return figure;
}

void SpinPanel::playFreeSpinSounds() {
    playSound("sound/vocie_man_free_spin.mp3");
    // A theme with its own sound has the room's name and "_" in front of the file name; the others
    // share "free_spin.mp3".
    playSound("sound/" + (theme_.sounds.ownFreeSpin ? room_.room_name + "_" : "") + "free_spin.mp3");
    SoundMgr::getInstance().playMusic("sound/" + room_.room_name + "_win_bgm.mp3");
}

void SpinPanel::playMoreSpinSounds() {
    playSound("sound/vocie_man_more_spin.mp3");
    playSound("sound/" + (theme_.sounds.ownMoreSpin ? room_.room_name + "_" : "") + "more_spin.mp3");
}

void SpinPanel::freeSpinStartUIHandle(Node& layer, Next next) {
    playFreeSpinSounds();
    showWon(layer, std::move(next));
}

void SpinPanel::freeSpinMoreUIHandle(Node& layer, Next next) {
    playMoreSpinSounds();
    showWon(layer, std::move(next));
}

// Shows the totals of the series and, unlike showWon, stays until the button is pressed. Without a
// figure there are neither totals nor a button, and next is called at once.
void SpinPanel::freeSpinEndUIHandle(Node& layer, Next next) {
    const auto result = Common::kept<ST_SpinResultInfo_V2>();
    const Size screen = layer.size();
    // x counts from the middle of the screen, y is a fraction of its height.
    const auto at = [&](float x, float y) { return Vec2{screen.width / 2 + x, screen.height * y}; };
    auto* figure = addFigure(layer, "spine_great", "great_", at(0, 0.7f), [](SkeletonAnimation* it) {
        // Loops, since only the press of the button ends this screen.
        if (it->currentAnimation() == "start") it->setAnimation(0, "breath", true);
    });
    if (!figure) return next();
    playSound("sound/free_spin.mp3");

    constexpr Vec2 kMiddle{0.5f, 0.5f};
    addPicture(layer, "game_congrats_freespins_youwin_text.png", at(-400, 0.5f), kMiddle, 100);
    addPicture(layer, "game_congrats_freespins_coinsin_text.png", at(400, 0.5f), kMiddle, 100);
    addPicture(layer, "game_congrats_freespins_text.png", at(0, 0.225f), kMiddle, 100);
    addText(layer, std::to_string(result.freespin_num_all), kFont, at(0, 0.325f), 0.5f, kMiddle, 100);
    constexpr float kBetweenWords = 330;
    Label* coins = addText(layer, CommonHelper::WholeDigitsText(result.freespin_money), kFont, at(0, 0.5f),
                           0.5f, kMiddle, 100);
    // Fitted while it still shows the full sum, before countUp starts, so the scale suits the
    // final figure.
    fitWidth(*coins, kBetweenWords);
    countUp(*coins, result.freespin_money, 1, CommonHelper::WholeDigitsText);
    // Called before the button is added, which therefore keeps its own, later fade. When the
    // screen leaves, the button fades with the words.
    fadeWords(layer, true);

    Button* button = Button::create("game_btn_backtogame_up.png", "game_btn_backtogame_down.png",
                                    "game_btn_backtogame_down.png", PictureSource::Frame);
    button->setName("FreeSpinsBackToGame");
    button->setPosition(at(0, 0.1f));
    button->setOpacity(0);
    // Can't be pressed while it is unseen; it is enabled after 2 + 0.2 = 2.2 s.
    button->setEnabled(false);
    button->runAction(act::sequence(
        {act::delay(kButtonAfter), act::fadeIn(0.2f), act::call([button] { button->setEnabled(true); })}));
    onPressed(*button, [&layer, button, figure, next] {
        // Only the first press counts: another would start leave, and with it next, a second time.
        button->setEnabled(false);
        leave(layer, figure, next);
    });
    layer.addChild(button, 100);
}
