/*
 * Turns a tree of SFSObject, SFSArray and plain values into bytes and back. Writer and Reader
 * mirror each other, so a change to one needs the same change in the other: a value is a tag byte
 * and its content, numbers go highest byte first, and texts, byte arrays, arrays and objects start
 * with a four-byte count. Input that breaks the format or a limit makes NewFromBinaryData throw
 * BadData.
 */
#include "server_client/Data.h"

#include <bit>

namespace Sfs2X::Entities::Data {

namespace {

// The value's place in the variant is its tag on the wire.
constexpr int kDeepest = 32;
// A value takes far more memory than the byte that may stand for it.
constexpr size_t kMostValues = 500'000;

class Writer {
  public:
    template <class T>
    void number(T value) {
        // The int32 258 becomes 0, 0, 1, 2. Widening a negative value copies its sign upwards, but
        // only the low sizeof(T) bytes are written, so the int16 -2 becomes 255, 254.
        for (int shift = (sizeof(T) - 1) * 8; shift >= 0; shift -= 8) {
            bytes.push_back(static_cast<uint8_t>(static_cast<uint64_t>(value) >> shift));
        }
    }
    void text(std::string_view value) {
        number(static_cast<uint32_t>(value.size()));
        bytes.insert(bytes.end(), value.begin(), value.end());
    }
    // The outermost object comes through here directly and so has no tag byte; a nested one goes
    // through any, which writes 10 first.
    void object(const SFSObject& value) {
        number(static_cast<uint32_t>(value.Size()));
        for (const auto& [key, entry] : value.Values()) {
            text(key);
            any(entry);
        }
    }
    void any(const Value& value) {
        bytes.push_back(static_cast<uint8_t>(value.index()));
        std::visit([this](const auto& typed) { write(typed); }, value);
    }

    ByteArray bytes;

  private:
    void write(std::monostate) {}
    void write(bool value) { bytes.push_back(value); }
    void write(int16_t value) { number(value); }
    void write(int32_t value) { number(value); }
    void write(int64_t value) { number(value); }
    void write(float value) { number(std::bit_cast<uint32_t>(value)); }
    void write(double value) { number(std::bit_cast<uint64_t>(value)); }
    void write(const std::string& value) { text(value); }
    void write(const ByteArray& value) {
        number(static_cast<uint32_t>(value.size()));
        bytes.insert(bytes.end(), value.begin(), value.end());
    }
    // A null array is written as an empty one, and comes back as an empty array.
    void write(const std::shared_ptr<SFSArray>& value) {
        const size_t size = value ? value->Size() : 0;
        number(static_cast<uint32_t>(size));
        for (size_t i = 0; i < size; ++i)
            any(value->At(i));
    }
    void write(const std::shared_ptr<SFSObject>& value) { object(value ? *value : SFSObject()); }
};

// Reads bytes that nobody vouches for: every length is checked against what is left before memory is taken.
class Reader {
  public:
    explicit Reader(const ByteArray& source) : bytes(source) {}

    bool atEnd() const { return position == bytes.size(); }

    std::shared_ptr<SFSObject> object(int depth) {
        if (depth > kDeepest) throw BadData("nested too deeply");
        auto result = SFSObject::NewInstance();
        // An entry takes at least five bytes, four for the key's length and one for the tag: with
        // 14 bytes left a count of 3 is refused, as 14 / 5 is 2.
        const size_t count = size(5);
        for (size_t i = 0; i < count; ++i) {
            // Read in a statement of its own, because the order in which function arguments are
            // evaluated isn't fixed and the key comes first.
            std::string key = text();
            result->Put(key, any(depth));
        }
        return result;
    }

  private:
    const uint8_t* take(size_t length) {
        // The position never passes the size, so this subtraction can't wrap, whereas position +
        // length could.
        if (length > bytes.size() - position) throw BadData("cut off");
        const uint8_t* start = bytes.data() + position;
        position += length;
        return start;
    }
    template <class T>
    T number() {
        const uint8_t* start = take(sizeof(T));
        uint64_t value = 0;
        for (size_t i = 0; i < sizeof(T); ++i)
            value = value << 8 | start[i];
        return static_cast<T>(value);
    }
    // A count of things that take at least `least` bytes each.
    size_t size(size_t least) {
        const size_t count = number<uint32_t>();
        if (count > (bytes.size() - position) / least) throw BadData("promises more than it holds");
        return count;
    }
    std::string text() {
        const size_t length = size(1);
        const uint8_t* start = take(length);
        return std::string(start, start + length);
    }
    std::shared_ptr<SFSArray> array(int depth) {
        if (depth > kDeepest) throw BadData("nested too deeply");
        auto result = SFSArray::NewInstance();
        const size_t count = size(1);
        for (size_t i = 0; i < count; ++i)
            result->Add(any(depth));
        return result;
    }
    // The depth is that of the container around the value and grows only for a nested one: the
    // outermost object is at 0, one at 32 is still read, and one at 33 throws. The values are
    // counted over the whole input, not per container.
    Value any(int depth) {
        if (++values > kMostValues) throw BadData("too many values");
        switch (*take(1)) {
            case 0:
                return std::monostate();
            case 1:
                return *take(1) != 0;
            case 2:
                return number<int16_t>();
            case 3:
                return number<int32_t>();
            case 4:
                return number<int64_t>();
            case 5:
                return std::bit_cast<float>(number<uint32_t>());
            case 6:
                return std::bit_cast<double>(number<uint64_t>());
            case 7:
                return text();
            case 8: {
                const size_t length = size(1);
                const uint8_t* start = take(length);
                return ByteArray(start, start + length);
            }
            case 9:
                return array(depth + 1);
            case 10:
                return object(depth + 1);
            default:
                throw BadData("unknown type");
        }
    }

    const ByteArray& bytes;
    size_t position = 0;
    size_t values = 0;
};

}  // namespace

bool toInteger(const Value& value, int64_t& number) {
    if (const auto* small = std::get_if<int16_t>(&value)) return number = *small, true;
    if (const auto* normal = std::get_if<int32_t>(&value)) return number = *normal, true;
    if (const auto* large = std::get_if<int64_t>(&value)) return number = *large, true;
    return false;
}

bool toReal(const Value& value, double& number) {
    if (const auto* narrow = std::get_if<float>(&value)) return number = *narrow, true;
    if (const auto* wide = std::get_if<double>(&value)) return number = *wide, true;
    int64_t integer = 0;
    if (!toInteger(value, integer)) return false;
    // Integers beyond 2 to the 53rd may be rounded, as a double can't hold each of them.
    number = static_cast<double>(integer);
    return true;
}

std::shared_ptr<SFSObject> SFSObject::NewFromBinaryData(const ByteArray& bytes) {
    Reader reader(bytes);
    auto object = reader.object(0);
    if (!reader.atEnd()) throw BadData("longer than its object");
    return object;
}

ByteArray SFSObject::ToBinary() const {
    Writer writer;
    writer.object(*this);
    // A member of a local isn't moved by a plain return; without std::move the bytes would be
    // copied.
    return std::move(writer.bytes);
}

// The pointer leads into this object's own values, so it must not be kept once the entry is gone.
// Null means that the key is absent, which differs from a stored null value.
const Value* SFSObject::Find(std::string_view key) const {
    const auto found = values_.find(key);
    return found == values_.end() ? nullptr : &found->second;
}

// Null both for an element of another type and for a stored null object.
std::shared_ptr<SFSObject> SFSArray::GetSFSObject(size_t index) const {
    const auto* object = std::get_if<std::shared_ptr<SFSObject>>(&values_.at(index));
    return object ? *object : nullptr;
}

}  // namespace Sfs2X::Entities::Data
