#pragma once

#include <string>

#include "engine/Node.h"

// A part of a loaded layout by its name. One that the layout lacks is made up, empty: the game can still be
// played to its end.
template <class T = engine::Node>
T& partOf(engine::Node& group, const std::string& name) {
    if (T* found = group.findByName<T>(name)) return *found;
    T* spare = T::create();
    group.addChild(spare, 0, name);
    return *spare;
}
