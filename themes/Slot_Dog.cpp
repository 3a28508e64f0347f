/*
 * Runs a slot in which some symbols change after the reels stop and wild ones then bring money.
 * specialCardsShow drives this in two steps, the second waiting for the first: the changing cells
 * play and are swapped, then the cells with money play. The free-spin handlers share showWon or
 * play a closing figure, with the counts hung on a bone of the skeleton. next is handed to the
 * show that is played, or called directly when there is nothing to play.
 */
#include "common/CommonHelper.h"
#include "engine/Actions.h"
#include "presentation/Modal.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"
#include "themes/Machines.h"
#include "themes/shared/WildMoneyPanel.h"
#include "themes/shared/WildRange.h"

using namespace engine;
using skeleton::SkeletonAnimation;

namespace {

constexpr Theme kTheme = {
    .name = "Slot_Dog",
    .rooms = {17, 10017, 20017, 30017},
    .board = {.cell = {278, 278}, .left = -695, .top = 188, .opensWithoutLast = true},
    .motion = {.spring = 10, .brakeRows = 2.75f, .ownFreeStrips = false},
    .tension = {.isSilent = true},
    .frame = {.pictures = {"dog_m_winkuang01_%d.png", 31}},
    .shows = {.opens = Theme::Opens::ByItself},
    .sounds = {.ownFreeSpin = true, .ownMoreSpin = true},
    .sheets =
        "dog_m_winkuang01_#0.plist game_scene_dog_chess_#0.plist "
        "spine_game_dog_freespin#.plist spine_game_dog_great#.plist "
        "dog_b_winget01_#.plist dog_b_winkuang02_#.plist dog_b_winget02_#.plist",
    .skeletons = "spine_game_dog_roulette spine_game_dog_freespin spine_game_dog_great",
};

constexpr WildMoneyPanel::Money kMoney = {.dealt = {"slots_dog_coins.fnt", 1.125f, {0, 100}},
                                          .flown = {"slots_sword_golden.fnt", 1.5f}};
// In the closing show the money starts to fade after this time and is gone at 1.8 + 0.2 = 2
// seconds, while the count vanishes at 1.8.
constexpr float kTotalStays = 1.8f;  // seconds

// The name lets freeSpinStartUIHandle find the label again from the figure's events, so both
// places must agree on it.
Node* addCount(SkeletonAnimation& figure, const char* digits, int count) {
    auto* number = KivLabel::create(digits);
    number->setNumber(count);
    number->setAnchor({0.5f, 0.5f});
    number->setName("freeSpinCountNum");
    hangOnBone(figure, "num_bz", *number);
    return number;
}

// Symbols turn into others, wild ones bring money, and the bonus game is a wheel over the room.
class Slot_Dog : public WildMoneyPanel {
  public:
    Slot_Dog(const Theme& theme, const ST_RoomInfo& room) : WildMoneyPanel(theme, room, kMoney) {}

    void onStakeChanged() override { showWildRange(*this, room()); }

    bool isBonusOnChess() const override { return true; }
    void startBonusGame(Next over) override { openOverScene("DoubleTurntableDialog", over); }

    void freeSpinStartUIHandle(Node& layer, Next next) override {
        playFreeSpinSounds();
        auto* figure = showWon(layer, next);
        // showWon has already gone on with next in this case; a second call here would continue
        // the game twice.
        if (!figure) return;
        figure->onEvent([figure](int, const std::string& event) {
            if (event == "over") figure->childByName("freeSpinCountNum")->setVisible(false);
        });
    }

    void freeSpinMoreUIHandle(Node& layer, Next next) override {
        playMoreSpinSounds();
        showWon(layer, next);
    }

    void freeSpinEndUIHandle(Node& layer, Next next) override {
        auto* figure = playOnDark(layer, "spine_game_dog_great", "finish", next);
        // next went to playOnDark together with the figure, so it is called here only when no
        // figure came.
        if (!figure) return next();
        playSound("sound/dog_free_spin_box.mp3");
        figure->onEvent([this, figure](int, const std::string& event) {
            // The texts wait for the skeleton's own event. Without a money_bz bone the sum lies at
            // the figure's origin.
            if (event != "finish") return;
            const std::string money = Common::CommonHelper::WholeDigitsText(result().freespin_money);
            addText(*figure, money, "slots_dog_yellowlight.fnt",
                    figure->bonePosition("money_bz").value_or(Vec2{}), 0.5f, {0.5f, 0.5f}, 100)
                ->runAction(act::sequence({act::delay(kTotalStays), act::fadeOut(0.2f)}));
            addCount(*figure, "spine_game_dog_great_number", result().freespin_num_all)
                ->runAction(act::sequence({act::delay(kTotalStays), act::hide()}));
        });
    }

  protected:
    void spinBegins() override { hideWildRange(*this); }

    // What has changed keeps still on its lines.
    bool playsIn(Cell cell, Show show) const override {
        // A changeto below 0 marks a symbol that does not change. Show::Feature is let through for
        // all cells, or the changing ones could not play in specialCardsShow.
        return show == Show::Feature || dealt(cell).changeto < 0;
    }

    void specialCardsShow(Next next) override {
        showAll(changingCells(), "sound/game_scene_dog_10.mp3", [this, next = std::move(next)] {
            changeSymbols();
            showAll(cellsWith([this](const ST_ResultCardInfo& card) { return carriesMoney(card); }),
                    "sound/game_scene_dog_win_wild.mp3", next);
        });
    }

  private:
    void showAll(const std::vector<Cell>& cells, const char* sound, const Next& next) {
        // With no cells there is no sound and no wait. The first step's continuation still runs,
        // so the money is shown on spins where nothing changes.
        if (cells.empty()) return next();
        playSound(sound);
        endShow(playSymbols(cells, Show::Feature), next);
    }

    SkeletonAnimation* showWon(Node& layer, const Next& next) {
        auto* figure = playOnDark(layer, "spine_game_dog_freespin", "finish", next);
        if (figure) {
            Node* count = addCount(*figure, "spine_game_dog_freespin_number", result().freeSpin_cur);
            count->setOpacity(0);
            count->runAction(act::sequence({act::delay(0.2f), act::fadeIn(0.2f)}));
        } else {
            next();
        }
        return figure;
    }
};

}  // namespace

const Machine kDog = {kTheme, makePanel<Slot_Dog>};
