/*
 * Puts the lobby together: a background for the day, the two bars, the banners and a page view
 * with three rooms to a page. The rooms are read from the data pool while the window is built, so
 * they have to be stored there before the scene is created. Entering the scene starts the music
 * that belongs to the background and looks for an award.
 */
#include "lobby/LobyScene.h"

#include <algorithm>

#include "common/DataPool.h"
#include "common/ResourceCache.h"
#include "engine/Application.h"
#include "engine/Files.h"
#include "engine/Particles.h"
#include "lobby/ActivityContainer.h"
#include "lobby/Awards.h"
#include "lobby/BottomBar.h"
#include "lobby/TopBar.h"
#include "lobby/UIRoomDoorplate.h"
#include "lobby/UIRoomDoorplateIndicator.h"
#include "presentation/Adverts.h"
#include "presentation/NetStatWatcher.h"
#include "presentation/Sound.h"

using namespace engine;

namespace {

constexpr size_t kTilesPerPage = 3;
constexpr Size kPage{1632, 680};
constexpr Vec2 kPages{365, 270};  // right of the banners, and on beyond the edge of the screen
// Counted within a page: with the step of 510 the three tiles stand at x 326, 836 and 1346.
constexpr Vec2 kFirstTile{326, 400};
constexpr float kTileStep = 510;
// Counted on the window, not on a page, hence the added kPages.x: 365 + 326 + 510 = 1201.
constexpr Vec2 kIndicator{kPages.x + kFirstTile.x + kTileStep, 225};  // below the middle tile

// What the day's decoration changes.
struct Look {
    const char* background;
    const char* music;
    bool snows;
};
constexpr Look kLooks[] = {
    {"single/game_lobby_bg.jpg", "sound/lobby_bgm.mp3", false},
    {"single/game_lobby_christmas_lobbybg.jpg", "sound/lobby_christmas_bgm.mp3", true}};

// The comparison serves as the index: a holiday of 1 gives the second look; any other value, or
// none stored, gives the first.
const Look& look() { return kLooks[UserDefaults::instance().getInt("holiday", 0) == 1]; }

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
    banners->setPosition(size().width * 0.1f, 600);
    addChild(banners, 2);
    addPages();
    return true;
}

bool LobyScene::initMsg() {
    // The slot room asks when it is entered or left; the answer may come here.
    regMessage(Common::LOCAL_AD_MESSAGE_SUCCESS, [](const Common::Telegram&) {
        offerAdvert({ADVERT_ROOM_LEFT, ADVERT_ROOM_ENTERED});
    });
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
        // A particle file that can't be loaded costs only its own layer of snow.
        if (!snow) continue;
        snow->setPosition(size().width / 2, size().height - 100);
        snow->setDuration(-1);
        addChild(snow, 3);
    }
}

void LobyScene::addPages() {
    auto* pages = PageView::create();
    pages->setSize(kPage);
    pages->setAnchor({0, 0});
    pages->setPosition(kPages);
    pages->setThreshold(230);
    addChild(pages, 2);

    // The page view is already in place here, so a pool without a room list leaves it empty and
    // without an indicator.
    const auto* known = Common::peek<std::vector<ST_RoomInfo>>(kRooms, "LobyScene::addPages");
    if (!known) return;
    // A copy, because sorting and filling up must not change the list that others read from the
    // pool.
    auto rooms = *known;
    // Stable, so that rooms with the same index keep the order in which they came.
    std::stable_sort(rooms.begin(), rooms.end(),
                     [](const auto& a, const auto& b) { return a.room_index < b.room_index; });
    // Filled up after sorting, so the placeholders stay behind the real rooms: 7 rooms become 9
    // tiles on 3 pages. An empty list stays empty, since 0 is a multiple of 3 already.
    while (rooms.size() % kTilesPerPage != 0)
        rooms.push_back(UIRoomDoorplate::comingSoon());
    for (size_t first = 0; first < rooms.size(); first += kTilesPerPage) {
        Panel* page = Panel::create(kPage);
        for (size_t i = 0; i < kTilesPerPage; ++i) {
            // The index needs no check of its own, because the list was filled up to whole pages.
            auto* tile = make<UIRoomDoorplate>(rooms[first + i]);
            tile->setPosition(kFirstTile + Vec2{kTileStep * static_cast<float>(i), 0});
            page->addChild(tile);
        }
        pages->addPage(page);
    }
    // With no rooms the loop has added no page, so there is nothing for an indicator to show.
    if (rooms.empty()) return messageBox("RoomInfo列表size为0，请服务器查证。", "收到错误的数据");
    auto* indicator = make<UIRoomDoorplateIndicator>(*pages);
    indicator->setPosition(kIndicator);
    addChild(indicator, 3);
}

void LobyScene::onEnter() {
    UIWindow::onEnter();
    SoundMgr::getInstance().playMusic(look().music);
    checkAward();
}
