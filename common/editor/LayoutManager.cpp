/*
 * Finds the widget under a finger and carries its movement back into the layout. getLayouts()
 * flattens the scene into a list, whose order partAt() relies on to stop after the first window
 * that has a match. refreshLayoutInfo() then translates a way into the terms of the node's layout
 * type.
 */
#include "common/editor/LayoutManager.h"

#include <cmath>

#include "engine/Director.h"

namespace Common {

using namespace engine;

namespace {

// A node without a widget of its name is left out, but its children are still searched.
void addParts(UIWindow& window, s_LayoutInfo& node, std::vector<LayoutPart>& parts) {
    if (auto* widget = window.findByName<Widget>(node.node_name)) parts.push_back({&window, widget, &node});
    for (const auto& child : node.node_child)
        addParts(window, *child, parts);
}

void collect(Node& node, std::vector<LayoutPart>& parts) {
    // Backwards, and before the node itself, because what is drawn later lies on top. A window
    // inside another thus precedes it in the list.
    const auto& children = node.children();
    for (auto child = children.rbegin(); child != children.rend(); ++child)
        collect(**child, parts);
    auto* window = dynamic_cast<UIWindow*>(&node);
    if (window && window->layout()) addParts(*window, *window->layout(), parts);
}

// Containers show nothing of their own, and many are as large as the screen.
bool isSeen(const LayoutPart& part) {
    const int type = part.node->node_type;
    return type != UI_WIDGET && type != UI_LAYOUT && part.widget->visibleOnStage() &&
           part.widget->opacity() > 0;
}

// As large as it is seen.
float area(const Node& node) {
    const Transform shape = node.toWorld();
    // The determinant is the factor by which the transform enlarges an area: scaled by 2 both
    // ways, 100 by 50 counts as 20000. It holds for rotated widgets too, and abs() covers mirrored
    // ones.
    return node.size().width * node.size().height * std::abs(shape.a * shape.d - shape.b * shape.c);
}

}  // namespace

std::vector<LayoutPart> LayoutManager::getLayouts() {
    std::vector<LayoutPart> parts;
    if (Scene* scene = Director::instance().runningScene()) collect(*scene, parts);
    return parts;
}

LayoutPart LayoutManager::partAt(Vec2 place) {
    LayoutPart found;
    for (const LayoutPart& part : getLayouts()) {
        // The parts of a window stand together, so another window here means that the topmost
        // match is complete.
        if (found.widget && part.window != found.window) break;
        if (!part.node->editable || !isSeen(part) || !part.widget->containsWorld(place)) continue;
        // On equal areas the later part wins, which is the child where it fills its parent.
        if (!found.widget || area(*part.widget) <= area(*found.widget)) found = part;
    }
    return found;
}

void LayoutAdatper::refreshLayoutInfo(const LayoutPart& part, Vec2 way) {
    s_LayoutInfo& node = *part.node;
    // The widget must have a parent; the callers of LayoutEdits::move check that first. `way` is
    // in that parent's units.
    const Size room = part.widget->parent()->size();
    switch (node.layout_type) {
        case LAYOUT_ABSOLUTE:
            node.pos += way;
            break;
        case LAYOUT_EDGE:  // the distance from that edge
            // Ten to the right brings a widget ten nearer to the right edge, so its distance
            // shrinks.
            node.pos +=
                {node.welt_type == WELT_RIGHT ? -way.x : way.x, node.welt_type == WELT_TOP ? -way.y : way.y};
            break;
        case LAYOUT_CENTER:  // no longer
            node.layout_type = LAYOUT_FRACTION;
            // The middle written as a fraction, to which the next case adds the way: 100 in a
            // parent 1000 wide gives 0.6.
            node.pos = {0.5f, 0.5f};
            [[fallthrough]];
        case LAYOUT_FRACTION:
            if (room.width > 0) node.pos.x += way.x / room.width;
            if (room.height > 0) node.pos.y += way.y / room.height;
            break;
        default:
            break;
    }
}

}  // namespace Common
