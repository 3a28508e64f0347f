/*
 * Runs a slot board where gems fill the slots of three jackpots on an animated frame. buildFeature
 * makes the frame first and hangs the texts and hidden gems on its bones; slotOf then gives the
 * base class the slot for a gem. Wilds that fly in are replaced by a figure that keeps moving by
 * itself, and superJackpotLights counts a win up in a window.
 */
#include <algorithm>
#include <cmath>

#include "common/CommonHelper.h"
#include "engine/Actions.h"
#include "engine/Director.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"
#include "themes/Machines.h"
#include "themes/shared/GemJackpots.h"

using namespace engine;

namespace {

constexpr Theme kTheme = {
    .name = "Slot_Science",
    .rooms = {13},
    .board = {.cell = {218, 170}, .left = -555, .top = 350, .rows = 4, .hidden = 3, .opensWithoutLast = true},
    .motion = {.spring = 12, .brakeRows = 4.25f},
    .flyTo = {.longer = 1},
    .lights =
        {{.name = "science_m_holdwin01_%d.png", .pictures = 30, .across = Theme::Light::Middle, .scale = 2}},
    .frame = {.pictures = {"science_m_winkuang01_%d.png", 30}},
    .shows = {.opens = Theme::Opens::ByItself},
    .sounds = {.ownFreeSpin = true, .ownMoreSpin = true},
    .sheets =
        "game_scene_science_chess_#0.plist science_m_winkuang01_#0.plist "
        "spine_game_science_collect#.plist science_m_holdwin01_#0.plist",
    .skeletons =
        "spine_game_science_collect_minor spine_game_science_collect_major "
        "spine_game_science_collect_super spine_game_science_frame",
};

constexpr const char* kGem = "game_scene_science_chess_bg1_frame.png";
constexpr GemJackpots::Look kLook = {
    .gems = {.pictures = {kGem, kGem, kGem}, .corner = {30, 30}, .scale = 1, .fliesIn = 1.5f},
    .worthScale = 0.4f,
    .worthRoom = 260,
    .hasCents = false,
    .font = "slots_science_yellow.fnt",
    .button = {"game_scene_science_chess_super2_btn_up.png", "game_scene_science_chess_super2_btn_down.png"}};
// This makes 11 slots. Gems 1 to 5 belong to the first jackpot, 6 to 8 to the second and 9 to 11
// to the third.
constexpr int kSlots[] = {5, 3, 3};                                // of each jackpot
// Growing and staying take 8/3 seconds together, so the full amount stands for 1/3 of a second
// after the count ends.
constexpr float kCountUp = 7.0f / 3, kGrow = 1, kStay = 5.0f / 3;  // seconds

// Gems charge the jackpots of a frame around the reels.
class Slot_Science : public GemJackpots {
  public:
    Slot_Science(const Theme& theme, const ST_RoomInfo& room) : GemJackpots(theme, room, kLook) {}

  protected:
    void buildFeature() override {
        frame_ = UISpineAnimationMgr::getInstance().createAnimationToParent(
            this, {.skeleton = "spine_game_science_frame",
                   .animation = "breath",
                   .loop = true,
                   .position = {0, -Director::instance().windowSize().height / 2},
                   .z = 20});
        // The texts and slots are children of the frame, and put uses it unchecked, so nothing
        // more can be built without it.
        if (!frame_) return;
        for (int i = 0; i < 3; ++i) {
            texts_[i] = BitmapText::create("", "slots_science_bar.fnt");
            put(*texts_[i], kNames[i]);
            for (int slot = 1; slot <= kSlots[i]; ++slot) {
                slots_.push_back(ImageView::create(kGem, PictureSource::Frame));
                slots_.back()->setVisible(false);
                put(*slots_.back(), kNames[i] + std::to_string(slot));
            }
        }
        // Comes last, because the texts must exist before the worth is written.
        showWorth(room().accumulate_money);
    }

    // Gems count from 1 and the list from 0, so gem 6 is entry 5, the first slot of the second
    // jackpot. Without a frame the list is empty and must not be read.
    Node* slotOf(int gem) override { return frame_ ? slots_[static_cast<size_t>(gem - 1)] : nullptr; }

    void flyToBegins(const std::vector<Cell>&) override { playSound("sound/science_wild_come.mp3"); }

    // It turns over as it comes and then breathes, whatever is shown of the lines.
    void flyToWild(Cell cell, int symbol) override {
        Sprite* wild = addFlyToCard(cell, symbol);
        const ST_CardInfo* seen = symbolAt(cell);
        if (!seen) return;
        auto* figure = UISpineAnimationMgr::getInstance().createAnimationToParent(
            wild, {.skeleton = "spine_game_science_" + seen->game_pic_suf,
                   .name = "FlownWild",
                   .animation = "change",
                   .then = "change_breath",
                   .position = {wild->size().width / 2, wild->size().height / 2}});
        // The still picture is hidden only if the figure exists; otherwise it stays as the sign of
        // the wild.
        if (figure) wild->setOpacity(0);
    }
    // A flown wild takes no part in the line shows, which would break into its own animation.
    // Feature shows still play it.
    bool playsIn(Cell cell, Show show) const override {
        return show == Show::Feature || dealt(cell).flyto < 0;
    }

    // The number runs up from its first digit: "$20000" to "$25340".
    void superJackpotLights(Node& window, double amount) override {
        // The power of ten below the amount: 25340 gives 10000, and so a start at 20000. The floor
        // of 1 keeps the logarithm off zero; an amount of 0.5 gives a unit of 1 and a start at 0.
        const double unit = std::pow(10, std::floor(std::log10(std::max(1.0, amount))));
        const double from = std::floor(amount / unit) * unit;
        // Cents are shown for the whole count if the amount has any, so the text doesn't change
        // its form on the way.
        const int digits = amount > std::trunc(amount) ? 2 : 0;
        auto* label = KivLabel::create("spine_game_science_collect_robot_n_");
        label->setAnchor({0.5f, 0.5f});
        label->setScale(0);
        window.addChild(label, 101, "SuperRunningText");
        label->runAction(act::progress(kCountUp, [from, amount, digits](Node& text, float share) {
            using Common::CommonHelper;
            static_cast<KivLabel&>(text).setString(
                "$" + CommonHelper::ClipFloatString(
                          CommonHelper::Double2String(from + (amount - from) * share), digits));
        }));
        // Runs beside the count above and removes the label, so it has to last longer than
        // kCountUp.
        label->runAction(act::sequence({act::scaleTo(kGrow, 1), act::delay(kStay), act::removeSelf()}));
    }

  private:
    // The thing takes the name of its bone. If the bone isn't found, it sits at the origin of the
    // frame.
    void put(Node& thing, const std::string& bone) {
        thing.setPosition(frame_->bonePosition(bone).value_or(Vec2{}));
        frame_->addChild(&thing, 0, bone);
    }

    skeleton::SkeletonAnimation* frame_ = nullptr;
    // In the order of the gem numbers, which slotOf relies on.
    std::vector<Node*> slots_;
};

}  // namespace

const Machine kScience = {kTheme, makePanel<Slot_Science>};
