#include "common/DataPool.h"
#include "net/RequestRecords.h"
#include "slot/BigBonusBar.h"
#include "themes/Panels.h"

namespace {

constexpr engine::Vec2 kBarButton = {864, -152};

// Its prizes hang above the reels.
class Slot_Africa : public SpinPanel {
  public:
    using SpinPanel::SpinPanel;
    void onStakeChanged() override {
        bar_->showPrizes(Common::readOr<ST_SpinInfo>("LocalPool/SpinInfo", {}).bet);
    }

  protected:
    void buildFeature() override {
        bar_ = engine::make<BigBonusBar>(kBarButton);
        addChild(bar_, 1000);
        onStakeChanged();
    }

  private:
    BigBonusBar* bar_ = nullptr;
};

}  // namespace

SpinPanel* slotAfrica(const ThemeSpec& theme, const ST_RoomInfo& room) {
    return engine::make<Slot_Africa>(theme, room);
}
