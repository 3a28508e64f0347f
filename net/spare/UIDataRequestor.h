#pragma once

#include <functional>
#include <utility>

// What a window that waits for data was opened with: how to ask, and what to do then. Today every request
// travels as a message and `LoadingLayer` waits for its answer, so sending asks for nothing.
class UIDataRequestor {
  public:
    UIDataRequestor() = default;
    UIDataRequestor(std::function<void()> first, std::function<void()> second)
        : first_(std::move(first)), second_(std::move(second)) {}
    void sendRequest() {}

  private:
    std::function<void()> first_, second_;
};
