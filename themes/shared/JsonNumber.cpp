/*
 * Reads one number from the top level of a JSON text; a number in quotes counts as missing too.
 */
#include "themes/shared/JsonNumber.h"

#include "engine/Json.h"

double numberIn(const std::string& json, const char* key, double otherwise) {
    const rapidjson::Document text = engine::parseJson(json);
    if (!text.IsObject()) return otherwise;
    const auto found = text.FindMember(key);
    return found != text.MemberEnd() && found->value.IsNumber() ? found->value.GetDouble() : otherwise;
}
