/*
 * Keeps each player as one row in SQLite: the id is the key, and the rest is a single blob. save()
 * goes through packed(), which fills an object using Write; load() goes through unpack(), which
 * takes the fields out again using Read. Damage is handled at two levels, the whole file when it
 * is opened and a single account when it is loaded, and both times the old data is put aside and
 * an empty start takes its place.
 */
#include "practice_server/Player.h"

#include <sqlcipher/sqlite3.h>

#include <ctime>
#include <filesystem>
#include <iostream>
#include <stdexcept>
#include <utility>

namespace practice {

using Sfs2X::Entities::Data::ByteArray;

namespace {

// --- records as objects: each record lists its fields once, for writing and for reading

struct Write {
    SFSObject& object;
    template <class T>
    void operator()(const char* key, const T& field) {
        object.Put(key, field);
    }
    void operator()(const char* key, const int& field) { object.PutInt(key, field); }
    void operator()(const char* key, const std::vector<int>& field) { object.PutSFSArray(key, array(field)); }
    void operator()(const char* key, const std::vector<double>& field) {
        auto list = SFSArray::NewInstance();
        for (const double number : field)
            list->Add(number);
        object.PutSFSArray(key, list);
    }
    void operator()(const char* key, const std::vector<ObjectPtr>& field) {
        object.PutSFSArray(key, array(field));
    }
};

// A key that is missing, or holds another type, leaves the field as it was. So a row saved before
// a field existed still loads, with that field at its default.
struct Read {
    const SFSObject& object;
    template <class T>
    void operator()(const char* key, T& field) {
        const Value* value = object.Find(key);
        if (const T* typed = value ? std::get_if<T>(value) : nullptr) field = *typed;
    }
    // Lists are appended to, so the field must be empty beforehand, as it is in a new Player.
    // Entries that aren't numbers are skipped, and those after them move up.
    void operator()(const char* key, std::vector<int>& field) {
        const auto list = object.GetSFSArray(key);
        for (size_t i = 0; list && i < list->Size(); ++i) {
            int64_t number = 0;
            if (toInteger(list->At(i), number)) field.push_back(static_cast<int>(number));
        }
    }
    void operator()(const char* key, std::vector<double>& field) {
        const auto list = object.GetSFSArray(key);
        for (size_t i = 0; list && i < list->Size(); ++i) {
            double number = 0;
            if (toReal(list->At(i), number)) field.push_back(number);
        }
    }
    void operator()(const char* key, std::vector<ObjectPtr>& field) {
        const auto list = object.GetSFSArray(key);
        for (size_t i = 0; list && i < list->Size(); ++i) {
            if (const auto entry = list->GetSFSObject(i)) field.push_back(entry);
        }
    }
};

// Room is const when writing and not when reading, which is why it is a template parameter. The
// keys are the saved format: after renaming one, or changing its field's type, old rows silently
// load the default. The parts of a room lie flat in one object, so "bonusBet" needs its prefix to
// stay apart from "bet".
template <class Archive, class Room>
void fieldsOfRoom(Archive archive, Room& room) {
    archive("bet", room.bet);
    archive("lines", room.lines);
    archive("freeSpins", room.freeSpins);
    archive("freeSpinsPlayed", room.freeSpinsPlayed);
    archive("freeSpinMoney", room.freeSpinMoney);
    archive("freeSpinFactor", room.freeSpinFactor);
    archive("freeSpinKind", room.freeSpinKind);
    archive("freeSpinsOffered", room.freeSpinsOffered);
    archive("isNight", room.isNight);
    archive("wildReel", room.wildReel);
    archive("lastWin", room.lastWin);
    archive("gathered", room.gathered);
    archive("pot", room.pot);
    archive("pots", room.pots);
    archive("timedSymbol", room.timedSymbol);
    archive("timedEnd", room.timedEnd);
    archive("inTime", room.inTime);
    archive("lastSpin", room.lastSpin);
    archive("bonusSeed", room.bonus.seed);
    archive("bonusBet", room.bonus.bet);
    archive("bonusPicks", room.bonus.picks);
    archive("bonusTold", room.bonus.isTold);
    archive("doubleStake", room.doubleUp.stake);
    archive("doubleLost", room.doubleUp.lost);
    archive("doubleStart", room.doubleUp.start);
    archive("doubleCards", room.doubleUp.cards);
    archive("doubleMultiple", room.doubleUp.multiple);
    archive("doubleOpen", room.doubleUp.open);
}

// The id is left out, as it is the row's key; rooms and collected gifts are maps, and packed()
// adds them itself.
template <class Archive, class Who>
void fieldsOfPlayer(Archive archive, Who& player) {
    archive("name", player.name);
    archive("icon", player.icon);
    archive("socialId", player.socialId);
    archive("coins", player.coins);
    archive("level", player.level);
    archive("experience", player.experience);
    archive("secondChances", player.secondChances);
    archive("piggyBank", player.piggyBank);
    archive("wheelLevel", player.wheelLevel);
    archive("receipts", player.receipts);
    archive("trades", player.trades);
    archive("tournamentStart", player.tournament.start);
    archive("tournamentPoints", player.tournament.points);
    archive("tournaments", player.tournaments);
    archive("inbox", player.inbox);
    archive("receivedGifts", player.receivedGifts);
    archive("sentGifts", player.sentGifts);
}

ByteArray packed(const Player& player) {
    auto whole = object();
    fieldsOfPlayer(Write{*whole}, player);
    auto rooms = object(), gifts = object();
    for (const auto& [id, room] : player.rooms) {
        auto saved = object();
        fieldsOfRoom(Write{*saved}, room);
        // Replaces the empty pointer with a null value. Read finds no object there and leaves
        // lastSpin empty.
        if (!room.lastSpin) saved->Put("lastSpin", std::monostate());
        rooms->PutSFSObject(std::to_string(id), saved);
    }
    for (const auto& [gift, time] : player.collectedAt)
        gifts->PutLong(std::to_string(gift), time);
    whole->PutSFSObject("rooms", rooms);
    whole->PutSFSObject("gifts", gifts);
    return whole->ToBinary();
}

// Throws when a room isn't an object, a gift's time isn't an int64_t, or a key isn't a number. By
// then `player` may be half filled, so the caller has to drop it.
void unpack(const ByteArray& bytes, Player& player) {
    const auto whole = SFSObject::NewFromBinaryData(bytes);
    fieldsOfPlayer(Read{*whole}, player);
    if (const auto rooms = whole->GetSFSObject("rooms")) {
        for (const auto& [id, saved] : rooms->Values())
            fieldsOfRoom(Read{*std::get<ObjectPtr>(saved)}, player.rooms[std::stoi(id)]);
    }
    if (const auto gifts = whole->GetSFSObject("gifts")) {
        for (const auto& [gift, time] : gifts->Values())
            player.collectedAt[std::stoi(gift)] = std::get<int64_t>(time);
    }
}

// --- the database

// A statement with its values bound.
class Statement {
  public:
    Statement(sqlite3* database, const char* sql) : database_(database) {
        // When this throws, the destructor doesn't run, but a failed prepare leaves statement_
        // null and there is nothing to finalize.
        if (sqlite3_prepare_v2(database, sql, -1, &statement_, nullptr) != SQLITE_OK) fail();
    }
    ~Statement() { sqlite3_finalize(statement_); }
    Statement(const Statement&) = delete;
    Statement& operator=(const Statement&) = delete;

    void bind(int place, const std::string& text) {
        // Places count from 1. SQLITE_TRANSIENT makes SQLite copy the value, so a temporary such
        // as the result of packed() may be gone before step().
        sqlite3_bind_text(statement_, place, text.data(), static_cast<int>(text.size()), SQLITE_TRANSIENT);
    }
    void bind(int place, const ByteArray& bytes) {
        sqlite3_bind_blob(statement_, place, bytes.data(), static_cast<int>(bytes.size()), SQLITE_TRANSIENT);
    }
    bool step() {  // true when there is a row
        const int result = sqlite3_step(statement_);
        if (result != SQLITE_ROW && result != SQLITE_DONE) fail();
        return result == SQLITE_ROW;
    }
    // Like bytes(), reads the first column, and only after step() has returned true.
    std::string text() { return reinterpret_cast<const char*>(sqlite3_column_text(statement_, 0)); }
    ByteArray bytes() {
        const auto* start = static_cast<const uint8_t*>(sqlite3_column_blob(statement_, 0));
        return ByteArray(start, start + sqlite3_column_bytes(statement_, 0));
    }

  private:
    [[noreturn]] void fail() { throw std::runtime_error(sqlite3_errmsg(database_)); }
    sqlite3* database_;
    sqlite3_stmt* statement_ = nullptr;
};

}  // namespace

// Level 1 needs 0, level 2 needs 40,000 and level 3 needs 120,000, so each step costs 40,000 more
// than the one before. The LL matters: in 32 bits the product would overflow from level 329.
int64_t experienceOf(int level) { return 20'000LL * (level - 1) * level; }

Players::Players(const std::string& file) {
    if (open(file)) return;
    // Whatever can still be read of it may be worth something to somebody.
    const std::string aside = file + ".damaged-" + std::to_string(std::time(nullptr));
    // open() has closed the database by now, so the file can be moved.
    std::filesystem::rename(file, aside);
    // These belong to the old file by name, and a new database under that name mustn't find them.
    for (const char* companion : {"-wal", "-shm"})
        std::filesystem::remove(file + companion);
    std::cerr << "practice server: the players are damaged and begin anew; the old file is " << aside << '\n';
    if (!open(file)) throw std::runtime_error("the players can't be kept in " + file);
}

// Returns false only for a damaged file, with the database closed, and the constructor then starts
// anew. Other trouble, such as a locked or read-only file, is thrown, so that healthy players
// aren't put aside because of it. An empty name gives a database in memory, which is lost on
// closing.
bool Players::open(const std::string& file) {
    const int opened = sqlite3_open(file.empty() ? ":memory:" : file.c_str(), &database_);
    try {
        if (opened != SQLITE_OK || sqlite3_db_readonly(database_, "main") == 1)
            throw std::runtime_error("the players can't be kept in " + file);
        for (const char* sql : {"PRAGMA journal_mode = WAL", "PRAGMA synchronous = NORMAL",
                                "CREATE TABLE IF NOT EXISTS player (id TEXT PRIMARY KEY, state BLOB)"}) {
            Statement(database_, sql).step();
        }
        // Stops at the first problem found. The statement lives inside the try block so that it is
        // finalized before close(): sqlite3_close() refuses while statements are open.
        Statement check(database_, "PRAGMA quick_check(1)");
        if (check.step() && check.text() == "ok") return true;
    } catch (const std::runtime_error&) {
        // Has to be read before close() gives up the handle. A failed sqlite3_open() usually
        // leaves a handle too, so closing is needed on this path as well.
        const int problem = sqlite3_errcode(database_);
        close();
        if (problem != SQLITE_NOTADB && problem != SQLITE_CORRUPT) throw;
    }
    close();
    return false;
}

// Leaves null behind, and closing null does nothing, so a second call is harmless.
void Players::close() { sqlite3_close(std::exchange(database_, nullptr)); }

Players::~Players() { close(); }

// An unknown id gives a new player with just the id set, and no row is written until save().
// `fresh` stays untouched while `player` is being filled, so a failure halfway can't leak partial
// state into the account.
Player Players::load(const std::string& id) {
    Player player, fresh;
    player.id = fresh.id = id;
    try {
        Statement found(database_, "SELECT state FROM player WHERE id = ?");
        found.bind(1, id);
        if (found.step()) unpack(found.bytes(), player);
        return player;
    } catch (const std::exception& problem) {
        std::cerr << "practice server: an account is damaged and begins anew: " << problem.what() << '\n';
    }
    // Frees the id for the next save() and keeps the old blob under another one: "abc" becomes
    // "abc (damaged)". If that row exists from an earlier time, it is replaced.
    Statement aside(database_, "UPDATE OR REPLACE player SET id = id || ' (damaged)' WHERE id = ?");
    aside.bind(1, id);
    aside.step();
    return fresh;
}

// Writes the whole state over the old row, so of two copies of a player the one saved last wins.
void Players::save(const Player& player) {
    Statement statement(database_, "INSERT OR REPLACE INTO player VALUES (?, ?)");
    statement.bind(1, player.id);
    statement.bind(2, packed(player));
    statement.step();
}

}  // namespace practice
