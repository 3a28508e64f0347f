#pragma once

#include <rapidjson/document.h>

#include <string_view>

namespace engine {

// Reads what somebody else wrote: neither its length nor its depth can end the game. Null when it makes no
// sense.
rapidjson::Document parseJson(std::string_view text);

}  // namespace engine
