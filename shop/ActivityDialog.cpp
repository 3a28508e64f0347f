/*
 * Puts up one promotion's window from a sprite sheet and a layout whose paths come from the
 * promotion's record, and gives up when the name is refused or the sheet, the layout or its "bg"
 * node can't be had. initUI sets panel_ before anything else is built, since buttons, texts and
 * press areas are looked up in it or added to it. A scheduled tick then writes the remaining time
 * and closes the window once the offer has run out. Purchases go through buy(), and isBuying_
 * holds that tick back while the store is open.
 */
#include "shop/ActivityDialog.h"

#include <algorithm>

#include "common/CommonHelper.h"
#include "common/FileOperation.h"
#include "common/SystemFeature.h"
#include "common/Time.h"
#include "engine/LayoutFile.h"
#include "engine/SpriteFrame.h"
#include "net/Promotions.h"
#include "net/ServerTime.h"
#include "presentation/DialogManager.h"
#include "presentation/LoadingLayer.h"
#include "presentation/Modal.h"
#include "presentation/Sound.h"
#include "shop/Offers.h"

using namespace engine;
using namespace Common;

namespace {

// What the server writes for a label stands for itself but for these.
constexpr const char* kPrice = "pricesequence";
constexpr const char* kTimeLeft = "istimevisiable";
// These show in their first label what the offer cost before.
constexpr std::string_view kDiscounted[] = {"activity_blackfriday_2", "activity_deal_3"};

// Below the buttons, above everything else.
constexpr int kAreaZ = 90;

constexpr const char* kPress = "sound/button_press_2.mp3";
constexpr const char* kClose = "sound/button_close.mp3";

// The text keeps the width that the label was drawn with.
void writeFitted(BitmapText& label, const std::string& text, bool mayStayNarrow = false) {
    // The old width has to be read before the text changes. A label 200 wide at scale 1 whose new
    // text measures 400 ends at scale 0.5; with mayStayNarrow a shorter text keeps its scale
    // instead of being stretched. A width of 0 on either side leaves the scale alone, which also
    // avoids dividing by zero.
    const float before = label.size().width;
    label.setText(text);
    const float after = label.size().width;
    if (before > 0 && after > 0 && (after > before || !mayStayNarrow))
        label.setScale(label.scaleX() * before / after);
}

// "$4.99" at half the price gives "$9.98".
std::string priceBefore(const std::string& price, double rate) {
    // Without a digit the search gives npos, at which substr would throw; capped at the length,
    // the whole text becomes the prefix and the number is empty. The rate must not be 0, which
    // writePrice checks.
    const size_t number = std::min(price.find_first_of("0123456789"), price.size());
    const double before = CommonHelper::String2Double(price.substr(number)) / rate;
    return price.substr(0, number) + CommonHelper::DigitsText(before);
}

}  // namespace

// The base class has taken the name by the time activity_ is set up, so the promotion is looked up
// by windowName() and not by the moved-from argument.
ActivityDialog::ActivityDialog(std::string name)
    : UIWindow(std::move(name)), activity_(findPromotion(windowName())) {}

bool ActivityDialog::initUI() {
    // The name becomes part of the paths, so it is checked first: "activity_deal_3" leads to
    // activity_deal_3_big/activity_deal_3_big.plist and .csb under activity_path.
    if (!isPlainName(activity_.activityname)) return false;
    const std::string big = activity_.activityname + "_big";
    const std::string folder = activity_.activity_path + "/" + big + "/";
    if (!FrameCache::instance().addSheet(folder + big + ".plist")) return false;
    Node* root = loadLayout(folder + big + ".csb");
    panel_ = root ? root->findByName("bg") : nullptr;
    if (!panel_) return false;
    present(*this, *root);
    countActivity(Seen::Shown, activity_.activityid);
    addButtons();
    fillTexts();
    schedule("time", 0, [this](float) { showTime(); });
    return true;
}

void ActivityDialog::addButtons() {
    // Tells whether the layout has the button, so that a pack may leave some out and a press area
    // is added just for a button that exists.
    const auto addButton = [this](const char* name, const char* sound, const std::function<void()>& action) {
        auto* button = panel_->findByName<Widget>(name);
        if (!button) return false;
        // Ten above the areas, or the area across the screen would cover the button.
        button->setZOrder(kAreaZ + 10);
        onPressed(*button, action, sound);
        return true;
    };
    const auto go = [this] { removeFromParent(); };
    const auto buys = [this] { buyOffer(); };
    addButton("button1", kClose, go);
    if (addButton("button3", kClose, go)) addArea(kClose, go);
    if (addButton("button2", kPress, buys)) addArea(kPress, buys);
    addButton("button_pig", kPress, [this] {
        const auto gone = [self = Ptr<ActivityDialog>(this)] {
            playSound(kClose);
            self->removeFromParent();
        };
        // Whether the fresh state arrives or not, this window goes; the piggy bank is queued just
        // in the first case.
        const auto openPig = [gone] {
            playSound("sound/button_press_pig.mp3");
            queueWindow("PigDialog", "PigDialog");
            gone();
        };
        waitFor(LOCAL_LOBBY_GET_USER_ACTIVITY_INFO_BEGIN, openPig, gone);
    });
}

// The whole screen does what the button does.
void ActivityDialog::addArea(const char* sound, std::function<void()> action) {
    Panel* area = Panel::create(size());
    // The area is as large as the window but a child of the panel, so it is centred on the panel
    // by its middle.
    area->setAnchor({0.5f, 0.5f});
    area->setPosition(panel_->size().width / 2, panel_->size().height / 2);
    panel_->addChild(area, kAreaZ);
    onPressed(*area, std::move(action), sound);
}

// Labels count from 1, and a layout may lack one, so callers check for null.
BitmapText* ActivityDialog::text(size_t number) const {
    return panel_->findByName<BitmapText>("text" + std::to_string(number));
}

void ActivityDialog::fillTexts() {
    const auto& texts = activity_.bigpicturedataseq;
    for (size_t i = 0; i < texts.size(); ++i) {
        BitmapText* label = text(i + 1);
        // Entry 0 belongs to "text1", entry 1 to "text2" and so on. The time marker is left to
        // showTime, which rewrites it at each tick.
        if (!label || texts[i] == kTimeLeft) continue;
        texts[i] == kPrice ? writePrice(*label) : writeFitted(*label, texts[i]);
    }
}

void ActivityDialog::writePrice(BitmapText& label) {
    const std::string price = SystemFeature::getItemPrice(activity_.billing_str);
    writeFitted(label, price, true);
    const bool isDiscounted = std::find(std::begin(kDiscounted), std::end(kDiscounted),
                                        activity_.activityname) != std::end(kDiscounted);
    // fillTexts goes upwards, so when the price stands in a later label, "text1" already holds its
    // own server text and is overwritten here.
    BitmapText* before = text(1);
    if (isDiscounted && before && activity_.discount_rate > 0)
        writeFitted(*before, priceBefore(price, activity_.discount_rate));
}

void ActivityDialog::showTime() {
    const auto& texts = activity_.bigpicturedataseq;
    // Stays 0 for an offer without a time limit, which therefore never counts as run out below.
    const long left = activity_.is_time_enable ? activity_.end_time - serverNow() : 0;
    for (size_t i = 0; i < texts.size(); ++i) {
        BitmapText* label = texts[i] == kTimeLeft ? text(i + 1) : nullptr;
        if (label) label->setText(Time::NormalizeTimeString(std::max(left, 0L)));
    }
    // Closes below zero, not at it: with an end at 1000 the window still shows zero at 1000 and
    // goes at 1001.
    if (left >= 0 || texts.empty() || isBuying_) return;
    playSound(kClose);
    removeFromParent();
}

void ActivityDialog::buyOffer() {
    if (activity_.is_time_enable) {
        countActivity(Seen::Bought, activity_.activityid);
        if (secondsLeft(activity_.end_time) == 0) return;
    }
    // These two values name no product that the store could sell, so the coin shop opens instead.
    if (activity_.billing_str == "NULL" || activity_.billing_str == "PIG")
        return openShopInstead(*this, kClose);
    // Never reset, because both outcomes of the purchase remove the window.
    isBuying_ = true;
    const Ptr<ActivityDialog> self = this;
    const auto gone = [self] { self->removeFromParent(); };
    const auto bought = [self, gone] {
        // The coins start from the button, so this comes before the window goes. "button2" is
        // there, since buyOffer is bound just where it was found.
        flyPurchase(*self->panel_->findByName("button2"));
        gone();
    };
    buy({activity_.billing_str, activity_.activityid, "deal"}, bought, gone);
}
