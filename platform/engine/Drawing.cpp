/*
 * Draws plain shapes and partly shown pictures as triangles, and clips children by a stencil.
 * DrawNode collects vertices and indices until clear() and sends the whole lot at each draw(); its
 * lines and rectangles end up in drawPolygon(). ClippingNode draws its stencil first and its
 * children inside that shape. ProgressTimer keeps a percentage and builds its outline anew at each
 * draw.
 */
#include "engine/Drawing.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace engine {

// --- DrawNode

void DrawNode::drawPolygon(std::span<const Vec2> points, Color4 fill) {
    // Indices count on from the vertices already there, and four points become the fan 0 1 2, 0 2
    // 3. Being 16 bits wide, they reach 65536 vertices between two calls of clear().
    const auto first = static_cast<uint16_t>(vertices_.size());
    for (const Vec2 point : points)
        vertices_.push_back({point, {}, fill});
    for (size_t i = 2; i < points.size(); ++i) {
        indices_.insert(indices_.end(),
                        {first, static_cast<uint16_t>(first + i - 1), static_cast<uint16_t>(first + i)});
    }
}

void DrawNode::drawLine(Vec2 from, Vec2 to, Color4 color) {
    const Vec2 way = to - from;
    const float length = way.length();
    if (length <= 0) return;
    // Half the width, at right angles: for width 2 from (0, 0) to (10, 0) it is (0, 1), so the
    // corners lie at y 1 and -1.
    const Vec2 side = Vec2{-way.y, way.x} * (lineWidth_ / 2 / length);
    const Vec2 corners[] = {from + side, from - side, to - side, to + side};
    drawPolygon(corners, color);
}

void DrawNode::drawSegment(Vec2 from, Vec2 to, float radius, Color4 color) {
    constexpr int kSteps = 4;  // of each round end
    const Vec2 way = to - from;
    // Each end is a half circle of five points, begun a quarter turn left of the way; the negated
    // arm gives the other end. Equal points give a round dot, as atan2(0, 0) is 0.
    const float start = std::atan2(way.y, way.x) + std::numbers::pi_v<float> / 2;
    Vec2 outline[2 * (kSteps + 1)];
    for (int i = 0; i <= kSteps; ++i) {
        const float angle = start + std::numbers::pi_v<float> * static_cast<float>(i) / kSteps;
        const Vec2 arm{std::cos(angle) * radius, std::sin(angle) * radius};
        outline[i] = from + arm;
        outline[kSteps + 1 + i] = to - arm;
    }
    drawPolygon(outline, color);
}

void DrawNode::drawRect(Vec2 from, Vec2 to, Color4 color) {
    const Vec2 corners[] = {from, {to.x, from.y}, to, {from.x, to.y}};
    for (int i = 0; i < 4; ++i)
        drawLine(corners[i], corners[(i + 1) % 4], color);
}

void DrawNode::drawSolidRect(Vec2 from, Vec2 to, Color4 color) {
    const Vec2 corners[] = {from, {to.x, from.y}, to, {from.x, to.y}};
    drawPolygon(corners, color);
}

void DrawNode::clear() {
    vertices_.clear();
    indices_.clear();
}

void DrawNode::draw(Renderer& renderer) {
    if (!indices_.empty()) renderer.drawTriangles(nullptr, kNormalBlend, vertices_, indices_);
}

// --- ClippingNode

ClippingNode::ClippingNode(Node* stencil) : stencil_(stencil) {}

void ClippingNode::setStencil(Node* stencil) {
    // The stencil is no child, so its entering and leaving are passed on by hand, here and in
    // onEnter() and onExit().
    if (stencil_ && onStage()) stencil_->onExit();
    stencil_ = stencil;
    if (stencil_ && onStage()) stencil_->onEnter();
}

void ClippingNode::onEnter() {
    Node::onEnter();
    if (stencil_) stencil_->onEnter();
}

void ClippingNode::onExit() {
    if (stencil_) stencil_->onExit();
    Node::onExit();
}

void ClippingNode::visit(Renderer& renderer) {
    if (!visible() || !stencil_) return;
    renderer.beginStencil();
    renderer.within(toParent(), [&] { stencil_->visit(renderer); });
    renderer.endStencil();
    Node::visit(renderer);
    renderer.endClip();
}

// --- ProgressTimer

ProgressTimer::ProgressTimer(Sprite* picture, Kind kind) : picture_(picture), kind_(kind) {
    setAnchor({0.5f, 0.5f});
    if (picture) setSize(picture->size());
}

void ProgressTimer::setPercent(float percent) { percent_ = std::clamp(percent, 0.0f, 100.0f); }

void ProgressTimer::draw(Renderer& renderer) {
    SpriteFrame* frame = picture_ ? picture_->frame() : nullptr;
    if (!frame || percent_ <= 0) return;

    // The outline of what shows, in shares of the picture; a ring starts in the middle and goes round from
    // the top.
    std::vector<Vec2> outline;
    const float share = percent_ / 100;
    if (kind_ == Kind::Bar) {
        outline = {{0, 0}, {share, 0}, {share, 1}, {0, 1}};
    } else {
        outline = {{0.5f, 0.5f}, {0.5f, 1}};
        const auto onEdge = [](float turn) {
            const float angle = turn * 2 * std::numbers::pi_v<float>;
            const Vec2 way{std::sin(angle), std::cos(angle)};
            // Stretched until its longer side is 0.5, the way ends on the border: an eighth of a
            // turn gives the corner (1, 1).
            return Vec2{0.5f, 0.5f} + way * (0.5f / std::max(std::abs(way.x), std::abs(way.y)));
        };
        // Corners passed so far go in, or the outline would cut across them: at 25 percent it is
        // the middle, (0.5, 1), (1, 1), (1, 0.5).
        for (const float corner : {0.125f, 0.375f, 0.625f, 0.875f}) {
            if (corner < share) outline.push_back(onEdge(corner));
        }
        outline.push_back(onEdge(share));
    }

    const Vec2* corners = frame->corners();
    const Rect part = frame->visible();
    std::vector<Vertex> vertices;
    std::vector<uint16_t> indices;
    for (const Vec2 point : outline) {
        const Vec2 texture =
            corners[0] + (corners[1] - corners[0]) * point.x + (corners[3] - corners[0]) * point.y;
        // The share counts within the visible part: if that begins at 0.1 and is 0.8 wide, a bar
        // at 50 percent ends at 0.5 of the node's width.
        const Vec2 place{(part.origin.x + point.x * part.size.width) * size().width,
                         (part.origin.y + point.y * part.size.height) * size().height};
        vertices.push_back({place, texture, {}});
    }
    for (size_t i = 2; i < vertices.size(); ++i) {
        indices.insert(indices.end(), {0, static_cast<uint16_t>(i - 1), static_cast<uint16_t>(i)});
    }
    renderer.drawTriangles(frame->texture(), picture_->blend(), vertices, indices);
}

}  // namespace engine
