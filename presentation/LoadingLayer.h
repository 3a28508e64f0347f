#pragma once

#include <functional>
#include <string>
#include <vector>

#include "common/UIWindow.h"

// How a wait behaves beside its callbacks.
struct WaitOptions {
    bool send = true;                // false: somebody else sends the request
    float timeout = 30;              // seconds; 0.01 or less waits for ever
    std::string path = "NULL";       // the request's payload
    engine::Node* parent = nullptr;  // the running scene when null
    int z = 1000;
};

// The modal wait before nearly every request of a tap: dims the screen, turns a circle, takes every touch,
// sends the request and closes with its answer; with several, when all have succeeded or one has failed. When
// none comes in time it says that getting the data failed and then runs the time-out action, where callers
// unlock what they locked.
class LoadingLayer : public Common::UIWindow {
  public:
    struct Request {
        int id;
        std::string path = "NULL";
    };
    LoadingLayer(std::string name, std::vector<Request> requests, std::function<void()> succeeded,
                 std::function<void()> failed, std::function<void()> timedOut, bool send, float timeout);

    bool init() override;
    bool initUI() override;
    bool initMsg() override;

  private:
    void answered(bool success);
    void myFunc();  // the time is up
    std::vector<Request> requests_;
    size_t successes_ = 0;
    std::function<void()> succeeded_;
    std::function<void()> failed_;
    std::function<void()> timedOut_;
    bool send_;
    float timeout_;
};

// Sends the request behind a modal wait over the running scene: what a tap does.
LoadingLayer* waitFor(int request, std::function<void()> succeeded, std::function<void()> failed = {},
                      std::function<void()> timedOut = {}, const WaitOptions& options = {});
