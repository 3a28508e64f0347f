/*
 * Sets up a machine where wild symbols can carry a factor, announced by a banner that rains coins.
 * The doubling itself runs in the base class; the panel decides which symbols take part, which
 * pictures show their factors and how long the coins fall. The coins start when the banner shows
 * and stop when the flash begins, and banner_ links these two steps.
 */
#include "common/RandomEngine.h"
#include "engine/Actions.h"
#include "engine/Director.h"
#include "engine/Layer.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Pictures.h"
#include "themes/Machines.h"
#include "themes/shared/DoublingPanel.h"

using namespace engine;
using Common::RandomEngine;

namespace {

// Scatter and bonus symbols light up with the same pictures, but each with its own scale and
// shift.
constexpr Theme kTheme = {
    .name = "Slot_Tandry",
    .rooms = {18},
    .board = {.cell = {273, 270}, .left = -685, .top = 720, .hidden = 3},
    .motion = {.speed = -3200, .spring = 29, .brakeRows = 2, .mostSpeed = 6000},
    .flyTo = {.longer = 3, .lightsUp = true},
    .lights = {{.name = "tandry_m_holdwin01_%d.png",
                .type = CARD_SCATTER,
                .pictures = 30,
                .start = 1,
                .across = Theme::Light::Middle,
                .height = 1,
                .anchor = 1,
                .scale = 1.596f,
                .shift = {-20, 10}},
               {.name = "tandry_m_holdwin01_%d.png",
                .type = CARD_BONUS,
                .pictures = 30,
                .start = 1,
                .across = Theme::Light::Middle,
                .scale = 2.2216f,
                .shift = {-30, -155}}},
    .frame = {.pictures = {"tandry_m_winkuang01_%d.png", 31, 1}},
    .shows = {.moneyLine = Theme::MoneyLine::InTurn, .opens = Theme::Opens::ByItself},
    .sounds = {.ownFreeSpin = true, .ownMoreSpin = true},
    .sheets =
        "tandry_m_winkuang01_#0.plist game_scene_tandry_chess_#0.plist "
        "tandry_m_holdwin01_#0.plist tandry_m_wildchange01_#0.plist "
        "game_scene_tandry_chess_scatter_#0.plist "
        "game_scene_tandry_chess_wild_#0.plist",
    .skeletons = "spine_game_tandry_double",
};

constexpr int kScatter = 10, kWild = 11;  // its symbols
// makeMark gives no mark above this, so a larger factor never asks for a picture that does not
// exist.
constexpr int kMostFactor = 5;            // that there is a picture for
constexpr DoublingPanel::Look kDouble = {.flash = 2,
                                         .mark = 3,
                                         .end = 3.5f,
                                         .frames = "tandry_m_wildchange01_%d.png",
                                         .frameCount = 32,
                                         .start = 1,
                                         .sound = "sound/tandry_double.mp3",
                                         .banner = "spine_game_tandry_double",
                                         .place = {300, -400},
                                         .scale = 0.89f,
                                         .factor = {50, -80}};

// Narrows the doubling to wild symbols and draws the factors of scatter symbols by itself.
class Slot_Tandry : public DoublingPanel {
  public:
    Slot_Tandry(const Theme& theme, const ST_RoomInfo& room) : DoublingPanel(theme, room, kDouble) {}

  protected:
    // Scatter symbols may have a factor too, but dress draws theirs, and they must not join the
    // doubling of the wild ones.
    bool carriesFactor(const ST_ResultCardInfo& card) const override {
        return card.card_id == kWild && DoublingPanel::carriesFactor(card);
    }

    std::string animationOf(Cell cell, Show show) const override {
        // A Feature show keeps the usual animation even for a wild symbol with a factor.
        const bool multiplies = show != Show::Feature && carriesFactor(dealt(cell));
        return multiplies ? "finish1" : DoublingPanel::animationOf(cell, show);
    }

    Node* makeMark(const ST_ResultCardInfo& card) override {
        const int factor = factorOf(card);
        if (factor > kMostFactor) return nullptr;
        // The pictures are numbered one below the factor: a factor of 2 takes wild_1 and the
        // highest, 5, takes wild_4.
        return Sprite::createWithFrameName("game_scene_tandry_chess_wild_" + std::to_string(factor - 1) +
                                           ".png");
    }

    void dress(Sprite& picture, const ST_ResultCardInfo& card) override {
        if (card.flyto >= 0) return;  // another symbol will cover it
        DoublingPanel::dress(picture, card);
        // A factor of 1 changes nothing and gets no picture. Unlike in makeMark, the name takes
        // the card's own text without subtracting one.
        if (card.card_id == kScatter && factorOf(card) > 1) {
            addPicture(picture, "game_scene_tandry_chess_scatter_" + card.extra_value + ".png",
                       {picture.size().width / 2 + 50, picture.size().height / 2 - 100}, {0.5f, 0.5f}, 1000);
        }
    }

    // Coins rain from the banner until the symbols flash.
    void bannerShows(skeleton::SkeletonAnimation& banner) override {
        // The timer sits on the banner itself, so the reference it captures cannot outlive the
        // banner.
        banner.schedule("coins", 1.0f / 60, [&banner](float) { throwCoin(banner); });
        banner_ = Ptr<Node>(&banner);
    }
    void flashBegins() override {
        // There may have been no banner. Letting go of it afterwards matters, as banner_ would
        // otherwise keep it alive.
        if (banner_) banner_->unschedule("coins");
        banner_ = nullptr;
    }

  private:
    // Coins live for 1 to 1.5 seconds and come at up to 60 a second, so some 60 to 90 are in the
    // air at once.
    static void throwCoin(const skeleton::SkeletonAnimation& banner) {
        constexpr int kPictures = 40;
        Scene* scene = banner.scene();
        // The coins are children of the scene and not of the banner, so they fly on when the
        // banner goes; without a scene there is nowhere to put them.
        if (!scene) return;
        Sprite* coin = UISpriteFrameAnimationMgr::getInstance().create(
            scene, {.format = "coins_animation_%d.png",
                    .end = kPictures,
                    .start = RandomEngine::RandSmallInt(0, kPictures),
                    .delay = 1.0 / 60,
                    .z = 300,
                    .scale = RandomEngine::RandSmallFloat(0.5f, 0.8f),
                    .blend = kNormalBlend});
        if (!coin) return;
        // The bone's place is turned into world coordinates because the coin's parent is the
        // scene. If the skeleton lacks the bone, the coins come from the banner's origin.
        const Vec2 from = banner.nodeToWorld(banner.bonePosition("coins").value_or(Vec2{}));
        // A whole window height and 300 more below the start, so a coin that starts on the screen
        // ends beneath it: with a height of 1080 it drops by 1380.
        const Vec2 to = from + Vec2{static_cast<float>(RandomEngine::RandSmallInt(0, 100)),
                                    -Director::instance().windowSize().height - 300};
        coin->setPosition(from);
        coin->runAction(act::sequence({act::jumpTo(RandomEngine::RandSmallFloat(1, 1.5f), to,
                                                   static_cast<float>(RandomEngine::RandSmallInt(200, 600))),
                                       act::removeSelf()}));
    }

    // Set from bannerShows until flashBegins.
    Ptr<Node> banner_;
};

}  // namespace

const Machine kTandry = {kTheme, makePanel<Slot_Tandry>};
