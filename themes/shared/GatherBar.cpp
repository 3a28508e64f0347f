/*
 * Builds a bar with an icon and lets things fly to that icon on a bent path. flyIn starts a
 * flight, its end calls arrive, and arrive counts one more through show, which caps the count and
 * moves the bar and its spray. The bar needs init first, and a parent before anything flies in,
 * because the flying things become children of that parent.
 */
#include "themes/shared/GatherBar.h"

#include <algorithm>
#include <cmath>

#include "common/RandomEngine.h"
#include "engine/Actions.h"
#include "presentation/Pictures.h"

using namespace engine;
using Common::RandomEngine;

namespace {

constexpr int kFlyingZ = 300;  // over the symbols

// On its way a thing first draws back, to one side or the other, turned by the angle between both places as
// they are seen from the middle of the screen's upper edge.
Action* fly(float seconds, Vec2 from, Vec2 to, float bend) {
    const float angle = std::atan2(from.x * to.y - from.y * to.x, from.x * to.x + from.y * to.y);
    const float back = (to - from).length() * RandomEngine::RandSmallFloat(0.1f, 0.35f);
    const float aside = back * bend * RandomEngine::RandSmallFloat(1, 2);
    const float side = RandomEngine::RandSmallInt(0, 2) == 0 ? aside : -aside;
    const Vec2 way{side * std::sin(angle) - back * std::cos(angle), side * std::cos(angle)};
    // The goal is also the second control point, so only the first one bends the path, and the
    // thing slows down as it gets there.
    return act::bezierTo(seconds, from + way, to, to);
}

}  // namespace

bool GatherBar::init() {
    auto* back = ImageView::create(look_.back, PictureSource::Frame);
    setSize(back->size());
    addChild(back, 0, "ProcessBg");
    bar_ = LoadingBar::create(look_.bar, PictureSource::Frame);
    bar_->setAnchor({look_.barAnchor, 0.5f});
    bar_->setNormalizedPosition(look_.barPlace);
    back->addChild(bar_, 1, "Process");
    // Without a name for the spray spray_ stays null, which show() allows for.
    if (*look_.spray) spray_ = addSpray(*bar_, look_.spray);
    icon_ = ImageView::create(look_.icon, PictureSource::Frame);
    const Size size = back->size();
    icon_->setPosition(size.width * look_.iconPlace.x + look_.iconShift.x,
                       size.height * look_.iconPlace.y + look_.iconShift.y);
    back->addChild(icon_, 2, "CollectIcon");
    show(0);
    return true;
}

void GatherBar::show(int count) {
    // Things that land on a full bar no longer raise the count. With 5 of 20 the share is 0.25, so
    // the bar stands at 25 percent and the spray at a quarter of its length. The 1 keeps a bar for
    // 0 things from dividing by zero.
    count_ = std::min(count, full_);
    const float share = static_cast<float>(count_) / static_cast<float>(std::max(1, full_));
    bar_->setPercent(share * 100);
    if (spray_) spray_->setNormalizedPosition({share, 0.4f});
}

void GatherBar::flyIn(Vec2 from, float seconds, std::function<void()> arrived) {
    auto* thing = ImageView::create(look_.thing, PictureSource::Frame);
    thing->setPosition(from);
    parent()->addChild(thing, kFlyingZ, "Gathered");
    // The goal is in the parent's coordinates, like `from`, and is fixed at the start: a flight
    // doesn't follow an icon that moves later.
    const Vec2 goal = parent()->worldToNode(icon_->worldPosition());
    // The bar must outlive the flight, whose end calls back into it. `arrived` runs after the
    // counting, so it finds the new count.
    thing->runAction(
        act::sequence({fly(seconds, from, goal, look_.bend), act::call([this, arrived = std::move(arrived)] {
                           arrive();
                           if (arrived) arrived();
                       }),
                       act::removeSelf()}));
}

void GatherBar::arrive() {
    show(count_ + 1);
    // A thing may land while the icon still swells from the one before. Both scales are absolute,
    // so the icon ends at 1 however often it is interrupted.
    icon_->stopAllActions();
    icon_->runAction(act::sequence({act::scaleTo(0.25f, 1.5f), act::scaleTo(0.25f, 1)}));
}
