/*
 * Drives the game's main tick and the keep-alive through two engine timers. setTicks hands in the
 * callbacks, start registers both timers, and each tick then runs the first callbacks, the message
 * bus and the last callbacks. Both timers hang on the address of the one State, so stop, pause and
 * resume reach them together.
 */
#include "common/GlobalSchedule.h"

#include "common/MessageCenter.h"
#include "engine/Scheduler.h"

namespace Common {

namespace {

constexpr float kKeepAlive = 240;

struct State {
    std::vector<GlobalSchedule::Tick> before;
    std::vector<GlobalSchedule::Tick> after;
    std::function<bool()> isConnected;
};

State& state() {
    static State instance;
    return instance;
}

void globalUpdate(float elapsed) {
    // A tick must not call setTicks: it would replace the list that this loop is walking.
    for (const auto& tick : state().before)
        tick(elapsed);
    MessageCenter::getInstance().update(elapsed);
    for (const auto& tick : state().after)
        tick(elapsed);
}

void netActiveState() {
    // The check also covers the time before setTicks, when the function is empty.
    if (state().isConnected && state().isConnected())
        MessageCenter::getInstance().sendMessage(LOCAL_HELLO_SERVER);
}

}  // namespace

void GlobalSchedule::setTicks(std::vector<Tick> before, std::vector<Tick> after,
                              std::function<bool()> isConnected) {
    state().before = std::move(before);
    state().after = std::move(after);
    state().isConnected = std::move(isConnected);
}

void GlobalSchedule::start(float interval) {
    // Removes both timers, so the wait for the keep-alive begins anew too.
    stop();
    auto& scheduler = engine::Scheduler::instance();
    scheduler.schedule(&state(), "globalUpdate", interval, globalUpdate);
    scheduler.schedule(&state(), "netActiveState", kKeepAlive, [](float) { netActiveState(); });
}

void GlobalSchedule::stop() { engine::Scheduler::instance().unscheduleAll(&state()); }
void GlobalSchedule::pause() { engine::Scheduler::instance().pause(&state()); }
void GlobalSchedule::resume() { engine::Scheduler::instance().resume(&state()); }
// The timers run on; only the bus holds back.
void GlobalSchedule::pauseMessage() { MessageCenter::getInstance().setPaused(true); }
void GlobalSchedule::resumeMessage() { MessageCenter::getInstance().setPaused(false); }

}  // namespace Common
