/*
 * Builds the dots anew at each call and centres them on the node: three pages with a gap of 30
 * give dots at -30, 0 and 30.
 */
#include "lobby/PageDots.h"

#include "engine/Widgets.h"

using namespace engine;

void PageDots::show(size_t pages, size_t current) {
    removeAllChildren();
    for (size_t i = 0; pages > 1 && i < pages; ++i) {
        const char* picture = i == current ? "game_lobby_banner_dot1.png" : "game_lobby_banner_dot2.png";
        ImageView* dot = ImageView::create(picture, PictureSource::Frame);
        dot->setPosition(gap_ * (static_cast<float>(i) - static_cast<float>(pages - 1) / 2), 0);
        addChild(dot);
    }
}
