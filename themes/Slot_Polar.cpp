/*
 * Runs a slot board on which wild symbols fill a bar with coins and money, and snow turns symbols
 * into others. After a stop, specialCardsShow counts the wilds, lets the whirl symbols play, has
 * the snow change the marked cells and calls next at the end of that chain. In free spins the kind
 * that the player picks is kept in kind_, which sets the mirrors, the snow for flying wilds and
 * its timing. buildFeature has to run before the rest, since the other steps use the bar and the
 * mirrors unchecked.
 */
#include <algorithm>
#include <cmath>

#include "common/CommonHelper.h"
#include "engine/Actions.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Modal.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"
#include "themes/Machines.h"
#include "themes/polar/CoinBar.h"
#include "themes/polar/MirrorWindows.h"
#include "themes/polar/SnowShow.h"
#include "themes/shared/FreeSpinChoice.h"
#include "themes/shared/JsonNumber.h"
#include "themes/shared/WildMoneyPanel.h"

using namespace engine;
using Common::CommonHelper;
using skeleton::SkeletonAnimation;

namespace {

constexpr Theme kTheme = {
    .name = "Slot_Polar",
    .rooms = {22},
    .board = {.cell = {220, 220}, .left = -550, .top = 182.5f, .lower = 172.5f, .opensWithoutLast = true},
    .motion = {.brakeRows = 3.25f, .ownFreeStrips = false},
    .flyTo = {.longer = 1.5f, .after = 0},
    .lights =
        {{.name = "polar_m_holdwin_1_%d.png", .pictures = 30, .across = Theme::Light::Middle, .scale = 2}},
    .frame = {.pictures = {"polar_m_winkuang_1_%d.png", 60}},
    .shows = {.opens = Theme::Opens::ByItself},
    .sounds = {.ownFreeSpin = true},
    .sheets =
        "game_scene_polar_chess_#.plist polar_m_collect1_#.plist "
        "polar_m_collect2_#.plist polar_m_holdwin_1_#.plist "
        "polar_m_mirror_breath_#.plist polar_m_mirror_change1_#.plist "
        "polar_m_mirror_change2_#.plist polar_m_mirror_win_#.plist "
        "polar_m_snow1_#.plist polar_m_snow2_#.plist polar_m_winkuang_1_#.plist "
        "polar_m_liangkuang_#.plist polar_m_dianji1_1_#.plist "
        "polar_m_dianji2_1_#.plist polar_m_dianji3_1_#.plist",
    .skeletons =
        "spine_game_polar_choose_freespin spine_game_polar_penguin "
        "spine_game_polar_settlement_freespin spine_bonus_polar_end "
        "spine_bonus_polar_penguin spine_bonus_polar_start",
};

// The money on a wild has the same font, scale and offset whether the symbol was dealt or flew in,
// so the two look alike on the board.
constexpr WildMoneyPanel::Money kMoney = {.dealt = {"slots_polar_freespin.fnt", 0.75f, {0, -80}},
                                          .flown = {"slots_polar_freespin.fnt", 0.75f, {0, -80}},
                                          .wins = "finish_special"};
constexpr const char* kWhite = "slots_polar_freespin.fnt";
constexpr const char* kBlue = "slots_polar_freespin_blue.fnt";
constexpr const char* kWhirl = "11";  // comes when symbols are to change
constexpr float kBigBall = 2;         // of wild symbols that fly, to the others'
constexpr Vec2 kMiddle = {0.5f, 0.5f};

// Wild symbols fill a bar that leads to the penguins. Others come in the snow, in free spins as the player
// has chosen.
class Slot_Polar : public WildMoneyPanel {
  public:
    Slot_Polar(const Theme& theme, const ST_RoomInfo& room) : WildMoneyPanel(theme, room, kMoney) {}

    bool isBonusOnChess() const override { return true; }

    // Darkens the stage, plays an opening figure and then opens the bonus game, handing over on to
    // it. Coins and money go back to zero and the bar is redrawn just before the scene changes, so
    // the bar is empty when the player comes back.
    void startBonusGame(Next over) override {
        auto* curtain = darkStage();
        playSound("sound/polar_bonus_box.mp3");
        const auto goToBonus = [this, curtain, over] {
            curtain->removeFromParent();
            coins_ = 0;
            money_ = 0;
            showCoins();
            openOverScene("PolarBonusGame", over);
        };
        auto* figure = UISpineAnimationMgr::getInstance().createAnimationToParent(
            curtain, {.skeleton = "spine_bonus_polar_start",
                      .animation = "finish",
                      .position = {curtain->size().width / 2, curtain->size().height / 2},
                      .onComplete = [goToBonus](SkeletonAnimation*, int) { goToBonus(); }});
        // Without a figure onComplete would never come and the bonus game would not open, so go
        // there at once.
        if (!figure) return goToBonus();
        // The events inside the animation time the extras: "over" fades the parts, "finish" writes
        // the text, and other names do nothing.
        figure->onEvent([this, figure](int, const std::string& event) {
            if (event == "over") fadeParts(*figure, 0.3f);
            if (event != "finish") return;
            const int most = static_cast<int>(numberIn(room().room_special_info_json_data, "max_bet", 1));
            const std::string words =
                "Choose penguin friends to \n  multiply your wins up to" + std::to_string(most) + " !";
            // A figure that has no such bone gets the text at its own origin.
            addText(*figure, words, "slots_white.fnt", figure->bonePosition("text_bz").value_or(Vec2{}), 0.2f)
                ->setAlign(Align::Center);
        });
    }

    // The figure passes through three animations. The first plays once, "breath" loops while the
    // buttons wait, and "over", set by the choice in offerKinds, plays once and leads to next. A
    // completed round of "breath" matches neither check in onComplete, so it changes nothing.
    void freeSpinStartUIHandle(Node& layer, Next next) override {
        playFreeSpinSounds();
        auto* figure = UISpineAnimationMgr::getInstance().createAnimationToParent(
            &layer, {.skeleton = "spine_game_polar_choose_freespin",
                     .animation = "start",
                     .position = {layer.size().width / 2, layer.size().height / 2},
                     .z = 20,
                     .onComplete = [this, next](SkeletonAnimation* it, int) {
                         if (it->currentAnimation() == "over") next();
                         if (it->currentAnimation() != "start") return;
                         it->setAnimation(0, "breath", true);
                         offerKinds(*it);
                     }});
        // No animation means no callback, so the game has to be sent on from here.
        if (!figure) next();
    }

    void freeSpinEndUIHandle(Node& layer, Next next) override {
        // The mirrors turn plain when the figure has finished, and before next lets the game go
        // on.
        auto* figure = playOnDark(layer, "spine_game_polar_settlement_freespin", "finish", [this, next] {
            mirrors_->switchMirrorState(MirrorWindows::Plain, false);
            next();
        });
        if (!figure) return next();
        playSound("sound/polar_fs_win.mp3");
        playSound("sound/free_spin.mp3");
        figure->onEvent([this, figure](int, const std::string& event) {
            // A number stays for 1.8 seconds and fades for 0.2, so it is gone 2 seconds after the
            // event that wrote it.
            const auto write = [figure](double number, const char* font, Vec2 place) {
                addText(*figure, CommonHelper::WholeDigitsText(number), font, place, 0.3f)
                    ->runAction(act::sequence({act::delay(1.8f), act::fadeOut(0.2f)}));
            };
            if (event == "money") write(result().freespin_money, kWhite, {10.67f, 294});
            if (event == "num") write(result().freespin_num_all, kBlue, {20.4f, -7});
        });
    }

  protected:
    void buildFeature() override {
        bar_ = make<CoinBar>();
        bar_->setPosition(0, 31);
        addChild(bar_, 2);
        // The count is stored with the room, but the money comes from the data of the last spin.
        // Both must be read before showCoins, which draws the two together.
        coins_ = room().collect_bonus_num;
        money_ = numberIn(room().last_spin_result_json_data, "wild_coins_sum", 0);
        showCoins();
        mirrors_ = make<MirrorWindows>();
        mirrors_->setPosition(0, centreOf({0, 1}).y);
        addChild(mirrors_, 1);
        const bool isInSeries = room().free_spin_num > 0 || room().freespin_num_all > 0;
        // During a series the type of the room is taken as it is. Outside one, a value above Plain
        // is lowered to Plain, so the mirrors don't open in a kind beyond it.
        kind_ = isInSeries ? room().freespin_type : std::min<int>(room().freespin_type, MirrorWindows::Plain);
        mirrors_->switchMirrorState(kind_, false);
    }

    // The snow starts now, but flyToWild brings the wilds in later. Both go by kind_, so the
    // symbols and the snow keep the same time.
    void flyToBegins(const std::vector<Cell>& cells) override {
        letItSnow(*this, stage(Stage::Frames), kind_, placesOf(cells), kBigBall);
    }

    void flyToWild(Cell cell, int symbol) override {
        // Inside the delayed step the base class is named in full. A bare flyToWild would call
        // this override again and start one delay after another without end.
        later(snowTimes(kind_).turns, [=, this] {
            puff(stage(Stage::Frames), centreOf(cell));
            WildMoneyPanel::flyToWild(cell, symbol);
        });
    }

    // Collects from the wilds and passes next on to changeToCardShow. The wait is the longest of
    // the symbol animations, not their sum, because they run side by side.
    void specialCardsShow(Next next) override {
        const int before = coins_;
        float seconds = 0;
        bool isOver = true;
        eachCell([&](Cell cell, const ST_ResultCardInfo& card) {
            const ST_CardInfo* symbol = symbolAt(cell);
            // This has to stand before the return below: a card that changes is passed over there,
            // yet it must still mark the show as unfinished.
            if (card.changeto >= 0 || (symbol && symbol->game_pic_suf == kWhirl)) isOver = false;
            if (!symbol || card.changeto >= 0 || card.flyto >= 0) return;
            if (symbol->symboltype == CARD_WILD) seconds = std::max(seconds, collect(cell, card));
        });
        tellWin();
        if (isOver) checkCanSkipResultShow();
        // The count of coins is compared, not the seconds, because an animation of length 0 would
        // still have added a coin that the bar must show.
        if (coins_ == before) return changeToCardShow(next);
        showCoins();
        // The argument is true once the bar is full: with 20 needed, 20 coins give true and 19
        // give false.
        bar_->flash(coins_ >= room().collectnumrequied);
        endShow(seconds, [this, next] { changeToCardShow(next); });
    }

  private:
    std::vector<Vec2> placesOf(const std::vector<Cell>& cells) const {
        std::vector<Vec2> places;
        for (const Cell cell : cells)
            places.push_back(centreOf(cell));
        return places;
    }

    // --- the bar
    void showCoins() {
        // At least 1, so a room that needs 0 coins causes no division by zero. With 5 coins of 20
        // the bar gets 0.25. The share is not capped here.
        const int needed = std::max(1, room().collectnumrequied);
        bar_->show(static_cast<float>(coins_) / static_cast<float>(needed), money_);
    }

    // Returns the seconds that it takes.
    float collect(Cell cell, const ST_ResultCardInfo& card) {
        // The return comes before the counters change, so a hidden cell adds neither a coin nor
        // money.
        if (!reel(cell.reel).cardAt(cell.row)->sprite->visible()) return 0;  // a tall one plays already
        auto* figure = playSymbol(cell, animationOf(cell, Show::AllLines));
        if (!figure) return 0;
        ++coins_;
        // The fraction is dropped for every coin before the sum: two values of 12.75 add 24, not
        // 25.
        money_ += std::trunc(CommonHelper::String2Double(card.extra_value));
        UISpriteFrameAnimationMgr::getInstance().create(
            figure,
            {.format = "polar_m_liangkuang_%d.png", .end = 12, .name = "CardCollect", .start = 1, .z = 14});
        return figure->animationSeconds(figure->currentAnimation());
    }

    // --- symbols that change
    void changeToCardShow(const Next& next) {
        // Only whirls that stay as they are play here. One whose own card changes or flies is
        // taken out, as those cards have shows of their own.
        auto whirls = cellsOf(kWhirl);
        std::erase_if(whirls,
                      [this](Cell cell) { return dealt(cell).changeto >= 0 || dealt(cell).flyto >= 0; });
        if (whirls.empty()) return changeToCheck(next);
        endShow(playSymbols(whirls, Show::Feature), [this, next] { changeToCheck(next); });
    }

    void changeToCheck(const Next& next) {
        const auto cells = changingCells();
        if (cells.empty()) return next();
        // The kind follows from the pattern of the changing cells, not from kind_, which belongs
        // to the free spins.
        const int kind = kindOf(cells);
        playSound("sound/polar_efc_start.mp3");
        letItSnow(*this, stage(Stage::Frames), kind, placesOf(cells));
        mirrors_->switchMirrorState(kind, true);
        // Both timers start here and take their times from the same kind. The first puffs over the
        // cells and swaps the symbols; the second turns the mirrors plain and ends the chain. The
        // cells are copied, since this method has returned by then.
        later(snowTimes(kind).turns, [this, cells] {
            for (const Cell cell : cells)
                puff(stage(Stage::Frames), centreOf(cell));
            changeSymbols();
        });
        later(snowTimes(kind).over, [this, next] {
            mirrors_->switchMirrorState(MirrorWindows::Plain, false);
            next();
        });
    }

    // Three of one reel, a square of four, or anything else. They come reel by reel.
    static int kindOf(const std::vector<Cell>& cells) {
        int kind = MirrorWindows::Blizzard;
        size_t before = 0;  // cells of the reel to the left
        // A pass takes one run of cells that share a reel, so the cells of a reel must stand next
        // to each other in the list.
        for (size_t first = 0, end = 0; first < cells.size(); first = end) {
            while (end < cells.size() && cells[end].reel == cells[first].reel)
                ++end;
            const size_t count = end - first;
            // Two pairs make a square if they start in the same row of neighbouring reels. For
            // reels 1 and 2 with rows 0 and 1, the second pass has count 2, before 2 and end 4,
            // both pairs start in row 0, and 2 is 1 + 1.
            const bool isSquare = count == 2 && before == 2 && end == 4 && cells[0].row == cells[first].row &&
                                  cells[first].reel == cells[0].reel + 1;
            if (count == 3) kind = MirrorWindows::Penguin;
            if (isSquare) kind = MirrorWindows::Snowball;
            before = count;
        }
        // Three on one reel count only when they are alone. With a fourth cell on another reel the
        // size is 4, and the kind falls back to Blizzard.
        return kind == MirrorWindows::Penguin && cells.size() != 3 ? MirrorWindows::Blizzard : kind;
    }

    // --- the kinds of free spins
    void offerKinds(SkeletonAnimation& figure) {
        struct Place {
            Vec2 button, spins;
        };
        // One row for a button, from left to right: where it stands, and where its number of spins
        // is written.
        constexpr Place kPlaces[] = {{{-491.8f, -279.8f}, {-496.1f, -133.4f}},
                                     {{0.42f, -281.1f}, {-6.4f, -133.4f}},
                                     {{498.8f, -279.8f}, {492, -133.4f}}};
        std::vector<Widget*> buttons;
        for (const Place& place : kPlaces) {
            auto* button =
                Button::create("game_scene_polar_chess_freespins_btn_up.png",
                               "game_scene_polar_chess_freespins_btn_down.png", {}, PictureSource::Frame);
            // The size is read before push_back, so the names run from FreeSpins1 to FreeSpins3,
            // in step with the kinds.
            button->setName("FreeSpins" + std::to_string(buttons.size() + 1));
            button->setPosition(place.button);
            figure.addChild(button, 100);
            buttons.push_back(button);
            Label* spins = addText(figure, std::to_string(result().freeSpin_cur), kWhite, place.spins, 0.5f,
                                   kMiddle, 100);
            spins->setOpacity(0);
            spins->runAction(act::fadeIn(0.5f));
        }
        letChoose(buttons, "sound/polar_fs_tap.mp3", [this, &figure](size_t choice) {
            // Choices count from 0 and kinds from 1, so the left button gives kind 1. It is set
            // first because the two calls below pass it on.
            kind_ = static_cast<int>(choice) + 1;
            takeFreeSpins(result().freeSpin_cur, &ST_SpinInfo::free_spin_type, kind_);
            mirrors_->switchMirrorState(kind_, false);
            // The end of this animation calls next in freeSpinStartUIHandle; without it the game
            // would stay at the choice.
            figure.setAnimation(0, "over", false);
            lighten(*figure.parent(), figure.animationSeconds("over"));
            fadeParts(figure, 0.2f);
        });
    }

    // Null until buildFeature has made them, as is mirrors_.
    CoinBar* bar_ = nullptr;
    MirrorWindows* mirrors_ = nullptr;
    int coins_ = 0;                   // collected
    double money_ = 0;                // on them
    int kind_ = MirrorWindows::None;  // of the free spins
};

}  // namespace

const Machine kPolar = {kTheme, makePanel<Slot_Polar>};
