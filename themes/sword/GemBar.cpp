/*
 * Builds a drawer from one board that carries three groups of gem slots, the jackpots' texts above
 * them and a handle. raise, lower and a press of the handle all move it through slide, which flips
 * isLow_ with each move. The move is relative, so the flag and the place agree only while nothing
 * else shifts the board.
 */
#include "themes/sword/GemBar.h"

#include "engine/Actions.h"
#include "presentation/Modal.h"
#include "presentation/Pictures.h"

using namespace engine;

namespace {

const std::string kPictures = "game_scene_sword_chess_";

// Places are counted from the bar's lower left corner.
struct Jackpot {
    const char* label;
    float left;
    int gems;
};
// This order numbers the gems, which slot() counts from 1: minor has 1 to 5, major 6 to 8, super 9
// to 11.
constexpr Jackpot kJackpots[] = {{"minor", 25, 5}, {"major", 435, 3}, {"super", 845, 3}};
constexpr float kUpper = 73, kLower = 23;  // heights of its two rows
constexpr float kSlots = 46;               // so much of it is always seen
constexpr float kLabelX = 75, kTextX = 268, kGemsX = 200, kGemWidth = 52, kGemScale = 0.6f;
constexpr float kHandleX = 1280;

}  // namespace

bool GemBar::init() {
    board_ = ImageView::create(kPictures + "botbar_bg2.png", PictureSource::Frame);
    // The anchor lies 46 above the lower edge, so in the raised place that strip hangs below the
    // bar's own position.
    board_->setAnchor({0.5f, kSlots / board_->size().height});
    addChild(board_, 0, "BonusBg");
    for (int jackpot = 0; jackpot < 3; ++jackpot)
        addJackpot(jackpot);

    const std::string back = kPictures + "botbar_button_bg.png";
    handle_ = Button::create(back, back, back, PictureSource::Frame);
    handle_->setPosition(kHandleX, kLower);
    board_->addChild(handle_, 2, "ShowHide");
    const Vec2 middle{handle_->size().width / 2, handle_->size().height / 2};
    arrow_ = addView(*handle_, kPictures + "botbar_button_arrow.png", middle);
    arrow_->setRotation(180);
    onPressed(*handle_, [this] { slide(); });
    return true;
}

void GemBar::addJackpot(int index) {
    const Jackpot& jackpot = kJackpots[index];
    addPicture(*board_, kPictures + "botbar_" + jackpot.label + ".png", {jackpot.left + kLabelX, kUpper});
    texts_[index] = BitmapText::create("", "slots_bigbonus_golden.fnt");
    texts_[index]->setPosition(jackpot.left + kTextX, kUpper);
    board_->addChild(texts_[index], 1);
    for (int gem = 0; gem < jackpot.gems; ++gem) {
        // Centres the row: five gems stand -2 to 2 widths from the middle, so the minor ones run
        // from x = 121 to 329.
        const float fromMiddle = static_cast<float>(gem) - static_cast<float>(jackpot.gems - 1) / 2;
        const Vec2 place{jackpot.left + kGemsX + fromMiddle * kGemWidth, kLower};
        const std::string picture = kPictures + "collect_diamond" + std::to_string(index + 1);
        addView(*board_, picture + "_black.png", place, 0)->setScale(kGemScale);
        slots_.push_back(addView(*board_, picture + ".png", place, 1));
        slots_.back()->setScale(kGemScale);
        slots_.back()->setVisible(false);
    }
}

void GemBar::raise() {
    if (!isLow_) return;
    handle_->setTouchable(false);
    slide();
}

void GemBar::lower() {
    handle_->setTouchable(true);
    // A bar that was already up when the spin began comes down too.
    if (!isLow_) slide();
}

void GemBar::slide() {
    const float way = board_->size().height / 2 - 10;
    board_->runAction(act::exponentialOut(act::moveBy(0.25f, {0, isLow_ ? way : -way})));
    arrow_->stopAllActions();
    // Sets the exact angle of the old state first, as a turn cut short would leave a crooked one.
    // Going up it turns from 0 to 180, going down from 180 to 360.
    arrow_->setRotation(isLow_ ? 0 : 180);
    arrow_->runAction(act::exponentialOut(act::rotateBy(0.5f, 180)));
    isLow_ = !isLow_;
}
