#pragma once

#include "slot/SpinPanel.h"

// A machine in which a wild symbol that helps to win may grow over its whole reel. The server then names two
// animations for it: how it grows and what it does afterwards.
class CoveringWilds : public SpinPanel {
  public:
    CoveringWilds(const Theme& theme, ST_RoomInfo room, const char* sound)
        : SpinPanel(theme, std::move(room)), sound_(sound) {}

  protected:
    void specialCardsShow(Next next) override;

  private:
    bool helpsToWin(Cell wild) const;
    void coverReel(Cell cell, const std::string& grows, const std::string& stays);
    const char* sound_;  // as one grows
};
