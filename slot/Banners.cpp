/*
 * Slides the two banners of the slot room in from the right edge and out again. addBanner places a
 * picture just outside the scene, and an action sequence then carries it in, holds it and removes
 * it, so a caller need not clean up. The five-of-a-kind banner can also be sent away early:
 * hideFiveOfKind finds it and its frame animations by the name they share.
 */
#include "slot/Banners.h"

#include "common/DataPool.h"
#include "engine/Actions.h"
#include "engine/Widgets.h"
#include "net/FacebookEventHandler.h"
#include "net/NoticeRecords.h"
#include "net/RoomRecords.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Modal.h"
#include "presentation/PackDialogs.h"
#include "presentation/Pictures.h"
#include "presentation/RoomDoor.h"
#include "presentation/RoomPacks.h"
#include "presentation/Sound.h"

using namespace engine;

namespace {

// Names both the banner node and its frame animations; hideFiveOfKind needs it to reach either.
constexpr const char* kFiveOfKind = "FiveOfKind";

// Waits beside the right edge.
template <class Banner>
Banner* addBanner(Node& scene, const char* frame, float height, int z) {
    Banner* banner = Banner::create(frame, PictureSource::Frame);
    // With the left edge of the picture on the right edge of the scene, nothing of it shows until
    // it is moved.
    banner->setAnchor({0, 0.5f});
    banner->setPosition(scene.size().width, scene.size().height * height);
    scene.addChild(banner, z);
    return banner;
}

void playFrames(Node& parent, const char* frames, int count, Vec2 place, Vec2 anchor, double delay) {
    UISpriteFrameAnimationMgr::getInstance().create(&parent, {.format = frames,
                                                              .end = count,
                                                              .name = kFiveOfKind,
                                                              .delay = delay,
                                                              .position = place,
                                                              .anchor = anchor,
                                                              .z = 15,
                                                              .blend = kNormalBlend});
}

}  // namespace

void showFiveOfKind(Node& scene) {
    playSound("sound/5kindof.mp3");
    playSound("sound/vocie_5ofkind.mp3");
    auto* banner = addBanner<ImageView>(scene, "game_scene_5ofkind_share_bg.png", 0.75f, 14);
    banner->setName(kFiveOfKind);
    onPressed(*banner, [] { FacebookEventHandler::shareMsg(FB_SHARE_FIVE_KIND); });
    const Size size = banner->size();
    ImageView* share =
        addView(*banner, "game_scene_5ofkind_share_text.png", {size.width * 0.3f, size.height * 0.5f});
    // The words appear only with the second animation, once the banner has come to rest.
    share->setVisible(false);
    playFrames(scene, "kind5_01_%d.png", 45, banner->position(), {1, 0.5f}, 1.0 / 60);
    // In by 0.3 s, words at 1.3 s, out from 3.3 s, gone at 3.9 s. The plain pointers hold because
    // the banner runs this action itself and share is its child.
    banner->runAction(act::sequence(
        {act::moveBy(0.3f, {-600, 0}), act::delay(1), act::call([banner, share, size] {
             playFrames(*banner, "kind5_02_%d.png", 17, {size.width * 0.25f + 22, size.height * 0.5f - 28.5f},
                        {0.5f, 0.5f}, 1.0 / 30);
             share->setVisible(true);
         }),
         act::delay(2), act::moveBy(0.6f, {600, 0}), act::removeSelf()}));
}

void hideFiveOfKind(Node& scene) {
    Node* banner = scene.childByName(kFiveOfKind);
    if (!banner) return;
    // The first animation is a child of the scene, not of the banner, so it would outlive the
    // banner if it weren't erased by name.
    UISpriteFrameAnimationMgr::getInstance().eraseAnimate(kFiveOfKind);
    // The timed sequence must end first, or its own moves would pull against this one. The way out
    // is a moveTo since the banner may be anywhere on its path.
    banner->stopAllActions();
    banner->runAction(
        act::sequence({act::moveTo(0.3f, {scene.size().width, banner->position().y}), act::removeSelf()}));
}

bool UnlockedRoomBanner::initUI() {
    const auto opened = Common::kept<ST_UnlockRoom>().rooms;
    // Without an opened or a known room, initUI returns false before it has added anything.
    const ST_RoomInfo* room = opened.empty() ? nullptr : findRoom(opened.front());
    if (!room) return false;
    auto* banner = addBanner<ImageView>(*this, "game_lobby_unlocked_bg.png", 0.5f, 0);
    const auto at = [banner](float x, float y) {
        return Vec2{banner->size().width * x, banner->size().height * y};
    };
    addView(*banner, roomIcon(*room), at(0.55f, 0.6f), 0)->setScale(0.5f);
    constexpr const char* kPlay = "game_lobby_unlocked_playnow_btn.png";
    Button* play = Button::create(kPlay, kPlay, kPlay, PictureSource::Frame);
    play->setName("UnlockedPlayNow");
    play->setScale(0.5f);
    play->setPosition(at(0.55f, 0.15f));
    banner->addChild(play);
    // Keeps the id and looks the room up anew at the touch, so no pointer to its record has to
    // last while the banner is on show.
    const auto enter = [id = room->room_id] {
        const ST_RoomInfo* unlocked = findRoom(id);
        if (!unlocked) return;
        if (isRoomInstalled(*unlocked)) {
            playSound("sound/button_press_level.mp3");
            return goToRoom(id);
        }
        showOverScene(make<PreDownloadDialog>("PreDownloadDialog", roomPack(*unlocked)));
    };
    play->onClick([enter](Widget*) { enter(); });
    // The window moves and the banner rides on it as its child; after 1 + 3 + 1 = 5 seconds both
    // are gone.
    runAction(act::sequence(
        {act::moveBy(1, {-266, 0}), act::delay(3), act::moveBy(1, {266, 0}), act::removeSelf()}));
    return true;
}
