#include "presentation/WindowDirectory.h"

Common::UIWindow* WindowDirectory::make(const std::string& window, const std::string& windowName) const {
    const auto maker = makers_.find(window);
    return maker == makers_.end() ? nullptr : maker->second(windowName);
}
