#pragma once

#include <functional>
#include <string>
#include <vector>

#include "common/Singleton.h"

struct sqlite3;

namespace Common {

// One open database in the writable folder, or one that is shipped with the game. Without a name it lives in
// memory.
class SQLiteHandler {
  public:
    using Row = std::vector<std::string>;

    SQLiteHandler() = default;
    SQLiteHandler(const SQLiteHandler&) = delete;
    ~SQLiteHandler() { closeDB(); }

    bool openDB(const std::string& name, const std::string& key = {});  // with a key it is encrypted
    void closeDB();
    // Each "?" stands for one of the values. False when the database refuses.
    bool execSQL(const std::string& sql, const std::vector<std::string>& values = {},
                 const std::function<void(const Row&)>& row = {});
    bool tableIsExist(const std::string& table);
    void deleteTable(const std::string& table);
    int getDataCount(const std::string& table);  // rows
    bool encryptionDB(const std::string& key);   // from now on; an empty key ends it

  private:
    sqlite3* database_ = nullptr;
};

// Keys and values in a database of the player's device.
class DBStorage {
  public:
    explicit DBStorage(const std::string& file = "save.db");
    std::string getStrData(const std::string& key);
    int getIntData(const std::string& key, int fallback);
    float getFloatData(const std::string& key, float fallback);
    void setStrData(const std::string& key, const std::string& value);  // nothing without a key
    void setIntData(const std::string& key, int value);
    void setFloatData(const std::string& key, float value);
    void removeItem(const std::string& key);

  private:
    SQLiteHandler database_;
};

// The file "game_info_config.json".
struct GameCommonConfig {
    std::string name, id, version;
    int designWidth = 0, designHeight = 0;
    bool debugMode = false, debugInfo = false, debugPay = false, payResult = false;
    std::string deviceId;

    static const GameCommonConfig* GetInstance();  // null unless the file has everything
};

}  // namespace Common
