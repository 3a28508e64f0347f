#pragma once

#include <optional>

#include "slot/SpinPanel.h"

// A machine in which a wild symbol on a winning line grows over its whole reel, while the other symbols there
// fade. The server names two animations for it: how it grows and what it does afterwards.
class CoveringWilds : public SpinPanel {
  public:
    CoveringWilds(const Theme& theme, ST_RoomInfo room, const char* sound)
        : SpinPanel(theme, std::move(room)), sound_(sound) {}

  protected:
    void reelsStart() override;
    void specialCardsShow(Next next) override;
    std::vector<Cell> cellsIn(const ST_ResultLine_V2& line, Show show) const override;

  private:
    std::optional<Cell> coverOf(Cell cell) const;
    void coverReel(Cell cell);
    Cell middleOf(size_t reel) const { return {reel, rows() / 2}; }
    const char* sound_;  // as one grows
    std::vector<std::pair<Cell, engine::Ptr<engine::Node>>> grown_;
};
