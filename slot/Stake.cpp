/*
 * Keeps the player's bet and lines in the shared ST_SpinInfo record and works out what a spin
 * costs. The constructor fits the record to the room's choices; after that each change reads it,
 * alters one or both values and stores it again. The object itself holds just the room's id and
 * looks the room up anew each time.
 */
#include "slot/Stake.h"

#include <algorithm>
#include <cmath>

#include "common/DataPool.h"

using namespace Common;

namespace {

template <class T>
auto find(const std::vector<T>& choices, T wanted) {
    // Allows for rounding in bets; for whole numbers it comes to equality.
    return std::find_if(choices.begin(), choices.end(),
                        [&](T choice) { return std::abs(choice - wanted) < 0.001; });
}

template <class T>
T cycle(const std::vector<T>& choices, T current, int direction) {
    const auto found = find(choices, current);
    if (found == choices.end()) return current;
    const auto count = static_cast<int>(choices.size());
    const auto index = static_cast<int>(found - choices.begin());
    // Adding count keeps a step back from going below zero: of five choices, (0 - 1 + 5) % 5 = 4,
    // the last.
    return choices[static_cast<size_t>((index + direction + count) % count)];
}

// The choice itself: what the server calls 0.1 in a room's record is a little more.
template <class T>
T known(const std::vector<T>& choices, T wanted, T otherwise) {
    if (choices.empty()) return wanted;
    const auto found = find(choices, wanted);
    return found == choices.end() ? otherwise : *found;
}

ST_SpinInfo spinInfo() { return kept<ST_SpinInfo>(); }

}  // namespace

Stake::Stake(const ST_RoomInfo& room) : roomId_(room.room_id) {
    ST_SpinInfo spin = spinInfo();
    // Another room's record is dropped for this room's own numbers. What isn't among the choices
    // becomes the first bet or the last number of lines.
    if (spin.room_id != roomId_) spin = {.bet = room.cur_bet_num, .lines = room.cur_line_num};
    spin.room_id = roomId_;
    const auto& bets = room.betsequence;
    const auto& lines = room.linesequence;
    spin.bet = known(bets, spin.bet, bets.empty() ? 0 : bets.front());
    spin.lines = known(lines, spin.lines, lines.empty() ? 0 : lines.back());
    store(spin);
}

const ST_RoomInfo& Stake::room() const {
    // Static, so that the reference outlives the call. Its empty lists make the steps and
    // setMost() change nothing.
    static const ST_RoomInfo none;
    const ST_RoomInfo* room = findRoom(roomId_);
    return room ? *room : none;
}

void Stake::stepBet(int direction) {
    ST_SpinInfo spin = spinInfo();
    spin.bet = cycle(room().betsequence, spin.bet, direction);
    store(spin);
}

void Stake::stepLines(int direction) {
    ST_SpinInfo spin = spinInfo();
    spin.lines = cycle(room().linesequence, spin.lines, direction);
    store(spin);
}

// Takes the last choices as the highest, as isMost() does, and least() the first as the lowest, so
// the lists have to rise.
void Stake::setMost() {
    ST_SpinInfo spin = spinInfo();
    if (!room().betsequence.empty()) spin.bet = room().betsequence.back();
    if (!room().linesequence.empty()) spin.lines = room().linesequence.back();
    store(spin);
}

double Stake::bet() const { return spinInfo().bet; }
int Stake::lines() const { return spinInfo().lines; }

double Stake::cost(double bet, int lines) const {
    // A room with its own amount ignores the lines: a bet of 0.1 with an amount of 50 costs 5.
    return bet * (room().betbaseamount != 0 ? room().betbaseamount : lines);
}

double Stake::total() const { return cost(bet(), lines()); }

double Stake::least() const {
    const auto& bets = room().betsequence;
    const auto& lines = room().linesequence;
    return bets.empty() || lines.empty() ? total() : cost(bets.front(), lines.front());
}

bool Stake::isMost() const {
    const auto& bets = room().betsequence;
    const auto& choices = room().linesequence;
    return !bets.empty() && !choices.empty() && total() >= cost(bets.back(), choices.back());
}
