#pragma once

#include "practice_server/Machine.h"
#include "practice_server/Player.h"

namespace practice {

// The hip-hop machine collects one of its symbols, another each time, until its bar is full. It pays what was
// saved up meanwhile, and more when the bar was full in time.
bool hasTimedBar(const sample::Theme& theme);
void openTimedBar(int64_t now, SavedRoom& room);  // before everything else
void fillTimedBar(double stake, const Outcome& outcome, int64_t now, SavedRoom& room);
std::string describeTimedBar(const SavedRoom& room, int64_t now);
double payTimedBar(int64_t now, SavedRoom& room);  // 0 when it isn't full

}  // namespace practice
