// What the framework under every window costs.
#include <benchmark/benchmark.h>

#include <deque>
#include <vector>

#include "common/DataPool.h"
#include "common/Layout.h"
#include "common/MessageCenter.h"
#include "common/RandomEngine.h"
#include "common/UIFactory.h"
#include "common/UIManger.h"
#include "engine/Clock.h"

using namespace Common;

namespace {

void telegramToOneOfAHundred(benchmark::State& state) {
    // The clock now moves by the 0.001 added in each round, however fast the machine is.
    engine::Clock::useVirtualTime(0);
    std::deque<MessageClient> clients(100);
    int heard = 0;
    // One client of the hundred listens to message 1, so heard must equal the number of rounds; a
    // telegram lost or delivered twice ends in the error below.
    clients[50].regMessage(1, [&](const Telegram&) { ++heard; });
    for (auto _ : state) {
        clients[0].sendMessage(1, "NetPool/Coins");
        engine::Clock::advance(0.001);
        MessageCenter::getInstance().update(0);
    }
    if (heard != state.iterations()) state.SkipWithError("telegrams were lost");
}
BENCHMARK(telegramToOneOfAHundred);

void typedPoolRead(benchmark::State& state) {
    struct Record {
        long coins = 7;
        int level = 1;
    };
    createDataPools();
    // Stored once before the loop, so that the time is that of the read alone.
    store("NetPool/UserInfo", Record{});
    for (auto _ : state)
        benchmark::DoNotOptimize(peek<Record>("NetPool/UserInfo", "typedPoolRead"));
}
BENCHMARK(typedPoolRead);

void windowOfAHundredWidgets(benchmark::State& state) {
    // The rows keep bare pointers to these names. A deque leaves its elements in place when it
    // grows at the end; a vector would move them and leave the pointers dangling.
    std::deque<std::string> names;
    std::vector<LayoutRow> rows{{.node = "Root", .type = UI_LAYOUT, .size = {800, 600}}};
    // The root counts as well, so 99 buttons are added.
    while (rows.size() < 100) {
        names.push_back("Node" + std::to_string(rows.size()));
        rows.push_back({.node = names.back().c_str(),
                        .parent = "Root",
                        .type = UI_BUTTON,
                        .layout = LAYOUT_FRACTION,
                        .pos = {0.5f, 0.5f},
                        .params = {"", "", ""},
                        .callback = "Node_btn_Event"});
    }
    for (auto _ : state) {
        produceUI(*layoutTree("Bench", rows), nullptr, &state);
        // The address of state is the group's key. Unregistering and draining in each round keep
        // the windows from piling up and slowing later rounds.
        UIManger::getInstance()->unregWidgetByGourp(&state);
        engine::drainAutoreleasePool();
    }
}
BENCHMARK(windowOfAHundredWidgets);

void randomNumber(benchmark::State& state) {
    for (auto _ : state)
        benchmark::DoNotOptimize(RandomEngine::RandSmallInt(0, 12));
}
BENCHMARK(randomNumber);

}  // namespace
