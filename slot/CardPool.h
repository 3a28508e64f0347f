#pragma once

#include <map>
#include <vector>

#include "engine/Sprite.h"
#include "net/RoomRecords.h"

// The symbols' pictures of a machine, shared by all its reels: what leaves one window is taken by the next
// reel that needs a picture.
class CardPool {
  public:
    explicit CardPool(const ST_RoomInfo& room);

    engine::Ptr<engine::Sprite> take(engine::Node& reel);
    // Shows the symbol; nothing is seen of one that has no picture.
    void paint(engine::Sprite& card, int symbol) const;
    // A parked picture keeps nothing of what a show did to it.
    void park(engine::Sprite& card);

  private:
    // Held, since a reel may turn for another frame when the room's sheets are let go.
    std::map<int, engine::Ptr<engine::SpriteFrame>> pictures_;
    std::vector<engine::Ptr<engine::Sprite>> spare_;
};
