/*
 * Drives the bar as a set of sliding panels: kRows builds the widgets, kSlides holds the resting
 * places of each panel, and panel_ names the one in view. Buttons, two messages and a one-second
 * timer end in switchState, which alone moves panels and changes panel_. The handlers refresh
 * room_ and ranking_, the bar's own copies, before they redraw from them. room_.is_start decides
 * whether the ranking panels may open. Widgets are found by name, so initUI has to build the
 * layout before anything is drawn.
 */
#include "social/RankBar.h"

#include <algorithm>

#include "common/DataPool.h"
#include "common/Time.h"
#include "common/UIManger.h"
#include "engine/Actions.h"
#include "net/ServerTime.h"
#include "presentation/Modal.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"

using namespace engine;
using namespace Common;

namespace {

constexpr const char* kPayTableUp = "game_btn_paytable2_up.png";
constexpr const char* kPayTableDown = "game_btn_paytable2_down.png";
constexpr const char* kBack = "game_btn_more_back1.png";
constexpr const char* kOn = "game_btn_more_back2.png";
constexpr float kStrip = 191;  // widths of the panels
constexpr float kWide = 535;
constexpr float kClockWidth = 155;

// Each parent stands in a row above its children. Positions under LAYOUT_FRACTION lie between 0
// and 1, the others are in plain units. The panels start where kSlides has them out of view,
// except RankBarFirstLevelBar, which starts in view to match the initial panel_. The buttons of
// the second and third level share the places at 0.25 and 0.75, so one pair has to start
// invisible.
constexpr LayoutRow kRows[] = {
    {.node = "RankBgBar", .type = UI_LAYOUT, .anchor = {0, 0}, .z = 5},
    {.node = "RankBarCommingSoonBar",
     .parent = "RankBgBar",
     .type = UI_IMAGE,
     .pos = {-kStrip, 0},
     .anchor = {0, 0},
     .z = 100,
     .params = {"game_scene_normal_rank_comingsoon.png"},
     .res = RES_FRAME},
    {.node = "CommingSoonBarShowFirstBarButton",
     .parent = "RankBarCommingSoonBar",
     .type = UI_BUTTON,
     .layout = LAYOUT_FRACTION,
     .pos = {0.5f, 0.17f},
     .params = {kBack},
     .res = RES_FRAME},
    {.node = "CommingSoonPayTableButton",
     .parent = "RankBarCommingSoonBar",
     .type = UI_BUTTON,
     .layout = LAYOUT_FRACTION,
     .pos = {0.5f, 0.05f},
     .params = {kPayTableUp, kPayTableDown, kPayTableDown},
     .res = RES_FRAME},
    {.node = "RankBarUnavailableBar",
     .parent = "RankBgBar",
     .type = UI_IMAGE,
     .pos = {-kStrip, 0},
     .anchor = {0, 0},
     .z = 100,
     .params = {"game_scene_normal_rank_waitingfordata.png"},
     .res = RES_FRAME},
    {.node = "UnavailableBarShowFirstBarButton",
     .parent = "RankBarUnavailableBar",
     .type = UI_BUTTON,
     .layout = LAYOUT_FRACTION,
     .pos = {0.5f, 0.17f},
     .params = {kBack},
     .res = RES_FRAME},
    {.node = "UnavailablePayTableButton",
     .parent = "RankBarUnavailableBar",
     .type = UI_BUTTON,
     .layout = LAYOUT_FRACTION,
     .pos = {0.5f, 0.05f},
     .params = {kPayTableUp, kPayTableDown, kPayTableDown},
     .res = RES_FRAME},
    {.node = "RankBarSecondLevelBar",
     .parent = "RankBgBar",
     .type = UI_LAYOUT,
     .pos = {-kStrip, -1},
     .anchor = {0, 0},
     .z = 10},
    {.node = "RankBarThirdLevelBar",
     .parent = "RankBarSecondLevelBar",
     .type = UI_IMAGE,
     .pos = {kStrip, -1},
     .anchor = {1, 0},
     .z = 9,
     .params = {"game_scene_normal_rank_statisticmore2_bg.png"},
     .res = RES_FRAME},
    {.node = "TopPlayerBar",
     .parent = "RankBarThirdLevelBar",
     .type = UI_BITMAP_TEXT,
     .layout = LAYOUT_FRACTION,
     .pos = {0.05f, 0.925f},
     .anchor = {0, 0.5f},
     .scale = 0.35f,
     .z = 10,
     .params = {"TOP PLAYERS:", "slots_yellow.fnt"}},
    {.node = "RankBarSecondLevelBarBg",
     .parent = "RankBarSecondLevelBar",
     .type = UI_IMAGE,
     .anchor = {0, 0},
     .z = 10,
     .params = {"game_scene_normal_rank_statisticmore_bg.png"},
     .res = RES_FRAME},
    {.node = "PlayerNumText",
     .parent = "RankBarSecondLevelBarBg",
     .type = UI_BITMAP_TEXT,
     .layout = LAYOUT_FRACTION,
     .pos = {0.63f, 0.775f},
     .anchor = {0, 0.5f},
     .scale = 0.175f,
     .z = 7,
     .params = {"0", "slots_brown.fnt"}},
    {.node = "CoinPoolText",
     .parent = "RankBarSecondLevelBarBg",
     .type = UI_BITMAP_TEXT,
     .layout = LAYOUT_FRACTION,
     .pos = {0.5f, 0.825f},
     .scale = 0.35f,
     .z = 7,
     .params = {"0", "slots_yellow.fnt"}},
    {.node = "CountDownText",
     .parent = "RankBarSecondLevelBarBg",
     .type = UI_BITMAP_TEXT,
     .layout = LAYOUT_FRACTION,
     .pos = {0.5f, 0.925f},
     .scale = 0.4f,
     .z = 7,
     .params = {"00:00", "slots_white.fnt"}},
    {.node = "CountDownProcessBar",
     .parent = "RankBarSecondLevelBarBg",
     .type = UI_LOADING_BAR,
     .layout = LAYOUT_FRACTION,
     .pos = {0, 0.875f},
     .anchor = {0, 0.5f},
     .z = 6,
     .params = {"game_scene_normal_rank_statisticmore_jindutiao.png", "100"},
     .res = RES_FRAME},
    {.node = "N01TipBar",
     .parent = "RankBarSecondLevelBarBg",
     .type = UI_IMAGE,
     .layout = LAYOUT_FRACTION,
     .pos = {0.175f, 0.83f},
     .z = 10,
     .params = {"game_scene_normal_rank_statisticmore_number1.png"},
     .res = RES_FRAME},
    {.node = "KBar",
     .parent = "RankBarSecondLevelBarBg",
     .type = UI_IMAGE,
     .layout = LAYOUT_FRACTION,
     .pos = {0.85f, 0.825f},
     .z = 10,
     .params = {"game_scene_normal_rank_statisticmore_k_text.png"},
     .res = RES_FRAME},
    {.node = "PlayersBar",
     .parent = "RankBarSecondLevelBarBg",
     .type = UI_IMAGE,
     .layout = LAYOUT_FRACTION,
     .pos = {0.05f, 0.775f},
     .anchor = {0, 0.5f},
     .z = 10,
     .params = {"game_scene_normal_rank_statisticmore_players_text.png"},
     .res = RES_FRAME},
    {.node = "SecondLevelPayTableButton",
     .parent = "RankBarSecondLevelBarBg",
     .type = UI_BUTTON,
     .layout = LAYOUT_FRACTION,
     .pos = {0.5f, 0.05f},
     .z = 5,
     .params = {kPayTableUp, kPayTableDown, kPayTableDown},
     .res = RES_FRAME},
    {.node = "SecondBarShowThirdBarButton",
     .parent = "RankBarSecondLevelBarBg",
     .type = UI_BUTTON,
     .layout = LAYOUT_FRACTION,
     .pos = {0.75f, 0.17f},
     .z = 5,
     .params = {kBack},
     .res = RES_FRAME,
     .flipX = true},
    {.node = "SecondBarShowFirstBarButton",
     .parent = "RankBarSecondLevelBarBg",
     .type = UI_BUTTON,
     .layout = LAYOUT_FRACTION,
     .pos = {0.25f, 0.17f},
     .z = 5,
     .params = {kBack},
     .res = RES_FRAME},
    {.node = "ThirdBarShowFirstBarButton",
     .parent = "RankBarSecondLevelBarBg",
     .type = UI_BUTTON,
     .layout = LAYOUT_FRACTION,
     .pos = {0.25f, 0.17f},
     .z = 5,
     .params = {kOn},
     .res = RES_FRAME,
     .visible = false},
    {.node = "ThirdBarShowSecondBarButton",
     .parent = "RankBarSecondLevelBarBg",
     .type = UI_BUTTON,
     .layout = LAYOUT_FRACTION,
     .pos = {0.75f, 0.17f},
     .z = 11,
     .params = {kBack},
     .res = RES_FRAME,
     .visible = false},
    {.node = "RankBarFirstLevelBar",
     .parent = "RankBgBar",
     .type = UI_IMAGE,
     .anchor = {0, 0},
     .z = 5,
     .params = {"game_scene_normal_rank_bg.png"},
     .res = RES_FRAME},
    {.node = "RankProcessBar",
     .parent = "RankBarFirstLevelBar",
     .type = UI_LOADING_BAR,
     .pos = {7, 240},
     .anchor = {0, 0.5f},
     .z = 6,
     .params = {"game_scene_normal_rank_jindutiao.png", "100"},
     .res = RES_FRAME,
     .rotation = -90},
    {.node = "RankPos",
     .parent = "RankProcessBar",
     .type = UI_IMAGE,
     .layout = LAYOUT_FRACTION,
     .pos = {0, 1},
     .anchor = {0.5f, 1},
     .z = 5,
     .params = {"game_scene_normal_rank_you.png"},
     .res = RES_FRAME},
    {.node = "FirstBarShowSecondBarButton",
     .parent = "RankBarFirstLevelBar",
     .type = UI_BUTTON,
     .layout = LAYOUT_FRACTION,
     .pos = {0.5f, 0.2f},
     .z = 5,
     .params = {kOn},
     .res = RES_FRAME,
     .flipX = true},
    {.node = "FirstLevelPayTableButton",
     .parent = "RankBarFirstLevelBar",
     .type = UI_BUTTON,
     .layout = LAYOUT_FRACTION,
     .pos = {0.5f, 0.075f},
     .z = 5,
     .params = {"game_btn_paytable_up.png", "game_btn_paytable_down.png", "game_btn_paytable_down.png"},
     .res = RES_FRAME},
};

// Where each panel stands in and out of view, by RankBar::Panel.
struct Slide {
    // Name of the widget in kRows; initUI also compares this pointer to tell the rows apart.
    const char* panel;
    // The x of the panel when shown and when hidden, measured in its parent.
    float in, out;
};
// The wide panel is a child of the second one and anchored at its right edge. Hidden, that edge is
// at 191, behind the second panel's background, which has the higher z; shown, it is at 191 + 535
// = 726, so the panel begins where the narrow one ends. The strip moves out by 103 instead of
// kStrip.
constexpr Slide kSlides[] = {{"RankBarCommingSoonBar", 0, -kStrip},
                             {"RankBarUnavailableBar", 0, -kStrip},
                             {"RankBarFirstLevelBar", 0, -103},
                             {"RankBarSecondLevelBar", 0, -kStrip},
                             {"RankBarThirdLevelBar", kStrip + kWide, kStrip}};

// Moves a panel along x and keeps its y, since the rows of kRows differ in it (0 or -1). The wait
// lets a caller queue one slide after another. A panel that isn't found is skipped.
void slide(const Slide& row, bool in, float wait, float seconds = 0.2f) {
    if (Widget* panel = widget(row.panel))
        slideBar(*panel, {in ? row.in : row.out, panel->position().y}, in, wait, seconds);
}

}  // namespace

// The room is read first because the totals, the place and the clock are all taken from room_.
bool RankBar::initUI() {
    readRoom();
    Widget* panels = buildLayout(kRows);
    panels->setPosition(0, kFoot);
    for (const Slide& row : kSlides) {
        // Both pointers come out of kSlides, so comparing addresses is enough to find the row of
        // the panel in view.
        if (row.panel == kSlides[static_cast<size_t>(panel_)].panel) continue;
        widget(row.panel)->setOpacity(0);
        widget(row.panel)->setVisible(false);
    }
    // A ranking that has come before the bar was built is shown at once, and the drawing below
    // needs it in ranking_.
    ranking_ = kept<ST_RoomRankInfo>();
    showTotals();
    createNeighberRankItem();
    createTopPlayerRankItem();
    showPlace(false);
    showTime();
    // The timer goes on while no tournament runs; showTime then returns at once and takes up the
    // clock again when readRoom brings a started room.
    schedule("second", 1, [this](float) { showTime(); });
    return true;
}

// New room data doesn't open a ranking panel by itself; that waits for rankingArrived or a button.
// It does close one when the tournament isn't running, though the strip may stay in view.
bool RankBar::initMsg() {
    regMessage(LOCAL_UPDATE_RANKINFO, [this](const Telegram&) { rankingArrived(); });
    regMessage(LOCAL_UPDATE_ROOMINFO, [this](const Telegram&) {
        readRoom();
        showPlace(false);
        if (!room_.is_start && panel_ != Panel::FirstLevel) switchState(Panel::CommingSoon);
    });
    return true;
}

// Ties the buttons of kRows to the panels by name: "FirstLevelPayTableButton" is heard as
// "FirstLevelPayTableButton_btn_Event". A button renamed in kRows has to be renamed here too.
bool RankBar::bindUICallback() {
    // The inner lambda keeps its own copy of open, so it stays valid after this method and its
    // locals are gone.
    const auto opens = [this](const char* button, auto open) {
        onReleased(std::string(button) + "_btn_Event", [open] {
            playSound("sound/popup_all.mp3");
            open();
        });
    };
    for (const char* button : {"UnavailableBarShowFirstBarButton", "CommingSoonBarShowFirstBarButton",
                               "SecondBarShowFirstBarButton", "ThirdBarShowFirstBarButton"})
        opens(button, [this] { switchState(Panel::FirstLevel); });
    for (const char* button : {"FirstBarShowSecondBarButton", "ThirdBarShowSecondBarButton"})
        opens(button, [this] { onShowSecondBarButton(); });
    opens("SecondBarShowThirdBarButton", [this] { switchState(Panel::ThirdLevel); });
    // These skip opens because onPayTable plays a sound of its own.
    for (const char* button : {"FirstLevelPayTableButton", "SecondLevelPayTableButton",
                               "CommingSoonPayTableButton", "UnavailablePayTableButton"})
        onReleased(std::string(button) + "_btn_Event", [this] { onPayTable(); });
    return true;
}

// The next room's ranking is another.
void RankBar::onExit() {
    // Done before the base class's onExit, while the bar is still leaving.
    if (const auto pool = DataCenter::getInstance().getDataPoolByName("NetPool"))
        pool->removeDataByName("RoomRankInfo");
    UIWindow::onExit();
}

// Once room_ has an id, that id is looked up again, so the bar keeps to its room even if
// currentRoom() changes. When the room isn't found, the old copy stays.
void RankBar::readRoom() {
    const int id = room_.room_id != 0 ? room_.room_id : currentRoom();
    if (const ST_RoomInfo* room = findRoom(id)) room_ = *room;
}

// Slides the old panel out and the new one in, the second starting when the first is done. The
// wide panel opens from the second one alone; asked for from elsewhere, nothing changes.
void RankBar::switchState(Panel panel) {
    if (panel == panel_) return;
    const auto rowOf = [](Panel which) { return kSlides[static_cast<size_t>(which)]; };
    // The wide panel slides out of the second one, which stays.
    const bool wasWide = panel_ == Panel::ThirdLevel, isWide = panel == Panel::ThirdLevel;
    if (isWide) {
        if (panel_ != Panel::SecondLevel) return;
        slide(rowOf(panel), true, 0, 0.1f);
    } else if (wasWide) {
        // Leaving the wide panel for the strip takes three steps of 0.1 s: the wide one goes in
        // behind the second at 0, the second leaves at 0.1 and the strip comes at 0.2. Going back
        // to the second needs just the first step.
        slide(rowOf(panel_), false, 0, 0.1f);
        if (panel != Panel::SecondLevel) {
            slide(rowOf(Panel::SecondLevel), false, 0.1f, 0.1f);
            slide(rowOf(panel), true, 0.2f, 0.1f);
        }
    } else {
        slide(rowOf(panel_), false, 0);
        slide(rowOf(panel), true, 0.2f);
    }
    // The two pairs of buttons lie on the same spots of the second panel, so one pair is hidden
    // whenever the other shows.
    for (const char* button : {"SecondBarShowThirdBarButton", "SecondBarShowFirstBarButton"})
        widget(button)->setVisible(!isWide);
    for (const char* button : {"ThirdBarShowSecondBarButton", "ThirdBarShowFirstBarButton"})
        widget(button)->setVisible(isWide);
    // Set last, because the lines above still need the old panel to know what to slide out.
    panel_ = panel;
}

// A room without a running tournament leads to the coming-soon panel even if an old ranking is
// still in the pool. With a running one, the waiting panel stands in until a ranking is there.
void RankBar::onShowSecondBarButton() {
    const bool isKnown = DataPathFinder().getDataByPath(ST_RoomRankInfo::kPath) != nullptr;
    if (!room_.is_start) return switchState(Panel::CommingSoon);
    switchState(isKnown ? Panel::SecondLevel : Panel::WaitingForData);
}

void RankBar::onPayTable() {
    playSound("sound/line_click.mp3");
    openOverScene("PayTable", {});
}

// Takes in a new ranking. Room and ranking are both refreshed before the drawing, since the place
// on the gauge is worked out from the two together. An unreadable answer leaves everything as it
// was.
void RankBar::rankingArrived() {
    const auto ranking = read<ST_RoomRankInfo>("RankBar::rankingArrived");
    if (!ranking) return;
    ranking_ = *ranking;
    readRoom();
    showTotals();
    createNeighberRankItem();
    createTopPlayerRankItem();
    showPlace(true);
    if (room_.is_start) {
        // Below FirstLevel are the coming-soon and the waiting panel, which the ranking now
        // replaces. A player on the strip or on a ranking panel isn't moved.
        if (panel_ < Panel::FirstLevel) switchState(Panel::SecondLevel);
    } else if (panel_ != Panel::FirstLevel) {
        switchState(Panel::CommingSoon);
    }
}

void RankBar::showTime() {
    // Without a running tournament the clock keeps its last text.
    if (!room_.is_start) return;
    const long left = secondsLeft(room_.tour_finish);
    // At least one second, so that the division below never has a zero under it.
    const double length = std::max(static_cast<double>(room_.tour_finish) - room_.tour_start, 1.0);
    auto* clock = widget<BitmapText>("CountDownText");
    clock->setText(Time::NormalizeTimeString(left));
    fitWidth(*clock, 0.2f, kClockWidth);
    // Shows the share of time gone: with 600 seconds in all and 150 left it is 100 - 100 * 150 /
    // 600 = 75. At the end the bar drops to 0.
    widget<LoadingBar>("CountDownProcessBar")
        ->setPercent(left > 0 ? static_cast<float>(100 - 100 * static_cast<double>(left) / length) : 0);
    if (left > 0) return;
    // Someone looking at the strip is left there; the second and the wide panel give way.
    if (panel_ > Panel::FirstLevel) switchState(Panel::CommingSoon);
    // The server tells the result with its next answer.
    room_.is_start = false;
    // The cleared flag makes the next ticks return early, so this goes out once and not each
    // second. Just the copy in room_ was changed: the next readRoom overwrites it with the stored
    // room.
    sendMessage(LOCAL_HELLO_SERVER);
}
