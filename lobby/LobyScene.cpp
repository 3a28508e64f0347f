#include "lobby/LobyScene.h"

#include <algorithm>

#include "common/DataPool.h"
#include "common/ResourceCache.h"
#include "common/SystemFeature.h"
#include "engine/Application.h"
#include "engine/Files.h"
#include "engine/Particles.h"
#include "lobby/ActivityContainer.h"
#include "lobby/Awards.h"
#include "lobby/BottomBar.h"
#include "lobby/TopBar.h"
#include "lobby/UIRoomDoorplate.h"
#include "net/NoticeRecords.h"
#include "presentation/DialogManager.h"
#include "presentation/Modal.h"
#include "presentation/NetStatWatcher.h"
#include "presentation/RoomDoor.h"
#include "presentation/Sound.h"

using namespace engine;

namespace {

constexpr size_t kTilesPerPage = 3;
constexpr Size kPage{1440, 800};
constexpr Vec2 kPages{1140, 520};  // the middle of the rooms; the banners stand left of them
constexpr const char* kPageSetting = "RoomPage";

// What the day's decoration changes.
struct Look {
    const char* background;
    const char* music;
    bool snows;
};
constexpr Look kLooks[] = {
    {"single/game_lobby_bg.jpg", "sound/lobby_bgm.mp3", false},
    {"single/game_lobby_christmas_lobbybg.jpg", "sound/lobby_christmas_bgm.mp3", true}};

const Look& look() { return kLooks[UserDefaults::instance().getInt("holiday", 0) == 1]; }

// The slot room asks for an advert when it is entered or left; the answer may come here.
void showAdvert() {
    constexpr int kRoomLeft = 2, kRoomEntered = 3;
    const auto advert = Common::readOr<ST_ReqAD>("NetPool/ReqAD", {});
    if (advert.ad_pos != kRoomLeft && advert.ad_pos != kRoomEntered) return;
    if (advert.ad_type == 1) Common::SystemFeature::showFullScreenAD();
    if (advert.ad_type == 2) queueWindow("WatchVideoDialog", "WatchVideoDialog");
}

}  // namespace

Scene* LobyScene::createScene() { return sceneOf(make<LobyScene>()); }

LobyScene::LobyScene() : UIWindow("LobyScene") {}

bool LobyScene::initUI() {
    addBackground();
    addChild(make<TopBar>("LobbyTopBar", TopBar::Place::Lobby), 15);
    auto* bottom = make<BottomBar>("LobbyBottomBar");
    bottom->setPosition(size().width / 2, 49);
    addChild(bottom, 4);
    auto* banners = make<ActivityContainer>("ActivityContainer");
    banners->setPosition(size().width * 0.1f, 545);
    addChild(banners, 2);
    addPages();
    return true;
}

bool LobyScene::initMsg() {
    regMessage(Common::LOCAL_LOBBY_FINISH_DOWNLOAD_ASSETS, [](const Common::Telegram& telegram) {
        const auto pack = std::static_pointer_cast<Common::ST_RoomAssetsInfo>(telegram->extra);
        const auto* rooms = Common::peek<std::vector<ST_RoomInfo>>("NetPool/RoomInfoList", "LobyScene");
        if (!pack || !rooms) return;
        for (const ST_RoomInfo& room : *rooms) {
            if (room.room_name != pack->name) continue;
            DialogManager::getInstance().push_Back(make<FinshDownloadDialog>(
                "FinshDownloadDialog", roomIcon(room), [id = room.room_id] { goToRoom(id); }));
        }
    });
    regMessage(Common::LOCAL_PUSH_NOTIFY, [](const Common::Telegram&) { showPushedAward(); });
    regMessage(Common::LOCAL_AD_MESSAGE_SUCCESS, [](const Common::Telegram&) { showAdvert(); });
    return true;
}

void LobyScene::addBackground() {
    ImageView* background = ImageView::create(Common::SpriteFactory::GenResName(look().background));
    addChild(background);
    background->setNormalizedPosition({0.5f, 0.5f});
    if (!look().snows) return;
    for (const char* flakes : {"particlesystem/lobby_xmas_particle_snow1.plist",
                               "particlesystem/lobby_xmas_particle_snow2.plist"}) {
        ParticleSystem* snow = ParticleSystem::create(flakes);
        if (!snow) continue;
        snow->setPosition(size().width / 2, size().height - 100);
        snow->setDuration(-1);
        addChild(snow, 3);
    }
}

void LobyScene::addPages() {
    pages_ = PageView::create();
    pages_->setSize(kPage);
    pages_->setAnchor({0.5f, 0.5f});
    pages_->setPosition(kPages);
    pages_->setThreshold(230);
    pages_->onTurn([this](PageView*) { showPage(); });
    addChild(pages_, 2);

    auto rooms = Common::readOr<std::vector<ST_RoomInfo>>("NetPool/RoomInfoList", {});
    std::stable_sort(rooms.begin(), rooms.end(),
                     [](const auto& a, const auto& b) { return a.room_index < b.room_index; });
    while (rooms.size() % kTilesPerPage != 0)
        rooms.push_back(UIRoomDoorplate::comingSoon());
    for (size_t first = 0; first < rooms.size(); first += kTilesPerPage) {
        Panel* page = Panel::create(kPage);
        for (size_t i = 0; i < kTilesPerPage; ++i) {
            auto* tile = make<UIRoomDoorplate>(rooms[first + i]);
            tile->setPosition(kPage.width * (static_cast<float>(i) + 0.5f) / kTilesPerPage, kPage.height / 2);
            page->addChild(tile);
        }
        pages_->addPage(page);
    }
    if (rooms.empty()) return messageBox("RoomInfo列表size为0，请服务器查证。", "收到错误的数据");
    pages_->setCurrentPage(
        std::clamp(UserDefaults::instance().getInt(kPageSetting, 0), 0, pages_->pageCount() - 1));
    addPageButtons();
    showPage();
}

void LobyScene::addPageButtons() {
    const auto arrow = [&](const char* up, const char* down, float x, const char* name, int direction) {
        Button* button = Button::create(up, up, down, PictureSource::Frame);
        button->setName(name);
        button->setPosition(x, kPages.y);
        button->setScale(0.85f);
        onPressed(
            *button, [this, direction] { turn(direction); }, "sound/common_roll.mp3");
        addChild(button, 3);
    };
    const float margin = kPage.width / 2 - 2;
    arrow("game_lobby_prevup_btn.png", "game_lobby_prevdown_btn.png", kPages.x - margin, "PreviousPage", -1);
    arrow("game_lobby_nextup_btn.png", "game_lobby_nextdown_btn.png", kPages.x + margin, "NextPage", 1);
    const auto middle = static_cast<float>(pages_->pageCount() - 1) / 2;
    for (int i = 0; i < pages_->pageCount(); ++i) {
        ImageView* dot = ImageView::create("game_lobby_banner_dot2.png", PictureSource::Frame);
        dot->setPosition(kPages.x + 40 * (static_cast<float>(i) - middle), 150);
        addChild(dot, 3);
        dots_.push_back(dot);
    }
}

// Behind the last page comes the first.
void LobyScene::turn(int direction) {
    const int count = pages_->pageCount();
    pages_->scrollToPage((pages_->currentPage() + direction + count) % count);
    showPage();
}

void LobyScene::showPage() {
    const int current = pages_->currentPage();
    UserDefaults::instance().setInt(kPageSetting, current);
    for (size_t i = 0; i < dots_.size(); ++i) {
        const bool isCurrent = static_cast<int>(i) == current;
        dots_[i]->setPicture(isCurrent ? "game_lobby_banner_dot1.png" : "game_lobby_banner_dot2.png",
                             PictureSource::Frame);
    }
}

void LobyScene::onEnter() {
    UIWindow::onEnter();
    SoundMgr::getInstance().playMusic(look().music);
    checkAward();
}
