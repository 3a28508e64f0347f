/*
 * Keeps dots, arrows and a stored page number in step with a PageView. The view is held by
 * reference and must outlive this node. An arrow calls scrollPage, the view reports the turn to
 * the callback set in init, and showPage stores the page and redraws the dots.
 */
#include "lobby/UIRoomDoorplateIndicator.h"

#include <algorithm>

#include "engine/Files.h"
#include "presentation/Sound.h"

using namespace engine;

namespace {
constexpr const char* kPageSetting = "RoomPage";
constexpr float kDotGap = 40;
constexpr float kBesideDots = 150;    // the arrows
constexpr float kTurnSeconds = 0.5f;  // in which an arrow turns but one page
}  // namespace

bool UIRoomDoorplateIndicator::init() {
    addArrow("game_lobby_prev", "PreviousPage", -1);
    addArrow("game_lobby_next", "NextPage", 1);
    dots_ = make<PageDots>(kDotGap);
    addChild(dots_);
    // The stored page may lie beyond the present pages: with 4 pages, 6 becomes 3. At least one
    // page is needed, as clamp requires its bounds in order.
    pages_.setCurrentPage(
        std::clamp(UserDefaults::instance().getInt(kPageSetting, 0), 0, pages_.pageCount() - 1));
    pages_.onTurn([this](PageView*) {  // with a finger, too
        playSound("sound/common_roll.mp3");
        showPage();
    });
    showPage();
    return true;
}

void UIRoomDoorplateIndicator::addArrow(const std::string& picture, const char* name, int direction) {
    Button* arrow = Button::create(picture + "up_btn.png", picture + "up_btn.png", picture + "down_btn.png",
                                   PictureSource::Frame);
    arrow->setName(name);
    // Five pages make a row of 200, which puts the arrows at -250 and 250.
    const float row = kDotGap * static_cast<float>(pages_.pageCount());
    arrow->setPosition(static_cast<float>(direction) * (row / 2 + kBesideDots), 0);
    arrow->onClick([this, direction](Widget*) { scrollPage(direction); });
    addChild(arrow);
}

void UIRoomDoorplateIndicator::scrollPage(int direction) {
    if (isTurning_) return;
    isTurning_ = true;
    scheduleOnce("turned", kTurnSeconds, [this](float) { isTurning_ = false; });
    const int count = pages_.pageCount();
    // Adding count keeps the remainder from going negative: back from page 0 of 5 gives (0 - 1 +
    // 5) % 5 = 4.
    pages_.scrollToPage((pages_.currentPage() + direction + count) % count);
}

void UIRoomDoorplateIndicator::showPage() {
    UserDefaults::instance().setInt(kPageSetting, pages_.currentPage());
    dots_->show(static_cast<size_t>(pages_.pageCount()), static_cast<size_t>(pages_.currentPage()));
}
