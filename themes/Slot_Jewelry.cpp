/*
 * Adds one step to the common spin panel: the changing cells play their animation, the symbols are
 * swapped after a wait, and next is called.
 */
#include "presentation/Sound.h"
#include "themes/Machines.h"

namespace {

constexpr Theme kTheme = {
    .name = "Slot_Jewelry",
    .rooms = {5, 10005, 20005, 30005},
    .board = {.cell = {277.5f, 267.5f}, .left = -695, .top = 177.5f, .opensWithoutLast = true},
    .lights = {{.name = "hold_win_%d.png", .pictures = 30, .shift = {10, 0}}},
    .frame = {.pictures = {"win_kuang_%d.png", 30}},
    .shows = {.opens = Theme::Opens::AfterSpecialShow},
    .sheets = "win_kuang_#0.plist hold_win_#0.plist game_scene_jewelry_chess_#0.plist",
    .bonusSheets = "JewelryBonusGameScene0.plist",
};

constexpr float kTurns = 1.5f;  // seconds

// After the reels have stopped some symbols turn into wild ones.
class Slot_Jewelry : public SpinPanel {
  public:
    using SpinPanel::SpinPanel;

  protected:
    void specialCardsShow(Next next) override {
        const auto changing = changingCells();
        if (changing.empty()) return next();
        for (const Cell cell : changing) {
            playSound("sound/jewelry_wild_change.mp3");
            playSymbol(cell, "tox4");
        }
        // The animations start together, so one wait serves any number of cells. The swap comes
        // before next, so that what follows finds the new symbols in place; with no changing cells
        // there is no wait at all.
        endShow(kTurns, [this, next] {
            changeSymbols();
            next();
        });
    }
};

}  // namespace

const Machine kJewelry = {kTheme, makePanel<Slot_Jewelry>};
