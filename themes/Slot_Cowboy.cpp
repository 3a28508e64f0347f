#include <algorithm>

#include "common/RandomEngine.h"
#include "engine/Actions.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"
#include "themes/Machines.h"

using namespace engine;

namespace {

constexpr Theme kTheme = {
    .name = "Slot_Cowboy",
    .rooms = {8},
    .board = {.cell = {267, 267}, .left = -670, .top = 182},
    .lights = {{.name = "cowboy_b_games_par04", .type = CARD_SCATTER, .anchor = 1, .shift = {10, 0}},
               {.name = "cowboy_b_games_par05", .type = CARD_BONUS, .anchor = 1, .shift = {10, 0}}},
    .frame = {.pictures = {"cowboy_m_kuang01_%d.png", 36}},
    .shows = {.drawsLines = false, .playsServersShow = true, .sparks = "cowboy_b_games_par06"},
    .sounds = {.ownFreeSpin = true, .ownMoreSpin = true},
    .sheets =
        "cowboy_m_kuang01_#0.plist game_scene_cowboy_chess_#0.plist "
        "spine_game_cowboy_freespin#.plist m_all_getcoins01_#0.plist",
    .bonusSheets = "CowboyBonusGameScene0.plist b_flash01_#.plist",
};

constexpr const char* kFreeSpins = "spine_game_cowboy_freespin";
constexpr float kNumberGrows = 1.5666667f;
constexpr float kPlays = 1;  // seconds, a symbol
constexpr float kRests = 2;  // for the coins to be read

// Winning scatter symbols light up one after the other, and each uncovers coins.
class Slot_Cowboy : public SpinPanel {
  public:
    using SpinPanel::SpinPanel;

    void scatterCardsShow() override {  // they have been shown
        later(1, [this] { sendMessage(Common::LOCAL_GAME_SPIN_SCATTER_SHOW_FINISHED); });
    }

    void bonusCardsShow() override {
        playSounds("bonus");
        lightUp(CARD_BONUS, 1, 1, [this] { sendMessage(Common::LOCAL_GAME_SPIN_BONUS_SHOW_FINISHED); });
    }

    void freeSpinStartUIHandle(Node& layer, Next next) override {
        playFreeSpinSounds();
        showFreeSpins(layer, std::move(next));
    }
    void freeSpinMoreUIHandle(Node& layer, Next next) override {
        playMoreSpinSounds();
        showFreeSpins(layer, std::move(next));
    }

  protected:
    void specialCardsShow(Next next) override {
        const auto& lines = result().line_info;
        const bool hasWon = std::any_of(lines.begin(), lines.end(), [this](const ST_ResultLine_V2& line) {
            const auto symbol = room().cards.find(line.wincard);
            return symbol != room().cards.end() && symbol->second.symboltype == CARD_SCATTER;
        });
        if (!hasWon) return next();
        playSounds("scatter");
        lightUp(CARD_SCATTER, 2.66f, kRests, std::move(next));
    }

  private:
    static void playSounds(const std::string& symbol) {
        playSound("sound/cowboy_all_win.mp3");
        playSound("sound/game_scene_cowboy_" + symbol + ".mp3");
    }

    // One after the other at random moments within that time; `next` runs so long after the last.
    void lightUp(CARDTYPE type, float within, float rest, Next next) {
        const auto cells = cellsOf(type);
        const float share = within / static_cast<float>(std::max<size_t>(1, cells.size()));
        for (size_t i = 0; i < cells.size(); ++i) {
            frameCell(cells[i]);
            later(share * (static_cast<float>(i) + Common::RandomEngine::Rand01()),
                  [this, cell = cells[i]] { lightUp(cell); });
        }
        endShow(within + kPlays + rest, std::move(next));
    }

    void lightUp(Cell cell) {
        auto* figure = playSymbol(cell, animationOf(cell, Show::Feature));
        const std::string& money = dealt(cell).extra_value;
        if (!figure || money.empty()) return;
        later(kPlays, [this, cell, figure, coins = money] { uncover(cell, *figure, coins); });
    }

    // The coins stay on the symbol.
    void uncover(Cell cell, Node& figure, const std::string& coins) {
        playSound("sound/game_scene_cowboy_scatter.mp3");
        UISpriteFrameAnimationMgr::getInstance().create(
            this, {.format = "m_all_getcoins01_%d.png", .end = 59, .position = centreOf(cell), .z = 14});
        auto* label = addText(figure, coins, "slots_cowboybonusgame.fnt", {},
                              2.4f / static_cast<float>(coins.size() + 1), {0.5f, 0.5f}, 15);
        label->setOpacity(0);
        label->runAction(act::sequence({act::delay(1), act::fadeIn(0.4f)}));
    }

    void showFreeSpins(Node& layer, Next next) {
        const Vec2 middle{layer.size().width / 2, layer.size().height / 2};
        auto* figure = UISpineAnimationMgr::getInstance().createAnimationToParent(
            &layer, {.skeleton = kFreeSpins,
                     .animation = "freespin",
                     .position = middle,
                     .z = 20,
                     .onComplete = [next](skeleton::SkeletonAnimation*, int) { next(); }});
        if (!figure) return next();
        auto* number = KivLabel::create(std::string(kFreeSpins) + "_n_");
        number->setNumber(result().freeSpin_cur);
        number->setAnchor({0.5f, 0.5f});
        number->setScale(0);
        number->setPosition(middle);
        layer.addChild(number, 21, "freeSpinCountNum");
        figure->onEvent([number](int, const std::string& event) {
            if (event == "number_in") number->runAction(act::scaleTo(kNumberGrows, 1));
        });
    }
};

}  // namespace

const Machine kCowboy = {kTheme, makePanel<Slot_Cowboy>};
