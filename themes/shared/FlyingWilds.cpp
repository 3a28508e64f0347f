/*
 * Stages the arrival of wild symbols. flyToBegins() opens with a sound and, if the look has them,
 * lights and a dark board; then each symbol waits a random while in flyToWild(), is announced by
 * approach() and put down by land(). Animations are named by their part and reel, so undress() can
 * erase them without keeping pointers. specialCardsShow() puts out the lights and lets go of the
 * dark layer.
 */
#include "themes/shared/FlyingWilds.h"

#include "common/RandomEngine.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"

using namespace engine;

namespace {

constexpr int kFrameZ = 300, kFlashZ = 301, kHeraldZ = 302;  // over the darkened board
constexpr const char* kLights = "Shine";
constexpr const char* kHerald = "WildCardCoins";
constexpr const char* kFrame = "WildCardFrame";
constexpr const char* kFlash = "WildCardFlash";

}  // namespace

// Clears the frames that a spin without lines has left standing.
void FlyingWilds::spinBegins() { undressAll(); }

// In the one-by-one show only the winners of a line are framed. Without lines they stay until the next spin.
void FlyingWilds::allLinesDone(Next next) {
    if (!result().line_info.empty()) undressAll();
    next();
}

void FlyingWilds::flyToBegins(const std::vector<Cell>&) {
    playSound(look_.sound);
    if (look_.lights.count > 0) addLights();
    if (look_.figure.skeleton) dark_ = showInTheDark(*this, look_.figure);
}

void FlyingWilds::addLights() {
    const Vec2 first = centreOf({0, 0});
    const float columns = static_cast<float>(result().map_info.roll_info.size());
    // From the middle of the first cell to the board's upper left corner: a middle at -400 and
    // cells 200 wide give -500, and five columns put the right edge at 500.
    const float left = first.x - cellSize().width / 2, top = first.y + cellSize().height / 2;
    for (const bool isRight : {false, true}) {
        UISpriteFrameAnimationMgr::getInstance().create(
            this, {.format = look_.lights.pictures,
                   .end = look_.lights.count,
                   .name = std::string(kLights) + (isRight ? "Right" : "Left"),
                   .forever = true,
                   .position = {left + (isRight ? columns * cellSize().width : 0), top},
                   .anchor = {isRight ? 0.0f : 1.0f, 1},
                   .z = look_.figure.skeleton ? kFrameZ : 0,
                   .flip = isRight});
    }
}

// A count of 0 means that the look does without this part. The name holds the reel but not the
// row, as in "WildCardFrame2", which is what undress() builds again.
Sprite* FlyingWilds::play(const Frames& frames, Cell cell, const std::string& name, int z, bool forever) {
    if (frames.count == 0) return nullptr;
    return UISpriteFrameAnimationMgr::getInstance().create(this, {.format = frames.pictures,
                                                                  .end = frames.count,
                                                                  .name = name + std::to_string(cell.reel),
                                                                  .start = frames.start,
                                                                  .forever = forever,
                                                                  .position = centreOf(cell) + frames.shift,
                                                                  .z = z,
                                                                  .blend = frames.blend});
}

// The random share of `spread` keeps the symbols from landing together. The captures are copies,
// since both waits outlast this call.
void FlyingWilds::flyToWild(Cell cell, int symbol) {
    later(look_.spread * Common::RandomEngine::Rand01(),
          [=, this] { later(approach(cell), [=, this] { land(cell, symbol); }); });
}

// What it returns is how long land() waits.
float FlyingWilds::approach(Cell cell) {
    play(look_.herald, cell, kHerald, kHeraldZ);
    return look_.heraldSeconds;
}

void FlyingWilds::land(Cell cell, int symbol) {
    // The base class changes the symbol here rather than in flyToWild(), so that the old one stays
    // until the herald is done.
    SpinPanel::flyToWild(cell, symbol);
    // An empty text means no sound; the pointer itself must not be null.
    if (*look_.landing) playSound(look_.landing);
    play(look_.frame, cell, kFrame, kFrameZ, true);
    play(look_.flash, cell, kFlash, kFlashZ);
    const auto picture = room().res_info.card_pics.find(symbol);
    // The layer removes itself when its time is up, although dark_ may still point to it; without
    // a parent there is no darkness to draw on.
    if (!dark_ || !dark_->parent() || picture == room().res_info.card_pics.end()) return;
    // The symbol itself lies below the darkness.
    addPicture(*dark_, picture->second, centreOf(cell) - dark_->position(), {0.5f, 0.5f}, 1);
}

void FlyingWilds::reelStops(size_t index) {
    // Unless the look keeps its frames at rest, they go as their reel stops.
    if (!look_.framedAtRest) undress(index);
}

void FlyingWilds::undress(size_t reel) {
    for (const char* part : {kHerald, kFrame, kFlash})
        UISpriteFrameAnimationMgr::getInstance().eraseAnimate(part + std::to_string(reel));
}

void FlyingWilds::undressAll() {
    for (size_t reel = 0; reel < result().map_info.roll_info.size(); ++reel)
        undress(reel);
}

void FlyingWilds::specialCardsShow(Next next) {
    // The common beginning of the names takes both the left and the right lights.
    UISpriteFrameAnimationMgr::getInstance().eraseAnimateWithPreStr(kLights);
    // This does not end the darkness, which runs out by itself; it only stops land() from adding
    // to it.
    dark_ = nullptr;
    next();
}
