/*
 * Turns the touches from one listener into presses, clicks and drags, and draws panels with a fill
 * and a clip. The dispatcher calls began, moved and then ended or cancelled, while pressed_ says
 * whether the finger still counts as on the widget. Once a DragTarget among the widget and its
 * ancestors takes the touch, taker_ points to it, and the rest of the touch goes there instead of
 * to the touch and click handlers.
 */
#include <utility>

#include "engine/Widgets.h"

namespace engine {

Widget::Widget() {
    setAnchor({0.5f, 0.5f});
    setCascade(true);
}

void Widget::setTouchable(bool touchable) {
    // The listener itself is the switch, so asking for the present state returns here and no
    // second listener is registered.
    if (touchable == (listener_ != nullptr)) return;
    if (!touchable) {
        EventDispatcher::instance().removeTouchListener(listener_);
        listener_ = nullptr;
        pressed_ = false;
        return;
    }
    listener_ = TouchListener::create();
    listener_->swallow = true;
    listener_->began = [this](const Touch& touch) { return began(touch); };
    listener_->moved = [this](const Touch& touch) { moved(touch); };
    listener_->ended = [this](const Touch& touch) { ended(touch); };
    // A cancel during a drag still has to end that drag: taker_ is set then, so ended only passes
    // the empty touch on.
    listener_->cancelled = [this](const Touch&) { taker_ ? ended({}) : cancelled(); };
    EventDispatcher::instance().addTouchListener(*this, listener_);
}

// A part that a container cuts off can't be touched.
bool Widget::isHit(Vec2 place) const {
    if (!containsWorld(place)) return false;
    for (const Node* node = parent(); node; node = node->parent()) {
        const auto* panel = dynamic_cast<const Panel*>(node);
        if (panel && panel->clips() && !panel->containsWorld(place)) return false;
    }
    return true;
}

bool Widget::began(const Touch& touch) {
    if (!isHit(touch.position)) return false;
    taker_ = nullptr;
    // A disabled widget still claims the touch, so that moved can hand it to a DragTarget above.
    if (!enabled_) return true;
    pressed_ = true;
    touchBegan(touch);
    tell(TouchEventType::BEGAN);
    return true;
}

void Widget::moved(const Touch& touch) {
    if (taker_) return taker_->dragMoved(touch);
    for (Node* node = this; node; node = node->parent()) {
        auto* target = dynamic_cast<DragTarget*>(node);
        if (!target || !target->takesDrag(touch)) continue;
        taker_ = target;
        // The press is called off before the drag's first move, so no click can follow.
        if (pressed_) cancelled();
        return taker_->dragMoved(touch);
    }
    if (!enabled_) return;
    pressed_ = isHit(touch.position);
    touchMoved(touch);
    tell(TouchEventType::MOVED);
}

void Widget::ended(const Touch& touch) {
    if (taker_) return std::exchange(taker_, nullptr)->dragEnded(touch);
    const bool inside = pressed_;
    pressed_ = false;
    if (!enabled_) return;
    tell(inside ? TouchEventType::ENDED : TouchEventType::CANCELED);
    if (!inside) return;
    clicked();
    // A copy, as the handler may call onClick and replace the function that is running.
    const auto heard = clicked_;
    if (heard) heard(this);
}

void Widget::cancelled() {
    pressed_ = false;
    if (enabled_) tell(TouchEventType::CANCELED);
}

// The rest of the touch won't come: the view that it drags must not wait for it.
void Widget::onExit() {
    if (taker_) std::exchange(taker_, nullptr)->dragEnded({});
    pressed_ = false;
    Node::onExit();
}

void Widget::tell(TouchEventType type) {
    const auto heard = touched_;  // it may set another
    if (heard) heard(this, type);
}

// --- Panel

Panel* Panel::create(Size size) {
    Panel* panel = create();
    panel->setSize(size);
    return panel;
}

void Panel::draw(Renderer& renderer) {
    Color4 fill = fill_;
    // The inherited opacity scales the fill's own: 200 under a tint of 128 gives 100.
    fill.a = static_cast<uint8_t>(fill.a * renderer.tint().a / 255);
    if (fill.a > 0) renderer.drawRect({{}, size()}, fill);
}

void Panel::visit(Renderer& renderer) {
    if (!visible()) return;
    if (!clips_) return Widget::visit(renderer);
    const Vec2 low = nodeToWorld({});
    const Vec2 high = nodeToWorld({size().width, size().height});
    renderer.pushScissor({low, {high.x - low.x, high.y - low.y}});
    Widget::visit(renderer);
    renderer.popScissor();
}

}  // namespace engine
