/*
 * Shows the kept list of coin movements on a panel that fades in and out. A message opens it, and
 * open() builds the rows before it shows them; a fresh list that arrives while the panel is
 * visible rebuilds them in place. newest_ remembers the top row from one rebuild to the next,
 * which tells how many rows are new and lets the player's scroll position be kept.
 */
#include "lobby/MoneyInOutBar.h"

#include <algorithm>

#include "common/DataPool.h"
#include "common/Time.h"
#include "engine/Actions.h"
#include "presentation/Modal.h"
#include "presentation/Pictures.h"

using namespace engine;
using namespace Common;

namespace {

constexpr float kFade = 0.1f;
constexpr float kRow = 125;
constexpr float kHead = 75, kFoot = 20;  // of the panel, around the list

constexpr const char* kWhite = "slots_white_black.fnt";

struct Kind {
    const char* picture;
    const char* font;
};
// By the server's reason, which it counts round about.
constexpr Kind kKinds[] = {{"game_lobby_payhistory_lost_text.png", "slots_pink_black.fnt"},
                           {"game_lobby_payhistory_win_text.png", "slots_green_black.fnt"},
                           {"game_lobby_payhistory_bonus_text.png", "slots_yellow_black.fnt"}};

void addRow(Node& list, const ST_TradeFlow& flow, float y) {
    // The cast keeps the index in range for any reason: 4 gives row 1, and -1 becomes 4294967295,
    // which gives row 0.
    const Kind& kind = kKinds[static_cast<unsigned>(flow.reason) % std::size(kKinds)];
    // A negative number brings its own sign, so only the plus has to be added; zero gets one too.
    const std::string sign = flow.amount >= 0 ? "+" : "";
    addText(list, Time::Time2Date(flow.time), kWhite, {46, y + 82}, 0.18f, {0, 0.5f});
    const Sprite* word = addPicture(list, kind.picture, {36, y + 35}, {0, 0.5f});
    Label* amount = addText(list, sign + std::to_string(static_cast<int64_t>(flow.amount)), kind.font,
                            {386, y + 36}, 0.26f, {1, 0.5f});
    // The room between the word's right edge and the amount's: beside a word 150 wide, 200 remain.
    if (word) fitWidth(*amount, 386 - 36 - word->size().width);
}

}  // namespace

bool MoneyInOutBar::initUI() {
    panel_ = ImageView::create("game_lobby_payhistory_bg.png", PictureSource::Frame);
    panel_->setAnchor({0.5f, 1});
    panel_->setVisible(false);
    addChild(panel_);
    list_ = ScrollView::create();
    list_->setBarVisible(false);
    list_->setSize({panel_->size().width, panel_->size().height - kHead - kFoot});
    list_->setAnchor({0, 0});
    list_->setPosition(0, kFoot);
    panel_->addChild(list_, 1);
    TouchListener* listener = TouchListener::create();
    listener->swallow = true;
    listener->began = [this](const Touch& touch) {
        // A hidden panel lets the touch go on to what lies below. A visible one takes it, even
        // outside, so the touch that closes the panel presses nothing else.
        if (!panel_->visible()) return false;
        if (!panel_->containsWorld(touch.position)) close();
        return true;
    };
    EventDispatcher::instance().addTouchListener(*panel_, listener);
    onBackKey(*panel_, [this] { close(); });
    return true;
}

bool MoneyInOutBar::initMsg() {
    regMessage(LOCAL_TOPBAR_SHOW_MONEY_INOUT_BAR, [this](const Telegram&) { open(); });
    regMessage(LOCAL_TOPBAR_GET_MONEY_INOUT_INFO_SUCCESS, [this](const Telegram&) {
        // A hidden panel can wait, since open() rebuilds the rows anyway.
        if (panel_->visible()) updateInOutItems();
    });
    return true;
}

void MoneyInOutBar::open() {
    updateInOutItems();
    list_->scrollToTop();
    // A fade-out still running from close() would otherwise hide the newly opened panel at its
    // end.
    panel_->stopAllActions();
    panel_->setVisible(true);
    panel_->setOpacity(0);
    panel_->runAction(act::fadeIn(kFade));
}

// The panel counts as visible until the fade has ended, so it still takes touches for that tenth
// of a second.
void MoneyInOutBar::close() { panel_->runAction(act::sequence({act::fadeOut(kFade), act::hide()})); }

void MoneyInOutBar::updateInOutItems() {
    const auto flows = kept<ST_TradeInfo>().flows;
    // Searched before newest_ is overwritten. If the old top row is no longer in the list, the
    // result is the end and all rows count as new.
    const auto known = std::ranges::find(flows, newest_);
    if (!flows.empty()) newest_ = flows.front();
    Node& rows = *list_->inner();
    // Measured before the rows are removed and resized. A top edge above the list's own height
    // means that the player has scrolled down.
    const float top = rows.position().y + rows.size().height;
    rows.removeAllChildren();
    list_->setInnerSize({list_->size().width, kRow * static_cast<float>(flows.size())});
    float y = rows.size().height;
    if (flows.empty()) addText(rows, "Nothing yet", kWhite, {rows.size().width / 2, y - kRow}, 0.2f);
    // y is lowered before it is passed on, so it is the row's lower edge: from a height of 1000
    // the rows stand at 875, 750 and 625.
    for (const ST_TradeFlow& flow : flows)
        addRow(rows, flow, y -= kRow);
    if (top <= list_->size().height) return;
    // New rows come on top: those that the player has scrolled to stay where they are, until they drop out.
    const float more = kRow * static_cast<float>(known - flows.begin());
    // Say 10 rows, 1250 high, had their top at 700, and two new ones pushed out two old: 700 + 250
    // - 1250 gives -300. The limit of 0 keeps the last row from rising above the list's lower
    // edge.
    rows.setPosition(0, std::min(0.0f, top + more - rows.size().height));
}
