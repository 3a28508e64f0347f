/*
 * Runs a slot with candies for prizes and a choice of free spins with a win factor. Room data and
 * results feed the jackpot bar, whose candies also open tips on a press. When a spin ends,
 * specialCardsShow books a small prize at once or leads through an animation to a settlement,
 * which can be shared. At the start of free spins the player picks one of the offers, or sees a
 * banner when there are none; the chosen factor stays in factor_ until the closing window has
 * shown it.
 */
#include <algorithm>
#include <memory>

#include "common/CommonHelper.h"
#include "engine/Actions.h"
#include "engine/LayoutFile.h"
#include "net/FacebookEventHandler.h"
#include "presentation/Modal.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"
#include "themes/Machines.h"
#include "themes/shared/FreeSpinChoice.h"
#include "themes/shared/JackpotBar.h"
#include "themes/shared/RunningFigure.h"
#include "themes/shared/Settlement.h"
#include "themes/shared/WildMoneyPanel.h"
#include "themes/shared/WinFactor.h"

using namespace engine;
using Common::CommonHelper;
using skeleton::SkeletonAnimation;

namespace {

constexpr Theme kTheme = {
    .name = "Slot_Halloween",
    .rooms = {21},
    .board = {.cell = {211, 145}, .left = -525, .top = 260, .rows = 4, .hidden = 4},
    .motion = {.speed = -5000, .freeSpeed = -5000, .spring = 40, .brakeRows = 4},
    .flyTo = {.longer = 3, .lightsUp = true},
    .lights = {{.name = "halloween_m_holdwin01_%d.png",
                .pictures = 30,
                .start = 1,
                .across = Theme::Light::Middle,
                .scale = 2.07f}},
    .frame = {.pictures = {"halloween_m_winkuang01_%d.png", 29}},
    .shows = {.moneyLine = Theme::MoneyLine::OnlyAlone, .opens = Theme::Opens::ByItself},
    .sheets =
        "halloween_m_winkuang01_#0.plist game_scene_halloween_chess_#0.plist "
        "halloween_m_holdwin01_#0.plist HalloweenGameScene0.plist",
    .skeletons =
        "spine_game_halloween_collect_settlement "
        "spine_game_halloween_collect spine_game_halloween_choosefreespins",
};

constexpr const char* kYellow = "slots_coinsshop_yellow.fnt";
constexpr WinFactor::Badge kBadge = {
    "game_scene_halloween_chess_wins.png", {650, -410}, kYellow, {0.5f, 0.25f}, 1, "X"};
constexpr Vec2 kMiddle = {0.5f, 0.5f};
constexpr float kBanner = 2, kOpens = 0.5f, kCloses = 1.0f / 6, kLightens = 0.3f;  // seconds

// Nine candies at most. Three or four are a small prize, more are a jackpot with a place in the bar.
constexpr int kFewest = 3, kJackpot = 5, kMost = 9;
// Prizes are counted from three candies, so five candies are prize 5 - 3 = 2, the first with a
// place in the bar, and nine are prize 6. Places run from 5 to 9, which makes five.
constexpr JackpotBar::Look kBar = {.layout = "res/game_halloween_jackpot.csb",
                                   .text = {"", "candy_text"},
                                   .cover = {"", "candy_dark"},
                                   .number = kJackpot,
                                   .count = kMost - kJackpot + 1,
                                   .first = kJackpot - kFewest,
                                   .room = 225};
constexpr Vec2 kBarPlace = {0, -530};
constexpr float kJackpotShow = 1.5f;

class Slot_Halloween : public SpinPanel {
  public:
    using SpinPanel::SpinPanel;

    void updateData() override {
        const ST_RoomInfo* now = findRoom(room().room_id);
        if (!now) return;
        if (bar_) bar_->setSaved(now->accumulate_money);
        onStakeChanged();
        // Also when only their total is left to tell: it names the factor.
        const bool isInSeries = now->free_spin_num > 0 || now->freespin_num_all > 0;
        // A factor of 0 is not shown, even within a series.
        if (isInSeries && now->freespin_bet > 0) factor_.show(now->freespin_bet);
    }

    void onStakeChanged() override {
        if (!bar_) return;
        bar_->showStake();
        for (int candies = kJackpot; candies <= kMost; ++candies) {
            // leastStake takes a prize and not a number of candies: seven candies are prize 7 - 3
            // = 4.
            const int least = static_cast<int>(bar_->leastStake(static_cast<size_t>(candies - kFewest)));
            if (auto* text = tip(candies).childByName<BitmapText>("text")) {
                text->setText("Min bet: $" + std::to_string(least) + " to qualify for any " +
                              std::to_string(candies) + " candies");
            }
        }
    }

    void freeSpinStartUIHandle(Node& layer, Next next) override {
        SoundMgr::getInstance().playMusic("sound/halloween_win_bgm.mp3");
        const auto offers = offeredFreeSpins(result());
        // Offers in the result mean that the player still has to choose; without them the number
        // of spins is already settled and is merely shown.
        offers.empty() ? showStart(layer, next) : showOffers(layer, offers, next);
    }

    void freeSpinEndUIHandle(Node& layer, Next next) override {
        // factor_ is read again below for the window, so hiding the badge must not clear the
        // number.
        factor_.hide();
        Node* window = loadLayout("res/halloweenfreespin_resault.csb");
        auto* button = window ? window->findByName<Button>("button1") : nullptr;
        if (!button) return next();
        writeText(*window, "coins", CommonHelper::WholeDigitsText(result().freespin_money));
        writeText(*window, "freespin_times", std::to_string(result().freespin_num_all));
        writeText(*window, "all_win_num", std::to_string(factor_.factor()));
        window->setPosition(layer.size().width / 2, layer.size().height / 2);
        layer.addChild(window, 20);
        // next is reached only through the press. The window is hidden first, so that it does not
        // linger while the layer lightens.
        onPressed(*button, [this, &layer, window, next] {
            window->setVisible(false);
            lighten(layer, kLightens);
            later(kLightens, next);
        });
    }

  protected:
    void buildFeature() override {
        // Comes before the bar, so the factor has its badge even when no bar can be made.
        factor_.addBadge(*this, kBadge);
        bar_ = make<JackpotBar>(kBar, room());
        if (!bar_) return;
        bar_->setPosition(kBarPlace);
        addChild(bar_, 1000);
        for (int candies = kJackpot; candies <= kMost; ++candies) {
            tip(candies).setOpacity(0);
            auto* candy = bar_->findByName<Widget>(std::to_string(candies) + "candy");
            if (!candy) continue;
            candy->setTouchable(true);
            candy->onClick([this, candies](Widget*) { showTip(candies); });
        }
    }

    void flyToBegins(const std::vector<Cell>& cells) override {
        // Sends one figure for each cell, aimed at the middle of its column.
        for (const Cell cell : cells)
            runToReel(*this, room().room_name, centreOf(cell).x, cellSize().width);
    }

    void resultArrives() override {
        if (bar_) bar_->setSaved(result().accumulate_money);
    }

    bool paysAlone(const ST_ResultCardInfo& card) const override { return isMoneyWild(room(), card); }

    void specialCardsShow(Next next) override {
        // Ten candies count as nine. Two or fewer pay nothing here, four are prize 1 and are
        // booked without a show, and six are prize 3 and go through collectShow.
        const int candies = std::min(result().collect_amount_final, kMost);
        if (!bar_ || candies < kFewest) return next();
        if (candies < kJackpot) {
            bookExtraWin(bar_->rated(static_cast<size_t>(candies - kFewest)));
            return next();
        }
        playSound("sound/game_scene_halloween_jackpot_win.mp3");
        UISpineAnimationMgr::getInstance().createAnimationToParent(
            this, {.skeleton = "spine_game_halloween_collect",
                   .animation = "collect" + std::to_string(candies),
                   .position = kBarPlace,
                   .z = 1000,
                   .removeOnEnd = true});
        // next waits behind both shows: 1.5 seconds for the collecting animation, then the
        // settlement until it is closed.
        later(kJackpotShow, [this, candies, next] { collectShow(candies, next); });
    }

  private:
    // Needs the bar and a node for every number from tips5 to tips9, so callers check bar_ first
    // or run from a press on the bar.
    Node& tip(int candies) { return *bar_->findByName("tips" + std::to_string(candies)); }

    void showTip(int candies) {
        // Every tip is stopped before it is hidden, or a running fade would bring it back. After
        // that one tip is on view for 0.5 + 2 + 0.5 = 3 seconds.
        for (int other = kJackpot; other <= kMost; ++other) {
            tip(other).stopAllActions();
            tip(other).setOpacity(0);
        }
        tip(candies).runAction(act::sequence({act::fadeIn(0.5f), act::delay(2), act::fadeOut(0.5f)}));
    }

    void collectShow(int candies, const Next& next) {
        const auto prize = static_cast<size_t>(candies - kFewest);
        auto* window = darkStage();
        const Settlement settlement = {
            .skeleton = "spine_game_halloween_collect_settlement",
            .place = {window->size().width / 2, window->size().height / 2},
            .numbers = {{"n1", static_cast<double>(candies), {}, 2}, {"n2", bar_->worth(prize), {}, 2}},
            .button = "btn",
            .picture = {"game_scene_halloween_chess_bg_btn.png",
                        "game_scene_halloween_chess_bg_btn_down.png"},
            .opens = 1.0f / 3};
        // Shared by the tick's handler and close, which both run after this method has returned. A
        // plain bool would be copied into each, and close would not see the press.
        const auto shares = std::make_shared<bool>(false);
        const auto close = [this, window, shares, prize, next] {
            if (*shares) FacebookEventHandler::shareMsg(FB_SHARE_FREE_SPIN);
            window->removeFromParent();
            bar_->pay(prize);
            next();
        };
        auto* figure = showSettlement(*window, settlement, close);
        if (!figure) return;
        auto* tick = ImageView::create("game_scene_halloween_chess_fs_bg_gou.png", PictureSource::Frame);
        // The mark is its own switch: it takes touches at opacity 0 and appears with the first
        // press, so sharing is off unless the player asks for it.
        tick->setOpacity(0);
        tick->setTouchable(true);
        tick->onClick([shares](Widget* touched) {
            *shares = !*shares;
            touched->setOpacity(*shares ? 255 : 0);
        });
        // Follows the select bone; if there is none, the tick sits on the figure's own position.
        tick->setPosition(figure->position() + figure->bonePosition("select").value_or(Vec2{}));
        window->addChild(tick, 100, "ShareJackpot");
    }

    void showStart(Node& layer, const Next& next) {
        Node* banner = loadLayout("res/halloweenfreespin_start.csb");
        if (!banner) return next();
        writeText(*banner, "freespin_times", std::to_string(result().freespinnum));
        banner->setPosition(layer.size().width / 2, layer.size().height - 550);
        layer.addChild(banner, 20);
        later(kBanner, next);
    }

    void showOffers(Node& layer, const std::vector<FreeSpinOffer>& offers, const Next& next) {
        awaitChoice();
        playSound("sound/halloween_free_spin01.mp3");
        auto* figure = UISpineAnimationMgr::getInstance().createAnimationToParent(
            &layer, {.skeleton = "spine_game_halloween_choosefreespins",
                     .animation = "start",
                     .position = {layer.size().width / 2, layer.size().height / 2},
                     .z = 10});
        if (!figure) return next();
        // Places things by the skeleton's bones, taken relative to the figure; a missing bone
        // gives the figure's own position.
        const auto at = [figure](const std::string& bone) {
            return figure->position() + figure->bonePosition(bone).value_or(Vec2{});
        };
        std::vector<Widget*> buttons;
        for (size_t i = 0; i < offers.size(); ++i) {
            const std::string number = std::to_string(i + 1);
            addText(layer, std::to_string(offers[i].spins), kYellow, at(number), 1, kMiddle, 100);
            // The first offer gets no factor text. The bones for the other factors are x_1, x_2
            // and so on, while those for spins and buttons count from 1 with the first offer.
            if (i > 0) {
                addText(layer, std::to_string(offers[i].factor), kYellow, at("x_" + std::to_string(i)), 1,
                        kMiddle, 100);
            }
            auto* button =
                Button::create("game_scene_halloween_chess_fs_bg_btn.png",
                               "game_scene_halloween_chess_fs_bg_btn_down.png", {}, PictureSource::Frame);
            button->setName("FreeSpins" + number);
            button->setPosition(at("btn" + number));
            layer.addChild(button, 100);
            buttons.push_back(button);
        }
        // offers is copied, because the caller's list is gone by the time of a press. The choice
        // is sent counted from 0.
        letChoose(buttons, "sound/wolf_big_start.mp3", [this, &layer, figure, offers, next](size_t choice) {
            factor_.show(offers[choice].factor);
            takeFreeSpins(offers[choice].spins, &ST_SpinInfo::freespin_times_range_index,
                          static_cast<int>(choice));
            figure->setAnimation(0, "over", false);
            lighten(layer, kCloses);
            later(kCloses, next);
        });
        // The numbers and buttons come when the panels that they lie on are there.
        const auto furnish = [&layer, figure](bool isSeen) {
            for (const Ptr<Node>& child : layer.children())
                child->setVisible(isSeen || child.get() == figure);
        };
        furnish(false);
        // After half a second the opening gives way to the looping breath, and the texts and
        // buttons appear together.
        figure->runAction(act::sequence({act::delay(kOpens), act::call([figure, furnish] {
                                             figure->setAnimation(0, "breath", true);
                                             furnish(true);
                                         })}));
    }

    // Holds the factor from the choice, or from the room when a series is taken up again, for the
    // badge and the closing window.
    WinFactor factor_;
    JackpotBar* bar_ = nullptr;
};

}  // namespace

const Machine kHalloween = {kTheme, makePanel<Slot_Halloween>};
