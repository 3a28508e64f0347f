/*
 * Sets up a hunt game for the sea: kSea gives HuntBonusGame the names of the layout, pictures and
 * sounds, and the overrides find the nodes that this layout names in its own way.
 */
#include "bonus/SeaBonusGame.h"

using namespace engine;

namespace {

constexpr HuntBonusGame::Hunt kSea = {
    .game = {"SeaBonusGameScene", "seabonusgameresault.csb", "sound/sea_win_bgm.mp3",
             "sound/sea_game_over.mp3", PickText::TagPlusOne},
    .layout = "seabonusgame.csb",
    .animal = "fish",
    .points = "fenshu",
    .total = "totalwin_text",
    .pictures = {"game_scene_sea_bonusgame_fish4.png", "game_scene_sea_bonusgame_fish5.png",
                 "game_scene_sea_bonusgame_fish2.png", "game_scene_sea_bonusgame_zhenzhu.png"},
    .foundSound = "sound/sea_tap01.mp3",
    .doubleSound = "sound/sea_tap02.mp3",
    .flySound = "sound/sea_done.mp3",
    .lights = "sea_b_game_par01.plist",
    .times = "x",
    .tellsAllRates = true};

}  // namespace

SeaBonusGame::SeaBonusGame() : HuntBonusGame(kSea) {}

BitmapText& SeaBonusGame::rate(int type) const { return part<BitmapText>("beilv", type); }

// Type 2 and number 3 give "fishframe2_box3_light".
Node& SeaBonusGame::mark(int type, int number) const {
    return part("fishframe" + std::to_string(type) + "_box" + std::to_string(number) + "_light");
}

void SeaBonusGame::doubled(const BonusAnswer& answer) {
    for (const BonusThing& kind : answer.typecount) {
        BitmapText& text = rate(kind.type);
        // The number changes when the flight arrives, after this loop has ended. So kind is
        // copied, while text refers to a node that must still be on the board by then.
        flyFromPick(text, "sound/africa_get_num.mp3",
                    [&text, kind] { text.setText(std::to_string(kind.value)); });
    }
}

// Leaves 5 seconds to look when showRest reports true, otherwise 1.
void SeaBonusGame::showEnd(const BonusAnswer& answer) { showResultAfter(showRest(answer) ? 5 : 1, answer); }
