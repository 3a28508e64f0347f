/*
 * Builds SFSObjects and SFSArrays from plain lists, so that a nested answer can be written as one
 * expression; each call makes a new container and hands it out as a shared pointer.
 */
#pragma once

#include <memory>
#include <string_view>
#include <utility>
#include <vector>

#include "server_client/Data.h"

// Short ways to build the server's objects.
namespace practice {

using Sfs2X::Entities::Data::SFSArray;
using Sfs2X::Entities::Data::SFSObject;
using Sfs2X::Entities::Data::Value;
using ObjectPtr = std::shared_ptr<SFSObject>;

// object({{"room_id", 4}, {"is_success", true}})
inline ObjectPtr object(std::vector<std::pair<std::string_view, Value>> fields = {}) {
    auto result = SFSObject::NewInstance();
    // The list is the function's own, so its values can be moved out.
    for (auto& [key, value] : fields)
        result->Put(key, std::move(value));
    return result;
}

inline std::shared_ptr<SFSArray> array(const std::vector<ObjectPtr>& objects) {
    auto result = SFSArray::NewInstance();
    for (const auto& entry : objects)
        result->Add(entry);
    return result;
}

inline std::shared_ptr<SFSArray> array(const std::vector<int>& numbers) {
    auto result = SFSArray::NewInstance();
    for (const int number : numbers)
        result->Add(int32_t{number});
    return result;
}

// A temporary string is moved into the Value; a named one stays as it was.
inline Value text(std::string value) { return Value(std::move(value)); }

}  // namespace practice
