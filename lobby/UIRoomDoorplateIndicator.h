#pragma once

#include <vector>

#include "engine/Widgets.h"

// Under and beside the lobby's pages: a dot for each page and the arrows that turn them. Behind the last page
// comes the first; the next visit begins with the page that was seen last.
class UIRoomDoorplateIndicator : public engine::Node {
  public:
    explicit UIRoomDoorplateIndicator(engine::PageView& pages) : pages_(pages) {}
    bool init() override;

  private:
    void addArrow(const std::string& picture, const char* name, int direction);
    void scrollPage(int direction);
    void setCurPage();

    engine::PageView& pages_;
    std::vector<engine::ImageView*> dots_;
};
