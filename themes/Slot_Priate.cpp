/*
 * Runs a slot board on which bonus symbols send shells to a bar with a cannon, and a ship brings
 * wild symbols amid showers of coins. The ship and the landing of wilds come from the base class;
 * this panel adds the coins, through flyToBegins and approach, and the shells, through
 * specialCardsShow. updateData sets the bar to the count held by the room, and bonusCardsShow
 * fires the cannon and reports when that is over. The bar is made in buildFeature, which must run
 * before these steps.
 */
#include <algorithm>
#include <cstdlib>

#include "common/RandomEngine.h"
#include "engine/Actions.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"
#include "themes/Machines.h"
#include "themes/shared/FlyingWilds.h"
#include "themes/shared/GatherBar.h"

using namespace engine;
using Common::RandomEngine;

namespace {

constexpr Theme kTheme = {
    .name = "Slot_Priate",
    .rooms = {9},
    .board = {.cell = {282, 238}, .left = -710, .top = 58, .above = 15, .scenery = 125},
    .motion = {.spring = 12, .brakeRows = 3, .startsAfter = 0.1f},
    .flyTo = {.longer = 2.5f, .after = 2.5f},
    .tension = {.isSilent = true},
    .frame = {.pictures = {"pirates_m_winkuang01_%d.png", 29}},
    .sheets =
        "pirates_m_winkuang01_#0.plist pirates_wild_flash01_#0.plist "
        "pirates_wild_kuang01_#0.plist game_scene_pirate_chess_#0.plist",
    .bonusSheets =
        "PirateBonusGameScene0.plist pirates_b_flash01_#.plist "
        "pirates_b_bullet01_#.plist pirates_b_hit01_#.plist",
    .skeletons = "spine_game_pirate_ship spine_game_pirate_cannon",
};

// A ship brings treasure, and wild symbols with it.
constexpr FlyingWilds::Look kShip = {.sound = "sound/game_scene_pirate_change_wild.mp3",
                                     .figure = {"spine_game_pirate_ship", "finish", {0.5f, 0.5f}, 2.4f},
                                     .frame = {"pirates_wild_kuang01_%d.png", 29, {0, -10}},
                                     .flash = {"pirates_wild_flash01_%d.png", 23, {0, -10}}};
constexpr DarkShow kCannon = {"spine_game_pirate_cannon", "finish", {0.5f, 0.65f}, 2, 0};

constexpr const char* kShell = "game_scene_pirate_chess_shell.png";
// The icon beside the bar and the thing that flies into it are the same picture, so a shell seems
// to join the others.
constexpr GatherBar::Look kBar = {.back = "game_scene_pirate_chess_dutiao2.png",
                                  .bar = "game_scene_pirate_chess_dutiao1.png",
                                  .barPlace = {0.085f, 0.325f},
                                  .icon = kShell,
                                  .iconPlace = {0.02f, 0.25f},
                                  .thing = kShell,
                                  .bend = 3,
                                  .spray = "pirates_m_exp02"};
constexpr float kShellEvery = 0.5f;  // seconds

constexpr float kCoin = 0.5f;  // its scale
// The last of the 17 showers starts after 16 steps, at 1.6 seconds. Together they throw 255 coins,
// so raising either count quickly adds sprites.
constexpr float kShowerEvery = 0.1f;
constexpr int kShowers = 17, kCoins = 15;  // in each

// Bonus symbols carry shells for a cannon. When it is full it fires, and the bonus game begins.
class Slot_Priate : public FlyingWilds {
  public:
    Slot_Priate(const Theme& theme, const ST_RoomInfo& room) : FlyingWilds(theme, room, kShip) {}

    // The room is looked up anew by its id to get the present count. If it isn't found, the bar
    // keeps what it shows.
    void updateData() override {
        if (const ST_RoomInfo* now = findRoom(room().room_id)) bar_->show(now->collect_bonus_num);
    }

    void bonusCardsShow() override {
        playSound("sound/game_scene_pirate_bonus_get.mp3");
        if (auto* spray = addSpray(*bar_->findByName("Process"), "pirates_m_exp01"))
            spray->setNormalizedPosition({0.5f, 0.5f});
        // The message goes out when the cannon show ends, so the bonus game is not announced while
        // the cannon still fires.
        showInTheDark(*this, kCannon, [this] { sendMessage(Common::LOCAL_GAME_SPIN_BONUS_SHOW_FINISHED); });
    }

  protected:
    void buildFeature() override {
        bar_ = make<GatherBar>(kBar, room().collectnumrequied);
        bar_->setPosition(0, -112.5f);
        bar_->show(room().collect_bonus_num);
        addChild(bar_, 2);
        // The cannon hangs on the background of the bar, with its place given as a share of that
        // size, so it moves along with the bar.
        auto* cannon = ImageView::create("game_scene_pirate_chess_artillery.png", PictureSource::Frame);
        cannon->setAnchor({0, 0.5f});
        cannon->setNormalizedPosition({0.95f, 0.5f});
        bar_->findByName("ProcessBg")->addChild(cannon, 5, "Artillery");
    }

    void dress(Sprite& picture, const ST_ResultCardInfo& card) override {
        const ST_CardInfo* symbol = findSymbol(room(), card.card_id);
        // Only bonus symbols with a value are dressed; others keep their plain picture.
        if (!symbol || symbol->symboltype != CARD_BONUS) return;
        if (card.extra_value.empty()) return;
        const Vec2 middle{picture.size().width / 2, picture.size().height / 2};
        // Both things are anchored at their right edge: the shell ends 70 to the right of the
        // middle and the text at 110, so a longer number grows to the left.
        if (auto* shell = addPicture(picture, kShell, middle + Vec2{70, -90}, {1, 0.5f}))
            shell->setScale(0.6f);
        addText(picture, "x" + card.extra_value, "slots_yellow.fnt", middle + Vec2{110, -90}, 0.3f,
                {1, 0.5f});
    }

    void flyToBegins(const std::vector<Cell>& cells) override {
        FlyingWilds::flyToBegins(cells);
        for (int shower = 0; shower < kShowers; ++shower) {
            later(kShowerEvery * static_cast<float>(shower), [this] {
                // The position of the panel serves as half the width and height of the view. At
                // 640 by 360 the width is 1280, so a random 0.25 aims at x = -320, and the goal
                // lies at y = -660, below the view.
                const float width = 2 * position().x, height = position().y;
                for (int i = 0; i < kCoins; ++i)
                    throwCoin({width * (RandomEngine::Rand01() - 0.5f), -height - 300});
            });
        }
    }

    // Sends a coin to the cell and returns its flight time, which tells the base class how long
    // the coin is on its way.
    float approach(Cell cell) override { return throwCoin(centreOf(cell)); }

    void specialCardsShow(Next next) override {
        const auto over = [this, next = std::move(next)] { FlyingWilds::specialCardsShow(next); };
        const auto carriers = cellsOf(CARD_BONUS);
        eachCell([this](Cell cell, const ST_ResultCardInfo& card) {
            // The cap keeps a large value from launching more shells than the bar can hold. Text
            // that is empty or no number gives 0, so such a card sends nothing.
            const int shells = std::min(std::atoi(card.extra_value.c_str()), room().collectnumrequied);
            for (int shell = shells; shell > 0; --shell)
                bar_->flyIn(centreOf(cell), kShellEvery * static_cast<float>(shell));
        });
        // Shells may be in flight already, but the wait below depends on the symbols alone.
        if (carriers.empty()) return over();
        endShow(playSymbols(carriers, Show::Feature), over);
    }

  private:
    // From below the board; returns the seconds that it flies.
    float throwCoin(Vec2 goal) {
        const float seconds = RandomEngine::RandSmallFloat(1, 1.5f), height = position().y;
        const auto aside = [] { return RandomEngine::RandSmallFloat(-150, 150); };
        auto* coin = Sprite::createWithFrameName("coins_animation_1.png");
        // The time is returned even when there is no picture, so the caller keeps its rhythm
        // without the coin.
        if (!coin) return seconds;
        coin->setPosition(aside(), -height / 2 + aside());
        coin->setScale(kCoin);
        // The spinning never ends by itself. It runs beside the jump below, whose last step
        // removes the coin and so stops both.
        coin->runAction(UISpriteFrameAnimationMgr::getInstance().getFramesAni(
            {.format = "coins_animation_%d.png", .end = 38, .start = 1, .forever = true}));
        coin->runAction(
            act::sequence({act::jumpTo(seconds, goal, height * RandomEngine::RandSmallFloat(0.25f, 1)),
                           act::removeSelf()}));
        addChild(coin, 300);
        return seconds;
    }

    // Made in buildFeature and null before it.
    GatherBar* bar_ = nullptr;
};

}  // namespace

const Machine kPriate = {kTheme, makePanel<Slot_Priate>};
