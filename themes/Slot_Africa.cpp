/*
 * Sets up the machine of room 3: a table with its board, lights and frames, and a panel that adds
 * a bar of prizes. buildFeature() makes the bar and fills it through onStakeChanged(), the same
 * method that renews the prizes for another stake.
 */
#include "common/DataPool.h"
#include "net/RequestRecords.h"
#include "slot/BigBonusBar.h"
#include "themes/Machines.h"

namespace {

constexpr Theme kTheme = {
    .name = "Slot_Africa",
    .window = "Slot_Cars",  // one layout for both boards
    .rooms = {3},
    .board = {.cell = {279, 205}, .left = -695, .top = 515, .rows = 4, .hidden = 3},
    .motion = {.freeSpeed = -4000, .spring = 12, .brakeRows = 3.5f},
    .lights = {{.name = "game_scene_africa_elements_bg_2.png",
                .pictures = 1,
                .across = Theme::Light::Middle,
                .height = 1,
                .anchor = 1,
                .width = 0.8f,
                .blend = engine::kNormalBlend,
                .isBehind = true},
               {.name = "africa_holdwin_effect01_%d.png",
                .pictures = 30,
                .across = Theme::Light::Middle,
                .scale = 2.204f,
                .width = 0.8f,
                .isBehind = true}},
    .tension = {.atRest = true},
    .frame = {.pictures = {"africa_kuang_effect01_%d.png", 46}, .scale = 0.8f},
    .sheets =
        "africa_holdwin_effect01_#0.plist africa_kuang_effect01_#0.plist "
        "game_scene_africa_chess_#0.plist AfricaGameScene0.plist",
    .bonusSheets =
        "AfricaBonusGameScene0.plist AfricaGameScene0.plist "
        "game_scene_africa_chess_#0.plist "
        "common_AfricaGameScene_AfricaBonusGameScene0.plist",
};

constexpr engine::Vec2 kBarButton = {864, -152};

// Its prizes hang above the reels.
class Slot_Africa : public SpinPanel {
  public:
    using SpinPanel::SpinPanel;
    // Needs the bar, so buildFeature() must have run before. The stake isn't handed in but read
    // from the stored ST_SpinInfo, which therefore has to be up to date by now.
    void onStakeChanged() override { bar_->showPrizes(Common::kept<ST_SpinInfo>().bet); }

  protected:
    void buildFeature() override {
        bar_ = engine::make<BigBonusBar>(kBarButton);
        addChild(bar_, 1000);
        // Without this call the bar would get its prizes only at the first change of stake.
        onStakeChanged();
    }

  private:
    BigBonusBar* bar_ = nullptr;
};

}  // namespace

const Machine kAfrica = {kTheme, makePanel<Slot_Africa>};
