#pragma once

#include <vector>

#include "engine/Node.h"
#include "net/RoomRecords.h"
#include "slot/Stage.h"
#include "slot/Theme.h"

// Three bonus or scatter symbols win a feature. A reel that brings one glows as long as the reels that still
// turn can make it three, and a sound holds the breath.
class Anticipation {
  public:
    Anticipation(Stage& stage, const Theme& theme, const ST_RoomInfo& room)
        : stage_(stage), theme_(theme), room_(room) {}

    void begin(const ST_SpinResultInfo_V2& result);
    void symbolFlies(size_t reel);  // onto it, while it turns
    void symbolsHaveLanded() { giveUp(hopes_[0]); }
    void reelLands(size_t reel);  // its column has come aboard
    void reelStops(size_t reel);
    void playTension();  // in every frame while reels turn: it begins and ends with the suspense
    bool hasGlowed(size_t reel) const;
    void end();

  private:
    struct Hope {
        CARDTYPE type;
        std::vector<int> onReel;
        bool isTense = false;
        std::vector<engine::Ptr<engine::Node>> marks;
    };
    void lightUp(size_t reel);
    void mark(Hope& hope, size_t reel);
    void giveUp(Hope& hope);
    static bool isInReach(const Hope& hope, size_t reel);  // when that one is the last that is known

    Stage& stage_;
    const Theme& theme_;
    const ST_RoomInfo& room_;
    Hope hopes_[2] = {{CARD_BONUS, {}, false, {}}, {CARD_SCATTER, {}, false, {}}};
    std::vector<bool> glowed_;  // reels
    bool isSounding_ = false;
};
