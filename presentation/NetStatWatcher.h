#pragma once

#include "common/UIWindow.h"

// Stands unseen in every scene and tells the player when the connection is lost or the game must be updated.
class NetStatWatcher : public Common::UIWindow {
  public:
    explicit NetStatWatcher(std::string name = "NetStatWatcher");
    // Puts a watcher into the scene, as every scene must.
    static void addTo(engine::Node& scene);
    bool initMsg() override;

  private:
    void onMessage_MSG_SERVER_ERROR(const Common::Telegram& telegram);
    void onMessage_MSG_NEED_UPDATE(const Common::Telegram& telegram);
};

// A scene named after its window, with a watcher; null without a window.
engine::Scene* sceneOf(Common::UIWindow* window);

// Drops the connection and runs the login again.
void reconnect();
