/*
 * Runs a slot with a bar that gathers bottles and a pot that is paid out when the result says so.
 * buildFeature makes the bar and two badges, and updateData refills them from the room. After a
 * spin, specialCardsShow chains three shows: a fairy changes symbols, the bottles fly to the bar,
 * and the pot is paid; a show with nothing to do passes control on at once. The shows run on fixed
 * times, so their constants have to fit together.
 */
#include "common/CommonHelper.h"
#include "engine/Actions.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"
#include "themes/Machines.h"
#include "themes/shared/GatherBar.h"
#include "themes/shared/WildMoneyPanel.h"

using namespace engine;
using Common::CommonHelper;

namespace {

constexpr Theme kTheme = {
    .name = "Slot_Flower",
    .rooms = {15},
    .board = {.cell = {250, 185}, .left = -620, .top = 405, .rows = 4, .hidden = 3},
    .motion = {.speed = -4000, .freeSpeed = -4000, .spring = 30, .brakeRows = 4},
    .flyTo = {.longer = 3, .lightsUp = true},
    .lights = {{.name = "flower_m_holdwin01_%d.png",
                .pictures = 30,
                .start = 1,
                .across = Theme::Light::Middle,
                .scale = 2.2216f}},
    .frame = {.pictures = {"flower_m_winkuang01_%d.png", 29, 1}},
    .shows = {.moneyLine = Theme::MoneyLine::InTurn, .opens = Theme::Opens::AfterSpecialShow},
    .sounds = {.ownFreeSpin = true, .ownMoreSpin = true},
    .sheets =
        "flower_m_winkuang01_#0.plist game_scene_flower_chess_#0.plist "
        "flower_m_holdwin01_#0.plist flower_m_changwild01_#0.plist "
        "flower_m_collect01_#0.plist",
    .bonusSheets =
        "FlowerBonusGameScene0.plist flower_b_get01_#.plist "
        "flower_m_changwild01_#.plist",
    .skeletons = "spine_game_flower_fairy spine_game_flower_collect",
};

constexpr int kBottle = 16;  // the symbol that is gathered
constexpr const char* kFont = "slots_flower_yellow.fnt";
constexpr GatherBar::Look kBar = {.back = "game_scene_flower_chess_jindutiao_bg.png",
                                  .bar = "game_scene_flower_chess_jindutiao.png",
                                  .barPlace = {0.5f, 2.0f / 3},
                                  .barAnchor = 0.5f,
                                  .icon = "game_scene_flower_chess_shouji.png",
                                  .iconPlace = {0, 0.5f},
                                  .iconShift = {-11, 15},
                                  .thing = "game_scene_flower_chess_10.png"};
constexpr Vec2 kBarPlace = {-70, -160};

// Seconds, from the beginning of each show.
constexpr float kFairyTouches = 2.5f, kFairyChanges = 4.9666667f, kFairyShow = 5.4666667f;
// Bottles land 1 second into a show of 2.5, before potIsPaid can empty the bar. A flight longer
// than the show would let a bottle arrive after the reset.
constexpr float kFlight = 1, kBottleShow = 2.5f, kPotShow = 5.3333335f;

// Bottles fill a bar, which pays what the machine has saved up. Wild symbols fly onto the board, and a fairy
// turns others into them.
class Slot_Flower : public SpinPanel {
  public:
    using SpinPanel::SpinPanel;

    void updateData() override {
        if (const ST_RoomInfo* now = findRoom(room().room_id)) showSaved(*now);
    }

  protected:
    void buildFeature() override {
        bar_ = make<GatherBar>(kBar, room().collectnumrequied);
        bar_->setPosition(kBarPlace);
        addChild(bar_, 100);
        bottles_ = addBadge(bar_->icon(), "game_scene_flower_chess_shouji_btn.png",
                            {bar_->icon().size().width / 2, 0}, 0.12f);
        auto& back = *bar_->childByName("ProcessBg");
        pot_ = addBadge(back, "game_scene_flower_chess_shuzi_btn.png",
                        {back.size().width + 70, back.size().height / 2}, kPotScale);
        // Comes last, because it writes to the bar and to both labels.
        showSaved(room());
    }

    bool paysAlone(const ST_ResultCardInfo& card) const override { return isMoneyWild(room(), card); }

    void flyToWild(Cell cell, int symbol) override {
        const ST_CardInfo* known = findSymbol(room(), symbol);
        const int length = known ? known->length : 1;
        // Counts the rows from this cell to the middle of the symbol. With length 3 and rowsBelow
        // 0, (3 - 1) / 2 - 0 = 1 row, so the flash lies 185 + 40 = 225 higher; with rowsBelow 2 it
        // is -1 row, and the flash lies 145 lower.
        const float rows = static_cast<float>(length - 1) / 2 - static_cast<float>(rowsBelow(cell, symbol));
        const float up = length > 1 ? cellSize().height * rows + 40 : 0;
        flash(stage(Stage::Frames), centreOf(cell) + Vec2{0, up}, 74, 1.84);
        // The base class's step waits until the flash is under way, so that the flash covers the
        // change.
        later(0.2666667f, [=, this] {
            SpinPanel::flyToWild(cell, symbol);
            auto* figure = playSymbol(cell, "0");
            if (!figure) return;
            figure->setOpacity(0);
            figure->runAction(act::fadeIn(0.1666667f));
            endShow(figure->animationSeconds("0"), [] {});
        });
    }

    void specialCardsShow(Next next) override {
        // Flashes from flyToWild and from fairyComes carry the same name, so the old ones are
        // cleared here before the fairy adds hers.
        UISpriteFrameAnimationMgr::getInstance().eraseAnimateWithPreStr(kFlash);
        // Shows the same list of sums from which potIsPaid books its win.
        showPot(result().accumulate_money);
        fairyComes([=, this] { bottlesFly([=, this] { potIsPaid(next); }); });
    }

  private:
    static constexpr const char* kFlash = "WildCardFrame";
    static constexpr float kPotScale = 0.25f, kPotRoom = 190;

    // Returns the label and not the picture around it, since the callers change the text later.
    // The text is empty until showSaved fills it.
    static Label* addBadge(Node& parent, const char* picture, Vec2 place, float scale) {
        auto* badge = ImageView::create(picture, PictureSource::Frame);
        badge->setPosition(place);
        parent.addChild(badge);
        return addText(*badge, "", kFont, {badge->size().width / 2, badge->size().height * 2 / 3}, scale);
    }

    static void flash(Node& layer, Vec2 place, int pictures, double scale) {
        UISpriteFrameAnimationMgr::getInstance().create(&layer, {.format = "flower_m_changwild01_%d.png",
                                                                 .end = pictures,
                                                                 .name = kFlash,
                                                                 .start = 1,
                                                                 .position = place,
                                                                 .z = 14,
                                                                 .scale = scale});
    }

    // All times count from the same start: flashes at 2.5 seconds, the change at about 4.97 and
    // next at about 5.47, which leaves the new symbols half a second on view.
    void fairyComes(const Next& next) {
        const auto changing = changingCells();
        if (changing.empty()) return next();
        for (const Cell cell : changing)
            later(kFairyTouches, [=, this] { flash(*this, centreOf(cell), 36, 1); });
        playSound("sound/flower_wild_change.mp3");
        playOnce("spine_game_flower_fairy", {600, -500});
        later(kFairyChanges, [this] { changeSymbols(); });
        later(kFairyShow, next);
    }

    void bottlesFly(const Next& next) {
        if (result().collectsymbol_nums_final < 1) return next();
        // All bottles start together, so one wait of kBottleShow is enough for any number of them.
        eachCell([&](Cell cell, const ST_ResultCardInfo& card) {
            if (card.card_id != kBottle) return;
            playSymbol(cell, "finish");
            playSound("sound/game_scene_flower_bottle_up.mp3");
            bar_->flyIn(centreOf(cell), kFlight, [this] { bottleArrives(); });
        });
        endShow(kBottleShow, next);
    }

    // Runs once for each bottle that lands, so the text is read afresh from the bar each time.
    void bottleArrives() {
        showBottles();
        playSound("sound/game_scene_flower_bottle_in.mp3");
        const Size icon = bar_->icon().size();
        UISpriteFrameAnimationMgr::getInstance().create(&bar_->icon(),
                                                        {.format = "flower_m_collect01_%d.png",
                                                         .end = 24,
                                                         .name = "flower_m_collect",
                                                         .start = 1,
                                                         .position = {icon.width / 2, icon.height / 2},
                                                         .z = 14});
    }

    void potIsPaid(const Next& next) {
        if (!result().is_collectsymbol_nums) return next();
        playSound("sound/game_scene_flower_collect_win.mp3");
        const auto* figure = playOnce("spine_game_flower_collect", {0, -500});
        // Without a figure the wait is 0, and the win is still booked. An empty list of sums books
        // nothing, yet the bar and the pot are set to 0 all the same.
        later(figure ? figure->animationSeconds("finish") : 0, [this] {
            if (!result().accumulate_money.empty()) bookExtraWin(result().accumulate_money[0]);
            bar_->show(0);
            showBottles();
            showPot({});
        });
        // Counted from the start of the show and not from the booking, so a finish animation
        // longer than 5.33 seconds would book the win after the game had gone on.
        later(kPotShow, next);
    }

    void showSaved(const ST_RoomInfo& saved) {
        // The bar goes first, because showBottles reads its count.
        bar_->show(saved.collect_bonus_num);
        showBottles();
        showPot(saved.accumulate_money);
    }
    void showBottles() {
        bottles_->setText(std::to_string(bar_->count()) + "/" + std::to_string(room().collectnumrequied));
    }
    void showPot(const std::vector<double>& saved) {
        // Uses the first sum alone; an empty list reads as 0.
        pot_->setText(
            CommonHelper::ClipFloatString(CommonHelper::Double2String(saved.empty() ? 0 : saved[0]), 0));
        // The width depends on the new text, so the fitting follows setText and begins again from
        // the badge's own scale.
        fitWidth(*pot_, kPotScale, kPotRoom);
    }

    GatherBar* bar_ = nullptr;
    Label* bottles_ = nullptr;
    Label* pot_ = nullptr;
};

}  // namespace

const Machine kFlower = {kTheme, makePanel<Slot_Flower>};
