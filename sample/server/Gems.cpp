/*
 * Deals gems on the machines of its table and pays the jackpots they win. dealGems() only picks a
 * number; payGems() takes such a number, saves part of the stake in the room's pots and pays the
 * highest prize reached. The pots follow the order of kJackpots, which must rise by gems for the
 * search to work.
 */
#include "practice_server/Gems.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace practice {

namespace {

struct GemRoom {
    const char* room;
    bool isCounted;  // the answer's win holds the jackpot; else the game adds it
};
constexpr GemRoom kRooms[] = {{"circus", true}, {"science", false}, {"sword", false}};
constexpr int kMost = 11;
constexpr unsigned kComeIn = 6;   // spins
constexpr double kSaved = 0.002;  // of each stake, for every jackpot

struct GemJackpot {
    int gems;
    double rate;
};
constexpr GemJackpot kJackpots[] = {{5, 3}, {8, 15}, {11, 150}};

const GemRoom* roomOf(const sample::Theme& theme) { return rowOf(kRooms, theme); }

}  // namespace

bool collectsGems(const sample::Theme& theme) { return roomOf(theme) != nullptr; }

int dealGems(const sample::Theme& theme, const Wish& wish, std::mt19937& random) {
    if (!collectsGems(theme)) return 0;
    if (wish.kind == Wish::Kind::Jackpot) return std::min(wish.number, kMost);
    if (wish.kind != Wish::Kind::Any || random() % kComeIn != 0) return 0;
    // Each gem after the first comes with an even chance, so five or more come once in 6 * 16 = 96
    // spins.
    int gems = 1;
    while (gems < kMost && random() % 2 == 0)
        ++gems;
    return gems;
}

Jackpot payGems(const Machine& machine, double stake, int gems, SavedRoom& room, SFSObject& reply) {
    const GemRoom* rule = roomOf(machine.theme());
    if (!rule) return {};
    room.pots.resize(std::size(kJackpots));
    for (double& pot : room.pots)
        pot += kSaved * stake;
    reply.PutUtfString("accumulate_money", savedForJackpots(room.pots));
    reply.PutInt("collect_amount_final", gems);

    const auto* missed = std::find_if(std::begin(kJackpots), std::end(kJackpots),
                                      [gems](const GemJackpot& one) { return gems < one.gems; });
    if (missed == std::begin(kJackpots)) return {};
    // Nine gems stop the search at the entry for eleven, so the one before it, for eight, pays 15
    // stakes and its pot. The other pots stay saved.
    double& pot = room.pots[static_cast<size_t>(missed - 1 - kJackpots)];
    return {stake * (missed - 1)->rate + std::floor(std::exchange(pot, 0)), rule->isCounted};
}

}  // namespace practice
