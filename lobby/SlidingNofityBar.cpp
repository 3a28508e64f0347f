/*
 * Builds the banner from a notice that the constructor takes from the kept records, so the notice
 * has to be there before the window is made. initUI loads the layout, measures it and fills it in;
 * onEnter then needs that width to start the banner beyond the right edge. Nothing has to close
 * it, as its last action removes it.
 */
#include "lobby/SlidingNofityBar.h"

#include "common/DataPool.h"
#include "common/FileOperation.h"
#include "engine/Actions.h"
#include "engine/LayoutFile.h"
#include "engine/Widgets.h"
#include "net/RoomRecords.h"
#include "presentation/Pictures.h"
#include "presentation/RoomPacks.h"
#include "presentation/Sound.h"

using namespace engine;

namespace {
constexpr float kNameRoom = 300;  // between the photo and the room's picture
}

SlidingNofityBar::SlidingNofityBar(std::string name)
    : UIWindow(std::move(name)), notice_(Common::kept<ST_SlidignNotify>()) {}

bool SlidingNofityBar::initUI() {
    // The name becomes both folder and file, so it has to be plain before it goes into a path.
    if (!Common::isPlainName(notice_.name)) return false;
    Node* banner = loadLayout("res/" + notice_.name + "/" + notice_.name + ".csb");
    if (!banner) return false;
    addChild(banner);
    if (const Node* back = banner->findByName("bg")) width_ = back->size().width;
    dataFilling(*banner);
    return true;
}

void SlidingNofityBar::dataFilling(Node& banner) {
    if (auto* photo = banner.findByName<ImageView>("photo")) {
        Node* round = roundPhoto(notice_.icon, 60,
                                 "game_guestphoto_" + std::to_string(notice_.guest_icon_id) + "_small.png");
        round->setPosition(photo->size().width / 2, photo->size().height / 2);
        photo->addChild(round);
    }
    if (Node* name = banner.findByName("playername"))
        addWords(*name, notice_.player_name, 30, {name->size().width / 2, name->size().height / 2}, kNameRoom,
                 {0.5f, 0.5f});
    writeText(banner, "coins", std::to_string(static_cast<int64_t>(notice_.money)));
    auto* icon = banner.findByName<ImageView>("icon");
    if (!icon) return;
    const ST_RoomInfo* room = findRoom(notice_.room_id);
    icon->setVisible(room != nullptr);  // the banner's own picture is of another
    if (room) icon->setPicture(roomIcon(*room), PictureSource::Frame);
    icon->setScale(0.375f);
}

void SlidingNofityBar::onEnter() {
    UIWindow::onEnter();
    playSound("sound/popup_all.mp3");
    // With a screen of 1920 and a banner of 600, x starts at 2220, moves by -630 to 1590, and
    // later goes the same way back.
    setPosition(size().width + width_ / 2, size().height * 0.6f);
    setOpacity(0);
    constexpr float kSeconds = 0.5f;
    const auto slide = [this](float direction) {
        return act::easeOut(act::moveBy(kSeconds, {direction * (width_ + 30), 0}), 10);
    };
    // Each spawn fades and slides together, so the whole show takes 0.5 + 5 + 0.5 seconds.
    runAction(act::sequence({act::spawn({act::fadeIn(kSeconds), slide(-1)}), act::delay(5),
                             act::spawn({act::fadeOut(kSeconds), slide(1)}), act::removeSelf()}));
}
