#include "bonus/HiphopBonusGame.h"

#include <cmath>
#include <numbers>

#include "bonus/Wheel.h"
#include "common/DataPool.h"
#include "net/RoomRecords.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Sound.h"

using namespace engine;

namespace {

constexpr BonusGame kGame = {.window = "HiphopBonusGameScene",
                             .resultLayout = "",
                             .music = "hiphop_win_bgm.mp3",
                             .endSound = "hiphop_reel_box.mp3",
                             .pickText = PickText::Tag,
                             .tellsAtLeave = true,
                             .isWheel = true,
                             .answers = {.keepsAll = true}};
constexpr const char* kPrizeFont = "slots_hippop_turntable_bigwhite.fnt";

// What a sector holds, by the type of its thing.
enum Sector { COINS = 1, SYMBOLS = 2 };

ImageView* symbolPicture(int symbol) {
    const ST_RoomInfo* room = findRoom(Common::readOr("LocalPool/CurRoomID", 0));
    if (!room) return nullptr;
    const auto picture = room->res_info.card_pics.find(symbol);
    if (picture == room->res_info.card_pics.end()) return nullptr;
    return ImageView::create(picture->second, PictureSource::Frame);
}

}  // namespace

HiphopBonusGame::HiphopBonusGame() : BonusGameScene(kGame) {}

float HiphopBonusGame::showBoard(const BonusAnswer& answer) {
    newBoard("res/hiphopbonusgame/hiphopbonusgame.csb");
    part("table").setVisible(!answer.is_end);
    int sector = 0;
    for (const BonusThing& thing : answer.tobeshow_btns) {
        if (++sector > wheel::kSectors) break;
        if (thing.type != COINS && thing.type != SYMBOLS) continue;
        part<BitmapText>("roll_num", sector)
            .setText((thing.type == COINS ? "$" : "+") + std::to_string(thing.value));
        ImageView* symbol = thing.type == SYMBOLS ? symbolPicture(answer.symbol_index) : nullptr;
        if (!symbol) continue;
        symbol->setScale(0.5f);
        part("roll_pic", sector).addChild(symbol);
    }
    offer(part<Widget>("spin"), 1);
    return 0;
}

void HiphopBonusGame::picked() {
    playSound("hiphop_reel_on.mp3");
    wheel::windUp(part("round"), [this] { askServer(); });
}

void HiphopBonusGame::reveal(const BonusAnswer& answer) {
    wheel::turnTo(part("round"), 5, answer.index, 8, [this] {
        playSound("hiphop_reel_win.mp3");
        UISpriteFrameAnimationMgr::getInstance().create(&part("table"),
                                                        {.format = "hiphop_b_winkuang01_%d.png",
                                                         .end = 29,
                                                         .name = "TurnTable",
                                                         .forever = true,
                                                         .position = part("round_bg").position(),
                                                         .z = 1000});
    });
    scheduleUpdate();
    after(10, [this, answer] {
        unscheduleUpdate();
        rebuild(answer);
    });
}

// The pin that passes bends the pointer; between two pins it springs back.
void HiphopBonusGame::update(float) {
    auto& pointer = part("choose_tip");
    const Vec2 foot = pointer.worldPosition();
    const Size size = pointer.size();
    for (int pin = wheel::kSectors; pin >= 1; --pin) {
        const Vec2 way = part("point", pin).worldPosition() - foot;
        if (way.y < size.height && way.x >= 0 && way.x <= size.width / 2) {
            if (pin != lastPin_) playSound("hiphop_reel_roll.mp3");
            lastPin_ = pin;
            return pointer.setRotation(-std::atan2(way.y, way.x) * 90 / std::numbers::pi_v<float>);
        }
        pointer.setRotation(pointer.rotation() * 0.95f);
    }
}

void HiphopBonusGame::showEnd(const BonusAnswer& answer) {
    const auto& sectors = answer.tobeshow_btns;
    const bool isKnown = answer.index >= 0 && answer.index < static_cast<int>(sectors.size());
    const BonusThing prize = isKnown ? sectors[answer.index] : BonusThing{};
    const bool isSymbols = prize.type == SYMBOLS;
    auto* figure = wheel::present(*this, "spine_game_hiphop_settlement_roulette", isSymbols ? "got" : "won");
    if (!figure) return returnToRoom();
    constexpr float kDelay = 0.15f;
    const std::string number = std::to_string(prize.value);
    if (isSymbols) {
        if (Node* symbol = symbolPicture(answer.symbol_index)) wheel::hang(*figure, "icon", *symbol, kDelay);
        wheel::hangNumber(*figure, "num", "+" + number, kPrizeFont, kDelay);
    } else {
        wheel::hangNumber(*figure, "n", number, kPrizeFont, kDelay);
    }
    wheel::hangCollect(*figure, "btn",
                       {"spine_game_hiphop_settlement_roulette_roulette_btn_up.png",
                        "spine_game_hiphop_settlement_roulette_roulette_btn_down.png"},
                       kDelay, [this] { returnToRoom(); });
}
