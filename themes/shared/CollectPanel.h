#pragma once

#include "themes/shared/WildMoneyPanel.h"

// A machine whose spins may bring gems. The server only says how many: they lie on cells chosen at random,
// and when the reels rest they fly into the slots of a bar. Five, eight or eleven of them win a jackpot.
class CollectPanel : public WildMoneyPanel {
  public:
    struct Gems {
        const char* pictures[3];  // of the first five, the next three and the last three
        engine::Vec2 corner;      // how far from its cell's lower right corner a gem lies
        float scale;
        float fliesIn;         // seconds from the sound of rising gems to the next
        int cells = 20;        // of the board, from its first on, that may carry one
        bool inOrder = false;  // the slots fill in the order of the cells, not of the draw
        Money money = {.dealt = {"slots_sword_golden.fnt", 1.5f}, .flown = {"slots_sword_golden.fnt", 1.5f}};
    };
    CollectPanel(const Theme& theme, ST_RoomInfo room, const Gems& look)
        : WildMoneyPanel(theme, std::move(room), look.money), look_(look) {}

  protected:
    static constexpr int kMostGems = 11;
    static int jackpotOf(int gem);  // the one that a gem counts for, from 0; gems are counted from 1
    int wonJackpot() const;         // by this spin; -1 for none

    virtual engine::Node* slotOf(int gem) = 0;  // in the bar; seen when its gem has arrived
    virtual void gemFlies(engine::Sprite&) {}
    void collectGems(Next next);  // `next` runs when all have arrived

    void spinBegins() override;
    void resultArrives() override;
    void columnLands(size_t reel) override;
    void flyToWild(Cell cell, int symbol) override;

  private:
    struct Gem {
        Cell cell;
        engine::Ptr<engine::Sprite> picture;
    };
    void layGem(size_t index);
    void fly(engine::Sprite& gem, const engine::Node& slot);
    const Gems& look_;
    std::vector<Gem> gems_;
};
