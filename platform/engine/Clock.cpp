#include "engine/Clock.h"

#include <chrono>

namespace engine {

namespace {
bool isVirtualTime = false;
int64_t virtualNow = 0;
}  // namespace

int64_t Clock::nowMicroseconds() {
    using namespace std::chrono;
    if (isVirtualTime) return virtualNow;
    return duration_cast<microseconds>(system_clock::now().time_since_epoch()).count();
}

void Clock::useVirtualTime(int64_t startMicroseconds) {
    isVirtualTime = true;
    virtualNow = startMicroseconds;
}

void Clock::useWallTime() { isVirtualTime = false; }

bool Clock::isVirtual() { return isVirtualTime; }

void Clock::advance(double seconds) { virtualNow += static_cast<int64_t>(seconds * 1e6 + 0.5); }

}  // namespace engine
