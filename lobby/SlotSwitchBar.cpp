/*
 * Shows a setting's caption over a button whose face is read from the setting itself. A press sets
 * the opposite value, then reads it back, so the face follows what was really kept.
 */
#include "lobby/SlotSwitchBar.h"

#include "presentation/Modal.h"

using namespace engine;

bool SlotSwitchBar::init() {
    addChild(ImageView::create(setting_.caption, PictureSource::Frame), 3);
    button_ = Button::create();
    button_->setName(std::string(setting_.name) + "SwitchButton");
    button_->setPosition(0, -25);
    addChild(button_, 2);
    showState();
    onPressed(*button_, [this] {
        setting_.set(!setting_.isOn());
        showState();
    });
    return true;
}

void SlotSwitchBar::showState() {
    const char* face = setting_.isOn() ? "game_menu_button_on.png" : "game_menu_button_off.png";
    button_->setPictures(face, face, face, PictureSource::Frame);
}
