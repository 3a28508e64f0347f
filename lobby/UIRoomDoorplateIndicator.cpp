#include "lobby/UIRoomDoorplateIndicator.h"

#include <algorithm>

#include "engine/Files.h"
#include "presentation/Modal.h"

using namespace engine;

namespace {
constexpr const char* kPageSetting = "RoomPage";
constexpr float kDots = 40;  // apart
constexpr float kBelow = -370;
}  // namespace

bool UIRoomDoorplateIndicator::init() {
    addArrow("game_lobby_prev", "PreviousPage", -1);
    addArrow("game_lobby_next", "NextPage", 1);
    const int count = pages_.pageCount();
    for (int i = 0; i < count; ++i) {
        ImageView* dot = ImageView::create("game_lobby_banner_dot2.png", PictureSource::Frame);
        dot->setPosition(kDots * (static_cast<float>(i) - static_cast<float>(count - 1) / 2), kBelow);
        addChild(dot);
        dots_.push_back(dot);
    }
    pages_.setCurrentPage(std::clamp(UserDefaults::instance().getInt(kPageSetting, 0), 0, count - 1));
    pages_.onTurn([this](PageView*) { setCurPage(); });
    setCurPage();
    return true;
}

void UIRoomDoorplateIndicator::addArrow(const std::string& picture, const char* name, int direction) {
    Button* arrow = Button::create(picture + "up_btn.png", picture + "up_btn.png", picture + "down_btn.png",
                                   PictureSource::Frame);
    arrow->setName(name);
    arrow->setPosition(static_cast<float>(direction) * (pages_.size().width / 2 - 2), 0);
    arrow->setScale(0.85f);
    onPressed(
        *arrow, [this, direction] { scrollPage(direction); }, "sound/common_roll.mp3");
    addChild(arrow);
}

void UIRoomDoorplateIndicator::scrollPage(int direction) {
    const int count = pages_.pageCount();
    pages_.scrollToPage((pages_.currentPage() + direction + count) % count);
    setCurPage();
}

void UIRoomDoorplateIndicator::setCurPage() {
    UserDefaults::instance().setInt(kPageSetting, pages_.currentPage());
    for (size_t i = 0; i < dots_.size(); ++i) {
        const bool isCurrent = static_cast<int>(i) == pages_.currentPage();
        dots_[i]->setPicture(isCurrent ? "game_lobby_banner_dot1.png" : "game_lobby_banner_dot2.png",
                             PictureSource::Frame);
    }
}
