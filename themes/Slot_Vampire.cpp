/*
 * Runs a machine that switches between day and night. Drops of blood add up in blood_, and when
 * free spins start that count decides between a choice of three kinds and the night. kind_ then
 * steers the reel strips, the bar and the sky until the series ends. The bar has two meanings: by
 * day it shows the blood gathered, at night the spins left. Wins can also be multiplied through a
 * pick among gargoyles, after which only the part not yet shown is added.
 */
#include <algorithm>

#include "common/CommonHelper.h"
#include "engine/Actions.h"
#include "engine/Director.h"
#include "engine/Widgets.h"
#include "net/MoneyPool.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Modal.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"
#include "themes/Machines.h"
#include "themes/shared/FreeSpinChoice.h"
#include "themes/vampire/GargoylePick.h"
#include "themes/vampire/NightBar.h"

using namespace engine;
using Common::CommonHelper;
using skeleton::SkeletonAnimation;

namespace {

constexpr Theme kTheme = {
    .name = "Slot_Vampire",
    .rooms = {19},
    .board = {.cell = {279, 174}, .left = -700, .top = 409, .rows = 4, .hidden = 3},
    .motion = {.spring = 13.5f, .brakeRows = 4},
    .lights = {{.name = "vampire_m_holdwin01_%d.png",
                .pictures = 30,
                .across = Theme::Light::Middle,
                .height = 1,
                .anchor = 1,
                .scale = 1.536f,
                .shift = {0, 100}}},
    .frame = {.pictures = {"vampire_m_kuang01_%d.png", 30}},
    .shows = {.opens = Theme::Opens::ByItself},
    .sheets =
        "spine_game_vampire_freespins#.plist spine_game_vampire_specialspins#.plist "
        "game_scene_vampire_chess_#0.plist vampire_m_changewild01_#0.plist "
        "vampire_m_exp01_#0.plist vampire_m_exp02_#0.plist vampire_m_kuang01_#0.plist "
        "vampire_m_cyfs_blue01_#0.plist vampire_m_cyfs_green01_#0.plist "
        "vampire_m_cyfs_red01_#0.plist vampire_m_shixiangguismoke01_#0.plist "
        "vampire_m_holdwin01_#0.plist",
    .skeletons =
        "spine_game_vampire_bg spine_game_vampire_blood "
        "spine_game_vampire_specialspins spine_game_vampire_freespins",
};

constexpr int kNightSpins = 4;            // the server's number for this kind of free spins
// As long as a card of slideIn takes: 1 second to move and twice 1.8333334 to wait make about
// 4.6667. Change them together, or the spins start too early or too late.
constexpr float kNightShow = 4.6666665f;  // seconds
constexpr Vec2 kMiddle = {0.5f, 0.5f};

// One free spin offer on the board; its button, number and animation share the same x.
struct Kind {
    float x;  // on the board
    const char* frames;
};
// The order counts: the index plus one is the kind that is sent and also the number in the
// button's picture, so these are kinds 1 to 3, below kNightSpins.
constexpr Kind kKinds[] = {{150, "vampire_m_cyfs_blue01_%d.png"},
                           {475, "vampire_m_cyfs_green01_%d.png"},
                           {800, "vampire_m_cyfs_red01_%d.png"}};

// Blood fills a bar. Once it is full the next free spins are played at night, when two more symbols are wild;
// by day the player chooses their kind.
class Slot_Vampire : public SpinPanel {
  public:
    using SpinPanel::SpinPanel;

    // Brings the panel in line with the room's data, also in the middle of a series. If the room
    // is not found, everything stays as it was.
    void updateData() override {
        const ST_RoomInfo* now = findRoom(room().room_id);
        if (!now) return;
        blood_ = now->collect_freespin_num_already;
        // Either count is enough, so a series with no spins left but a total still set keeps its
        // kind.
        const bool isInSeries = now->free_spin_num > 0 || now->freespin_num_all > 0;
        kind_ = isInSeries ? now->freespin_type : 0;
        if (kind_ != kNightSpins) return showBlood();
        // Has to be set before showNightLeft, which divides by it.
        nightSpins_ = now->freespin_num_all;
        turnSky("day_to_night");
        bar_->showNight(nightSpins_);
        showNightLeft(now->free_spin_num);
    }

    void freeSpinStartUIHandle(Node& layer, Next next) override {
        SoundMgr::getInstance().playMusic("sound/vampire_win_bgm.mp3");
        playSound("sound/vampire_free_spin.mp3");
        // The max keeps a required count of 0 from meaning a full bar: with no blood, 0 is less
        // than 1 and the player gets the choice.
        blood_ < std::max(1, room().collectnumrequied) ? showKinds(layer, next) : goNight(layer, next);
    }

    void freeSpinEndUIHandle(Node& layer, Next next) override {
        // Must come before kind_ is cleared, since kind_ tells whether there is a night to end.
        if (kind_ == kNightSpins) goDay();
        kind_ = 0;
        playSound("sound/vampire_spin_over.mp3");
        auto* figure = UISpineAnimationMgr::getInstance().createAnimationToParent(
            &layer, {.skeleton = "spine_game_vampire_freespins",
                     .animation = "start",
                     .then = "breath",
                     .position = {layer.size().width / 2, layer.size().height / 2},
                     .z = 20});
        // The figure's button is what goes on to the next step; without a figure nobody could
        // press it, so go on at once.
        if (!figure) return next();
        playSound("sound/free_spin.mp3");
        figure->onEvent([this, figure, next](int, const std::string& event) {
            // Events count during "start" alone. One that came in "breath" would add its number or
            // the button a second time.
            if (figure->currentAnimation() == "start") addResult(*figure, event, next);
        });
    }

    void resultMultipleSelectUIHandle(Next next) override {
        // What a series has won is told with all factors.
        const bool isSeries = result().freespin_num_all > 0 || result().freespinnum > 0;
        // A win of 0 makes the extra 0 whatever the factor is, so nothing is added twice for a
        // series.
        pickFactor(isSeries ? 0 : room().last_spin_info.oneTimeGainMoney, next);
    }

  protected:
    void buildFeature() override {
        const float middle = -Director::instance().windowSize().height / 2;
        // The sky rests in a looping "breath" animation. turnSky plays a change once, and its end
        // leads to the loop of the new time of day.
        sky_ = UISpineAnimationMgr::getInstance().createAnimationToParent(
            this, {.skeleton = "spine_game_vampire_bg",
                   .animation = "day_breath",
                   .loop = true,
                   .position = {0, middle},
                   .z = -1,
                   .onComplete = [](SkeletonAnimation* sky, int) {
                       if (sky->currentAnimation() == "day_to_night")
                           sky->setAnimation(0, "night_breath", true);
                       if (sky->currentAnimation() == "night_to_day")
                           sky->setAnimation(0, "day_breath", true);
                   }});
        bar_ = make<NightBar>();
        addChild(bar_, 5);
    }

    // By day, by night and for each kind that the player may choose.
    size_t stripsFor(bool) const override {
        // A strip set is found by two numbers: the state and, for a chosen kind, that kind. Kind 3
        // looks for state 1 with 3, the night for state 2 with 1, and ordinary spins for state 0
        // with 1.
        const int state = kind_ == kNightSpins ? 2 : kind_ > 0 ? 1 : 0;
        const auto& sets = room().spinshowsequence_all;
        const auto own = std::find_if(sets.begin(), sets.end(), [&](const ST_SpinShowSequcence& set) {
            return set.spinspiale == state && set.spialehavetape == (state == 1 ? kind_ : 1);
        });
        // Falls back to the first set if none fits.
        return own == sets.end() ? 0 : static_cast<size_t>(own - sets.begin());
    }

    // Only a choice that waits needs the board that it belongs to.
    bool opensOnLastResult() const override { return room().last_spin_info.is_need_select_mul; }

    // Lines of the symbols that hasTurn leaves out are not drawn either.
    bool isLineShown(const ST_ResultLine_V2& line) const override {
        return hasTurn(line) && SpinPanel::isLineShown(line);
    }
    bool hasTurn(const ST_ResultLine_V2& line) const override {
        // A symbol that the room does not list keeps its turn.
        const ST_CardInfo* symbol = findSymbol(room(), line.wincard);
        return !symbol || (symbol->game_pic_suf != "blood" && symbol->game_pic_suf != "6");
    }

    void resultArrives() override {
        if (kind_ != kNightSpins) return;
        // The number counts one more than the result has left, but the filling does not: with 3
        // left of 8 the bar gets the number 4 and is filled to 3/8.
        bar_->count(result().freespinnum + 1);
        showNightLeft(result().freespinnum);
    }

    // Plays the blood drops and then moves the bar. It bursts after 1/6 second, fills after about
    // 1.63 and the show ends after about 1.67, so the new level is set before the next step.
    void specialCardsShow(Next next) override {
        const auto drops = cellsOf("blood");
        if (drops.empty()) {
            checkCanSkipResultShow();
            return next();
        }
        for (const Cell cell : drops) {
            // A drop whose animation does not play is not counted.
            if (!playSymbol(cell, dealt(cell).mapstopani)) continue;
            ++blood_;
            playSound("sound/game_scene_vampire_blood.mp3");
        }
        playSound("sound/vampire_win_more.mp3");
        later(1.0f / 6, [this] { bar_->burst(); });
        later(1.0f / 6 + 1.4666667f, [this] {
            // At night the bar shows the spins left, so the blood is counted but not drawn.
            if (kind_ != kNightSpins) showBlood();
        });
        endShow(1.0f / 6 + 1.5f, std::move(next));
    }

    void allLinesDone(Next next) override {
        result().is_need_select_mul ? pickFactor(result().oneTimeGainMoney, next) : next();
    }

  private:
    void turnSky(const char* animation) {
        // The sky is missing if its skeleton could not be created. The animation must not loop, as
        // its end starts the breathing one.
        if (sky_) sky_->setAnimation(0, animation, false);
    }
    void showBlood() {
        // The division is done in floats, so 6 of 10 gives 0.6 and not 0; the max guards against a
        // required count of 0.
        bar_->fill(static_cast<float>(blood_) / static_cast<float>(std::max(1, room().collectnumrequied)));
    }
    void showNightLeft(int spins) {
        bar_->fill(static_cast<float>(spins) / static_cast<float>(std::max(1, nightSpins_)));
    }

    // --- free spins by day
    void showKinds(Node& layer, const Next& next) {
        awaitChoice();
        const Size screen = layer.size();
        auto* board = ImageView::create("game_scene_vampire_chess_freespins_bg.png", PictureSource::Frame);
        // The board waits one screen height above its place: with a height of 1000 it starts at
        // 1500 and comes down to 500.
        board->setPosition(screen.width / 2, screen.height * 1.5f);
        board->runAction(act::backOut(act::moveBy(1, {0, -screen.height})));
        layer.addChild(board, 20);
        const auto& spins = room().relatedfreetimes;
        std::vector<Widget*> buttons;
        // Stops at the shorter list, so every button has both a look and a number of spins.
        for (size_t i = 0; i < std::min(std::size(kKinds), spins.size()); ++i) {
            const std::string number = std::to_string(i + 1);
            UISpriteFrameAnimationMgr::getInstance().create(board, {.format = kKinds[i].frames,
                                                                    .end = 31,
                                                                    .forever = true,
                                                                    .position = {kKinds[i].x, 0},
                                                                    .anchor = {0.5f, 0},
                                                                    .z = 30,
                                                                    .scale = 1.444});
            const std::string picture = "game_scene_vampire_chess_freespins_chess_btn" + number;
            auto* button =
                Button::create(picture + "_up.png", picture + "_down.png", {}, PictureSource::Frame);
            button->setName("FreeSpins" + number);
            button->setPosition(kKinds[i].x, 85);
            board->addChild(button, 2);
            buttons.push_back(button);
            Label* text = addText(*board, std::to_string(spins[i]), "slots_vampire_blackblue.fnt",
                                  {kKinds[i].x, 225}, 0.5f, kMiddle, 3);
            text->setOpacity(0);
            text->runAction(act::sequence(
                {act::delay(0.5f), act::spawn({act::moveBy(0.5f, {0, 50}), act::fadeIn(0.5f)})}));
        }
        // With nothing to choose from no press could ever come, so go on at once.
        if (buttons.empty()) return next();
        letChoose(buttons, "sound/vampire_spin_start.mp3",
                  [this, &layer, board, next, height = screen.height](size_t choice) {
                      // The board changes parents below. Without this reference, removing it from
                      // the first could destroy it before the second takes it.
                      const Ptr<Node> kept = board;  // its buttons hold this: it must not hold the board
                      kind_ = static_cast<int>(choice) + 1;
                      // The server is told the same kind that the panel keeps; the first button,
                      // choice 0, gives kind 1.
                      takeFreeSpins(room().relatedfreetimes[choice], &ST_SpinInfo::free_spin_type, kind_);
                      // The spins begin while the board still leaves.
                      auto* shade = dim(*layer.parent(), 200, layer.zOrder());
                      kept->removeFromParent();
                      // The shade hangs on the layer's parent, so the board can finish leaving
                      // even if the layer goes. It removes itself after the fade and takes the
                      // board along.
                      shade->addChild(kept);
                      shade->runAction(act::sequence({act::fadeOut(1), act::removeSelf()}));
                      kept->runAction(act::backOut(act::moveBy(1, {0, height})));
                      next();
                  });
    }

    // --- and at night
    void goNight(Node& layer, const Next& next) {
        // An action still running on the layer could change its opacity again.
        layer.stopAllActions();
        layer.setOpacity(0);
        kind_ = kNightSpins;
        // The night uses up the blood, so the bar starts empty when day returns.
        blood_ = 0;
        // The result gives the total here, while updateData takes it from the room. It is the
        // whole that showNightLeft measures against.
        nightSpins_ = result().freeSpin_cur;
        turnSky("day_to_night");
        bar_->showNight(nightSpins_);
        bar_->fill(1);
        const Size screen = layer.size();
        dim(*this, 200, 99)->runAction(act::sequence({act::delay(kNightShow), act::removeSelf()}));
        slideIn("7", "wild3", -300, screen.height);
        slideIn("8", "wild2", 300, screen.height);
        later(kNightShow, next);
    }

    // A symbol that turns into a wild one.
    void slideIn(const std::string& symbol, const std::string& wild, float x, float height) {
        constexpr float kWaits = 1.8333334f;
        const std::string picture = "game_scene_vampire_chess_";
        auto* card = ImageView::create(picture + symbol + ".png", PictureSource::Frame);
        // Starts half a screen above the panel's origin and ends at 100 - height / 2, where the
        // flash appears: with a height of 1080 it goes from 540 to -440.
        card->setPosition(x, height / 2);
        addChild(card, 100);
        const auto flash = [this, x, height] {
            // One layer above the card, which changes its picture only kWaits after the flash
            // began.
            UISpriteFrameAnimationMgr::getInstance().create(this, {.format = "vampire_m_changewild01_%d.png",
                                                                   .end = 55,
                                                                   .start = 1,
                                                                   .position = {x, 100 - height / 2},
                                                                   .z = 101,
                                                                   .scale = 1.5});
        };
        card->runAction(act::sequence({act::moveBy(1, {0, 100 - height}), act::call(flash),
                                       act::delay(kWaits), act::call([card, name = picture + wild + ".png"] {
                                           card->setPicture(name, PictureSource::Frame);
                                       }),
                                       act::delay(kWaits), act::removeSelf()}));
    }

    // Leaves kind_ to the caller and the level of the bar to the button in addResult.
    void goDay() {
        playSound("sound/game_scene_vampire_collect_start.mp3");
        turnSky("night_to_day");
        bar_->endNight();
    }

    // --- their end
    void addResult(SkeletonAnimation& figure, const std::string& event, const Next& next) {
        // Places a number where the bone is at the time of the event; it does not follow the bone
        // later. If there is no such bone it goes to the figure's origin, plus the shift.
        const auto addNumber = [&](const char* prefix, const char* bone, Vec2 shift, float scale,
                                   double value) {
            auto* number = KivLabel::create(prefix);
            number->setString(CommonHelper::ClipFloatString(CommonHelper::Double2String(value), 0));
            number->setAnchor(kMiddle);
            number->setScale(scale);
            number->setPosition(figure.bonePosition(bone).value_or(Vec2{}) + shift);
            figure.addChild(number, 100);
        };
        if (event == "coin")
            addNumber("spine_game_vampire_freespins_num1_", "coin_bz", {}, 1, result().freespin_money);
        if (event == "num")
            addNumber("spine_game_vampire_freespins_num2_", "num_bz", {0, 20}, 1.5f,
                      result().freespin_num_all);
        // The button comes with the last of the three events handled here, so the series cannot be
        // closed before "ok".
        if (event != "ok") return;
        const std::string picture = "spine_game_vampire_freespins_btn_up.png";
        auto* button = Button::create(picture, picture, picture, PictureSource::Frame);
        button->setName("FreeSpinsOver");
        button->setPosition(0, -300);
        figure.addChild(button, 100);
        onPressed(*button, [this, button, &figure, next] {
            // Comes first, so that a second press cannot start the ending again and call next
            // twice.
            button->setTouchable(false);
            figure.setAnimation(0, "over", false);
            const float seconds = figure.animationSeconds("over");
            lighten(*figure.parent(), seconds);
            fadeParts(figure, seconds);
            // After a night blood_ was reset, so this also takes the bar from spins back to blood.
            showBlood();
            // Waits a little longer than the animation and the fades, which all take the same
            // time.
            figure.runAction(act::sequence({act::delay(seconds + 0.1f), act::call(next)}));
        });
    }

    // --- a win that is multiplied; the room has shown it already
    void pickFactor(double win, const Next& next) {
        // A negative index is taken as 0. One past the end of the list gives a factor of 1 and so
        // no extra.
        const auto won = static_cast<size_t>(std::max(0, result().select_index));
        const GargoylePick pick = {result().multiply_info, won};
        const int factor = won < pick.factors.size() ? pick.factors[won] : 1;
        // The win itself was shown before, so only the rest is added: a win of 500 with a factor
        // of 5 gives 500 * 4 = 2000 more.
        dropGargoyles(*this, pick, [this, extra = win * (factor - 1), next] {
            bookExtraWin(extra);
            postMoney(MONEY_JACKPOT, 1);
            sendMessage(Common::LOCAL_GAME_MULTIPLY_DISPLAY_OVER, kCurrentRoom);
            // Who comes back to a series has been told all of it.
            if (extra > 0) later(0.5f, [this] { sendMessage(Common::LOCAL_GAME_UPDATET_WINMONEY); });
            // Runs with or without an extra, 2 seconds after the message about the money if there
            // is one.
            later(2.5f, next);
        });
    }

    // May stay null, which turnSky checks.
    SkeletonAnimation* sky_ = nullptr;
    NightBar* bar_ = nullptr;
    // Counted up here drop by drop; updateData replaces it with the room's number.
    int blood_ = 0;  // gathered towards the night
    // The length of the night, by which the bar's filling is measured.
    int nightSpins_ = 0;
    int kind_ = 0;  // of the free spins that run: the chosen one, or kNightSpins
};

}  // namespace

const Machine kVampire = {kTheme, makePanel<Slot_Vampire>};
