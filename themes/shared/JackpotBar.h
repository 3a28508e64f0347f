#pragma once

#include <string>
#include <vector>

#include "engine/Node.h"
#include "net/RoomRecords.h"

// A bar of jackpots, each for so many of a symbol. It says what each is worth at the present stake: the stake
// times the room's rate and what the server has saved up for it. Those that ask for a higher stake are
// covered.
class JackpotBar : public engine::Node {
  public:
    struct Look {
        const char* layout;
        const char* text[2];  // a label's name: before and after the jackpot's number there
        const char* cover[2];
        int number;  // of the first jackpot
        int count;
        size_t first;       // prizes of the room before it that have no place here
        float room = 1000;  // for an amount
        int unit = 0;       // how many bets the rates multiply; 0: the whole stake
    };
    JackpotBar(const Look& look, const ST_RoomInfo& room);
    bool init() override;

    // `prize` counts the room's prizes from 0.
    double worth(size_t prize) const;
    double rated(size_t prize) const;  // without what was saved up
    double leastStake(size_t prize) const;
    void showStake();                                 // it may have changed
    void setSaved(const std::vector<double>& saved);  // as the server says; the labels count up to it
    void pay(size_t prize);                           // what was saved up for it is gone

    void update(float elapsed) override;

  private:
    double stake() const;
    std::string part(const char* const (&name)[2], int index) const;
    void settle(int index);  // it shows at once what it is worth
    void write(int index, double amount);

    const Look& look_;
    const ST_RoomInfo& room_;
    std::vector<double> saved_;
    struct Count {
        double shown = 0, from = 0, goal = 0;
        float scale = 1;  // of a short one
    };
    std::vector<Count> counts_;
};
