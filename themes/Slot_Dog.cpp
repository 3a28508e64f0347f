#include "presentation/Modal.h"
#include "themes/Panels.h"

namespace {

// Its bonus game is a wheel over the room.
class Slot_Dog : public SpinPanel {
  public:
    using SpinPanel::SpinPanel;

    bool isBonusOnChess() const override { return true; }
    void startBonusGame(Next over) override { openOverScene("DoubleTurntableDialog", over); }
};

}  // namespace

SpinPanel* slotDog(const ThemeSpec& theme, const ST_RoomInfo& room) {
    return engine::make<Slot_Dog>(theme, room);
}
