#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "common/Singleton.h"
#include "engine/Layer.h"

struct ST_RoomInfo;

namespace Common {

// Makes scenes by name. app/ files them.
class SceneFactory : public ISingleton<SceneFactory> {
  public:
    using Maker = std::function<engine::Scene*()>;

    void file(const std::string& name, Maker maker) { makers_[name] = std::move(maker); }
    bool has(const std::string& name) const { return makers_.count(name) > 0; }
    engine::Scene* NewScene(const std::string& name) const;  // null for an unknown name

  private:
    std::map<std::string, Maker> makers_;
};

// What the transfer scene knows of the login that runs inside it.
class LoginProgress {
  public:
    virtual ~LoginProgress() = default;
    virtual bool isReady() const = 0;
};

// Every change of scene goes through this scene: it lets go of the old scene's pictures, loads those of the
// next and then replaces itself. Towards the lobby with `needNet` it shows the login and waits for it. Its
// name stays empty: no pop-up appears meanwhile.
class CommonTransferScene : public engine::Layer {
  public:
    static engine::Scene* createScene(const std::string& nextScene, const std::string& resource,
                                      bool needLoading, bool needNet);
    // Makes the login layer, a node that is a LoginProgress; app/ hands it in.
    static void setLoginLayer(std::function<engine::Node*()> make);

    CommonTransferScene(std::string nextScene, std::string resource, bool needLoading, bool needNet);
    bool init() override;
    void update(float elapsed) override;

  private:
    void initUI();
    std::string nextScene_;
    std::string resource_;
    bool needLoading_;
    bool needNet_;
};

}  // namespace Common

// One change of scene as the game's windows ask for it.
struct SceneHandOver {
    std::vector<std::string> sheets;     // to load beside the scene's own
    std::function<void()> preload = {};  // skeletons
    std::string nextScene = "LobyScene";
    bool needLogin = false;
};

// The sheets that the lobby needs.
const std::vector<std::string>& lobbySheets();

// Tidies the animations and caches of the scene that is left, and makes the transfer scene.
engine::Scene* makeTransfer(const SceneHandOver& handOver);
// The same, and replaces the running scene. Asked again before the change has happened it does nothing.
void changeScene(const SceneHandOver& handOver);
void changeToLobby(bool needLogin);

// Into the slot room of that theme.
void changeToRoom(const ST_RoomInfo& room);
// Into the theme's bonus game, once the server has started it; false when the theme has none of its own.
bool changeToBonusGame(const ST_RoomInfo& room);
// Back into the room from a bonus game: the room then skips its welcome.
void returnToRoomFromBonus(const ST_RoomInfo& room);

struct ST_IsReturnFromBonus {
    bool isReturn = false;
};

// Keeps one room's folder, and only one, at the end of the search paths.
class SceneTransSetter : public Common::ISingleton<SceneTransSetter> {
  public:
    void setSearchPath(const std::string& folder);

  private:
    std::string folder_;
};

// A scene that loads its resources first and then acts.
class LoadingBase : public engine::Layer {
  public:
    void SetNextScene(const std::string& name) { nextScene_ = name; }
    void SetNextSceneResName(const std::string& name) { resource_ = name; }
    bool init() override;
    void update(float elapsed) override;
    virtual void onLoadingFinished() = 0;

  private:
    std::string nextScene_;
    std::string resource_;
    bool finished_ = false;
};
