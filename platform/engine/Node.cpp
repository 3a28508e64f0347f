/*
 * Keeps the tree of nodes, works out their transforms and walks them for drawing. Parents hold
 * their children, while the way back is a plain pointer that addChild(), detach() and the
 * destructor keep in step. Transforms and the order of children are only marked as stale by the
 * setters and rebuilt when next asked for. onEnter() and onExit() pass down the tree and resume or
 * pause the timers, which live in the Scheduler along with the actions. visit() carries transform
 * and inherited colour in the renderer and puts both back when it is done.
 */
#include "engine/Node.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/Actions.h"
#include "engine/Layer.h"
#include "engine/Renderer.h"
#include "engine/Scheduler.h"
#include "engine/Touch.h"

namespace engine {

namespace {
// One count for all nodes. A child that is removed and added again gets a new number and so moves
// above its siblings of the same z.
uint32_t arrivals = 0;

// A default Color4 stands for "nothing inherited" and leaves the node's own look unchanged.
// Otherwise the channels are multiplied and rounded: 128 under 128 gives 64, and 255 leaves the
// other value as it is.
Color4 mixed(Color3 color, int opacity, Color4 inherited) {
    if (inherited == Color4{}) return {color.r, color.g, color.b, static_cast<uint8_t>(opacity)};
    const auto times = [](int a, int b) { return static_cast<uint8_t>((a * b + 127) / 255); };
    return {times(color.r, inherited.r), times(color.g, inherited.g), times(color.b, inherited.b),
            times(opacity, inherited.a)};
}
}  // namespace

Node::Node() = default;

Node::~Node() {
    if (actions_ > 0) stopAllActions();
    if (hasTimers_) Scheduler::instance().unscheduleAll(this);
    EventDispatcher::instance().forget(*this);
    // A child that someone else still holds lives on and must not point to a parent that is gone.
    for (const auto& child : children_)
        child->parent_ = nullptr;
}

void Node::addChild(Node* child) {
    // A child that already has a parent is left where it is, not moved: it has to be removed there
    // first.
    if (!child || child->parent_ || child == this) return;
    child->parent_ = this;
    child->arrival_ = ++arrivals;
    children_.emplace_back(child);
    childrenSorted_ = false;
    // Needs parent_ for the size, and comes before onEnter() so that the child enters at its
    // proper place.
    child->applyNormalizedPosition();
    // When this node is off stage, its own onEnter() brings the child in later.
    if (onStage_) child->onEnter();
}

void Node::addChild(Node* child, int z) {
    if (!child) return;
    // Set before the child is attached, so that onEnter() already sees it.
    child->setZOrder(z);
    addChild(child);
}

void Node::addChild(Node* child, int z, std::string_view name) {
    if (!child) return;
    child->setName(name);
    addChild(child, z);
}

void Node::removeFromParent(bool cleanUp) {
    if (parent_) parent_->removeChild(this, cleanUp);
}

void Node::removeChild(Node* child, bool cleanUp) {
    if (child && child->parent_ == this) detach(*child, cleanUp);
}

void Node::removeChildByName(std::string_view name, bool cleanUp) { removeChild(childByName(name), cleanUp); }

void Node::removeAllChildren(bool cleanUp) {
    // The list is read afresh each time, since an onExit() may change it.
    while (!children_.empty())
        detach(*children_.back(), cleanUp);
}

// The child lives until the end of the frame: this may run inside one of its own callbacks.
void Node::detach(Node& child, bool cleanUp) {
    child.retain();
    child.autorelease();
    // While parent_ is still set, so that onExit() can reach the parent and the scene. Without
    // cleanUp the timers are only paused here and go on when the child is added again.
    if (child.onStage_) child.onExit();
    if (cleanUp) child.cleanUp();
    child.parent_ = nullptr;
    // Looked up by address: onExit() may have changed or sorted the list in the meantime.
    std::erase_if(children_, [&](const auto& other) { return other.get() == &child; });
}

void Node::cleanUp() {
    stopAllActions();
    if (hasTimers_) Scheduler::instance().unscheduleAll(this);
    hasTimers_ = false;
    for (const auto& child : children_)
        child->cleanUp();
}

// Climbs to the root. In a tree that hangs in no scene the root fails the cast, which gives null.
Scene* Node::scene() const {
    const Node* node = this;
    while (node->parent_)
        node = node->parent_;
    return dynamic_cast<Scene*>(const_cast<Node*>(node));
}

void Node::sortChildren() const {
    if (childrenSorted_) return;
    // std::sort may swap equals, so ties need arrival_ to keep the order of adding.
    std::sort(children_.begin(), children_.end(), [](const auto& a, const auto& b) {
        return a->z_ != b->z_ ? a->z_ < b->z_ : a->arrival_ < b->arrival_;
    });
    childrenSorted_ = true;
}

const std::vector<Ptr<Node>>& Node::children() const {
    sortChildren();
    return children_;
}

Node* Node::childByName(std::string_view name) const {
    for (const auto& child : children()) {
        if (child->name_ == name) return child;
    }
    return nullptr;
}

// Goes depth first in drawing order: a match deep under the first child wins over the second child
// itself.
Node* Node::findByName(std::string_view name) const {
    if (name_ == name) return const_cast<Node*>(this);
    for (const auto& child : children()) {
        if (Node* found = child->findByName(name)) return found;
    }
    return nullptr;
}

void Node::setZOrder(int z) {
    z_ = z;
    if (parent_) parent_->childrenSorted_ = false;
}

void Node::setNormalizedPosition(Vec2 fraction) {
    // The fraction stays in force: a later setPosition() holds only until the parent's size
    // changes or the node is added somewhere. In a parent of 200 by 100, (0.5, 0.5) means (100,
    // 50).
    fraction_ = std::make_unique<Vec2>(fraction);
    applyNormalizedPosition();
}

void Node::applyNormalizedPosition() {
    if (!fraction_ || !parent_) return;
    setPosition(fraction_->x * parent_->size_.width, fraction_->y * parent_->size_.height);
}

void Node::parentResized() { applyNormalizedPosition(); }

void Node::setAnchor(Vec2 anchor) {
    anchor_ = anchor;
    transformDirty_ = true;
}

void Node::setAnchorShifts(bool shifts) {
    anchorShifts_ = shifts;
    transformDirty_ = true;
}

void Node::setScale(float x, float y) {
    scaleX_ = x;
    scaleY_ = y;
    transformDirty_ = true;
}

void Node::setRotation(float degrees) {
    rotation_ = degrees;
    transformDirty_ = true;
}

void Node::setSize(Size size) {
    if (size == size_) return;
    size_ = size;
    transformDirty_ = true;
    for (const auto& child : children_)
        child->parentResized();
}

// Scales and turns around the anchor point, then moves that point to its place. With size 100 by
// 50, anchor (0.5, 0.5), scale 2 and position (200, 100) the pivot is (50, 25) and the shift (100,
// 50), so the pivot lands on (200, 100). Without anchorShifts_ the pivot is added to the position,
// and an unscaled, unturned node has its corner there.
const Transform& Node::toParent() const {
    if (!transformDirty_) return toParent_;
    const Vec2 pivot{anchor_.x * size_.width, anchor_.y * size_.height};
    Transform t{scaleX_, 0, 0, scaleY_, 0, 0};
    if (rotation_ != 0) {
        // Degrees run clockwise, the matrix counts the other way.
        const float angle = -rotation_ * std::numbers::pi_v<float> / 180;
        const float cosine = std::cos(angle);
        const float sine = std::sin(angle);
        t = {cosine * scaleX_, sine * scaleX_, -sine * scaleY_, cosine * scaleY_, 0, 0};
    }
    const Vec2 place = anchorShifts_ ? position_ : position_ + pivot;
    t.tx = place.x - (t.a * pivot.x + t.c * pivot.y);
    t.ty = place.y - (t.b * pivot.x + t.d * pivot.y);
    transformDirty_ = false;
    return toParent_ = t;
}

Transform Node::toWorld() const { return parent_ ? parent_->toWorld() * toParent() : toParent(); }

// position_ is in the parent's coordinates, so the parent's transform applies, not the node's own.
Vec2 Node::worldPosition() const { return parent_ ? parent_->nodeToWorld(position_) : position_; }

Vec2 Node::worldToNode(Vec2 world) const { return toWorld().inverted().apply(world); }

Vec2 Node::nodeToWorld(Vec2 local) const { return toWorld().apply(local); }

// Tested in the node's own coordinates, so that rotation and scale are taken into account.
bool Node::containsWorld(Vec2 world) const { return Rect{{}, size_}.contains(worldToNode(world)); }

bool Node::visibleOnStage() const {
    for (const Node* node = this; node; node = node->parent_) {
        if (!node->visible_) return false;
    }
    return onStage_;
}

void Node::setOpacity(int opacity) { opacity_ = static_cast<uint8_t>(std::clamp(opacity, 0, 255)); }

void Node::setColor(Color3 color) { color_ = color; }

Action* Node::runAction(Action* action, int tag) {
    if (!action) return nullptr;
    if (tag != -1) action->setTag(tag);
    Scheduler::instance().runAction(*this, *action);
    return action;
}

void Node::stopActionsByTag(int tag) {
    Scheduler::instance().stopActions(*this, [tag](const Action& other) { return other.tag() == tag; });
}

void Node::stopAllActions() {
    if (actions_ > 0) Scheduler::instance().stopActions(*this, [](const Action&) { return true; });
}

void Node::schedule(std::string_view key, float interval, Timer timer) {
    hasTimers_ = true;
    // The last argument starts the timer paused when the node is off stage; onEnter() resumes it.
    Scheduler::instance().schedule(this, key, interval, std::move(timer), !onStage_);
}

void Node::scheduleOnce(std::string_view key, float delay, Timer timer) {
    hasTimers_ = true;
    Scheduler::instance().scheduleOnce(this, key, delay, std::move(timer), !onStage_);
}

void Node::unschedule(std::string_view key) {
    if (hasTimers_) Scheduler::instance().unschedule(this, key);
}

void Node::scheduleUpdate() {
    hasTimers_ = true;
    // The callback holds a bare pointer to the node and doesn't keep it alive; the destructor
    // takes it off the scheduler.
    Scheduler::instance().scheduleUpdate(
        this, [this](float frameTime) { update(frameTime); }, !onStage_);
}

void Node::unscheduleUpdate() {
    if (hasTimers_) Scheduler::instance().unscheduleUpdate(this);
}

void Node::unscheduleAll() {
    if (hasTimers_) Scheduler::instance().unscheduleAll(this);
}

void Node::onEnter() {
    // Set first, so that a child added during the loop enters at once through addChild().
    onStage_ = true;
    if (hasTimers_) Scheduler::instance().resume(this);
    const auto children = children_;  // a child may add or remove others, or this node
    for (const auto& child : children) {
        // Skips the rest when this node has left the stage, a child that was taken away, and one
        // that has already entered.
        if (onStage_ && child->parent_ == this && !child->onStage_) child->onEnter();
    }
}

void Node::onExit() {
    onStage_ = false;
    if (hasTimers_) Scheduler::instance().pause(this);
    const auto children = children_;
    for (const auto& child : children) {
        if (child->parent_ == this && child->onStage_) child->onExit();
    }
}

// A hidden node takes its whole subtree with it. Transform and tint are set before draw(), which
// relies on both.
void Node::visit(Renderer& renderer) {
    if (!visible_) return;
    const Transform& inner = toParent();  // before the outer one is read, which the call would push aside
    const Transform outer = renderer.transform_;
    renderer.transform_ = outer * inner;
    renderer.tint_ = mixed(color_, opacity_, renderer.inherited_);
    if (children_.empty()) {
        draw(renderer);
    } else {
        drawAmongChildren(renderer);
    }
    renderer.transform_ = outer;
}

void Node::drawAmongChildren(Renderer& renderer) {
    const Color4 outerInherited = renderer.inherited_, tint = renderer.tint_;
    // Without cascade the children start afresh: what this node inherited from further up ends
    // here too.
    renderer.inherited_ = cascade_ ? tint : Color4{};
    sortChildren();
    size_t next = 0;
    for (; next < children_.size() && children_[next]->z_ < 0; ++next)
        children_[next]->visit(renderer);
    // The children just drawn have left their own tint here. The transform needs no such care, as
    // each visit() restores it.
    renderer.tint_ = tint;
    draw(renderer);
    for (; next < children_.size(); ++next)
        children_[next]->visit(renderer);
    renderer.inherited_ = outerInherited;
}

std::string Node::description() const { return "node"; }

}  // namespace engine
