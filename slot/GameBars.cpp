/*
 * Looks a widget up by name at each call and does nothing if there is none.
 */
#include "slot/GameBars.h"

#include "common/UIManger.h"

void setText(const char* name, const std::string& text) {
    if (auto* label = Common::widget<engine::BitmapText>(name)) label->setText(text);
}

void enable(const char* name, bool enabled) {
    if (engine::Widget* button = Common::widget(name)) button->setEnabled(enabled);
}
