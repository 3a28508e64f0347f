#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

// Typed objects and arrays, the payload of everything that client and server say to each other.
namespace Sfs2X::Entities::Data {

class SFSArray;
class SFSObject;
using ByteArray = std::vector<uint8_t>;

// Thrown when bytes from outside are no object.
struct BadData : std::runtime_error {
    using std::runtime_error::runtime_error;
};

using Value = std::variant<std::monostate, bool, int16_t, int32_t, int64_t, float, double, std::string,
                           ByteArray, std::shared_ptr<SFSArray>, std::shared_ptr<SFSObject>>;

// Reads a value as a number, whatever its width; false when it is none.
bool toInteger(const Value& value, int64_t& number);
bool toReal(const Value& value, double& number);

class SFSObject {
  public:
    static std::shared_ptr<SFSObject> NewInstance() { return std::make_shared<SFSObject>(); }
    // Throws BadData when the bytes are no object, are longer than one, or promise more than they hold.
    static std::shared_ptr<SFSObject> NewFromBinaryData(const ByteArray& bytes);
    ByteArray ToBinary() const;

    bool ContainsKey(std::string_view key) const { return Find(key) != nullptr; }
    const Value* Find(std::string_view key) const;  // null when there is none
    size_t Size() const { return values_.size(); }
    const std::map<std::string, Value, std::less<>>& Values() const { return values_; }

    void PutBool(std::string_view key, bool value) { Put(key, value); }
    void PutShort(std::string_view key, int16_t value) { Put(key, value); }
    void PutInt(std::string_view key, int32_t value) { Put(key, value); }
    void PutLong(std::string_view key, int64_t value) { Put(key, value); }
    void PutFloat(std::string_view key, float value) { Put(key, value); }
    void PutDouble(std::string_view key, double value) { Put(key, value); }
    void PutUtfString(std::string_view key, std::string_view value) { Put(key, std::string(value)); }
    void PutByteArray(std::string_view key, ByteArray value) { Put(key, std::move(value)); }
    void PutSFSArray(std::string_view key, std::shared_ptr<SFSArray> value) { Put(key, std::move(value)); }
    void PutSFSObject(std::string_view key, std::shared_ptr<SFSObject> value) { Put(key, std::move(value)); }
    void Put(std::string_view key, Value value) {
        values_.insert_or_assign(std::string(key), std::move(value));
    }

    // The value when it has exactly that type, else the type's zero.
    bool GetBool(std::string_view key) const { return Get<bool>(key); }
    int16_t GetShort(std::string_view key) const { return Get<int16_t>(key); }
    int32_t GetInt(std::string_view key) const { return Get<int32_t>(key); }
    int64_t GetLong(std::string_view key) const { return Get<int64_t>(key); }
    float GetFloat(std::string_view key) const { return Get<float>(key); }
    double GetDouble(std::string_view key) const { return Get<double>(key); }
    std::string GetUtfString(std::string_view key) const { return Get<std::string>(key); }
    ByteArray GetByteArray(std::string_view key) const { return Get<ByteArray>(key); }
    std::shared_ptr<SFSArray> GetSFSArray(std::string_view key) const {
        return Get<std::shared_ptr<SFSArray>>(key);
    }
    std::shared_ptr<SFSObject> GetSFSObject(std::string_view key) const {
        return Get<std::shared_ptr<SFSObject>>(key);
    }

  private:
    template <class T>
    T Get(std::string_view key) const {
        const Value* value = Find(key);
        const T* typed = value ? std::get_if<T>(value) : nullptr;
        return typed ? *typed : T();
    }
    std::map<std::string, Value, std::less<>> values_;
};

class SFSArray {
  public:
    static std::shared_ptr<SFSArray> NewInstance() { return std::make_shared<SFSArray>(); }

    size_t Size() const { return values_.size(); }
    const Value& At(size_t index) const { return values_.at(index); }
    std::shared_ptr<SFSObject> GetSFSObject(size_t index) const;  // null when the element is no object
    void Add(Value value) { values_.push_back(std::move(value)); }

  private:
    std::vector<Value> values_;
};

}  // namespace Sfs2X::Entities::Data
