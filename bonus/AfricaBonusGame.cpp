#include "bonus/HuntBonusGame.h"
#include "common/DataPool.h"
#include "common/UIManger.h"
#include "engine/Actions.h"
#include "net/RequestRecords.h"
#include "net/RoomRecords.h"

using namespace engine;
using namespace Common;

namespace {

constexpr HuntBonusGame::Hunt kAfrica = {
    .game = {"AfricaBonusGameScene", "africabonusgame_resault.csb", "africa_win_bgm.mp3",
             "africa_game_over01.mp3", PickText::TagPlusOne},
    .layout = "africabonusgame.csb",
    .animal = "animal",
    .points = "fenshu_",
    .total = "totalwin_fenshu",
    .pictures = {"game_scene_africa_bonusgame_zebra.png", "game_scene_africa_bonusgame_elephant.png",
                 "game_scene_africa_bonusgame_lion.png", "game_scene_africa_bonusgame_totems.png"},
    .foundSound = "africa_animal_get.mp3",
    .doubleSound = "africa_num_double.mp3",
    .flySound = "africa_get_num.mp3",
    .lights = "Africa_b_game_par01.plist"};

constexpr const char* kPhotos[] = {"zebra_photo", "elephant_photo", "lion_photo"};

constexpr const char* kPullDown = "game_scene_africa_chess_top_bar_bigbonus_down.png";
constexpr const char* kPushUp = "game_scene_africa_chess_top_bar_bigbonus_up.png";

constexpr LayoutRow kBar[] = {
    {.node = "BonusBg",
     .type = UI_IMAGE,
     .layout = LAYOUT_FRACTION,
     .pos = {0.5f, 1.1f},
     .z = 99,
     .params = {"game_scene_africa_chess_top_bar_bigbonus_bg.png"},
     .res = RES_FRAME},
    {.node = "Major",
     .parent = "BonusBg",
     .type = UI_IMAGE,
     .layout = LAYOUT_FRACTION,
     .pos = {0.2f, 0},
     .anchor = {0.5f, 0},
     .z = 1,
     .params = {"game_scene_africa_chess_top_bar_bigbonus_major.png"},
     .res = RES_FRAME},
    {.node = "MajorText",
     .parent = "Major",
     .type = UI_BITMAP_TEXT,
     .layout = LAYOUT_FRACTION,
     .pos = {0.65f, 0.5f},
     .scale = 0.7f,
     .z = 7,
     .params = {"", "slots_bigbonus_blue.fnt"}},
    {.node = "Super",
     .parent = "BonusBg",
     .type = UI_IMAGE,
     .layout = LAYOUT_FRACTION,
     .pos = {0.5f, 0},
     .anchor = {0.5f, 0},
     .z = 1,
     .params = {"game_scene_africa_chess_top_bar_bigbonus_super.png"},
     .res = RES_FRAME},
    {.node = "SuperText",
     .parent = "Super",
     .type = UI_BITMAP_TEXT,
     .layout = LAYOUT_FRACTION,
     .pos = {0.6f, 0.4f},
     .z = 7,
     .params = {"", "slots_bigbonus_golden.fnt"}},
    {.node = "Minor",
     .parent = "BonusBg",
     .type = UI_IMAGE,
     .layout = LAYOUT_FRACTION,
     .pos = {0.8f, 0},
     .anchor = {0.5f, 0},
     .z = 1,
     .params = {"game_scene_africa_chess_top_bar_bigbonus_minor.png"},
     .res = RES_FRAME},
    {.node = "MinorText",
     .parent = "Minor",
     .type = UI_BITMAP_TEXT,
     .layout = LAYOUT_FRACTION,
     .pos = {0.65f, 0.5f},
     .scale = 0.7f,
     .z = 7,
     .params = {"", "slots_bigbonus_purple.fnt"}},
};
constexpr LayoutRow kBarButton[] = {
    {.node = "ShowHide",
     .type = UI_BUTTON,
     .layout = LAYOUT_FRACTION,
     .pos = {0.9f, 0.83f},
     .z = 99,
     .params = {kPullDown, kPullDown, kPullDown},
     .res = RES_FRAME,
     .callback = "ShowHide_btn_Event"},
};

}  // namespace

AfricaBonusGame::AfricaBonusGame() : HuntBonusGame(kAfrica) {}

bool AfricaBonusGame::initUI() {
    if (!HuntBonusGame::initUI()) return false;
    initBonusBar();
    return true;
}

bool AfricaBonusGame::bindUICallback() {
    onReleased("ShowHide_btn_Event", [this] { onShowHideCallback(); });
    return true;
}

float AfricaBonusGame::showBoard(const BonusAnswer& answer) {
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
        flyFromPick(text, "africa_get_num.mp3", [&text, answer] { text.setText(factor(answer)); });
    }
}

void AfricaBonusGame::initBonusBar() {
    buildLayout(kBar);
    buildLayout(kBarButton);
    const ST_RoomInfo* room = findRoom(readOr("LocalPool/CurRoomID", 0));
    const auto* spin = peek<ST_SpinInfo>("LocalPool/SpinInfo", "AfricaBonusGame::initBonusBar");
    const int unit = 3 * static_cast<int>(spin ? spin->bet : 1);
    const char* labels[] = {"MinorText", "MajorText", "SuperText"};
    for (size_t i = 0; room && i < std::size(labels) && i < room->bonus_goods_bet.size(); ++i)
        widget<BitmapText>(labels[i])->setText(std::to_string(room->bonus_goods_bet[i] * unit));
}

void AfricaBonusGame::onShowHideCallback() {
    constexpr float kRate = 10, kBarWay = 225, kButtonJump = 120;
    barShown_ = !barShown_;
    const float way = barShown_ ? -1 : 1;
    auto* button = widget<Button>("ShowHide");
    Node* bar = widget("BonusBg");
    const float height = button->size().height;
    const char* picture = barShown_ ? kPushUp : kPullDown;
    const auto glide = [](float distance) { return act::easeOut(act::moveBy(0.5f, {0, distance}), kRate); };
    button->setTouchable(false);
    button->runAction(act::sequence({glide(height), act::moveBy(0.01f, {0, way * kButtonJump}),
                                     act::call([button, picture] {
                                         button->setPictures(picture, picture, picture, PictureSource::Frame);
                                     }),
                                     glide(-height), act::call([button] { button->setTouchable(true); })}));
    bar->runAction(act::sequence({act::delay(0.5f), glide(way * kBarWay)}));
}
