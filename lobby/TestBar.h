#pragma once

#include "common/UIWindow.h"

// For developers, at the right edge of a slot room: a tab that unfolds into a column of buttons. They ask for
// a spin of a certain kind, if the server listens, and open the layout editor. Filed only when the game was
// started with it.
class TestBar : public Common::UIWindow {
  public:
    explicit TestBar(const std::string& name) : UIWindow(name) {}
    bool initUI() override;

  private:
    void addButtons();
    void switchState(bool opens);

    engine::ImageView* tab_ = nullptr;
    engine::ImageView* column_ = nullptr;
    bool isOpen_ = false;
};
