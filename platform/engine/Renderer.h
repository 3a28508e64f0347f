#pragma once

#include <cstdint>
#include <memory>
#include <span>

#include "engine/Geometry.h"

namespace engine {

class Node;
class SpriteFrame;
class Texture2D;

struct Vertex {
    Vec2 position;
    Vec2 texture;  // 0…1 from the top left
    Color4 color;  // premultiplied
};

// Collects what a frame shows and sends it to the graphics card in as few calls as possible: what follows
// each other with the same texture, blend mode and effect is one call.
class Renderer {
  public:
    static Renderer& instance();

    void begin(Size window);  // clears the picture
    void end();               // sends what is left

    // --- the node being drawn, set by Node::visit
    const Transform& transform() const { return transform_; }
    Color4 tint() const { return tint_; }  // the node's colour and opacity with its parents'

    // Draws something that is no child, a stencil, inside a further transform.
    template <class Draw>
    void within(const Transform& inner, const Draw& draw) {
        const Transform outer = transform_;
        transform_ = outer * inner;
        draw();
        transform_ = outer;
    }

    // --- drawing, in the node's own coordinates
    void drawFrame(const SpriteFrame& frame, Rect place, BlendMode blend, bool flipX = false,
                   bool flipY = false, bool grey = false);
    // The picture stretched to a place, but for its borders: `slice` is the middle part, in points from its
    // lower left.
    void drawSliced(const SpriteFrame& frame, Rect place, Rect slice, BlendMode blend);
    // In exactly that colour, whatever the node's is.
    void drawRect(Rect place, Color4 color, BlendMode blend = kNormalBlend);
    // Triangles with a texture (null for plain colour) in node coordinates and straight colours.
    void drawTriangles(Texture2D* texture, BlendMode blend, std::span<const Vertex> vertices,
                       std::span<const uint16_t> indices);

    // --- clipping, may be nested: what is drawn between begin and end marks the stencil by its geometry
    void beginStencil();
    void endStencil();
    void endClip();
    void pushScissor(Rect world);
    void popScissor();

    int drawCalls() const { return drawCalls_; }  // of the frame so far

  private:
    friend class Node;
    Renderer();
    ~Renderer();
    // Makes room in the next call, which has these properties.
    void use(const Texture2D* texture, BlendMode blend, bool grey, size_t newVertices, size_t newIndices);
    void addQuad(Vec2 low, Vec2 high, const Vec2* cut, Color4 color);
    void flush();
    void applyClip();
    void applyScissor();
    struct Impl;
    std::unique_ptr<Impl> impl_;
    Transform transform_;
    Color4 tint_;
    Color4 inherited_;  // what the parent passes on to its children
    int drawCalls_ = 0;
};

}  // namespace engine
