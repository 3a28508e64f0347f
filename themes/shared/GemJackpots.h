#pragma once

#include "engine/Widgets.h"
#include "themes/shared/CollectPanel.h"

// The minor, major and super jackpot of a machine that collects gems. Each is worth the stake times the
// room's rate and what the server has saved up for it. The theme has the bar that shows them.
class GemJackpots : public CollectPanel {
  public:
    struct Look {
        Gems gems;
        float worthScale, worthRoom;  // of the numbers in the bar
        bool hasCents;                // also where there are none
        const char* font;             // of the amount that is won
        const char* button[2];
    };
    GemJackpots(const Theme& theme, const ST_RoomInfo& room, const Look& look)
        : CollectPanel(theme, room, look.gems), saved_(room.accumulate_money), look_(look) {}

    void updateData() override;
    void onStakeChanged() override;

  protected:
    static constexpr const char* kNames[] = {"minor", "major", "super"};
    engine::BitmapText* texts_[3] = {};  // what they are worth; the theme makes them
    void showWorth(const std::vector<double>& saved);
    virtual void superJackpotLights(engine::Node&, double) {}  // its window has lit up, for so much

    void resultArrives() override;
    void specialCardsShow(Next next) override;

  private:
    double worth(int jackpot, const std::vector<double>& saved) const;
    void award(int jackpot, const Next& next);
    std::vector<double> saved_;  // as the room's record has it
    std::vector<double> told_;   // by the last spin since the player came in
    const Look& look_;
};
