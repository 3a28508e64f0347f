/*
 * Shows the current room's explaining pictures, found by file names made from the room's name.
 * initUI() loads every page at once and leaves only the first visible; turn() then hides one and
 * shows another, and close() removes the window.
 */
#include "lobby/PayTable.h"

#include "common/DataPool.h"
#include "engine/Actions.h"
#include "engine/Files.h"
#include "net/RoomRecords.h"
#include "presentation/Modal.h"
#include "presentation/Sound.h"

using namespace engine;
using namespace Common;

bool PayTable::initUI() {
    const auto id = read<int>(kCurrentRoom, "PayTable::initUI");
    const ST_RoomInfo* room = id ? findRoom(*id) : nullptr;
    // Without a stored room id, or with one that no room has, the window gives up before it has
    // built anything.
    if (!room) return false;
    swallowTouches(*this);
    onBackKey(*this, [this] { close(); });
    ColorLayer* shade = dim(*this, 0);
    shade->runAction(act::fadeTo(0.3f, 200));

    const std::string pictures = "game_scene_" + room->room_name;
    const auto button = [&](const char* kind) { return pictures + "_chess_paytable_" + kind + "_btn.png"; };
    // Named strings rather than temporaries: the rows keep only pointers to the text, which must
    // live until buildLayout() has used them.
    const std::string left = button("left"), right = button("right"), back = button("backtogame");
    const LayoutRow rows[] = {
        {.node = "PayTable", .type = UI_WIDGET, .layout = LAYOUT_CENTER, .z = 1, .size = size()},
        {.node = "PayTableLeft",
         .parent = "PayTable",
         .type = UI_BUTTON,
         .layout = LAYOUT_FRACTION,
         .pos = {0.25f, 0.05f},
         .z = 2,
         .params = {left.c_str()},
         .res = RES_FRAME},
        {.node = "PayTableRight",
         .parent = "PayTable",
         .type = UI_BUTTON,
         .layout = LAYOUT_FRACTION,
         .pos = {0.75f, 0.05f},
         .z = 2,
         .params = {right.c_str()},
         .res = RES_FRAME},
        {.node = "PayTableReturn",
         .parent = "PayTable",
         .type = UI_BUTTON,
         .layout = LAYOUT_FRACTION,
         .pos = {0.5f, 0.05f},
         .z = 2,
         .params = {back.c_str()},
         .res = RES_FRAME},
    };
    Widget* root = buildLayout(rows);
    // Pages are numbered from 1, and the first missing number ends the search: with files 1, 2 and
    // 4 only two pages are shown.
    for (int number = 1;; ++number) {
        const std::string page = pictures + "_paytable_bg" + std::to_string(number) + ".webp";
        if (!FileUtils::instance().exists(page)) break;
        ImageView* picture = ImageView::create(page);
        root->addChild(picture, 1);
        picture->setNormalizedPosition({0.5f, 0.5f});
        picture->setVisible(number == 1);
        pages_.push_back(picture);
    }
    return true;
}

bool PayTable::bindUICallback() {
    // The rows set no callback; these names are the nodes' names with "_btn_Event" behind, so the
    // two have to change together.
    onReleased("PayTableLeft_btn_Event", [this] { turn(-1); });
    onReleased("PayTableRight_btn_Event", [this] { turn(1); });
    onReleased("PayTableReturn_btn_Event", [this] { close(); });
    return true;
}

// Behind the last page comes the first.
void PayTable::turn(int direction) {
    playSound("sound/bet_click.mp3");
    if (pages_.empty()) return;
    pages_[current_]->setVisible(false);
    // The added size makes up for the -1, which wraps around as an unsigned number: from page 0 of
    // 3 the sum is 0 + 3 - 1 = 2, the last page. From page 2 a step forward gives 6 % 3 = 0.
    current_ = (current_ + pages_.size() + static_cast<size_t>(direction)) % pages_.size();
    pages_[current_]->setVisible(true);
}

void PayTable::close() {
    playSound("sound/line_click.mp3");
    // This must stay the last step, since the removal may destroy the window.
    removeFromParent();
}
