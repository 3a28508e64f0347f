/*
 * Runs a wheel of fortune that is spun once and then presents its prize. It is a window of its own
 * and speaks to the server through talk_, whose answers land in answer_. The spin button winds the
 * wheel up and then asks; answered() turns it to the sector in the answer, while update() moves
 * the pointer frame by frame. settlement() replaces the wheel with the prize figure, whose button
 * leads back to the room. A game that had already ended when the window opened goes straight to
 * settlement().
 */
#include "bonus/HiphopBonusGame.h"

#include <cmath>
#include <numbers>

#include "bonus/Parts.h"
#include "bonus/Wheel.h"
#include "common/DataPool.h"
#include "engine/LayoutFile.h"
#include "net/RoomRecords.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Modal.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"
#include "presentation/WindowDirectory.h"

using namespace engine;

namespace {

constexpr int kRoom = 24;                 // also for those with other stakes
constexpr float kTurns = 8, kShines = 2;  // seconds
constexpr const char* kPrizeFont = "slots_hippop_turntable_bigwhite.fnt";
constexpr const char* kPrizeFigure = "spine_game_hiphop_settlement_roulette";

// What a sector holds, by the type of its thing.
enum Sector { COINS = 1, SYMBOLS = 2 };

// Gives null if the current room or its picture of the symbol is not known. The new picture has no
// parent yet; the caller hangs it somewhere.
ImageView* symbolPicture(int symbol) {
    const ST_RoomInfo* room = findRoom(currentRoom());
    if (!room) return nullptr;
    const auto picture = room->res_info.card_pics.find(symbol);
    if (picture == room->res_info.card_pics.end()) return nullptr;
    return ImageView::create(picture->second, PictureSource::Frame);
}

}  // namespace

HiphopBonusGame::HiphopBonusGame()
    : UIWindow("HiphopBonusGameScene"),
      talk_(*this,
            [this](const BonusAnswer& answer) {
                answer_ = answer;
                answered();
            },
            {.keepsAll = true}) {}

bool HiphopBonusGame::initUI() {
    swallowTouches(*this);
    // The opening answer must be there before creatBg(), which writes its things on the sectors.
    answer_ = talk_.opening();
    creatBg();
    SpineCache::getInstance().preload(kPrizeFigure);  // large: it would hold up the end of the turn
    if (auto* bar = WindowDirectory::getInstance().make("TopBarOfWheel", "LobbyTopBar")) addChild(bar, 100);
    SoundMgr::getInstance().playMusic("sound/hiphop_win_bgm.mp3");
    if (answer_.is_end) scheduleOnce("prize", 0, [this](float) { settlement(); });
    return true;
}

void HiphopBonusGame::onExit() {
    talk_.leave();
    UIWindow::onExit();
}

void HiphopBonusGame::creatBg() {
    Node* board = loadLayout("res/hiphopbonusgame/hiphopbonusgame.csb");
    // An empty node stands in for a layout that cannot be loaded, so there is still something to
    // search for parts.
    if (!board) board = Node::create();
    board->setPosition(size().width / 2, size().height / 2);
    addChild(board);
    table_ = &partOf(*board, "table");
    // Read before the pointer is first bent; update() lets it spring back to this angle.
    restRotation_ = partOf(*table_, "choose_tip").rotation();
    int sector = 0;
    for (const BonusThing& thing : answer_.tobeshow_btns) {
        // Sectors count from 1, and a thing of another type still uses up its number: coins 50,
        // another type, symbols 3 give "$50" on sector 1, nothing on 2 and "+3" on 3. Things
        // beyond the last sector are ignored.
        if (++sector > wheel::kSectors) break;
        if (thing.type != COINS && thing.type != SYMBOLS) continue;
        wheel::writeOnSector(*table_, "roll_num" + std::to_string(sector),
                             (thing.type == COINS ? "$" : "+") + std::to_string(thing.value));
        ImageView* symbol = thing.type == SYMBOLS ? symbolPicture(answer_.symbol_index) : nullptr;
        if (!symbol) continue;
        symbol->setScale(0.5f);
        partOf(*table_, "roll_pic" + std::to_string(sector)).addChild(symbol);
    }
    auto& spin = partOf<Widget>(*table_, "spin");
    onPressed(
        spin, [this, &spin] { onSpinButton(spin); }, "sound/hiphop_reel_on.mp3");
}

void HiphopBonusGame::onSpinButton(Widget& button) {
    // Switched off and not on again, so the wheel is spun once. The pick is noted first and sent
    // when the winding up has ended.
    button.setTouchable(false);
    talk_.pick({kRoom, "1", 1});
    wheel::windUp(partOf(*table_, "round"), [this] { talk_.ask(); });
}

void HiphopBonusGame::answered() {
    wheel::turnTo(partOf(*table_, "round"), 5, answer_.index, kTurns, [this] {
        playSound("sound/hiphop_reel_win.mp3");
        UISpriteFrameAnimationMgr::getInstance().create(
            table_, {.format = "hiphop_b_winkuang01_%d.png",
                     .end = 29,
                     .name = "TurnTable",
                     .forever = true,
                     .position = partOf(*table_, "round_bg").position() + Vec2{10, -155},
                     .z = 1000,
                     .scale = 1.148});
    });
    scheduleUpdate();
    // The prize comes 8 + 2 = 10 s after the answer, by this timer and not by the end of the turn.
    // The frame that shines for ever is a child of table_ and disappears with it.
    scheduleOnce("prize", kTurns + kShines, [this](float) { settlement(); });
}

// The pin that passes bends the pointer; between two pins it springs back.
void HiphopBonusGame::update(float) {
    auto& pointer = partOf(*table_, "choose_tip");
    const Vec2 foot = pointer.worldPosition();
    const Size size = pointer.size();
    for (int pin = wheel::kSectors; pin >= 1; --pin) {
        const Vec2 way = partOf(*table_, "point" + std::to_string(pin)).worldPosition() - foot;
        // A pin counts when it is below the pointer's full height and from 0 to half its width to
        // the right of the foot.
        if (way.y < size.height && way.x >= 0 && way.x <= size.width / 2) {
            // A pin stays in reach for several frames; comparing it with the last one plays the
            // sound once per pin.
            if (pin != lastPin_) playSound("sound/hiphop_reel_roll.mp3");
            lastPin_ = pin;
            // 90 / pi instead of 180 / pi gives half the pin's angle in degrees: a pin at 45
            // degrees turns the pointer by -22.5.
            return pointer.setRotation(-std::atan2(way.y, way.x) * 90 / std::numbers::pi_v<float>);
        }
        // Takes back a twentieth of the bend, so 20 degrees become 19. It runs for each pin that
        // is out of reach, thus kSectors times in a frame without a hit; outside the loop the
        // pointer would return far more slowly.
        pointer.setRotation(pointer.rotation() - (pointer.rotation() - restRotation_) / 20);
    }
}

void HiphopBonusGame::settlement() {
    unscheduleUpdate();
    table_->setVisible(false);
    playSound("sound/hiphop_reel_box.mp3");
    const auto& sectors = answer_.tobeshow_btns;
    // An index outside the list gives an empty BonusThing instead of a read past the end.
    const bool isKnown = answer_.index >= 0 && answer_.index < static_cast<int>(sectors.size());
    const BonusThing prize = isKnown ? sectors[answer_.index] : BonusThing{};
    const char* skin = prize.type == SYMBOLS ? "got" : prize.type == COINS ? "won" : "";
    auto* figure = wheel::present(*this, kPrizeFigure, skin);
    // Without the figure there is no button to collect with, so the end is told and the room
    // entered at once.
    if (!figure) {
        talk_.tellEnd();
        return talk_.returnToRoom();
    }
    constexpr float kDelay = 0.15f;
    const std::string number = std::to_string(prize.value);
    if (prize.type == SYMBOLS) {
        // If the symbol has no picture, its number is still shown.
        if (Node* symbol = symbolPicture(answer_.symbol_index)) {
            symbol->setScale(0.6f);  // inside its field
            wheel::hang(*figure, "icon", *symbol, kDelay);
        }
        wheel::hangNumber(*figure, "num", "+" + number, kPrizeFont, kDelay);
    } else if (prize.type == COINS) {
        wheel::hangNumber(*figure, "n", number, kPrizeFont, kDelay);
    }
    // The button is hung whatever the prize was, as it is the way from the figure to
    // settlementGet().
    wheel::hangCollect(*figure, "btn",
                       {"spine_game_hiphop_settlement_roulette_roulette_btn_up.png",
                        "spine_game_hiphop_settlement_roulette_roulette_btn_down.png"},
                       kDelay, [this] { settlementGet(); });
}

// Without the player's data he stays here and may try again.
void HiphopBonusGame::settlementGet() {
    talk_.tellEnd();
    talk_.returnToRoom({});
}
