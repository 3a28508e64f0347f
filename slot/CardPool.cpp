/*
 * Keeps the sprites that reels have given back and hands out the last one parked first, making a
 * new one only when none is spare. A parked sprite stays a hidden child of its old reel until take
 * moves it, and paint shows it again.
 */
#include "slot/CardPool.h"

#include "engine/SpriteFrame.h"

using namespace engine;

CardPool::CardPool(const ST_RoomInfo& room) {
    for (const auto& [symbol, name] : room.res_info.card_pics) {
        if (auto* frame = FrameCache::instance().find(name)) pictures_.emplace(symbol, frame);
    }
}

Ptr<Sprite> CardPool::take(Node& reel) {
    Ptr<Sprite> card;
    if (spare_.empty()) {
        card = Sprite::create();
    } else {
        card = spare_.back();
        spare_.pop_back();
    }
    // Back on the same reel it needs no move. Otherwise card holds the sprite while it has no
    // parent.
    if (card->parent() == &reel) return card;
    card->removeFromParent();
    reel.addChild(card.get());
    return card;
}

void CardPool::paint(Sprite& card, int symbol) const {
    const auto picture = pictures_.find(symbol);
    card.setVisible(picture != pictures_.end());
    if (picture != pictures_.end()) card.setFrame(picture->second.get());
}

void CardPool::park(Sprite& card) {
    card.setVisible(false);
    card.removeAllChildren();
    card.stopAllActions();
    card.setScale(1);
    card.setOpacity(255);
    card.setZOrder(0);
    spare_.emplace_back(&card);
}
