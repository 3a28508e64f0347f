/*
 * Keeps the amounts of three jackpots up to date and shows the window for one that is won. Two
 * lists of savings feed the labels: saved_ from the room's record and told_ from the latest
 * result, and a change of stake merges them. Once the gems are collected, the show either goes on
 * or passes through award, which books the amount and empties the pot when its window has closed.
 */
#include "themes/shared/GemJackpots.h"

#include <algorithm>
#include <cmath>

#include "common/CommonHelper.h"
#include "common/DataPool.h"
#include "engine/Actions.h"
#include "net/RequestRecords.h"
#include "presentation/Modal.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"
#include "themes/shared/Settlement.h"

using namespace engine;
using Common::CommonHelper;

namespace {
constexpr float kOver = 0.4f;  // seconds
}

// Either part counts as 0 when its list is too short. A bet of 2 on 50 lines at a rate of 0.5,
// with 30 saved, is worth 50 + 30 = 80. The savings are passed in because callers work from
// different lists.
double GemJackpots::worth(int jackpot, const std::vector<double>& saved) const {
    const auto index = static_cast<size_t>(jackpot);
    const auto spin = Common::kept<ST_SpinInfo>();
    const auto& rates = room().collect_pricerate;
    return (index < rates.size() ? spin.bet * spin.lines * rates[index] : 0) +
           (index < saved.size() ? saved[index] : 0);
}

// Amounts are cut, never rounded: no jackpot may look larger than it is.
void GemJackpots::showWorth(const std::vector<double>& saved) {
    for (int i = 0; i < 3; ++i) {
        const double amount = worth(i, saved);
        // Two decimals appear where the theme wants them or where there is at least a hundredth to
        // show: 12.5 gets them, 12.005 doesn't.
        const int digits = look_.hasCents || amount - std::trunc(amount) >= 0.01 ? 2 : 0;
        if (!texts_[i]) continue;
        texts_[i]->setText(CommonHelper::ClipFloatString(CommonHelper::Double2String(amount), digits));
        fitWidth(*texts_[i], look_.worthScale, look_.worthRoom);
    }
}

void GemJackpots::updateData() {
    // When the room isn't found, the savings known so far stay.
    if (const ST_RoomInfo* now = findRoom(room().room_id)) saved_ = now->accumulate_money;
    showWorth(saved_);
}

// An answer that names less than a coin leaves what the room has saved.
void GemJackpots::onStakeChanged() {
    auto saved = told_;
    // Made long enough for the loop below; the places added hold 0 and so take the room's value.
    // With {0.4, 25} told and {10, 20, 30} saved, {10, 25, 30} is shown.
    saved.resize(std::max(saved.size(), saved_.size()));
    for (size_t i = 0; i < saved_.size(); ++i) {
        if (std::trunc(saved[i]) == 0) saved[i] = saved_[i];
    }
    showWorth(saved);
}

void GemJackpots::resultArrives() {
    CollectPanel::resultArrives();
    told_ = result().accumulate_money;
    showWorth(told_);
}

void GemJackpots::specialCardsShow(Next next) {
    // Whether a jackpot was won is asked only when the gems have been collected; a negative number
    // means none.
    collectGems([this, next = std::move(next)] { wonJackpot() < 0 ? next() : award(wonJackpot(), next); });
}

void GemJackpots::award(int jackpot, const Next& next) {
    const std::string theme = room().room_name, name = kNames[jackpot];
    // Worked out once, so the window, the lights and the booking all use the same amount even if
    // the stake or the pots change meanwhile.
    const double amount = worth(jackpot, result().accumulate_money);  // what the server pays
    SoundMgr::getInstance().playMusic("sound/" + theme + "_win_bgm.mp3");
    playSound("sound/game_scene_" + theme + "_" + name + "_win.mp3");
    auto* window = darkStage(0);
    window->runAction(act::fadeTo(0.3f, 200));

    const auto close = [this, window, jackpot, amount, next] {
        window->removeFromParent();
        bookExtraWin(amount);
        // Both lists have to be cleared: a 0 in told_ alone would make onStakeChanged bring back
        // the old amount from saved_.
        for (auto* saved : {&told_, &saved_}) {
            if (static_cast<size_t>(jackpot) < saved->size()) (*saved)[static_cast<size_t>(jackpot)] = 0;
        }
        showWorth(told_);
        next();
    };
    // The events come after this method has returned, so the theme's name and the amount are
    // copied.
    const auto sparkle = [this, theme, amount](Node& figure, const std::string& event) {
        if (event == "light_start") superJackpotLights(figure, amount);
        if (event == "super_start") addSpray(figure, theme + "_m_superpar01");
        if (event == "super_end") addSpray(figure, theme + "_m_superpar02");
    };
    // With `opens` at 0 the button can't be pressed until the finish animation has run its full
    // length.
    showSettlement(*window,
                   {.skeleton = "spine_game_" + theme + "_collect_" + name,
                    .place = {window->size().width / 2, window->size().height / 2},
                    .numbers = {{"", amount, {}, 0.75f}},
                    .button = "",
                    .picture = {look_.button[0], look_.button[1]},
                    .shift = {0, -200},
                    .opens = 0,
                    .closes = kOver,
                    .animations = {name + "_finish", name + "_breath", name + "_over"},
                    .font = look_.font,
                    .onEvent = sparkle},
                   close);
}
