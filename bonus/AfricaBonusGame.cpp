/*
 * Sets up the hunt bonus game for Africa, mostly by handing HuntBonusGame a table of layouts,
 * pictures and sounds. The overrides add the bar with the prizes, find the rate texts and marks
 * inside the three animal photos, and choose how long the board is shown.
 */
#include "bonus/AfricaBonusGame.h"

#include "common/DataPool.h"
#include "net/RequestRecords.h"
#include "slot/BigBonusBar.h"

using namespace engine;
using namespace Common;

namespace {

constexpr HuntBonusGame::Hunt kAfrica = {
    .game = {"AfricaBonusGameScene", "africabonusgame_resault.csb", "sound/africa_win_bgm.mp3",
             "sound/africa_game_over01.mp3", PickText::TagPlusOne},
    .layout = "africabonusgame.csb",
    .animal = "animal",
    .points = "fenshu_",
    .total = "totalwin_fenshu",
    .pictures = {"game_scene_africa_bonusgame_zebra.png", "game_scene_africa_bonusgame_elephant.png",
                 "game_scene_africa_bonusgame_lion.png", "game_scene_africa_bonusgame_totems.png"},
    .foundSound = "sound/africa_animal_get.mp3",
    .doubleSound = "sound/africa_num_double.mp3",
    .flySound = "sound/africa_get_num.mp3",
    .lights = "Africa_b_game_par01.plist",
    .times = "X",
    .tellsAllRates = false};

// Ordered by type, which counts from 1: type 2 is elephant_photo. rate and mark may therefore only
// be asked for types 1 to 3.
constexpr const char* kPhotos[] = {"zebra_photo", "elephant_photo", "lion_photo"};
constexpr Vec2 kBarButton = {768, -184};

}  // namespace

AfricaBonusGame::AfricaBonusGame() : HuntBonusGame(kAfrica) {}

bool AfricaBonusGame::initUI() {
    if (!HuntBonusGame::initUI()) return false;
    // The prizes depend on the bet of the last spin; when there is no spin to look at, they are
    // shown for a bet of 1.
    const auto* spin = peek<ST_SpinInfo>("AfricaBonusGame::initUI");
    auto* bar = make<BigBonusBar>(kBarButton);
    bar->showPrizes(spin ? spin->bet : 1);
    bar->setPosition(size().width / 2, size().height);
    addChild(bar, 99);
    return true;
}

float AfricaBonusGame::showBoard(const BonusAnswer& answer) {
    // The base class does its work here, but its answer is dropped: the value returned depends
    // only on whether showRest had something to show.
    HuntBonusGame::showBoard(answer);
    return showRest(answer) ? 5 : 1;
}

BitmapText& AfricaBonusGame::rate(int type) const {
    return partOf<BitmapText>(part(kPhotos[type - 1]), "double");
}

Node& AfricaBonusGame::mark(int type, int number) const {
    return partOf(part(kPhotos[type - 1]), "box_light" + std::to_string(number));
}

void AfricaBonusGame::doubled(const BonusAnswer& answer) {
    for (int row = 1; row <= 3; ++row) {
        auto& text = part<BitmapText>("double", row);
        // The answer is captured by value, so the callback does not need the caller's object when
        // it runs. The text is captured by reference and must still be on the board then.
        flyFromPick(text, "sound/africa_get_num.mp3", [&text, answer] { text.setText(factor(answer)); });
    }
}
