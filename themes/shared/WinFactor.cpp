/*
 * Keeps the badges hidden until show writes one factor on all of them; hide leaves that factor
 * readable through factor().
 */
#include "themes/shared/WinFactor.h"

#include "presentation/Pictures.h"

void WinFactor::addBadge(engine::Node& panel, const Badge& badge) {
    auto* picture = addPicture(panel, badge.picture, badge.place, {0.5f, 0.5f}, 100);
    // A badge whose picture can't be made is left out, so show and hide meet no null picture.
    if (!picture) return;
    const engine::Vec2 place{picture->size().width * badge.textPlace.x,
                             picture->size().height * badge.textPlace.y};
    auto* text = addText(*picture, "", badge.font, place, badge.textScale);
    badges_.push_back({picture, text, badge.words});
    picture->setVisible(false);
}

void WinFactor::show(int factor) {
    factor_ = factor;
    for (const Shown& badge : badges_) {
        badge.text->setText(badge.words + std::to_string(factor));
        badge.picture->setVisible(true);
    }
}

void WinFactor::hide() {
    for (const Shown& badge : badges_)
        badge.picture->setVisible(false);
}
