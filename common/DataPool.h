#pragma once

#include <boost/any.hpp>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

#include "common/Singleton.h"

// The one place where the game keeps shared state: named entries in two pools, "LocalPool" (what the player
// does and what requests carry) and "NetPool" (what the server answered). A path names an entry:
// "NetPool/UserInfo".
//
// Most code needs only the functions at the end: store, read, peek, edit, kept.
namespace Common {

// One entry: a name and a copy of a value of any type.
class ST_Data {
  public:
    enum DATA_CONVERT_SIGN { UNVALID = 0, VALID = 1 };

    ST_Data() = default;  // reads as missing until it gets a value
    ST_Data(std::string name, boost::any value) : name_(std::move(name)), value_(std::move(value)) {}

    bool isValid() const { return !value_.empty(); }

    const std::string& name() const { return name_; }
    void updateData(boost::any value) { value_ = std::move(value); }
    void updateData(const ST_Data& other) { value_ = other.value_; }
    // The value when it is exactly a T; an int doesn't read as a long.
    template <class T>
    std::pair<DATA_CONVERT_SIGN, T> getValueByType() const {
        const T* value = boost::any_cast<T>(&value_);
        return value ? std::pair{VALID, *value} : std::pair{UNVALID, T()};
    }
    template <class T>
    T* value() {
        return boost::any_cast<T>(&value_);
    }

  private:
    std::string name_ = "NULL";
    boost::any value_;
};

class DataPool {
  public:
    explicit DataPool(std::string name) : name_(std::move(name)) {}

    const std::string& name() const { return name_; }
    int addData(std::shared_ptr<ST_Data> data);  // 0 when the name is taken
    std::shared_ptr<ST_Data> getDataByName(const std::string& name) const;
    int removeDataByName(const std::string& name);

  private:
    std::string name_;
    std::unordered_map<std::string, std::shared_ptr<ST_Data>> entries_;
};

class DataCenter : public ISingleton<DataCenter> {
  public:
    int addDataPool(std::shared_ptr<DataPool> pool);  // 0 when the name is taken
    std::shared_ptr<DataPool> getDataPoolByName(std::string_view name) const;
    int removeDataPoolByName(std::string_view name);  // 0 when there is none

  private:
    std::vector<std::shared_ptr<DataPool>> pools_;
};

// Resolves paths. A middle part is ignored; a path of four or more parts names nothing.
class DataPathFinder {
  public:
    std::shared_ptr<ST_Data> getDataByPath(std::string_view path) const;
    // Replaces the entry's value; when there is none, adds the given entry under the name that it carries
    // itself.
    void updateDataByPath(std::shared_ptr<ST_Data> data, std::string_view path) const;
    // The value, or T() when it is missing or of another type.
    template <class T>
    T getValueByType(std::string_view path) const {
        const auto data = getDataByPath(path);
        return data ? data->getValueByType<T>().second : T();
    }
};

// Makes the two pools if they don't exist yet.
void createDataPools();

// Keeps a copy of the value as the entry that the path names. The type is part of the entry: an int is read
// as an int.
template <class T>
void store(std::string_view path, T value) {
    const size_t slash = path.rfind('/');
    const std::string name(slash == std::string_view::npos ? path : path.substr(slash + 1));
    DataPathFinder().updateDataByPath(std::make_shared<ST_Data>(name, boost::any(std::move(value))), path);
}

void logDataError(std::string_view operation, std::string_view path, bool missing);

// The stored value itself, for changing it in place; null, with the usual error line that names `operation`
// ("GameScene::spin"), when it is missing or of another type. Valid until the entry is stored anew.
template <class T>
T* edit(std::string_view path, std::string_view operation) {
    const auto data = DataPathFinder().getDataByPath(path);
    T* value = data ? data->value<T>() : nullptr;
    if (!value) logDataError(operation, path, !data);
    return value;
}

// The same for reading: no copy is made of a long list.
template <class T>
const T* peek(std::string_view path, std::string_view operation) {
    return edit<T>(path, operation);
}

template <class T>
std::optional<T> read(std::string_view path, std::string_view operation) {
    const T* value = peek<T>(path, operation);
    return value ? std::optional<T>(*value) : std::nullopt;
}

// For entries that may be absent: the value or the fallback, and no log line.
template <class T>
T readOr(std::string_view path, T fallback) {
    const auto data = DataPathFinder().getDataByPath(path);
    T* value = data ? data->value<T>() : nullptr;
    return value ? *value : fallback;
}

// The same for a record that has one place in the pool and names it as its `kPath`: who stores and who reads
// can't mean different things.
template <class Record>
void store(Record record) {
    store(Record::kPath, std::move(record));
}
template <class Record>
Record* edit(std::string_view operation) {
    return edit<Record>(Record::kPath, operation);
}
template <class Record>
const Record* peek(std::string_view operation) {
    return peek<Record>(Record::kPath, operation);
}
template <class Record>
std::optional<Record> read(std::string_view operation) {
    return read<Record>(Record::kPath, operation);
}
// A fresh one when nothing has been stored.
template <class Record>
Record kept() {
    return readOr<Record>(Record::kPath, {});
}

}  // namespace Common
