/*
 * Turns an XML property list into a tree of PropertyValue, which callers then walk by key and
 * convert on demand. Numbers, pairs and rectangles stay text until number, pair or rect is called.
 */
#include "engine/PropertyList.h"

#include <cstdio>
#include <cstdlib>
#include <pugixml.hpp>

namespace engine {

namespace {

PropertyValue read(const pugi::xml_node& node, int depth = 0) {
    constexpr int kMostDepth = 100;
    PropertyValue value;
    // Bounds the recursion, so deeply nested input can't exhaust the stack; what lies deeper
    // becomes an empty value.
    if (depth > kMostDepth) return value;
    const std::string_view kind = node.name();
    if (kind == "dict") {
        for (auto key = node.child("key"); key; key = key.next_sibling("key")) {
            // A key's value is the element right after it. When a key occurs twice, the later
            // value wins.
            value.entries[key.text().get()] = read(key.next_sibling(), depth + 1);
        }
    } else if (kind == "array") {
        for (const auto& item : node.children())
            value.items.push_back(read(item, depth + 1));
    } else if (kind == "true" || kind == "false") {
        value.text = kind;
    } else {
        value.text = node.text().get();
    }
    return value;
}

}  // namespace

const PropertyValue& PropertyValue::operator[](std::string_view key) const {
    // Static, so the reference stays valid and lookups can be chained through missing keys.
    static const PropertyValue nothing;
    const auto found = entries.find(key);
    return found == entries.end() ? nothing : found->second;
}

float PropertyValue::number() const { return std::strtof(text.c_str(), nullptr); }

Vec2 PropertyValue::pair() const {
    Vec2 result;
    // Spaces in the format match any amount of white space, even none. Numbers that can't be read
    // leave their fields at the default.
    std::sscanf(text.c_str(), " { %f , %f }", &result.x, &result.y);
    return result;
}

Rect PropertyValue::rect() const {
    Rect result;
    std::sscanf(text.c_str(), " { { %f , %f } , { %f , %f } }", &result.origin.x, &result.origin.y,
                &result.size.width, &result.size.height);
    return result;
}

PropertyValue parsePropertyList(std::string_view xml) {
    pugi::xml_document document;
    if (!document.load_buffer(xml.data(), xml.size())) return {};
    return read(document.child("plist").first_child());
}

}  // namespace engine
