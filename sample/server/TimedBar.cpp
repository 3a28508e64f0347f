/*
 * Works on the bar's state in a SavedRoom, with the time in seconds given by the caller.
 * openTimedBar() has to come first, so that there is a symbol and a deadline; fillTimedBar() then
 * counts symbols and saves part of the stake, and payTimedBar() empties a full bar and starts the
 * next symbol.
 */
#include "practice_server/TimedBar.h"

#include <algorithm>
#include <cmath>
#include <string_view>

#include "practice_server/Gather.h"

namespace practice {

namespace {

constexpr int64_t kTime = 1800;  // seconds
constexpr double kSaved = 0.04;  // of each stake
constexpr double kInTime = 0.5;  // of what was saved up

void collectNextSymbol(int64_t now, SavedRoom& room) {
    constexpr int kFirst = 2, kSymbols = 8;
    // Stays within 2 to 9: from 0 comes 2 + 2 % 8 = 4, from 4 comes 8, and from 8 comes 4.
    room.timedSymbol = kFirst + (room.timedSymbol + 2) % kSymbols;
    room.timedEnd = now + kTime;
}

}  // namespace

bool hasTimedBar(const sample::Theme& theme) { return theme.name == std::string_view("hiphop"); }

void openTimedBar(int64_t now, SavedRoom& room) {
    if (room.timedSymbol == 0) collectNextSymbol(now, room);
    room.timedEnd = std::min(room.timedEnd, now + kTime);  // the clock may have been ahead
}

void fillTimedBar(double stake, const Outcome& outcome, int64_t now, SavedRoom& room) {
    for (size_t reel = 0; reel < outcome.reels.size(); ++reel) {
        for (size_t row = 0; row < outcome.reels[reel].size(); ++row) {
            room.gathered +=
                outcome.reels[reel][row] == room.timedSymbol && outcome.seen[reel][row] == room.timedSymbol;
        }
    }
    room.gathered = std::min(room.gathered, kFullBar);
    room.pot += kSaved * stake;
    // After the deadline inTime keeps its last value while the pot grows: stakes of 100 in time
    // and 100 late leave a pot of 8 and inTime at 2.
    if (now <= room.timedEnd) room.inTime = room.pot * kInTime;
}

std::string describeTimedBar(const SavedRoom& room, int64_t now) {
    const auto whole = [](double money) { return std::to_string(static_cast<int64_t>(money)); };
    return R"({"collect_symbol_index":)" + std::to_string(room.timedSymbol) + R"(,"collect_left_time":)" +
           std::to_string(std::max<int64_t>(0, room.timedEnd - now)) + R"(,"accumulate_money":)" +
           whole(room.pot) + R"(,"collect_in_time_money":)" + whole(room.inTime) + "}";
}

double payTimedBar(int64_t now, SavedRoom& room) {
    if (room.gathered < kFullBar) return 0;
    // Each part is rounded down by itself to match the whole numbers in describeTimedBar(): 7.9
    // and 3.95 pay 7 + 3 = 10, not 11.
    const double money = std::floor(room.pot) + std::floor(room.inTime);
    room.gathered = 0;
    room.pot = room.inTime = 0;
    collectNextSymbol(now, room);
    return money;
}

}  // namespace practice
