/*
 * Shows the amounts of a row of jackpots and covers those that the present stake doesn't reach.
 * Each label has an amount shown and a goal: settle sets both at once, while setSaved may leave
 * the goal ahead, for update to count up to frame by frame. Methods that take a prize count in the
 * room's list; labels count from 0, and look_.first lies between the two. init must run first,
 * since it loads the labels.
 */
#include "themes/shared/JackpotBar.h"

#include <algorithm>
#include <cmath>

#include "common/CommonHelper.h"
#include "common/DataPool.h"
#include "engine/LayoutFile.h"
#include "net/RequestRecords.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"

using namespace engine;

namespace {
constexpr double kCountUp = 2;  // seconds
}

// The look and the room are kept by reference and must outlive the bar. The savings are a copy,
// which setSaved and pay change without touching the room's record.
JackpotBar::JackpotBar(const Look& look, const ST_RoomInfo& room)
    : look_(look), room_(room), saved_(room.accumulate_money), counts_(static_cast<size_t>(look.count)) {}

bool JackpotBar::init() {
    Node* layout = loadLayout(look_.layout);
    if (!layout) return false;
    addChild(layout);
    for (int i = 0; i < look_.count; ++i) {
        // The layout's own scale is noted before settle writes the first amount, because fitting a
        // long one may shrink the label.
        if (const Node* text = findByName(part(look_.text, i)))
            counts_[static_cast<size_t>(i)].scale = text->scale();
        settle(i);
    }
    scheduleUpdate();
    return true;
}

// The bet is multiplied by the look's unit, else by the room's base amount, else by the lines. A
// bet of 5 with no unit and a base amount of 50 makes 250.
double JackpotBar::stake() const {
    const auto spin = Common::kept<ST_SpinInfo>();
    return spin.bet * (look_.unit > 0             ? look_.unit
                       : room_.betbaseamount != 0 ? room_.betbaseamount
                                                  : spin.lines);
}

double JackpotBar::rated(size_t prize) const {
    const auto& rates = room_.collect_pricerate;
    return prize < rates.size() ? std::trunc(stake() * rates[prize]) : 0;
}

// Both parts are cut to whole coins before they are added: 12.5 by the rate and 7.9 saved give 12
// + 7 = 19, not 20.
double JackpotBar::worth(size_t prize) const {
    return rated(prize) + (prize < saved_.size() ? std::trunc(saved_[prize]) : 0);
}

double JackpotBar::leastStake(size_t prize) const {
    return prize < room_.coins_requied.size() ? room_.coins_requied[prize] : 0;
}

// With a first number of 1, index 2 gives the name that has 3 in the middle.
std::string JackpotBar::part(const char* const (&name)[2], int index) const {
    return name[0] + std::to_string(look_.number + index) + name[1];
}

void JackpotBar::settle(int index) {
    const double amount = worth(look_.first + static_cast<size_t>(index));
    counts_[static_cast<size_t>(index)].goal = amount;
    write(index, amount);
}

void JackpotBar::write(int index, double amount) {
    Count& count = counts_[static_cast<size_t>(index)];
    count.shown = amount;
    const std::string name = part(look_.text, index);
    writeText(*this, name, Common::CommonHelper::WholeDigitsText(amount));
    // Fitted from the layout's scale each time, so a label that shrank for a long amount can grow
    // again for a short one.
    if (Node* text = findByName(name)) fitWidth(*text, count.scale, look_.room);
}

void JackpotBar::showStake() {
    for (int i = 0; i < look_.count; ++i) {
        const size_t prize = look_.first + static_cast<size_t>(i);
        settle(i);
        Node* cover = findByName(part(look_.cover, i));
        const bool isCovered = stake() < leastStake(prize);
        // Nothing happens unless the cover has to change, so repeated calls don't repeat the
        // sound. A stake equal to the least one already uncovers.
        if (!cover || cover->visible() == isCovered) continue;
        cover->setVisible(isCovered);
        playSound("sound/game_scene_" + room_.room_name + (isCovered ? "_up.mp3" : "_down.mp3"));
    }
}

void JackpotBar::setSaved(const std::vector<double>& saved) {
    saved_ = saved;
    for (size_t i = 0; i < counts_.size(); ++i) {
        // The count starts from what is on show now, even if an earlier one was still under way.
        // Only a rise is counted; a lower goal is shown at once.
        counts_[i].from = counts_[i].shown;
        counts_[i].goal = worth(look_.first + i);
        if (counts_[i].goal < counts_[i].shown) settle(static_cast<int>(i));  // somebody has won it
    }
}

void JackpotBar::pay(size_t prize) {
    if (prize < saved_.size()) saved_[prize] = 0;
    // Prizes before the first label have nothing to rewrite, and the unsigned subtraction would
    // wrap round for them.
    if (prize >= look_.first) settle(static_cast<int>(prize - look_.first));
}

void JackpotBar::update(float elapsed) {
    for (int i = 0; i < look_.count; ++i) {
        const Count& count = counts_[static_cast<size_t>(i)];
        if (count.shown >= count.goal) continue;
        // From 100 to 700, a frame of 0.05 seconds adds 600 * 0.05 / 2 = 15. Small gaps go up by
        // at least 1 a frame and so finish sooner; the smaller of goal and sum keeps the last step
        // from overshooting.
        const double step = std::max(1.0, (count.goal - count.from) * elapsed / kCountUp);
        write(i, std::min(count.goal, count.shown + step));
    }
}
