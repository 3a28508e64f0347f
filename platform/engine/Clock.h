#pragma once

#include <cstdint>

namespace engine {

// The one clock of the program: the wall clock for a player, a clock that only the driver moves in tests.
class Clock {
  public:
    static int64_t nowMicroseconds();  // since 1970
    static void useVirtualTime(int64_t startMicroseconds);
    static void useWallTime();
    static bool isVirtual();
    static void advance(double seconds);  // virtual time only
};

}  // namespace engine
