/*
 * Shows a popup with two buttons and a countdown, and reports the choice through the two callbacks
 * it was given. init builds the parts and starts the updates, and update counts down and declines
 * when the time is up. Pressing a button doesn't stop the countdown, so the owner has to remove
 * the layer in either callback, or declined_ still follows.
 */
#include "bonus/SecondChanceOffer.h"

#include "engine/Widgets.h"
#include "presentation/Modal.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"

using namespace engine;

SecondChanceOffer::SecondChanceOffer(std::optional<std::string> price, std::function<void()> taken,
                                     std::function<void()> declined)
    : ColorLayer({0, 0, 0, 210}),
      price_(std::move(price)),
      taken_(std::move(taken)),
      declined_(std::move(declined)) {}

bool SecondChanceOffer::init() {
    swallowTouches(*this);
    const auto add = [this](Node* node, float x, float y, int z) {
        addChild(node, z);
        node->setNormalizedPosition({x, y});
    };
    const auto picture = [](const char* name) { return ImageView::create(name, PictureSource::Frame); };
    // No price means that the player already has a chance: another background, font and sound, and
    // "Use" in place of the price.
    const bool isFree = !price_;
    add(picture(isFree ? "game_double_secondchances_popup_bg2.png"
                       : "game_double_secondchances_popup_bg1.png"),
        0.5f, 0.5f, 1);

    Button* take = Button::create("game_btn_greennormal_up.png", "game_btn_greennormal_down.png", {},
                                  PictureSource::Frame);
    take->setName("SecondChanceTake");
    onPressed(*take, [this] { taken_(); });
    add(take, 0.5f, 0.3f, 2);
    Label* text = Label::createWithBitmapFont(isFree ? "slots_white_black.fnt" : "slots_white.fnt",
                                              price_.value_or("Use"));
    // The text may take up 65 percent of the button's width, so a long price is made smaller.
    fitWidth(*text, isFree ? 0.25f : 0.4f, 0.65f * take->size().width);
    take->addChild(text);
    text->setNormalizedPosition({0.5f, 0.57f});

    Button* close =
        Button::create("game_btn_close1_up.png", "game_btn_close1_down.png", {}, PictureSource::Frame);
    close->setName("SecondChanceClose");
    onPressed(*close, [this] { declined_(); });
    add(close, 0.775f, 0.75f, 2);

    add(picture("game_double_secondchances_popup_circle.png"), 0.5f, 0.5f, 3);
    seconds_ = Label::createWithBitmapFont("slots_freespinyellow_glow.fnt", "10");
    seconds_->setScale(0.6f);
    add(seconds_, 0.5f, 0.5f, 120);
    if (isFree) playSound("sound/vocie_double_chance.mp3");
    scheduleUpdate();
    return true;
}

// Counts in real time, so the speed doesn't depend on the frame rate. The sound comes about once a
// second.
void SecondChanceOffer::update(float elapsed) {
    left_ -= elapsed;
    sinceTick_ += elapsed;
    if (sinceTick_ >= 1) {
        sinceTick_ = 0;
        playSound("sound/double_end.mp3");
    }
    if (left_ <= 0) {
        // The updates stop before the callback, and nothing of this object is used after it,
        // because the owner may remove the layer there.
        unscheduleUpdate();
        return declined_();
    }
    // Fractions are cut off: 9.98 shows 9, and the last second shows 0.
    seconds_->setText(std::to_string(static_cast<int>(left_)));
}
