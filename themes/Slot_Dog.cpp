#include "presentation/Modal.h"
#include "presentation/WindowDirectory.h"
#include "themes/Panels.h"

namespace {

// Its bonus game is a wheel over the room.
class Slot_Dog : public SpinPanel {
  public:
    using SpinPanel::SpinPanel;

    bool isBonusOnChess() const override { return true; }
    void startBonusGame(Next over) override {
        constexpr char kWheel[] = "DoubleTurntableDialog";
        auto* wheel = WindowDirectory::getInstance().make(kWheel, kWheel);
        if (!wheel) return over();
        wheel->onClosed(over);
        showOverScene(wheel);
    }
};

}  // namespace

SpinPanel* slotDog(const ThemeSpec& theme, const ST_RoomInfo& room) {
    return engine::make<Slot_Dog>(theme, room);
}
