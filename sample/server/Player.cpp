#include "practice_server/Player.h"

#include <sqlcipher/sqlite3.h>

#include <sstream>
#include <stdexcept>

namespace practice {

namespace {

// A prepared statement with its values bound in order.
class Statement {
  public:
    Statement(sqlite3* database, const char* sql) {
        if (sqlite3_prepare_v2(database, sql, -1, &statement_, nullptr) != SQLITE_OK) {
            throw std::runtime_error(sqlite3_errmsg(database));
        }
    }
    ~Statement() { sqlite3_finalize(statement_); }
    Statement(const Statement&) = delete;
    Statement& operator=(const Statement&) = delete;

    Statement& bind(const std::string& text) {
        sqlite3_bind_text(statement_, ++bound_, text.c_str(), -1, SQLITE_TRANSIENT);
        return *this;
    }
    Statement& bind(double number) {
        sqlite3_bind_double(statement_, ++bound_, number);
        return *this;
    }
    Statement& bind(int64_t number) {
        sqlite3_bind_int64(statement_, ++bound_, number);
        return *this;
    }
    bool step() { return sqlite3_step(statement_) == SQLITE_ROW; }
    double real(int column) { return sqlite3_column_double(statement_, column); }
    int64_t integer(int column) { return sqlite3_column_int64(statement_, column); }
    std::string text(int column) {
        const auto* bytes = sqlite3_column_text(statement_, column);
        return bytes ? reinterpret_cast<const char*>(bytes) : "";
    }

  private:
    sqlite3_stmt* statement_ = nullptr;
    int bound_ = 0;
};

std::string written(const std::map<int, SavedRoom>& rooms) {
    std::ostringstream out;
    out.precision(17);
    for (const auto& [id, room] : rooms) {
        out << id << ' ' << room.bet << ' ' << room.lines << ' ' << room.freeSpins << ' ' << room.freeSpinsAll
            << ' ' << room.freeSpinMoney << ' ' << room.collected << '\n';
    }
    return out.str();
}

std::map<int, SavedRoom> readRooms(const std::string& text) {
    std::map<int, SavedRoom> rooms;
    std::istringstream in(text);
    int id = 0;
    SavedRoom room;
    while (in >> id >> room.bet >> room.lines >> room.freeSpins >> room.freeSpinsAll >> room.freeSpinMoney >>
           room.collected) {
        rooms[id] = room;
    }
    return rooms;
}

std::string written(const std::map<int, int64_t>& times) {
    std::ostringstream out;
    for (const auto& [activity, time] : times)
        out << activity << ' ' << time << '\n';
    return out.str();
}

std::map<int, int64_t> readTimes(const std::string& text) {
    std::map<int, int64_t> times;
    std::istringstream in(text);
    int activity = 0;
    int64_t time = 0;
    while (in >> activity >> time)
        times[activity] = time;
    return times;
}

}  // namespace

int64_t experienceOf(int level) { return 20'000LL * (level - 1) * level; }

Players::Players(const std::string& file) {
    if (sqlite3_open(file.empty() ? ":memory:" : file.c_str(), &database_) != SQLITE_OK) {
        throw std::runtime_error("the players can't be kept in " + file);
    }
    Statement(database_,
              "CREATE TABLE IF NOT EXISTS player (id TEXT PRIMARY KEY, coins REAL, level INTEGER, experience "
              "INTEGER, "
              "rooms TEXT, gifts TEXT)")
        .step();
}

Players::~Players() { sqlite3_close(database_); }

Player Players::load(const std::string& id) {
    Player player;
    player.id = id;
    Statement found(database_, "SELECT coins, level, experience, rooms, gifts FROM player WHERE id = ?");
    if (found.bind(id).step()) {
        player.coins = found.real(0);
        player.level = static_cast<int>(found.integer(1));
        player.experience = found.integer(2);
        player.rooms = readRooms(found.text(3));
        player.collectedAt = readTimes(found.text(4));
    }
    return player;
}

void Players::save(const Player& player) {
    Statement(database_, "INSERT OR REPLACE INTO player VALUES (?, ?, ?, ?, ?, ?)")
        .bind(player.id)
        .bind(player.coins)
        .bind(static_cast<int64_t>(player.level))
        .bind(player.experience)
        .bind(written(player.rooms))
        .bind(written(player.collectedAt))
        .step();
}

}  // namespace practice
