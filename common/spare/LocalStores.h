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

    // With a key it is encrypted, or begins so. False when it can't be read with that key.
    bool openDB(const std::string& name, const std::string& key = {});
    void closeDB();
    // Each "?" stands for one of the values. False when the database refuses.
    bool execSQL(const std::string& sql, const std::vector<std::string>& values = {},
                 const std::function<void(const Row&)>& row = {});
    bool tableIsExist(const std::string& table);
    void createTable(const std::string& sql, const std::string& table);  // unless it is there
    void deleteTable(const std::string& table);
    int getDataCount(const std::string& table);  // rows
    // Writes everything anew, encrypted with that key or plain. When that fails, all is as it was.
    bool encryptionDB(const std::string& key);
    bool decryptionDB() { return encryptionDB({}); }

  private:
    bool open(const std::string& key);
    std::string path_, key_;
    sqlite3* database_ = nullptr;
};

// Texts by their keys, in a database of the player's device.
class SQLiteLocalData {
  public:
    explicit SQLiteLocalData(const std::string& file);
    void setItem(const std::string& key, const std::string& value);
    std::string getItem(const std::string& key);  // empty when there is none
    void removeItem(const std::string& key);

  private:
    SQLiteHandler database_;
};

// Somewhere that values are kept.
class StorageInterface {
  public:
    virtual ~StorageInterface() = default;
    virtual int getIntData(const std::string& key, int fallback) = 0;
    virtual void setIntData(const std::string& key, int value) = 0;
    virtual float getFloatData(const std::string& key, float fallback) = 0;
    virtual void setFloatData(const std::string& key, float value) = 0;
    virtual std::string getStrData(const std::string& key) = 0;
    virtual void setStrData(const std::string& key, const std::string& value) = 0;  // nothing without a key
};

class DBStorage : public StorageInterface {
  public:
    explicit DBStorage(const std::string& file = "save.db") : data_(file) {}
    int getIntData(const std::string& key, int fallback) override;
    void setIntData(const std::string& key, int value) override;
    float getFloatData(const std::string& key, float fallback) override;
    void setFloatData(const std::string& key, float value) override;
    std::string getStrData(const std::string& key) override { return data_.getItem(key); }
    void setStrData(const std::string& key, const std::string& value) override;
    void removeItem(const std::string& key) { data_.removeItem(key); }

  private:
    SQLiteLocalData data_;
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
