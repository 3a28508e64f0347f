#pragma once

#include <functional>
#include <map>
#include <string>

#include "common/Singleton.h"
#include "common/UIWindow.h"

// Windows that one room opens and another builds: the shop from the top bar, a bonus game from the slot room.
// app/ files their makers here, by the window's class name. A window that nobody has filed doesn't open: the
// log says so, and the game goes on as if it had been closed.
class WindowDirectory : public Common::ISingleton<WindowDirectory> {
  public:
    using Maker = std::function<Common::UIWindow*(const std::string& windowName)>;

    void file(const std::string& window, Maker maker) { makers_[window] = std::move(maker); }
    bool has(const std::string& window) const { return makers_.count(window) > 0; }
    // Null when nobody has filed it or it can't be built now.
    Common::UIWindow* make(const std::string& window, const std::string& windowName) const;

  private:
    std::map<std::string, Maker> makers_;
};
