/*
 * Runs a three-reel slot whose diamonds win a jackpot. The room's data, the stake and the spin's
 * result all feed one jackpot bar, which buildFeature makes and which stays null if that fails.
 * When a spin has four diamonds or more, specialCardsShow waits briefly and opens a settlement;
 * the closing callback then pays the prize out of the bar and hands control back through next.
 * With fewer diamonds, or without a bar, next is called at once.
 */
#include <algorithm>

#include "engine/Widgets.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"
#include "themes/Machines.h"
#include "themes/shared/JackpotBar.h"
#include "themes/shared/Settlement.h"
#include "themes/shared/WildMoneyPanel.h"

using namespace engine;

namespace {

// The six skeletons end in 4 to 9, one for each winning number of diamonds, because collectShow
// builds the name from the count. A change of kFewest or kMost needs a matching change here.
constexpr Theme kTheme = {
    .name = "Slot_Diamond777",
    .rooms = {26},
    .board = {.cell = {449, 129},
              .left = -675,
              .top = 101,
              .reels = 3,
              .hidden = 4,
              .above = 55,
              .below = 55,
              .lineRow = 160,
              .linesHigher = 50,
              .blank = 7,
              .underBlank = 8},
    .motion =
        {.speed = -6000, .freeSpeed = -6000, .spring = 115, .brakeRows = 4, .firstStop = 0.75f, .pace = 0.5f},
    .shows = {.moneyLine = Theme::MoneyLine::OnlyAlone},
    .sheets = "game_scene_diamond777_chess_#0.plist Diamond777GameScene0.plist",
    .skeletons =
        "spine_game_diamond777_settlement_4 spine_game_diamond777_settlement_5 "
        "spine_game_diamond777_settlement_6 spine_game_diamond777_settlement_7 "
        "spine_game_diamond777_settlement_8 spine_game_diamond777_settlement_9",
};

constexpr int kFewest = 4, kMost = 9;  // diamonds that win a jackpot
// Prizes are counted from kFewest: four diamonds are prize 0 and nine are prize 5, which makes 9 -
// 4 + 1 = 6 places.
constexpr JackpotBar::Look kBar = {.layout = "res/diamond777_jackpot.csb",
                                   .text = {"text", ""},
                                   .cover = {"black", ""},
                                   .number = 1,
                                   .count = kMost - kFewest + 1,
                                   .first = 0,
                                   .room = 178,
                                   .unit = 100};
// One colour for each place in the bar. buildFeature reads entry tier - 1 for tiers 1 to 6, so a
// larger kBar.count without more colours would read past the end.
constexpr Color3 kColors[] = {{152, 245, 255}, {0, 255, 0},    {238, 173, 14},
                              {255, 255, 0},   {160, 32, 240}, {255, 0, 0}};
constexpr float kPause = 0.25f;

class Slot_Diamond777 : public SpinPanel {
  public:
    using SpinPanel::SpinPanel;

    void onStakeChanged() override {
        if (bar_) bar_->showStake();
    }
    void updateData() override {
        const ST_RoomInfo* now = findRoom(room().room_id);
        if (now && bar_) bar_->setSaved(now->accumulate_money);
        onStakeChanged();
    }

  protected:
    void buildFeature() override {
        for (const float x : {-449.2f, 1.0f, 450.5f})
            addPicture(stage(Stage::Frames), "game_scene_diamond777_mask.png", {x, -609});
        bar_ = make<JackpotBar>(kBar, room());
        if (!bar_) return;
        bar_->setPosition(0, -228);
        addChild(bar_, 1000);
        // The layout's names count from 1 and the colours from 0. A text or mark that the layout
        // lacks is passed over.
        for (int tier = 1; tier <= kBar.count; ++tier) {
            const std::string number = std::to_string(tier);
            if (Node* text = bar_->findByName("text" + number)) text->setColor(kColors[tier - 1]);
            if (Node* mark = bar_->findByName("diamond" + number)) {
                UISpineAnimationMgr::getInstance().createAnimationToParent(
                    mark, {.skeleton = "spine_game_diamond777_jackpot4to8_diamond",
                           .name = "JackpotDiamond" + number,
                           .animation = "finish",
                           .loop = true});
            }
        }
    }

    void spinBegins() override { onStakeChanged(); }  // no jackpot goes on counting

    void resultArrives() override {
        if (bar_) bar_->setSaved(result().accumulate_money);
    }

    bool paysAlone(const ST_ResultCardInfo& card) const override { return isMoneyWild(room(), card); }

    // Uses the same limit as specialCardsShow, so a result that opens the settlement cannot be
    // skipped.
    bool canSkipResultShow() const override {
        return SpinPanel::canSkipResultShow() && result().collect_amount_final < kFewest;
    }

    void specialCardsShow(Next next) override {
        // Eleven diamonds count as nine, since there is no prize and no skeleton beyond kMost.
        const int diamonds = std::min(result().collect_amount_final, kMost);
        if (!bar_ || diamonds < kFewest) return next();
        later(kPause, [this, diamonds, next] { collectShow(diamonds, next); });
    }

  private:
    void collectShow(int diamonds, const Next& next) {
        playSound("sound/game_scene_diamond777_jackpot_win.mp3");
        // The caller has made sure of 4 to 9 diamonds; fewer would wrap round to a huge unsigned
        // index.
        const auto prize = static_cast<size_t>(diamonds - kFewest);
        const double win = bar_->worth(prize);
        // The win is booked before the settlement opens and the same value is shown there, so the
        // booking does not wait for the button.
        bookExtraWin(win);
        const auto close = [this, prize, next] {
            bar_->pay(prize);
            next();
        };
        const Settlement settlement = {
            .skeleton = "spine_game_diamond777_settlement_" + std::to_string(diamonds),
            .place = {0, -608},
            .numbers = {{.bone = "frame",
                         .value = win,
                         .shift = {0, -340},
                         .scale = 1.5f,
                         .room = 600,
                         .countsUp = true},
                        {"num_bz", static_cast<double>(diamonds), {0, -312}, 1.5f}},
            .button = "button",
            .picture = {"game_scene_diamond777_chess_jackpot_collect_btn_up.png",
                        "game_scene_diamond777_chess_jackpot_collect_btn_down.png"},
            .shift = {0, -300},
            .opens = 0.75f};
        showSettlement(*this, settlement, close);
    }

    JackpotBar* bar_ = nullptr;
};

}  // namespace

const Machine kDiamond777 = {kTheme, makePanel<Slot_Diamond777>};
