#pragma once

#include <functional>
#include <memory>
#include <string_view>

namespace engine {

class Action;
class Node;

// Runs timers and per-frame updates on the engine's thread. Nodes use the operations of Node; this is for
// objects that are no nodes, which are known by their address. Timers run before per-frame updates. A
// callback may unschedule anything, its own target included, and may destroy it.
class Scheduler {
  public:
    using Timer = std::function<void(float elapsed)>;

    static Scheduler& instance();

    void schedule(const void* target, std::string_view key, float interval, Timer timer, bool paused = false);
    void scheduleOnce(const void* target, std::string_view key, float delay, Timer timer,
                      bool paused = false);
    void scheduleUpdate(const void* target, Timer update, bool paused = false);
    void unschedule(const void* target, std::string_view key);
    void unscheduleUpdate(const void* target);
    void unscheduleAll(const void* target);
    void pause(const void* target);
    void resume(const void* target);

    // Runs `task` on the engine's thread at the start of the next frame. The only call, beside isEnding(),
    // that any thread may make.
    void post(std::function<void()> task);
    // Each has workers of its own: no picture waits for the network, and no room's files for friends' photos.
    enum class Work { Pictures, Pages, Files };
    // Runs `work` on a worker and then `done` on the engine's thread. In virtual time the work is finished
    // before the next frame, so that every run is the same.
    void background(std::function<void()> work, std::function<void()> done, Work kind = Work::Pictures);
    // The program waits for what runs in the background: long work has to stop then.
    static bool isEnding();

    // Actions are run through their nodes.
    void runAction(Node& node, Action& action);
    void stopActions(Node& node, const std::function<bool(const Action&)>& which);

    // One frame: posted tasks, actions, timers, updates. What is added meanwhile first acts in the next
    // frame.
    void run(float frameTime);

  private:
    Scheduler();
    ~Scheduler();
    struct Impl;
    std::unique_ptr<Impl> impl_;
};

}  // namespace engine
