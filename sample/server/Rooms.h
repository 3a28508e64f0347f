#pragma once

#include "practice_server/Answers.h"
#include "practice_server/Machine.h"

// What the server tells of its rooms.
namespace practice {

// In rooms from this one on all lines are always played: the bet is a multiple of this amount.
constexpr int kFirstRoomWithoutLines = 12;

inline int baseAmount(const Machine& machine) {
    return machine.theme().room < kFirstRoomWithoutLines ? 0 : machine.lineCount();
}

// Machines that let the player choose a kind of free spins. The choice comes with the next spin.
struct FreeSpinKinds {
    const char* room;
    const char* field;  // of the spin's request
    int first;          // the number of the first kind there
    int spins[3];
    int factors[3];        // of the wins
    bool told = false;     // whether the answer that wins them lists the kinds
    bool again = false;    // also when more are won during free spins
    bool isShown = false;  // the game multiplies the wins itself, before the player's eyes
};
constexpr FreeSpinKinds kFreeSpinKinds[] = {
    {"exploration", "free_spin_type", 1, {20, 14, 8}, {1, 2, 3}, false, true, true},
    {"wolf", "freespin_times_range_index", 0, {18, 9, 6}, {1, 2, 3}, true},
    {"vampire", "free_spin_type", 1, {12, 6, 4}, {1, 2, 3}},
    {"halloween", "freespin_times_range_index", 0, {18, 9, 6}, {1, 2, 3}, true},
    {"polar", "free_spin_type", 1, {8, 8, 8}, {1, 1, 1}},
};
// Null when there is no choice.
inline const FreeSpinKinds* freeSpinKinds(const sample::Theme& theme) { return rowOf(kFreeSpinKinds, theme); }
std::string joined(const int (&numbers)[3], char separator);

// A newcomer's highest is small beside his purse; more come with the level, and with high limits.
int mostBet(int room, int level);
constexpr int kOpenRooms = 8;  // at level 1; each further one asks for a level more

// `index` is the room's place in the lobby, from 0.
inline int unlockLevel(int index) { return index < kOpenRooms ? 1 : index - kOpenRooms + 2; }

// By the server's clock, whose first day was a Thursday.
inline bool isWeekend(int64_t now) { return (now / (24 * 3600) + 4) % 7 % 6 == 0; }

// Where clients get packs of pictures from; without an address they need none.
struct Packs {
    std::string address;  // "http://127.0.0.1:9934"
    std::string folder;
};

ObjectPtr describeRoom(const Machine& machine, int index, const Packs& packs);
// What changes while the game runs, for a player of that level.
ObjectPtr describePlay(const Machine& machine, int level, int64_t now);
std::vector<ObjectPtr> describeSymbols(const Machine& machine);
// A pack whose name begins with "activity_deal" is the deal of these hours, for the player alone.
std::vector<ObjectPtr> describeDeals(const Packs& packs, int64_t now);
// Every other pack in the folder is a promotion for the lobby's banners, "activity_weekend" at weekends only.
std::vector<ObjectPtr> describePromotions(const Packs& packs, int64_t now);

}  // namespace practice
