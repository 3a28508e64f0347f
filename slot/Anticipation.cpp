/*
 * Lights up reels and plays a tension sound while a spin can still bring three symbols of a
 * feature. begin() must come first: it counts the symbols of each hope by reel and sizes the lists
 * that the other methods index. Reels are lit when they land or when they stop, as the theme's
 * tension.atRest says, and a stop also gives up the hopes that are out of reach. The sound follows
 * only when playTension() is called, which compares the hopes with what is playing.
 */
#include "slot/Anticipation.h"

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

// The filled fields choose the kind of light: a picture count means frames, otherwise an animation
// name means a skeleton, and otherwise the name is that of a spray. The result can be null, which
// mark() allows for.
Node* light(Node& layer, const Theme::Light& mark, Vec2 place) {
    if (mark.pictures > 0) {
        auto* frames =
            UISpriteFrameAnimationMgr::getInstance().create(&layer, {.format = std::string(mark.name),
                                                                     .end = mark.pictures,
                                                                     .name = "HoldMark",
                                                                     .start = mark.start,
                                                                     .forever = true,
                                                                     .position = place,
                                                                     .anchor = {0.5f, mark.anchor},
                                                                     .scale = mark.scale,
                                                                     .blend = mark.blend});
        // The creation takes one scale for both directions, so the width is set afterwards: scale
        // 2 and width 0.5 give 1 across and 2 up.
        if (frames) frames->setScaleX(mark.scale * mark.width);
        return frames;
    }
    if (!mark.animation.empty()) {
        return UISpineAnimationMgr::getInstance().createAnimationToParent(
            &layer, {.skeleton = std::string(mark.name),
                     .animation = std::string(mark.animation),
                     .loop = true,
                     .position = place,
                     .scale = mark.scale});
    }
    auto* spray = addSpray(layer, std::string(mark.name), place);
    if (!spray) return nullptr;
    // A duration of -1 keeps the spray going until giveUp() removes it.
    spray->setDuration(-1);
    spray->setAnchor({0.5f, mark.anchor});
    spray->setRotation(mark.rotation);
    return spray;
}

}  // namespace

void Anticipation::begin(const ST_SpinResultInfo_V2& result) {
    const auto& reels = result.map_info.roll_info;
    glowed_.assign(reels.size(), false);
    for (Hope& hope : hopes_) {
        // Lights left from the spin before go first, together with its tension.
        giveUp(hope);
        hope.onReel.assign(reels.size(), 0);
        for (size_t reel = 0; reel < reels.size(); ++reel) {
            for (const auto& cell : reels[reel].card_info) {
                const ST_CardInfo* symbol = findSymbol(room_, cell.card_id);
                // Only cells whose flyto is -1 count, and a card that findSymbol() doesn't know is
                // skipped.
                if (cell.flyto == -1 && symbol && symbol->symboltype == hope.type) ++hope.onReel[reel];
            }
        }
    }
}

void Anticipation::symbolFlies(size_t reel) {
    if (!theme_.flyTo.lightsUp) return;
    const bool hasGlowedBefore = glowed_[reel];  // for a feature: that reel sounds different when it stops
    mark(hopes_[0], reel);
    glowed_[reel] = hasGlowedBefore;
}

bool Anticipation::isInReach(const Hope& hope, size_t reel) {
    const auto next = hope.onReel.begin() + static_cast<ptrdiff_t>(reel) + 1;
    const auto reelsLeft = static_cast<int>(hope.onReel.end() - next);
    // Supposes one more symbol on each reel still to come. On five reels that begin 1, 0, 0, the
    // third leaves 1 + 2 = 3, still in reach; another 0 on the fourth leaves 1 + 1 = 2, and the
    // hope is lost.
    return std::accumulate(hope.onReel.begin(), next, 0) + reelsLeft >= kEnoughForAFeature;
}

void Anticipation::reelLands(size_t reel) {
    if (!theme_.tension.atRest) lightUp(reel);
}

void Anticipation::lightUp(size_t reel) {
    for (Hope& hope : hopes_) {
        if (hope.onReel[reel] > 0 && isInReach(hope, reel)) mark(hope, reel);
    }
}

void Anticipation::mark(Hope& hope, size_t reel) {
    glowed_[reel] = true;
    if (!theme_.tension.isSilent) playSound("sound/" + room_.room_name + "_tip_win_sfx.mp3");
    const Theme::Board& board = theme_.board;
    const float left = board.left + board.cell.width * static_cast<float>(reel);
    // The hidden rows lie above the visible ones, so the top is lowered by their height.
    const float top = board.top - board.cell.height * static_cast<float>(board.hidden);
    const float height = board.cell.height * static_cast<float>(board.rows);
    for (const Theme::Light& mark : theme_.lights) {
        if (mark.name.empty() || (mark.type != 0 && mark.type != hope.type)) continue;
        // A mark's height runs from 0 at the bottom of the visible rows to 1 at their top: with
        // the top at 600, 300 of height and a mark at 0.5, y is 450 before the shift.
        const float y = top - height * (1 - mark.height) + mark.shift.y;
        const auto add = [&](float x) {
            Node* node = light(stage_.on(mark.isBehind ? Stage::Behind : Stage::Frames), mark, {x, y});
            // Only real nodes are kept, as giveUp() calls each one without a check.
            if (node) hope.marks.emplace_back(node);
        };
        if (mark.across == Theme::Light::Middle) {
            add(left + board.cell.width / 2 + mark.shift.x);
        } else {
            add(left + mark.shift.x);
            // The shift is mirrored on the right edge: with a cell 100 wide and a shift of 10, the
            // lights stand at 10 and 90.
            add(left + board.cell.width - mark.shift.x);
        }
    }
}

void Anticipation::reelStops(size_t reel) {
    if (theme_.tension.atRest) lightUp(reel);
    for (Hope& hope : hopes_) {
        if (!isInReach(hope, reel)) {
            giveUp(hope);
        } else if (hope.onReel[reel] > 0) {
            // Stays set over later reels without a symbol, until the hope is given up.
            hope.isTense = true;
        }
    }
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
    // Acts on a change only, so the looping sound isn't started again for each reel.
    if (isTense == isSounding_) return;
    isSounding_ = isTense;
    if (isTense) {
        SoundMgr::getInstance().playEffect(kTensionSound, true);
    } else {
        SoundMgr::getInstance().stopEffect(kTensionSound);
    }
}

// Before the first begin() the list is empty, and the answer is false for any reel.
bool Anticipation::hasGlowed(size_t reel) const { return reel < glowed_.size() && glowed_[reel]; }

void Anticipation::end() {
    for (Hope& hope : hopes_)
        giveUp(hope);
    // With both hopes given up, this stops the sound if it still plays.
    playTension();
}
