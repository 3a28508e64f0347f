/*
 * Runs the maker filed under a name, anew on each call.
 */
#include "presentation/SceneFactory.h"

engine::Scene* Common::SceneFactory::NewScene(const std::string& name) const {
    const auto maker = makers_.find(name);
    return maker == makers_.end() ? nullptr : maker->second();
}
