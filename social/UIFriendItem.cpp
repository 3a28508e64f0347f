#include "social/UIFriendItem.h"

#include <algorithm>

#include "common/ResourceCache.h"
#include "presentation/Pictures.h"

using namespace engine;
using Common::SpriteFactory;

UIFriendItem* UIFriendItem::create(const Look& look) {
    auto* item = make<UIFriendItem>();
    item->setLook(look);
    return item;
}

void UIFriendItem::setLook(const Look& look) {
    look_ = look;
    setPicture(look.board, PictureSource::Frame);
    if (frame_) frame_->setPicture(SpriteFactory::GenResName(look.frame));
}

void UIFriendItem::addPhoto(const std::string& url, float x, float side, int guestIcon) {
    const Vec2 place{x, size().height / 2};
    Node* photo = roundPhoto(url == "null" ? "" : url, side / 2,
                             "game_guestphoto_" + std::to_string(guestIcon) + "_small.png");
    photo->setPosition(place);
    addChild(photo, 1);
    frame_ = ImageView::create(SpriteFactory::GenResName(look_.frame));
    frame_->setScale(1.1f * side / frame_->size().height);
    frame_->setPosition(place);
    addChild(frame_, 2);
}

float UIFriendItem::addLine(const std::string& text, float fontSize, Vec2 place, float room) {
    Label* line = Label::create(text, "fonts/arial.ttf", fontSize);
    line->setAnchor({0, 0.5f});
    line->setPosition(place.x * size().width, place.y * size().height);
    line->setScale(std::min(1.0f, room / std::max(1.0f, line->size().width)));
    addChild(line, 1);
    return line->position().x + line->size().width * line->scale();
}

void showInList(ScrollView& list, std::span<UIFriendItem* const> items, int columns) {
    if (items.empty()) return list.setInnerSize(list.size());
    const float height = items[0]->size().height, gap = height / 6, step = height + gap;
    const auto lines = static_cast<float>((items.size() + columns - 1) / columns);
    const float inner = std::max(lines * step + gap, list.size().height);
    list.setInnerSize({list.size().width, inner});
    for (size_t i = 0; i < items.size(); ++i) {
        const auto column = static_cast<float>(i % columns), line = static_cast<float>(i / columns);
        items[i]->setPosition(list.size().width * (column + 0.5f) / static_cast<float>(columns),
                              inner - gap - height / 2 - line * step);
    }
    list.scrollToTop();
}
