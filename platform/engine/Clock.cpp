#include "engine/Clock.h"

#include <ctime>

namespace engine {

namespace {
bool isVirtualTime = false;
int64_t virtualNow = 0;

int64_t read(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return time.tv_sec * int64_t{1'000'000} + time.tv_nsec / 1000;
}
}  // namespace

int64_t Clock::nowMicroseconds() {
    if (isVirtualTime) return virtualNow;
    // The time of day only says when the game began: were it set back later, all that waits would stand
    // still.
    static const int64_t started = read(CLOCK_REALTIME) - read(CLOCK_BOOTTIME);
    return started + read(CLOCK_BOOTTIME);
}

void Clock::useVirtualTime(int64_t startMicroseconds) {
    isVirtualTime = true;
    virtualNow = startMicroseconds;
}

void Clock::useWallTime() { isVirtualTime = false; }

bool Clock::isVirtual() { return isVirtualTime; }

void Clock::advance(double seconds) { virtualNow += static_cast<int64_t>(seconds * 1e6 + 0.5); }

}  // namespace engine
