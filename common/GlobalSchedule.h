#pragma once

#include <functional>
#include <vector>

namespace Common {

// The main tick. Every tenth of a second it runs what the upper floors have handed in and delivers the bus's
// telegrams between; every 240 s it posts the keep-alive while the connection stands.
class GlobalSchedule {
  public:
    using Tick = std::function<void(float elapsed)>;
    // What runs before the telegrams (the network) and after them, in order. Handed in once, at start-up.
    static void setTicks(std::vector<Tick> before, std::vector<Tick> after,
                         std::function<bool()> isConnected);

    static void start(float interval);  // replaces a running tick
    static void stop();
    static void pause();  // in the background: everything waits
    static void resume();
    static void pauseMessage();  // while scenes change: only the telegrams wait
    static void resumeMessage();
};

}  // namespace Common
