#include "engine/Clock.h"

#include <atomic>
#include <ctime>

namespace engine {

namespace {
bool isVirtualTime = false;
std::atomic<int64_t> virtualNow = 0;  // other threads read it for the log

int64_t read(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return time.tv_sec * int64_t{1'000'000} + time.tv_nsec / 1000;
}
}  // namespace

int64_t Clock::nowMicroseconds() {
    // Every look is a microsecond later, as for a player: what a message sets off is then due at once, and
    // doesn't wait for the next frame.
    if (isVirtualTime) return virtualNow++;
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
