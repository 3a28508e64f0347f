#pragma once

#include <set>

#include "common/UIWindow.h"
#include "presentation/CommonTransferScene.h"

// The title screen with its bar, shown while the lobby's pictures load. It connects, logs in and walks the
// chain of first requests; each answer asks for the next. When the server wishes, it offers to connect with
// friends on the way.
class LoginScene : public Common::UIWindow, public Common::LoginProgress {
  public:
    // An empty scene of that name: the login itself is a layer of the transfer scene.
    static engine::Scene* createScene();
    LoginScene();

    bool initUI() override;
    bool initMsg() override;
    bool bindUICallback() override;
    void onExit() override;
    void update(float elapsed) override;
    bool isReady() const override;

  private:
    void hearOnce(int message, std::function<void()> handler);
    void ask(int request, const std::string& payload = "NULL");
    void awaitServer();
    void connected();
    void loggedIn();
    void answered(size_t step);
    void offerFriends();
    void declineOffer();
    void endOffer();

    engine::ImageView* barFrame_ = nullptr;
    engine::LoadingBar* bar_ = nullptr;
    std::set<int> heard_;
    int counted_ = 0;  // answers of the chain, those that fill the bar
    bool connectStarted_ = false;
};
