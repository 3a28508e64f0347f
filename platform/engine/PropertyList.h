#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Geometry.h"

namespace engine {

// A value of an XML property list, the form in which art tools write sheets and particles.
struct PropertyValue {
    std::string text;  // of strings, numbers and truths ("true")
    std::map<std::string, PropertyValue, std::less<>> entries;
    std::vector<PropertyValue> items;

    const PropertyValue& operator[](std::string_view key) const;  // an empty value when there is none
    bool has(std::string_view key) const { return entries.find(key) != entries.end(); }
    float number() const;
    bool truth() const { return text == "true"; }
    Vec2 pair() const;  // "{1,2}"
    Rect rect() const;  // "{{1,2},{3,4}}"
};

// Empty when the text is no property list.
PropertyValue parsePropertyList(std::string_view xml);

}  // namespace engine
