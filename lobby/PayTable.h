#pragma once

#include "common/UIWindow.h"

// The pictures that explain the current room's symbols, one page at a time. They lie beside the room's other
// pictures; whoever opens the window needs to know nothing of them.
class PayTable : public Common::UIWindow {
  public:
    explicit PayTable(std::string name) : UIWindow(std::move(name)) {}
    bool initUI() override;
    bool bindUICallback() override;

  private:
    void turn(int direction);
    void close();
    std::vector<engine::ImageView*> pages_;
    size_t current_ = 0;
};
