#include "engine/Ref.h"

#include <vector>

namespace engine {

namespace {
std::vector<Ref*>& pool() {
    static auto* objects = new std::vector<Ref*>;  // outlives every other static object
    return *objects;
}
}  // namespace

Ref::~Ref() = default;

void Ref::release() {
    if (--count_ == 0) delete this;
}

void Ref::autorelease() { pool().push_back(this); }

void drainAutoreleasePool() {
    // What is freed may hand out more: those go with the next frame.
    std::vector<Ref*> objects;
    objects.swap(pool());
    for (Ref* object : objects)
        object->release();
}

}  // namespace engine
