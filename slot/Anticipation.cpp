#include "slot/Anticipation.h"

#include <algorithm>
#include <numeric>

#include "engine/Particles.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"

using namespace engine;

namespace {

constexpr int kEnoughForAFeature = 3;
constexpr const char* kTensionSound = "sound/tip_win_sfx.mp3";
constexpr int kAny = 0;

enum class Across { Middle, Edges };

// A light over a reel's part of the window: numbered pictures, a spray from a particle file, or a skeleton.
// Heights are shares of the window from its lower edge.
struct HoldMark {
    std::string_view room;
    int type;  // a CARDTYPE or kAny
    std::string_view picture;
    int pictures = 0, start = 0;
    Across across = Across::Edges;
    float height = 0.5f;
    float anchor = 0.5f;
    float scale = 1;
    Vec2 shift = {};  // for the edges x goes inwards
    float rotation = 0;
    BlendMode blend = kAdditiveBlend;
    float width = 1;                  // squeezes it
    std::string_view animation = {};  // of the skeleton
};

constexpr Across kMiddle = Across::Middle, kEdges = Across::Edges;
constexpr HoldMark kMarks[] = {
    {"farm", kAny, "farm_holdwin01_0_%d.png", 30, 0, kEdges, 0.5f, 0.5f, 1, {10, 0}, 0, kNormalBlend},
    {"jewelry", kAny, "hold_win_%d.png", 30, 0, kEdges, 0.5f, 0.5f, 1, {10, 0}},
    {"classic", kAny, "classic_holdwin01_%d.png", 30, 0, kEdges, 0.5f, 0.5f, 1, {10, 0}},
    {"cars", kAny, "car_holdwin01_%d.png", 63, 0, kEdges, 1, 1, 1, {10, 0}},
    {"russia", kAny, "hold_win_%d.png", 30, 0, kEdges, 1, 1, 1, {10, 0}},
    {"sea", CARD_SCATTER, "sea_main_par02", 0, 0, kEdges, 0.5f, 1, 1, {10, 0}},
    {"sea", CARD_BONUS, "sea_main_par01", 0, 0, kEdges, 0.5f, 1, 1, {10, 0}},
    {"cowboy", CARD_SCATTER, "cowboy_b_games_par04", 0, 0, kEdges, 0.5f, 1, 1, {10, 0}},
    {"cowboy", CARD_BONUS, "cowboy_b_games_par05", 0, 0, kEdges, 0.5f, 1, 1, {10, 0}},
    {"egypt", CARD_SCATTER, "egypt_m_games_par01", 0, 0, kMiddle, 1, 1, 1, {}, 180},
    {"egypt", CARD_SCATTER, "egypt_m_games_par01", 0, 0, kMiddle, 0, 1},
    {"egypt", CARD_BONUS, "egypt_m_games_par02", 0, 0, kEdges, 0.5f, 1, 1, {10, 0}},
    {"africa",
     kAny,
     "game_scene_africa_elements_bg_2.png",
     1,
     0,
     kMiddle,
     1,
     1,
     1,
     {},
     0,
     kNormalBlend,
     0.8f},
    {"africa",
     kAny,
     "africa_holdwin_effect01_%d.png",
     60,
     0,
     kMiddle,
     0.5f,
     0.5f,
     2.204f,
     {},
     0,
     kAdditiveBlend,
     0.8f},
    {"flower", kAny, "flower_m_holdwin01_%d.png", 30, 1, kMiddle, 0.5f, 0.5f, 2.2216f},
    {"circus",
     CARD_SCATTER,
     "spine_game_circus_choose",
     0,
     0,
     kMiddle,
     0.5f,
     0.5f,
     0.89f,
     {501, -40},
     0,
     kNormalBlend,
     1,
     "stop_1"},
    {"halloween", kAny, "halloween_m_holdwin01_%d.png", 30, 1, kMiddle, 0.5f, 0.5f, 2.07f},
    {"wolf", kAny, "wolf_m_holdwin01_%d.png", 30, 0, kMiddle, 0.5f, 0.5f, 2.09f},
    {"hiphop", kAny, "hiphop_m_holdwin01_%d.png", 27, 1, kEdges, 0.5f, 0.5f, 2},
    {"magic", kAny, "magic_m_holdwin01_%d.png", 27, 1, kEdges, 0.5f, 0.5f, 2},
    {"japan", kAny, "japan_m_holdwin_1_%d.png", 30, 0, kMiddle, 0.5f, 0.5f, 2, {0, 20}},
    {"polar", kAny, "polar_m_holdwin_1_%d.png", 30, 0, kMiddle, 0.5f, 0.5f, 2},
    {"science", kAny, "science_m_holdwin01_%d.png", 30, 0, kMiddle, 0.5f, 0.5f, 2},
    {"tandry", CARD_SCATTER, "tandry_m_holdwin01_%d.png", 30, 1, kMiddle, 1, 1, 1.596f, {-20, 10}},
    {"tandry", CARD_BONUS, "tandry_m_holdwin01_%d.png", 30, 1, kMiddle, 0.5f, 0.5f, 2.2216f, {-30, -155}},
    {"sword", kAny, "sword_m_line01_%d.png", 30, 0, kEdges},
    {"vampire", kAny, "vampire_m_holdwin01_%d.png", 30, 0, kMiddle, 1, 1, 1.536f, {0, 100}},
};

// These show nothing and keep silent while a reel lands.
constexpr std::string_view kSilent[] = {"exploration", "pirate", "dog"};
// These also light the reels that symbols fly onto.
constexpr std::string_view kFlying[] = {"flower", "halloween", "wolf", "tandry", "sword"};

template <class Rooms>
bool isOneOf(const Rooms& rooms, std::string_view room) {
    return std::find(std::begin(rooms), std::end(rooms), room) != std::end(rooms);
}

Node* light(Node& panel, const HoldMark& mark, Vec2 place) {
    if (mark.pictures > 0) {
        auto* frames =
            UISpriteFrameAnimationMgr::getInstance().create(&panel, {.format = std::string(mark.picture),
                                                                     .end = mark.pictures,
                                                                     .name = "HoldMark",
                                                                     .start = mark.start,
                                                                     .forever = true,
                                                                     .position = place,
                                                                     .anchor = {0.5f, mark.anchor},
                                                                     .z = 3,
                                                                     .scale = mark.scale,
                                                                     .blend = mark.blend});
        if (frames) frames->setScaleX(mark.scale * mark.width);
        return frames;
    }
    if (!mark.animation.empty()) {
        return UISpineAnimationMgr::getInstance().createAnimationToParent(
            &panel, {.skeleton = std::string(mark.picture),
                     .animation = std::string(mark.animation),
                     .loop = true,
                     .position = place,
                     .z = 3,
                     .scale = mark.scale});
    }
    auto* spray = addSpray(panel, std::string(mark.picture), place, 3);
    if (!spray) return nullptr;
    spray->setDuration(-1);
    spray->setAnchor({0.5f, mark.anchor});
    spray->setRotation(mark.rotation);
    return spray;
}

}  // namespace

Anticipation::Anticipation(Node& panel, const ThemeSpec& theme, const ST_RoomInfo& room)
    : panel_(panel), theme_(theme), room_(room) {}

void Anticipation::begin(const ST_SpinResultInfo_V2& result) {
    const auto& reels = result.map_info.roll_info;
    glowed_.assign(reels.size(), false);
    for (Hope& hope : hopes_) {
        giveUp(hope);
        hope.onReel.assign(reels.size(), 0);
        for (size_t reel = 0; reel < reels.size(); ++reel) {
            for (const auto& cell : reels[reel].card_info) {
                const auto symbol = room_.cards.find(cell.card_id);
                const bool counts = cell.flyto == -1 && symbol != room_.cards.end();
                if (counts && symbol->second.symboltype == hope.type) ++hope.onReel[reel];
            }
        }
    }
}

void Anticipation::symbolFlies(size_t reel) {
    if (!isOneOf(kFlying, theme_.room)) return;
    const bool hasGlowedBefore = glowed_[reel];  // for a feature: that reel sounds different when it stops
    mark(hopes_[0], reel);
    glowed_[reel] = hasGlowedBefore;
}

bool Anticipation::isInReach(const Hope& hope, size_t reel) {
    const auto next = hope.onReel.begin() + static_cast<ptrdiff_t>(reel) + 1;
    const auto reelsLeft = static_cast<int>(hope.onReel.end() - next);
    return std::accumulate(hope.onReel.begin(), next, 0) + reelsLeft >= kEnoughForAFeature;
}

void Anticipation::reelLands(size_t reel) {
    for (Hope& hope : hopes_) {
        if (hope.onReel[reel] > 0 && isInReach(hope, reel)) mark(hope, reel);
    }
}

void Anticipation::mark(Hope& hope, size_t reel) {
    glowed_[reel] = true;
    if (isOneOf(kSilent, theme_.room)) return;
    playSound("sound/" + room_.room_name + "_tip_win_sfx.mp3");
    const float left = theme_.startX + theme_.cellWidth * static_cast<float>(reel);
    const float top = theme_.startY - theme_.cellHeight * static_cast<float>(theme_.bufferRows);
    const float height = theme_.cellHeight * std::max(1.0f, room_.axisy);
    for (const HoldMark& mark : kMarks) {
        if (mark.room != theme_.room || (mark.type != kAny && mark.type != hope.type)) continue;
        const float y = top - height * (1 - mark.height) + mark.shift.y;
        const auto add = [&](float x) {
            if (Node* node = light(panel_, mark, {x, y})) hope.marks.emplace_back(node);
        };
        if (mark.across == Across::Middle) {
            add(left + theme_.cellWidth / 2 + mark.shift.x);
        } else {
            add(left + mark.shift.x);
            add(left + theme_.cellWidth - mark.shift.x);
        }
    }
}

void Anticipation::reelStops(size_t reel) {
    for (Hope& hope : hopes_) {
        if (!isInReach(hope, reel)) {
            giveUp(hope);
        } else if (hope.onReel[reel] > 0) {
            hope.isTense = true;
        }
    }
    playTension();
}

void Anticipation::giveUp(Hope& hope) {
    for (const auto& mark : hope.marks)
        mark->removeFromParent();
    hope.marks.clear();
    hope.isTense = false;
}

// One sound, however many reels wait.
void Anticipation::playTension() {
    const bool isTense = hopes_[0].isTense || hopes_[1].isTense;
    if (isTense == isSounding_) return;
    isSounding_ = isTense;
    if (isTense) {
        SoundMgr::getInstance().playEffect(kTensionSound, true);
    } else {
        SoundMgr::getInstance().stopEffect(kTensionSound);
    }
}

bool Anticipation::hasGlowed(size_t reel) const { return reel < glowed_.size() && glowed_[reel]; }

void Anticipation::end() {
    for (Hope& hope : hopes_)
        giveUp(hope);
    playTension();
}
