#include "presentation/Sound.h"
#include "themes/Panels.h"

namespace {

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
        endShow(kTurns, [this, next] {
            changeSymbols();
            next();
        });
    }
};

}  // namespace

SpinPanel* slotJewelry(const ThemeSpec& theme, const ST_RoomInfo& room) {
    return engine::make<Slot_Jewelry>(theme, room);
}
