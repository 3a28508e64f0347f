/*
 * Times one step of five reels that are already spinning. Room, pool and reels are made once and
 * live through all rounds, so each round goes on from where the last one left the reels.
 */
#include <benchmark/benchmark.h>

#include "slot/SpinRoller.h"

constexpr Theme kTheme = {.name = "", .board = {.cell = {283, 275}, .left = -710, .top = 725, .hidden = 3}};

// A frame of five running reels, without drawing.
static void TurnReels(benchmark::State& state) {
    ST_RoomInfo room;
    room.axisx = 5;
    room.axisy = 3;
    for (int symbol = 1; symbol <= 12; ++symbol)
        room.cards[symbol] = {};
    // Declared before the reels that are made from it, so it is destroyed after them. The same
    // holds for the room.
    CardPool pool(room);
    std::vector<engine::Ptr<SpinRoller>> reels;
    for (int i = 0; i < 5; ++i) {
        reels.emplace_back(engine::make<SpinRoller>(kTheme, room, pool));
        reels.back()->show({1, 2, 3});
        reels.back()->start(false);
    }
    for (auto _ : state) {
        for (const auto& reel : reels)
            reel->step(1.0 / 30);
    }
}
BENCHMARK(TurnReels)->Unit(benchmark::kMicrosecond);
