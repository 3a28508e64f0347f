/*
 * Builds one entry of a list of people, a board picture with a round photo, an optional frame and
 * lines of text, and lays finished entries out in a scroll view. setLook has to run before
 * addPhoto, because the photo takes its frame from the stored look. The frame is remembered
 * afterwards, so that a later setLook can change its picture in place.
 */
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

ImageView* addPortrait(Node& board, const Portrait& portrait, Vec2 place, float side) {
    Node* photo = roundPhoto(portrait.url == "null" ? "" : portrait.url, side / 2,
                             "game_guestphoto_" + std::to_string(portrait.guestIcon) + "_small.png");
    photo->setPosition(place);
    board.addChild(photo, 1);
    if (!portrait.frame) return nullptr;
    ImageView* frame = ImageView::create(SpriteFactory::GenResName(portrait.frame));
    // Fitted by height alone, so a frame that isn't square keeps its proportions.
    frame->setScale(side / frame->size().height);
    frame->setPosition(place);
    board.addChild(frame, 2);
    return frame;
}

void UIFriendItem::addPhoto(const std::string& url, float x, float side, int guestIcon) {
    frame_ = addPortrait(*this, {url, guestIcon, look_.frame}, {x, size().height / 2}, side);
}

float UIFriendItem::addLine(const std::string& text, float fontSize, Vec2 place, float room) {
    const Label* line =
        addWords(*this, text, fontSize, {place.x * size().width, place.y * size().height}, room);
    // size() doesn't include the scale, which is below 1 where the text had to be shrunk into its
    // room.
    return line->position().x + line->size().width * line->scale();
}

void showInList(ScrollView& list, std::span<UIFriendItem* const> items, int columns) {
    if (items.empty()) return list.setInnerSize(list.size());
    const float height = items[0]->size().height, gap = height / 6, step = height + gap;
    // Rounded up, so that a last line that isn't full still counts: 5 items in 2 columns make (5 +
    // 1) / 2 = 3 lines.
    const auto lines = static_cast<float>((items.size() + columns - 1) / columns);
    const float inner = std::max(lines * step + gap, list.size().height);
    list.setInnerSize({list.size().width, inner});
    for (size_t i = 0; i < items.size(); ++i) {
        const auto column = static_cast<float>(i % columns), line = static_cast<float>(i / columns);
        // Heights count from the bottom. Items 60 high have a gap of 10 and a step of 70, so 3
        // lines need 220 and their middles stand at 180, 110 and 40.
        items[i]->setPosition(list.size().width * (column + 0.5f) / static_cast<float>(columns),
                              inner - gap - height / 2 - line * step);
    }
    list.scrollToTop();
}
