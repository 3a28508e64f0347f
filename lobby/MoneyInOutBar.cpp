#include "lobby/MoneyInOutBar.h"

#include <algorithm>

#include "common/CommonHelper.h"
#include "common/DataPool.h"
#include "common/Time.h"
#include "engine/Actions.h"
#include "net/ShopRecords.h"
#include "presentation/Modal.h"
#include "presentation/Pictures.h"

using namespace engine;
using namespace Common;

namespace {

constexpr float kFade = 0.1f;
constexpr float kRow = 125;
constexpr float kHead = 75;  // the panel's title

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
    const Kind& kind = kKinds[static_cast<unsigned>(flow.reason) % std::size(kKinds)];
    const std::string sign = flow.amount >= 0 ? "+" : "";
    addText(list, Time::Time2Date(flow.time), kWhite, {46, y + 82}, 0.18f, {0, 0.5f});
    addPicture(list, kind.picture, {36, y + 35}, {0, 0.5f});
    addText(list, sign + std::to_string(static_cast<int64_t>(flow.amount)), kind.font, {386, y + 36}, 0.26f,
            {1, 0.5f});
}

}  // namespace

bool MoneyInOutBar::initUI() {
    panel_ = ImageView::create("game_lobby_payhistory_bg.png", PictureSource::Frame);
    panel_->setAnchor({0.5f, 1});
    panel_->setVisible(false);
    addChild(panel_);
    TouchListener* listener = TouchListener::create();
    listener->swallow = true;
    listener->began = [this](const Touch& touch) {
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
        if (panel_->visible()) updateInOutItems();
    });
    return true;
}

void MoneyInOutBar::open() {
    updateInOutItems();
    panel_->stopAllActions();
    panel_->setVisible(true);
    panel_->setOpacity(0);
    panel_->runAction(act::fadeIn(kFade));
}

void MoneyInOutBar::close() { panel_->runAction(act::sequence({act::fadeOut(kFade), act::hide()})); }

void MoneyInOutBar::updateInOutItems() {
    constexpr const char* kList = "InOutItems";
    panel_->removeChildByName(kList);
    const auto flows = readOr<ST_TradeInfo>("NetPool/TradeInfo", {}).flows;
    const Size view{panel_->size().width, panel_->size().height - kHead - 20};
    auto* list = ScrollView::create();
    list->setBarVisible(false);
    list->setSize(view);
    const float height = std::max(view.height, kRow * static_cast<float>(flows.size()));
    list->setInnerSize({view.width, height});
    list->setAnchor({0, 0});
    list->setPosition(0, 20);
    panel_->addChild(list, 1, kList);
    if (flows.empty()) addText(*list->inner(), "Nothing yet", kWhite, {view.width / 2, height - kRow}, 0.2f);
    float y = height;
    for (const ST_TradeFlow& flow : flows)
        addRow(*list->inner(), flow, y -= kRow);
}
