/*
 * Finds the maker filed for a window and runs it with the wanted name; an unknown window is logged
 * and gives null.
 */
#include "presentation/WindowDirectory.h"

#include "common/Logger.h"

Common::UIWindow* WindowDirectory::make(const std::string& window, const std::string& windowName) const {
    const auto maker = makers_.find(window);
    if (maker != makers_.end()) return maker->second(windowName);
    Common::Logger::log_error("no window is called %s", window.c_str());
    return nullptr;
}
