/*
 * Copies values from the server's objects into typed fields. Each get() tells whether it wrote the
 * field, so a caller can keep a default by setting it beforehand. The int and float forms read
 * through the 64-bit and double ones, and the split and text helpers build on get() in turn, but
 * return nothing when a key is missing.
 */
#include "net/Fields.h"

#include "common/CommonHelper.h"

using Common::CommonHelper;
using Sfs2X::Entities::Data::toInteger;
using Sfs2X::Entities::Data::toReal;
using Sfs2X::Entities::Data::Value;

// Only a real bool is taken; a number 1 doesn't count as true.
bool get(const NetObject& object, std::string_view key, bool& field) {
    const Value* value = object.Find(key);
    const bool* truth = value ? std::get_if<bool>(value) : nullptr;
    if (truth) field = *truth;
    return truth != nullptr;
}

bool get(const NetObject& object, std::string_view key, int64_t& field) {
    const Value* value = object.Find(key);
    return value && toInteger(*value, field);
}

bool get(const NetObject& object, std::string_view key, int& field) {
    // Read into a local first, so that a failed read leaves the field untouched.
    int64_t wide = 0;
    if (!get(object, key, wide)) return false;
    // Keeps the low 32 bits: 4294967297 becomes 1, and 4294967295 becomes -1.
    field = static_cast<int>(static_cast<uint32_t>(wide));
    return true;
}

bool get(const NetObject& object, std::string_view key, double& field) {
    const Value* value = object.Find(key);
    return value && toReal(*value, field);
}

bool get(const NetObject& object, std::string_view key, float& field) {
    double wide = 0;
    if (!get(object, key, wide)) return false;
    // A float holds about seven digits, so 16777217 arrives as 16777216.
    field = static_cast<float>(wide);
    return true;
}

bool get(const NetObject& object, std::string_view key, std::string& field) {
    const Value* value = object.Find(key);
    const std::string* text = value ? std::get_if<std::string>(value) : nullptr;
    if (text) field = *text;
    return text != nullptr;
}

bool get(const NetObject& object, std::string_view key, std::vector<int>& field) {
    const auto array = object.GetSFSArray(key);
    if (!array) return false;
    // Cleared only once the array is found; a missing one leaves the old list.
    field.clear();
    for (size_t i = 0; i < array->Size(); ++i) {
        int64_t number = 0;
        // Elements that aren't numbers are skipped and later ones move up, so positions may differ
        // from the array's.
        if (toInteger(array->At(i), number)) field.push_back(static_cast<int>(number));
    }
    return true;
}

namespace {

// With "," the text "1,2,5" becomes three parts, each passed through convert. The old list is
// dropped only after the text was read.
template <class T, class Convert>
void split(const NetObject& object, std::string_view key, std::string_view separator, std::vector<T>& field,
           const Convert& convert) {
    std::string text;
    if (!get(object, key, text)) return;
    field.clear();
    for (const auto& part : CommonHelper::StringSplit(text, separator))
        field.push_back(convert(part));
}

}  // namespace

void getSplit(const NetObject& object, std::string_view key, std::string_view separator,
              std::vector<int>& field) {
    split(object, key, separator, field, CommonHelper::String2Int);
}

void getSplit(const NetObject& object, std::string_view key, std::string_view separator,
              std::vector<double>& field) {
    split(object, key, separator, field, CommonHelper::String2Double);
}

void getSplit(const NetObject& object, std::string_view key, std::string_view separator,
              std::vector<std::string>& field) {
    split(object, key, separator, field, [](const std::string& part) { return part; });
}

void getNumberText(const NetObject& object, std::string_view key, std::string& field) {
    int64_t number = 0;
    // The number is cut to an int before it becomes text.
    if (get(object, key, number)) field = CommonHelper::Int2String(static_cast<int>(number));
}

void getAmountText(const NetObject& object, std::string_view key, std::string& field) {
    double amount = 0;
    if (get(object, key, amount)) field = CommonHelper::Double2String(amount);
}
