/*
 * Keeps data on the device in SQLite databases, which may be encrypted, and reads the game's fixed
 * configuration. SQLiteHandler owns one connection, and its statements all go through execSQL,
 * which does nothing but log while no database is open. SQLiteLocalData makes a table of keys and
 * values out of it, and DBStorage stores numbers as texts. GameCommonConfig stands apart: it reads
 * a JSON file once and accepts it only when complete.
 */
#include "common/spare/LocalStores.h"

#define SQLITE_HAS_CODEC  // declares sqlite3_key
#include <sqlcipher/sqlite3.h>

#include <filesystem>
#include <memory>

#include "common/CommonHelper.h"
#include "common/FileOperation.h"
#include "common/Logger.h"
#include "common/spare/FileHelpers.h"
#include "engine/Files.h"
#include "engine/Json.h"

namespace Common {

namespace {

// A table's name can't be a value of the statement.
std::string quoted(const std::string& name) {
    // Inside the quotes a quote is doubled, so a"b becomes "a""b" and can't end the name early.
    return '"' + CommonHelper::StringReplace(name, "\"", "\"\"") + '"';
}

}  // namespace

bool SQLiteHandler::openDB(const std::string& name, const std::string& key) {
    closeDB();
    // A file in the writable folder goes before a shipped one of the same name, which is opened
    // where it lies. When neither exists, the path in the writable folder is taken, and SQLite
    // creates the file there.
    const bool isShipped =
        !name.empty() && !isFileExistInWRDir(name) && engine::FileUtils::instance().exists(name);
    path_ = name.empty() ? ":memory:"
            : isShipped  ? engine::FileUtils::instance().fullPath(name)
                         : FileOperation::getPathInWRDir(name);
    return open(key);
}

// A key is only looked at when something is read.
bool SQLiteHandler::open(const std::string& key) {
    // The order matters: the key has to be set after opening and before the first read, and the
    // count is that read. With a wrong key it fails, and so does open.
    const bool isOpen =
        sqlite3_open(path_.c_str(), &database_) == SQLITE_OK &&
        (key.empty() || sqlite3_key(database_, key.data(), static_cast<int>(key.size())) == SQLITE_OK) &&
        execSQL("SELECT count(*) FROM sqlite_master");
    // Kept for encryptionDB, which needs the old key to open the file again when its work fails.
    key_ = key;
    // SQLite usually hands out a connection even when opening fails, and it has to be closed as
    // well.
    if (!isOpen) closeDB();
    return isOpen;
}

void SQLiteHandler::closeDB() {
    // Closing a null connection does nothing, so closeDB may be called at any time, except from
    // within a row callback: a statement still at work would keep the connection from closing.
    sqlite3_close(database_);
    database_ = nullptr;
}

bool SQLiteHandler::execSQL(const std::string& sql, const std::vector<std::string>& values,
                            const std::function<void(const Row&)>& row) {
    sqlite3_stmt* prepared = nullptr;
    // Only the first statement in sql is prepared; whatever follows it is not run.
    if (!database_ || sqlite3_prepare_v2(database_, sql.c_str(), -1, &prepared, nullptr) != SQLITE_OK) {
        Logger::log_error("SQLiteHandler::execSQL: %s",
                          database_ ? sqlite3_errmsg(database_) : "no database");
        return false;
    }
    const std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_finalize)> statement(prepared, sqlite3_finalize);
    // Places in a statement count from 1, so values[0] fills the first question mark. All values
    // are bound as text, and a question mark without a value counts as NULL.
    for (size_t i = 0; i < values.size(); ++i)
        sqlite3_bind_text(prepared, static_cast<int>(i) + 1, values[i].data(),
                          static_cast<int>(values[i].size()), SQLITE_TRANSIENT);
    int step = sqlite3_step(prepared);
    for (; step == SQLITE_ROW; step = sqlite3_step(prepared)) {
        Row columns;
        for (int i = 0; i < sqlite3_column_count(prepared); ++i) {
            // The text must be asked for before its size, since that call may convert the column,
            // and the size then belongs to the converted form. NULL becomes an empty text.
            const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(prepared, i));
            columns.emplace_back(text ? text : "", static_cast<size_t>(sqlite3_column_bytes(prepared, i)));
        }
        if (row) row(columns);
    }
    // An error on the way gives false, though row may already have received some of the rows.
    return step == SQLITE_DONE;
}

bool SQLiteHandler::tableIsExist(const std::string& table) {
    bool exists = false;
    // This comparison minds upper and lower case, while SQLite itself doesn't for table names.
    execSQL("SELECT name FROM sqlite_master WHERE type = 'table' AND name = ?", {table},
            [&](const Row&) { exists = true; });
    return exists;
}

void SQLiteHandler::createTable(const std::string& sql, const std::string& table) {
    // The table must be the one that sql creates, or sql runs again at each call.
    if (!tableIsExist(table)) execSQL(sql);
}

void SQLiteHandler::deleteTable(const std::string& table) {
    execSQL("DROP TABLE IF EXISTS " + quoted(table));
}

int SQLiteHandler::getDataCount(const std::string& table) {
    int count = 0;
    // Asking first gives 0 for a missing table without an error in the log.
    if (!tableIsExist(table)) return 0;
    execSQL("SELECT count(*) FROM " + quoted(table), {},
            [&](const Row& row) { count = CommonHelper::String2Int(row.at(0)); });
    return count;
}

// Writes a copy with the new key beside the database and then puts it in the old one's place.
// Until the rename the old file isn't changed, so after a failure it is opened again with its old
// key and the result is false. A database in memory has no file to replace and is refused.
bool SQLiteHandler::encryptionDB(const std::string& key) {
    const std::string fresh = path_ + ".new";
    if (!database_ || path_ == ":memory:") return false;
    std::error_code ignored;
    // A copy left from an earlier attempt would be attached with its tables, and the export would
    // run into them.
    std::filesystem::remove(fresh, ignored);
    const bool isWritten = execSQL("ATTACH DATABASE ? AS fresh KEY ?", {fresh, key}) &&
                           execSQL("SELECT sqlcipher_export('fresh')") && execSQL("DETACH DATABASE fresh");
    // The connection must let go of the old file before another takes its name.
    closeDB();
    std::error_code error;
    if (isWritten) std::filesystem::rename(fresh, path_, error);
    const bool isDone = isWritten && !error;
    if (!isDone) std::filesystem::remove(fresh, ignored);
    // open stands first so that it runs in either case; the other way round, a failure would leave
    // the database closed.
    return open(isDone ? key : key_) && isDone;
}

SQLiteLocalData::SQLiteLocalData(const std::string& file) {
    database_.openDB(file);
    // A failed openDB shows here too, as execSQL then returns false. Later reads give empty texts.
    if (!database_.execSQL("CREATE TABLE IF NOT EXISTS data(key TEXT PRIMARY KEY,value TEXT);"))
        Logger::log_error("Error in CREATE TABLE");
}

std::string SQLiteLocalData::getItem(const std::string& key) {
    std::string value;
    // A missing key leaves value empty, just like a stored empty text.
    database_.execSQL("SELECT value FROM data WHERE key=?;", {key},
                      [&](const SQLiteHandler::Row& row) { value = row.at(0); });
    return value;
}

void SQLiteLocalData::setItem(const std::string& key, const std::string& value) {
    // The primary key makes this overwrite: a row with the same key is removed before the new one
    // goes in.
    database_.execSQL("REPLACE INTO data (key, value) VALUES (?,?);", {key, value});
}

void SQLiteLocalData::removeItem(const std::string& key) {
    database_.execSQL("DELETE FROM data WHERE key=?;", {key});
}

int DBStorage::getIntData(const std::string& key, int fallback) {
    const std::string text = getStrData(key);
    // The fallback serves for any text that IsDigit doesn't accept.
    return CommonHelper::IsDigit(text) ? CommonHelper::String2Int(text) : fallback;
}

float DBStorage::getFloatData(const std::string& key, float fallback) {
    const std::string text = getStrData(key);
    return CommonHelper::IsDigit(text) ? CommonHelper::String2Float(text) : fallback;
}

void DBStorage::setStrData(const std::string& key, const std::string& value) {
    // The numbers pass through here as well, so an empty key stores nothing for them either.
    if (!key.empty()) data_.setItem(key, value);
}

void DBStorage::setIntData(const std::string& key, int value) { setStrData(key, std::to_string(value)); }

// Six decimals are kept: 0.5 is stored as "0.500000".
void DBStorage::setFloatData(const std::string& key, float value) { setStrData(key, std::to_string(value)); }

const GameCommonConfig* GameCommonConfig::GetInstance() {
    // Runs at the first call only, and its result stays, even a null one: a file that couldn't be
    // used isn't tried again while the program runs.
    static const std::unique_ptr<const GameCommonConfig> config = []() -> std::unique_ptr<GameCommonConfig> {
        const rapidjson::Document file =
            engine::parseJson(engine::FileUtils::instance().read("game_info_config.json").value_or(""));
        if (file.IsNull()) Logger::log_error("get json data err! error code = %d", 1);
        auto read = std::make_unique<GameCommonConfig>();
        bool complete = file.IsObject();
        // Once complete is false, member returns null, and the helpers below set complete to false
        // again. So the first missing or wrong entry decides, and no later one can make up for it.
        const auto member = [&](const char* group, const char* key) -> const rapidjson::Value* {
            if (!complete) return nullptr;
            const auto found = file.FindMember(group);
            // The group must be known to be an object before HasMember may be asked.
            complete = found != file.MemberEnd() && found->value.IsObject() && found->value.HasMember(key);
            return complete ? &found->value[key] : nullptr;
        };
        const auto text = [&](const char* group, const char* key, std::string& field) {
            const auto* value = member(group, key);
            complete = value && value->IsString();
            if (complete) field = value->GetString();
        };
        const auto number = [&](const char* group, const char* key, int& field) {
            const auto* value = member(group, key);
            // A width of 1280 passes, but 1280.0 or "1280" doesn't.
            complete = value && value->IsInt();
            if (complete) field = value->GetInt();
        };
        const auto flag = [&](const char* key, bool& field) {
            const auto* value = member("Debug", key);
            complete = value && value->IsBool();
            if (complete) field = value->GetBool();
        };
        text("GameTag", "Name", read->name);
        text("GameTag", "ID", read->id);
        text("GameTag", "Version", read->version);
        number("DesignResolution", "Width", read->designWidth);
        number("DesignResolution", "Height", read->designHeight);
        flag("DebugMode", read->debugMode);
        flag("DebugInfo", read->debugInfo);
        flag("DebugPay", read->debugPay);
        flag("PayResult", read->payResult);
        text("Debug", "DeviceID", read->deviceId);
        // Fields read before a failure are thrown away with the object, so callers get a full
        // configuration or null.
        return complete ? std::move(read) : nullptr;
    }();
    // The static keeps ownership; callers must not delete it.
    return config.get();
}

}  // namespace Common
