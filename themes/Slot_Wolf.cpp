/*
 * Sets up a machine where the player picks free spins by their number and win factor, and where a
 * running figure goes ahead of spreading wild symbols. The chosen factor is shown on badges beside
 * the reels from the choice until the series ends, and updateData puts it back when a series is
 * already running. The doubling of symbols comes from the base class, with this machine's own
 * marks, times and pictures.
 */
#include "engine/Actions.h"
#include "engine/LayoutFile.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Modal.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"
#include "themes/Machines.h"
#include "themes/shared/DoublingPanel.h"
#include "themes/shared/FreeSpinChoice.h"
#include "themes/shared/RunningFigure.h"
#include "themes/shared/WinFactor.h"

using namespace engine;

namespace {

constexpr Theme kTheme = {
    .name = "Slot_Wolf",
    .rooms = {14},
    .board = {.cell = {279, 265}, .left = -700, .top = 690, .hidden = 3},
    .motion = {.spring = 10, .brakeRows = 3},
    .flyTo = {.longer = 3, .lightsUp = true},
    .lights =
        {{.name = "wolf_m_holdwin01_%d.png", .pictures = 30, .across = Theme::Light::Middle, .scale = 2.09f}},
    .frame = {.pictures = {"wolf_m_winkuang01_%d.png", 46}},
    .shows = {.moneyLine = Theme::MoneyLine::InTurn, .opens = Theme::Opens::ByItself},
    .sounds = {.ownFreeSpin = true},
    .sheets =
        "wolf_m_winkuang01_#0.plist wolf_m_winkuang02_#0.plist "
        "game_scene_wolf_chess_#0.plist wolf_m_holdwin01_#0.plist "
        "wolf_m_changewild01_#0.plist wolf_m_changewild02_#0.plist "
        "WolfGameScene0.plist common_AfricaGameScene_AfricaBonusGameScene0.plist",
};

// Used with both signs, so the two badges stand at -752 and 752.
constexpr float kBadgeX = 752;  // beside the reels
constexpr int kWild = 11;
constexpr const char* kBadge = "game_scene_wolf_allwin.png";

constexpr DoublingPanel::Look kDouble = {.flash = 1.7f,
                                         .mark = 2.2f,
                                         .end = 2.5f,
                                         .frames = "wolf_m_changewild01_%d.png",
                                         .frameCount = 36,
                                         .start = 0,
                                         .sound = "sound/wolf_win_more.mp3",
                                         .banner = "spine_game_wolf_double",
                                         .place = {300, -600},
                                         .scale = 0.89f,
                                         .factor = {50, -100}};

// frameOf returns a reference, so this has to be a lasting object and not one made during the
// call.
constexpr Theme::Frame kWildFrame = {.pictures = {"wolf_m_winkuang02_%d.png", 46}};

// Adds the choice of free spins, the badges and its own way for wild symbols to appear.
class Slot_Wolf : public DoublingPanel {
  public:
    Slot_Wolf(const Theme& theme, const ST_RoomInfo& room) : DoublingPanel(theme, room, kDouble) {}

    void updateData() override {
        const ST_RoomInfo* now = findRoom(room().room_id);
        // Shows the factor only while spins are left and a factor is set. Otherwise the badges
        // stay as they are; freeSpinEndUIHandle is what hides them.
        if (now && now->free_spin_num > 0 && now->freespin_bet > 0) factor_.show(now->freespin_bet);
    }

    void freeSpinStartUIHandle(Node& layer, Next next) override {
        const auto offers = offeredFreeSpins(result());
        if (!offers.empty()) awaitChoice();
        Node* dialog = offers.empty() ? nullptr : loadLayout("res/wolf_choose/wolf_choose.csb");
        // Without offers, or if the layout does not load, the series starts with the common
        // screen.
        if (!dialog) return SpinPanel::freeSpinStartUIHandle(layer, next);
        SoundMgr::getInstance().playMusic("sound/wolf_win_bgm.mp3");
        playSound("sound/wolf_big_spin.mp3");
        dialog->setPosition(layer.size().width / 2, layer.size().height / 2);
        // A short bounce of about 0.13 seconds that leaves the dialog at 0.95 of its size, not at
        // 1.
        dialog->runAction(act::sequence({act::scaleTo(0.05f, 1.02f), act::scaleTo(0.0833333f, 0.95f)}));
        layer.addChild(dialog, 20, "chooseDlg");
        std::vector<Widget*> buttons;
        for (size_t i = 0; i < offers.size(); ++i) {
            // The layout counts in two ways: "times" and "button_touch" start at 1 but "multiply"
            // at 0, so the first offer is written to times1 and multiply0 and pressed on
            // button_touch1.
            const std::string number = std::to_string(i + 1);
            writeText(*dialog, "times" + number, std::to_string(offers[i].spins));
            writeText(*dialog, "multiply" + std::to_string(i), std::to_string(offers[i].factor));
            if (auto* button = dialog->findByName<Widget>("button_touch" + number)) buttons.push_back(button);
        }
        // The offers are captured by value, because the press comes long after this method has
        // returned.
        letChoose(buttons, "sound/wolf_big_start.mp3", [this, offers, next](size_t choice) {
            factor_.show(offers[choice].factor);
            // The server gets the position in the list, counted from 0, together with the number
            // of spins.
            takeFreeSpins(offers[choice].spins, &ST_SpinInfo::freespin_times_range_index,
                          static_cast<int>(choice));
            next();
        });
    }

    void freeSpinEndUIHandle(Node& layer, Next next) override {
        factor_.hide();
        SpinPanel::freeSpinEndUIHandle(layer, next);
    }

  protected:
    const Theme::Frame& frameOf(int symbol) const override {
        return symbol == kWild ? kWildFrame : DoublingPanel::frameOf(symbol);
    }

    Node* makeMark(const ST_ResultCardInfo& card) override {
        // Counts the "x" too, so that longer texts shrink and stay about as wide: "x5" is scaled
        // by 1.5 / 2 = 0.75 and "x10" by 1.5 / 3 = 0.5.
        const float digits = card.extra_value.size() + 1;
        Label* mark = Label::createWithBitmapFont("slots_dailybonus_yellow.fnt", "x" + card.extra_value);
        mark->setScale(1.5f / digits);
        return mark;
    }

    void buildFeature() override {
        for (const float x : {-kBadgeX, kBadgeX}) {
            // Both badges are handed to factor_, so the other methods need not know how many there
            // are.
            factor_.addBadge(
                *this, {kBadge, {x, -190}, "slots_dailybonus_yellow.fnt", {0.5f, 0.58f}, 0.22f, "Win X"});
        }
    }

    void flyToBegins(const std::vector<Cell>& cells) override {
        // One figure for each cell, sent to the middle of its reel.
        for (const Cell cell : cells)
            runToReel(*this, room().room_name, centreOf(cell).x, cellSize().width);
    }

    void flyToWild(Cell cell, int symbol) override {
        // Adds the card directly and does not call the base class's flyToWild.
        Sprite* picture = addFlyToCard(cell, symbol);
        picture->setOpacity(0);
        // The card stays unseen for the first 0.27 seconds and is fully there after about 0.43.
        picture->runAction(act::sequence({act::delay(0.2666667f), act::fadeIn(0.1666667f)}));
        UISpriteFrameAnimationMgr::getInstance().create(
            picture, {.format = "wolf_m_changewild02_%d.png",
                      .end = 29,
                      .name = "WildCardFrame" + std::to_string(cell.reel),
                      .position = {picture->size().width / 2, picture->size().height / 2 + 23},
                      .z = 999,
                      .scale = 1.92});
    }

  private:
    // Shown by the choice or by updateData, hidden when the series ends.
    WinFactor factor_;
};

}  // namespace

const Machine kWolf = {kTheme, makePanel<Slot_Wolf>};
