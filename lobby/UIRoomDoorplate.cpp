/*
 * Builds one lobby tile and keeps it in step with the room's record, its pack and the player's
 * level. After the widgets are built, refresh runs every second and on messages, and turns the
 * result of state() into the mark, the download cover and the tournament lines. A tap goes to
 * enter, which asks state() again and enters the room, opens a dialog or does nothing. A tile with
 * a negative room_state gets only an icon and a caption, without timer, messages or tap.
 */
#include "lobby/UIRoomDoorplate.h"

#include <algorithm>
#include <cstdint>

#include "common/AssetsDLMgr.h"
#include "common/DataPool.h"
#include "common/Time.h"
#include "net/AccountRecords.h"
#include "net/ServerTime.h"
#include "presentation/Modal.h"
#include "presentation/Notices.h"
#include "presentation/PackDialogs.h"
#include "presentation/Pictures.h"
#include "presentation/RoomDoor.h"
#include "presentation/RoomPacks.h"
#include "presentation/Sound.h"

using namespace engine;
using namespace Common;

namespace {

constexpr Size kTile{450, 900};
constexpr int kTries = 20;  // a download that breaks is begun again so many times

// Turns shares of the tile into a position: onTile(0.5f, 0.2f) is {225, 180}.
Vec2 onTile(float across, float up) { return {kTile.width * across, kTile.height * up}; }

Label* addLine(Node& parent, Vec2 place, Vec2 anchor = {0.5f, 0.5f}) {
    return addText(parent, "", "slots_coinsshop_white.fnt", place, 0.42f, anchor, 3);
}

// The cast drops the fraction, so 1234.9 becomes "1234", where std::to_string of the double would
// print six decimals. The value has to fit into int64_t.
std::string wholeNumber(double value) { return std::to_string(static_cast<int64_t>(value)); }

}  // namespace

ST_RoomInfo UIRoomDoorplate::comingSoon() {
    ST_RoomInfo room;
    // The negative state, not the name, is what init and addIcon test for.
    room.room_name = "comingsoon_normal";
    room.room_state = -1;
    return room;
}

UIRoomDoorplate::UIRoomDoorplate(ST_RoomInfo room) : room_(std::move(room)), triesLeft_(kTries) {}

bool UIRoomDoorplate::init() {
    setSize(kTile);
    addIcon();
    // Has to return before refresh, which uses mark_ and the download and tournament widgets; on
    // such a tile these stay null.
    if (room_.room_state < 0) {
        addView(*this, "game_lobby_icons_coomingsoon_text.png", onTile(0.5f, 0.2f));
        return true;
    }
    addTournament();
    addDownload();
    refresh();
    schedule("refresh", 1, [this](float) { refresh(); });

    // Both pack messages reach every tile that listens, so the handler runs only if the payload
    // names this tile's own room. A telegram without such a payload is passed over.
    const auto hearOfPack = [this](int message, void (UIRoomDoorplate::*handler)()) {
        regMessage(message, [this, handler](const Telegram& telegram) {
            const auto* pack = telegram->extra.as<ST_RoomAssetsInfo>();
            if (pack && pack->name == room_.room_name) (this->*handler)();
        });
    };
    hearOfPack(LOCAL_LOBBY_FINISH_DOWNLOAD_ASSETS, &UIRoomDoorplate::refresh);
    hearOfPack(LOCAL_LOBBY_ERROR_DOWNLOAD_ASSETS, &UIRoomDoorplate::downloadFailed);
    regMessage(LOCAL_UPDATE_ROOMINFO, [this](const Telegram&) {
        // The whole record is replaced. If the list no longer has the id, the tile goes on with
        // the record it holds.
        if (const ST_RoomInfo* room = findRoom(room_.room_id)) room_ = *room;
        refresh();
    });
    return true;
}

void UIRoomDoorplate::addIcon() {
    icon_ = Button::create(roomIcon(room_), {}, {}, PictureSource::Frame);
    icon_->setZoom(0.05f);
    icon_->setPosition(onTile(0.5f, 0.5f));
    addChild(icon_);
    if (room_.room_state < 0) return;
    icon_->setName("Room_" + room_.room_name);
    icon_->onClick([this](Widget*) { enter(); });
    const Size size = icon_->size();
    // -1 stands for no bonus to show.
    if (room_.max_bonus_win_val != -1) {
        ImageView* bonus =
            addView(*icon_, "game_lobby_icons_bigbonus.png", {size.width / 2, size.height * 1.005f});
        addText(*bonus, std::to_string(room_.max_bonus_win_val), "slots_freespinyellow_glow.fnt",
                {bonus->size().width / 2, bonus->size().height * 0.33f}, 0.25f);
    }
    // This badge hangs on two room ids, not on a field of the record.
    if (room_.room_id == 16 || room_.room_id == 19)
        addView(*icon_, "game_lobby_icons_highlimit.png", {size.width * 0.85f, size.height * 0.85f});
    // The lock is only the first picture; refresh chooses the picture and whether it is seen.
    mark_ = addView(*icon_, "game_lobby_icons_lockedbtn.png", {size.width * 0.85f, size.height * 0.15f});
}

void UIRoomDoorplate::addTournament() {
    tourName_ = addLine(*this, onTile(0.5f, 0.23f));
    tourTime_ = addLine(*this, onTile(0.5f, 0.195f));
    tourState_ = Node::create();
    addChild(tourState_, 2);
    addView(*tourState_, "game_lobby_tournament_jindutiao1.png", onTile(0.5f, 0.17f));
    tourProgress_ = LoadingBar::create("game_lobby_tournament_jindutiao2.png", PictureSource::Frame);
    tourProgress_->setPosition(onTile(0.5f, 0.17f));
    tourState_->addChild(tourProgress_, 3);
    const auto total = [this](const char* picture, float across) {
        const ImageView* icon = addView(*tourState_, picture, onTile(across, 0.13f));
        // The text starts at a fixed distance from the icon's middle less half the icon's width:
        // an icon 40 wide at {90, 117} puts it at {120, 112}. The anchor lets it grow to the
        // right.
        const Vec2 place = icon->position() + Vec2{50 - icon->size().width / 2, -5};
        return addLine(*tourState_, place, {0, 0.5f});
    };
    tourPlayers_ = total("game_lobby_shape.png", 0.2f);
    tourMoney_ = total("game_lobby_ellipse.png", 0.55f);
}

void UIRoomDoorplate::addDownload() {
    download_ = addView(*this, "game_lobby_icons_downloading_black.png", onTile(0.5f, 0.5f), 10);
    const Vec2 middle{download_->size().width / 2, download_->size().height / 2};
    ring_ = ProgressTimer::create(Sprite::createWithFrameName("game_lobby_icons_downloading_circle.png"),
                                  ProgressTimer::Kind::Ring);
    ring_->setPosition(middle);
    download_->addChild(ring_, 1);
    percent_ = addText(*download_, "", "slots_blue_black.fnt", middle, 0.25f, {0.5f, 0.5f}, 3);
}

// The room list tells the state of its own moment; the player may have risen since.
UIRoomDoorplate::State UIRoomDoorplate::state() const {
    const int level = kept<ST_LevelInfo>().user_level;
    // State 1 alone doesn't lock. With level_unlock at 20 a player of level 19 is kept out, and
    // one of level 20 passes on to the checks below, even if the record still says 1.
    if (room_.room_state == 1 && level < room_.level_unlock) return State::Locked;
    // Comes before the pack is looked at, so a stopped tile stays stopped whatever becomes of the
    // pack. Nothing in this class clears the flag.
    if (isStopped_) return State::Stopped;
    // What counts is that there is a progress value at all, so a download at 0 percent is already
    // Downloading.
    if (AssetsDLMgr::getInstance().progress(room_.room_name)) return State::Downloading;
    return isRoomInstalled(room_) ? State::Ready : State::PackMissing;
}

void UIRoomDoorplate::refresh() {
    const State now = state();
    mark_->setVisible(now == State::Locked || now == State::PackMissing);
    mark_->setPicture(
        now == State::Locked ? "game_lobby_icons_lockedbtn.png" : "game_lobby_icons_downloadbtn.png",
        PictureSource::Frame);
    // Rounded down, so 0.427 shows as 42%. Without a download it is 0, on a cover that is hidden
    // anyway.
    const auto percent =
        static_cast<int>(100 * AssetsDLMgr::getInstance().progress(room_.room_name).value_or(0));
    download_->setVisible(now == State::Downloading);
    ring_->setPercent(static_cast<float>(percent));
    percent_->setText(std::to_string(percent) + "%");
    showTournament();
}

void UIRoomDoorplate::showTournament() {
    // A tournament that hasn't started counts as having no time left, so one test, left > 0,
    // decides all the lines below.
    const long left = room_.is_start ? secondsLeft(room_.tour_finish) : 0;
    tourName_->setText(left > 0 ? "Tour Time Remaining" : "Tour Coming Soon");
    tourTime_->setText(left > 0 ? Time::NormalizeTimeString(left) : "");
    tourState_->setVisible(left > 0);
    // At least 1, so that equal start and finish times don't divide by zero. For a start of 1000,
    // a finish of 4600 and 900 seconds left, the bar stands at 100 - 100 * 900 / 3600 = 75
    // percent.
    const double length = std::max(static_cast<double>(room_.tour_finish) - room_.tour_start, 1.0);
    tourProgress_->setPercent(static_cast<float>(100 - 100 * static_cast<double>(left) / length));
    tourPlayers_->setText(std::to_string(room_.cur_people_amount));
    tourMoney_->setText(wholeNumber(room_.total_money));
}

void UIRoomDoorplate::enter() {
    // Worked out anew at the tap, since what the last refresh showed can be a second old.
    switch (state()) {
        case State::Ready:
            playSound("sound/button_press_level.mp3");
            return goToRoom(room_.room_id);
        case State::Locked:
            showOverScene(make<UnlockRoomWithLVDialog>("ReqLVDialog", room_.level_unlock));
            return;
        case State::PackMissing:
            showOverScene(make<PreDownloadDialog>("PreDownloadDialog", roomPack(room_),
                                                  [self = Ptr<UIRoomDoorplate>(this)] {
                                                      // When the dialog calls back, the count is full
                                                      // again, so failures of an earlier download don't
                                                      // shorten this one.
                                                      self->triesLeft_ = kTries;
                                                      self->refresh();
                                                  }));
            return;
        case State::Downloading:
        case State::Stopped:
            return;
    }
}

void UIRoomDoorplate::downloadFailed() {
    // The count is tested before it is lowered: from 20, twenty failures each begin the download
    // again and the twenty-first doesn't. The tile can then show the pack as missing, and a tap
    // brings the dialog again.
    if (triesLeft_-- > 0) AssetsDLMgr::getInstance().startDownload(roomPack(room_));
    refresh();
}

void UIRoomDoorplate::stopDownload() {
    AssetsDLMgr::getInstance().stopDownload(room_.room_name);
    // Set before refresh, so that state() doesn't report a missing pack and offer the download
    // again.
    isStopped_ = true;
    refresh();
}
