#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>

struct sqlite3;

namespace practice {

// How a player left a room.
struct SavedRoom {
    double bet = 0;
    int lines = 0;
    int freeSpins = 0;     // still to play
    int freeSpinsAll = 0;  // of the series
    double freeSpinMoney = 0;
    int collected = 0;
};

struct Player {
    std::string id;
    double coins = 200'000;
    int level = 1;
    int64_t experience = 0;
    std::map<int, SavedRoom> rooms;
    std::map<int, int64_t> collectedAt;  // gifts, by activity, in the server's seconds
};

// Experience at which a level begins.
int64_t experienceOf(int level);

// Players kept between runs, in one database file; without a file they last as long as the server.
class Players {
  public:
    explicit Players(const std::string& file);
    ~Players();

    Player load(const std::string& id);  // a new one when nobody has that id
    void save(const Player& player);

  private:
    sqlite3* database_ = nullptr;
};

}  // namespace practice
