/*
 * Fills the level part of the top bar, whose widgets it finds by name, so the bar's layout must be
 * built before init runs. Both level messages lead to refresh, which reads the kept record anew
 * and sets the bar, the glint, the level and the texts from it. The multiplier's badge has its own
 * request and answer. The bubble is only faded here; TopBar decides when.
 */
#include "lobby/TopBarLevel.h"

#include <algorithm>
#include <cstdint>

#include "common/CommonHelper.h"
#include "common/DataPool.h"
#include "common/UIManger.h"
#include "engine/Actions.h"
#include "engine/Drawing.h"
#include "net/AccountRecords.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Pictures.h"

using namespace engine;
using namespace Common;

namespace {

constexpr const char* kBadge = "TopBarLevelBarCoeDouble";

// As large as it should be, or as it has room.
void write(const char* name, const std::string& text, float scale, float room) {
    auto* label = widget<BitmapText>(name);
    label->setText(text);
    fitWidth(*label, scale, room);
}

// "120K/250K": both in the unit that suits the goal.
std::string experience(const ST_LevelInfo& level) {
    // The digits of the goal choose the unit for both numbers: 99999 is written in full, 250000
    // has six digits and goes in K, nine digits go in M and twelve in B.
    const size_t digits = std::to_string(level.totalexp).size();
    const char* unit = digits < 6 ? "" : digits < 9 ? "K" : digits < 12 ? "M" : "B";
    const auto amount = [&](int64_t value) {
        return CommonHelper::AmountWithDigit(static_cast<double>(value), unit, 0);
    };
    return amount(level.cur_exp) + "/" + amount(level.totalexp);
}

}  // namespace

bool TopBarLevel::init() {
    // The glint is made first, so that the refresh after it can already put it in its place.
    addShine();
    refresh();
    for (const int level : {LOCAL_TOPBAR_GET_LEVEL_INFO_SUCCESS, LOCAL_TOPBAR_LOCAL_UPDATE_LEVELINFO})
        regMessage(level, [this](const Telegram&) { refresh(); });
    regMessage(LOCAL_TOPBAR_LEVELBAR_COE_SUCCESS, [this](const Telegram&) { showMultiplier(); });
    // The request goes out after the listener for its answer is registered, so the answer can't be
    // missed.
    sendMessage(LOCAL_TOPBAR_LEVELBAR_COE_BEGIN);
    return true;
}

// The glint rides on the end of the bar and never beyond its frame.
void TopBarLevel::addShine() {
    auto* bar = widget("TopBarLevelProcessBar");
    DrawNode* window = DrawNode::create();
    // This rectangle is the stencil: it isn't seen itself, and the glint shows only inside it.
    window->drawSolidRect({0, 0}, {bar->size().width, bar->size().height}, {255, 255, 255, 255});
    ClippingNode* clip = ClippingNode::create(window);
    bar->addChild(clip, 1);
    // The anchor at the right edge makes the glint trail behind the point that refresh gives it,
    // the end of the filled part.
    shine_ = UISpriteFrameAnimationMgr::getInstance().create(clip, {.format = "e_exp_%d.png",
                                                                    .end = 30,
                                                                    .name = "TopBarLevelBar",
                                                                    .forever = true,
                                                                    .delay = 1.0 / 30,
                                                                    .position = {0, bar->size().height / 2},
                                                                    .anchor = {1, 0.5f}});
}

void TopBarLevel::refresh() {
    const auto level = kept<ST_LevelInfo>();
    const auto begin = static_cast<double>(level.last_level_totalexp);
    // The bar counts from the start of this level. From 100 to 300 with 150 reached, it is 50 of
    // 200, or 25%, while the bubble says 150/300. At least 1 keeps an empty record from dividing
    // by zero, and the clamp keeps the share within the bar.
    const double whole = std::max(1.0, static_cast<double>(level.totalexp) - begin);
    const double share = std::clamp((static_cast<double>(level.cur_exp) - begin) / whole, 0.0, 1.0);
    auto* bar = widget<LoadingBar>("TopBarLevelProcessBar");
    bar->setPercent(static_cast<float>(100 * share));
    if (shine_) shine_->setPosition(bar->size().width * static_cast<float>(share), bar->size().height / 2);
    write("TopBarLevelBarWords", std::to_string(level.user_level), 0.2f, 70);
    // The percentage is cut and not rounded, so 99.9 reads 99% and 100% appears only when the
    // level is full.
    widget<BitmapText>("TopBarLevelExpPercentInfo")
        ->setText(std::to_string(static_cast<int>(100 * share)) + "%");
    write("TopBarLevelExpPointInfo", experience(level), 0.2f, 290);
}

void TopBarLevel::toggleDetail() {
    constexpr float kSeconds = 0.25f;
    isDetailShown_ = !isDetailShown_;
    widget("TopBarLevelExpPointBg")
        ->runAction(isDetailShown_ ? act::fadeIn(kSeconds) : act::fadeOut(kSeconds));
}

void TopBarLevel::showMultiplier() {
    const int times = readOr("NetPool/getLevelCoe", 1);
    auto* badge = widget<ImageView>(kBadge);
    // The badge is hidden before the check, so a multiplier other than 2 or 3, also the 1 used
    // when none is kept, shows nothing.
    badge->setOpacity(0);
    if (times != 2 && times != 3) return;
    badge->setPicture("game_lobby_thinksgiving_expx" + std::to_string(times) + ".png", PictureSource::Frame);
    badge->runAction(act::fadeIn(0.5f));
    UISpriteFrameAnimationMgr::getInstance().create(badge, {.format = "effcets_expdouble_%d.png",
                                                            .end = 32,
                                                            .name = kBadge,
                                                            .anchor = {0, 0},
                                                            .z = 5,
                                                            .removeWhenDone = false});
    // The animation plays once and is replayed by name every 4.5 seconds, which is why it must not
    // be removed when done.
    schedule("badge", 4.5f, [](float) { UISpriteFrameAnimationMgr::getInstance().replay(kBadge); });
}
