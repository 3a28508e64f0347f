/*
 * Builds the two dialogs about a room's pack from one shared layout: one offers the download, the
 * other offers to play once the pack is there. A Look carries the pictures, places and name
 * prefix, and each subclass hands its Look and its action to PackDialog. The main button removes
 * the window and then runs the action, while the cross only removes it. ofPack() joins the stored
 * pack to its room and makes the button lead there.
 */
#include "presentation/PackDialogs.h"

#include "common/DataPool.h"
#include "presentation/Modal.h"
#include "presentation/RoomDoor.h"
#include "presentation/RoomPacks.h"

using namespace engine;
using namespace Common;

PackDialog::PackDialog(std::string name, const Look& look, std::function<void()> pressed)
    : UIWindow(std::move(name)), look_(look), pressed_(std::move(pressed)) {}

bool PackDialog::initUI() {
    // The pointers lead into `look_`, which lives as long as the dialog. An empty name becomes
    // null, so a Look with one face gives one picture and two nulls.
    const auto face = [this](size_t i) { return look_.faces[i].empty() ? nullptr : look_.faces[i].c_str(); };
    const LayoutRow rows[] = {
        {.node = "RoomAssetsDownloadDialogBG",
         .type = UI_IMAGE,
         .layout = LAYOUT_CENTER,
         .z = 1,
         .params = {look_.panel},
         .res = look_.panelSource},
        {.node = "RoomAssetsDownloadDialogDownloadBtn",
         .parent = "RoomAssetsDownloadDialogBG",
         .type = UI_BUTTON,
         .layout = LAYOUT_FRACTION,
         .pos = look_.buttonPlace,
         .scale = look_.buttonScale,
         .z = 2,
         .params = {face(0), face(1), face(2)},
         .res = RES_FRAME,
         .callback = "roomassets_download_btn_event"},
        {.node = "RoomAssetsDownloadDialogDownloadLabel",
         .parent = "RoomAssetsDownloadDialogDownloadBtn",
         .type = UI_IMAGE,
         .layout = LAYOUT_FRACTION,
         .pos = look_.labelPlace,
         .z = 3,
         .params = {look_.label},
         .res = RES_FRAME},
        {.node = "RoomAssetsDownloadDialogCloseBtn",
         .parent = "RoomAssetsDownloadDialogBG",
         .type = UI_BUTTON,
         .layout = LAYOUT_FRACTION,
         .pos = look_.closePlace,
         .z = 3,
         .params = {"game_btn_close1_up.png", "game_btn_close1_down.png", "game_btn_close1_up.png"},
         .res = RES_FRAME,
         .callback = "roomassets_close_btn_event"},
    };
    setName(windowName());
    // No handler for the back key is needed: the cross below has a picture that the key's search
    // knows, and the search runs only when the key comes.
    swallowTouches(*this);
    // The prefix goes before the names in the rows, so bindUICallback() and widget() must add it
    // too. With "Finsh" the close event is "Finshroomassets_close_btn_event".
    buildLayout(rows, look_.prefix);
    lockTopBar(*this);
    return true;
}

bool PackDialog::bindUICallback() {
    onReleased(look_.prefix + "roomassets_close_btn_event", [this] { removeFromParent(); });
    onReleased(look_.prefix + "roomassets_download_btn_event", [this] { press(); });
    return true;
}

// The window leaves the stage first, so the action can open another window or change the scene
// without this one in the way. `self` keeps `pressed_` alive while it runs. The action must not be
// empty, as it is called without a check.
void PackDialog::press() {
    const Ptr<PackDialog> self = this;
    removeFromParent();
    pressed_();
}

PreDownloadDialog::PreDownloadDialog(std::string name, std::shared_ptr<ST_RoomAssetsInfo> pack,
                                     std::function<void()> started)
    : PackDialog(std::move(name),
                 {.prefix = "",
                  .panel = "single/game_popup_downloadrequired.png",
                  .panelSource = RES_FILE,
                  .faces = {"game_btn_purplenormal_up.png", "game_btn_purplenormal_down.png",
                            "game_btn_purplenormal_down.png"},
                  .buttonPlace = {0.5f, 0.1f},
                  .buttonScale = 1,
                  .label = "game_btn_download_text.png",
                  .labelPlace = {0.5f, 0.5f},
                  .closePlace = {0.95f, 0.95f}},
                 [pack = std::move(pack), started = std::move(started)] {
                     // The download is under way before `started` runs; that one may be empty.
                     AssetsDLMgr::getInstance().startDownload(pack);
                     if (started) started();
                 }) {}

// The room's icon is the button's only face, and the label hangs below it instead of lying on it.
FinshDownloadDialog::FinshDownloadDialog(std::string name, std::string icon, std::function<void()> play)
    : PackDialog(std::move(name),
                 {.prefix = "Finsh",
                  .panel = "game_popup_downloadready.png",
                  .panelSource = RES_FRAME,
                  .faces = {std::move(icon)},
                  .buttonPlace = {0.5f, 0.5f},
                  .buttonScale = 0.7f,
                  .label = "game_popup_downloadready_clicktoplay_text.png",
                  .labelPlace = {0.5f, -0.2f},
                  .closePlace = {0.94f, 0.9f}},
                 std::move(play)) {}

bool FinshDownloadDialog::initUI() {
    if (!PackDialog::initUI()) return false;
    // The label's place at y -0.2 is outside the button's area, so a tap on the words needs a
    // handler of its own. The base has to build the layout first, and the name carries the prefix.
    onPressed(*widget("FinshRoomAssetsDownloadDialogDownloadLabel"), [this] { press(); });
    return true;
}

// Takes the first room whose name equals that of the stored pack; without one there is no dialog,
// only null.
UIWindow* FinshDownloadDialog::ofPack(const std::string& name) {
    // News stores this record just before it has the window made, so the pack is the one that the
    // message told of.
    const auto pack = kept<ST_RoomAssetsInfo>();
    for (const ST_RoomInfo& room : readOr<std::vector<ST_RoomInfo>>(kRooms, {})) {
        if (room.room_name != pack.name) continue;
        // Copies the id, since `room` is only a reference within the loop and the press comes much
        // later.
        return make<FinshDownloadDialog>(name, roomIcon(room), [id = room.room_id] { goToRoom(id); });
    }
    return nullptr;
}
