#include "themes/shared/JsonNumber.h"

#include <rapidjson/document.h>

double numberIn(const std::string& json, const char* key, double otherwise) {
    rapidjson::Document text;
    if (text.Parse(json.c_str()).HasParseError() || !text.IsObject()) return otherwise;
    const auto found = text.FindMember(key);
    return found != text.MemberEnd() && found->value.IsNumber() ? found->value.GetDouble() : otherwise;
}
