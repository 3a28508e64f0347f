#pragma once

#include <span>
#include <vector>

#include "engine/Node.h"
#include "engine/Renderer.h"
#include "engine/Sprite.h"

namespace engine {

// Lines, rectangles and polygons in plain colours.
class DrawNode : public Node {
  public:
    static DrawNode* create() { return make<DrawNode>(); }

    void setLineWidth(float width) { lineWidth_ = width; }
    void drawLine(Vec2 from, Vec2 to, Color4 color);                   // of the line width
    void drawSegment(Vec2 from, Vec2 to, float radius, Color4 color);  // with round ends
    void drawRect(Vec2 from, Vec2 to, Color4 color);                   // outline
    void drawSolidRect(Vec2 from, Vec2 to, Color4 color);
    void drawPolygon(std::span<const Vec2> points, Color4 fill);  // convex
    void clear();

    void draw(Renderer& renderer) override;

  private:
    std::vector<Vertex> vertices_;
    std::vector<uint16_t> indices_;
    float lineWidth_ = 1;
};

// Shows its children only where its stencil has geometry, whatever the stencil's opacity.
class ClippingNode : public Node {
  public:
    static ClippingNode* create(Node* stencil = nullptr) { return make<ClippingNode>(stencil); }
    explicit ClippingNode(Node* stencil);

    void setStencil(Node* stencil);
    Node* stencil() const { return stencil_; }
    void visit(Renderer& renderer) override;
    void onEnter() override;
    void onExit() override;

  private:
    Ptr<Node> stencil_;
};

// A picture of which a part shows: a bar from the left, or a ring clockwise from the top.
class ProgressTimer : public Node {
  public:
    enum class Kind { Bar, Ring };
    static ProgressTimer* create(Sprite* picture, Kind kind) { return make<ProgressTimer>(picture, kind); }
    ProgressTimer(Sprite* picture, Kind kind);

    float percent() const { return percent_; }
    void setPercent(float percent);  // kept in 0…100
    void draw(Renderer& renderer) override;

  private:
    Ptr<Sprite> picture_;
    Kind kind_;
    float percent_ = 0;
};

}  // namespace engine
