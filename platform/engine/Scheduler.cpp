/*
 * Advances timers, per-frame updates and actions once per call of run(), and hands slow work to
 * pools of threads. Callbacks may change the lists while they are being walked, so cancelling only
 * marks an entry dead or clears its node, and what is marked gets swept out at fixed points of the
 * frame. A frame number stamped on each new entry holds it back until the next run. Workers hand
 * their results back through a queue under a mutex, which run() empties before anything else acts.
 */
#include "engine/Scheduler.h"

#include <algorithm>
#include <atomic>
#include <cmath>
#include <condition_variable>
#include <deque>
#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/Actions.h"
#include "engine/Clock.h"
#include "engine/Node.h"

namespace engine {

namespace {

constexpr unsigned kFewest = 3;  // workers of a kind, so that a slow page doesn't hold up the others

// A timer or a per-frame update. Held by shared_ptr, so that a callback that cancels or replaces
// itself still has its closure while it runs.
struct Entry {
    std::string key;
    Scheduler::Timer run;
    float interval = 0;
    float waited = 0;   // of the interval
    float elapsed = 0;  // since it last ran
    bool once = false;
    bool dead = false;
    // Frame number when it was added. In frame 7 a callback's new entry gets 7 and is skipped; one
    // added after run() has returned also gets 7, but the next run counts to 8 first and lets it
    // act.
    uint64_t born = 0;
};

// What one address has scheduled. It stays, with its pause state, after the last timer has gone,
// until unscheduleAll.
struct Target {
    std::vector<std::shared_ptr<Entry>> timers;
    std::shared_ptr<Entry> update;
    bool paused = false;
    bool dead = false;
};

struct Running {
    Ptr<Action> action;
    // Null once the action has finished or been stopped. Not owned, but read in every frame, so a
    // node has to stop its actions before it goes.
    Node* node;
    uint64_t born;
    bool started = false;
};

// Takes out what is done. Freeing it may end nodes, which then look for their own entries here: so the list
// is whole again before anything is freed.
template <class T, class Done>
void sweep(std::vector<T>& list, const Done& done) {
    // What stays keeps its order: done, A, done, B becomes A, B, done, done with kept at 2, and
    // the tail is cut off.
    size_t kept = 0;
    for (size_t i = 0; i < list.size(); ++i) {
        if (done(list[i])) continue;
        if (kept != i) std::swap(list[kept], list[i]);
        ++kept;
    }
    const auto rest = list.begin() + static_cast<ptrdiff_t>(kept);
    const std::vector<T> freed(std::make_move_iterator(rest), std::make_move_iterator(list.end()));
    list.erase(rest, list.end());
}

// Shared by all pools: the first to be destroyed sets it, and the jobs of the others see it too.
std::atomic<bool> ending = false;

// Threads that decode pictures and fetch pages.
class Workers {
  public:
    // Jobs still queued are dropped, those already running are waited for. The flag comes first so
    // that these can notice it and end early.
    ~Workers() {
        ending = true;
        {
            const std::lock_guard lock(mutex_);
            closing_ = true;
        }
        wake_.notify_all();
        for (auto& thread : threads_)
            thread.join();
    }

    // Each job starts one more thread until the limit is reached, so a pool that gets little work
    // stays small.
    void add(std::function<void()> job) {
        {
            const std::lock_guard lock(mutex_);
            jobs_.push_back(std::move(job));
            if (threads_.size() < most_) threads_.emplace_back([this] { work(); });
        }
        wake_.notify_one();
    }

  private:
    void work() {
        std::unique_lock lock(mutex_);
        for (;;) {
            // The condition is also checked before sleeping, so a job queued before this thread
            // got here isn't missed.
            wake_.wait(lock, [this] { return closing_ || !jobs_.empty(); });
            if (closing_) return;
            const auto job = std::move(jobs_.front());
            jobs_.pop_front();
            // The mutex is free during the job, or the pool would do one job at a time and add()
            // would block.
            lock.unlock();
            job();
            lock.lock();
        }
    }

    std::mutex mutex_;
    std::condition_variable wake_;
    std::deque<std::function<void()>> jobs_;
    std::vector<std::thread> threads_;
    // hardware_concurrency() may return 0 when the number is unknown; the lower limit covers that
    // too.
    const size_t most_ = std::max(kFewest, std::thread::hardware_concurrency());
    bool closing_ = false;
};

}  // namespace

struct Scheduler::Impl {
    // `paused` counts only when the address is new here; a known target keeps the state it has.
    Target& target(const void* object, bool paused) {
        auto& found = targets[object];
        if (!found) {
            found = std::make_shared<Target>();
            found->paused = paused;
            order.push_back(found);
        }
        return *found;
    }

    // A live timer with the same key is replaced in its slot and starts its interval afresh. The
    // old one is marked dead as well, because runTimers may be holding it.
    void add(const void* object, std::string_view key, float interval, Timer timer, bool paused, bool once) {
        auto entry = std::make_shared<Entry>();
        entry->key = key;
        entry->run = std::move(timer);
        entry->interval = interval;
        entry->once = once;
        entry->born = frame;
        auto& timers = target(object, paused).timers;
        const auto old = std::find_if(timers.begin(), timers.end(),
                                      [&](const auto& other) { return !other->dead && other->key == key; });
        if (old != timers.end()) {
            (*old)->dead = true;
            *old = entry;
        } else {
            timers.push_back(entry);
        }
    }

    void runActions(float frameTime) {
        // By index: a step may start actions, which go to the end, and stop any, which leaves a gap.
        const size_t count = actions.size();
        for (size_t i = 0; i < count; ++i) {
            // Off the stage an action stands still: it is neither started nor stepped, and no time
            // is made up later.
            if (!actions[i].node || actions[i].born == frame || !actions[i].node->onStage()) continue;
            // A copy, since the step may add actions and so move the elements of the list.
            const Ptr<Action> action = actions[i].action;
            Node* node = actions[i].node;
            if (!actions[i].started) {
                actions[i].started = true;
                action->start(*node);
            }
            // A result of 0 or more means finished. The node is looked at again because the step
            // may have stopped this very action, and stopActions has then already lowered the
            // count.
            if (action->step(frameTime) >= 0 && actions[i].node) {
                actions[i].node = nullptr;
                --node->actions_;
            }
        }
        sweep(actions, [](const Running& running) { return !running.node; });
    }

    void runTimers(float frameTime) {
        for (size_t i = 0; i < order.size(); ++i) {
            const auto target = order[i];
            // Checked anew after each callback, which may have paused or ended its own target.
            for (size_t j = 0; j < target->timers.size() && !target->dead && !target->paused; ++j) {
                const auto entry = target->timers[j];
                if (entry->dead || entry->born == frame) continue;
                entry->waited += frameTime;
                entry->elapsed += frameTime;
                // The slack keeps a timer of ten frames from needing eleven for a rounding error.
                if (entry->waited + 1e-5f < entry->interval) continue;
                // At most one run per frame: with an interval of 0.1 and 0.25 waited, the timer
                // runs once, is told 0.25 and keeps about 0.05 towards the next run.
                entry->waited = entry->interval > 0 ? std::fmod(entry->waited + 1e-5f, entry->interval) : 0;
                // Marked before the call, so that a callback scheduling its own key again gets a
                // new entry beside this one.
                entry->dead = entry->once;
                entry->run(std::exchange(entry->elapsed, 0.0f));
            }
        }
    }

    void runUpdates(float frameTime) {
        for (size_t i = 0; i < order.size(); ++i) {
            const auto target = order[i];
            // The copy keeps the closure alive when the callback calls unscheduleUpdate, which
            // lets go of the target's pointer.
            const auto update = target->update;
            if (!update || update->dead || update->born == frame || target->dead || target->paused) continue;
            update->run(frameTime);
        }
    }

    void tidy() {
        for (size_t i = 0; i < order.size(); ++i) {
            // A copy, because freeing a timer's closure may schedule something and so move the
            // elements of `order`.
            const auto target = order[i];
            sweep(target->timers, [](const auto& entry) { return entry->dead; });
        }
        sweep(order, [](const auto& target) { return target->dead; });
    }

    uint64_t frame = 1;
    std::unordered_map<const void*, std::shared_ptr<Target>> targets;
    // Callbacks run in this order, by when a target was first scheduled. A dead target is gone
    // from the map at once but stays here until tidy().
    std::vector<std::shared_ptr<Target>> order;
    std::vector<Running> actions;
    std::mutex mutex;  // guards posted
    std::vector<std::function<void()>> posted;
    // Declared last and so destroyed first: its threads are joined while the mutex and the posted
    // list they use still exist.
    std::map<Work, Workers> workers;
};

Scheduler& Scheduler::instance() {
    static Scheduler scheduler;
    return scheduler;
}

Scheduler::Scheduler() : impl_(std::make_unique<Impl>()) {}
Scheduler::~Scheduler() = default;

void Scheduler::schedule(const void* target, std::string_view key, float interval, Timer timer, bool paused) {
    impl_->add(target, key, interval, std::move(timer), paused, false);
}

void Scheduler::scheduleOnce(const void* target, std::string_view key, float delay, Timer timer,
                             bool paused) {
    impl_->add(target, key, delay, std::move(timer), paused, true);
}

void Scheduler::scheduleUpdate(const void* target, Timer update, bool paused) {
    auto entry = std::make_shared<Entry>();
    entry->run = std::move(update);
    entry->born = impl_->frame;
    auto& place = impl_->target(target, paused).update;
    if (place) place->dead = true;
    place = entry;
}

void Scheduler::unschedule(const void* target, std::string_view key) {
    const auto found = impl_->targets.find(target);
    if (found == impl_->targets.end()) return;
    for (const auto& entry : found->second->timers) {
        if (entry->key == key) entry->dead = true;
    }
}

void Scheduler::unscheduleUpdate(const void* target) {
    const auto found = impl_->targets.find(target);
    if (found == impl_->targets.end() || !found->second->update) return;
    found->second->update->dead = true;
    found->second->update.reset();
}

// The address is free for a new target at once, even within a callback of the old one. An object
// has to call this before it dies, or its timers go on running.
void Scheduler::unscheduleAll(const void* target) {
    const auto found = impl_->targets.find(target);
    if (found == impl_->targets.end()) return;
    found->second->dead = true;
    impl_->targets.erase(found);
}

void Scheduler::pause(const void* target) {
    const auto found = impl_->targets.find(target);
    if (found != impl_->targets.end()) found->second->paused = true;
}

void Scheduler::resume(const void* target) {
    const auto found = impl_->targets.find(target);
    if (found != impl_->targets.end()) found->second->paused = false;
}

void Scheduler::post(std::function<void()> task) {
    const std::lock_guard lock(impl_->mutex);
    impl_->posted.push_back(std::move(task));
}

// In virtual time the work runs right here and blocks the caller, but `done` still waits for the
// next frame as it otherwise would.
void Scheduler::background(std::function<void()> work, std::function<void()> done, Work kind) {
    if (Clock::isVirtual()) {
        work();
        post(std::move(done));
        return;
    }
    // Moved, never copied: what `done` holds may be touched on the engine's thread only.
    impl_->workers[kind].add([this, work = std::move(work), done = std::move(done)]() mutable {
        work();
        post(std::move(done));
    });
}

bool Scheduler::isEnding() { return ending; }

// The count in the node lets stopActions return early when nothing is left to stop.
void Scheduler::runAction(Node& node, Action& action) {
    impl_->actions.push_back({&action, &node, impl_->frame});
    ++node.actions_;
}

void Scheduler::stopActions(Node& node, const std::function<bool(const Action&)>& which) {
    for (size_t i = 0; node.actions_ > 0 && i < impl_->actions.size(); ++i) {
        if (impl_->actions[i].node != &node || !which(*impl_->actions[i].action)) continue;
        // Cleared before stop() is called, so that a nested stopActions passes over this entry.
        impl_->actions[i].node = nullptr;
        --node.actions_;
        impl_->actions[i].action->stop();
    }
}

void Scheduler::run(float frameTime) {
    ++impl_->frame;
    std::vector<std::function<void()>> tasks;
    {
        const std::lock_guard lock(impl_->mutex);
        // Swapped out so that tasks run without the lock and may post again; what they post waits
        // for the next frame.
        tasks.swap(impl_->posted);
    }
    // Each lets go of what it holds before the next begins: that may be a decoded picture.
    for (auto& task : tasks)
        std::exchange(task, nullptr)();
    impl_->runActions(frameTime);
    impl_->runTimers(frameTime);
    impl_->runUpdates(frameTime);
    impl_->tidy();
}

}  // namespace engine
