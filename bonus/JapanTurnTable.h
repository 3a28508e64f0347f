#pragma once

#include "bonus/BonusOverRoom.h"
#include "skeleton/SkeletonAnimation.h"

// The japanese machine's bonus game: two rings turn. The outer one brings free spins, the inner one the reel
// that is wild in all of them.
class JapanTurnTable : public BonusOverRoom {
  public:
    using BonusOverRoom::BonusOverRoom;
    void update(float elapsed) override;

  private:
    bool creatBg() override;
    void answered() override;
    void settlement() override;
    void spin(engine::Widget& button);
    struct Flash {  // over the sector that a ring has won
        const char* place;
        const char* frames;
        int count;
        engine::Vec2 shift = {};
        engine::Vec2 anchor = {0.5f, 0.5f};
        int z = 1000;
        double scale = 1;
        bool isMirrored = false;
    };
    void flash(const Flash& it);
    void leave();

    engine::Node* wheel_ = nullptr;
    engine::Node* times_ = nullptr;  // the rings
    engine::Node* wild_ = nullptr;
    skeleton::SkeletonAnimation* figure_ = nullptr;
    float lastTick_ = 0;  // degrees of the inner ring
};
