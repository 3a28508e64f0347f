/*
 * Runs a slot with two additions to the plain spin panel: a choice of free spins from three
 * chests, and a win that the result may multiply. Both free-spin handlers open the same window,
 * and the game goes on once a chest has been picked. After the lines, allLinesDone plays the
 * factor's animations, books the extra win and calls next when the longer animation is over.
 */
#include <algorithm>

#include "common/ResourceCache.h"
#include "engine/Actions.h"
#include "engine/Widgets.h"
#include "presentation/Modal.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"
#include "themes/Machines.h"
#include "themes/shared/FreeSpinChoice.h"

using namespace engine;

namespace {

constexpr Theme kTheme = {
    .name = "Slot_Exploration",
    .rooms = {11},
    .board = {.cell = {270, 272}, .left = -680, .top = 172, .above = 15, .scenery = 125},
    .motion = {.spring = 11.5f, .brakeRows = 2.75f, .startsAfter = 0.1f},
    .tension = {.isSilent = true},
    .frame = {.pictures = {"exploration_m_winkuang01_%d.png", 29}},
    .shows = {.drawsLines = false, .framesFeatures = true},
    .sounds = {.ownFreeSpin = true, .ownMoreSpin = true},
    .sheets =
        "exploration_m_winkuang01_#0.plist ExplorationGameScene0.plist "
        "game_scene_exploration_chess_#0.plist",
    .bonusSheets =
        "ExplorationBonusGameScene0.plist exploration_b_box1_#.plist "
        "exploration_b_box2_#.plist exploration_b_box3_#.plist",
    .skeletons = "spine_game_exploration_fiction_bx spine_game_exploration_double",
};

struct Chest {
    int spins;
    float x;  // a share of the window
};
constexpr float kFades = 0.3f;  // seconds
// The order is part of the request: entry 0 uses button picture 1 and is sent as type 1, so the 8
// spins of the last entry go out as type 3.
constexpr Chest kChests[] = {{20, 0.245f}, {14, 0.505f}, {8, 0.765f}};

class Slot_Exploration : public SpinPanel {
  public:
    using SpinPanel::SpinPanel;

    void freeSpinStartUIHandle(Node& layer, Next next) override {
        playFreeSpinSounds();
        showChests(layer, next);
    }
    void freeSpinMoreUIHandle(Node& layer, Next next) override {
        playMoreSpinSounds();
        showChests(layer, next);
    }

  protected:
    // The server may have multiplied the win.
    void allLinesDone(Next next) override {
        const double factor = result().moneyMultiple;
        // A factor of 1 or less, or a result without lines, adds nothing and goes straight on.
        if (factor <= 1 || result().line_info.empty()) return next();
        playSound("sound/game_scene_exploration_win_double.mp3");
        const Size screen = scene()->size();
        // Gives the length of the animation, or 0 when no figure came, so that the waits below
        // still run out and next is reached.
        const auto play = [&](Node* parent, const char* skeleton, const std::string& animation, Vec2 place) {
            auto* figure =
                UISpineAnimationMgr::getInstance().createAnimationToParent(parent, {.skeleton = skeleton,
                                                                                    .animation = animation,
                                                                                    .position = place,
                                                                                    .z = 200,
                                                                                    .removeOnEnd = true});
            return figure ? figure->animationSeconds(animation) : 0;
        };
        const float chest =
            play(this, "spine_game_exploration_fiction_bx", "finish", {0, -screen.height / 2});
        const float words =
            play(scene(), "spine_game_exploration_double", "x" + std::to_string(static_cast<int>(factor)),
                 {screen.width / 2, screen.height / 2});
        later(words, [this, factor] {
            // The single win is taken off the factor: 100 at a factor of 3 books 200 more.
            bookExtraWin(result().oneTimeGainMoney * (factor - 1));
            sendMessage(Common::LOCAL_GAME_UPDATET_WINMONEY);
        });
        // With words of 2 seconds and a chest of 3, the win is booked at 2 and the game goes on at
        // 3.
        later(std::max(words, chest), next);
    }

  private:
    void showChests(Node& layer, const Next& next) {
        awaitChoice();
        auto* window = ImageView::create(
            Common::SpriteFactory::GenResName("single/game_scene_exploration_fs_box_bg.png"));
        layer.addChild(window, 200);
        window->setNormalizedPosition({0.5f, 0.5f});
        window->setOpacity(0);
        window->runAction(act::fadeIn(kFades));
        std::vector<Widget*> buttons;
        for (const Chest& chest : kChests) {
            // The size is read before the button is added, so the pictures are numbered 1 to 3.
            const std::string name =
                "game_scene_exploration_chess_fs_box_btn" + std::to_string(buttons.size() + 1);
            auto* button = Button::create(name + ".png", name + "_down.png", {}, PictureSource::Frame);
            button->setName("Chest" + std::to_string(chest.spins));
            window->addChild(button);
            button->setNormalizedPosition({chest.x, 0.12f});
            buttons.push_back(button);
        }
        // layer is held by reference until a chest is picked, so it has to live at least that
        // long.
        letChoose(buttons, "sound/button_press_2.mp3", [this, &layer, next](size_t choice) {
            takeFreeSpins(kChests[choice].spins, &ST_SpinInfo::free_spin_type, static_cast<int>(choice) + 1);
            lighten(layer, kFades);
            // Waits as long as lighten is given, so the next step does not start in the middle of
            // the fade.
            later(kFades, next);
        });
    }
};

}  // namespace

const Machine kExploration = {kTheme, makePanel<Slot_Exploration>};
