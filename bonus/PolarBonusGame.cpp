/*
 * Runs a bonus board on which the player asks penguins for factors that multiply his money.
 * creatBg builds the board and replays the picks already in answer_. After that a press goes
 * through touchCallback to pick, and answered takes the new penguins, lets the last one's number
 * fly to the result and ends in checkIsEnd, which either frees the board again or starts collect,
 * restShow and settlement. Two things are shared by these steps: factor_, the running sum, and the
 * visibility of a penguin's area, which marks whether it can still be taken.
 */
#include "bonus/PolarBonusGame.h"

#include "common/CommonHelper.h"
#include "engine/Actions.h"
#include "engine/LayoutFile.h"
#include "net/MoneyPool.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Modal.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"

using namespace engine;
using skeleton::SkeletonAnimation;

namespace {

// An answer with a number keeps the board locked for 2 + 0.5 = 2.5 seconds while it waits and
// flies. The end figure comes 1 + 3 = 4 seconds after collect begins.
constexpr float kThinks = 2, kFlies = 0.5f, kCollects = 1, kStays = 3;  // seconds
// The widths that the winnings must fit into: the first on the board, the second on the end
// figure.
constexpr float kCoinsRoom = 460, kWinRoom = 400;

}  // namespace

// Returns false as soon as a node that the later steps use without a check is absent from the
// layout. A penguin's figure may be null, so touchCallback tests it.
bool PolarBonusGame::creatBg() {
    root_ = loadLayout("res/polarbonusgame/polarbonusgame.csb");
    coinsBack_ = root_ ? root_->findByName("coins_bg") : nullptr;
    coins_ = root_ ? root_->findByName<BitmapText>("coins_num") : nullptr;
    result_ = root_ ? root_->findByName<BitmapText>("multiply_result") : nullptr;
    if (!coinsBack_ || !coins_ || !result_) return false;
    playSound("sound/dog_reel_start.mp3");
    SoundMgr::getInstance().playMusic("sound/dog_win_bgm.mp3");
    dim(*this);
    root_->setPosition(size().width / 2, size().height / 2 + 100);
    addChild(root_);
    for (BitmapText* number : {coins_, result_})
        number->setZOrder(1);  // before a penguin that jumps
    for (size_t i = 0; i < penguins_.size(); ++i) {
        const std::string name = "penguin_" + std::to_string(i + 1);
        Penguin& penguin = penguins_[i];
        penguin.area = root_->findByName<Widget>(name + "_pic");
        penguin.label = root_->findByName<BitmapText>(name + "_num");
        if (!penguin.area || !penguin.label) return false;
        penguin.label->setZOrder(1);
        penguin.figure = UISpineAnimationMgr::getInstance().createAnimationToParent(
            root_, {.skeleton = "spine_bonus_polar_penguin",
                    .animation = "breath",
                    .loop = true,
                    .position = penguin.area->position() - Vec2{0, 75}});
        onPressed(
            *penguin.area, [this, i] { touchCallback(i); }, "sound/polar_bonus_tap.mp3");
    }
    // The money must be set before showResult multiplies it. Picks made before the board was built
    // are taken without any flight, so the sum and the hidden areas match a game played up to this
    // point.
    money_ = answer_.money;
    for (const BonusThing& thing : answer_.selected_btns)
        take(thing);
    showResult();
    return true;
}

// For a game that is over when the board is built. The others must be written before the areas are
// hidden, because untaken finds nothing behind a hidden area.
bool PolarBonusGame::showEnded() {
    if (!creatBg()) return false;
    showOthers();
    for (const Penguin& penguin : penguins_)
        penguin.area->setVisible(false);  // nobody can be asked any more
    collect();
    return true;
}

// Locks all penguins until checkIsEnd frees them, so a second press can't come between a pick and
// the end of its flight. Penguins are numbered from 1 in a pick and from 0 in the array.
void PolarBonusGame::touchCallback(size_t index) {
    enableBtn(false);
    if (penguins_[index].figure) penguins_[index].figure->setAnimation(0, "select", true);
    pick(static_cast<int>(index) + 1);
}

void PolarBonusGame::enableBtn(bool enabled) {
    for (const Penguin& penguin : penguins_)
        penguin.area->setTouchable(enabled);
}

// The button's name is its number: "7" gives index 6. "0" gives -1, which turns into a huge size_t
// and fails the same range test as "8" does.
PolarBonusGame::Penguin* PolarBonusGame::untaken(const BonusThing& thing) {
    const auto index = static_cast<size_t>(Common::CommonHelper::String2Int(thing.btn_name) - 1);
    return index < penguins_.size() && penguins_[index].area->visible() ? &penguins_[index] : nullptr;
}

// Hiding the area is what marks a penguin as taken, so the same thing can be passed again without
// being added twice. A thing of type 0 or less takes the penguin but leaves factor and label
// alone. Starting from 1, the values 2 and 3 make 1 + 2 + 3 = 6.
PolarBonusGame::Penguin* PolarBonusGame::take(const BonusThing& thing) {
    Penguin* penguin = untaken(thing);
    if (!penguin) return nullptr;
    penguin->area->setVisible(false);
    if (thing.type <= 0) return penguin;
    factor_ += thing.value;
    penguin->label->setText("X" + std::to_string(thing.value));
    return penguin;
}

// Apart from take, since answered changes factor_ at once while the board shows the new sum when
// the number has arrived.
void PolarBonusGame::showResult() {
    result_->setText("X" + std::to_string(factor_));
    coins_->setText(won());
    fitWidth(*coins_, kCoinsRoom);
}

std::string PolarBonusGame::won() const { return Common::CommonHelper::WholeDigitsText(money_ * factor_); }

// The list may repeat penguins that were taken earlier. take returns null for those, so asked ends
// as the last one that is new. With nothing new, or nothing written on its label, there is nothing
// to fly and the game goes straight on.
void PolarBonusGame::answered() {
    const Penguin* asked = nullptr;
    for (const BonusThing& thing : answer_.selected_btns) {
        if (const Penguin* one = take(thing)) asked = one;
    }
    if (!asked || asked->label->text().empty()) return checkIsEnd();
    flash("polar_m_dianji1_1_%d.png", 30, asked->label->position());
    fly(*asked);
}

// What it said flies to the others.
void PolarBonusGame::fly(const Penguin& penguin) {
    // A copy of the label flies, and the label itself stays with its penguin. It starts where the
    // area is, whose position still counts although take has hidden it.
    Label* said = addText(*root_, penguin.label->text(), "slots_sword_morecoins.fnt",
                          penguin.area->position(), 1, {0.5f, 0.5f}, 1002);
    said->setVisible(false);
    said->runAction(act::sequence({act::delay(kThinks), act::show(), act::moveTo(kFlies, result_->position()),
                                   act::call([this] {
                                       playSound("sound/polar_bonus_collect.mp3");
                                       flash("polar_m_dianji2_1_%d.png", 41, result_->position());
                                       showResult();
                                       checkIsEnd();
                                   }),
                                   act::removeSelf()}));
}

// Every way out of answered leads here, directly or after the flight; otherwise the penguins would
// stay locked.
void PolarBonusGame::checkIsEnd() { answer_.is_end ? collect() : enableBtn(true); }

// The factor shrinks into the winnings while the field behind them grows. restShow waits until
// that has been seen for a while.
void PolarBonusGame::collect() {
    playSound("sound/polar_bonus_get.mp3");
    coinsBack_->runAction(act::scaleTo(kCollects, 2));
    result_->runAction(
        act::sequence({act::spawn({act::moveTo(kCollects, coins_->position()), act::scaleTo(kCollects, 0),
                                   act::fadeOut(kCollects)}),
                       act::call([this] { flash("polar_m_dianji3_1_%d.png", 45, coins_->position()); }),
                       act::delay(kStays), act::call([this] { restShow(); })}));
}

// Writes labels but doesn't hide the areas or touch factor_, so it can run again without changing
// the win.
void PolarBonusGame::showOthers() {
    for (const BonusThing& thing : answer_.tobeshow_btns) {
        if (const Penguin* penguin = untaken(thing))
            penguin->label->setText("X" + std::to_string(thing.value));
    }
}

void PolarBonusGame::restShow() {
    showOthers();
    playSound("sound/polar_bonus_over.mp3");
    auto* figure = UISpineAnimationMgr::getInstance().createAnimationToParent(
        this, {.skeleton = "spine_bonus_polar_end",
               .animation = "start",
               .then = "breath",
               .position = {size().width / 2, size().height / 2},
               .z = 20,
               .onComplete = [this](SkeletonAnimation* it, int) {
                   // The other animations of the figure complete as well, so the name is checked:
                   // the game settles after "over", which the button starts.
                   if (it->currentAnimation() == "over") settlement();
               }});
    // Without the figure there is no button to press, so the game settles at once instead of
    // waiting for it.
    if (!figure) return settlement();
    // The number and the button hang on the figure's bones and are made when its animation reports
    // "finish". A bone that isn't found puts them at the figure's origin.
    figure->onEvent([this, figure](int, const std::string& event) {
        if (event != "finish") return;
        const auto at = [figure](const char* bone) { return figure->bonePosition(bone).value_or(Vec2{}); };
        Label* money =
            addText(*figure, won(), "slots_polar_freespin_blue.fnt", at("money_bz"), 0.3f, {0.5f, 0.5f}, 100);
        fitWidth(*money, kWinRoom);
        auto* button = Button::create("game_scene_polar_chess_bonusgame_backtogame_btn_up.png",
                                      "game_scene_polar_chess_bonusgame_backtogame_btn_down.png", {},
                                      PictureSource::Frame);
        button->setName("PolarBackToGame");
        button->setPosition(at("button_bz"));
        figure->addChild(button, 100);
        onPressed(
            *button,
            [figure, button] {
                // Locked first, so a second press can't start "over" anew and delay the
                // settlement.
                button->setTouchable(false);
                figure->setAnimation(0, "over", false);
                fadeParts(*figure, 1.0f / 3);
            },
            "sound/bet_click.mp3");
    });
}

void PolarBonusGame::settlement() {
    finish();
    postMoney(MONEY_COLLECT);
    close();
}

// Plays numbered frames from 1 on, above the board but one layer below the flying number at 1002.
void PolarBonusGame::flash(const char* frames, int count, Vec2 place) {
    UISpriteFrameAnimationMgr::getInstance().create(
        root_,
        {.format = frames, .end = count, .name = "ClickOne", .start = 1, .position = place, .z = 1001});
}
