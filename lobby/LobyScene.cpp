#include "lobby/LobyScene.h"

#include <algorithm>

#include "common/DataPool.h"
#include "common/ResourceCache.h"
#include "lobby/BottomBar.h"
#include "lobby/TopBar.h"
#include "lobby/UIRoomDoorplate.h"
#include "net/NoticeRecords.h"
#include "presentation/Modal.h"
#include "presentation/NetStatWatcher.h"
#include "presentation/Sound.h"

using namespace engine;

namespace {
constexpr size_t kTilesPerPage = 4;
constexpr Size kPage{1700, 640};
}  // namespace

Scene* LobyScene::createScene() { return sceneOf(make<LobyScene>()); }

LobyScene::LobyScene() : UIWindow("LobyScene") {}

bool LobyScene::initUI() {
    ImageView* background = ImageView::create(Common::SpriteFactory::GenResName("single/game_lobby_bg.jpg"));
    addChild(background);
    background->setNormalizedPosition({0.5f, 0.5f});
    addChild(make<TopBar>("LobbyTopBar", TopBar::Place::Lobby), 15);
    auto* bottom = make<BottomBar>("LobbyBottomBar");
    bottom->setPosition(size().width / 2, 49);
    addChild(bottom, 4);
    addPages();
    return true;
}

void LobyScene::addPages() {
    const Vec2 middle{size().width / 2, 520};
    pages_ = PageView::create();
    pages_->setSize(kPage);
    pages_->setAnchor({0.5f, 0.5f});
    pages_->setPosition(middle);
    pages_->onTurn([this](PageView*) { showPage(); });
    addChild(pages_, 2);

    auto rooms = Common::readOr<std::vector<ST_RoomInfo>>("NetPool/RoomInfoList", {});
    std::stable_sort(rooms.begin(), rooms.end(),
                     [](const auto& a, const auto& b) { return a.room_index < b.room_index; });
    for (size_t first = 0; first < rooms.size(); first += kTilesPerPage) {
        Panel* page = Panel::create(kPage);
        for (size_t i = first; i < std::min(first + kTilesPerPage, rooms.size()); ++i) {
            auto* tile = make<UIRoomDoorplate>(rooms[i]);
            tile->setPosition(kPage.width * (static_cast<float>(i - first) + 0.5f) / kTilesPerPage,
                              kPage.height / 2);
            page->addChild(tile);
        }
        pages_->addPage(page);
    }

    const auto arrow = [&](const char* up, const char* down, float x, int direction) {
        Button* button = Button::create(up, down, down, PictureSource::Frame);
        button->setPosition(x, middle.y);
        onPressed(*button, [this, direction] { turn(direction); });
        addChild(button, 3);
        return button;
    };
    previous_ = arrow("game_lobby_prevup_btn.png", "game_lobby_prevdown_btn.png", 60, -1);
    next_ = arrow("game_lobby_nextup_btn.png", "game_lobby_nextdown_btn.png", size().width - 60, 1);
    previous_->setName("PreviousPage");
    next_->setName("NextPage");
    for (int i = 0; i < pages_->pageCount(); ++i) {
        ImageView* dot = ImageView::create("game_lobby_banner_dot2.png", PictureSource::Frame);
        dot->setPosition(
            middle.x + 40 * (static_cast<float>(i) - static_cast<float>(pages_->pageCount() - 1) / 2), 190);
        addChild(dot, 3);
        dots_.push_back(dot);
    }
    showPage();
}

void LobyScene::turn(int direction) {
    pages_->scrollToPage(std::clamp(pages_->currentPage() + direction, 0, pages_->pageCount() - 1));
    showPage();
}

void LobyScene::showPage() {
    const int current = pages_->currentPage();
    previous_->setEnabled(current > 0);
    next_->setEnabled(current + 1 < pages_->pageCount());
    for (int i = 0; i < pages_->pageCount(); ++i) {
        dots_[static_cast<size_t>(i)]->setPicture(
            i == current ? "game_lobby_banner_dot1.png" : "game_lobby_banner_dot2.png", PictureSource::Frame);
    }
}

void LobyScene::onEnter() {
    UIWindow::onEnter();
    SoundMgr::getInstance().playMusic("sound/lobby_bgm.mp3");
}
