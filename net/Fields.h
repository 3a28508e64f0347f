#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "server_client/Data.h"

// Reads the fields of records from the server's objects. A missing key, or a value of another kind, leaves
// the field as it is; a number may have any width on the wire, and a 32-bit field takes its low half.

using NetObject = Sfs2X::Entities::Data::SFSObject;

bool get(const NetObject& object, std::string_view key, bool& field);
bool get(const NetObject& object, std::string_view key, int& field);
bool get(const NetObject& object, std::string_view key, int64_t& field);
bool get(const NetObject& object, std::string_view key, float& field);
bool get(const NetObject& object, std::string_view key, double& field);
bool get(const NetObject& object, std::string_view key, std::string& field);
bool get(const NetObject& object, std::string_view key, std::vector<int>& field);  // an array of numbers

// Numbers that windows only show are kept as texts.
void getNumberText(const NetObject& object, std::string_view key, std::string& field);
void getAmountText(const NetObject& object, std::string_view key, std::string& field);

// Lists that travel as text, "1,2,5".
void getSplit(const NetObject& object, std::string_view key, std::string_view separator,
              std::vector<int>& field);
void getSplit(const NetObject& object, std::string_view key, std::string_view separator,
              std::vector<double>& field);
void getSplit(const NetObject& object, std::string_view key, std::string_view separator,
              std::vector<std::string>& field);

// Visits the objects of an array; other elements are passed over. False when there is no such array.
template <class Visit>
bool eachObject(const NetObject& object, std::string_view key, const Visit& visit) {
    const auto array = object.GetSFSArray(key);
    for (size_t i = 0; array && i < array->Size(); ++i) {
        if (const auto element = array->GetSFSObject(i)) visit(*element);
    }
    return array != nullptr;
}
