#pragma once

#include "common/UIWindow.h"

// For developers, at the right edge of a slot room: asks for a spin of a certain kind, if the server listens,
// and opens the layout editor. Filed only when the game was started with it.
class TestBar : public Common::UIWindow {
  public:
    explicit TestBar(const std::string& name) : UIWindow(name) {}
    bool initUI() override;

  private:
    void addSpin(int code, const char* caption);
    void addButton(size_t place, const char* caption, std::function<void()> pressed);
    void switchState();

    engine::Node* column_ = nullptr;
    bool isOpen_ = false;
};
