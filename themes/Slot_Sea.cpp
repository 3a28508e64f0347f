#include "engine/Particles.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"
#include "themes/Panels.h"

namespace {

constexpr float kWave = 2;  // seconds from the stop until the symbols change
constexpr float kCalm = 3.3333335f;
constexpr float kBurst = 3.5666666f;

// A wild symbol sends a wave over the board that makes others wild.
class Slot_Sea : public SpinPanel {
  public:
    using SpinPanel::SpinPanel;

  protected:
    void specialCardsShow(Next next) override {
        if (changingCells().empty()) return next();
        const auto wilds = cellsOf(CARD_WILD);
        for (const Cell cell : wilds) {
            playSymbol(cell, "finish");
            playSound("sound/sea_wild_come01.mp3");
        }
        endShow(kWave, [this, wilds, next] {
            changeSymbols();
            for (size_t i = 0; i < wilds.size(); ++i)
                burst();
            for (const Cell cell : cellsOf(CARD_WILD))
                playSymbol(cell, "change_to_wild");
            endShow(kCalm, next);
        });
    }

  private:
    void burst() {
        playSound("sound/sea_wild_come02.mp3");
        const float foot = -static_cast<float>(rows()) * cellSize().height;
        if (auto* spray = addSpray(*this, "sea_wild01_par01", {0, foot}, 9)) spray->setDuration(kBurst);
    }
};

}  // namespace

SpinPanel* slotSea(const ThemeSpec& theme, const ST_RoomInfo& room) {
    return engine::make<Slot_Sea>(theme, room);
}
