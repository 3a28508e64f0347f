#include "lobby/UIRoomDoorplate.h"

#include "common/DataPool.h"
#include "common/Messages.h"
#include "net/AccountRecords.h"
#include "presentation/LoadingLayer.h"
#include "presentation/Modal.h"
#include "presentation/Notices.h"
#include "presentation/SceneTransfer.h"

using namespace engine;

namespace {

constexpr const char* kCurrentRoom = "LocalPool/CurRoomID";

// The room list tells the state of its own moment; the player may have risen since.
bool isLocked(const ST_RoomInfo& room) {
    return room.room_state == 1 &&
           Common::readOr<ST_LevelInfo>("NetPool/LevelInfo", {}).user_level < room.level_unlock;
}

void stayOutside() { Common::store(kCurrentRoom, 0); }

}  // namespace

bool UIRoomDoorplate::init() {
    setSize({400, 610});
    Button* icon =
        Button::create("game_lobby_icons_" + room_.room_name + ".png", {}, {}, PictureSource::Frame);
    icon->setZoom(0.05f);
    icon->setName("Room_" + room_.room_name);
    onPressed(
        *icon, [this] { enter(); }, "sound/button_press_level.mp3");
    addChild(icon);
    icon->setNormalizedPosition({0.5f, 0.5f});
    const auto badge = [&](const char* picture, Vec2 place) {
        ImageView* view = ImageView::create(picture, PictureSource::Frame);
        icon->addChild(view, 2);
        view->setNormalizedPosition(place);
    };
    if (isLocked(room_)) badge("game_lobby_icons_lockedbtn.png", {0.85f, 0.15f});
    if (room_.room_id == 16 || room_.room_id == 19) badge("game_lobby_icons_highlimit.png", {0.85f, 0.85f});
    return true;
}

void UIRoomDoorplate::enter() {
    if (isLocked(room_)) {
        showOverScene(make<UnlockRoomWithLVDialog>("ReqLVDialog", room_.level_unlock));
        return;
    }
    Common::store(kCurrentRoom, room_.room_id);
    waitFor(Common::LOCAL_ENTER_ROOM, [self = Ptr<UIRoomDoorplate>(this)] { self->enterWithState(); },
            stayOutside, stayOutside, {.path = kCurrentRoom});
}

// How the player left the room: his bet, and free spins that he still has.
void UIRoomDoorplate::enterWithState() {
    const auto go = [id = room_.room_id] {
        if (const ST_RoomInfo* room = findRoom(id)) changeToRoom(*room);
    };
    waitFor(Common::LOCAL_GET_USER_ROOM_INFO_WITH_ID, go, stayOutside, stayOutside, {.path = kCurrentRoom});
}
