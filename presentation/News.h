#pragma once

#include <deque>
#include <set>

#include "common/MessageCenter.h"
#include "common/Singleton.h"

namespace Common {
class UIWindow;
}

// What comes of its own accord, as a rule from the server: a new level, a tournament's prize, a present,
// another player's win, a room's pack. It comes at any moment, in mid-spin or between two scenes. Here each
// waits with its record until the lobby or a slot room at rest can show it, one after the other.
class News : public Common::ISingleton<News>, public Common::MessageClient {
  public:
    void update(float elapsed);  // on the main tick

    // For a scene that shows a kind at its own moment, by its message.
    bool waits(int message) const;
    Common::UIWindow* open(int message);  // the oldest; null without one
    static constexpr int kBannerZ = 500;  // of a banner over the scene

    // The reasons of coins that the player is yet to be told of.
    std::set<int> coinsToCome() const;

  private:
    friend class Common::ISingleton<News>;
    News();
    void keep(const Common::Telegram& news);
    Common::UIWindow* open(std::deque<Common::Telegram>::iterator news);
    std::deque<Common::Telegram> waiting_;
};
