#include "themes/Panels.h"
#include "themes/WildMoneyPanel.h"

using namespace engine;

namespace {

constexpr WildMoneyPanel::Money kMoney = {"slots_Hiphop_freespin.fnt", "finish_special"};

class Slot_Hiphop : public WildMoneyPanel {
  public:
    Slot_Hiphop(const ThemeSpec& theme, const ST_RoomInfo& room) : WildMoneyPanel(theme, room, kMoney) {}
};

}  // namespace

SpinPanel* slotHiphop(const ThemeSpec& theme, const ST_RoomInfo& room) {
    return make<Slot_Hiphop>(theme, room);
}
