/*
 * Sets up a machine with a gem bar above the reels and wild symbols that drop in from above. The
 * panel builds the bar and lends its labels and slots to the shared gem code of the base class,
 * which it also calls first wherever it extends a step. A spin raises the bar and clears the old
 * wild frames; when all lines are done the frames end and the bar comes down again.
 */
#include "engine/Actions.h"
#include "presentation/FrameAnimations.h"
#include "themes/Machines.h"
#include "themes/shared/GemJackpots.h"
#include "themes/shared/WildRange.h"
#include "themes/sword/GemBar.h"

using namespace engine;

namespace {

constexpr Theme kTheme = {
    .name = "Slot_Sword",
    .rooms = {12},
    .board = {.cell = {265, 205}, .left = -660, .top = 510, .rows = 4, .hidden = 3},
    .motion = {.brakeRows = 3.5f},
    .flyTo = {.longer = 2, .lightsUp = true, .lightStays = 1},
    .lights = {{.name = "sword_m_line01_%d.png", .pictures = 30}},
    .frame = {.pictures = {"sword_m_winkuang01_%d.png", 46}},
    .shows = {.moneyLine = Theme::MoneyLine::InTurn, .opens = Theme::Opens::ByItself},
    .sounds = {.ownFreeSpin = true, .ownMoreSpin = true},
    .sheets =
        "sword_m_winkuang02_#0.plist sword_m_winkuang01_#0.plist "
        "game_scene_sword_chess_#0.plist sword_m_green01_#.plist "
        "sword_m_red01_#.plist sword_m_blue01_#.plist sword_m_line01_#.plist",
    .skeletons =
        "spine_game_sword_collect_minor spine_game_sword_collect_major "
        "spine_game_sword_collect_super",
};

constexpr GemJackpots::Look kLook = {
    .gems = {.pictures = {"game_scene_sword_chess_collect_diamond1.png",
                          "game_scene_sword_chess_collect_diamond2.png",
                          "game_scene_sword_chess_collect_diamond3.png"},
             .corner = {60, 80},
             .scale = 0.75f,
             .fliesIn = 0.7f,
             .money = {.dealt = {"slots_sword_golden.fnt", 1.5f},
                       .flown = {"slots_sword_golden.fnt", 1.5f},
                       .alwaysPops = true}},
    .worthScale = 0.32f,
    .worthRoom = 232,
    .hasCents = true,
    .font = "slots_yellow.fnt",
    .button = {"game_scene_sword_chess_gotit_up.png", "game_scene_sword_chess_gotit_down.png"}};
// Both the name the frames are created with and the prefix they are erased by, so the two uses
// must stay the same.
constexpr const char* kWildFrame = "WildCardFrame";
constexpr float kTopBar = 114;  // the height of what stands above the reels
constexpr float kFall = 1080;   // how far wild symbols come down

// Gems fly into a bar above the reels; wild symbols fall from the sky.
class Slot_Sword : public GemJackpots {
  public:
    Slot_Sword(const Theme& theme, const ST_RoomInfo& room) : GemJackpots(theme, room, kLook) {}

    // The wild range shown here stays until spinBegins hides it.
    void onStakeChanged() override {
        GemJackpots::onStakeChanged();
        showWildRange(*this, room());
    }

  protected:
    void buildFeature() override {
        // The labels belong to the bar, so it has to exist before texts_ is filled, and texts_ is
        // filled before the first worth is shown.
        bar_ = make<GemBar>();
        bar_->setPosition(0, -kTopBar);
        addChild(bar_, 1000);
        for (int i = 0; i < 3; ++i)
            texts_[i] = bar_->text(i);
        showWorth(room().accumulate_money);
    }

    void spinBegins() override {
        GemJackpots::spinBegins();
        hideWildRange(*this);
        // These frames loop forever and would not end by themselves.
        UISpriteFrameAnimationMgr::getInstance().eraseAnimateWithPreStr(kWildFrame);
        bar_->raise();
    }

    // Not before: it hides some of the highest row.
    void allLinesDone(Next next) override {
        UISpriteFrameAnimationMgr::getInstance().eraseAnimateWithPreStr(kWildFrame);
        bar_->lower();
        // Calls the base version on purpose: the override above would bring the wild range back as
        // well.
        GemJackpots::onStakeChanged();  // an answer may have named no amounts
        next();
    }

    Node* slotOf(int gem) override { return bar_->slot(gem); }

    void gemFlies(Sprite& gem) override {
        UISpriteFrameAnimationMgr::getInstance().create(
            &gem, {.format = "sword_m_green01_%d.png",
                   .end = 29,
                   .name = "DiamondColor",
                   .delay = 1.0 / 60,
                   .position = {gem.size().width / 2, gem.size().height / 2},
                   .z = 14,
                   .scale = 0.4});
    }

    void flyToWild(Cell cell, int symbol) override {
        GemJackpots::flyToWild(cell, symbol);
        Sprite& wild = *reel(cell.reel).cardAt(cell.row)->sprite;
        // The card is lifted by kFall and then moved down by the same amount, so it lands where
        // the reel had it: from 200 it goes to 1280 and back to 200.
        wild.setPosition(wild.position() + Vec2{0, kFall});
        wild.runAction(act::easeOut(act::moveBy(1, {0, -kFall}), 5));
        const ST_CardInfo* known = findSymbol(room(), symbol);
        // A symbol that the room does not list counts as one row high and gets the smaller frame.
        const bool isTall = known && known->length > 1;
        UISpriteFrameAnimationMgr::getInstance().create(
            &wild, {.format = isTall ? "sword_m_winkuang02_%d.png" : "sword_m_winkuang01_%d.png",
                    .end = 29,
                    .name = kWildFrame,
                    .forever = true,
                    .position = {wild.size().width / 2, wild.size().height / 2},
                    .z = 999});
    }

  private:
    // Set in buildFeature; spinBegins, allLinesDone and slotOf rely on that having run.
    GemBar* bar_ = nullptr;
};

}  // namespace

const Machine kSword = {kTheme, makePanel<Slot_Sword>};
