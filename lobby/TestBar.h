#pragma once

#include "common/UIWindow.h"

// For developers, at the right edge of a slot room: asks for a spin of a certain kind. The server decides
// whether it listens. Filed only when the game was started for developers.
class TestBar : public Common::UIWindow {
  public:
    explicit TestBar(const std::string& name) : UIWindow(name) {}
    bool initUI() override;

  private:
    void addSpin(int code, const char* caption);
    void switchState();

    engine::Node* column_ = nullptr;
    bool isOpen_ = false;
};
