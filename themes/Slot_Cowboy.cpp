/*
 * Runs the machine of room 8, where the scatter and bonus symbols of a win play at random moments.
 * Both go through lightUp(), which frames the line, sets a timer for each symbol and counts them
 * off in left_; the last to finish ends the show. Scatter symbols also uncover their coins. As
 * left_ is shared, one such show must be over before another begins. The start of free spins and
 * the win of more share showFreeSpins().
 */
#include <algorithm>

#include "common/RandomEngine.h"
#include "engine/Actions.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"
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
    .shows = {.drawsLines = false,
              .playsServersShow = true,
              .sparks = "cowboy_b_games_par06",
              .opens = Theme::Opens::AfterSpecialShow},
    .sounds = {.ownFreeSpin = true, .ownMoreSpin = true},
    .sheets =
        "cowboy_m_kuang01_#0.plist game_scene_cowboy_chess_#0.plist "
        "spine_game_cowboy_freespin#.plist m_all_getcoins01_#0.plist",
    .bonusSheets = "CowboyBonusGameScene0.plist b_flash01_#.plist",
};

constexpr const char* kFreeSpins = "spine_game_cowboy_freespin";
constexpr float kNumberGrows = 1.5666667f;
constexpr float kStill = 1, kCoinsAreRead = 2;  // seconds
constexpr const char* kBurst = "ScatterCoins";

// Winning scatter symbols light up one after the other, and each uncovers coins.
class Slot_Cowboy : public SpinPanel {
  public:
    using SpinPanel::SpinPanel;

    void scatterCardsShow() override {  // they have been shown
        later(1, [this] { sendMessage(Common::LOCAL_GAME_SPIN_SCATTER_SHOW_FINISHED); });
    }

    void bonusCardsShow() override {
        lightUp(CARD_BONUS, "bonus", 1, kStill,
                [this] { sendMessage(Common::LOCAL_GAME_SPIN_BONUS_SHOW_FINISHED); });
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
        lightUp(CARD_SCATTER, "scatter", 2.66f, 0, [next = std::move(next)] {
            // Every burst was made under this one name, so a single call clears them all before
            // the spin goes on.
            UISpriteFrameAnimationMgr::getInstance().eraseAnimate(kBurst);
            next();
        });
    }

    // A line that is shown alone ends before its first scatter symbol.
    std::vector<Cell> cellsIn(const ST_ResultLine_V2& line, Show show) const override {
        auto cells = cellsOf(line);
        if (show != Show::OneLine) return cells;
        const auto scatter =
            std::find_if(cells.begin(), cells.end(), [this](Cell cell) { return isOf(cell, CARD_SCATTER); });
        // Everything from the first scatter on is cut, whatever follows it: a line of A, B,
        // scatter, C keeps A and B. Without a scatter the search gives end(), and the line stays
        // whole.
        return {cells.begin(), scatter};
    }

  private:
    bool isOf(Cell cell, CARDTYPE type) const {
        const ST_CardInfo* symbol = symbolAt(cell);
        return symbol && symbol->symboltype == type;
    }

    // The symbols that have won light up one after the other, at random moments within that time. Without any
    // it takes `still` seconds.
    void lightUp(CARDTYPE type, const std::string& sound, float within, float still, const Next& next) {
        // There are three early ways out. Without winning lines the spin goes on at once; without
        // a line of this type it waits `still` seconds; a line with none of these symbols has been
        // framed by then, so it leaves through endShow().
        if (result().line_info.empty()) return next();
        playSound("sound/cowboy_all_win.mp3");
        const ST_ResultLine_V2* line = lineOf(type);
        if (!line) return later(still, next);
        playSound("sound/game_scene_cowboy_" + sound + ".mp3");
        auto cells = cellsOf(*line);
        for (const Cell cell : cells)
            frameCell(cell);
        // The whole line has been framed by now; only the symbols of this type go on to play.
        std::erase_if(cells, [&](Cell cell) { return !isOf(cell, type); });
        if (cells.empty()) return endShow(still, next);
        left_ = cells.size();
        const float rest = type == CARD_SCATTER ? kCoinsAreRead : kStill;
        // Each symbol starts at a random point in its own share, so they keep their order. Scatter
        // on a line of 5 positions gives 2.66 / 5 = 0.532: the first starts within 0 to 0.532, the
        // second within 0.532 to 1.064.
        const float share = within / static_cast<float>(line->pos.size());
        for (size_t i = 0; i < cells.size(); ++i) {
            later(share * (static_cast<float>(i) + Common::RandomEngine::Rand01()), [=, this,
                                                                                     cell = cells[i]] {
                auto* figure = playSymbol(cell, animationOf(cell, Show::Feature));
                // A symbol that has no animation still takes a second and is counted off;
                // otherwise left_ would never reach 0 and `next` would never run.
                const float plays = figure ? figure->animationSeconds(figure->currentAnimation()) : kStill;
                later(plays, [=, this] {
                    if (figure && type == CARD_SCATTER) uncover(cell, *figure);
                    // Animations may differ in length, so the last to finish ends the show, not
                    // the last to start. Coins then get 2 seconds to be read, bonus symbols 1.
                    if (--left_ == 0) endShow(rest, next);
                });
            });
        }
    }

    // The coins stay on the symbol.
    void uncover(Cell cell, Node& figure) {
        const std::string& coins = dealt(cell).extra_value;
        if (coins.empty()) return;
        playSound("sound/game_scene_cowboy_scatter.mp3");
        UISpriteFrameAnimationMgr::getInstance().create(this, {.format = "m_all_getcoins01_%d.png",
                                                               .end = 59,
                                                               .name = kBurst,
                                                               .position = centreOf(cell),
                                                               .z = 14});
        // The longer the text, the smaller it gets, to keep its width within the symbol: "100" is
        // scaled by 2.4 / 4 = 0.6, "10000" by 0.4.
        auto* label = addText(figure, coins, "slots_cowboybonusgame.fnt", {},
                              2.4f / static_cast<float>(coins.size() + 1), {0.5f, 0.5f}, 15);
        // Unseen for the first second, while the burst plays over the symbol.
        label->setOpacity(0);
        label->runAction(act::sequence({act::delay(1), act::fadeIn(0.4f)}));
    }

    void showFreeSpins(Node& layer, Next next) {
        // `next` isn't moved here, because it is needed once more below if there is no figure.
        auto* figure = playOnDark(layer, kFreeSpins, "freespin", next);
        if (!figure) return next();
        auto* number = KivLabel::create(std::string(kFreeSpins) + "_n_");
        number->setNumber(result().freeSpin_cur);
        number->setAnchor({0.5f, 0.5f});
        // The number is there from the start but has no size. It grows to full size when the
        // figure's animation sends "number_in", so an animation without that event would never
        // show it.
        number->setScale(0);
        number->setPosition(figure->position());
        layer.addChild(number, 21, "freeSpinCountNum");
        figure->onEvent([number](int, const std::string& event) {
            if (event == "number_in") number->runAction(act::scaleTo(kNumberGrows, 1));
        });
    }

    size_t left_ = 0;  // symbols that have yet to play
};

}  // namespace

const Machine kCowboy = {kTheme, makePanel<Slot_Cowboy>};
