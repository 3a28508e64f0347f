/*
 * Runs a slot board on which wild symbols turn others wild. After a stop, specialCardsShow plays
 * the wilds, waits for the wave, changes the marked cells under a spray of particles and calls
 * next after a calm. Without cells to change it calls next at once.
 */
#include "engine/Particles.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"
#include "themes/Machines.h"

namespace {

constexpr Theme kTheme = {
    .name = "Slot_Sea",
    .rooms = {7},
    .board = {.cell = {283, 275}, .left = -710, .top = 175},
    .lights = {{.name = "sea_main_par02", .type = CARD_SCATTER, .anchor = 1, .shift = {10, 0}},
               {.name = "sea_main_par01", .type = CARD_BONUS, .anchor = 1, .shift = {10, 0}}},
    .frame = {.pictures = {"sea_m_kuang01_%d.png", 31}},
    .shows = {.stays = 1, .opens = Theme::Opens::AfterSpecialShow},
    .sheets = "sea_m_kuang01_#0.plist game_scene_sea_chess_#0.plist",
    .bonusSheets = "SeaBonusGameScene0.plist",
};

constexpr float kWave = 2;  // seconds from the stop until the symbols change
constexpr float kCalm = 3.3333335f;
// Longer than kCalm by about 0.23 seconds, so the spray still runs when the game goes on.
constexpr float kBurst = 3.5666666f;

// A wild symbol sends a wave over the board that makes others wild.
class Slot_Sea : public SpinPanel {
  public:
    using SpinPanel::SpinPanel;

  protected:
    void specialCardsShow(Next next) override {
        const auto changing = cellsWith([this](const ST_ResultCardInfo& card) {
            const ST_CardInfo* symbol = findSymbol(room(), card.changeto);
            return symbol && symbol->symboltype == CARD_WILD;
        });
        if (changing.empty()) return next();
        // Taken before the change, so the sprays below match the wilds that sent the wave, not
        // those it made.
        const auto wilds = cellsOf(CARD_WILD);
        for (const Cell cell : wilds) {
            playSymbol(cell, "finish");
            playSound("sound/sea_wild_come01.mp3");
        }
        // The lists are copied, because this step runs after the method has returned.
        endShow(kWave, [this, changing, wilds, next] {
            for (const Cell cell : changing)
                changeTo(cell, dealt(cell).changeto);
            for (size_t i = 0; i < wilds.size(); ++i)
                burst();
            // Searched again, so the cells that have just become wild play too.
            for (const Cell cell : cellsOf(CARD_WILD))
                playSymbol(cell, "change_to_wild");
            endShow(kCalm, next);
        });
    }

  private:
    void burst() {
        playSound("sound/sea_wild_come02.mp3");
        // The board reaches down from y = 0: 3 rows of 275 put its foot at -825.
        const float foot = -static_cast<float>(rows()) * cellSize().height;
        if (auto* spray = addSpray(*this, "sea_wild01_par01", {0, foot}, 9)) spray->setDuration(kBurst);
    }
};

}  // namespace

const Machine kSea = {kTheme, makePanel<Slot_Sea>};
