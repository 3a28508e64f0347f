#pragma once

#include "net/RequestRecords.h"
#include "net/RoomRecords.h"

// What the player stakes on a spin: a bet a line, or a multiple of the room's own amount where there are no
// lines to choose. It is kept in ST_SpinInfo, where the server's request and the machines find it.
class Stake {
  public:
    // As he left it in this room, or else as the room says.
    explicit Stake(const ST_RoomInfo& room);

    // To the next (1) or previous (-1) of the room's choices, round about.
    void stepBet(int direction);
    void stepLines(int direction);
    void setMost();

    double bet() const;
    int lines() const;
    double total() const;
    double least() const;  // that the room takes
    bool isMost() const;

  private:
    const ST_RoomInfo& room() const;  // with its present choices: a new level may bring others
    double cost(double bet, int lines) const;
    int roomId_;
};
