/*
 * Swaps the previous room's folder for the new one in the engine's search paths, remembering it
 * for the next call.
 */
#include "presentation/SearchPath.h"

#include <algorithm>

#include "engine/Files.h"

using engine::FileUtils;

void SceneTransSetter::setSearchPath(const std::string& folder) {
    auto paths = FileUtils::instance().searchPaths();
    const auto before = std::find(paths.begin(), paths.end(), folder_);
    // From [a, r1], setting r2 gives [a, r2]. Before the first call there is nothing to take out.
    if (!folder_.empty() && before != paths.end()) paths.erase(before);
    paths.push_back(folder);
    FileUtils::instance().setSearchPaths(std::move(paths));
    folder_ = folder;
}
