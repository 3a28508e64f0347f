#pragma once

#include <functional>
#include <string>

#include "engine/Layer.h"

namespace Common {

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
