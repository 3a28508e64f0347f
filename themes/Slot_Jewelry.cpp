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
        bool changes = false;
        eachCell([&](Cell cell, const ST_ResultCardInfo& card) {
            if (card.changeto < 0) return;
            changes = true;
            playSound("sound/jewelry_wild_change.mp3");
            playSymbol(cell, "tox4");
        });
        if (!changes) return next();
        later(kTurns, [this, next] {
            hideShow();
            changeSymbols();
            next();
        });
    }
};

}  // namespace

SpinPanel* slotJewelry(const ThemeSpec& theme, const ST_RoomInfo& room) {
    return engine::make<Slot_Jewelry>(theme, room);
}
