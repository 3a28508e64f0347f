/*
 * Spreads the gems of a result over random cells, hangs them on the reels as these land, and flies
 * them into the bar. All of it goes through gems_: emptied when a spin begins, filled by
 * resultArrives(), given pictures by columnLands() or flyToWild(), and read by collectGems(). A
 * gem's index there plus one is its number, which decides its picture and its slot.
 */
#include "themes/shared/CollectPanel.h"

#include <algorithm>

#include "common/RandomEngine.h"
#include "engine/Actions.h"
#include "presentation/Sound.h"

using namespace engine;

namespace {

constexpr int kFull[] = {5, 8, 11};  // gems that fill the slots of each jackpot
constexpr int kFlyingZ = 1001;
constexpr float kRise = 0.75f, kHover = 0.2f, kFly = 0.75f;  // seconds

}  // namespace

// Counts the limits that lie below the gem: 1 to 5 give 0, 6 to 8 give 1, and 9 to 11 give 2.
int CollectPanel::jackpotOf(int gem) {
    return static_cast<int>(
        std::count_if(std::begin(kFull), std::end(kFull), [gem](int full) { return full < gem; }));
}

// Asks where the next gem would count, as that is one further only when a jackpot is full. Four
// gems give 0 - 1 = -1, five give 1 - 1 = 0, and eleven give 3 - 1 = 2.
int CollectPanel::wonJackpot() const { return jackpotOf(static_cast<int>(gems_.size()) + 1) - 1; }

void CollectPanel::spinBegins() {
    gems_.clear();
    for (int gem = 1; gem <= kMostGems; ++gem) {
        if (Node* slot = slotOf(gem)) slot->setVisible(false);
    }
}

void CollectPanel::resultArrives() {
    std::vector<Cell> cells;
    eachCell([&](Cell cell, const ST_ResultCardInfo&) {
        if (std::ssize(cells) < look_.cells) cells.push_back(cell);
    });
    // Beyond kMostGems, jackpotOf() would point past the three pictures.
    const auto count = static_cast<size_t>(std::clamp(result().collect_amount_final, 0, kMostGems));
    while (gems_.size() < count && !cells.empty()) {
        const int drawn = Common::RandomEngine::RandSmallInt(0, static_cast<int>(cells.size()));
        gems_.push_back({cells[static_cast<size_t>(drawn)], {}});
        // A drawn cell is taken out, so that no cell gets two gems; if the cells run out first,
        // fewer gems are dealt.
        cells.erase(cells.begin() + drawn);
    }
    // This has to happen before any gem is laid, because the index chooses the picture.
    if (look_.inOrder) std::ranges::sort(gems_, {}, &Gem::cell);
}

void CollectPanel::columnLands(size_t reel) {
    for (size_t i = 0; i < gems_.size(); ++i) {
        if (gems_[i].cell.reel == reel && !gems_[i].picture) layGem(i);
    }
}

// It brings the gems of its cells along.
void CollectPanel::flyToWild(Cell cell, int symbol) {
    WildMoneyPanel::flyToWild(cell, symbol);
    const SpinRoller& there = reel(cell.reel);
    for (size_t i = 0; i < gems_.size(); ++i) {
        const Cell at = gems_[i].cell;
        // The cards are compared by pointer, so gems on other rows come along when the same card
        // lies there. The base class goes first, so that these are the cards it has left.
        if (at.reel == cell.reel && there.cardAt(at.row) == there.cardAt(cell.row)) layGem(i);
    }
}

void CollectPanel::layGem(size_t index) {
    auto& [cell, picture] = gems_[index];
    picture = Sprite::create();
    picture->setFrameName(look_.pictures[jackpotOf(static_cast<int>(index) + 1)]);
    picture->setScale(look_.scale);
    // Turns the distance from the lower right corner into one from the middle: in a cell of 200 by
    // 160, a corner of {30, 40} gives {70, -40}.
    const Vec2 place{cellSize().width / 2 - look_.corner.x, look_.corner.y - cellSize().height / 2};
    reel(cell.reel).hang(*picture, cell.row, place);
}

void CollectPanel::collectGems(Next next) {
    if (gems_.empty()) return next();
    const std::string sound = "sound/game_scene_" + room().room_name + "_gem_";
    playSound(sound + "up.mp3");
    later(look_.fliesIn, [sound] { playSound(sound + "in.mp3"); });
    for (size_t i = 0; i < gems_.size(); ++i) {
        const Node* slot = slotOf(static_cast<int>(i) + 1);
        // A gem that cannot fly is passed over here, but its slot is still shown below, so the bar
        // has the right number.
        if (!slot || !gems_[i].picture || !gems_[i].picture->parent()) continue;
        fly(*gems_[i].picture, *slot);
        gemFlies(*gems_[i].picture);
    }
    // The sum of the steps in fly(), 1.7 seconds, so the slots light up as the gems vanish.
    later(kRise + kHover + kFly, [this, next = std::move(next)] {
        for (int gem = 1; gem <= static_cast<int>(gems_.size()); ++gem) {
            if (Node* slot = slotOf(gem)) slot->setVisible(true);
        }
        next();
    });
}

void CollectPanel::fly(Sprite& gem, const Node& slot) {
    // Read before the gem leaves its reel, since its place in the world depends on its parent.
    const Vec2 from = worldToNode(gem.worldPosition());
    gem.removeFromParent(false);
    gem.setPosition(from);
    addChild(&gem, kFlyingZ);
    gem.runAction(act::sequence({act::moveBy(kRise, {0, 100}), act::delay(kHover),
                                 act::exponentialInOut(act::moveTo(kFly, worldToNode(slot.worldPosition()))),
                                 act::removeSelf()}));
}
