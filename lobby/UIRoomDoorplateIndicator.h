#pragma once

#include "engine/Widgets.h"
#include "lobby/PageDots.h"

// Under the lobby's pages: a dot for each and, beside these, the arrows that turn them. Behind the last page
// comes the first; the next visit begins with the page that was seen last.
class UIRoomDoorplateIndicator : public engine::Node {
  public:
    explicit UIRoomDoorplateIndicator(engine::PageView& pages) : pages_(pages) {}
    bool init() override;

  private:
    void addArrow(const std::string& picture, const char* name, int direction);
    void scrollPage(int direction);
    void showPage();

    engine::PageView& pages_;
    PageDots* dots_ = nullptr;
    bool isTurning_ = false;
};
