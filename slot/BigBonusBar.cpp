/*
 * Builds the prize bar from layout tables, fills in what the prizes are worth for a bet, and
 * slides the bar in and out. The bar and its arrow button are separate nodes that slide moves in
 * step, and isDown_ tells which way the next press goes. initUI has to run before showPrizes,
 * which writes into the texts it builds.
 */
#include "slot/BigBonusBar.h"

#include <cmath>
#include <cstdint>

#include "common/UIManger.h"
#include "engine/Actions.h"
#include "net/RoomRecords.h"
#include "presentation/Pictures.h"

using namespace engine;
using namespace Common;

namespace {

// The button shows this one while the bar is hidden and the other while it is in view.
constexpr const char* kPullDown = "game_scene_africa_chess_top_bar_bigbonus_down.png";
constexpr const char* kPushUp = "game_scene_africa_chess_top_bar_bigbonus_up.png";

struct Prize {
    const char* text;
    float scale;
};
// In the order of the room's bonus_goods_bet: its first factor belongs to MinorText, its last to
// SuperText if there are three.
constexpr Prize kPrizes[] = {{"MinorText", 0.35f}, {"MajorText", 0.35f}, {"SuperText", 0.5f}};
constexpr float kRoom = 225;  // beside the prize's name

// BonusBg is anchored at its lower edge, so it stands above the window's origin and comes into
// view only when slide lowers it.
constexpr LayoutRow kBar[] = {
    {.node = "BonusBg",
     .type = UI_IMAGE,
     .anchor = {0.5f, 0},
     .params = {"game_scene_africa_chess_top_bar_bigbonus_bg.png"},
     .res = RES_FRAME},
    {.node = "Major",
     .parent = "BonusBg",
     .type = UI_IMAGE,
     .layout = LAYOUT_FRACTION,
     .pos = {0.2f, 0},
     .anchor = {0.5f, 0},
     .z = 1,
     .params = {"game_scene_africa_chess_top_bar_bigbonus_major.png"},
     .res = RES_FRAME},
    {.node = "MajorText",
     .parent = "Major",
     .type = UI_BITMAP_TEXT,
     .layout = LAYOUT_FRACTION,
     .pos = {0.65f, 0.5f},
     .scale = 0.7f,
     .z = 7,
     .params = {"", "slots_bigbonus_blue.fnt"}},
    {.node = "Super",
     .parent = "BonusBg",
     .type = UI_IMAGE,
     .layout = LAYOUT_FRACTION,
     .pos = {0.5f, 0},
     .anchor = {0.5f, 0},
     .z = 1,
     .params = {"game_scene_africa_chess_top_bar_bigbonus_super.png"},
     .res = RES_FRAME},
    {.node = "SuperText",
     .parent = "Super",
     .type = UI_BITMAP_TEXT,
     .layout = LAYOUT_FRACTION,
     .pos = {0.6f, 0.4f},
     .z = 7,
     .params = {"", "slots_bigbonus_golden.fnt"}},
    {.node = "Minor",
     .parent = "BonusBg",
     .type = UI_IMAGE,
     .layout = LAYOUT_FRACTION,
     .pos = {0.8f, 0},
     .anchor = {0.5f, 0},
     .z = 1,
     .params = {"game_scene_africa_chess_top_bar_bigbonus_minor.png"},
     .res = RES_FRAME},
    {.node = "MinorText",
     .parent = "Minor",
     .type = UI_BITMAP_TEXT,
     .layout = LAYOUT_FRACTION,
     .pos = {0.65f, 0.5f},
     .scale = 0.7f,
     .z = 7,
     .params = {"", "slots_bigbonus_purple.fnt"}},
};
// A table of its own, so that the node buildLayout returns is the button and can be put where the
// owner wants it.
constexpr LayoutRow kButton[] = {
    {.node = "ShowHide", .type = UI_BUTTON, .params = {kPullDown, kPullDown, kPullDown}, .res = RES_FRAME},
};

}  // namespace

bool BigBonusBar::initUI() {
    setSize({0, 0});
    buildLayout(kBar);
    buildLayout(kButton)->setPosition(button_);
    return true;
}

bool BigBonusBar::bindUICallback() {
    onReleased("ShowHide_btn_Event", [this] { slide(); });
    return true;
}

// A prize is its factor times three times the whole part of the bet: a bet of 2.5 and a factor of
// 10 give 3 × 2 × 10 = 60. Without a room the texts stay as they are, and surplus factors or
// prizes are passed over.
void BigBonusBar::showPrizes(double bet) {
    const double unit = 3 * std::trunc(bet);
    const ST_RoomInfo* room = findRoom(currentRoom());
    for (size_t i = 0; room && i < std::size(kPrizes) && i < room->bonus_goods_bet.size(); ++i) {
        const auto worth = static_cast<int64_t>(room->bonus_goods_bet[i] * unit);
        auto* text = widget<BitmapText>(kPrizes[i].text);
        text->setText(std::to_string(worth));
        fitWidth(*text, kPrizes[i].scale, kRoom);
    }
}

void BigBonusBar::slide() {
    constexpr float kRate = 10, kBarWay = 225, kButtonJump = 120;
    // Turned over first: the direction and the new picture below both follow the state that is
    // being entered.
    isDown_ = !isDown_;
    const float way = isDown_ ? -1 : 1;
    auto* button = widget<Button>("ShowHide");
    const float height = button->size().height;
    const char* picture = isDown_ ? kPushUp : kPullDown;
    const auto glide = [](float distance) { return act::easeOut(act::moveBy(0.5f, {0, distance}), kRate); };
    // No touch until the button is back in place, or a second slide would run into this one and
    // mix up its relative moves.
    button->setTouchable(false);
    // The button leaves upwards by its own height, jumps 120 and changes its picture while it is
    // away, then comes back by the same height. What remains is the jump, down when opening and up
    // when closing.
    button->runAction(act::sequence({glide(height), act::moveBy(0.01f, {0, way * kButtonJump}),
                                     act::call([button, picture] {
                                         button->setPictures(picture, picture, picture, PictureSource::Frame);
                                     }),
                                     glide(-height), act::call([button] { button->setTouchable(true); })}));
    // Waits the half second in which the button leaves, then moves while the button returns.
    widget("BonusBg")->runAction(act::sequence({act::delay(0.5f), glide(way * kBarWay)}));
}
