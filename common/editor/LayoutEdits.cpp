/*
 * Applies edits to widgets and to the layout nodes behind them, and keeps what is needed to take
 * them back. Before the first change to a widget, remember() puts its former state into changes_;
 * save() drops the entries of the windows it has written, and reset() restores the rest. The marks
 * in selected_ are kept apart from that and survive both.
 */
#include "common/editor/LayoutEdits.h"

#include <algorithm>
#include <set>

#include "common/LayoutConfigManager.h"

namespace Common {

using namespace engine;

namespace {

// Parts are compared by widget, since a LayoutPart is made anew at each search. The result refers
// to `part` and must not outlive it.
auto ofWidget(const LayoutPart& part) {
    return [&part](const auto& entry) { return entry.part.widget == part.widget; };
}

}  // namespace

// Call it before anything is changed. Later calls for the same widget do nothing, so the entry
// keeps the oldest state and not the last step.
void LayoutEdits::remember(const LayoutPart& part) {
    if (std::ranges::any_of(changes_, ofWidget(part))) return;
    changes_.push_back({part, *part.node, part.widget->position(), part.widget->size()});
}

void LayoutEdits::move(const LayoutPart& part, Vec2 way) {
    remember(part);
    part.widget->setPosition(part.widget->position() + way);
    LayoutAdatper::refreshLayoutInfo(part, way);
}

bool LayoutEdits::selectWidget(const LayoutPart& part) {
    if (std::ranges::any_of(selected_, ofWidget(part))) return false;
    // The colour is read before the red is set. The order of marking matters too, as the first
    // entry is the model in equalizeSelected.
    selected_.push_back({part, part.widget->color()});
    part.widget->setColor({255, 0, 0});
    return true;
}

void LayoutEdits::unselectWidget(const LayoutPart& part) {
    const auto selected = std::ranges::find_if(selected_, ofWidget(part));
    if (selected == selected_.end()) return;
    part.widget->setColor(selected->color);
    selected_.erase(selected);
}

void LayoutEdits::clearSelectWidget() {
    for (const Selected& selected : selected_)
        selected.part.widget->setColor(selected.color);
    selected_.clear();
}

void LayoutEdits::centerSelected(Vec2 axis) {
    for (const Selected& selected : selected_) {
        const Widget& widget = *selected.part.widget;
        if (!widget.parent()) continue;  // its window has closed
        const Size room = widget.parent()->size(), own = widget.size();
        // The widget's middle is taken through its transform, so anchor and scale are accounted
        // for. In a parent 1000 wide, a middle at 300 gives a way of 200.
        const Vec2 way =
            Vec2{room.width / 2, room.height / 2} - widget.toParent().apply({own.width / 2, own.height / 2});
        move(selected.part, {way.x * axis.x, way.y * axis.y});
    }
}

void LayoutEdits::equalizeSelected(bool widths) {
    for (const Selected& selected : selected_) {
        const Widget& model = *selected_.front().part.widget;
        Widget& widget = *selected.part.widget;
        Size size = widget.size();
        // Equal as seen, not in bare size: a model 200 wide at scale 0.5 shows 100, so a widget at
        // scale 2 gets 50.
        if (widths) size.width = model.size().width * model.scaleX() / widget.scaleX();
        if (!widths) size.height = model.size().height * model.scaleY() / widget.scaleY();
        remember(selected.part);
        widget.setSize(size);
        selected.part.node->size = size;
    }
}

void LayoutEdits::save() {
    // A set, so that a window with many changes is written once.
    std::set<UIWindow*> windows;
    for (const Change& change : changes_)
        windows.insert(change.part.window);
    for (UIWindow* window : windows) {
        // After a failed save the entries stay, for another try or for reset().
        if (!LayoutConfigManager::saveLayoutConfig(window->windowName(), *window->layout())) continue;
        std::erase_if(changes_, [&](const Change& change) { return change.part.window == window; });
    }
}

void LayoutEdits::reset() {
    for (const Change& change : changes_) {
        *change.part.node = change.node;
        change.part.widget->setPosition(change.position);
        if (change.part.widget->size() != change.size) change.part.widget->setSize(change.size);
    }
    changes_.clear();
}

}  // namespace Common
