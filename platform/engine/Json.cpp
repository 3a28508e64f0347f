/*
 * Reads JSON without recursion and turns text that is nested too deeply or malformed into a null
 * document, so callers need only check the type.
 */
#include "engine/Json.h"

namespace engine {

namespace {

// Whoever walks through it goes one call deeper with each bracket.
bool isDeep(std::string_view text) {
    constexpr int kMost = 100;
    int depth = 0;
    bool isText = false;
    for (size_t i = 0; i < text.size() && depth <= kMost; ++i) {
        const char c = text[i];
        // The character after a backslash is skipped: in `"\"["` neither the inner quote nor the
        // bracket counts.
        if (c == '\\' && isText) {
            ++i;
        } else if (c == '"') {
            isText = !isText;
        } else if (!isText) {
            depth += (c == '{' || c == '[') - (c == '}' || c == ']');
        }
    }
    return depth > kMost;
}

}  // namespace

rapidjson::Document parseJson(std::string_view text) {
    rapidjson::Document document;
    if (isDeep(text)) return document;
    document.Parse<rapidjson::kParseIterativeFlag>(text.data(), text.size());
    if (document.HasParseError()) document.SetNull();
    return document;
}

}  // namespace engine
